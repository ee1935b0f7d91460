using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>The base class of controls and cells that are a button as a whole. The screen sets the action of a tap with each refresh.</summary>
public abstract class TappableElement : UiElement
{
    private Button? button;

    public Button Button => button ??= Object.GetOrAdd<Button>();

    public Action? onTap { get => Button.Clicked; set => Button.Clicked = value; }

    // Create the button even if it has no action, so that taps don't reach the elements behind it.
    protected override void OnCreated() => _ = Button;
}
