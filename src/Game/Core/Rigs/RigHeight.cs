using Lampwarren.Engine.Rigs;

namespace Lampwarren.Game.Core.Rigs;

/// <summary>How tall figures are, so that they can be scaled to a wanted height.</summary>
public static class RigHeight
{
    private static readonly string[] NotTheBody = ["Shadow", "Item", "Emoji", "Fx", "Sweat"];

    /// <summary>Of the visible body in its present pose, in the rig's own units; 0 when there is nothing to see.</summary>
    public static float Of(RigPlayer? rig)
    {
        float bottom = float.MaxValue, top = float.MinValue;
        foreach (var node in rig?.Nodes ?? [])
        {
            if (!node.Visible || NotTheBody.Any(node.Name.Contains)) continue;
            bottom = MathF.Min(bottom, node.Bounds.Bottom);
            top = MathF.Max(top, node.Bounds.Top);
        }
        return MathF.Max(top - bottom, 0);
    }
}
