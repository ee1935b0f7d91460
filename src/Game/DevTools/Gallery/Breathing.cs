using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.DevTools.Gallery;

/// <summary>Gives a row a longer or shorter text every second.</summary>
internal sealed class Breathing : Component
{
    private static readonly string[] Lengths =
        ["One line.", "This row grows and shrinks every second, and everything below it has to move along with it, wrapped texts included."];

    public ListRow row = null!;
    private float left = 1;
    private int turn;

    protected override void OnUpdate()
    {
        left -= Clock.UnscaledDelta;
        if (left > 0) return;
        left += 1;
        row.about.Text = Lengths[turn++ % 2];
    }
}
