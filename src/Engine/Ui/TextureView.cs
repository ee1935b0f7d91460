using Lampwarren.Engine.Drawing;

namespace Lampwarren.Engine.Ui;

/// <summary>Shows a texture or a part of it, for example a map, a portrait or an animated figure.</summary>
public sealed class TextureView : Graphic
{
    public Texture? Texture { get; set; }

    /// <summary>The visible part of the texture. (0, 0, 1, 1) is all of it.</summary>
    public Rect VisiblePart { get; set; } = new(0, 0, 1, 1);

    protected internal override void Draw(DrawList list, in Matrix3x2 place, Color color)
    {
        if (Texture is { IsAlive: true }) list.DrawTexture(Texture, VisiblePart, Area.LocalRect, place, color);
    }
}
