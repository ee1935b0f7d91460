/*
 * Builds the layout of the boss totem's popup and stores the controls it creates in the fields of
 * a BossPopup. Build makes the popup object first, then nests the sheet around it, with private
 * builders for the tags, icons, pills and reward tiles. The layout fixes sizes, places and some
 * texts, while BossPopup.Refresh later sets what depends on the chosen boss and difficulty.
 * BuildRewardTile is handed over as a function, so the popup can create tiles to match its
 * rewards.
 */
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
    /// <summary>
    /// BuildBossIcon recognises the middle icon by a size above SmallIconSizePx, so the large size
    /// must stay the greater one.
    /// </summary>
    private const float SmallIconSizePx = 84, LargeIconSizePx = 112, RewardTileHeightPx = 158;

    private static readonly Color Plum = Hex(0x3D2B3A, 235), Cream = Hex(0xFFF1DC), Orange = Hex(0xF08A3C);

    /// <summary>
    /// BossPopup declares its controls with null!, so the compiler doesn't warn if an assignment is
    /// missing here. The popup would then fail when it first uses that control.
    /// </summary>
    public static SceneObject Build()
    {
        // The large icon must stay in the middle of an odd number of icons, because ShowIcons puts
        // the chosen boss at icons.Length / 2, here 5 / 2 = 2. With chosenIndex 0, slots 0 and 1
        // get the indices -2 and -1 and become blank.
        var popup = new BossPopup
        {
            rewardTemplate = BuildRewardTile,
            icons =
            [
                BuildBossIcon(SmallIconSizePx), BuildBossIcon(SmallIconSizePx), BuildBossIcon(LargeIconSizePx),
                BuildBossIcon(SmallIconSizePx), BuildBossIcon(SmallIconSizePx),
            ],
        };
        // The two fight buttons get their texts here by key, as BossPopup.OnCreated passes null
        // for them. The offButton has no key, because ShowButtons sets its text along with the
        // reason.
        return PopupSheet(popup, Title("btn-boss", "ui_boss_title"), gap: 12,
            (popup.chosenBossPreview = BossTheatre.Build()).WithChildren(
                popup.areaTag = BuildBossLairTag("btn-pin", popup.areaText = Text(21, Cream)).Object,
                popup.lockMsg = BuildBossLairTag("btn-lock", popup.lockText = Text(21, Cream)).Object,
                popup.leftArrow = IconButton("tan", "btn-arrow").Pin(Align.MiddleLeft, -16, 0, 64, 72)
                    .Configure(static a => a.Object.FindAtAnyDepth("Icon")!.RotationDegrees = 180),
                popup.rightArrow = IconButton("tan", "btn-arrow").Pin(Align.MiddleRight, -16, 0, 64, 72)),
            Row(gap: 14, align: Align.MiddleCentre).Height(106).WithChildren(popup.icons),
            popup.nameText = Text(37, Ink, align: Align.MiddleCentre),
            // These labels say whether the player has beaten the boss on normal and on hard. The tabs below them choose the difficulty.
            Row(gap: 10, align: Align.MiddleCentre).Height(40).WithChildren(popup.normalPill = BuildDifficultyPill(), popup.hardPill = BuildDifficultyPill()),
            Tabs(
                popup.normalTab = Tab(),
                (popup.hardTab = Tab()).WithChildren(popup.hardLock = AtlasIcon("btn-lock", 32).Pin(Align.MiddleRight, 28, 2).Object)),
            popup.rewardRow = Row(gap: 9).Height(RewardTileHeightPx),
            // Only one of these buttons is visible. The last one says why the boss can't be fought.
            Layer("Go").Height(92).WithChildren(
                popup.goButton = TextButton("green", "Explore_icon_Battle").FillParent().Configure(static b => b.label!.WithKey("ui_boss_go")),
                popup.goHardButton = TextButton("red", "Explore_icon_Battle").FillParent().Configure(static b => b.label!.WithKey("ui_boss_go_hard")),
                popup.offButton = TextButton("tan", size: 25).FillParent()));
    }

    /// <summary>
    /// Both tags have the same place at the bottom of the preview. They don't collide, because
    /// Refresh activates lockMsg only for a locked boss and areaTag only for an unlocked one.
    /// </summary>
    private static LinearLayout BuildBossLairTag(string icon, Label text) =>
        Row(gap: 10, pad: (14, 0, 18, 0)).Height(36).FitContent(height: false).Pin(Align.LowerCentre, 0, 12).WithComponent(new Image
        {
            Sprite = FindSprite("round16"), Mode = ImageMode.Sliced, Color = Plum,
        }).WithChildren(AtlasIcon(icon, 32), text);

    private static BossIcon BuildBossIcon(float size)
    {
        // The large icon in the middle shows the chosen boss. It has an orange rim.
        var isLarge = size > SmallIconSizePx;
        // A locked boss has a lock (mark) and a paler background (shutFill). A beaten boss has a check mark (okDot).
        var icon = new BossIcon { ringColor = Hex(0xEAD8C6), openFill = Hex(0xC9B29C), shutFill = Hex(0xECD8C4) };
        var disc = FindSprite("circle");
        // The fill is 10 smaller than the discs behind it, which leaves a rim of 5 on each side.
        // Its mask cuts the face to a circle, while the lock and check mark sit beside it in the
        // tree and aren't cut. SetBlank hides only the body, so an empty slot keeps its width and
        // the chosen boss stays in the middle.
        return Layer("Boss").Size(size, size).MakeTappable().WithChildren(
            icon.body = Layer("Body").FillParent().WithChildren(
                icon.ring = Icon(disc, size).Pin(Align.MiddleCentre),
                Icon(disc, size).Configure(c => c.Color = isLarge ? Orange : Color.Clear).Pin(Align.MiddleCentre),
                (icon.fill = Icon(disc, size - 10).WithComponent(new Mask()).Pin(Align.MiddleCentre)).WithChildren(
                    icon.face = Icon(null, size - 10).Pin(Align.MiddleCentre)),
                icon.mark = AtlasIcon("btn-lock", isLarge ? 64 : 48).Pin(Align.MiddleCentre, 0, 2).Object,
                icon.okDot = AtlasIcon("btn-check", 32).Pin(Align.LowerRight, -4, -2).Object).Object).WithComponent(new PressScale()).AddComponent(icon);
    }

    private static BossPill BuildDifficultyPill()
    {
        // The edge is an image on the row itself, and the fill covers it except for a border of 2.
        // BossPill.Set replaces the colours of both and of the label.
        var pill = new BossPill { edge = new Image { Sprite = FindSprite("round16"), Mode = ImageMode.Sliced } };
        return Row(gap: 8, pad: (18, 0), align: Align.MiddleCentre).Height(40).FitContent(height: false).WithComponent(pill.edge).WithChildren(
            pill.fill = RoundedArea(Color.White, 14).FillParent(2),
            pill.lockIcon = AtlasIcon("btn-lock", 24).Object,
            pill.label = Text(21, Ink)).AddComponent(pill);
    }

    private static RewardTile BuildRewardTile()
    {
        // Boss tokens have another background (tokenFill). The value of a reward that is certain is green (sureValue).
        var tile = new RewardTile { plainFill = FlatPopupStyle.Card, tokenFill = Hex(0xFFF0CC), plainValue = Ink, sureValue = Good };
        // Offsets count down from the top edge: the icon takes 14 to 78, the value 80 to 108 and
        // the name 108 to 154, within the height of 158. The ribbon starts at -10, so it sticks
        // out above the tile.
        return Layer("Reward").Size(110, RewardTileHeightPx).WithChildren(
            RoundedArea(FlatPopupStyle.Line).FillParent(),
            tile.fill = RoundedArea(Color.White, 14).FillParent(2),
            tile.icon = Icon(null, 64).Pin(Align.UpperCentre, 0, 14),
            tile.valueText = Text(23, Ink, align: Align.MiddleCentre).Pin(Align.UpperCentre, 0, 80, 106, 28),
            tile.nameText = Text(17, FlatPopupStyle.Muted, align: Align.UpperCentre, wrap: true, bold: false).Pin(Align.UpperCentre, 0, 108, 104, 46),
            tile.ribbon = Layer("Ribbon").Pin(Align.UpperCentre, 0, -10, 100, 26).WithChildren(
                RoundedArea(Hex(0xE0604A), 10).FillParent(),
                tile.ribbonText = Text(18, BtnText, align: Align.MiddleCentre).FillParent()).Object).AddComponent(tile);
    }
}
