using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Furnace;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Art.Shrines;
using Lampwarren.Game.Art.Sprites;

namespace Lampwarren.Game.DevTools.Sheets;

/// <summary>Shows all sprites of the shrines, and the four furnaces with their fire.</summary>
internal sealed class ShrineSheet : ArtSheet
{
    private const float PxPerArtPixel = ShrineArt.Dot;

    protected override void Paint(BossPaint paint, float time)
    {
        var layer = paint.Floor;
        PaintRows(ShrineArt.Names.Select(name => new ArtSample(name, ShrineArt.Get(name).Area.Size * PxPerArtPixel, (x, y) =>
            DrawSprite(layer, ShrineArt.Get(name), x, y))), layer);
        for (var tier = 1; tier <= 4; tier++) DrawFurnace(layer, tier, (tier - 0.5f) * WidthPx / 4, 60, time);
    }

    private static void DrawSprite(BossPaint.Layer layer, Sprite sprite, float x, float y) =>
        layer.Sprite(sprite, x, y, sprite.Area.Width * PxPerArtPixel, Color.White);

    private static void DrawFurnace(BossPaint.Layer layer, int tier, float x, float y, float time)
    {
        // Draw a furnace as it looks in the game, for a page on which developers compare all tiers.
        DrawSprite(layer, PixelFurnace.Get(tier), x, y);
        var frame = (int)(time * 10);
        foreach (var (column, row) in PixelFurnace.GetFirePixels(tier))
        {
            var fireColor = GetFireRgb(tier, column, row, frame);
            var isTransparent = fireColor < 0;
            if (!isTransparent) Square(column, row, PixelFurnace.Rgb(fireColor));
        }
        // A drop of molten metal falls from the furnace.
        const int DripColumn = 30;
        var dripRow = PixelFurnace.DripY0 + time * 6 % (PixelFurnace.DripY1 - PixelFurnace.DripY0);
        Square(DripColumn, dripRow, BossPaint.C("#ffc04a"));
        // Four puffs of smoke rise, grow and fade out.
        for (var i = 0; i < 4; i++)
        {
            var t = (time * 0.5f + i / 4f) % 1;
            var (px, py) = At(PixelFurnace.SmokeAt.X + 2 * MathF.Sin(6 * t + i), PixelFurnace.SmokeAt.Y - 14 * t);
            layer.Sprite(FxSprites.SoftGlow, px, py, 20 + 40 * t, BossPaint.Rgba(200, 195, 210, 0.5f * (1 - t)), rotation: 0, anchorX: 0.5f, anchorY: 0.5f);
        }
        layer.Text("tier " + tier, x, y - 30, 14, Color.White);

        // Converts columns and rows of the furnace's sprite to a position on the page.
        (float X, float Y) At(float column, float row) => (x + (column - PixelFurnace.W / 2f) * PxPerArtPixel, y + (PixelFurnace.H - row) * PxPerArtPixel);

        void Square(float column, float row, Color color)
        {
            var (left, top) = At(column, row);
            var bottom = top - PxPerArtPixel;
            layer.RoundRect(moveX: 0, moveY: 0, rotation: 0, left, bottom, PxPerArtPixel, PxPerArtPixel, radius: 0, color);
        }
    }

    private static int GetFireRgb(int tier, int column, int row, int frame)
    {
        // The fire is hottest at the bottom and in the middle of the furnace's mouth. It flickers at the edges.
        var depthInMouth = (row - PixelFurnace.MouthTop) / (float)(PixelFurnace.MouthBottom - PixelFurnace.MouthTop);
        var distanceFromMiddle = MathF.Abs(column + 0.5f - PixelFurnace.MouthCx) / PixelFurnace.MouthRx;
        var flicker = PixelFurnace.Hash(column, row + frame, tier);
        return PixelFurnace.FireCol(1.1f * depthInMouth - 0.4f * distanceFromMiddle * distanceFromMiddle + 0.4f * flicker);
    }
}
