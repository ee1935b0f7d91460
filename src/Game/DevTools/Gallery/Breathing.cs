/*
 * Counts down in unscaled time, so slowing the game doesn't slow it, and at each zero gives the
 * row its other text, the short one first.
 */
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.DevTools.Gallery;

/// <summary>Switches the text of a row between short and long every second.</summary>
internal sealed class Breathing : Component
{
    private static readonly string[] Lengths =
        ["One line.", "This row grows and shrinks every second, and everything below it has to move along with it, wrapped texts included."];

    public ListRow row = null!;
    private float secondsLeft = 1;
    private int turn;

    protected override void OnUpdate()
    {
        secondsLeft -= Clock.UnscaledDelta;
        if (secondsLeft > 0) return;
        // Adding instead of resetting keeps the overshoot: -0.02 becomes 0.98, so the switches
        // don't drift.
        secondsLeft += 1;
        row.about.Text = Lengths[turn++ % 2];
    }
}
