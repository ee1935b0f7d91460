using System.Globalization;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core.Ads;
using Lampwarren.Game.Core.Events;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field.Loot;
using Lampwarren.Game.Rules;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Hud;

/// <summary>Asks what happens to the bag of a fainted hero. The caller gets exactly one answer, even if the screen can't be shown.</summary>
public sealed class FaintPopup : PixelPopup
{
    /// <summary>Seconds of invincibility after the hero was revived on the spot.</summary>
    public const float ReviveInvincible = 3;

    /// <summary>At most this many materials get a box of their own. Another box says how many other kinds there are.</summary>
    private const int MaxShownMaterials = 4;

    /// <summary>Width of the box of one item. Up to six fit into a row: the materials, one for all gear, and one for the other materials.</summary>
    private const float ItemWidthPx = 87;

    private static readonly StaticFieldReset ResetBeforeNewGame = new(DiscardRequest);
    private static Request? pendingRequest;

    public Label titleText = null!, subText = null!, bagText = null!, bagSub = null!, oldText = null!, warnText = null!;
    public UiNode chips;
    public UiRect oldCard = null!;
    public FlatButton gemButton = null!, adButton = null!, dropButton = null!;

    public enum Choice
    {
        /// <summary>The player pays gems, and the hero gets up where he fainted.</summary>
        Here = 0,
        /// <summary>The player watches an ad, and the hero wakes in the camp with his bag.</summary>
        Keep = 1,
        /// <summary>The hero wakes in the camp. His bag stays where he fainted.</summary>
        Drop = 2,
    }

    /// <summary>True while the hero lies fainted and the player hasn't made a <see cref="Choice"/> yet.</summary>
    public static bool Waiting => pendingRequest != null;

    /// <param name="bagGear">Gear in the hero's bag, without what he wears.</param>
    /// <param name="oldBag">A bag that the hero lost earlier and hasn't fetched yet.</param>
    public static void Open(Dictionary<string, int> bagMats, List<GearItem> bagGear, LostBagSave? oldBag, Action<Choice> onAnswer)
    {
        pendingRequest = new Request(bagMats, bagGear, oldBag, onAnswer);
        PopupManager.Instance.OpenPopup<FaintPopup>();
    }

    /// <summary>Answers with <see cref="Choice.Drop"/> if the screen isn't shown. Otherwise the hero would never get up.</summary>
    public static void DropBagIfPopupNotShown()
    {
        if (Waiting && !PopupManager.Instance.IsOpenOrLoading<FaintPopup>()) AnswerRequest(Choice.Drop);
    }

    /// <summary>Drops the request without an answer. Call it when the field is destroyed: the caller is then gone, too.</summary>
    public static void DiscardRequest() => pendingRequest = null;

    public override void Refresh()
    {
        if (pendingRequest is not { } request) return;
        // The texts depend on whether the hero's bag is empty, and on whether he lost another bag before.
        var (oldBag, gearCount) = (request.OldBag, request.Gear.Count);
        var materialCount = CountMaterials(request.Materials);
        var isBagEmpty = materialCount <= 0 && gearCount == 0;
        var hasOldBag = oldBag != null;

        titleText.Text = Loc.Get(hasOldBag ? "faint_title_again" : "faint_title");
        subText.Text = Loc.Get(hasOldBag ? "faint_sub_again" : "faint_sub");
        if (isBagEmpty) bagText.Text = Loc.Get("faint_bag_empty");
        else if (gearCount == 0) bagText.Text = Loc.Get("faint_bag_mats", FormatNumber(materialCount));
        else bagText.Text = Loc.Get("faint_bag_mats_gear", FormatNumber(materialCount), gearCount);
        bagSub.Text = Loc.Get(isBagEmpty ? "faint_bag_sub_empty" : "faint_bag_sub");
        ShowBagContents(request);

        oldCard.Object.IsActive = hasOldBag;
        if (oldBag != null)
        {
            var oldMaterialCount = FormatNumber(CountMaterials(oldBag.Mats));
            oldText.Text = oldBag.Gear.Count > 0
                ? Loc.Get("faint_old_mats_gear", oldMaterialCount, oldBag.Gear.Count)
                : Loc.Get("faint_old_mats", oldMaterialCount);
            warnText.Text = Loc.Get("faint_old_warn");
        }

        gemButton.Set(Loc.Get("faint_revive_here"), ReviveForGems);
        gemButton.SetSub(Loc.Get("faint_revive_sub", TextIcon.Gem + GemPrice.Now(GemPrice.Revive)));
        AdTvIcon.On(adButton);
        adButton.Object.IsActive = hasOldBag || !isBagEmpty;
        adButton.Set(Loc.Get(hasOldBag ? "faint_ad_both" : "faint_ad_keep"), KeepBagForAd);
        adButton.SetSub(Loc.Get(AdService.Key(hasOldBag ? "faint_ad_both_sub" : "faint_ad_keep_sub")));
        dropButton.Set(Loc.Get(isBagEmpty ? "faint_drop" : "faint_drop_bag"), [NeedsTimeToRead] static () => AnswerRequest(Choice.Drop));
        dropButton.SetSub(Loc.Get((hasOldBag, isBagEmpty) switch
        {
            (true, false) => "faint_drop_sub_now",
            (true, true) => "faint_drop_sub_old_gone",
            (false, false) => "faint_drop_sub",
            _ => "faint_drop_sub_wake",
        }));
    }

    public override void OnClose()
    {
        base.OnClose();
        AnswerRequest(Choice.Drop);
    }

    private static long CountMaterials(Dictionary<string, int>? mats) => mats?.Values.Sum(static n => (long)Math.Max(n, 0)) ?? 0;

    private static string FormatNumber(long n) => n.ToString("N0", CultureInfo.InvariantCulture);

    [NeedsTimeToRead]
    private static void ReviveForGems()
    {
        if (!Waiting) return;
        var cost = GemPrice.Now(GemPrice.Revive);
        if (!AdService.PayGems(GemPrice.Revive, cost, static () => AnswerRequest(Choice.Here)))
            Toast(Loc.Get("popup_gem_short", TextIcon.Gem + cost));
    }

    [NeedsTimeToRead]
    private static void KeepBagForAd()
    {
        if (pendingRequest is not { } request) return;
        AdService.Show(AdService.Bag, watched =>
        {
            // The ad may end after this request was answered. Another request may be open by then.
            if (watched && pendingRequest == request) AnswerRequest(Choice.Keep);
        });
    }

    private static void AnswerRequest(Choice choice)
    {
        if (pendingRequest is not { } request) return;
        // The log says how the player paid for the choice.
        var payment = choice switch
        {
            Choice.Here => "gem",
            Choice.Keep => "ad",
            _ => "none",
        };
        LogParams.Faint(payment);
        pendingRequest = null;
        PopupManager.Instance.ClosePopup<FaintPopup>();
        request.OnAnswer(choice);
    }

    private void ShowBagContents(Request request)
    {
        var mats = request.Materials.Where(static m => m.Value > 0).OrderByDescending(static m => m.Value).ToList();
        var shownMaterials = Math.Min(mats.Count, MaxShownMaterials);
        var (hasGear, hasMoreMaterials) = (request.Gear.Count > 0, mats.Count > shownMaterials);
        // One box for each shown material, one for all gear, and one that says how many other kinds of material there are.
        var boxCount = shownMaterials + (hasGear ? 1 : 0) + (hasMoreMaterials ? 1 : 0);
        var boxes = PixelUi.EnsureCells(chips, static () => Kit.Chip().Width(ItemWidthPx), boxCount);
        for (var i = 0; i < shownMaterials; i++) boxes[i].Set(PixelUi.MatSprite(mats[i].Key), "×" + mats[i].Value, isGear: false);
        if (hasGear) boxes[shownMaterials].Set(FieldDrops.GearArt(request.Gear[0]), "×" + request.Gear.Count, isGear: true);
        if (hasMoreMaterials) boxes[^1].SetText("+" + (mats.Count - shownMaterials));
    }

    private sealed record Request(Dictionary<string, int> Materials, List<GearItem> Gear, LostBagSave? OldBag, Action<Choice> OnAnswer);
}
