using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Hud.WorldMap;

/// <summary>A ring on the map that shows roughly where something is that the player looks for.</summary>
public sealed class MapGhost : UiElement
{
    public static readonly Color FillColor = Color.FromBytes(255, 236, 150, 40), RingColor = Color.FromBytes(255, 236, 150, 220);

    public Image fill = null!, ring = null!;

    /// <param name="tint">Null for the default colour.</param>
    public void Place(Vector2 position, float radius, Color? tint)
    {
        Area.Position = position;
        Area.Size = new Vector2(2 * radius);
        fill.Color = (tint ?? FillColor).WithAlpha(FillColor.A);
        ring.Color = (tint ?? RingColor).WithAlpha(RingColor.A);
    }
}
