namespace Lampwarren.Engine.Rigs;

/// <summary>How a value changes between the previous key of an animation and this one.</summary>
public enum Ease
{
    /// <summary>Starts and ends slowly.</summary>
    Smooth,

    /// <summary>Starts slowly.</summary>
    In,

    /// <summary>Ends slowly.</summary>
    Out,

    /// <summary>Changes at a constant speed.</summary>
    Linear,

    /// <summary>Keeps the previous value until the time of this key.</summary>
    Step,
}
