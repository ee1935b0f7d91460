using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Mine;

// The mole charges into a wall, and rocks fall from the ceiling.
public sealed partial class MineBrain
{
    private const float NextChargeWarningSeconds = 0.6f;
    private const float ChargeDamageFactor = 1;
    private const float RockDamageFactor = 0.6f;
    private const float RockIntervalSeconds = 0.09f;
    private const float RockFadeSeconds = 0.6f;

    private static readonly Rect MoveArea = Rect.FromEdges(152, 674, 1064, 1950);

    private static readonly int[] ChargeAttacksByDifficulty = [1, 1, 2];
    private static readonly int[] RocksByDifficulty = [0, 5, 8];

    private static readonly float[] ChargeWarningSecondsByDifficulty = [1.2f, 0.95f, 0.7f];
    private static readonly float[] ChargePxPerSecond = [1233, 1363, 1525];
    private static readonly float[] StunSecondsByDifficulty = [2, 1.6f, 1.2f];
    private static readonly float[] RockWarningSecondsByDifficulty = [0, 0.9f, 0.75f];
    private static readonly float[] RockRadiiByDifficulty = [0, 65, 78];

    private readonly List<Rock> rocks = [];
    private readonly List<Vector2> rockOrDynamiteSpots = [];
    private int chargeAttacksLeft;
    private float secondsInCharge;
    private bool hasChargeHitHero;
    private Vector2 chargeDirection = Vector2.UnitY, chargeEnd;

    private Disc ChargeArea => new(BossPosition, BossFootprintRadii.X + 9.7f);

    private void AimCharge(float secondsUntilCharge)
    {
        // Aim at the point nearest to the hero in the area in which the mole moves. If the mole is already there, aim at the hero himself, because
        // the mole would otherwise run into the wall beside him.
        var (here, target) = (BossPosition, Clamp(HeroPosition, MoveArea));
        if (Vector2.Distance(here, target) < 1) target = HeroPosition;
        // The mole doesn't stop at the hero, but runs on to the edge of its area.
        chargeDirection = (target - here) / MathF.Max((target - here).Length(), 0.0001f);
        chargeEnd = here + chargeDirection * GetDistanceToEdge(here, chargeDirection, MoveArea);
        BeginWarning("aim", secondsUntilCharge);
        hasChargeHitHero = false;
        FaceDirection(chargeDirection);
        Boss.Anim("Idle");
        GameSfx.Play("snort");
    }

    private void RaiseDustBehind()
    {
        if (!RestartParticleTimerIfDue(0.12f)) return;
        var (dx, dy) = (chargeDirection.X, chargeDirection.Y);
        Boss.Puff(Boss.X - 114 * dx + RandForVisuals(-32, 32), Boss.Y - 49 * dy + RandForVisuals(-9.7f, 9.7f), size: 89, life: 0.45f,
            velocityX: -81 * dx, velocityY: -41 * dy);
    }

    private void BeginCharge()
    {
        Boss.State = "charge";
        secondsInCharge = 0;
        Boss.Anim("Move", speed: 2.4f);
        GameSfx.Play("dash");
    }

    private void ContinueCharge(float dt)
    {
        secondsInCharge += dt;
        if (RestartParticleTimerIfDue(0.04f)) Boss.Puff(Boss.X + RandForVisuals(-49, 49), Boss.Y + RandForVisuals(-13, 13), size: 105, life: 0.4f);
        var remaining = chargeEnd - BossPosition;
        var step = ChargePxPerSecond[Difficulty] * dt;
        var isAtWall = remaining.Length() <= step;
        var next = isAtWall ? chargeEnd : BossPosition + remaining * (step / remaining.Length());
        (Boss.X, Boss.Y) = (next.X, next.Y);
        if (!hasChargeHitHero) hasChargeHitHero = HitHeroIn(ChargeArea, ChargeDamageFactor);
        if (isAtWall) CrashIntoWall();
    }

    private void CrashIntoWall()
    {
        Boss.Shake(strength: 0.3f);
        GameSfx.Play("break_stone");
        chargeAttacksLeft--;
        Boss.Bump = 0.25f;
        // The spot at which the mole has hit the wall.
        var (x, y) = (Boss.X + 0.8f * BossFootprintRadii.X * chargeDirection.X, Boss.Y + 0.8f * BossFootprintRadii.Y * chargeDirection.Y);
        Boss.Burst(x, y, radiusX: 65, radiusY: 32, count: 6, size: 162);
        Boss.Chips(x, y, count: 7, force: 1.1f);
        DropRocks();
        if (chargeAttacksLeft > 0) AimCharge(NextChargeWarningSeconds);
        else BecomeDizzy(StunSecondsByDifficulty[Difficulty]);
    }

    private void DropRocks()
    {
        if (RocksByDifficulty[Difficulty] <= 0) return;
        var radius = RockRadiiByDifficulty[Difficulty];
        rockOrDynamiteSpots.Clear();
        // The first rock falls on the hero. Add random spots until there is one for each rock.
        rockOrDynamiteSpots.Add(HeroPosition);
        AddRandomSpots(rockOrDynamiteSpots, RocksByDifficulty[Difficulty], gap: 2.4f * radius, tries: 100, static () => new Vector2(
            Rand(FloorArea.Left + 30, FloorArea.Right - 30), Rand(FloorArea.Bottom + 20, FloorArea.Top - 25)));
        for (var i = 0; i < rockOrDynamiteSpots.Count; i++)
            rocks.Add(new Rock { HitArea = new(rockOrDynamiteSpots[i], radius), AgeSeconds = -RockIntervalSeconds * i, HasTallRockSprite = i % 2 == 0 });
    }

    private void UpdateRocks(float dt)
    {
        var secondsUntilImpact = RockWarningSecondsByDifficulty[Difficulty];
        foreach (var rock in rocks)
        {
            rock.AgeSeconds += dt;
            if (rock.HasLanded || rock.AgeSeconds < secondsUntilImpact) continue;
            rock.HasLanded = true;
            Boss.Shake(strength: 0.12f);
            GameSfx.Play("mine_stone", volume: 0.8f);
            HitHeroIn(rock.HitArea, RockDamageFactor);
        }
        for (var i = rocks.Count - 1; i >= 0; i--)
            if (rocks[i].AgeSeconds > secondsUntilImpact + RockFadeSeconds) rocks.RemoveAt(i);
    }

    private sealed class Rock
    {
        public Disc HitArea;

        /// <summary>Seconds since the warning began. It is below 0 while the rock waits for its turn.</summary>
        public float AgeSeconds;

        public bool HasLanded, HasTallRockSprite;
    }
}
