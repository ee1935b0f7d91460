/*
 * Builds the heads-up display from fixed sample values, each piece pinned to an edge, a corner or
 * the centre line by its distance from there. Hud makes the backdrop and the pieces that
 * BossScreen shows too, and Build adds those that belong to the field alone, such as the mission,
 * the minimap and the action bubble. The smaller methods each return one piece, mostly without a
 * position, and their caller pins them. Later children cover earlier ones, so backgrounds come
 * first throughout.
 */
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.DevTools.Gallery.Look;

namespace Lampwarren.Game.DevTools.Gallery;

/// <summary>The heads-up display as it was drawn: every piece holds on to its corner.</summary>
[Template("Gallery/Field")]
internal sealed class FieldScreen : ITemplate
{
    /// <summary>
    /// Wood is the outer frame of the potions, the mission and the minimap; an inner area inset by
    /// 4 leaves it visible as a border.
    /// </summary>
    private static readonly Color Wood = Hex("#DE9C50");
    private static readonly Color Bark = Hex("#8A5C40");
    private static readonly Color Paper = Hex("#FFF3DC");
    private static readonly Color Wheat = Hex("#FFE9B8");

    /// <summary>
    /// The share has to fit the text, as 328 / 400 is 0.82, and a lost share of 0 stands for no
    /// recent damage. Positions are worked out by hand against those in Hud: the mission starts at
    /// 185 and is 112 high, so it ends at 297, and the shop button follows 8 lower at 305.
    /// </summary>
    public static SceneObject Build() => Hud("모카  Lv.4", "328 / 400", 0.82f, 0).Of(
        Mission().Pin(Align.UpperLeft, 16, 185, 300, 112),
        Push("hud").Pin(Align.UpperLeft, 16, 305, 84, 84).Of(Picture("btn-shop").Pin(Align.MiddleCentre, 0, 4), Dot(8, 8)),
        Minimap().Pin(Align.UpperRight, 16, 16, 212, 212),
        Row(gap: 4, pad: (8, 0)).Pin(Align.UpperRight, 16, 232, 140, 34).On(Hex("#EAFAF1"), Brown).Of(
            Picture("icon-map-torch", 24), Text(18, Hex("#2F7E50"), "안전한 곳")),
        Layer("Action").Pin(Align.UpperLeft, 315, 462, 120, 120).On("ui-bubble").Of(
            Icon(Find("ui-bubble-tail"), 28, 16).Pin(Align.LowerCentre, 0, -6),
            Picture("btn-forge").Pin(Align.UpperCentre, 0, 12),
            Text(22, Ink, "대장간", Align.MiddleCentre).Pin(Align.UpperCentre, 0, 80, 120, 28)),
        Row(gap: 20, pad: (10, 0)).Pin(Align.LowerCentre, 0, 435, 360, 40).Of(
            Round(Color.Bytes(74, 46, 34, 230), 20).Fill(),
            Picture("btn-pickaxe", 32), Text(20, Cream, "구리 광맥  ·  곡괭이 2단계 이상")));

    /// <summary>What stays during a boss fight too.</summary>
    public static UiRect Hud(string name, string health, float full, float lost) => Layer("Hud").Fill().Of(
        Plain(Hex("#2b2029")).Fill(),
        Glow(600, "#33262f"), Glow(460, "#3c2d34"), Glow(320, "#473639"),
        Picture("ui-portrait", 96).Pin(Align.UpperLeft, 16, 16).Of(Picture("face-hero", 76).Pin(Align.MiddleCentre)),
        Rimmed(22, Cream, name, Hex("#3A262C"), 3, Align.MiddleLeft).Pin(Align.UpperLeft, 120, 16, 184, 24),
        Gauge(184, 24, full, Hex("#6CC24A"), health, lost).Pin(Align.UpperLeft, 120, 44),
        Gauge(184, 20, 0.64f, Hex("#4F9DFF"), "64 / 100").Pin(Align.UpperLeft, 120, 72),
        Purse("HUD_Icon_Goods_Gem", "1,240").Pin(Align.UpperLeft, 120, 100, 108, 36),
        Purse("wing-feather", "12").Pin(Align.UpperLeft, 232, 100, 76, 36),
        Push("hud").Pin(Align.UpperLeft, 316, 16, 72, 72).Of(Picture("btn-options", 48).Pin(Align.MiddleCentre, 0, 3)),
        Station("btn-gear", "장비").Pin(Align.LowerLeft, 16, 242, 92, 92),
        Station("btn-bag", "가방").Pin(Align.LowerLeft, 16, 138, 92, 92).Of(Dot(10, 8)),
        Picture("ui-stick-base", 190).Pin(Align.LowerCentre, 0, 189).Of(Picture("ui-stick-knob", 88).Pin(Align.MiddleCentre)),
        Potion("potion-heal", "3").Pin(Align.LowerRight, 16, 382, 80, 80),
        Potion("potion-mana", "5").Pin(Align.LowerRight, 16, 290, 80, 80),
        Row(gap: 4).Pin(Align.LowerRight, 106, 292, 80, 28).On(Hex("#5A3F3C"), Brown).Of(
            Picture("potion-swift", 32), Text(17, Wheat, "2:41")),
        Dash().Pin(Align.LowerRight, 16, 132));

    /// <summary>
    /// Subtracting half the size puts the centre of each circle 650 below the top: size 600 is
    /// pinned at 350, 460 at 420 and 320 at 490. Hud adds them from large to small, each a little
    /// lighter, and so gets a glow in steps; in the reverse order the largest would hide the
    /// others.
    /// </summary>
    private static Image Glow(float size, string color) =>
        Icon(Find("circle"), size).With(g => g.Color = Hex(color)).Pin(Align.UpperCentre, 0, 650 - size / 2);

    /// <summary>
    /// The spring keeps the icon left and the amount right, whatever width the caller pins.
    /// </summary>
    private static LinearLayout Purse(string icon, string text) => Row(pad: (2, 0, 10, 0)).On(Paper, Brown).Of(
        Picture(icon, 32), Spring(), Text(19, Ink, text));

    /// <summary>
    /// The label is 92 wide like the buttons Hud pins, so it is centred over the full width. Hud
    /// can still add a dot, because further children go on top.
    /// </summary>
    private static Button Station(string icon, string text) => Push("hud").Of(
        Picture(icon).Pin(Align.MiddleCentre, 0, 10),
        Rimmed(19, Color.White, text, Brown).Pin(Align.LowerCentre, 0, 4, 92, 24));

    /// <summary>
    /// The count comes last so that it stays readable over the icon; its margins keep it 10 from
    /// the right and 2 from the bottom.
    /// </summary>
    private static UiRect Potion(string icon, string count) => Layer("Potion").On(Wood, Brown).Of(
        Round(Paper).Fill(4),
        Picture(icon).Pin(Align.MiddleCentre, 0, 2),
        Rimmed(22, Ink, count, Color.White, 3, Align.LowerRight).Fill((0, 0, 10, 2)));

    /// <summary>Fills from below; the disc gives the level its shape.</summary>
    private static Image Dash() => Disc(134, Hex("#E6A858")).Of(
        Disc(130, Brown).Pin(Align.MiddleCentre),
        Disc(126, Bark).Pin(Align.MiddleCentre).And(new Mask()).Of(
            Plain(Hex("#FFB85A")).Pin(Align.LowerCentre, 0, 0, 126, 84),
            Plain(Hex("#FFF0C8")).Pin(Align.LowerCentre, 0, 84, 126, 2)),
        Picture("btn-dash").Pin(Align.MiddleCentre, 0, 6),
        Rimmed(20, Color.White, "돌진", Brown).Pin(Align.LowerCentre, 0, 14, 134, 28));

    /// <summary>
    /// Rings are made by stacking discs, since a disc has no edge of its own: Dash puts 134, 130
    /// and 126 on one centre, which leaves two rings 2 wide.
    /// </summary>
    private static Image Disc(float size, Color color) => Icon(Find("circle"), size).With(d => d.Color = color);

    /// <summary>
    /// The arguments place the dot's centre, measured inwards from the parent's upper right corner.
    /// Half its size of 20 is taken off for the pin, so Dot(8, 8) is pinned at -2, -2 and sticks
    /// out by 2. The inner disc of 16 leaves a rim 2 wide.
    /// </summary>
    private static Image Dot(float right, float top) =>
        Disc(20, Brown).Pin(Align.UpperRight, right - 10, top - 10).Of(Disc(16, Hex("#F0503C")).Pin(Align.MiddleCentre));

    /// <summary>
    /// The header's background is two areas: the round one gives the upper corners their shape, and
    /// the plain one, starting 4 lower, squares off the lower corners where the body begins. The
    /// rows of 32 and 76 make 108, which fits the pinned height of 112 less the border.
    /// </summary>
    private static LinearLayout Mission() => Column().On(Wood, Brown).Of(
        Round(Paper).Fill(4),
        Row(gap: 6, pad: (14, 4, 14, 0)).Height(32).Of(
            Plain(Bark).Fill((4, 8, 4, 0)), Round(Bark).Fill((4, 4, 4, 0)),
            Text(17, Wheat, "1장  모닥불 곁에서"), Spring(), Picture("HUD_Icon_Goods_Gem", 24), Text(17, Color.White, "30")),
        Row(gap: 8, pad: (12, 4, 12, 0)).Height(76).Of(
            Picture("ingot-2-copper-64"),
            Column(gap: 4).Of(
                Text(20, Ink, "구리 주괴 만들기"),
                Row(gap: 4).Of(
                    Picture("wall-ore-tier-2-copper-64", 32), Text(18, Lack, "9/12"), Gap(6),
                    Picture("btn-furnace", 32), Text(18, Hex("#4F8A2E"), "1/1")))));

    /// <summary>
    /// The inner map leaves 7 free at the left, right and bottom of the 212 square that Build pins:
    /// 7 + 198 + 7 across and 28 + 177 + 7 down. Another size there needs new numbers here.
    /// </summary>
    private static UiRect Minimap() => Layer("Minimap").On(Wood, Brown).Of(
        Round(Bark).Fill(4),
        Text(19, Wheat, "야영지", Align.MiddleCentre).Pin(Align.UpperCentre, 0, 4, 200, 26),
        Round(Hex("#2E2636"), 10).Pin(Align.UpperLeft, 7, 28, 198, 177).Of(
            Round(Hex("#F3E3C2")).Pin(Align.MiddleCentre, 0, 0, 64, 60),
            Picture("btn-camp", 32).Pin(Align.UpperLeft, 62, 56)));
}
