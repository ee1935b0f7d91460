using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;

namespace Lampwarren.Game.Bosses.Penguin;

// Warnings on the ground: red is danger, green is shelter.
public sealed partial class PenguinBrain
{
    private static readonly Color Red = BossPaint.Rgba(224, 72, 72, 1), Green = BossPaint.Rgba(126, 224, 138, 1),
        Helper = C("#8fd0ffee"), AimedEdge = C("#ff5a4aee"), AimedFill = C("#e0484888"),
        BombEdge = C("#ff7b6bcc"), BombFill = C("#e0484866"), LeapEdge = C("#ffb3a6ee"),
        LeapShade = BossPaint.Rgba(30, 40, 60, 0.35f), Cone = C("#e0484826"), ConeFill = C("#e0484866"), SnowEdge = C("#ffffffcc"),
        Snowing = BossPaint.Rgba(210, 240, 255, 0.45f), Lee = BossPaint.Rgba(40, 70, 100, 0.25f);

    public override void Floor(BossPaint.Layer layer)
    {
        foreach (var lane in lanes) PaintLane(layer, lane);
        foreach (var wall in walls)
        {
            if (!wall.Go) PaintWallWarning(layer, wall);
            PaintShelters(layer, wall);
        }
        if (B.State is "galeIce" or "gale") PaintGale(layer);
        if (B.State is "prisonSafe" or "prisonSet" or "prisonEscape" or "prisonBlast") PaintRing(layer);
        foreach (var bomb in bombs)
        {
            if (bomb.Placed)
                DropWarn(layer, bomb.At, BombR, bomb.T / BombWarn, bomb.Aimed ? AimedEdge : BombEdge, bomb.Aimed ? AimedFill : BombFill);
        }
        if (B.State is "leapAim" or "leapLock" or "leapFall") PaintLanding(layer);
        foreach (var drop in drops)
        {
            if (drop.T < 0) continue;
            var k = drop.T / IcicleWarn[D];
            DropWarn(layer, drop.At, IcicleR, k, drop.Minion ? Helper : null);
        }
        if (B.State is "blizzWarn" or "blizz") PaintCone(layer);
    }

    private static float Pulse(float time) => 0.55f + 0.4f * MathF.Sin(12 * time);

    /// <summary>Full for a second, then only its outline waits for the ball.</summary>
    private void PaintLane(BossPaint.Layer layer, Lane lane)
    {
        const float Hits = BallR + HeroFoot;
        var box = lane.Vert ? new Rect(lane.V - Hits, FloorArea.Bottom, 2 * Hits, FloorArea.Height)
            : new Rect(FloorArea.Left, lane.V - LaneHalf, FloorArea.Width, 2 * LaneHalf);
        layer.Alpha = MathF.Min(lane.T / 0.2f, 1);
        if (lane.T < LaneWarn)
        {
            ClipOn(layer);
            FillRect(layer, box.X, box.Y, box.Width, box.Height, Red.WithAlpha(0.3f + 0.2f * lane.T));
            ClipOff(layer);
        }
        layer.DashPolyline([box.Min, new(box.Right, box.Y), box.Max, new(box.X, box.Top)], 4.9f, DangerEdge, 16, 11, closed: true);
        layer.Alpha = 1;
        var white = Color.White.WithAlpha(Pulse(Time));
        if (lane.Vert) Arrow(layer, lane.V, lane.Dir > 0 ? Area.Bottom + 20 : Area.Top - 30, lane.Dir * MathF.PI / 2, 30, white);
        else Arrow(layer, lane.Dir > 0 ? Area.Left + 39 : Area.Right - 39, lane.V, lane.Dir > 0 ? 0 : MathF.PI, 30, white);
    }

    private void PaintWallWarning(BossPaint.Layer layer, Wall wall)
    {
        ClipOn(layer);
        FillRect(layer, FloorArea.X, FloorArea.Y, FloorArea.Width, FloorArea.Height,
            Red.WithAlpha(0.28f + 0.14f * wall.T / WallWarn[D] + 0.06f * MathF.Sin(18 * Time)));
        ClipOff(layer);
        var white = Color.White.WithAlpha(Pulse(Time));
        for (var i = 0; i < 3; i++)
        {
            if (wall.Vert) Arrow(layer, Lerp(Area.Left + 81, Area.Right - 81, i / 2f), Area.Top - 23, -MathF.PI / 2, 30, white);
            else Arrow(layer, wall.Dir > 0 ? Area.Left + 39 : Area.Right - 39, Lerp(Area.Bottom + 97, Area.Top - 97, i / 2f),
                wall.Dir > 0 ? 0 : MathF.PI, 30, white);
        }
    }

    /// <summary>They stay in sight until the snow is past them: on ice a hero slides out of them unawares.</summary>
    private void PaintShelters(BossPaint.Layer layer, Wall wall)
    {
        ClipOn(layer);
        foreach (var pillar in pillars)
        {
            if (pillar.Up < Shelters) continue;
            var box = Shelter(pillar, wall);
            var end = wall.Vert ? box.Y : wall.Dir > 0 ? box.Right : box.X;
            if ((end - wall.Pos) * wall.Dir > 0) FillRect(layer, box.X, box.Y, box.Width, box.Height, Green.WithAlpha(0.55f));
        }
        ClipOff(layer);
    }

    /// <summary>Its shadow follows the hero and grows; then it stays and turns red.</summary>
    private void PaintLanding(BossPaint.Layer layer)
    {
        var aims = B.State == "leapAim";
        const float Whole = SlamR + HeroFoot;
        var r = Whole * (aims ? 1 - 0.55f * MathF.Max(B.T, 0) / LeapAim : 1);
        layer.Oval(leapTo.X, leapTo.Y, r, FloorY * r, aims ? LeapShade : Red.WithAlpha(0.45f + 0.2f * MathF.Sin(40 * Time)));
        layer.StrokeZone(leapTo.X, leapTo.Y, Whole, 5.5f, aims ? BombEdge : LeapEdge, 16, 11);
    }

    private void PaintCone(BossPaint.Layer layer)
    {
        var warns = B.State == "blizzWarn";
        var (from, to) = (aim - Spread[D], aim + Spread[D]);
        ClipOn(layer);
        layer.ZoneRing(B.X, B.Y, 0, BlizzardLen, warns ? Cone : Snowing, from, to);
        var grown = 1 - MathF.Max(B.T, 0) / BlizzardWarn[D];
        if (warns) layer.ZoneRing(B.X, B.Y, 0, BlizzardLen * grown, ConeFill, from, to);
        foreach (var pillar in pillars)
            if (pillar.Up >= Shelters && InCone(pillar.At.X, pillar.At.Y))
                PaintLee(layer, pillar, warns ? Green.WithAlpha(0.35f) : Lee);
        ClipOff(layer);
        var rim = Fan(stackalloc Vector2[26], B.X, B.Y, BlizzardLen, from, to);
        layer.DashPolyline(rim, 4.9f, warns ? DangerEdge : SnowEdge, 16, 11, closed: true);
    }

    /// <summary>The ground behind a pillar, as the wind blows: exactly where it shelters.</summary>
    private void PaintLee(BossPaint.Layer layer, Pillar pillar, Color col)
    {
        var (x, y) = (pillar.At.X, pillar.At.Y);
        var (way, far) = (Angle(B.X, B.Y, x, y), MathF.Max(Flat(B.X, B.Y, x, y), LeeHalf));
        var end = Off(B.X, B.Y, way, BlizzardLen);
        var (side, half) = (way + MathF.PI / 2, LeeHalf * BlizzardLen / far);
        layer.Quad(Off(x, y, side, -LeeHalf), Off(end.X, end.Y, side, -half), Off(end.X, end.Y, side, half),
            Off(x, y, side, LeeHalf), col);
    }
}
