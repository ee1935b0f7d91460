using Lampwarren.Engine.Inputs;

namespace Lampwarren.Game.Core.Inputs;

/// <summary>The keys that work like a tap while the player reads a comic or a speech bubble.</summary>
public static class ContinueKeys
{
    /// <summary>Returns true if one of the keys was pressed in this frame. Nothing else reacts to this key press any more.</summary>
    public static bool TakePress() => Input.ConsumePress(Key.Space) || Input.ConsumePress(Key.Enter);
}
