using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Controls.Kit;
using static Lampwarren.Game.Screens.Controls.PixelUi;

namespace Lampwarren.Game.Camp.Reveal;

/// <summary>What every reveal stands in: the night around it, three lines of words in the middle, two buttons below.</summary>
public static class RevealFrame
{
    private static readonly Color Night = Hex(0x2A1C22);

    /// <param name="r">The reveal that the frame is for.</param>
    /// <param name="doneKey">The text that says that it's done.</param>
    /// <param name="picture">The show above the words.</param>
    /// <param name="more">What comes in below them.</param>
    /// <param name="confirm">The left button.</param>
    /// <param name="equip">The right one.</param>
    public static T Around<T>(T r, string doneKey, UiNode picture, UiNode more, FlatButton confirm, FlatButton equip) where T : CraftReveal =>
        Layer("Reveal").FillParent().WithChildren(
            r.skipArea = ColorArea(Night).FillParent().MakeButton(),
            picture,
            r.doneGroup = Line(20, Rimmed(52, Hex(0xFFD66E), Bark, width: 6).WithKey(doneKey)),
            r.nameGroup = Line(-48, r.nameText = Text(34, BtnText, align: Align.MiddleCentre)),
            r.statGroup = Line(-102, r.statText = Text(40, Color.White, align: Align.MiddleCentre)),
            more,
            r.actions = Layer("Actions").Pin(Align.MiddleCentre, 0, -440, 520, 88).WithChildren(
                confirm.Pin(Align.LowerLeft, 0, 0, 250, 88),
                equip.Pin(Align.LowerRight, 0, 0, 250, 88)).AddComponent(new FadeGroup()),
            r.flash = ColorArea(Hex(0xFFF6DC)).FillParent()).AddComponent(r).StartHidden();

    private static FadeGroup Line(float y, Label text) =>
        Layer("Line").Pin(Align.MiddleCentre, 0, y, 650, 60).WithChildren(text.FillParent()).AddComponent(new FadeGroup());
}
