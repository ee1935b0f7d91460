using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;
using Lampwarren.Game.Art.Painting;

namespace Lampwarren.Game.Hazards;

// Effects that cover the whole view: sandstorm, heat, frost and poison.
public sealed partial class FieldHazards
{
    private const int SandStreakCount = 80;
    private const int HeatFlameCount = 60;
    /// <summary>Size of the square sprite that colours the edges of the view, as a share of the view's height.</summary>
    private const float VignetteSpriteSizePerViewHeight = 1.3f;

    private static readonly Color DustColor = Color.FromBytes(200, 160, 100), StreakColor = Color.FromBytes(242, 220, 170),
        BlazeColor = Color.FromBytes(255, 90, 30), SparkColor = Color.FromBytes(255, 230, 140), EmberColor = Color.FromBytes(255, 160, 60),
        HeatVignetteColor = Color.FromBytes(255, 80, 30), FrostVignetteColor = Color.FromBytes(190, 232, 255),
        PoisonVignetteColor = Color.FromBytes(150, 220, 90);

    /// <summary>A sprite that is transparent in the middle and opaque at the rim.</summary>
    private static Sprite VignetteSprite => FxSprites.Get("fx-edge",
        static () => FxSprites.Radial(128, static d => Math.Clamp((d - 0.4615385f) / 0.5384615f, 0, 1), Color.White));

    private void TintViewByWeatherFrostAndPoison(Rect view)
    {
        // The darkness is a texture that covers the whole view anyway. Tinting it is faster than drawing the colours separately.
        if (field!.darkness is not { } darkness) return;
        if (Wave == "sand") darkness.AddViewTint(DustColor.WithAlpha(stormOrHeatWaveStrength * 0.4f));
        if (Wave == "heat") darkness.AddViewTint(BlazeColor.WithAlpha(stormOrHeatWaveStrength * 0.28f));
        var vignetteSize = VignetteSpriteSizePerViewHeight * view.Height;
        if (heatVignetteOpacity > 0) darkness.AddViewTint(HeatVignetteColor.WithAlpha(heatVignetteOpacity * 0.45f), VignetteSprite, vignetteSize);
        if (frostSecondsLeft > 0) darkness.AddViewTint(FrostVignetteColor.WithAlpha(0.5f), VignetteSprite, vignetteSize);
        if (poisonSecondsLeft > 0) darkness.AddViewTint(PoisonVignetteColor.WithAlpha(0.3f), VignetteSprite, vignetteSize);
    }

    private void DrawScreenEffects()
    {
        if ((field!.FieldCamera?.Camera ?? Camera.Main) is not { } camera) return;
        var view = camera.View;
        TintViewByWeatherFrostAndPoison(view);
        if (Wave == null) return;
        var layer = GetLayer(DrawOrders.Weather);
        if (Wave == "sand") DrawSandStreaks(layer, view);
        else DrawHeatFlames(layer, view);
    }

    /// <summary>Returns the factor from lengths on the screen (750 design pixels wide) to lengths in the field (86.4 per cell).</summary>
    private static float GetFieldPxPerScreenPx(Rect view) => view.Width / GameUnits.ReferenceWidth * PxPerCell;

    private void DrawSandStreaks(BossPaint.Layer layer, Rect view)
    {
        const float PxPerSecond = 900, WrapWidth = 950;
        // x and y are design pixels on the screen, from its lower left corner, so that the streaks look the same at any zoom. They fly to the right,
        // and begin again 100 pixels to the left of the screen. The factors of i only scatter them.
        var scale = GetFieldPxPerScreenPx(view);
        var (left, bottom, screenHeight) = (view.Left * PxPerCell, view.Bottom * PxPerCell, view.Height * PxPerCell / scale);
        for (var i = 0; i < SandStreakCount; i++)
        {
            var length = 30 + 10 * (i % 4);
            var x = (time.GetWrappedDistance(PxPerSecond, WrapWidth) + 213.7f * i) % WrapWidth - 100;
            var y = 97.3f * i % screenHeight + 1.5f;
            layer.Line(left + x * scale, bottom + y * scale, left + (x + length) * scale, bottom + y * scale, 3 * scale,
                StreakColor.WithAlpha(stormOrHeatWaveStrength * 0.85f));
        }
    }

    private void DrawHeatFlames(BossPaint.Layer layer, Rect view)
    {
        // x and y are design pixels on the screen. The flames rise, sway, and begin again at its lower edge. The factors of i only scatter them.
        const float PxPerSecond = 500, LineWidth = 3;
        var scale = GetFieldPxPerScreenPx(view);
        var (left, bottom, screenHeight) = (view.Left * PxPerCell, view.Bottom * PxPerCell, view.Height * PxPerCell / scale);
        var wrapHeight = screenHeight + 100;
        for (var i = 0; i < HeatFlameCount; i++)
        {
            var height = 18 + 8 * (i % 3);
            var x = 131.7f * i % GameUnits.ReferenceWidth + 8 * time.GetWave(radiansPerSecond: 6, offset: i) + LineWidth / 2;
            var y = (time.GetWrappedDistance(PxPerSecond, wrapHeight) + 173.3f * i) % wrapHeight;
            layer.Line(left + x * scale, bottom + (y - height) * scale, left + x * scale, bottom + y * scale, LineWidth * scale,
                i % 3 == 0 ? SparkColor.WithAlpha(stormOrHeatWaveStrength * 0.8f) : EmberColor.WithAlpha(stormOrHeatWaveStrength * 0.7f));
        }
    }
}
