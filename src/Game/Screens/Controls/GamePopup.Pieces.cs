using System.Globalization;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Text;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Faces;
using Lampwarren.Game.Art.Ui;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Materials;

namespace Lampwarren.Game.Screens.Controls;

// Builders for texts, icons and small labels.
public abstract partial class GamePopup
{
    protected static Label Text(UiRect parent, string text, float size, Color color, Align align = Align.MiddleCentre, bool wrap = true) =>
        New("Text", parent).Object.Add(new Label { Text = text, Size = size, Color = color, Align = align, IsWrapped = wrap });

    /// <summary>Sets the distance between two lines, as a multiple of the font size.</summary>
    protected static Label LineHeight(Label label, float fontSizes)
    {
        label.LineGapPercentOfEm = (fontSizes - TextBlock.NaturalLineHeightInEms) * 100;
        return label;
    }

    protected static Image Icon(UiRect parent, Sprite? sprite, float size) =>
        New("Icon", parent).Object.Add(new Image { Sprite = sprite, ShouldKeepAspect = true }).Size(size, size);

    /// <summary>Adds the portrait of a camp resident, with a name and a sentence.</summary>
    protected LinearLayout NpcHead(string npc, string name, string speech)
    {
        var row = Row(body!, 16, Align.MiddleLeft);
        row.Padding = (0, 0, 70, 0); // Room for the close button.
        var face = New("Face", row).Size(132, 132);
        AddPainting("Bg", face, g =>
        {
            var radius = g.Width / 2;
            g.Circle(radius, radius, radius, Hex(0xE8C9AE));
            g.Circle(radius, radius, radius - 4, Hex(0xECC9A8));
            g.Glow(radius, 1.3f * radius, innerRadius: 0.25f * radius, outerRadius: 0.7f * radius, Hex(0xFFE0B0));
        });
        var mask = New("Mask", face).FillParent(4);
        // This disc cuts the portrait to a circle. It is almost invisible, because an invisible one wouldn't be drawn, and so wouldn't cut.
        mask.Object.Add(new Image { Sprite = circle, Color = Color.White.Fade(0.004f) });
        mask.Object.Add<Mask>();
        if (NpcFaces.Get(npc) is { } portrait) New("Ic", mask).FillParent().Object.Add<Image>().Sprite = portrait;
        var texts = Grow(Col(row, 5));
        Text(texts, name, 31, Ink, Align.MiddleLeft);
        LineHeight(Text(texts, speech, 18, Hex(0x8A6A58), Align.MiddleLeft), 1.4f);
        return row;
    }

    protected LinearLayout Pill(UiRect parent, Sprite? icon, string text, bool isRed = false, float iconSize = 36)
    {
        var pill = Panel(parent, isRed ? Hex(0xFFE0DC) : Hex(0xFFF7E6), isRed ? Short : Brown, 22, 3);
        if (icon != null) Icon(pill, icon, iconSize);
        Text(pill, text, 21, isRed ? Short : Ink, wrap: false);
        return AddLinearLayout(pill, false, (8, 4, 16, 4), 4, Align.MiddleCentre, false);
    }

    protected LinearLayout GemPill(UiRect parent) => Pill(parent, Ui("HUD_Icon_Goods_Gem"), FormatNumber(Gems));

    protected LinearLayout FeatherPill(UiRect parent, int count, bool isRed = false) =>
        Pill(parent, Ui("wing-feather"), Loc.Get("popup_feathers_n", count), isRed, 30);

    /// <summary>Adds a material with the required count. The text is red when the player doesn't have enough.</summary>
    protected LinearLayout MatChip(UiRect parent, string key, int need, int have, float icon = 30)
    {
        var chip = Panel(parent, Color.White, Hex(0xECD2B6), 12, 2);
        Icon(chip, MatSprite(key), icon);
        var text = (MaterialCatalog.Get(key) is { } def ? Loc.Get(def.NameKey) : key) + " " + need.ToString(CultureInfo.InvariantCulture);
        Text(chip, have < need ? "<color=#e0604a>" + text + "</color>" : text, 16, Ink, wrap: false);
        return AddLinearLayout(chip, false, (6, 3, 10, 3), 4, Align.MiddleCentre, false);
    }

    protected static LinearLayout GemCost(UiRect parent, int gems, float size = 20, Color? color = null)
    {
        var row = Row(parent, 2);
        Icon(row, Ui("HUD_Icon_Goods_Gem"), size + 8);
        Text(row, FormatNumber(gems), size, color ?? Ink, wrap: false);
        return row;
    }

    private static string FormatNumber(int n) => n.ToString("N0", CultureInfo.InvariantCulture);
}
