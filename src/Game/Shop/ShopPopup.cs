using Lampwarren.Engine.Diagnostics;
using Lampwarren.Game.Core.Popups;

namespace Lampwarren.Game.Shop;

/// <summary>The shop.</summary>
public sealed partial class ShopPopup : PixelPopup
{
    private static readonly StaticReset Resets = new(static () => (NextTab, NextGems) = (0, false));

    /// <summary>Where it opens next; read and cleared when it does.</summary>
    public static int NextTab { get; set; }

    /// <summary>Opens next at the gems.</summary>
    public static bool NextGems { get; set; }

    public void ShowTab(int tab, bool gems)
    {
    }

    public override void Refresh()
    {
    }
}
