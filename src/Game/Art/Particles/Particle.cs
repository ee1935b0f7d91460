using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Particles;

public struct Particle
{
    public Vector2 At;
    /// <summary>Units a second.</summary>
    public Vector2 Speed;
    /// <summary>Units across and up, before its look changes them.</summary>
    public Vector2 Size;
    public Color Color;
    /// <summary>Seconds it lives, and has lived.</summary>
    public float Life, Age;
    /// <summary>Degrees, and degrees a second.</summary>
    public float Turn, Spin;
    /// <summary>−1 or 1: to which side it sways first.</summary>
    public float Side;
}
