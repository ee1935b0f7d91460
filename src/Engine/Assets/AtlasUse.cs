namespace Lampwarren.Engine.Assets;

/// <summary>How often the pictures of an atlas are shown.</summary>
public enum AtlasUse
{
    /// <summary>All the time: they are read when the atlas is loaded.</summary>
    Always,

    /// <summary>Some time in many games: they are read when they first show.</summary>
    Late,

    /// <summary>For moments: they are read when somebody expects or draws them, and can rest again.</summary>
    Seldom,
}
