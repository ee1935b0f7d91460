using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Game.Screens.Motion.UiTween;

namespace Lampwarren.Game.Shop;

// The animation with which the popup opens.
public sealed partial class PackBoughtPopup
{
    private static IEnumerator<Wait> RunAfter(float delay, IEnumerator<Wait> animation)
    {
        yield return Wait.UnscaledSeconds(delay);
        yield return Wait.For(animation);
    }

    /// <summary>Returns a value that moves evenly from its start to a turning point, and from there to its end. Progress is 0 to 1.</summary>
    private static float GetValueViaTurningPoint(float progress, float from, float turningPoint, float end) =>
        progress < 0.7f ? from + (turningPoint - from) * progress / 0.7f : turningPoint + (end - turningPoint) * (progress - 0.7f) / 0.3f;

    private IEnumerator<Wait> AnimateOpening()
    {
        var cells = GetActive<RewardChip>(chips.Object);
        var rows = GetActive<PackFeatRow>(feats.Object);
        foreach (var cell in cells) cell.Object.Scale = Vector2.Zero;
        foreach (var row in rows)
        {
            row.group.Alpha = 0;
            row.stamp.Object.Scale = Vector2.Zero;
        }
        heroArt.Object.Scale = titleText.Object.Scale = Vector2.Zero;
        var artPosition = heroArt.Position;

        // The panel, the image of the pack and the title appear almost together.
        StartRoutine(Run(seconds: 0.32f, progress => panel.Object.Scale = new Vector2(GetPopScale(progress, 0.7f, peak: 1.04f, peakProgress: 0.7f))));
        StartRoutine(RunAfter(delay: 0.12f, Run(seconds: 0.46f, progress =>
        {
            heroArt.Object.Scale = new Vector2(GetPopScale(progress, 0.6f, peak: 1.1f, peakProgress: 0.7f));
            heroArt.Position = artPosition + new Vector2(0, GetValueViaTurningPoint(progress, 60, turningPoint: -8, 0));
        })));
        StartRoutine(RunAfter(delay: 0.3f, Run(seconds: 0.26f, progress => titleText.Object.Scale = new Vector2(1.6f - 0.6f * EaseOut(progress)))));
        yield return Wait.UnscaledSeconds(0.52f);

        // Then the items pop up, one after the other.
        foreach (var cell in cells)
        {
            StartRoutine(Run(seconds: 0.38f, progress => cell.Object.Scale = new Vector2(GetPopScale(progress, 0.4f, peak: 1.15f, peakProgress: 0.65f))));
            yield return Wait.UnscaledSeconds(0.07f);
        }
        if (cells.Count > 0) yield return Wait.UnscaledSeconds(0.26f);

        // At last the permanent benefits slide in, and each gets its stamp.
        foreach (var row in rows)
        {
            var position = row.inner.Position;
            yield return Wait.For(Run(seconds: 0.24f, progress =>
            {
                row.group.Alpha = progress;
                row.inner.Position = position with { X = position.X - 48 * (1 - EaseOut(progress)) };
            }));
            StartRoutine(Run(seconds: 0.26f, progress => row.stamp.Object.Scale = new Vector2(GetValueViaTurningPoint(progress, 2.2f, 0.92f, 1))));
            yield return Wait.UnscaledSeconds(0.14f);
        }
    }

    private static List<T> GetActive<T>(SceneObject parent) where T : Component =>
        [.. parent.Children.Where(static c => c.IsActive).Select(static c => c.Get<T>()).OfType<T>()];
}
