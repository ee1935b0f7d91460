using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;

namespace Lampwarren.Game.Story;

/// <summary>A cat or a boss in a comic. It covers everything that was drawn before it.</summary>
public class StageFigure
{
    private const float MinHeight = 0.3f;

    private readonly int[] drawOrder;

    public StageFigure(RigPlayer player)
    {
        Player = player;
        drawOrder = [.. Enumerable.Range(0, player.Nodes.Count)];
        player.Play("Idle");
        MeasureHeight();
    }

    public RigPlayer Player { get; }

    /// <summary>Height in world units.</summary>
    public float Height { get; private set; }

    /// <summary>True when a boss looks right in its sprites. Otherwise the comic mirrors it, because the hero stands on the right.</summary>
    public bool IsFacingRight { get; init; }

    public void ResetAnimation()
    {
        Player.SpeedFactor = 1;
        Player.Play("Idle");
    }

    public void Advance(float dt) => Player.Advance(dt);

    /// <param name="place">Transforms the rig's coordinates into those of the picture.</param>
    public void Draw(DrawList list, in Matrix3x2 place, Color tint)
    {
        var nodes = Player.Nodes;
        // Sort the parts by their drawing order. This is an insertion sort, which is fast because the list is nearly sorted since the last frame.
        for (var i = 1; i < drawOrder.Length; i++)
        {
            var (nodeIndex, position) = (drawOrder[i], i);
            while (position > 0 && IsDrawnBefore(nodeIndex, drawOrder[position - 1]))
            {
                drawOrder[position] = drawOrder[position - 1];
                position--;
            }
            drawOrder[position] = nodeIndex;
        }
        foreach (var nodeIndex in drawOrder)
            if (nodes[nodeIndex] is { IsVisible: true, Sprite: { } sprite } node)
                list.DrawSprite(sprite, node.MatrixToRig * place, tint * node.Color.Fade(node.Alpha));
    }

    /// <summary>Measures the height again. First hide what the figure holds, so that it doesn't count.</summary>
    protected void MeasureHeight()
    {
        Engine.Drawing.Rect? all = null;
        foreach (var node in Player.Nodes)
            if (node.IsVisible) all = all?.Union(node.BoundsInRig) ?? node.BoundsInRig;
        Height = MathF.Max(all?.Height ?? 1, MinHeight);
    }

    private bool IsDrawnBefore(int a, int b)
    {
        var difference = GetSortingOrder(a) - GetSortingOrder(b);
        return difference < 0 || (difference == 0 && a < b);
    }

    private int GetSortingOrder(int i) => Player.Nodes[i].DrawOrderOverride ?? Player.Nodes[i].DrawOrder;
}
