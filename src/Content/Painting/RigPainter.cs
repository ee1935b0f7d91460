using Lampwarren.Engine.Rigs;
using SkiaSharp;

namespace Lampwarren.Content.Painting;

/// <summary>Draws a rig in its present pose. For portraits, and for developers who look at animations.</summary>
public static class RigPainter
{
    private const float PixelsPerUnit = AtlasSprite.NormalPixelsPerUnit;

    /// <summary>Draws the rig with its feet at (x, y). Each pixel of the rig covers <paramref name="size"/> pixels of the canvas.</summary>
    public static void Draw(
        SKCanvas canvas, RigPlayer rig, IReadOnlyDictionary<string, Picture> pictures, float x, float y, float size = 1,
        bool mirrored = false)
    {
        var unit = size * PixelsPerUnit;
        var stage = Matrix3x2.CreateScale(mirrored ? -unit : unit, -unit) * Matrix3x2.CreateTranslation(x, y);
        var sampling = new SKSamplingOptions(SKFilterMode.Nearest);
        foreach (var node in rig.Nodes.Where(n => n.IsActiveInTree).OrderBy(n => n.DrawOrder))
        {
            if (node.SpriteName is not { } name || !pictures.TryGetValue(name, out var picture)) continue;
            var dot = 1 / (picture.Scale * PixelsPerUnit);
            var m = Matrix3x2.CreateScale(dot, -dot) * node.MatrixToRig * stage;
            using var image = picture.Art.ToImage();
            using var paint = new SKPaint();
            paint.Color = SKColors.White.WithAlpha((byte)MathF.Round(255 * Math.Clamp(node.Alpha, 0, 1)));
            canvas.Save();
            canvas.Concat(new SKMatrix(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1));
            canvas.DrawImage(image, -picture.PivotX * picture.Scale, -picture.PivotY * picture.Scale, sampling, paint);
            canvas.Restore();
        }
    }
}
