using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Ui;

/// <summary>The mouse or a finger. Positions are in screen pixels, y up.</summary>
public sealed class UiPointer
{
    internal UiPointer(int id) => Id = id;

    /// <summary>0 for the mouse.</summary>
    public int Id { get; }

    public Vector2 Position { get; internal set; }

    /// <summary>Movement since the last event.</summary>
    public Vector2 Movement { get; internal set; }

    public Vector2 PressPosition { get; internal set; }

    public bool IsDragging { get; internal set; }

    /// <summary>Notches by which the wheel turned. Up is positive.</summary>
    public float WheelNotches { get; internal set; }

    internal bool IsHeld { get; set; }

    /// <summary>True while the pointer is over the control that it pressed.</summary>
    internal bool IsOverPressedControl { get; set; }

    internal SceneObject? PressTarget { get; set; } // The control that was pressed, or a part of it that only reacts to presses.
    internal SceneObject? ClickTarget { get; set; }
    internal SceneObject? DragTarget { get; set; }

    /// <summary>An earlier click that this press only repeats by accident. When it isn't null, the press is ignored.</summary>
    internal QuickClicks.Click? EarlierClickRepeatedByAccident { get; set; }

    internal void Reset()
    {
        IsHeld = IsOverPressedControl = IsDragging = false;
        PressTarget = ClickTarget = DragTarget = null;
        EarlierClickRepeatedByAccident = null;
    }
}
