using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Bosses.Penguin;

// The first attack of each round: icicles fall around the hero. Most of them leave a pillar, behind which he can hide. The others bring minions.
public sealed partial class PenguinBrain
{
    private const string MinionTemplate = "Monster_Slime_Snow";
    private const float IcicleIntervalSeconds = 0.18f;
    private const float IcicleRadiusPx = 68;
    private const float IcicleDamageFactor = 0.8f;
    private const float MinIcicleDistanceToHeroPx = 178;
    private const float MaxIcicleDistanceToHeroPx = 373;
    private const float MinDistanceBetweenIciclesPx = 2.6f * IcicleRadiusPx;

    private const float PillarRadiusPx = 49;
    private const float PillarLifetimeSeconds = 10;
    private const float PillarRiseSeconds = 0.15f;
    private const float MinPillarDistanceToHeroPx = 78.5f;
    private const int MaxPillars = 4;

    /// <summary>A pillar protects the hero as soon as this share of its rise is over.</summary>
    private const float MinRiseProgressForShelter = 0.6f;

    private static readonly int[] IciclesByDifficulty = [4, 5, 6];
    private static readonly int[] IciclesWithMinionByDifficulty = [1, 1, 2];
    private static readonly int[] MaxMinionsByDifficulty = [3, 3, 4];
    private static readonly float[] IcicleWarningSecondsByDifficulty = [1, 0.85f, 0.72f];

    private readonly List<Icicle> icicles = [];
    private readonly List<Pillar> pillars = [];
    private readonly List<Vector2> icicleSpots = [];

    private void BeginIcicles()
    {
        PlayAttackEffects(sound: "iceCast", shake: 0.1f);
        icicleSpots.Clear();
        AddRandomSpots(icicleSpots, IciclesByDifficulty[Difficulty], MinDistanceBetweenIciclesPx, tries: 150,
            () => PickSpotAroundHero(MinIcicleDistanceToHeroPx, MaxIcicleDistanceToHeroPx), static spot => IsInIcicleArea(spot));
        var firstNewIndex = icicles.Count;
        for (var i = 0; i < icicleSpots.Count; i++) AddIcicle(icicleSpots[i], i);
        // Some icicles bring a minion instead of a pillar. At least one icicle must bring a pillar.
        var maxMinions = Math.Min(IciclesWithMinionByDifficulty[Difficulty], icicleSpots.Count - 1);
        for (var i = 0; i < maxMinions; i++)
        {
            Icicle icicle;
            do icicle = icicles[RandInt(firstNewIndex, icicles.Count)];
            while (icicle.HasMinionInside);
            icicle.HasMinionInside = true;
        }
        const float PauseAfterIciclesSeconds = 0.35f;
        SetState("iceCall", IcicleWarningSecondsByDifficulty[Difficulty] + IcicleIntervalSeconds * icicleSpots.Count + PauseAfterIciclesSeconds);
    }

    private static Vector2 MoveIntoIcicleArea(Vector2 point) =>
        new(Clamp(point.X, Area.Left + 32, Area.Right - 32), Clamp(point.Y, Area.Bottom + 16, Area.Top - 26));

    private static bool IsInIcicleArea(Vector2 point) => point == MoveIntoIcicleArea(point);

    /// <summary>Adds an icicle. The order is the number of icicles that fall before it.</summary>
    internal void AddIcicle(Vector2 at, int order) =>
        icicles.Add(new Icicle { LandingSpot = MoveIntoIcicleArea(at), AgeSeconds = -IcicleIntervalSeconds * order });

    private void UpdateIcicles(float dt)
    {
        for (var i = icicles.Count - 1; i >= 0; i--)
        {
            var icicle = icicles[i];
            icicle.AgeSeconds += dt;
            if (icicle.AgeSeconds < IcicleWarningSecondsByDifficulty[Difficulty]) continue;
            icicles.RemoveAt(i);
            Land(icicle);
        }
    }

    private void Land(Icicle icicle)
    {
        var at = icicle.LandingSpot;
        Boss.Shake(strength: 0.1f);
        GameSfx.Play("icicle");
        Boss.Burst(at.X, at.Y, radiusX: 42, radiusY: 19, count: 4, size: 97);
        Boss.Chips(at.X, at.Y, count: 4, force: 0.8f);
        HitHeroIn(icicle.HitArea, IcicleDamageFactor);
        if (icicle.HasMinionInside) CallMinion(MinionTemplate, MaxMinionsByDifficulty[Difficulty], at.X, at.Y);
        else if (HasRoomForPillar(at))
        {
            pillars.Add(new Pillar { Position = at });
            GameSfx.Play("clank", volume: 0.6f);
            if (pillars.Count > MaxPillars) Break(pillars[0]);
        }
    }

    private bool HasRoomForPillar(Vector2 at) => GroundGeometry.GetDistance(at, BossPosition) >= BossFootprintRadii.X + PillarRadiusPx &&
        GroundGeometry.GetDistance(at, HeroPosition) >= MinPillarDistanceToHeroPx;

    private void UpdatePillars(float dt)
    {
        for (var i = pillars.Count - 1; i >= 0; i--)
        {
            var pillar = pillars[i];
            pillar.AgeSeconds += dt;
            if (!Boss.IsIgnoringHero) PushHeroOutOf(pillar);
            if (pillar.AgeSeconds > PillarLifetimeSeconds) Break(pillar);
        }
    }

    // Pushes the hero out of a pillar. If there is no gap between the pillar and the boss or a wall, he may walk through the edge of the pillar.
    // Otherwise he could be locked in.
    private void PushHeroOutOf(Pillar pillar)
    {
        const float MinDistance = PillarRadiusPx + HeroFootRadiusPx;
        // The ground is drawn flattened. Unsquash returns the direction as it would be seen from above.
        var direction = GroundGeometry.Unsquash(HeroPosition - pillar.Position);
        var distance = direction.Length();
        if (distance >= MinDistance) return;
        direction = distance <= 0.000001f ? Vector2.UnitY : direction / distance;
        var besidePillar = pillar.Position + MinDistance * direction * new Vector2(1, GroundYScale);
        var wayOutOfPillar = MinDistance - distance;
        // The hero may be squeezed between the pillar and the boss. If the way out of the boss is shorter, take it, even if it ends in the pillar.
        if (Boss.FindHeroSpotBesideBoss() is { } besideBoss && GroundGeometry.GetDistance(HeroPosition, besideBoss) < wayOutOfPillar)
            MoveHeroTo(besideBoss.X, besideBoss.Y);
        else if (Boss.CanHeroStandAt(besidePillar)) MoveHeroTo(besidePillar.X, besidePillar.Y);
    }

    private void Break(Pillar pillar)
    {
        pillars.Remove(pillar);
        GameSfx.Play("break_ice");
        Boss.Burst(pillar.Position.X, pillar.Position.Y, radiusX: 39, radiusY: 16, count: 4, size: 97);
        Boss.Chips(pillar.Position.X, pillar.Position.Y, count: 7, force: 1);
    }

    private void BreakPillars(Vector2 at, float radius)
    {
        for (var i = pillars.Count - 1; i >= 0; i--)
            if (GroundGeometry.GetDistance(at, pillars[i].Position) < radius) Break(pillars[i]);
    }

    private sealed class Icicle
    {
        public Vector2 LandingSpot;

        /// <summary>Negative until the warning appears.</summary>
        public float AgeSeconds;

        public bool HasMinionInside;

        public Disc HitArea => new(LandingSpot, IcicleRadiusPx);
    }

    private sealed class Pillar
    {
        public Vector2 Position;
        public float AgeSeconds;

        public float RiseProgress => MathF.Min(AgeSeconds / PillarRiseSeconds, 1);
    }
}
