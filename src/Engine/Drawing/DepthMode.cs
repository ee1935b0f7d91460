namespace Lampwarren.Engine.Drawing;

/// <summary>How a batch of triangles uses the depth buffer, which stores the <see cref="HolesInDarkness"/>.</summary>
internal enum DepthMode
{
    Off,

    /// <summary>Writes the holes into the depth buffer and draws no colour.</summary>
    WriteHoles,

    /// <summary>Draws only what is visible through the holes.</summary>
    OnlyInHoles,
}
