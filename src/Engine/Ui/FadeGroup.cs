namespace Lampwarren.Engine.Ui;

/// <summary>Fades everything at and below its object, and switches it off for pointers.</summary>
public sealed class FadeGroup : UiElement
{
    public float Alpha { get; set; } = 1;

    /// <summary>Off, pointers go through to what lies behind.</summary>
    public bool CatchesTaps { get; set; } = true;

    /// <summary>Off, buttons within are dead.</summary>
    public bool Interactable { get; set; } = true;
}
