/*
 * Sells potions for gems and lets the seller comment on it. Refresh redraws the seller's line, the
 * gem count and one row for each potion; a click on a row leads to Buy, which ends in another
 * Refresh. PotionScreen.Build fills the public fields, and Refresh reads them unchecked.
 */
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Training;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Camp.Potions;

/// <summary>Screen of the potion seller.</summary>
public sealed class PotionPopup : PixelPopup
{
    private const string DefaultSellerLineKey = "potion_line_default";

    private static readonly string[] ThanksKeys = ["potion_thanks_0", "potion_thanks_1", "potion_thanks_2"];

    public NpcBox npc = null!;
    public Label gemText = null!;
    public LinearLayout rows = null!;
    public Func<PotionRow> rowTemplate = null!;

    private string sellerLineKey = DefaultSellerLineKey;

    public override void OnOpen()
    {
        sellerLineKey = DefaultSellerLineKey;
        base.OnOpen();
    }

    public override void Refresh()
    {
        npc.Set("potion", Loc.Get(sellerLineKey));
        var gems = Data.Currency.Gems;
        gemText.Text = gems.ToString("N0");
        var potionRows = PixelUi.EnsureCells(rows, rowTemplate, TrainBalance.Potions.Length);
        for (var i = 0; i < potionRows.Count; i++)
        {
            // Declared inside the loop, so that each row's click handler keeps its own potion.
            var potion = TrainBalance.Potions[i];
            // NeedsTimeToRead ignores clicks on a button that has just appeared under the pointer, until the player can have read its text.
            potionRows[i].Bind(potion, gems, onBuy: [NeedsTimeToRead] () => Buy(potion));
        }
    }

    private void Buy(TrainBalance.Potion potion)
    {
        // Comparing the counts shows whether the purchase worked, as Buy returns only a message.
        // From 2 to 3 the seller gives thanks; from 2 to 2 the line stays.
        var oldCount = TrainBalance.PotCount(potion.Id);
        if (TrainBalance.Buy(potion.Id) is { } message) Toast(message);
        if (TrainBalance.PotCount(potion.Id) > oldCount) sellerLineKey = ThanksKeys[Rand.Visuals.NextInt(0, ThanksKeys.Length)];
        Refresh();
    }
}
