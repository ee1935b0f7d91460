using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Camp.Lantern;

// Two common materials of a region for its rare one.
public sealed partial class LanternWorkbenchPopup
{
    public ExchangeRow[] exchangeRows = [];

    internal void Exchange(int i)
    {
        var (home, a, b, rare) = LanternRecipes.Exchanges[i];
        if (!Reached(home)) return;
        if (Inventory.MatRoom(rare) <= 0)
        {
            Toast(Loc.Get("popup_bag_full"));
            return;
        }
        var cost = new Dictionary<string, int> { [a] = LanternRecipes.ExchangeEach, [b] = LanternRecipes.ExchangeEach };
        if (!Inventory.CanSpend(cost)) return;
        UserDataManager.Instance.SaveTogether(() =>
        {
            Inventory.Spend(cost);
            Inventory.AddMat(rare, 1);
        });
        Toast(NameOf(rare) + " +1");
        Refresh();
    }

    private void ShowExchanges()
    {
        for (var i = 0; i < exchangeRows.Length; i++)
        {
            var row = i;
            var (home, a, b, rare) = LanternRecipes.Exchanges[i];
            var open = Reached(home);
            var (haveA, haveB) = (Inventory.Total(a), Inventory.Total(b));
            var ready = open && Math.Min(haveA, haveB) >= LanternRecipes.ExchangeEach && Inventory.MatRoom(rare) > 0;
            exchangeRows[i].Set(Loc.Get(RegionKeys[i]), PixelUi.MatSprite(a), NameOf(a), haveA, PixelUi.MatSprite(b), NameOf(b), haveB,
                PixelUi.MatSprite(rare), NameOf(rare), LanternRecipes.ExchangeEach, open, ready, [Pays] () => Exchange(row));
        }
    }
}
