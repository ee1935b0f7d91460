using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Ui;

namespace Lampwarren.Game.Screens.Controls;

// Builders for boxes and painted backgrounds.
public abstract partial class GamePopup
{
    /// <summary>Turns an image into a coloured area with rounded corners.</summary>
    protected Image Round(Image image, float radius, Color color)
    {
        var large = radius > 16;
        FlatPopupStyle.Surface(image, large ? round26 : round16, color);
        image.SlicedBorderDivisor = (large ? 26 : 16) / MathF.Max(radius, 1);
        image.CanCatchTaps = false;
        return image;
    }

    protected UiRect Panel(UiRect parent, Color bg, Color? edge = null, float radius = 18, float border = 3)
    {
        var panel = New("Panel", parent);
        Round(panel.Object.Add<Image>(), radius, edge ?? bg);
        if (edge == null) return panel;
        // The outer image is the edge around the inner one. In all popups, edges are at most 2 design pixels wide, even if a wider one is requested.
        var inset = MathF.Min(border, 2);
        Round(New("In", panel).FillParent(inset).Object.Add<Image>(), MathF.Max(4, radius - inset), bg);
        return panel;
    }

    protected LinearLayout VBox(UiRect parent, Color bg, Color? edge, float border, float radius, Insets pad, float spacing = 0,
        Align align = Align.UpperLeft) =>
        AddLinearLayout(Panel(parent, bg, edge, radius, border), true, pad + GetBorderInsets(edge, border), spacing, align, align == Align.UpperLeft);

    protected LinearLayout HBox(UiRect parent, Color bg, Color? edge, float border, float radius, Insets pad, float spacing = 0,
        Align align = Align.MiddleLeft) =>
        AddLinearLayout(Panel(parent, bg, edge, radius, border), false, pad + GetBorderInsets(edge, border), spacing, align, false);

    protected static void DropShadow(Component c, float y, Color color, float x = 0)
    {
        if (c.Object.Get<Graphic>() != null) c.Object.Add(new Shadow { Offset = new Vector2(x, -y), Color = color });
    }

    /// <summary>Adds a panel with a vertical gradient.</summary>
    protected static UiRect GradPanel(UiRect parent, Color top, Color bottom, Color? edge, float border, float radius, float gradientShare = 1)
    {
        var panel = New("Panel", parent);
        // The panel's own image is invisible. The gradient is painted on a child.
        panel.Object.Add<Image>().Color = Color.Clear;
        Color[] shades = [top, bottom];
        AddPainting("Paint", panel, g =>
        {
            var inset = edge == null ? 0 : border;
            if (edge is { } rim) g.RoundRect(0, 0, g.Width, g.Height, radius, rim);
            var height = g.Height - 2 * inset;
            // The colour changes from the top down to gradientShare of the height. Below, it stays the same.
            var gradient = UiPainter.LinearY(inset, inset + height * gradientShare, shades);
            var innerRadius = MathF.Max(0, radius - border); // Subtract the border even if edge is null, so that all panels have the same corners.
            g.RoundRect(inset, inset, g.Width - 2 * inset, height, innerRadius, gradient);
        });
        return panel;
    }

    protected LinearLayout Box(UiRect parent, Color? bg = null, Color? edge = null, float pad = 20, float spacing = 10)
    {
        var box = New("Box", parent);
        Round(box.Object.Add<Image>(), radius: 24, edge ?? BoxEdge);
        Round(New("In", box).FillParent(2).Object.Add<Image>(), radius: 18, bg ?? BoxBg);
        return AddLinearLayout(box, true, pad, spacing, Align.UpperLeft, true);
    }

    protected LinearLayout Chip(UiRect parent, string text, Color fill, Color textColor, float size = 18, float radius = 16)
    {
        var chip = New("Chip", parent);
        Round(chip.Object.Add<Image>(), radius, fill);
        Text(chip, text, size, textColor, wrap: false);
        return AddLinearLayout(chip, false, (14, 6), 0, Align.MiddleCentre, false);
    }

    protected static UiPaint CellBg(UiRect cell, int tier, bool canTap, bool isSelected) => AddPainting("Bg", cell, g =>
    {
        if (g.Width <= 4 || g.Height <= 4) return;
        var (strong, light, _) = GetTierColors(tier);
        g.RoundRect(0, 0, g.Width, g.Height, radius: 12, isSelected ? Hex(0xCA8567) : BoxEdge);
        var fill = canTap ? FlatPopupStyle.Card : FlatPopupStyle.Neutral;
        if (tier > 0) fill = Color.Lerp(FlatPopupStyle.Card, light, 0.35f);
        if (isSelected) fill = FlatPopupStyle.Highlight;
        g.RoundRect(2, 2, g.Width - 4, g.Height - 4, radius: 10, fill);
        if (tier > 0) g.Circle(11, 11, radius: 3, strong);
    });

    /// <summary>Adds the background of an empty slot, with a dashed edge.</summary>
    protected static UiPaint DashedCell(UiRect cell, Color fill, Color dash, float lineWidth, float radius) => AddPainting("Bg", cell, g =>
    {
        g.RoundRect(0, 0, g.Width, g.Height, radius, fill);
        var outline = UiPainter.RoundRectPts(lineWidth / 2, lineWidth / 2, g.Width - lineWidth, g.Height - lineWidth, radius - lineWidth / 2);
        var (dashLength, dashInterval) = (2.33f * lineWidth, 4 * lineWidth);
        // Follow the outline in steps of one pixel, and draw the steps that belong to a dash.
        var walked = 0f;
        for (var i = 0; i < outline.Length; i++)
        {
            var (from, to) = (outline[i], outline[(i + 1) % outline.Length]);
            var length = Vector2.Distance(from, to);
            for (var step = 0; step < length; step++)
            {
                if ((walked + step) % dashInterval >= dashLength) continue;
                g.Line(Vector2.Lerp(from, to, step / length), Vector2.Lerp(from, to, MathF.Min(step + 1.2f, length) / length), lineWidth, dash);
            }
            walked += length;
        }
    });

    private static UiPaint AddPainting(string name, UiRect parent, Action<UiPainter> painter) =>
        New(name, parent).FillParent().Object.Add(new UiPaint { Painter = painter });

    private static Insets GetBorderInsets(Color? borderColor, float borderWidth) => borderColor == null ? 0 : MathF.Round(MathF.Min(borderWidth, 2));
}
