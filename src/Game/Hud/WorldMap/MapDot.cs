using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Hud.WorldMap;

/// <summary>A coloured dot with a light rim.</summary>
public sealed class MapDot : UiElement
{
    /// <summary>Half the width of the rim, in design pixels. The middle of the rim is at the dot's radius.</summary>
    private const float HalfRimWidthPx = 1.25f;

    public Image fill = null!;

    public void Place(Vector2 position, float radius, Color color)
    {
        Area.Position = position;
        Area.Size = new Vector2(2 * (radius + HalfRimWidthPx));
        fill.Area.Size = new Vector2(2 * (radius - HalfRimWidthPx));
        fill.Color = color;
    }
}
