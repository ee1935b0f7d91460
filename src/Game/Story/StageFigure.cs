using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;

namespace Lampwarren.Game.Story;

/// <summary>A figure that acts in a comic: a rig that is painted among everything else, in the order of the calls.</summary>
public class StageFigure
{
    private const float LeastHeight = 0.3f;

    private readonly int[] order;

    public StageFigure(RigPlayer player)
    {
        Player = player;
        order = [.. Enumerable.Range(0, player.Nodes.Count)];
        player.Play("Idle");
        Measure();
    }

    public RigPlayer Player { get; }

    /// <summary>In world units, as it stands.</summary>
    public float Height { get; private set; }

    /// <summary>It is shown the other way round.</summary>
    public bool Mirrored { get; init; }

    /// <summary>As at the beginning.</summary>
    public void Rest()
    {
        Player.Speed = 1;
        Player.Play("Idle");
    }

    /// <summary>Goes on by so many seconds.</summary>
    public void Advance(float dt) => Player.Advance(dt);

    /// <param name="list">Takes the parts.</param>
    /// <param name="place">From the rig's frame to the picture.</param>
    /// <param name="tint">Multiplies all parts.</param>
    public void Draw(DrawList list, in Matrix3x2 place, Color tint)
    {
        var nodes = Player.Nodes;
        // Nearly in order from the frame before.
        for (var i = 1; i < order.Length; i++)
        {
            var (node, to) = (order[i], i);
            for (; to > 0 && Before(node, order[to - 1]); to--) order[to] = order[to - 1];
            order[to] = node;
        }
        foreach (var i in order)
            if (nodes[i] is { IsVisible: true, Sprite: { } sprite } node)
                list.Sprite(sprite, node.Matrix * place, tint * node.Color.Fade(node.Alpha));
    }

    /// <summary>Takes its height anew, without what it holds.</summary>
    protected void Measure()
    {
        Engine.Drawing.Rect? all = null;
        foreach (var node in Player.Nodes)
            if (node.IsVisible) all = all?.Union(node.Bounds) ?? node.Bounds;
        Height = MathF.Max(all?.Height ?? 1, LeastHeight);
    }

    private bool Before(int a, int b)
    {
        var by = Key(a) - Key(b);
        return by < 0 || (by == 0 && a < b);
    }

    private int Key(int i) => Player.Nodes[i].SortingOrder ?? Player.Nodes[i].Order;
}
