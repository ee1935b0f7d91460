using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Bosses;

// The arena, and measuring on its ground.
public abstract partial class BossBrain
{
    /// <summary>A length up and down the screen is drawn so much shorter.</summary>
    public const float FloorY = Core.GameUnits.GroundYScale;

    /// <summary>The hero is a circle of this radius.</summary>
    public const float HeroFoot = 23;

    /// <summary>Where the hero can be.</summary>
    public static readonly Rect Area = Rect.FromEdges(128, 666, 1089, 1837);

    /// <summary>Where bosses go.</summary>
    public static readonly Rect BossArea = Rect.FromEdges(297, 747, 920, 1778);

    /// <summary>The whole floor: warnings end at its edge.</summary>
    public static readonly Rect FloorArea = new(71, 615, 1074, 1394);

    /// <summary>The middle of the lair.</summary>
    public static readonly Vector2 Center = new(608, 1251);

    /// <summary>Seconds since the fight was made.</summary>
    protected Instant Time => B.Time;

    protected float Hx => B.HeroX;

    protected float Hy => B.HeroY;

    protected Vector2 Hero => new(B.HeroX, B.HeroY);

    /// <summary>The ground under the boss.</summary>
    protected Vector2 Here => new(B.X, B.Y);

    /// <summary>How far apart two points are on the ground.</summary>
    public static float Flat(float ax, float ay, float bx, float by) => Flat(new(ax, ay), new(bx, by));

    public static float Flat(Vector2 a, Vector2 b) => GroundGeometry.GetDistance(a, b);

    /// <summary>The direction from one point to another on the ground.</summary>
    public static float GetAngle(float ax, float ay, float bx, float by) => MathF.Atan2((by - ay) / FloorY, bx - ax);

    /// <summary>The same angle between −π and π: the shorter way round.</summary>
    public static float WrapAngle(float angle) => MathF.IEEERemainder(angle, MathF.Tau);

    /// <summary>A point so far away in a direction on the ground.</summary>
    public static Vector2 GetPointAt(float x, float y, float angle, float far) =>
        new(x + far * MathF.Cos(angle), y + FloorY * far * MathF.Sin(angle));

    /// <summary>For what a fight decides; both ends are possible.</summary>
    public static float Rand(float a, float b) => Engine.Scenes.Rand.Rules.NextFloat(a, b);

    /// <summary>At least <paramref name="a"/> and below <paramref name="end"/>.</summary>
    public static int RandInt(int a, int end) => Engine.Scenes.Rand.Rules.NextInt(a, end);

    /// <summary>For sparks and dust, which never change a fight.</summary>
    public static float Loose(float a, float b) => Engine.Scenes.Rand.Looks.NextFloat(a, b);

    /// <summary>The upper end wins.</summary>
    public static float Clamp(float v, float a, float b) => MathF.Min(MathF.Max(v, a), b);

    /// <summary>Within a rectangle, so far from its edge.</summary>
    public static Vector2 Clamp(Vector2 p, in Rect to, float edge = 0) =>
        new(Clamp(p.X, to.Left + edge, to.Right - edge), Clamp(p.Y, to.Bottom + edge, to.Top - edge));

    /// <summary>Goes on beyond both ends.</summary>
    public static float Lerp(float a, float b, float k) => a + (b - a) * k;

    /// <summary>What is left after the point.</summary>
    public static float Frac(float v) => v - MathF.Floor(v);

    /// <summary>
    /// Adds places until there are <paramref name="n"/>, each farther than the gap from all others. Where there is no
    /// room, there are fewer.
    /// </summary>
    /// <param name="spots">May begin with some.</param>
    /// <param name="n">How many there shall be.</param>
    /// <param name="gap">On the ground.</param>
    /// <param name="tries">How often it looks.</param>
    /// <param name="draw">Some place.</param>
    /// <param name="may">What else a place must keep; null takes all.</param>
    public static void PickSpots(List<Vector2> spots, int n, float gap, int tries, Func<Vector2> draw, Func<Vector2, bool>? may = null)
    {
        for (var i = 0; i < tries && spots.Count < n; i++)
        {
            var spot = draw();
            if (IsFree(spots, spot, gap) && may?.Invoke(spot) != false) spots.Add(spot);
        }
    }

    /// <summary>Farther than the gap from each of them.</summary>
    public static bool IsFree(List<Vector2> spots, Vector2 spot, float gap)
    {
        foreach (var other in spots)
            if (Flat(other, spot) <= gap) return false;
        return true;
    }

    /// <summary>How far one gets in a direction before one leaves a rectangle, 0 from outside.</summary>
    public static float GetDistanceToEdge(Vector2 from, Vector2 dir, in Rect area)
    {
        return MathF.Max(MathF.Min(Along(dir.X, from.X, area.Left, area.Right), Along(dir.Y, from.Y, area.Bottom, area.Top)), 0);

        static float Along(float dir, float at, float low, float high) =>
            dir > 0 ? (high - at) / dir : dir < 0 ? (low - at) / dir : float.PositiveInfinity;
    }

    /// <summary>Somewhere around the hero, within the area.</summary>
    protected Vector2 AroundHero(float near, float far) => GetPointAt(Hx, Hy, Rand(0, MathF.Tau), Rand(near, far));

    /// <summary>Somewhere in a rectangle.</summary>
    protected static Vector2 Within(in Rect area, float edgeX, float edgeY) => new(
        Rand(area.Left + edgeX, area.Right - edgeX), Rand(area.Bottom + edgeY, area.Top - edgeY));
}
