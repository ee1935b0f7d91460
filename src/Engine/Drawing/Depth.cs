namespace Lampwarren.Engine.Drawing;

/// <summary>How a run meets the openings of its camera.</summary>
internal enum Depth
{
    /// <summary>Is seen everywhere.</summary>
    Free,

    /// <summary>Is an opening, and itself unseen.</summary>
    Opens,

    /// <summary>Is seen only through openings.</summary>
    Covered,
}
