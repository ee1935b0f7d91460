using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Monsters.Attacks;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters.Elites;

/// <summary>Throws spores around the hero. They don't hurt him, but they leave puddles that hold his feet.</summary>
public sealed class EliteSpore : EliteSkill
{
    private const float RestSeconds = 0.5f;

    private static readonly Color[] SplashColors = [Color.FromBytes(138, 192, 64), Color.FromBytes(200, 240, 128)];

    public PixelShotArt? shot;
    public float wind = 0.6f;
    /// <summary>Seconds for which a spore is in the air.</summary>
    public float flight = 0.9f;
    /// <summary>Seconds between two throws.</summary>
    public float gap = 0.07f;
    /// <summary>Height of the arc in which a spore flies. In art pixels.</summary>
    public float heightDots = 38;
    public int count = 5, rageCount = 8;
    public float puddleLife = 4.5f;
    /// <summary>Colours of the puddles: the middle and the edge.</summary>
    public Color pool0 = Color.FromBytes(110, 170, 50), pool1 = Color.FromBytes(170, 230, 90);

    private Phase phase;
    private int sporesThrown, sporeCount;
    private float flightSeconds;

    private enum Phase { Windup, Throw }

    public override MonsterAttackPose Pose => phase switch
    {
        Phase.Windup => MonsterAttackPose.Windup,
        _ when SecondsInPhase < 0.4f => MonsterAttackPose.Strike,
        _ => MonsterAttackPose.None,
    };

    public override bool Winding => phase == Phase.Windup;

    private float SecondsBetweenThrows => gap;

    public override void Begin(in MonsterSense sense)
    {
        (phase, SecondsInPhase) = (Phase.Windup, 0);
        GameSfx.Play("inflate", volume: 0.7f);
    }

    public override bool Tick(float dt, in MonsterSense sense)
    {
        // Returns true shortly after the last spore has landed.
        SecondsInPhase += dt;
        if (phase == Phase.Windup)
        {
            monster.Animation = Monster.Anim.Skill;
            if (SecondsInPhase < wind) return false;
            (phase, SecondsInPhase, sporesThrown) = (Phase.Throw, 0, 0);
            sporeCount = Rage ? rageCount : count;
            // Keep this value for the whole attack. A rage that begins in the meantime would change it.
            flightSeconds = flight * WarningTimeFactor;
            GameSfx.Play("spit");
            return false;
        }
        monster.Animation = Monster.Anim.Idle;
        for (; sporesThrown < sporeCount && SecondsInPhase >= SecondsBetweenThrows * sporesThrown; sporesThrown++)
            Throw(sense.HeroPos + GetLandingOffsetFromHero());
        return sporesThrown >= sporeCount && SecondsInPhase >= SecondsBetweenThrows * sporeCount + flightSeconds + RestSeconds;
    }

    /// <summary>Returns where the next spore lands, relative to the hero. The first lands ahead of him, the others form a ring around him.</summary>
    private Vector2 GetLandingOffsetFromHero()
    {
        if (sporesThrown == 0) return brain.HeroVel * (0.8f * flightSeconds);
        var angle = Rand.Gameplay.NextFloat(-0.3f, 0.3f) + (float)(sporesThrown - 1) / Math.Max(sporeCount - 1, 1) * MathF.Tau;
        return GetScreenDirection(angle) * (Rand.Gameplay.NextFloat(110, 240) * CellsPerPx);
    }

    private void Throw(Vector2 target)
    {
        if (SpawnShot() is not { } spore) return;
        spore.Lob(shot, monster.Position, LaunchZ, target, heightDots, flightSeconds, isLarge: false, SplashColors, damage: 0);
        spore.Puddle(FieldPools.Kind.Spore, puddleLife, damage: 0, fillColor: pool0, edgeColor: pool1);
    }
}
