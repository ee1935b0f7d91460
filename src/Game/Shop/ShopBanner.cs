using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Shop;

public sealed class ShopBanner : UiElement
{
    private static readonly Color ForSaleFill = Color.White.Fade(0.25f), OwnedFill = Color.FromBytes(234, 255, 217),
        OwnedTextColor = Color.FromBytes(47, 122, 62);

    public string id = "";

    /// <summary>The note above the pack's name, for example "Owned".</summary>
    public Label limText = null!;
    public Image limBg = null!;
    public FlatButton buyButton = null!;

    /// <summary>The price that is shown until the store sends its own, and the former price. Both are in won.</summary>
    public string priceText = "", wasText = "";

    /// <summary>Localisation key of the note "Yours forever" or "One per player".</summary>
    public string forSaleTextKey = "";

    public Label? offText;
    public int off; // In percent

    public Button[] gearCards = [];
    public int[] gearIdx = [];
    public Image[] gearArts = [];

    public ForgeWeaponPreviewFx? swordFx;
    public int swordIdx;

    /// <summary>Sets what happens when the player taps a piece of gear.</summary>
    /// <param name="tap">Called with the gear's row in the table, its sprite and the tapped card.</param>
    public void SetGearTap(Action<int, Sprite?, UiRect> tap)
    {
        for (var i = 0; i < gearCards.Length; i++)
        {
            var (card, idx, art) = (gearCards[i], gearIdx[i], gearArts[i]);
            card.Clicked += () => tap(idx, art.Sprite, card);
        }
    }

    public void Set(bool isOwned, Action buy)
    {
        if (offText != null) offText.Text = Loc.Get("ui_shop_off", off);

        // The note says "Owned", "Yours forever", "One per player" or "Not available in this version".
        var availableKey = IapService.HasPaymentService ? forSaleTextKey : IapService.NotForSaleKey;
        var availableFill = IapService.HasPaymentService ? ForSaleFill : Kit.TextRimColor;
        limText.Text = Loc.Get(isOwned ? "common_owned" : availableKey);
        limText.Color = isOwned ? OwnedTextColor : Color.White;
        limBg.Color = isOwned ? OwnedFill : availableFill;

        // The former price is in won, so it is only shown beside a price in won.
        var price = IapService.Price(id) ?? priceText;
        buyButton.Set(isOwned ? Loc.Get("shopui_sold") : price, buy, !isOwned);
        buyButton.SetSub(!isOwned && IapService.ShowsWon(id) ? wasText : null);
    }

    protected override void OnEnabled()
    {
        if (swordIdx > 0) swordFx?.SetKind(GearDB.Get(swordIdx)?.aura);
    }
}
