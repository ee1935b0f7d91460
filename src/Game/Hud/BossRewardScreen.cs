using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Bosses.Bodies;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Controls.Kit;

namespace Lampwarren.Game.Hud;

[Template("Popup/BossRewardPopup")]
public sealed class BossRewardScreen : ITemplate
{
    public const float ItemGap = 10;

    private const float ButtonHeight = 100;

    public static SceneObject Build()
    {
        var popup = new BossRewardPopup();
        var screen = PopupSheet(popup, title: Layer().Height(10), gap: 18,
            popup.beatenBossOnStage = BossTheatre.Build(hasSparkles: true),
            popup.chestImage = Icon(null, 192),
            popup.nameText = Text(32, PixelUi.Ink, align: Align.MiddleCentre),
            popup.chips = Row(gap: ItemGap, align: Align.MiddleCentre),
            // The reward can be taken as it is, or doubled for an ad or for gems.
            Row(gap: 12, align: Align.MiddleCentre).Height(ButtonHeight).WithChildren(
                popup.takeButton = TextButton("tan").Size(250, ButtonHeight),
                popup.adButton = TextButton("green", "btn-ad").Size(324, ButtonHeight),
                popup.gemButton = TextButton("gold").Size(324, ButtonHeight)),
            // The ribbon with the word "victory" is on the upper edge of the panel.
            popup.win = SlicedImage(FindSprite("ui-banner-gold")).Pin(Align.UpperCentre, 0, -22, 618, 88).WithChildren(
                OutlinedText(38, Color.White, TextRimColor).WithKey("hud_boss_victory").FillParent((74, 0, 74, 20))).Area);
        // The player may still be fighting when the screen opens. So ignore early taps, which could take the reward undoubled or decline a chest.
        screen.Get<UiRect>()!.WithChildren(EarlyTapBlocker.Create());
        return screen;
    }
}
