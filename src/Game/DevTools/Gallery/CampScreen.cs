/*
 * Builds one popup from fixed sample values, from top to bottom: the level with its progress and
 * bonuses, what the next level brings, what is still needed for it, and a button that is off.
 * Build puts everything together, and the small helpers below it return single cards for it to
 * place.
 */
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.DevTools.Gallery.Look;

namespace Lampwarren.Game.DevTools.Gallery;

/// <summary>The camp-level screen as it was drawn, to compare the toolkit with.</summary>
[Template("Gallery/Camp")]
internal sealed class CampScreen : ITemplate
{
    private static readonly Color Leaf = Hex("#A9D08E");
    private static readonly Color Coral = Hex("#E8A090");

    /// <summary>
    /// The sample numbers are tied together only by hand. The forest, jade (64 of 50) and copper
    /// (120 of 20) are met and iron (5 of 8) isn't, which gives the 3 / 4 and the 3 missing ingots
    /// on the button.
    /// </summary>
    public static SceneObject Build() => Popup("Camp", "Camp", "btn-camp", gap: 16, height: 922,
        Column(gap: 12).Of(
            Row(gap: 16).Height(64).Of(
                Text(44, Ink, "Level 4"), Picture("btn-arrow", 32), Text(44, Good, "5"),
                Spring(),
                Gauge(212, 24, 4 / 13f, Hex("#F0A03C"), "4 / 13")),
            Row(gap: 12, stretch: true).Height(64).Of(
                Bonus("icon-tab-attack", "Attack", "+5%"),
                Bonus("btn-furnace", "Furnace", "Lv. 1"))),
        Column(gap: 4, pad: (12, 8, 12, 16)).On("ui-card-met").Of(
            Row(gap: 8, pad: (6, 0)).Height(36).Of(Picture("icon-shop-sprout", 32), Text(23, Hex("#3F7A34"), "New at level 5")),
            News("btn-heart", "Health", "Stays with you everywhere").Of(
                Row(gap: 12).Of(Text(22, Hex("#A88D78"), "0%"), Picture("btn-arrow", 24), Text(27, Good, "+5%"))),
            News("potion-heal", "Potion seller", "Moves in beside the fire").Of(
                Row(align: Align.MiddleCentre).Size(76, 34).On(Good, Hex("#2E6127")).Of(Text(20, Cream, "NEW")))),
        Column(gap: 12, pad: (0, 0, 0, 12)).Of(
            Column(gap: 4).Of(
                Row().Height(32).Of(Text(23, Muted, "To get there"), Spring(), Text(23, Lack, "3 / 4")),
                Row(gap: 14, pad: (14, 0, 16, 0)).Height(84).On(Card, Leaf).Of(
                    Picture("btn-map"), Text(25, Ink, "Reach the moss forest"), Spring(), Picture("btn-check", 48))),
            Row(gap: 12, stretch: true).Height(148).Of(
                Material("wall-ore-tier-4-jade-64", "Jade", 64, 50),
                Material("wall-ore-tier-2-copper-64", "Copper", 120, 20),
                Material("ingot-3-iron-64", "Iron ingot", 5, 8))),
        Push("off").Height(92).Of(Text(28, Off, "3 more iron ingots needed", Align.MiddleCentre).Fill((0, 0, 0, 6))));

    /// <summary>
    /// Even gives the cards of a row equal widths; the spring takes the room left inside, so the
    /// value sits at the right edge.
    /// </summary>
    private static LinearLayout Bonus(string icon, string name, string value) =>
        Row(gap: 10, pad: (10, 0, 18, 0)).Even().On("ui-card").Of(
            Picture(icon, 48), Text(23, Muted, name, bold: false), Spring(), Text(25, Ink, value));

    /// <summary>
    /// Build adds one more child to the returned row. The text column grows, which pushes that
    /// child to the right edge.
    /// </summary>
    private static LinearLayout News(string icon, string name, string about) =>
        Row(gap: 18, pad: (18, 0)).Height(72).On(Card, Hex("#CFE8C2")).Of(
            Picture(icon, 48),
            Column().Grow().Of(Text(24, Ink, name), Text(19, Muted, about, bold: false)));

    /// <summary>
    /// Having exactly enough counts as met. Edge and number are coloured by two separate
    /// comparisons that must stay alike: 64 of 50 gives Leaf and green, 5 of 8 gives Coral and red.
    /// </summary>
    private static LinearLayout Material(string icon, string name, int have, int need) =>
        Column(gap: 4, pad: (8, 14, 8, 0)).Even().On(Card, have >= need ? Leaf : Coral).Of(
            Picture(icon),
            Text(20, Muted, name, Align.MiddleCentre),
            Text(24, Ink, $"<color={(have >= need ? "#4F8A2E" : "#D0452E")}>{have}</color> / {need}", Align.MiddleCentre));
}
