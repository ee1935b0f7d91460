namespace Lampwarren.Engine.Assets;

/// <summary>How often the sprites of an atlas are shown. This decides when they are in the graphics card's memory.</summary>
public enum AtlasUse
{
    /// <summary>All the time. They are uploaded soon after loading and stay there.</summary>
    Always,

    /// <summary>
    /// Only sometimes. They are uploaded when they are drawn, can be unloaded again, and take no space on the shared pages.
    /// </summary>
    Seldom,
}
