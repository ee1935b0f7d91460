namespace Lampwarren.Engine.Rigs;

/// <summary>How a value changes between the previous key and this one. In starts slowly, Out ends slowly, and Smooth does both.</summary>
public enum Ease
{
    Smooth,
    In,
    Out,
    Linear,

    /// <summary>Keeps the previous value until the time of this key.</summary>
    Step,
}
