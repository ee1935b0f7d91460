/*
 * Builds the potion seller's popup and connects its controls to a PotionPopup. Build lays out the
 * sheet with an empty column, then adds the awning and the gem counter to its panel. The column is
 * filled later, when PotionPopup.Refresh has rows made with BuildPotionRow.
 */
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Controls.Kit;
using static Lampwarren.Game.Screens.Controls.PixelUi;

namespace Lampwarren.Game.Camp.Potions;

[Template("Popup/PotionPopup")]
public sealed class PotionScreen : ITemplate
{
    private static readonly Color CountBackground = Hex(0x4A2E22);

    public static SceneObject Build()
    {
        var popup = new PotionPopup { rowTemplate = BuildPotionRow };
        // The fields of popup are assigned within these arguments. closeButton must be set once
        // this call returns, because the search for the panel starts from it.
        var sheet = PopupSheet(popup, Title("potion-heal", "ui_potion_title"), gap: 14,
            NpcBox.Build(popup.npc = new NpcBox(), Hex(0xC9E2B4)),
            popup.rows = Column(gap: 10));
        // The panel is the parent of the close button. Pin the stall's awning and the number of gems to its upper edge.
        var panel = popup.closeButton!.Object.Parent!.Require<UiRect>();
        var awning = Icon(FindSprite("stall-awning"), 702, 76).Pin(Align.UpperCentre, 0, -60).CatchTaps();
        // The height is fixed and only the width follows the content, so a longer number widens
        // the counter.
        var gemCounter = Row(gap: 6, pad: new Insets(Left: 10, Top: 0, Right: 14, Bottom: 0)).Height(44).FitContent(height: false)
            .Pin(Align.UpperRight, 116, 24).WithBackground(Color.White, FlatPopupStyle.Line)
            .WithChildren(AtlasIcon("HUD_Icon_Goods_Gem", 32), popup.gemText = Text(22, Ink));
        panel.WithChildren(awning, gemCounter);
        return sheet;
    }

    private static PotionRow BuildPotionRow()
    {
        // Created before its controls, so that the expression below can store them in it. It is
        // attached last, when its fields are set; Bind supplies the icon's sprite.
        var row = new PotionRow();
        return Row(gap: 14, pad: (14, 0)).Height(116).WithBackground("ui-card").WithChildren(
            Layer("Bottle").Size(84, 84).WithChildren(
                RoundedArea(Hex(0xF3E8DC), 12).FillParent(), row.icon = Icon(null, 64).Pin(Align.MiddleCentre, 0, 2),
                RoundedArea(CountBackground, 12).Pin(Align.LowerRight, -6, -6, 38, 28).WithChildren(
                    row.countText = Text(19, Color.White, align: Align.MiddleCentre).FillParent())),
            Column(gap: 2).Grow().WithChildren(row.nameText = Text(25, Ink), row.descText = Text(20, FlatPopupStyle.Muted, wrap: true, bold: false)),
            row.buy = TextButton(size: 25).Size(132, 72)).AddComponent(row);
    }
}
