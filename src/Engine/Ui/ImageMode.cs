namespace Lampwarren.Engine.Ui;

public enum ImageMode
{
    /// <summary>Stretched over the rectangle.</summary>
    Simple,

    /// <summary>The sprite's borders keep their width.</summary>
    Sliced,

    /// <summary>Only a part shows, from the bottom up.</summary>
    FilledUp,

    /// <summary>Only a part shows, clockwise from the top.</summary>
    FilledRound,
}
