using System.Runtime.InteropServices;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Bosses.Penguin;

// The second attack of odd rounds: a blizzard blows towards the place where the hero stood. It covers him with frost, which slows him.
public sealed partial class PenguinBrain
{
    private const float BlizzardLengthPx = 1300;
    private const float BlizzardSeconds = 1.5f;
    private const float BlizzardHitIntervalSeconds = 0.3f;
    private const float BlizzardDamageFactor = 0.3f;
    private const float FlakesPerSecond = 240;
    private const float FlakeStartDistanceToPenguinPx = 81;
    private const float HeroFrostSeconds = 4;
    private const float PillarRadiusForWindPx = 0.9f * PillarRadiusPx;
    private const int MaxFrostLevel = 3;

    private static readonly float[] BlizzardWarningSecondsByDifficulty = [1, 0.7f, 0.6f];

    /// <summary>Half of the angle that the blizzard covers, in radians.</summary>
    private static readonly float[] BlizzardHalfAnglesByDifficulty = [.. new float[] { 55, 65, 75 }.Select(static degrees => degrees * MathF.PI / 360)];

    /// <summary>Share of his speed that the hero keeps, by the number of layers of frost.</summary>
    private static readonly float[] SpeedShareByFrostLevel = [1, 0.85f, 0.72f, 0.6f];

    private readonly List<Flake> flakes = [];
    private float blizzardAngle, flakesToSpawn, heroFrostSecondsLeft;
    private int heroFrostLevel;

    /// <summary>Time for which ice still holds the hero. Frost doesn't slow him during this time, because he can't walk at all.</summary>
    private float heroHeldSecondsLeft;

    private Fan BlizzardArea =>
        new(BossPosition, BlizzardLengthPx, blizzardAngle - BlizzardHalfAnglesByDifficulty[Difficulty],
            blizzardAngle + BlizzardHalfAnglesByDifficulty[Difficulty]);

    private void BeginBlizzardWarning()
    {
        blizzardAngle = AngleToHero;
        FaceHero();
        SetState("blizzWarn", BlizzardWarningSecondsByDifficulty[Difficulty]);
        Boss.Anim("Idle");
        GameSfx.Play("windIn");
    }

    private void StartBlizzard()
    {
        SetState("blizz", BlizzardSeconds);
        (secondsUntilAttackHitsAgain, flakesToSpawn) = (0, 0);
        Boss.Replay("Skill");
    }

    private void UpdateBlizzard(float dt)
    {
        const float MinFlakePxPerSecond = 616, MaxFlakePxPerSecond = 908;
        for (flakesToSpawn += FlakesPerSecond * dt; flakesToSpawn >= 1; flakesToSpawn--)
        {
            // Each flake flies in a random direction within the blizzard, and disappears where the blizzard ends.
            var angle = blizzardAngle + RandForVisuals(-1, 1) * BlizzardHalfAnglesByDifficulty[Difficulty];
            var speed = RandForVisuals(MinFlakePxPerSecond, MaxFlakePxPerSecond);
            var velocity = GetVelocity(angle, speed);
            var start = GetPointAt(Boss.X, Boss.Y, angle, FlakeStartDistanceToPenguinPx);
            flakes.Add(new Flake { Position = start, Velocity = velocity, LifetimeSeconds = BlizzardLengthPx / speed });
        }
        secondsUntilAttackHitsAgain -= dt;
        if (secondsUntilAttackHitsAgain <= 0 && IsHeroIn(BlizzardArea) && !IsHeroBehindPillar())
        {
            secondsUntilAttackHitsAgain = BlizzardHitIntervalSeconds;
            HurtHero(Boss.Atk * BlizzardDamageFactor, Boss.X, Boss.Y);
            AddFrostToHero();
        }
        if (StateSecondsLeft <= 0) BeginLastAttackOfRound();
    }

    private bool IsHeroBehindPillar()
    {
        foreach (var pillar in pillars)
            if (pillar.RiseProgress >= MinRiseProgressForShelter && IsHeroIn(GetWindShelter(pillar))) return true;
        return false;
    }

    private WindShelter GetWindShelter(Pillar pillar) => new(BossPosition, pillar.Position, PillarRadiusForWindPx);

    /// <summary>Moves the snowflakes, which only show where the wind blows. Pillars stop them.</summary>
    private void UpdateFlakes(float dt)
    {
        foreach (ref var flake in CollectionsMarshal.AsSpan(flakes))
        {
            flake.AgeSeconds += dt;
            flake.Position += flake.Velocity * dt;
            foreach (var pillar in pillars)
                if (GroundGeometry.GetDistance(flake.Position, pillar.Position) < PillarRadiusPx) flake.LifetimeSeconds = 0;
        }
        flakes.RemoveAll(static flake => flake.AgeSeconds > flake.LifetimeSeconds);
    }

    private void AddFrostToHero()
    {
        heroFrostLevel = Math.Min(heroFrostLevel + 1, MaxFrostLevel);
        heroFrostSecondsLeft = HeroFrostSeconds;
        GameSfx.Play("frost");
    }

    private void UpdateHeroFrost(float dt)
    {
        heroFrostSecondsLeft -= dt;
        if (heroFrostSecondsLeft <= 0) heroFrostLevel = 0;
        else if (heroFrostLevel > 0 && !Boss.IsIgnoringHero && heroHeldSecondsLeft <= 0) SlowHeroTo(seconds: 0.1f, SpeedShareByFrostLevel[heroFrostLevel]);
        heroHeldSecondsLeft = MathF.Max(heroHeldSecondsLeft - dt, 0);
    }

    private struct Flake
    {
        public Vector2 Position, Velocity;
        public float AgeSeconds, LifetimeSeconds;
    }
}
