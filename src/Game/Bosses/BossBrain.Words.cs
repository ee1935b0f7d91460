using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Hud;

namespace Lampwarren.Game.Bosses;

// What a fight says must be read in time: it stands where it belongs, but never outside the picture or behind the display.
public abstract partial class BossBrain
{
    /// <summary>Shares of the picture that belong to the boss's bar and to the stick, and the gap at its sides.</summary>
    private const float ForBar = 0.17f, ForStick = 0.29f, Side = 0.02f;

    private static readonly Rect Unseen = Rect.FromEdges(-1e6f, -1e6f, 1e6f, 1e6f);

    /// <summary>What the player sees of the arena between bar and stick.</summary>
    protected Rect FreeView
    {
        get
        {
            if (GameField.Instance?.FieldCamera?.Camera.View is not { } view) return Unseen;
            var (low, high) = (B.Paint.Px(view.Min), B.Paint.Px(view.Max));
            var size = high - low;
            return Rect.FromEdges(low.X + Side * size.X, low.Y + ForStick * size.Y, high.X - Side * size.X, high.Y - ForBar * size.Y);
        }
    }

    /// <summary>Writes a text there, or as near as it can be read whole.</summary>
    /// <param name="layer">Where it is painted.</param>
    /// <param name="text">May hold tags.</param>
    /// <param name="x">Its middle.</param>
    /// <param name="y">The foot of its letters.</param>
    /// <param name="size">Their height.</param>
    /// <param name="color">Of what no tag colours.</param>
    protected void Say(BossPaint.Layer layer, string text, float x, float y, float size, Color color) =>
        layer.Text(text, x, y, size, color, FreeView);

    /// <summary>The same for a group of things: the nearest middle from which none of it is hidden.</summary>
    /// <param name="middle">Where it belongs.</param>
    /// <param name="half">Half its width and height.</param>
    protected Vector2 IntoView(Vector2 middle, Vector2 half)
    {
        var free = FreeView;
        return Clamp(middle, Rect.FromEdges(free.Left + half.X, free.Bottom + half.Y, free.Right - half.X, free.Top - half.Y));
    }

    /// <summary>The same box, or as far below the hero as he needs to be seen.</summary>
    protected Rect OffHero(in Rect box)
    {
        var (low, high) = (B.Paint.U(box.Left, box.Bottom), B.Paint.U(box.Right, box.Top));
        return box.Move(new(0, HeroRoom.Clear(Rect.FromEdges(low.X, low.Y, high.X, high.Y), below: true) * GameUnits.HtmlCellPx));
    }

    /// <summary>The same box, or one above or below it that covers nothing else to be read. Asked for in each frame, it stays there.</summary>
    protected Rect OffWords(in Rect box)
    {
        var (low, high) = (B.Paint.U(box.Left, box.Bottom), B.Paint.U(box.Right, box.Top));
        return box.Move(new(0, WordRoom.Aside(this, Rect.FromEdges(low.X, low.Y, high.X, high.Y)) * GameUnits.HtmlCellPx));
    }
}
