using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Screens.Motion;

namespace Lampwarren.Game.Camp.Forge;

// The order of events in the reveal. It uses unscaled time, because an open screen pauses the game while the hero is outside of the camp.
public sealed partial class ForgeCraftReveal
{
    private IEnumerator<Wait> PlayTimeline()
    {
        // The dark shape swells and shakes, and the light behind it becomes brighter.
        yield return Wait.UnscaledSeconds(0.25f);
        yield return Wait.For(UiTween.Run(seconds: 0.7f, progress =>
        {
            SetItemPose(float.Lerp(0.9f, 1.08f, progress), MathF.Sin(4 * MathF.PI * progress) * 4 * (1 - 0.3f * progress));
            halo.Color = lightColor.Fade(0.75f * progress);
        }));

        SetItemPose(scale: 1.08f, degrees: 0);
        // A flash, rays and sparks show that the piece is finished.
        StartRoutine(UiTween.Run(seconds: 0.5f, progress => flash.Color = flash.Color.WithAlpha((1 - progress) * 0.95f)));
        rays.Object.IsActive = true;
        fx.SetKind(weaponAuraKind);
        ThrowSparks(Vector2.Zero, count: 22, sparkColor, distance: 140, seconds: 0.8f);
        yield return Wait.For(UiTween.Run(seconds: 0.7f, progress =>
        {
            // The shape gets its colours while it grows a little more. Then it shrinks to its normal size.
            var light = Math.Clamp(progress / 0.4f, 0, 1);
            itemImage.Color = new Color(light, light, light, float.Lerp(0.85f, 1, light));
            SetItemPose(progress < 0.4f ? float.Lerp(1.08f, 1.18f, light) : float.Lerp(1.18f, 1, (progress - 0.4f) / 0.6f), degrees: 0);
        }));

        // The texts appear one after another. The value counts up from 0.
        yield return Wait.UnscaledSeconds(0.1f);
        StartRoutine(UiTween.Run(seconds: 0.3f, progress => FadeInAndRise(titleGroup, progress)));
        yield return Wait.UnscaledSeconds(0.22f);
        StartRoutine(UiTween.Run(seconds: 0.3f, progress => FadeInAndRise(nameGroup, progress)));
        yield return Wait.UnscaledSeconds(0.22f);
        StartRoutine(UiTween.Run(seconds: 0.3f, progress => FadeInAndRise(statGroup, progress)));
        StartRoutine(UiTween.Run(seconds: 0.7f, progress => statText.Text = GetStatText((int)MathF.Round(EaseOut(progress) * statValue))));
        yield return Wait.UnscaledSeconds(0.42f);
        // The options pop up one after another, and at last the buttons appear.
        for (var i = 0; i < pills.Length; i++)
        {
            if (!pills[i].Object.IsActive) continue;
            StartRoutine(PopInOption(i));
            yield return Wait.UnscaledSeconds(0.3f);
        }
        yield return Wait.UnscaledSeconds(0.25f);
        yield return Wait.For(UiTween.Run(seconds: 0.3f, progress => actions.Alpha = progress));
        SetDone(true);
    }

    private IEnumerator<Wait> PopInOption(int index)
    {
        // The option is written in a rounded box, the pill. Sparks fly out from its centre.
        var pill = pills[index];
        optionGrid.Area.UpdateLayout();
        var centre = sparkLayer.Object.ToLocal(pill.Object.WorldPosition);
        ThrowSparks(centre, count: 9, optionSparkColor, pill.Width / 2 + 30, seconds: 0.45f);
        // A shine crosses the pill from left to right.
        StartRoutine(UiTween.Run(seconds: 0.5f, progress => pillShines[index].Position = new Vector2((2 * progress - 1) * pill.Width, 0)));
        // The pill first grows a little too large, then shrinks to its normal size.
        return UiTween.Run(seconds: 0.42f, progress =>
            pill.Object.Scale = new Vector2(progress < 0.6f ? 1.22f * EaseOut(progress / 0.6f) : float.Lerp(1.22f, 1, (progress - 0.6f) / 0.4f)));
    }
}
