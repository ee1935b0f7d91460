using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Controls.Kit;
using static Lampwarren.Game.Screens.Controls.PixelUi;

namespace Lampwarren.Game.Camp.Reveal;

/// <summary>Builds the layout that all reveals share: a dark background, three lines of text in the middle, and two buttons at the bottom.</summary>
public static class RevealFrame
{
    private static readonly Color BackgroundColor = Hex(0x2A1C22);

    /// <param name="titleKey">Localisation key of the first line.</param>
    /// <param name="animation">Content above the texts.</param>
    /// <param name="details">Content between the texts and the buttons.</param>
    public static T Build<T>(T reveal, string titleKey, UiNode animation, UiNode details, FlatButton confirm, FlatButton equip)
        where T : CraftReveal =>
        Layer("Reveal").FillParent().WithChildren(
            reveal.skipArea = ColorArea(BackgroundColor).FillParent().MakeButton(),
            animation,
            reveal.titleGroup = BuildTextLine(20, OutlinedText(52, Hex(0xFFD66E), TextRimColor, width: 6).WithKey(titleKey)),
            reveal.nameGroup = BuildTextLine(-48, reveal.nameText = Text(34, BtnText, align: Align.MiddleCentre)),
            reveal.statGroup = BuildTextLine(-102, reveal.statText = Text(40, Color.White, align: Align.MiddleCentre)),
            details,
            reveal.actions = Layer("Actions").Pin(Align.MiddleCentre, 0, -440, 520, 88).WithChildren(
                confirm.Pin(Align.LowerLeft, 0, 0, 250, 88),
                equip.Pin(Align.LowerRight, 0, 0, 250, 88)).AddComponent(new FadeGroup()),
            reveal.flash = ColorArea(Hex(0xFFF6DC)).FillParent()).AddComponent(reveal).StartHidden();

    private static FadeGroup BuildTextLine(float y, Label text) =>
        Layer("Line").Pin(Align.MiddleCentre, 0, y, 650, 60).WithChildren(text.FillParent()).AddComponent(new FadeGroup());
}
