using Lampwarren.Engine.Diagnostics;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Shop;

/// <summary>The shop.</summary>
public sealed partial class ShopPopup : PixelPopup
{
    private static readonly StaticReset Resets = new(static () => (NextTab, NextGems) = (0, false));

    /// <summary>Where it opens next; read and cleared when it does.</summary>
    public static int NextTab { get; set; }

    /// <summary>Opens next at the gems.</summary>
    public static bool NextGems { get; set; }

    /// <summary>Opens it at a tab, or turns the open one to it.</summary>
    public static void Open(int tab = 0, bool gems = false)
    {
        (NextTab, NextGems) = (tab, gems);
        if (PopupManager.Instance.Find<ShopPopup>() is { } shop) shop.ShowTab(tab, gems);
        else PopupManager.Instance.OpenPopup<ShopPopup>();
    }

    public void ShowTab(int tab, bool gems)
    {
    }

    public override void Refresh()
    {
    }
}
