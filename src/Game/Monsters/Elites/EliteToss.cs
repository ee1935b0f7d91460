using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Monsters.Attacks;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters.Elites;

/// <summary>Throws several shots of poison, which land in a row along the hero's way and leave puddles.</summary>
public sealed class EliteToss : EliteSkill
{
    private static readonly Color[] SplashColors = [Color.FromBytes(154, 208, 80), Color.FromBytes(90, 138, 48)];

    public PixelShotArt? shot;
    public float wind = 0.4f;
    /// <summary>Seconds between two throws.</summary>
    public float gap = 0.3f;
    /// <summary>Seconds for which a shot is in the air.</summary>
    public float flight = 0.8f;
    /// <summary>Height of the arc in which a shot flies. In art pixels.</summary>
    public float heightDots = 44;
    /// <summary>Distance between two puddles of the row. In design pixels.</summary>
    public float stepPx = 130;
    public int count = 3, rageCount = 5;
    public float damage = 0.4f, poolDamage = 0.17f, poolLife = 2;
    public Color pool0 = Color.FromBytes(90, 150, 40), pool1 = Color.FromBytes(180, 240, 90);

    private Phase phase;
    private int shotsThrown, shotCount;
    private float flightSeconds, strikePoseSecondsLeft;
    private Vector2 landingRowDirection;

    public EliteToss() => range = 9;

    private enum Phase { Windup, Throw }

    public override MonsterAttackPose Pose => phase switch
    {
        Phase.Windup => MonsterAttackPose.Windup,
        _ when strikePoseSecondsLeft > 0 => MonsterAttackPose.Strike,
        _ => MonsterAttackPose.None,
    };

    public override bool Winding => phase == Phase.Windup;

    private float WindupSeconds => wind * WarningTimeFactor;

    private float SecondsBetweenThrows => gap;

    public override void Begin(in MonsterSense sense)
    {
        (phase, SecondsInPhase, strikePoseSecondsLeft) = (Phase.Windup, 0, 0);
        GameSfx.Play("chargeUp", volume: 0.4f);
    }

    public override bool Tick(float dt, in MonsterSense sense)
    {
        // Returns true shortly after the last shot has landed.
        SecondsInPhase += dt;
        strikePoseSecondsLeft -= dt;
        if (phase == Phase.Windup)
        {
            monster.Animation = Monster.Anim.Skill;
            if (SecondsInPhase < WindupSeconds) return false;
            (phase, SecondsInPhase, shotsThrown) = (Phase.Throw, 0, 0);
            shotCount = Rage ? rageCount : count;
            // Keep this value for the whole attack. A rage that begins in the meantime would change it.
            flightSeconds = flight * WarningTimeFactor;
            // The shots will land in a row that follows the direction in which the hero walks. If he stands still, its direction is random.
            landingRowDirection = brain.HeroVel.LengthSquared() > 0.01f ? Vector2.Normalize(brain.HeroVel)
                : GetScreenDirection(Rand.Gameplay.NextFloat(0, MathF.Tau));
            return false;
        }
        monster.Animation = Monster.Anim.Idle;
        for (; shotsThrown < shotCount && SecondsInPhase >= SecondsBetweenThrows * shotsThrown; shotsThrown++) Toss(sense.HeroPos);
        const float RestSeconds = 0.3f;
        return shotsThrown >= shotCount && SecondsInPhase >= SecondsBetweenThrows * shotCount + flightSeconds + RestSeconds;
    }

    private void Toss(Vector2 heroAt)
    {
        // The shots land in a row: the first in its middle, the others alternately on both sides of it. Their numbers in the row are 0, 1, −1, 2, −2 …
        var numberInRow = (shotsThrown + 1) / 2 * (shotsThrown % 2 == 1 ? 1 : -1);
        // Aim ahead of the hero, because he walks on while the shot is in the air.
        var target = heroAt + brain.HeroVel * (0.7f * flightSeconds) + landingRowDirection * (numberInRow * stepPx * CellsPerPx);
        if (SpawnShot() is { } thrown)
        {
            thrown.Lob(shotArt: shot, monster.Position, LaunchZ, target, arcHeightArtPixels: heightDots, flightSeconds, isLarge: false, SplashColors,
                GetDamage(attackShare: damage));
            thrown.Puddle(FieldPools.Kind.Poison, poolLife, GetDamage(attackShare: poolDamage), fillColor: pool0, edgeColor: pool1);
        }
        strikePoseSecondsLeft = 0.22f;
        GameSfx.Play("toss");
    }
}
