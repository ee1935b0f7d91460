namespace Lampwarren.Engine.Ui;

/// <summary>Fades its object and everything below it. Can also switch off taps for all of them.</summary>
public sealed class FadeGroup : UiElement
{
    public float Alpha { get; set; } = 1;

    /// <summary>When false, taps go through to whatever is behind the group.</summary>
    public bool CanCatchTaps { get; set; } = true;

    /// <summary>When false, buttons in the group do nothing.</summary>
    public bool IsInteractable { get; set; } = true;
}
