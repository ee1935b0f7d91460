using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Sprites;

namespace Lampwarren.Game.Field.Effects;

/// <summary>A number in the field, drawn with painted digits. Its middle is the position of its object.</summary>
internal sealed class FieldNumber : Drawable
{
    public string Text { get; set; } = "0";

    public Color OutlineColor { get; set; }

    /// <summary>Size of one pixel of the digits, in world units.</summary>
    public float CellsPerDigitPx { get; set; }

    // With room for the outline.
    public override Rect LocalBounds =>
        Rect.Around(default, new Vector2(PixelDigits.GetWidthWithoutRimPx(Text) + 4, PixelDigits.DigitHeight + 4) * CellsPerDigitPx);

    protected override void Draw(DrawList list, int part) =>
        PixelDigits.Draw(list, Text, Object.WorldPosition, CellsPerDigitPx, Color, OutlineColor.WithAlpha(Color.A));
}
