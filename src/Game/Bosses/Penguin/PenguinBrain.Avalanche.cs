using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Bosses.Penguin;

// The second attack of even rounds: a wall of snow crosses the whole arena, and on hard a second one. Only the ground behind a pillar is safe.
public sealed partial class PenguinBrain
{
    private const float SnowWallPxPerSecond = 698, SnowWallHalfThicknessPx = 55, SnowWallDamageFactor = 1.3f;
    private const float ShelterLengthPx = 308, ShelterHalfWidthPx = 1.25f * PillarRadiusPx;
    private const int FrostLevelsPerWallHit = 2, MinPillarsInAvalanche = 3;

    /// <summary>Older pillars get a replacement when the avalanche begins, because they may break before the snow reaches them.</summary>
    private const float MaxPillarAgeBeforeAvalancheSeconds = 7;

    private static readonly int[] SnowWallsByDifficulty = [1, 1, 2];
    private static readonly float[] SnowWallWarningSeconds = [1.7f, 1.5f, 1.3f];

    private readonly List<SnowWall> snowWalls = [];
    private int snowWallsToSend;

    private void BeginAvalanche()
    {
        PlayAttackEffects("rumble", shake: 0.2f);
        AddShelters();
        snowWallsToSend = SnowWallsByDifficulty[Difficulty];
        SendWall(new SnowWall { IsPathVertical = true, DirectionSign = -1, PositionAlongPath = Area.Top + 130, PathEndCoordinate = Area.Bottom - 114 });
        Boss.State = "avaCall";
    }

    private void AddShelters()
    {
        // Pillars protect the hero from the wall of snow. Count those that will still stand when it comes. Icicles that are still falling don't
        // count, because they may bring a minion instead of a pillar.
        var lastingPillars = 0;
        foreach (var pillar in pillars)
            if (pillar.AgeSeconds < MaxPillarAgeBeforeAvalancheSeconds) lastingPillars++;
        // For each missing pillar, let an icicle fall at a free spot near the hero. It leaves a pillar.
        var spots = icicleSpots;
        spots.Clear();
        foreach (var pillar in pillars) spots.Add(pillar.Position);
        foreach (var icicle in icicles) spots.Add(icicle.LandingSpot);
        const float MinGapPx = 211, MinDistanceToHeroPx = 227, MaxDistanceToHeroPx = 438;
        var takenSpotCount = spots.Count;
        var missingPillars = MinPillarsInAvalanche - lastingPillars;
        AddRandomSpots(spots, count: takenSpotCount + missingPillars, MinGapPx, tries: 120,
            () => PickSpotAroundHero(MinDistanceToHeroPx, MaxDistanceToHeroPx), IsSpotForShelter);
        // An icicle with a higher order falls later. Begin at lastingPillars, so that the last one falls equally late, however many fall.
        var order = lastingPillars;
        for (var i = takenSpotCount; i < spots.Count; i++) AddIcicle(spots[i], order++);
    }

    /// <summary>Whether there is room for a pillar and for the shelter behind it: not at the edge of the arena, and not beside the penguin.</summary>
    private bool IsSpotForShelter(Vector2 spot) =>
        spot.X >= Area.Left + 65 && spot.X <= Area.Right - 65 && spot.Y >= Area.Bottom + 49 && spot.Y <= Area.Top - 97 &&
        GroundGeometry.GetDistance(spot, BossPosition) >= BossFootprintRadii.X + 114;

    private void SendWall(SnowWall wall)
    {
        snowWalls.Add(wall);
        snowWallsToSend--;
        Boss.Shake(strength: 0.15f);
    }

    private void ContinueAvalanche()
    {
        if (snowWalls.Count > 0) return;
        if (snowWallsToSend <= 0) BeginLastAttackOfRound();
        else if (RandInt(0, 2) == 0) SendWall(new SnowWall { DirectionSign = 1, PositionAlongPath = Area.Left - 114, PathEndCoordinate = Area.Right + 114 });
        else SendWall(new SnowWall { DirectionSign = -1, PositionAlongPath = Area.Right + 114, PathEndCoordinate = Area.Left - 114 });
    }

    private void UpdateSnowWalls(float dt)
    {
        for (var i = snowWalls.Count - 1; i >= 0; i--)
        {
            var wall = snowWalls[i];
            wall.AgeSeconds += dt;
            if (wall.AgeSeconds < SnowWallWarningSeconds[Difficulty]) continue;
            if (!wall.IsMoving) GameSfx.Play("avalanche");
            wall.IsMoving = true;
            wall.PositionAlongPath += wall.DirectionSign * SnowWallPxPerSecond * dt;
            if (!wall.HasHitHero && IsHeroIn(wall.HitArea) && !IsHeroShelteredFrom(wall)) HitHeroWithSnowWall(wall);
            // Raise snow at a random point of the wall.
            if (RandForVisuals(0, 1) < 0.5f)
            {
                var (x, y) = (RandForVisuals(Area.Left, Area.Right), RandForVisuals(Area.Bottom, Area.Top));
                if (wall.IsPathVertical) y = wall.PositionAlongPath;
                else x = wall.PositionAlongPath;
                Boss.Puff(x, y, size: 130, life: 0.5f);
            }
            var hasReachedEnd = (wall.PathEndCoordinate - wall.PositionAlongPath) * wall.DirectionSign <= 0;
            if (hasReachedEnd) snowWalls.RemoveAt(i);
        }
    }

    private void HitHeroWithSnowWall(SnowWall wall)
    {
        wall.HasHitHero = true;
        // The hit comes from the point of the wall that is nearest to the hero.
        var (fromX, fromY) = wall.IsPathVertical ? (HeroPosition.X, wall.PositionAlongPath) : (wall.PositionAlongPath, HeroPosition.Y);
        HurtHero(Boss.Atk * SnowWallDamageFactor, fromX, fromY);
        for (var i = 0; i < FrostLevelsPerWallHit; i++) AddFrostToHero();
    }

    private bool IsHeroShelteredFrom(SnowWall wall)
    {
        foreach (var pillar in pillars)
            if (pillar.RiseProgress >= MinRiseProgressForShelter && IsHeroIn(GetShelter(pillar, wall))) return true;
        return false;
    }

    /// <summary>Returns the ground behind a pillar that a wall of snow doesn't reach.</summary>
    private static Box GetShelter(Pillar pillar, SnowWall wall)
    {
        var (x, y) = (pillar.Position.X, pillar.Position.Y);
        if (wall.IsPathVertical)
            return new Box(new Rect(x - ShelterHalfWidthPx, y - GroundYScale * ShelterLengthPx, 2 * ShelterHalfWidthPx, GroundYScale * ShelterLengthPx));
        var left = wall.DirectionSign > 0 ? x : x - ShelterLengthPx;
        return new Box(new Rect(left, y - GroundYScale * ShelterHalfWidthPx, ShelterLengthPx, 2 * GroundYScale * ShelterHalfWidthPx));
    }

    private sealed class SnowWall
    {
        /// <summary>True for a wall that comes from above and moves down, false for one that moves sideways.</summary>
        public bool IsPathVertical;

        /// <summary>1 if the wall moves to the right, −1 if it moves to the left or down. No wall moves up.</summary>
        public int DirectionSign;

        /// <summary>Coordinates on the axis along which the wall moves: where it is now, and where it disappears.</summary>
        public float PositionAlongPath, PathEndCoordinate;

        public float AgeSeconds;
        public bool IsMoving, HasHitHero;

        public Box HitArea =>
            IsPathVertical ? Box.Row(PositionAlongPath, SnowWallHalfThicknessPx) : Box.Column(PositionAlongPath, SnowWallHalfThicknessPx);

        public Box PathAhead => IsPathVertical
            ? Box.Row((PositionAlongPath + PathEndCoordinate) / 2, (PositionAlongPath - PathEndCoordinate) / 2)
            : Box.Column((PositionAlongPath + PathEndCoordinate) / 2, MathF.Abs(PathEndCoordinate - PositionAlongPath) / 2);
    }
}
