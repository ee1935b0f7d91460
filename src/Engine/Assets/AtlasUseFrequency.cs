namespace Lampwarren.Engine.Assets;

/// <summary>How often the sprites of an atlas are shown. This decides when they are in the graphics card's memory.</summary>
public enum AtlasUseFrequency
{
    /// <summary>The sprites are needed all the time. They are uploaded to the graphics card soon after loading and stay there.</summary>
    Always,

    /// <summary>The sprites are uploaded when they are drawn, can be unloaded again, and take no space on the shared pages.</summary>
    Seldom,
}
