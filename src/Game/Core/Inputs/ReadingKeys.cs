using Lampwarren.Engine.Inputs;

namespace Lampwarren.Game.Core.Inputs;

/// <summary>What stands for the tap that shows the rest of a comic or a speech bubble, and goes on.</summary>
public static class ReadingKeys
{
    /// <summary>One of them went down in this frame; it then does nothing else.</summary>
    public static bool TakePress() => Input.ConsumePress(Key.Space) || Input.ConsumePress(Key.Enter);
}
