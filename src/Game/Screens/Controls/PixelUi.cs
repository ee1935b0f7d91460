using System.Globalization;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Sprites;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>The warm colours of all popups, and methods that many of them use.</summary>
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
    /// <summary>Colour of the main button. It is green, in spite of its name.</summary>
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

    private const float MinBubbleTailInsetPx = 30;
    private const float BubbleMarginToScreenBottomPx = 16;

    /// <summary>Converts a colour from 0xRRGGBB. Higher bits are ignored.</summary>
    public static Color Hex(int rgb, int alpha = 255) => Color.FromBytes((rgb >> 16) & 255, (rgb >> 8) & 255, rgb & 255, alpha & 255);

    /// <summary>Converts a colour to #RRGGBB, for colour tags in texts.</summary>
    public static string Html(Color color)
    {
        var pixel = color.ToPixel();
        return string.Create(CultureInfo.InvariantCulture, $"#{pixel.R:X2}{pixel.G:X2}{pixel.B:X2}");
    }

    /// <summary>Returns the painted icon of a material. If there is none, returns a square in the material's colour.</summary>
    public static Sprite MatSprite(string key) => MatIcons.Icon(key) ?? MatIcons.Get(key, MatIcons.Square.Ui);

    /// <summary>
    /// Places a bubble above a cell, or below it if there isn't enough room above. If the bubble is too long for both, it covers the cell,
    /// because the buttons at its lower end must be visible. All rectangles are in the coordinates of the bubble's parent.
    /// </summary>
    /// <param name="minBottom">The bubble's lower edge must not be lower than this.</param>
    /// <returns>The position of the bubble's lower edge.</returns>
    public static float PlaceBubble(
        UiRect bubble, UiRect tailAtBottom, UiRect tailAtTop, Rect cell, Rect bounds, float gap = 14, float minBottom = float.MinValue)
    {
        bubble.UpdateLayout();
        var size = bubble.Size;
        var isAbove = cell.Top + gap + size.Y <= bounds.Top;
        // Centre the bubble over the cell, but keep it within the bounds.
        var left = MathF.Max(MathF.Min(cell.Center.X - size.X / 2, bounds.Right - size.X), bounds.Left);
        var centre = bubble.Parent?.LocalRect.Center ?? default;
        var wantedTop = isAbove ? cell.Top + gap + size.Y : cell.Bottom - gap;
        // Move the bubble up if its lower end would be outside the screen.
        var minTop = MathF.Max(GetScreenRectInParentOf(bubble).Bottom + BubbleMarginToScreenBottomPx, minBottom) + size.Y;
        var top = MathF.Max(wantedTop, minTop);
        // Positions are relative to the parent's centre.
        bubble.Position = new Vector2(left, top) - centre;
        tailAtBottom.Object.IsActive = isAbove;
        // A bubble that had to move up covers the cell, so it has no tail.
        tailAtTop.Object.IsActive = !isAbove && wantedTop >= minTop;
        // The tail points at the centre of the cell.
        var tailX = MathF.Max(MathF.Min(cell.Center.X - left, size.X - MinBubbleTailInsetPx), MinBubbleTailInsetPx);
        tailAtBottom.Position = tailAtBottom.Position with { X = tailX };
        tailAtTop.Position = tailAtTop.Position with { X = tailX };
        return top - size.Y;
    }

    /// <summary>Sets a text in one line. If it is wider than the available room, it gets a smaller font.</summary>
    public static void SetTextAndShrinkToFit(Label label, string text, float size, float maxWidth)
    {
        if (label.Text == text) return;
        (label.Text, label.Size) = (text, size);
        label.Size *= Math.Min(1, maxWidth / label.PreferredWidth);
    }

    public static Rect RectIn(UiRect rt, UiRect to) => rt.GetRectIn(to);

    /// <summary>Returns the visible area of the screen, in the coordinates of the node's parent.</summary>
    private static Rect GetScreenRectInParentOf(UiRect node)
    {
        var screen = node.Parent;
        while (screen?.Parent is { } wider) screen = wider;
        return screen?.GetRectIn(node.Parent!) ?? default;
    }

    /// <summary>Returns the given number of cells below a parent. Uses existing cells again, so that a redraw normally creates no objects.</summary>
    public static List<T> EnsureCells<T>(UiNode parent, Func<T> template, int count) where T : Component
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
