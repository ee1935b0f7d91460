using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Screens.Motion;

namespace Lampwarren.Game.Camp.Forge;

// What happens when. All in unscaled time: outside the camp the game stands still meanwhile.
public sealed partial class ForgeCraftReveal
{
    private IEnumerator<Wait> Timeline()
    {
        yield return Wait.UnscaledSeconds(0.25f);
        yield return Wait.For(UiTween.Run(0.7f, k =>
        {
            Pose(float.Lerp(0.9f, 1.08f, k), MathF.Sin(4 * MathF.PI * k) * 4 * (1 - 0.3f * k));
            halo.Color = tier.Fade(0.75f * k);
        }));

        Pose(1.08f, 0);
        StartRoutine(UiTween.Run(0.5f, k => flash.Color = flash.Color.WithAlpha((1 - k) * 0.95f)));
        rays.Object.IsActive = true;
        fx.SetKind(aura);
        Burst(Vector2.Zero, 22, sparkColor, 140, 0.8f);
        yield return Wait.For(UiTween.Run(0.7f, k =>
        {
            var a = Math.Clamp(k / 0.4f, 0, 1);
            art.Color = new Color(a, a, a, float.Lerp(0.85f, 1, a));
            Pose(k < 0.4f ? float.Lerp(1.08f, 1.18f, a) : float.Lerp(1.18f, 1, (k - 0.4f) / 0.6f), 0);
        }));

        yield return Wait.UnscaledSeconds(0.1f);
        StartRoutine(UiTween.Run(0.3f, k => Lift(doneGroup, k)));
        yield return Wait.UnscaledSeconds(0.22f);
        StartRoutine(UiTween.Run(0.3f, k => Lift(nameGroup, k)));
        yield return Wait.UnscaledSeconds(0.22f);
        StartRoutine(UiTween.Run(0.3f, k => Lift(statGroup, k)));
        StartRoutine(UiTween.Run(0.7f, k => statText.Text = StatLine((int)MathF.Round(Ease(k) * stat))));
        yield return Wait.UnscaledSeconds(0.42f);
        for (var i = 0; i < pills.Length; i++)
        {
            if (!pills[i].Object.IsActive) continue;
            StartRoutine(Pop(i));
            yield return Wait.UnscaledSeconds(0.3f);
        }
        yield return Wait.UnscaledSeconds(0.25f);
        yield return Wait.For(UiTween.Run(0.3f, k => actions.Alpha = k));
        Settle(true);
    }

    private IEnumerator<Wait> Pop(int i)
    {
        var pill = pills[i];
        optionGrid.Area.UpdateLayout();
        // Still shrunk to nothing, so its middle is its pivot.
        var middle = sparkLayer.Object.ToLocal(pill.Object.WorldPosition);
        Burst(middle, 9, optionSparkColor, pill.Width / 2 + 30, 0.45f);
        StartRoutine(UiTween.Run(0.5f, k => pillShines[i].Position = new Vector2((2 * k - 1) * pill.Width, 0)));
        return UiTween.Run(0.42f, k =>
            pill.Object.Scale = new Vector2(k < 0.6f ? 1.22f * Ease(k / 0.6f) : float.Lerp(1.22f, 1, (k - 0.6f) / 0.4f)));
    }
}
