using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;
using Lampwarren.Game.World.Light;
using static Lampwarren.Game.Shrines.ShrineShapes;

namespace Lampwarren.Game.Shrines.Hell;

/// <summary>Draws a brazier: a golden bowl on three legs, with or without fire.</summary>
internal static class Brazier
{
    private const string BowlSprite = "Field/hell-brazier-bowl", FrontSprite = "Field/hell-brazier-bowl-front";
    private const float FireWidthPx = 56;

    /// <summary>Draws a brazier that stands at a point.</summary>
    /// <param name="colorIndex">Colour of the fire: 0 for ember, 1 for gold, 2 for violet.</param>
    /// <param name="time">Add a different number for each fire, so that they don't flicker alike.</param>
    /// <param name="strength">Size of the fire. 1 is the normal size.</param>
    /// <param name="lightRadius">Radius of the light around the fire.</param>
    public static void Draw(BossPaint.Layer layer, float x, float y, bool isLit, int colorIndex, Instant time, float strength, float lightRadius)
    {
        if (!isLit)
        {
            layer.DrawStandingSprite(BowlSprite, fallback: "htorch", x, y);
            return;
        }
        // From back to front: the light around the fire, the bowl, the glow in it, the flame, and the front edge of the bowl.
        var (glow, height, flicker) = (HellFire.GlowColors[colorIndex], GetSpriteHeightPx(BowlSprite, defaultHeight: 94), TorchFire.GetFlicker(time));
        var middle = y + 0.68f * height + 40;
        layer.DrawGlow(x, middle, lightRadius, glow, (0.38f + flicker) * strength);
        layer.DrawStandingSprite(BowlSprite, fallback: "htorch", x, y);
        layer.DrawGlow(x, y + 0.65f * height, radius: 36, glow, 0.5f + flicker);
        layer.DrawFlame(colorIndex, x, y + 0.5f * height, FireWidthPx * strength, time);
        layer.DrawStandingSprite(FrontSprite, fallback: null, x, y);
        layer.DrawSparks(x, y + 0.79f * height, glow, time);
        FieldEmissive.Add(x / GameUnits.HtmlCellPx, middle / GameUnits.HtmlCellPx, glow, 0.6f * strength);
    }
}
