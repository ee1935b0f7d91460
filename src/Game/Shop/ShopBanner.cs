using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Shop;

/// <summary>A pack in the shop: how it looks, on sale or owned.</summary>
public sealed class ShopBanner : UiElement
{
    private static readonly Color LimOff = Color.White.Fade(0.25f), LimOn = Color.FromBytes(234, 255, 217), InkOn = Color.FromBytes(47, 122, 62);

    /// <summary>The product.</summary>
    public string id = "";

    public Label limText = null!;
    public Image limBg = null!;
    public FlatButton buyButton = null!;

    /// <summary>Shown while the store has no price of its own; and the former price, in won.</summary>
    public string priceText = "", wasText = "";

    /// <summary>How long it is kept, as a text's key.</summary>
    public string tagKey = "";

    public Label? offText;
    /// <summary>Percent.</summary>
    public int off;

    public Button[] gearCards = [];
    public int[] gearIdx = [];
    public Image[] gearArts = [];

    public ForgeWeaponPreviewFx? swordFx;
    public int swordIdx;

    /// <param name="tap">Gets the gear's row, its picture and the card.</param>
    public void SetGearTap(Action<int, Sprite?, UiRect> tap)
    {
        for (var i = 0; i < gearCards.Length; i++)
        {
            var (card, idx, art) = (gearCards[i], gearIdx[i], gearArts[i]);
            card.Clicked += () => tap(idx, art.Sprite, card);
        }
    }

    public void Set(bool owned, Action buy)
    {
        if (offText != null) offText.Text = Loc.Get("ui_shop_off", off);
        limText.Text = Loc.Get(owned ? "common_owned" : IapService.HasStore ? tagKey : IapService.NotForSaleKey);
        limText.Color = owned ? InkOn : Color.White;
        limBg.Color = owned ? LimOn : IapService.HasStore ? LimOff : Kit.Bark;
        buyButton.Set(owned ? Loc.Get("shopui_sold") : IapService.Price(id) ?? priceText, buy, !owned);
        buyButton.SetSub(!owned && IapService.ShowsWon(id) ? wasText : null);
    }

    protected override void OnEnabled()
    {
        if (swordIdx > 0) swordFx?.SetKind(GearDB.Get(swordIdx)?.aura);
    }
}
