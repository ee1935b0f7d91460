using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Bosses;

// The areas of the arena, distances and directions on its ground, and random positions in it.
public abstract partial class BossBrain
{
    /// <summary>The camera looks down at an angle. Vertical distances on the ground are therefore drawn shorter, by this factor.</summary>
    public const float GroundYScale = Core.GameUnits.GroundYScale;

    /// <summary>Radius of the circle that the hero covers on the ground, in pixels of the arena. Brains use the clearer name below.</summary>
    public const float HeroFoot = 23;
    protected const float HeroFootRadiusPx = HeroFoot;

    /// <summary>Area in which the hero can move.</summary>
    public static readonly Rect Area = Rect.FromEdges(128, 666, 1089, 1837);

    /// <summary>Area for minions, and for random spots at which a boss aims. It ends a little before the walls of the arena.</summary>
    protected static readonly Rect AreaAwayFromWalls = Rect.FromEdges(Area.Left + 39, Area.Bottom + 23, Area.Right - 39, Area.Top - 32);

    /// <summary>Area in which bosses move, unless their brain defines another one.</summary>
    public static readonly Rect BossMoveArea = Rect.FromEdges(297, 747, 920, 1778);

    /// <summary>The whole floor of the arena. Warnings are clipped at its edge.</summary>
    public static readonly Rect FloorArea = new(71, 615, 1074, 1394);

    public static readonly Vector2 ArenaCenter = new(608, 1251);

    /// <summary>Time since the fight was created.</summary>
    protected Instant Time => Boss.Time;

    /// <summary>Position of the hero's feet.</summary>
    protected float Hx => Boss.HeroX;
    protected float Hy => Boss.HeroY;
    protected Vector2 HeroPosition => new(Boss.HeroX, Boss.HeroY);

    /// <summary>Point on the ground below the boss.</summary>
    protected Vector2 BossPosition => new(Boss.X, Boss.Y);

    /// <summary>Half of the width and height of the ground that the boss covers.</summary>
    protected Vector2 BossFootprintRadii => Boss.Def.Foot;

    /// <summary>Direction from the boss to the hero on the ground, in radians.</summary>
    protected float AngleToHero => GetAngle(Boss.X, Boss.Y, Hx, Hy);

    /// <summary>Returns the distance between two points on the ground, as if it were seen from above.</summary>
    public static float Flat(float ax, float ay, float bx, float by) => Flat(new(ax, ay), new(bx, by));

    public static float Flat(Vector2 a, Vector2 b) => GroundGeometry.GetDistance(a, b);

    /// <summary>Returns the direction from one point to another on the ground, in radians.</summary>
    public static float GetAngle(float ax, float ay, float bx, float by) => MathF.Atan2((by - ay) / GroundYScale, bx - ax);

    /// <summary>Adds or subtracts full turns until the angle is between −π and π.</summary>
    public static float WrapAngle(float angle) => MathF.IEEERemainder(angle, MathF.Tau);

    /// <summary>Returns the point on the ground that lies in this direction at this distance.</summary>
    public static Vector2 GetPointAt(float x, float y, float angle, float distance) =>
        new(x + distance * MathF.Cos(angle), y + GroundYScale * distance * MathF.Sin(angle));

    /// <summary>Returns the velocity of something that moves in this direction on the ground. In pixels of the arena per second.</summary>
    public static Vector2 GetVelocity(float angle, float speed) => GetPointAt(0, 0, angle, speed);

    /// <summary>Returns a random number for decisions of the fight. Both ends are possible.</summary>
    public static float Rand(float min, float max) => Engine.Scenes.Rand.Gameplay.NextFloat(min, max);

    /// <summary>Returns a random integer for decisions of the fight. The result is always below the end.</summary>
    public static int RandInt(int min, int end) => Engine.Scenes.Rand.Gameplay.NextInt(min, end);

    /// <summary>Returns a random number for decoration. The numbers have their own source, so that decoration never changes the fight.</summary>
    public static float RandForVisuals(float min, float max) => Engine.Scenes.Rand.Visuals.NextFloat(min, max);

    /// <summary>Limits a value to a range. Returns the upper end if the lower one is above it.</summary>
    public static float Clamp(float value, float min, float max) => MathF.Min(MathF.Max(value, min), max);

    /// <summary>Moves a point into a rectangle, at least this far away from its edge.</summary>
    public static Vector2 Clamp(Vector2 point, in Rect area, float edge = 0) =>
        new(Clamp(point.X, area.Left + edge, area.Right - edge), Clamp(point.Y, area.Bottom + edge, area.Top - edge));

    /// <summary>Interpolates between two values. With a share below 0 or above 1, the result lies outside of them.</summary>
    public static float Lerp(float a, float b, float share) => a + (b - a) * share;

    public static float GetFraction(float value) => value - MathF.Floor(value);

    /// <summary>Adds random spots until the list has this length or no tries are left. New spots are farther than the gap from all others.</summary>
    public static void AddRandomSpots(List<Vector2> spots, int count, float gap, int tries, Func<Vector2> pickSpot, Func<Vector2, bool>? isAllowed = null)
    {
        for (var i = 0; i < tries && spots.Count < count; i++)
        {
            var spot = pickSpot();
            if (IsFarFromAll(spots, spot, gap) && isAllowed?.Invoke(spot) != false) spots.Add(spot);
        }
    }

    public static bool IsFarFromAll(List<Vector2> spots, Vector2 spot, float gap)
    {
        foreach (var other in spots)
            if (Flat(other, spot) <= gap) return false;
        return true;
    }

    /// <summary>Returns how many times the direction vector fits between a point and the area's edge, or 0 if the point is beyond it.</summary>
    public static float GetDistanceToEdge(Vector2 from, Vector2 direction, in Rect area)
    {
        var stepsToSide = CountStepsToEdge(direction.X, from.X, area.Left, area.Right);
        var stepsToTopOrBottom = CountStepsToEdge(direction.Y, from.Y, area.Bottom, area.Top);
        return MathF.Max(MathF.Min(stepsToSide, stepsToTopOrBottom), 0);

        static float CountStepsToEdge(float step, float start, float low, float high)
        {
            if (step > 0) return (high - start) / step;
            return step < 0 ? (low - start) / step : float.PositiveInfinity;
        }
    }

    protected void FaceHero() => FaceTowards(Hx);

    /// <summary>Turns the boss to the left or right, towards this X.</summary>
    protected void FaceTowards(float x) => Boss.FaceBoss(x - Boss.X);

    /// <summary>Turns the boss to the left or right, unless the direction is mostly up or down. The length of the direction is 1.</summary>
    protected void FaceDirection(Vector2 direction)
    {
        // The boss doesn't turn for a target that is less than 6 pixels to the side. So look at a point at a distance of 10 pixels.
        Boss.FaceBoss(10 * direction.X);
    }

    protected void MoveHeroTo(float x, float y) => Boss.SetHero(x, y);

    /// <summary>Returns a random point around the hero, between these distances. It can be outside of the arena.</summary>
    protected Vector2 PickSpotAroundHero(float minDistance, float maxDistance) => GetPointAt(Hx, Hy, Rand(0, MathF.Tau), Rand(minDistance, maxDistance));

    /// <summary>Returns a random point in a rectangle, at least this far away from its edges.</summary>
    protected static Vector2 PickSpotInside(in Rect area, float edgeX, float edgeY) => new(
        Rand(area.Left + edgeX, area.Right - edgeX), Rand(area.Bottom + edgeY, area.Top - edgeY));
}
