using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Shop;

/// <summary>The way into the shop from everywhere in the game.</summary>
public static class ShopDoor
{
    extension(GamePopup)
    {
        /// <summary>Opens the shop at a tab, or turns the open one to it.</summary>
        /// <param name="gems">Scrolls to the gems of the second tab.</param>
        public static void OpenShop(int tab = 0, bool gems = false)
        {
            if (PopupManager.Instance.Find<ShopPopup>() is { } shop)
            {
                shop.ShowTab(tab, gems);
                return;
            }
            (ShopPopup.NextTab, ShopPopup.NextGems) = (tab, gems);
            PopupManager.Instance.OpenPopup<ShopPopup>();
        }
    }
}
