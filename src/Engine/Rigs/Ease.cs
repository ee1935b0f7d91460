namespace Lampwarren.Engine.Rigs;

/// <summary>How a value travels to a key from the one before it.</summary>
public enum Ease
{
    Soft,
    In,
    Out,
    Even,
    Jump,
}
