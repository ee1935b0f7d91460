using Lampwarren.Engine.Rigs;
using SkiaSharp;

namespace Lampwarren.Content.Painting;

/// <summary>Paints a posed rig, for portraits and for looking at motions.</summary>
public static class RigPainter
{
    /// <summary>Dots in a world unit.</summary>
    private const float Dots = 43.2f;

    /// <summary>Paints with the feet at (x, y), each dot of the rig <paramref name="size"/> dots of the canvas large.</summary>
    public static void Draw(
        SKCanvas canvas, RigPlayer rig, IReadOnlyDictionary<string, Picture> pictures, float x, float y, float size = 1,
        bool mirrored = false)
    {
        var unit = size * Dots;
        var stage = Matrix3x2.CreateScale(mirrored ? -unit : unit, -unit) * Matrix3x2.CreateTranslation(x, y);
        var sampling = new SKSamplingOptions(SKFilterMode.Nearest);
        foreach (var node in rig.Nodes.Where(n => n.ActiveInTree).OrderBy(n => n.Order))
        {
            if (node.Picture is not { } name || !pictures.TryGetValue(name, out var picture)) continue;
            var dot = 1 / (picture.Scale * Dots);
            var m = Matrix3x2.CreateScale(dot, -dot) * node.Matrix * stage;
            using var image = picture.Art.ToImage();
            using var paint = new SKPaint();
            paint.Color = SKColors.White.WithAlpha((byte)MathF.Round(255 * Math.Clamp(node.Alpha, 0, 1)));
            canvas.Save();
            canvas.Concat(new SKMatrix(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1));
            canvas.DrawImage(image, -picture.X * picture.Scale, -picture.Y * picture.Scale, sampling, paint);
            canvas.Restore();
        }
    }
}
