using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Ui;

// Colours and gradients.
public sealed partial class UiPainter
{
    /// <summary>Returns a vertical gradient between two heights.</summary>
    public static Func<Vector2, Color> LinearY(float top, float bottom, Color[] colors) => p => Grad(colors, GetProgress(p.Y, top, bottom));

    /// <summary>Returns the colour at a position in a gradient of evenly spaced colours. 0 is the first colour, 1 the last.</summary>
    public static Color Grad(ReadOnlySpan<Color> colors, float t)
    {
        if (colors.Length == 1) return colors[0];
        var u = Math.Clamp(t, 0, 1) * (colors.Length - 1);
        var i = Math.Min((int)u, colors.Length - 2);
        return Color.Lerp(colors[i], colors[i + 1], Math.Clamp(u - i, 0, 1));
    }

    /// <summary>Reads "#RRGGBB" or "#RRGGBBAA". Returns a transparent colour for any other text.</summary>
    public static Color Hex(string s) => Color.Parse(s);

    /// <summary>Returns a colour. Red, green and blue are 0 to 255, alpha is 0 to 1.</summary>
    public static Color Rgba(float r, float g, float b, float a) => new(r / 255, g / 255, b / 255, a);

    /// <summary>Returns how far a value has come on its way between two others, 0 to 1.</summary>
    internal static float GetProgress(float value, float from, float to) => from == to ? 0 : Math.Clamp((value - from) / (to - from), 0, 1);
}
