using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Hazards;

// Effects that cover the whole view: sandstorm, heat, frost and poison.
public sealed partial class FieldHazards
{
    private const int SandStreakCount = 80;
    private const int HeatFlameCount = 60;
    /// <summary>Size of the coloured edges, as a share of the view's height.</summary>
    private const float ViewEdgeScale = 1.3f;

    private static readonly Color DustColor = Color.FromBytes(200, 160, 100), StreakColor = Color.FromBytes(242, 220, 170),
        BlazeColor = Color.FromBytes(255, 90, 30), SparkColor = Color.FromBytes(255, 230, 140), EmberColor = Color.FromBytes(255, 160, 60),
        HeatEdgeColor = Color.FromBytes(255, 80, 30), FrostEdgeColor = Color.FromBytes(190, 232, 255), PoisonEdgeColor = Color.FromBytes(150, 220, 90);

    /// <summary>A sprite that is transparent in the middle and opaque at the rim.</summary>
    private static Sprite ViewEdgeSprite => FxSprites.Get("fx-edge", CreateViewEdgeSprite);

    private static Sprite CreateViewEdgeSprite() =>
        FxSprites.Radial(128, static d => Math.Clamp((d - 0.4615385f) / 0.5384615f, 0, 1), Color.White);

    /// <summary>
    /// Colours the view and its edges. The colours are mixed into the sprite of the darkness. It covers the view anyway, so they need no
    /// layer of their own.
    /// </summary>
    private void TintView(float viewHeight)
    {
        if (field!.darkness is not { } darkness) return;
        if (Wave == "sand") darkness.AddViewTint(DustColor.WithAlpha(waveStrength * 0.4f));
        if (Wave == "heat") darkness.AddViewTint(BlazeColor.WithAlpha(waveStrength * 0.28f));
        var edge = ViewEdgeScale * viewHeight;
        if (heatEdgeOpacity > 0) darkness.AddViewTint(HeatEdgeColor.WithAlpha(heatEdgeOpacity * 0.45f), ViewEdgeSprite, edge);
        if (frostSecondsLeft > 0) darkness.AddViewTint(FrostEdgeColor.WithAlpha(0.5f), ViewEdgeSprite, edge);
        if (poisonSecondsLeft > 0) darkness.AddViewTint(PoisonEdgeColor.WithAlpha(0.3f), ViewEdgeSprite, edge);
    }

    private void DrawScreenEffects()
    {
        if ((field!.FieldCamera?.Camera ?? Camera.Main) is not { } camera) return;
        var view = camera.View;
        TintView(view.Height);
        if (Wave == null) return;
        // The streaks and flames below are placed in design pixels of the screen. "px" converts these to lengths in the cave.
        var px = view.Width / GameUnits.ReferenceWidth * CellPx;
        var (left, bottom, rows) = (view.Left * CellPx, view.Bottom * CellPx, view.Height * CellPx / px);
        var layer = GetLayer(DrawOrders.Weather);
        if (Wave == "sand")
        {
            for (var i = 0; i < SandStreakCount; i++)
            {
                // The streaks fly to the right and come back at the left edge. Their rows are spread over the view.
                var length = 30 + 10 * (i % 4);
                var x = (time.GetWrappedDistance(900, 950) + 213.7f * i) % 950 - 100;
                var y = 97.3f * i % rows + 1.5f;
                layer.Line(left + x * px, bottom + y * px, left + (x + length) * px, bottom + y * px, 3 * px,
                    StreakColor.WithAlpha(waveStrength * 0.85f));
            }
            return;
        }
        for (var i = 0; i < HeatFlameCount; i++)
        {
            // The flames rise, sway a little, and come back at the lower edge.
            var height = 18 + 8 * (i % 3);
            var x = 131.7f * i % 750 + 8 * time.GetWave(6, i) + 1.5f;
            var y = (time.GetWrappedDistance(500, rows + 100) + 173.3f * i) % (rows + 100);
            layer.Line(left + x * px, bottom + (y - height) * px, left + x * px, bottom + y * px, 3 * px,
                i % 3 == 0 ? SparkColor.WithAlpha(waveStrength * 0.8f) : EmberColor.WithAlpha(waveStrength * 0.7f));
        }
    }
}
