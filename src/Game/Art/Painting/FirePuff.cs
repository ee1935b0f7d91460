using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Sprites;

namespace Lampwarren.Game.Art.Painting;

/// <summary>Draws one puff of a stream of fire. It cools from white to dark red as it ages.</summary>
public static class FirePuff
{
    private static readonly Color RimColor = BossPaint.Rgba(170, 30, 10, 1), CoreColor = BossPaint.Rgba(255, 248, 200, 1);
    private static readonly (float AgeShare, Color Color)[] CoolingColors =
    [
        (0, BossPaint.Rgba(255, 252, 225, 1)), (0.15f, BossPaint.Rgba(255, 228, 120, 1)),
        (0.45f, BossPaint.Rgba(255, 150, 40, 1)), (1, BossPaint.Rgba(215, 60, 18, 1)),
    ];

    /// <summary>A white disc with a soft edge.</summary>
    public static Sprite SoftDisc => FxSprites.Get("fx-fire-puff", static () => FxSprites.Radial(64, static d =>
    {
        var x = Math.Clamp((d - 0.6f) / 0.4f, 0, 1);
        return 1 - (3 - 2 * x) * x * x;
    }, Color.White));

    /// <param name="sprite">A white disc, such as <see cref="SoftDisc"/>.</param>
    /// <param name="ageShare">0 when the puff appears, 1 when it disappears.</param>
    /// <param name="rotation">Direction in which the puff flies. It is longer in this direction.</param>
    public static void Draw(BossPaint.Layer layer, Sprite sprite, float x, float y, float radius, float ageShare, float rotation, float opacity = 1)
    {
        var (fire, alpha) = (GetColor(ageShare), Math.Clamp(ageShare / 0.05f, 0, 1) * MathF.Min((1 - ageShare) / 0.3f, 1) * opacity);
        DrawDisc(layer, sprite, x, y, 1.1f * radius, Color.Lerp(RimColor, fire, 0.25f).Fade(0.9f * alpha), rotation, stretch: 1.3f);
        DrawDisc(layer, sprite, x, y, radius, fire.Fade(alpha), rotation, stretch: 1.3f);
        DrawDisc(layer, sprite, x, y + 0.18f * radius, 0.58f * radius, Color.Lerp(fire, CoreColor, 0.55f).Fade(0.9f * alpha), rotation, stretch: 1.3f);
    }

    /// <summary>Draws the light of a young puff. Call it after all puffs of the stream are drawn: otherwise they would cover the light.</summary>
    public static void DrawGlow(BossPaint.Layer layer, float x, float y, float radius, float ageShare, float rotation, float opacity = 1)
    {
        if (ageShare > 0.55f) return;
        var alpha = (1 - ageShare / 0.55f) * Math.Clamp(ageShare / 0.05f, 0, 1) * 0.55f * opacity;
        DrawDisc(layer, SoftDisc, x, y, 0.5f * radius, BossPaint.Rgba(255, 240, 190, alpha), rotation, stretch: 1.5f, Material.Additive);
    }

    /// <summary>Draws the bright flame at the start of a stream.</summary>
    public static void DrawFlameAtStreamStart(BossPaint.Layer layer, float x, float y, float radius)
    {
        DrawDisc(layer, SoftDisc, x, y, radius, BossPaint.Rgba(255, 170, 60, 0.7f), rotation: 0, stretch: 1, Material.Additive);
        DrawDisc(layer, SoftDisc, x, y, 0.53f * radius, BossPaint.Rgba(255, 250, 220, 0.9f), rotation: 0, stretch: 1, Material.Additive);
    }

    private static Color GetColor(float ageShare)
    {
        var i = ageShare < CoolingColors[1].AgeShare ? 0 : ageShare < CoolingColors[2].AgeShare ? 1 : 2;
        var (from, to) = (CoolingColors[i], CoolingColors[i + 1]);
        return Color.Lerp(from.Color, to.Color, Math.Clamp((ageShare - from.AgeShare) / (to.AgeShare - from.AgeShare), 0, 1));
    }

    private static void DrawDisc(BossPaint.Layer layer, Sprite sprite, float x, float y, float radius, Color color, float rotation,
        float stretch, Material? material = null)
    {
        if (layer.Sprite(sprite, x, y, 2 * radius, color, rotation, anchorX: 0.5f, anchorY: 0.5f, material: material) is { } disc)
            disc.Scale *= new Vector2(stretch, 1 / MathF.Sqrt(stretch));
    }
}
