/*
 * Counts unscaled time down and swaps the row's description at zero, beginning with the short
 * text.
 */
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.DevTools.Gallery;

/// <summary>Switches the text of a row between short and long every second.</summary>
internal sealed class TextSwitcher : Component
{
    private static readonly string[] ShortAndLongText =
        ["One line.", "This row grows and shrinks every second, and everything below it has to move along with it, wrapped texts included."];

    public ListRow row = null!;
    private float secondsUntilChange = 1;
    private int textChangeCount;

    protected override void OnUpdate()
    {
        secondsUntilChange -= Clock.UnscaledDeltaSeconds;
        if (secondsUntilChange > 0) return;
        // Adding keeps the overshoot: at -0.02 the next wait is 0.98 seconds, so the rhythm
        // doesn't drift.
        secondsUntilChange += 1;
        row.description.Text = ShortAndLongText[textChangeCount++ % 2];
    }
}
