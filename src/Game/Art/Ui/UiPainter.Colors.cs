using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Ui;

public sealed partial class UiPainter
{
    /// <summary>Shades from one height to another.</summary>
    public static Func<Vector2, Color> LinearY(float y0, float y1, Color[] cols) => p => Grad(cols, Share(p.Y, y0, y1));

    /// <summary>The colour at a share of the way through evenly spaced stops.</summary>
    public static Color Grad(ReadOnlySpan<Color> cols, float t)
    {
        if (cols.Length == 1) return cols[0];
        var u = Math.Clamp(t, 0, 1) * (cols.Length - 1);
        var i = Math.Min((int)u, cols.Length - 2);
        return Color.Lerp(cols[i], cols[i + 1], Math.Clamp(u - i, 0, 1));
    }

    /// <summary>"#RRGGBB" or "#RRGGBBAA"; clear when it is neither.</summary>
    public static Color Hex(string s) => Color.Parse(s);

    public static Color Rgba(float r, float g, float b, float a) => new(r / 255, g / 255, b / 255, a);

    internal static float Share(float at, float from, float to) => from == to ? 0 : Math.Clamp((at - from) / (to - from), 0, 1);
}
