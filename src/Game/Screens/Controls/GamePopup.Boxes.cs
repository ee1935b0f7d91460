using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Ui;

namespace Lampwarren.Game.Screens.Controls;

// Builders: boxes and painted grounds.
public abstract partial class GamePopup
{
    /// <summary>Makes a picture an area with corners of this radius.</summary>
    protected Image Round(Image img, float r, Color color)
    {
        var large = r > 16;
        FlatPopupStyle.Surface(img, large ? round26 : round16, color);
        img.BorderDivisor = (large ? 26 : 16) / MathF.Max(r, 1);
        img.CanCatchTaps = false;
        return img;
    }

    protected UiRect Panel(UiRect parent, Color bg, Color? edge = null, float radius = 18, float border = 3)
    {
        var panel = New("Panel", parent);
        Round(panel.Object.Add<Image>(), radius, edge ?? bg);
        if (edge == null) return panel;
        var inset = MathF.Min(border, 2);
        Round(New("In", panel).FillParent(inset).Object.Add<Image>(), MathF.Max(4, radius - inset), bg);
        return panel;
    }

    protected LinearLayout VBox(UiRect parent, Color bg, Color? edge, float border, float radius, Insets pad, float spacing = 0, Align align = Align.UpperLeft) =>
        Line(Panel(parent, bg, edge, radius, border), true, pad + Rim(edge, border), spacing, align, align == Align.UpperLeft);

    protected LinearLayout HBox(UiRect parent, Color bg, Color? edge, float border, float radius, Insets pad, float spacing = 0, Align align = Align.MiddleLeft) =>
        Line(Panel(parent, bg, edge, radius, border), false, pad + Rim(edge, border), spacing, align, false);

    protected static void DropShadow(Component c, float y, Color color, float x = 0)
    {
        if (c.Object.Get<Graphic>() != null) c.Object.Add(new Shadow { Offset = new Vector2(x, -y), Color = color });
    }

    /// <summary>Shaded from its top down to a share of its height.</summary>
    protected static UiRect GradPanel(UiRect parent, Color top, Color bottom, Color? edge, float border, float radius, float at = 1)
    {
        var panel = New("Panel", parent);
        panel.Object.Add<Image>().Color = Color.Clear;
        Color[] shades = [top, bottom];
        Paint("Paint", panel, g =>
        {
            var inset = edge == null ? 0 : border;
            if (edge is { } rim) g.RoundRect(0, 0, g.Width, g.Height, radius, rim);
            var height = g.Height - 2 * inset;
            g.RoundRect(inset, inset, g.Width - 2 * inset, height, MathF.Max(0, radius - border), UiPainter.LinearY(inset, inset + height * at, shades));
        });
        return panel;
    }

    protected LinearLayout Box(UiRect parent, Color? bg = null, Color? edge = null, float pad = 20, float spacing = 10)
    {
        var box = New("Box", parent);
        Round(box.Object.Add<Image>(), 24, edge ?? BoxEdge);
        Round(New("In", box).FillParent(2).Object.Add<Image>(), 18, bg ?? BoxBg);
        return Line(box, true, pad, spacing, Align.UpperLeft, true);
    }

    protected LinearLayout Chip(UiRect parent, string text, Color bg, Color fg, float size = 18, float radius = 16)
    {
        var chip = New("Chip", parent);
        Round(chip.Object.Add<Image>(), radius, bg);
        Text(chip, text, size, fg, wrap: false);
        return Line(chip, false, (14, 6), 0, Align.MiddleCentre, false);
    }

    /// <summary>The ground of a cell, tinted by tier.</summary>
    protected static UiPaint CellBg(UiRect c, int tier, bool button, bool selected) => Paint("Bg", c, g =>
    {
        if (g.Width <= 4 || g.Height <= 4) return;
        var (strong, light, _) = Tier(tier);
        g.RoundRect(0, 0, g.Width, g.Height, 12, selected ? Hex(0xCA8567) : BoxEdge);
        g.RoundRect(2, 2, g.Width - 4, g.Height - 4, 10, selected ? FlatPopupStyle.Highlight
            : tier > 0 ? Color.Lerp(FlatPopupStyle.Card, light, 0.35f)
            : button ? FlatPopupStyle.Card : FlatPopupStyle.Neutral);
        if (tier > 0) g.Circle(11, 11, 3, strong);
    });

    /// <summary>A place for something that isn't there.</summary>
    protected static UiPaint DashedCell(UiRect c, Color bg, Color dash, float w, float r) => Paint("Bg", c, g =>
    {
        g.RoundRect(0, 0, g.Width, g.Height, r, bg);
        var outline = UiPainter.RoundRectPts(w / 2, w / 2, g.Width - w, g.Height - w, r - w / 2);
        var walked = 0f;
        for (var i = 0; i < outline.Length; i++)
        {
            var (from, to) = (outline[i], outline[(i + 1) % outline.Length]);
            var length = Vector2.Distance(from, to);
            for (var m = 0; m < length; m++)
                if ((walked + m) % (4 * w) < 2.33f * w)
                    g.Line(Vector2.Lerp(from, to, m / length), Vector2.Lerp(from, to, MathF.Min(m + 1.2f, length) / length), w, dash);
            walked += length;
        }
    });

    private static UiPaint Paint(string name, UiRect on, Action<UiPainter> painter) => New(name, on).FillParent().Object.Add(new UiPaint { Painter = painter });

    private static Insets Rim(Color? edge, float border) => edge == null ? 0 : MathF.Round(MathF.Min(border, 2));
}
