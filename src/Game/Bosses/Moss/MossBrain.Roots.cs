using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Bosses.Moss;

// The second and the third attack of a normal round: roots with spikes grow from the feet of the boss in straight lines, and snares hold
// the hero.
public sealed partial class MossBrain
{
    private const float RadiansBetweenRoots = MathF.PI * 26 / 180;
    private const float RootPxPerSecond = 908;
    private const float RootDamageFactor = 0.8f;
    private const float MaxRootLengthPx = 2271;

    private const float SpikeLifetimeSeconds = 0.5f;

    /// <summary>A spike damages the hero only for this long after it has risen. Then it just fades.</summary>
    private const float SpikeHarmfulSeconds = 0.35f;

    private const float SpikeSpacingPx = 71;
    private const float SpikeRadiusPx = 58;
    private const int MaxSpikesPerRoot = 64;

    private const float SnareRadiusPx = 97;
    private const float MaxSnareDistanceToHeroPx = 324;
    private const float SnareHoldSeconds = 1;
    private const float SnareDamageFactor = 0.3f;
    private const float SnareIntervalSeconds = 0.12f;
    private const float ClosedSnareSeconds = 0.7f;

    /// <summary>Area in which snares can appear. It ends a little before the walls of the arena.</summary>
    private static readonly Rect SnareArea = Rect.FromEdges(Area.Left + 32, Area.Bottom + 16, Area.Right - 32, Area.Top - 26);

    private static readonly int[] RootsByDifficulty = [1, 1, 3];
    private static readonly int[] SnaresByDifficulty = [0, 2, 3];
    private static readonly float[] RootWarningSecondsByDifficulty = [0.9f, 0.75f, 0.65f];
    private static readonly float[] SnareWarningSecondsByDifficulty = [0, 1, 0.85f];

    private readonly List<Root> roots = [];
    private readonly List<Snare> snares = [];
    private readonly List<Vector2> snareSpots = [];
    private float heroHeldSecondsLeft;

    private void BeginPlanting()
    {
        FaceHero();
        SetState("plant", seconds: 0.45f);
        Boss.Replay("Skill");
    }

    private void PlantRoots()
    {
        Boss.Shake(strength: 0.2f);
        RaiseDust(footprintShare: 0.7f, puffs: 6, size: 146);
        Boss.Chips(Boss.X, Boss.Y, count: 5, force: 1);
        GameSfx.Play("hitBig", volume: 0.9f);
        // The roots spread like a fan. The middle one grows towards the hero.
        var middle = AngleToHero;
        var lastRiseTime = 0f;
        for (var i = 0; i < RootsByDifficulty[Difficulty]; i++)
        {
            var root = CreateRoot(middle + (i - (RootsByDifficulty[Difficulty] - 1) / 2f) * RadiansBetweenRoots);
            roots.Add(root);
            if (root.Spikes.Count > 0) lastRiseTime = MathF.Max(lastRiseTime, root.Spikes[^1].RootAgeAtRiseSeconds);
        }
        SetState("rootWait", lastRiseTime + 0.3f);
    }

    /// <summary>Creates a line of spikes from the feet of the boss to the wall.</summary>
    private Root CreateRoot(float angle)
    {
        var root = new Root();
        var firstDistance = 0.8f * BossFootprintRadii.X;
        var allowedArea = Area.Grow(16);
        for (var distance = firstDistance; distance < MaxRootLengthPx && root.Spikes.Count < MaxSpikesPerRoot; distance += SpikeSpacingPx)
        {
            var at = GetPointAt(Boss.X, Boss.Y, angle, distance);
            if (!allowedArea.Contains(at)) break;
            // The spikes rise one after another, beginning at the boss.
            var riseTime = RootWarningSecondsByDifficulty[Difficulty] + (distance - firstDistance) / RootPxPerSecond;
            root.Spikes.Add(new RootSpike(new(at, SpikeRadiusPx), riseTime));
        }
        return root;
    }

    private void UpdateRoots(float dt)
    {
        for (var i = roots.Count - 1; i >= 0; i--)
        {
            var root = roots[i];
            root.AgeSeconds += dt;
            // Let all spikes rise whose time has come.
            while (root.RisenSpikeCount < root.Spikes.Count)
            {
                var next = root.Spikes[root.RisenSpikeCount];
                if (root.AgeSeconds < next.RootAgeAtRiseSeconds) break;
                root.RisenSpikeCount++;
                if (RandForVisuals(0, 1) < 0.5f) Boss.Puff(next.HitArea.At.X, next.HitArea.At.Y, size: 71, life: 0.35f);
                GameSfx.Play("spikeUp", volume: 0.7f);
            }
            // HitHeroIn returns false if the hero loses no hit points, for example because he is invincible. The root can still hit him later then.
            for (var j = 0; j < root.RisenSpikeCount && !root.HasHitHero; j++)
            {
                var (spike, riseTime) = root.Spikes[j];
                if (root.AgeSeconds < riseTime + SpikeHarmfulSeconds) root.HasHitHero = HitHeroIn(spike, RootDamageFactor);
            }
            // Remove the root when its last spike has faded.
            const float FadeSeconds = 0.3f;
            var lastRiseTime = root.Spikes.Count > 0 ? root.Spikes[^1].RootAgeAtRiseSeconds : 0;
            if (root.AgeSeconds > lastRiseTime + SpikeLifetimeSeconds + FadeSeconds) roots.RemoveAt(i);
        }
    }

    private void BeginSnares()
    {
        if (SnaresByDifficulty[Difficulty] <= 0)
        {
            BeginNextAttack();
            return;
        }
        FaceHero();
        Boss.Replay("Skill");
        const float PauseAfterFirstSnareSeconds = 0.3f;
        SetState("snareCast", SnareWarningSecondsByDifficulty[Difficulty] + PauseAfterFirstSnareSeconds);
        GameSfx.Play("magic");
        snareSpots.Clear();
        // The first snare is at the hero's feet. Add spots around him until there are as many as this difficulty has snares.
        snareSpots.Add(HeroPosition);
        AddRandomSpots(snareSpots, SnaresByDifficulty[Difficulty], gap: 2.1f * SnareRadiusPx, tries: 120,
            () => Clamp(PickSpotAroundHero(1.5f * SnareRadiusPx, MaxSnareDistanceToHeroPx), SnareArea));
        // The snares appear one after another. A negative age lets a snare wait for its turn.
        for (var i = 0; i < snareSpots.Count; i++)
            snares.Add(new Snare { HitArea = new(snareSpots[i], SnareRadiusPx), AgeSeconds = -SnareIntervalSeconds * i });
    }

    private void UpdateSnares(float dt)
    {
        for (var i = snares.Count - 1; i >= 0; i--)
        {
            var snare = snares[i];
            snare.AgeSeconds += dt;
            if (!snare.IsSnareClosed && snare.AgeSeconds >= SnareWarningSecondsByDifficulty[Difficulty]) CloseSnare(snare);
            if (snare.AgeSeconds > SnareWarningSecondsByDifficulty[Difficulty] + ClosedSnareSeconds) snares.RemoveAt(i);
        }
        heroHeldSecondsLeft = MathF.Max(heroHeldSecondsLeft - dt, 0);
    }

    private void CloseSnare(Snare snare)
    {
        snare.IsSnareClosed = true;
        Boss.Shake(strength: 0.08f);
        var (x, y) = (snare.HitArea.At.X, snare.HitArea.At.Y);
        Boss.Burst(x, y, radiusX: 42, radiusY: 19, count: 4, size: 97);
        GameSfx.Play("vine", volume: 0.8f);
        if (Boss.IsIgnoringHero || !IsHeroIn(snare.HitArea)) return;
        // Damage the hero and hold him in the snare, so that the hit doesn't knock him out of it.
        HurtHero(Boss.Atk * SnareDamageFactor, x, y);
        SlowHeroTo(SnareHoldSeconds, speedShare: 0);
        GameField.Instance?.HeroHealth?.CancelKnock();
        heroHeldSecondsLeft = SnareHoldSeconds;
    }

    private void RaiseDust(float footprintShare, int puffs, float size) =>
        Boss.Burst(Boss.X, Boss.Y, radiusX: footprintShare * BossFootprintRadii.X, radiusY: footprintShare * BossFootprintRadii.Y, puffs, size);

    /// <summary>A line of spikes that rise one after another, beginning with the one nearest to the boss.</summary>
    private sealed class Root
    {
        public readonly List<RootSpike> Spikes = [];
        public float AgeSeconds;
        public int RisenSpikeCount;
        public bool HasHitHero;
    }

    /// <param name="RootAgeAtRiseSeconds">Age of the root at which the spike rises.</param>
    private readonly record struct RootSpike(Disc HitArea, float RootAgeAtRiseSeconds);

    private sealed class Snare
    {
        public Disc HitArea;

        /// <summary>Negative until the warning of this snare appears.</summary>
        public float AgeSeconds;

        public bool IsSnareClosed;
    }
}
