using System.Globalization;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Shop;

/// <summary>Celebrates a purchase: it shows the pack, the items that came with it, and its permanent benefits.</summary>
public sealed partial class PackBoughtPopup : PixelPopup
{
    private static readonly StaticFieldReset ResetBeforeNewGame = new(static () => (packId, itemsToShow, popupClosedCallback) = ("", null, null));
    private static string packId = "";
    private static List<Chip>? itemsToShow;
    private static Action<ShownItemFinder>? popupClosedCallback;

    public UiRect panel = null!, heroArt = null!, itemHead = null!, chips = null!, featHead = null!, feats = null!;

    /// <summary>The background, the image of the pack, and the sword that the pack contains.</summary>
    public Image heroBg = null!, art1 = null!, art2 = null!;

    public Label titleText = null!, nameText = null!, featHeadText = null!, noteText = null!;
    public Func<RewardChip> chipTemplate = null!;
    public Func<PackFeatRow> featTemplate = null!;
    public FlatButton okButton = null!;

    private readonly List<(string? Key, UiRect Place)> itemAreas = [];

    /// <summary>Returns the area in which the popup shows the item with this key, or null if there is no such item.</summary>
    public delegate UiRect? ShownItemFinder(string itemKey);

    /// <param name="onClosed">Called once when the popup is closed in any way. Its argument finds where the popup has shown an item.</param>
    public static void Open(string id, List<Chip>? receivedItems, Action<ShownItemFinder> onClosed)
    {
        // If an earlier popup is gone without having called its callback, call that callback now.
        CallBackWithoutPopup();
        (packId, itemsToShow, popupClosedCallback) = (id, receivedItems, onClosed);
        PopupManager.Instance.OpenPopup<PackBoughtPopup>(static popup => popup.Refresh());
        // If the popup can't open, it will never close either. Call back immediately then.
        if (!PopupManager.Instance.IsOpenOrLoading<PackBoughtPopup>()) CallBackWithoutPopup();
    }

    public override void OnOpen()
    {
        base.OnOpen();
        StartRoutine(AnimateOpening());
    }

    public override void OnClose()
    {
        base.OnClose();
        NotifyPopupClosed(FindShownItem);
    }

    public override void Refresh()
    {
        var pack = ShopCatalog.Find(packId);
        // Perks that are gear have an index in the gear table (Idx).
        var sword = pack?.Perks.Select(static p => GearDB.Get(p.Idx)).FirstOrDefault(static row => row?.type == GearDB.Weapon);
        SetSprite(heroBg, "pack-ground-" + pack?.Background);
        // A "feast" is the large picture of a sword for this popup. If the pack has no sword, the image stays hidden.
        SetSprite(art1, $"pack-{packId}-large");
        SetSprite(art2, $"sword-{sword?.key}-feast");
        nameText.Text = pack?.Name.Replace('\n', ' ') ?? "";
        ShowBoughtItems();
        ShowPermanentBenefits(pack);
        panel.UpdateLayout();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        okButton.Set(text: null, CloseSelf); // The text comes from the layout.
    }

    private static void SetSprite(Image image, string name)
    {
        image.Sprite = Ui(name);
        image.Object.IsActive = image.Sprite != null;
    }

    /// <summary>Calls the waiting callback although no popup is open. The callback finds no items then.</summary>
    private static void CallBackWithoutPopup() => NotifyPopupClosed(static _ => null);

    private static void NotifyPopupClosed(ShownItemFinder findShownItem)
    {
        var done = popupClosedCallback;
        (popupClosedCallback, itemsToShow) = (null, null);
        done?.Invoke(findShownItem);
    }

    private UiRect? FindShownItem(string itemKey) => itemAreas.Find(c => c.Key == itemKey).Place;

    private void ShowBoughtItems()
    {
        var items = itemsToShow ?? [];
        itemHead.Object.IsActive = chips.Object.IsActive = items.Count > 0;
        var cells = PixelUi.EnsureCells(chips, chipTemplate, items.Count);
        // Remember where each item is shown. Gems and feathers fly from there to the shop's counters later.
        itemAreas.Clear();
        for (var i = 0; i < items.Count; i++)
        {
            var (key, gearArt, count, isGear) = items[i];
            var sprite = gearArt ?? key switch
            {
                "gem" => Ui("HUD_Icon_Goods_Gem"),
                "feather" => Ui("wing-feather"),
                "token" => Ui("boss-token-64"),
                // The miner's lantern is the only one that a pack contains.
                "lantern" => GearDB.Icon(LanternBalance.Of(LanternBalance.MinerLanternId) is { } lantern ? GearDB.Get(lantern.Idx) : null),
                _ => null,
            };
            cells[i].Set(sprite, count > 0 ? "×" + count.ToString("N0", CultureInfo.CurrentCulture) : "", isGear: isGear || key == "lantern");
            itemAreas.Add((key, cells[i].Area));
        }
    }

    /// <summary>Shows the benefits that aren't items in the bag.</summary>
    private void ShowPermanentBenefits(ShopCatalog.Pack? pack)
    {
        ShopCatalog.Perk[] perks = [.. pack?.Perks.Where(static p => p.Desc != null) ?? []];
        // The lantern pack has its own title. Its benefits work only while the lantern is worn, so the note about permanent benefits is left out.
        var isLanternPack = packId == LanternBalance.MinerLanternId;
        featHead.Object.IsActive = feats.Object.IsActive = perks.Length > 0;
        featHeadText.Text = Loc.Get(isLanternPack ? "packbought_lantern" : "packbought_feats");
        var rows = PixelUi.EnsureCells(feats, featTemplate, perks.Length);
        for (var i = 0; i < perks.Length; i++)
        {
            var perk = perks[i];
            // The description is a sentence, so it needs only the number: 20 instead of "+20%".
            var number = perk.ValueText?.Trim('+', '%');
            rows[i].Set(Ui(perk.Icon), perk.Name, Loc.Get(perk.Desc, number), Loc.Get("packbought_applied"));
        }
        noteText.Object.IsActive = perks.Length > 0 && !isLanternPack;
    }

    /// <summary>An item that came with a pack.</summary>
    /// <param name="Key">"gem", "feather", "token" or "lantern". Null for gear.</param>
    /// <param name="N">Number of items. 0 hides the number.</param>
    public readonly record struct Chip(string? Key, Sprite? Art, int N, bool Gear)
    {
        public static Chip Of(string key, int n) => new(key, null, n, false);

        public static Chip GearArt(Sprite? art) => new(null, art, 0, true);
    }
}
