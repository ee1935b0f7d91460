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

/// <summary>The feast after a purchase: who brings it, what came with it, and what the player can do from now on.</summary>
public sealed partial class PackBoughtPopup : PixelPopup
{
    private static readonly StaticReset Resets = new(static () => (packId, pendingChips, onDone) = ("", null, null));
    private static string packId = "";
    private static List<Chip>? pendingChips;
    private static Action<Func<string, UiRect?>>? onDone;

    public UiRect panel = null!, heroArt = null!, itemHead = null!, chips = null!, featHead = null!, feats = null!;
    public Image heroBg = null!, art1 = null!, art2 = null!;
    public Label titleText = null!, nameText = null!, featHeadText = null!, noteText = null!;
    public Func<RewardChip> chipTemplate = null!;
    public Func<PackFeatRow> featTemplate = null!;
    public FlatButton okButton = null!;

    private readonly List<(string? Key, UiRect Place)> chipAt = [];

    /// <param name="id">The pack.</param>
    /// <param name="got">What came with it.</param>
    /// <param name="done">Called once, however it is closed, with a way from a chip's key to its place.</param>
    public static void Open(string id, List<Chip>? got, Action<Func<string, UiRect?>> done)
    {
        // One that still waits belongs to a feast that is over.
        Fire(static _ => null);
        (packId, pendingChips, onDone) = (id, got, done);
        PopupManager.Instance.OpenPopup<PackBoughtPopup>(static popup => popup.Refresh());
        if (!PopupManager.Instance.IsOpenOrLoading<PackBoughtPopup>()) Fire(static _ => null);
    }

    public override void OnOpen()
    {
        base.OnOpen();
        StartRoutine(Show());
    }

    public override void OnClose()
    {
        base.OnClose();
        Fire(ChipOf);
    }

    public override void Refresh()
    {
        var pack = ShopCatalog.Find(packId);
        var sword = pack?.Perks.Select(static p => GearDB.Get(p.Idx)).FirstOrDefault(static row => row?.type == GearDB.Weapon);
        Picture(heroBg, "pack-ground-" + pack?.Ground);
        Picture(art1, $"pack-{packId}-large");
        Picture(art2, $"sword-{sword?.key}-feast");
        nameText.Text = pack?.Name.Replace('\n', ' ') ?? "";
        ShowChips();
        ShowFeats(pack);
        panel.UpdateLayout();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        okButton.Set(null, CloseSelf);
    }

    private static void Picture(Image image, string name)
    {
        image.Sprite = Ui(name);
        image.Object.IsActive = image.Sprite != null;
    }

    private static void Fire(Func<string, UiRect?> chipOf)
    {
        var done = onDone;
        (onDone, pendingChips) = (null, null);
        done?.Invoke(chipOf);
    }

    private UiRect? ChipOf(string key) => chipAt.Find(c => c.Key == key).Place;

    private void ShowChips()
    {
        var got = pendingChips ?? [];
        itemHead.Object.IsActive = chips.Object.IsActive = got.Count > 0;
        var cells = PixelUi.Sync(chips, chipTemplate, got.Count);
        chipAt.Clear();
        for (var i = 0; i < got.Count; i++)
        {
            var (key, art, n, gear) = got[i];
            var sprite = art ?? key switch
            {
                "gem" => Ui("HUD_Icon_Goods_Gem"),
                "feather" => Ui("wing-feather"),
                "token" => Ui("boss-token-64"),
                "lantern" => GearDB.Icon(LanternBalance.Of(LanternBalance.Miner) is { } lantern ? GearDB.Get(lantern.Idx) : null),
                _ => null,
            };
            cells[i].Set(sprite, n > 0 ? "×" + n.ToString("N0", CultureInfo.CurrentCulture) : "", gear || key == "lantern");
            chipAt.Add((key, cells[i].Area));
        }
    }

    /// <summary>What isn't put into the bag but holds from now on.</summary>
    private void ShowFeats(ShopCatalog.Pack? pack)
    {
        ShopCatalog.Perk[] perks = [.. pack?.Perks.Where(static p => p.Desc != null) ?? []];
        var lantern = packId == LanternBalance.Miner;
        featHead.Object.IsActive = feats.Object.IsActive = perks.Length > 0;
        featHeadText.Text = Loc.Get(lantern ? "packbought_lantern" : "packbought_feats");
        var rows = PixelUi.Sync(feats, featTemplate, perks.Length);
        for (var i = 0; i < perks.Length; i++)
        {
            var perk = perks[i];
            rows[i].Set(Ui(perk.Icon), perk.Name, Loc.Get(perk.Desc, perk.ValueText?.Trim('+', '%')), Loc.Get("packbought_applied"));
        }
        noteText.Object.IsActive = perks.Length > 0 && !lantern;
    }

    /// <summary>One thing that came with a pack.</summary>
    /// <param name="Key">"gem", "feather", "token" or "lantern"; null for gear.</param>
    /// <param name="Art">Of gear.</param>
    /// <param name="N">0 shows no amount.</param>
    public readonly record struct Chip(string? Key, Sprite? Art, int N, bool Gear)
    {
        public static Chip Of(string key, int n) => new(key, null, n, false);

        public static Chip GearArt(Sprite? art) => new(null, art, 0, true);
    }
}
