namespace Lampwarren.Engine.Drawing;

/// <summary>How a run of triangles uses the depth buffer, which stores the <see cref="Openings"/> of the camera.</summary>
internal enum DepthMode
{
    /// <summary>Draws everywhere.</summary>
    Off,

    /// <summary>Writes the openings into the depth buffer and draws no colour.</summary>
    WriteOpenings,

    /// <summary>Draws only inside the openings.</summary>
    OnlyInOpenings,
}
