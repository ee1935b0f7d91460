using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Bosses.Bodies;
using Lampwarren.Game.Core.Ads;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field.Loot;
using Lampwarren.Game.Rules;
using Lampwarren.Game.Rules.Bosses;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Hud;

/// <summary>
/// Shows the contents of a chest. The player can take a boss's chest as it is or double it; other chests are opened by an ad.
/// The caller gets the player's decision exactly once, even if the screen can't be shown, and then pays out the reward.
/// </summary>
public sealed class BossRewardPopup : PixelPopup
{
    /// <summary>Greatest width of one item, in design pixels. Many items become narrower so that all of them fit into one row.</summary>
    private const float MaxItemWidthPx = 96;
    /// <summary>Width of the whole row of items, in design pixels.</summary>
    private const float ItemRowWidthPx = 586;

    private static readonly StaticFieldReset ResetBeforeNewGame = new(DiscardOffer);
    private static ChestOffer? pendingOffer;

    public UiRect win = null!;
    public BossTheatre beatenBossOnStage = null!;
    public Image chestImage = null!;
    public Label nameText = null!;
    public UiNode chips;
    public FlatButton takeButton = null!, adButton = null!, gemButton = null!;

    /// <summary>True while a chest is offered and the player has neither accepted nor declined it.</summary>
    public static bool Waiting => pendingOffer != null;

    /// <summary>Shows the chest of a beaten boss.</summary>
    /// <param name="onAnswer">Called with true if the player doubles the reward.</param>
    public static void Open(BossChestSave save, Action<bool> onAnswer) => Open(new ChestOffer(onAnswer) { BossChest = save });

    /// <summary>Shows a chest that an ad opens.</summary>
    /// <param name="onAnswer">Called with true if the chest was opened.</param>
    public static void OpenChest(Sprite? art, string? name, IReadOnlyList<Row>? items, Action<bool> onAnswer) =>
        Open(new ChestOffer(onAnswer) { Art = art, Name = name, ChestItems = items ?? [] });

    /// <summary>Answers "no" if the screen isn't shown. Otherwise other chests would wait for ever, because only one can ask at a time.</summary>
    public static void AnswerNoIfPopupNotShown()
    {
        if (Waiting && !PopupManager.Instance.IsOpenOrLoading<BossRewardPopup>()) AnswerOffer(isAccepted: false);
    }

    /// <summary>Drops the offer without an answer. Call it when the field is destroyed: the caller is then gone, too.</summary>
    public static void DiscardOffer() => pendingOffer = null;

    public override void Refresh()
    {
        if (pendingOffer is not { } offer) return;
        var isBossReward = offer.BossChest != null;
        // The reward of a boss is already won, so there is no close button to decline it. "win" is the ribbon with the word "victory".
        closeButton!.Object.IsActive = !isBossReward;
        win.Object.IsActive = beatenBossOnStage.Object.IsActive = takeButton.Object.IsActive = isBossReward;
        takeButton.Set(Loc.Get("ui_bossreward_take"), TakeWithoutDoubling);
        if (isBossReward) ShowBossReward(offer.BossChest!);
        else ShowAdChest(offer);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        AdTvIcon.On(adButton);
        // Only the buttons may close a boss's reward. With the back key or a tap beside the screen, players would lose the doubling by accident.
        if (pendingOffer?.BossChest != null) (blockBackKey, dimButton!.IsInteractable) = (true, false);
    }

    public override void OnClose()
    {
        base.OnClose();
        AnswerOffer(isAccepted: false);
    }

    private static void TakeWithoutDoubling() => AnswerOffer(isAccepted: false);

    private static void Open(ChestOffer offer)
    {
        pendingOffer = offer;
        PopupManager.Instance.OpenPopup<BossRewardPopup>();
    }

    [NeedsTimeToRead]
    private static void WatchAd()
    {
        if (pendingOffer is not { } offer) return;
        AdService.Show(offer.BossChest is { } chest ? AdService.BossKey(chest.Id) : AdService.Chest, watched =>
        {
            // The ad may end after this offer was answered. Another offer may be open by then.
            if (watched && pendingOffer == offer) AnswerOffer(isAccepted: true);
        });
    }

    [NeedsTimeToRead]
    private static void PayGems()
    {
        if (!Waiting) return;
        var cost = GemPrice.Now(GemPrice.Boss);
        if (!AdService.PayGems(GemPrice.Boss, cost, static () => AnswerOffer(isAccepted: true))) Toast(Loc.Get("popup_gem_short", TextIcon.Gem + cost));
    }

    private static void AnswerOffer(bool isAccepted)
    {
        if (pendingOffer is not { } offer) return;
        pendingOffer = null;
        PopupManager.Instance.ClosePopup<BossRewardPopup>();
        offer.OnAnswer(isAccepted);
    }

    private static List<Row> ListLoot(BossLoot loot)
    {
        var items = new List<Row>();
        if (loot.Gems > 0) items.Add(new(Ui("HUD_Icon_Goods_Gem"), "×" + loot.Gems));
        if (loot.Token > 0) items.Add(new(PixelUi.MatSprite("b_token"), "×" + loot.Token));
        foreach (var (materialKey, count) in loot.Mats)
            if (count > 0) items.Add(new(PixelUi.MatSprite(materialKey), "×" + count));
        if (loot.Staff is { } staff) items.Add(new(FieldDrops.GearArt(staff), "", Gear: true));
        if (loot.Acc is { } accessory) items.Add(new(FieldDrops.GearArt(accessory), "", Gear: true));
        return items;
    }

    private void ShowBossReward(BossChestSave chest)
    {
        if (chest.Loot is not { } loot) return;
        beatenBossOnStage.Show(loot.Battle, isHard: loot.Diff == BossDef.Hard, isSilhouette: false);
        ShowContent(art: null, BossBalance.Get(loot.Battle)?.Name, ListLoot(loot));
        // When there are no ads left today, doubling the reward costs gems.
        var hasFreeAd = AdService.Left(AdService.BossKey(chest.Id), AdService.BossPerDay) > 0;
        adButton.Object.IsActive = hasFreeAd;
        gemButton.Object.IsActive = !hasFreeAd;
        adButton.Set(Loc.Get("bossreward_double"), WatchAd);
        adButton.SetSub(Loc.Get(AdService.Key("bossreward_ad_sub"))); // Key chooses another text if no ad has to be watched.
        gemButton.Set(Loc.Get("bossreward_double"), PayGems);
        gemButton.SetSub(TextIcon.Gem + GemPrice.Now(GemPrice.Boss));
    }

    private void ShowAdChest(ChestOffer offer)
    {
        beatenBossOnStage.Clear(); // There is no beaten boss to show.
        ShowContent(offer.Art, offer.Name, offer.ChestItems);
        gemButton.Object.IsActive = false;
        adButton.Object.IsActive = true;
        adButton.Set(Loc.Get(AdService.Key("bossreward_ad_open")), WatchAd);
        adButton.SetSub("");
    }

    private void ShowContent(Sprite? art, string? name, IReadOnlyList<Row> items)
    {
        chestImage.Sprite = art;
        chestImage.Object.IsActive = art != null;
        nameText.Text = name ?? "";
        // Make the boxes narrower if they wouldn't fit into one row. There is one gap less than boxes.
        var boxes = PixelUi.EnsureCells(chips, Kit.Chip, items.Count);
        var widthWithGap = (ItemRowWidthPx + BossRewardScreen.ItemGap) / MathF.Max(items.Count, 1);
        var boxWidth = MathF.Min(MaxItemWidthPx, widthWithGap - BossRewardScreen.ItemGap);
        for (var i = 0; i < items.Count; i++)
        {
            var (itemArt, countText, isGear) = items[i];
            boxes[i].Width(boxWidth).Set(itemArt, countText, isGear);
        }
    }

    /// <summary>One item of a chest. N is its amount as text.</summary>
    public readonly record struct Row(Sprite? Art, string N, bool Gear = false);

    private sealed record ChestOffer(Action<bool> OnAnswer)
    {
        public BossChestSave? BossChest { get; init; }
        public Sprite? Art { get; init; }
        public string? Name { get; init; }
        public IReadOnlyList<Row> ChestItems { get; init; } = [];
    }
}
