namespace Lampwarren.Engine.Ui;

public enum ImageMode
{
    /// <summary>The sprite is stretched over the rectangle.</summary>
    Simple,

    /// <summary>The sprite is stretched, but its borders keep their width.</summary>
    Sliced,

    /// <summary>Only a part is visible, from the bottom up.</summary>
    FilledUp,

    /// <summary>Only a part is visible, clockwise from the top.</summary>
    FilledClockwise,
}
