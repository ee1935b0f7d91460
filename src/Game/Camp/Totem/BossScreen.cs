using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Bosses.Bodies;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Controls.Kit;
using static Lampwarren.Game.Screens.Controls.PixelUi;

namespace Lampwarren.Game.Camp.Totem;

[Template("Popup/BossPopup")]
public sealed class BossScreen : ITemplate
{
    private const float Small = 84, Large = 112, TileHeight = 158;

    private static readonly Color Plum = Hex(0x3D2B3A, 235), Cream = Hex(0xFFF1DC), Orange = Hex(0xF08A3C);

    public static SceneObject Build()
    {
        var p = new BossPopup { rewardTemplate = Tile, icons = [Boss(Small), Boss(Small), Boss(Large), Boss(Small), Boss(Small)] };
        return Sheet(p, Title("btn-boss", "ui_boss_title"), gap: 12,
            (p.theatre = BossTheatre.Build()).WithChildren(
                p.areaTag = Tag("btn-pin", p.areaText = Text(21, Cream)).Object,
                p.lockMsg = Tag("btn-lock", p.lockText = Text(21, Cream)).Object,
                p.leftArrow = IconPush("tan", "btn-arrow").Pin(Align.MiddleLeft, -16, 0, 64, 72)
                    .Configure(static a => a.Object.FindAtAnyDepth("Icon")!.Rotation = 180),
                p.rightArrow = IconPush("tan", "btn-arrow").Pin(Align.MiddleRight, -16, 0, 64, 72)),
            Row(gap: 14, align: Align.MiddleCentre).Height(106).WithChildren(p.icons),
            p.nameText = Text(37, Ink, align: Align.MiddleCentre),
            Row(gap: 10, align: Align.MiddleCentre).Height(40).WithChildren(p.normalPill = Pill(), p.hardPill = Pill()),
            Tabs(p.normalTab = Tab(), (p.hardTab = Tab()).WithChildren(p.hardLock = Picture("btn-lock", 32).Pin(Align.MiddleRight, 28, 2).Object)),
            p.rewardRow = Row(gap: 9).Height(TileHeight),
            Layer("Go").Height(92).WithChildren(
                p.goButton = Push("green", "Explore_icon_Battle").FillParent().Configure(static b => b.label!.WithKey("ui_boss_go")),
                p.goHardButton = Push("red", "Explore_icon_Battle").FillParent().Configure(static b => b.label!.WithKey("ui_boss_go_hard")),
                p.offButton = Push("tan", size: 25).FillParent()));
    }

    /// <summary>Lies on the stage's edge.</summary>
    private static LinearLayout Tag(string icon, Label text) =>
        Row(gap: 10, pad: (14, 0, 18, 0)).Height(36).FitContent(height: false).Pin(Align.LowerCentre, 0, 12).WithComponent(new Image
        {
            Sprite = Find("round16"), Mode = ImageMode.Sliced, Color = Plum,
        }).WithChildren(Picture(icon, 32), text);

    private static BossIcon Boss(float size)
    {
        var i = new BossIcon { ringColor = Hex(0xEAD8C6), openFill = Hex(0xC9B29C), shutFill = Hex(0xECD8C4) };
        var disc = Find("circle");
        return Layer("Boss").Size(size, size).MakeTappable().WithChildren(
            i.body = Layer("Body").FillParent().WithChildren(
                i.ring = Icon(disc, size).Pin(Align.MiddleCentre),
                Icon(disc, size).Configure(c => c.Color = size > Small ? Orange : Color.Clear).Pin(Align.MiddleCentre),
                (i.fill = Icon(disc, size - 10).WithComponent(new Mask()).Pin(Align.MiddleCentre)).WithChildren(i.face = Icon(null, size - 10).Pin(Align.MiddleCentre)),
                i.mark = Picture("btn-lock", size > Small ? 64 : 48).Pin(Align.MiddleCentre, 0, 2).Object,
                i.okDot = Picture("btn-check", 32).Pin(Align.LowerRight, -4, -2).Object).Object).WithComponent(new PressScale()).AddComponent(i);
    }

    private static BossPill Pill()
    {
        var p = new BossPill { edge = new Image { Sprite = Find("round16"), Mode = ImageMode.Sliced } };
        return Row(gap: 8, pad: (18, 0), align: Align.MiddleCentre).Height(40).FitContent(height: false).WithComponent(p.edge).WithChildren(
            p.fill = Round(Color.White, 14).FillParent(2),
            p.lockIcon = Picture("btn-lock", 24).Object,
            p.label = Text(21, Ink)).AddComponent(p);
    }

    private static RewardTile Tile()
    {
        var t = new RewardTile { plainFill = FlatPopupStyle.Card, tokenFill = Hex(0xFFF0CC), plainValue = Ink, sureValue = Good };
        return Layer("Reward").Size(110, TileHeight).WithChildren(
            Round(FlatPopupStyle.Line).FillParent(),
            t.fill = Round(Color.White, 14).FillParent(2),
            t.icon = Icon(null, 64).Pin(Align.UpperCentre, 0, 14),
            t.valueText = Text(23, Ink, align: Align.MiddleCentre).Pin(Align.UpperCentre, 0, 80, 106, 28),
            t.nameText = Text(17, FlatPopupStyle.Muted, align: Align.UpperCentre, wrap: true, bold: false).Pin(Align.UpperCentre, 0, 108, 104, 46),
            t.ribbon = Layer("Ribbon").Pin(Align.UpperCentre, 0, -10, 100, 26).WithChildren(
                Round(Hex(0xE0604A), 10).FillParent(),
                t.ribbonText = Text(18, BtnText, align: Align.MiddleCentre).FillParent()).Object).AddComponent(t);
    }
}
