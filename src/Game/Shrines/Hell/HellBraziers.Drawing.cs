using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using static Lampwarren.Game.Shrines.ShrineShapes;

namespace Lampwarren.Game.Shrines.Hell;

// Draws the braziers. Lines connect neighbours, and rings mark the fires that the next press would change.
internal sealed partial class HellBraziers
{
    private const int GoldFireColorIndex = 1;
    /// <summary>A brazier's sprite stands this far below the point that GetPosition returns.</summary>
    private const float BrazierFootOffsetPx = 35;

    private static readonly Color LitLinkColor = new(1, 0.667f, 0.235f, 0.55f), DarkLinkColor = new(0.157f, 0.086f, 0.078f, 0.8f),
        PressedRingColor = new(1, 0.941f, 0.784f), NeighbourRingColor = new(1, 0.667f, 0.314f), SparkCoreColor = new(1, 0.98f, 0.863f);

    private static readonly Color SlabStoneColor = Color.Parse("#2a1c1c"), SlabLightColor = Color.Parse("#6a4a40"), SlabDarkColor = Color.Parse("#140c0c"),
        SlabDotColor = new(1, 0.69f, 0.439f);

    private Vector2 RoomCenter => AltarPosition - new Vector2(0, 6);

    public override void AddLights()
    {
        if (!IsVisible(RoomCenter)) return;
        for (var i = 0; i < BrazierCount; i++)
        {
            if (!isLit[i]) continue;
            var flickeringRadius = 250 + 10 * Time.GetWave(radiansPerSecond: 8, offset: i);
            AddLight(GetPosition(i) + new Vector2(0, 1.3f - BrazierFootOffsetPx / PxPerCell), flickeringRadius, strength: 0.9f);
        }
    }

    public override void Draw(BossPaint painter)
    {
        if (!IsVisible(RoomCenter)) return;
        var pressableIndex = FindPressableBrazierIndex();
        for (var i = 0; i < BrazierCount; i++)
        {
            // Connect each brazier with its right and its lower neighbour.
            if (i % BraziersPerRow < BraziersPerRow - 1) DrawLineBetweenBraziers(painter.Floor, i, i + 1);
            if (i + BraziersPerRow < BrazierCount) DrawLineBetweenBraziers(painter.Floor, i, i + BraziersPerRow);
        }
        for (var i = 0; i < BrazierCount; i++)
        {
            var (x, y) = (GetPosition(i).X * PxPerCell, GetPosition(i).Y * PxPerCell - BrazierFootOffsetPx);
            // Mark the brazier that the hero can turn on or off here, and its neighbours, which change with it.
            var isAtBrazier = pressableIndex >= 0 && pressableIndex != ResetSlabIndex;
            if (isAtBrazier && AreSameOrNeighbours(pressableIndex, i))
            {
                var opacity = 0.5f + 0.35f * Time.GetWave(radiansPerSecond: 6);
                var ringColor = i == pressableIndex ? PressedRingColor.WithAlpha(opacity) : NeighbourRingColor.WithAlpha(0.8f * opacity);
                painter.Floor.StrokeOval(x, y + 6, 56, 21, 4, ringColor);
            }
            var layer = painter.Actor(x, y);
            // A brazier trembles and flashes when its fire is turned on or off.
            if (flashSecondsLeft[i] > 0) x += 5 * Time.GetWave(radiansPerSecond: 90);
            Brazier.Draw(layer, x, y, isLit[i], GoldFireColorIndex, Time + 0.23f * i, strength: IsSolved ? 1.2f : 1, lightRadius: 150);
            layer.DrawGlow(x, y + 60, radius: 120, Color.White, 1.4f * flashSecondsLeft[i]);
        }
        if (!IsSolved) DrawSlab(painter);
        else if (Time - solvedAt < 2.2f) DrawSparks(painter.Over, Time - solvedAt);
    }

    private void DrawLineBetweenBraziers(BossPaint.Layer floor, int a, int b)
    {
        var (from, to) = ((GetPosition(a) - new Vector2(0, 0.2f)) * PxPerCell, (GetPosition(b) - new Vector2(0, 0.2f)) * PxPerCell);
        floor.Line(from.X, from.Y, to.X, to.Y, 10, isLit[a] && isLit[b] ? LitLinkColor : DarkLinkColor);
    }

    private void DrawSlab(BossPaint painter)
    {
        // When the hero presses this slab, the braziers burn as at the beginning again.
        var (x, y) = (ResetSlabPosition.X * PxPerCell, ResetSlabPosition.Y * PxPerCell);
        var layer = painter.Actor(x, y);
        layer.DrawRect(x - 54, y, 108, 70, SlabStoneColor);
        layer.DrawRect(x - 54, y + 65, 108, 5, SlabLightColor);
        layer.DrawRect(x - 54, y, 108, 5, SlabDarkColor);
        // Dots circle on the slab. They are dim as long as the hero has pressed no brazier, because there is nothing to reset.
        for (var i = 0; i < 10; i++)
        {
            var (sin, cos) = MathF.SinCos(Time.GetAngle(radiansPerSecond: 1.2f) + 0.55f * i);
            var color = SlabDotColor.WithAlpha(brazierPressCount > 0 ? 0.9f - 0.07f * i : 0.3f);
            layer.DrawRect(SnapToArtPixel(x + 20 * cos) - 2.5f, SnapToArtPixel(y + 36 + 18 * sin) - 2.5f, 5, 5, color);
        }
    }

    private void DrawSparks(BossPaint.Layer over, float sinceSolved)
    {
        // The sparks fly in an arc from the braziers to the sleeping spirit. They arrive after 1.2 seconds, and then fade.
        var (progress, opacity) = (MathF.Min(1, sinceSolved / 1.2f), 1 - MathF.Max(0, sinceSolved - 1.2f));
        for (var i = 0; i < BrazierCount; i++)
        {
            var start = GetPosition(i) * PxPerCell + new Vector2(0, 70 - BrazierFootOffsetPx);
            var end = AltarPosition * PxPerCell + new Vector2(0, 80);
            var at = Vector2.Lerp(start, end, progress);
            at.Y += 80 * MathF.Sin(MathF.PI * progress);
            over.DrawGlow(at.X, at.Y, radius: 50, HellFire.GlowColors[GoldFireColorIndex], 0.7f * opacity);
            over.DrawRect(SnapToArtPixel(at.X) - 5, SnapToArtPixel(at.Y) - 5, 10, 10, SparkCoreColor.WithAlpha(opacity));
        }
    }
}
