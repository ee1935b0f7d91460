using System.Globalization;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Sprites;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>The warm colours of all screens, and chores that many of them share.</summary>
public static class PixelUi
{
    public const float PixelScale = 1.5f;
    public const float FrameScale = 1;
    public const float FontScale = 1.25f;

    public static readonly Color Ink = Hex(0x4A2E22);
    public static readonly Color Soft = Hex(0x8A6A58);
    public static readonly Color BoxFill = Hex(0xFBE7C4);
    public static readonly Color BoxLight = Hex(0xFFF3DC);
    public static readonly Color BoxEdge = Hex(0xC08A63);
    public static readonly Color Line = Hex(0xD0AA80);
    /// <summary>The main button, a green for all its name.</summary>
    public static readonly Color Orange = Hex(0x4E923F);
    public static readonly Color OrangeEdge = Hex(0x2E6127);
    public static readonly Color Green = Hex(0x5F7A3A);
    public static readonly Color GreenEdge = Hex(0x3D5222);
    public static readonly Color Off = Hex(0xDCBC96);
    public static readonly Color OffEdge = Hex(0xB08A68);
    public static readonly Color OffText = Hex(0x8A6A58);
    public static readonly Color BtnText = Hex(0xFFF4E0);
    public static readonly Color TabFill = Hex(0xE3BF94);
    public static readonly Color TabText = Hex(0x7A5640);
    public static readonly Color ShallowBevel = Color.White.Fade(0.65f);
    public static readonly Color Accent = Hex(0xE07A3C);
    public static readonly Color BarBack = Hex(0xE2C49C);
    public static readonly Color Glow = Hex(0xF0D0A0);
    public static readonly Color Good = Hex(0x4F8A2E);
    public static readonly Color Lack = Hex(0xD0452E);

    /// <summary>The room that a bubble keeps between its sides and its tail.</summary>
    private const float TailRoom = 30;

    /// <summary>Between a long bubble and the lower edge of the screen.</summary>
    private const float Foot = 16;

    /// <summary>0xRRGGBB; higher bits don't count.</summary>
    public static Color Hex(int rgb, int a = 255) => Color.FromBytes((rgb >> 16) & 255, (rgb >> 8) & 255, rgb & 255, a & 255);

    /// <summary>For colour tags in texts.</summary>
    public static string Html(Color c)
    {
        var p = c.ToPixel();
        return string.Create(CultureInfo.InvariantCulture, $"#{p.R:X2}{p.G:X2}{p.B:X2}");
    }

    /// <summary>The painted icon of a material, else a square in its colour.</summary>
    public static Sprite MatSprite(string key) => MatIcons.Icon(key) ?? MatIcons.Get(key, MatIcons.Square.Ui);

    /// <summary>
    /// Puts a bubble above a tapped cell, or below it where there is no room. One that is too long for either covers the cell:
    /// its buttons are at its end. Both rectangles are in the space of its parent.
    /// </summary>
    /// <param name="lowest">Its lower edge may be no lower.</param>
    /// <returns>Where its lower edge is.</returns>
    public static float PlaceBubble(UiRect bubble, UiRect tailDown, UiRect tailUp, Rect cell, Rect bounds, float gap = 14, float lowest = float.MinValue)
    {
        bubble.UpdateLayout();
        var size = bubble.Size;
        var above = cell.Top + gap + size.Y <= bounds.Top;
        var left = MathF.Max(MathF.Min(cell.Center.X - size.X / 2, bounds.Right - size.X), bounds.Left);
        var centre = bubble.Parent?.LocalRect.Center ?? default;
        var top = above ? cell.Top + gap + size.Y : cell.Bottom - gap;
        var least = MathF.Max(ScreenAround(bubble).Bottom + Foot, lowest) + size.Y;
        bubble.Position = new Vector2(left, MathF.Max(top, least)) - centre;
        tailDown.Object.IsActive = above;
        tailUp.Object.IsActive = !above && top >= least;
        var tail = MathF.Max(MathF.Min(cell.Center.X - left, size.X - TailRoom), TailRoom);
        tailDown.Position = tailDown.Position with { X = tail };
        tailUp.Position = tailUp.Position with { X = tail };
        return MathF.Max(top, least) - size.Y;
    }

    /// <summary>Sets a text for one line; one that is longer than the room for it is written smaller.</summary>
    public static void FitText(Label label, string text, float size, float room)
    {
        if (label.Text == text) return;
        (label.Text, label.Size) = (text, size);
        label.Size *= Math.Min(1, room / label.PreferredWidth);
    }

    public static Rect RectIn(UiRect rt, UiRect to) => rt.GetRectIn(to);

    /// <summary>What can be seen, in the space of the node's parent.</summary>
    private static Rect ScreenAround(UiRect node)
    {
        var screen = node.Parent;
        while (screen?.Parent is { } wider) screen = wider;
        return screen?.GetRectIn(node.Parent!) ?? default;
    }

    /// <summary>Exactly this many cells under the parent, old ones first; a list that is drawn again costs nothing.</summary>
    public static List<T> Sync<T>(UiNode parent, Func<T> template, int count) where T : Component
    {
        var cells = new List<T>(count);
        var children = parent.Object.Children;
        for (var i = 0; i < children.Count; i++)
        {
            if (children[i].Get<T>() is not { } cell) continue;
            cell.Object.IsActive = cells.Count < count;
            if (cells.Count < count) cells.Add(cell);
        }
        while (cells.Count < count)
        {
            var cell = template();
            cell.Object.SetParent(parent.Object);
            cell.Object.IsActive = true;
            cells.Add(cell);
        }
        return cells;
    }
}
