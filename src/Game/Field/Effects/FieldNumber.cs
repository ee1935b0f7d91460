using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Sprites;

namespace Lampwarren.Game.Field.Effects;

/// <summary>A painted number in the world, around its object's place.</summary>
internal sealed class FieldNumber : Drawable
{
    public string Text { get; set; } = "0";

    public Color Rim { get; set; }

    /// <summary>Size of its dots in the world.</summary>
    public float Dot { get; set; }

    // Room for the rim too.
    public override Rect LocalBounds =>
        Rect.Around(default, new Vector2(PixelDigits.WidthOf(Text) + 4, PixelDigits.Height + 4) * Dot);

    protected override void Draw(DrawList list, int part) =>
        PixelDigits.Draw(list, Text, Object.WorldPosition, Dot, Color, Rim.WithAlpha(Color.A));
}
