using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Shop;

/// <summary>Opens the shop from everywhere in the game.</summary>
public static class ShopDoor
{
    extension(GamePopup)
    {
        /// <summary>Opens the shop at a tab. If the shop is already open, switches to the tab.</summary>
        /// <param name="tab">0 for the packs, 1 for gifts, gems and feathers.</param>
        /// <param name="shouldScrollToGems">Whether to scroll to the gems of the second tab.</param>
        public static void OpenShop(int tab = 0, bool shouldScrollToGems = false)
        {
            if (PopupManager.Instance.FindOpen<ShopPopup>() is { } shop)
            {
                shop.ShowTab(tab, shouldScrollToGems);
                return;
            }
            (ShopPopup.NextTab, ShopPopup.NextGems) = (tab, shouldScrollToGems);
            PopupManager.Instance.OpenPopup<ShopPopup>();
        }
    }
}
