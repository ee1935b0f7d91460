using Lampwarren.Engine.Ui;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>A control or cell that is a button as a whole; its screen says with each refresh what a tap does.</summary>
public abstract class TapPiece : UiElement
{
    private Button? button;

    public Button Button => button ??= Object.GetOrAdd<Button>();

    public Action? onTap { get => Button.Clicked; set => Button.Clicked = value; }

    /// <summary>Also one that does nothing keeps its taps from what lies behind it.</summary>
    protected override void OnCreated() => _ = Button;
}
