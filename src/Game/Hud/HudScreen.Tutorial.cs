using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Hud.Tutorial;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Controls.Kit;

namespace Lampwarren.Game.Hud;

// The tutorial's overlay above the HUD: dimmed areas, pointers and a speech bubble.
internal static partial class HudScreen
{
    private static readonly Color DimmedAreaColor = PixelUi.Hex(0x120B12, 176);

    public static UiRect BuildTutorial()
    {
        // Bubbles avoid the upper 450 design pixels of the screen, so that they don't cover the paw that points at the mission panel.
        var view = new TutorialView { topSafe = 450 };
        return view.root = Layer("Tutorial").FillParent().WithChildren(
            // The four dimmed areas and the ring surround what the tutorial explains. The paw points at a control, and the arrow at a spot in the field.
            view.dimTop = BuildDimmedArea(), view.dimBottom = BuildDimmedArea(), view.dimLeft = BuildDimmedArea(), view.dimRight = BuildDimmedArea(),
            view.ring = SlicedImage(FindSprite("tut-ring")).Pin(Align.MiddleCentre),
            view.arrow = BuildCenteredIcon("tut-arrow"),
            view.finger = BuildCenteredIcon("tut-paw"),
            // A tap anywhere on the screen continues the text.
            view.tap = ColorArea(Color.Clear).FillParent().MakeButton(),
            view.bubble = BuildBubble(view),
            // This cover ignores the first taps on a text, so that the player doesn't skip it by accident.
            view.earlyTapBlocker = EarlyTapBlocker.Create(tapOnlyContinuesText: true).StartHidden())
            .WithComponent(view.fade = new FadeGroup()).WithComponent(view);
    }

    private static UiRect BuildBubble(TutorialView view) =>
        Layer("Bubble").Pin(Align.MiddleCentre, 0, 0, 600, 186).Configure(static b => b.Pivot = new(0.5f, 0)).WithChildren(
            Layer("Paper").FillParent((0, 18, 0, 0)).WithBackground("ui-bubble"),
            view.faceFrame = RoundedArea(Color.White, 14).Pin(Align.LowerLeft, 16, 18, 136, 136).WithChildren(
                RoundedArea(PixelUi.Hex(0xFFF1D6), 10).FillParent(6),
                Layer("Cut").FillParent(6).WithComponent(new ClipArea()).WithChildren(
                    view.face = Icon(null, 132).Pin(Align.LowerCentre, 0, -4),
                    view.faceRaw = TextureArea().Pin(Align.LowerCentre, 0, -4, 132, 132))),
            view.body = Text(24, PixelUi.Ink, align: Align.MiddleLeft, wrap: true).FillParent((170, 40, 26, 20)),
            view.next = Icon(FindSprite("tut-next"), 26).Pin(Align.LowerRight, 18, 20),
            view.whoBg = SlicedImage(FindSprite("tut-plate")).Pin(Align.UpperLeft, 150, 0, 230, 40).WithChildren(
                view.who = OutlinedText(23, Color.White, TextRimColor, width: 4).FillParent((8, 0, 8, 4))));

    /// <summary>One side of the dimmed area. It catches taps, so that nothing in it can be tapped.</summary>
    private static Image BuildDimmedArea() => ColorArea(DimmedAreaColor).Pin(Align.MiddleCentre).MakeTappable();

    /// <summary>Builds an icon as large as its sprite. The icon's position is that of its centre.</summary>
    private static UiRect BuildCenteredIcon(string name) => BuildIconAtOwnSize(name).Pin(Align.MiddleCentre);
}
