/*
 * Swaps common materials for a rare one. Refresh calls ShowExchangesForRareMaterials while this
 * tab is selected; it fills the rows and gives each an action that calls Exchange with the row's
 * index. Exchange checks region, space and price again at the time of the click, then pays, adds
 * the rare material and refreshes the popup, so that the rows show the new amounts.
 */
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Camp.Lantern;

// The trades: the player gives two common materials of a region and gets its rare one.
public sealed partial class LanternWorkbenchPopup
{
    public ExchangeRow[] exchangeRows = [];

    internal void Exchange(int row)
    {
        var (region, firstMaterial, secondMaterial, rareMaterial) = LanternRecipes.Exchanges[row];
        if (!HasReachedRegion(region)) return;
        if (Inventory.MatRoom(rareMaterial) <= 0)
        {
            Toast(Loc.Get("popup_bag_full"));
            return;
        }
        var pricePerMaterial = LanternRecipes.ExchangeEach;
        var cost = new Dictionary<string, int> { [firstMaterial] = pricePerMaterial, [secondMaterial] = pricePerMaterial };
        if (!Inventory.CanSpend(cost)) return;
        // Payment and reward go into the same action, so that they are saved together and not as
        // two separate changes.
        UserDataManager.Instance.SaveTogether(() =>
        {
            Inventory.Spend(cost);
            Inventory.AddMat(rareMaterial, 1);
        });
        Toast(GetMaterialName(rareMaterial) + " +1");
        Refresh();
    }

    private void ShowExchangesForRareMaterials()
    {
        var pricePerMaterial = LanternRecipes.ExchangeEach;
        for (var i = 0; i < exchangeRows.Length; i++)
        {
            // The action runs after the loop, when i has already moved on, so it needs its own
            // copy of the index.
            var row = i;
            // Row i is entry i of Exchanges and of RegionNameKeys, so both need the same order and
            // at least as many entries as there are rows.
            var (region, first, second, rare) = LanternRecipes.Exchanges[i];
            var isOpen = HasReachedRegion(region);
            var (haveFirst, haveSecond) = (Inventory.Total(first), Inventory.Total(second));
            // The scarcer material decides: at a price of 5, amounts of 9 and 4 give a minimum of
            // 4, so the trade isn't possible.
            var canTrade = isOpen && Math.Min(haveFirst, haveSecond) >= pricePerMaterial && Inventory.MatRoom(rare) > 0;
            exchangeRows[i].Set(region: Loc.Get(RegionNameKeys[i]),
                PixelUi.MatSprite(first), GetMaterialName(first), haveFirst,
                PixelUi.MatSprite(second), GetMaterialName(second), haveSecond,
                PixelUi.MatSprite(rare), GetMaterialName(rare),
                // NeedsTimeToRead ignores clicks on a button that has just appeared under the pointer, until the player can have read its text.
                need: pricePerMaterial, isOpen, canTrade, [NeedsTimeToRead] () => Exchange(row));
        }
    }
}
