namespace Lampwarren.Engine.Assets;

/// <summary>How often the pictures of an atlas are shown.</summary>
public enum AtlasUse
{
    /// <summary>All the time: they are read when the atlas is loaded.</summary>
    Always,

    /// <summary>Now and then: they are read when they are drawn, can rest again, and take no place among the others.</summary>
    Seldom,
}
