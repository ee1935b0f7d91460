using System.Runtime.InteropServices;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Penguin;

// A cone of snow towards where the hero stood, and the frost that slows him.
public sealed partial class PenguinBrain
{
    private const float BlizzardLen = 1300, BlizzardTime = 1.5f, BlizzardTick = 0.3f, BlizzardDamage = 0.3f;
    private const float FlakeRate = 240, FlakeFrom = 81, FrostLife = 4, LeeHalf = 0.9f * PillarR;
    private const int FrostMax = 3;

    private static readonly float[] BlizzardWarn = [1, 0.7f, 0.6f];

    /// <summary>How wide it blows, to each side.</summary>
    private static readonly float[] Spread = [.. new float[] { 55, 65, 75 }.Select(static whole => whole * MathF.PI / 360)];

    /// <summary>What each layer of frost leaves of the hero's speed.</summary>
    private static readonly float[] FrostSlow = [1, 0.85f, 0.72f, 0.6f];

    private readonly List<Flake> flakes = [];
    private float aim, owedFlakes, frostT;
    private int frost;

    /// <summary>For so long ice holds the hero: he isn't merely slow.</summary>
    private float heldT;

    private Fan Cone => new(BossPosition, BlizzardLen, aim - Spread[D], aim + Spread[D]);

    private void ToBlizzard()
    {
        aim = GetAngle(B.X, B.Y, Hx, Hy);
        FaceHero();
        (B.State, B.T) = ("blizzWarn", BlizzardWarn[D]);
        B.Anim("Idle");
        GameSfx.Play("windIn");
    }

    private void StartBlizzard()
    {
        (B.State, B.T) = ("blizz", BlizzardTime);
        (tick, owedFlakes) = (0, 0);
        B.Replay("Skill");
    }

    private void Blow(float dt)
    {
        for (owedFlakes += FlakeRate * dt; owedFlakes >= 1; owedFlakes--)
        {
            var (way, speed) = (aim + RandForLooks(-1, 1) * Spread[D], RandForLooks(616, 908));
            flakes.Add(new Flake { At = GetPointAt(B.X, B.Y, way, FlakeFrom), Speed = GetPointAt(0, 0, way, speed), Life = BlizzardLen / speed });
        }
        tick -= dt;
        if (tick <= 0 && IsHeroIn(Cone) && !IsBehindPillar())
        {
            tick = BlizzardTick;
            B.Hurt(B.Atk * BlizzardDamage, B.X, B.Y);
            AddFrost();
        }
        if (B.T <= 0) Finish();
    }

    private bool IsBehindPillar()
    {
        foreach (var pillar in pillars)
            if (pillar.Up >= Shelters && IsHeroIn(LeeOf(pillar))) return true;
        return false;
    }

    /// <summary>The ground behind a pillar, as the wind blows.</summary>
    private Lee LeeOf(Pillar pillar) => new(BossPosition, pillar.At, LeeHalf);

    /// <summary>They only show the wind; a pillar stops them.</summary>
    private void StepFlakes(float dt)
    {
        foreach (ref var flake in CollectionsMarshal.AsSpan(flakes))
        {
            flake.T += dt;
            flake.At += flake.Speed * dt;
            foreach (var pillar in pillars)
                if (Flat(flake.At, pillar.At) < PillarR) flake.Life = 0;
        }
        flakes.RemoveAll(static f => f.T > f.Life);
    }

    private void AddFrost()
    {
        frost = Math.Min(frost + 1, FrostMax);
        frostT = FrostLife;
        GameSfx.Play("frost");
    }

    private void StepFrost(float dt)
    {
        frostT -= dt;
        if (frostT <= 0) frost = 0;
        else if (frost > 0 && !B.HeroOff && heldT <= 0) B.Slow(0.1f, FrostSlow[frost]);
        heldT = MathF.Max(heldT - dt, 0);
    }

    private struct Flake
    {
        public Vector2 At, Speed;
        public float T, Life;
    }
}
