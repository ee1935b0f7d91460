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

/// <summary>
/// Asks what shall become of the bag of a hero who fainted. Each request gets exactly one answer, whatever happens to
/// the screen.
/// </summary>
public sealed class FaintPopup : PixelPopup
{
    /// <summary>Seconds of safety after getting up on the spot.</summary>
    public const float ReviveInvincible = 3;

    /// <summary>Materials shown by name; the others are only counted.</summary>
    private const int MaxMaterialChips = 4;

    /// <summary>With gear and the rest, six stand beside each other.</summary>
    private const float ChipWidth = 87;

    private static readonly StaticReset Resets = new(Forget);
    private static Request? pendingRequest;

    public Label titleText = null!, subText = null!, bagText = null!, bagSub = null!, oldText = null!, warnText = null!;
    public UiNode chips;
    public UiRect oldCard = null!;
    public FlatButton gemButton = null!, adButton = null!, dropButton = null!;

    public enum Choice
    {
        /// <summary>Got up on the spot, for gems.</summary>
        Here = 0,
        /// <summary>Wakes in the camp with the bag, for an ad.</summary>
        Keep = 1,
        /// <summary>Wakes in the camp; the bag stays behind.</summary>
        Drop = 2,
    }

    /// <summary>The player hasn't decided yet.</summary>
    public static bool Waiting => pendingRequest != null;

    /// <param name="bagMats">What the hero carries.</param>
    /// <param name="bagGear">And wears not.</param>
    /// <param name="oldBag">A bag that lies somewhere from before.</param>
    /// <param name="onAnswer">Hears the choice.</param>
    public static void Open(Dictionary<string, int> bagMats, List<GearItem> bagGear, LostBagSave? oldBag, Action<Choice> onAnswer)
    {
        pendingRequest = new Request(bagMats, bagGear, oldBag, onAnswer);
        PopupManager.Instance.OpenPopup<FaintPopup>();
    }

    /// <summary>A screen that can't be shown must not leave the hero lying there for ever.</summary>
    public static void DropIfNotShown()
    {
        if (Waiting && !PopupManager.Instance.IsOpenOrLoading<FaintPopup>()) Answer(Choice.Drop);
    }

    /// <summary>The field is gone, and with it whoever asked.</summary>
    public static void Forget() => pendingRequest = null;

    public override void Refresh()
    {
        if (pendingRequest is not { } request) return;
        var (old, gear) = (request.Old, request.Gear.Count);
        var mats = CountMaterials(request.Mats);
        var empty = mats <= 0 && gear == 0;

        titleText.Text = Loc.Get(old != null ? "faint_title_again" : "faint_title");
        subText.Text = Loc.Get(old != null ? "faint_sub_again" : "faint_sub");
        bagText.Text = empty ? Loc.Get("faint_bag_empty")
            : gear == 0 ? Loc.Get("faint_bag_mats", FormatNumber(mats))
            : Loc.Get("faint_bag_mats_gear", FormatNumber(mats), gear);
        bagSub.Text = Loc.Get(empty ? "faint_bag_sub_empty" : "faint_bag_sub");
        ShowChips(request);

        oldCard.Object.IsActive = old != null;
        if (old != null)
        {
            var lost = FormatNumber(CountMaterials(old.Mats));
            oldText.Text = old.Gear.Count > 0 ? Loc.Get("faint_old_mats_gear", lost, old.Gear.Count) : Loc.Get("faint_old_mats", lost);
            warnText.Text = Loc.Get("faint_old_warn");
        }

        gemButton.Set(Loc.Get("faint_revive_here"), ReviveForGems);
        gemButton.SetSub(Loc.Get("faint_revive_sub", TextIcon.Gem + GemPrice.Now(GemPrice.Revive)));
        AdTvIcon.On(adButton);
        adButton.Object.IsActive = old != null || !empty;
        adButton.Set(Loc.Get(old != null ? "faint_ad_both" : "faint_ad_keep"), KeepBagForAd);
        adButton.SetSub(Loc.Get(AdService.Key(old != null ? "faint_ad_both_sub" : "faint_ad_keep_sub")));
        dropButton.Set(Loc.Get(empty ? "faint_drop" : "faint_drop_bag"), [Pays] static () => Answer(Choice.Drop));
        dropButton.SetSub(Loc.Get((old != null, empty) switch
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
        Answer(Choice.Drop);
    }

    private static long CountMaterials(Dictionary<string, int>? mats) => mats?.Values.Sum(static n => (long)Math.Max(n, 0)) ?? 0;

    private static string FormatNumber(long n) => n.ToString("N0", CultureInfo.InvariantCulture);

    [Pays]
    private static void ReviveForGems()
    {
        if (!Waiting) return;
        var cost = GemPrice.Now(GemPrice.Revive);
        if (!AdService.PayGems(GemPrice.Revive, cost, static () => Answer(Choice.Here)))
            Toast(Loc.Get("popup_gem_short", TextIcon.Gem + cost));
    }

    [Pays]
    private static void KeepBagForAd()
    {
        if (pendingRequest is not { } request) return;
        AdService.Show(AdService.Bag, watched =>
        {
            // The ad may end when this question was answered long ago and another one is open.
            if (watched && pendingRequest == request) Answer(Choice.Keep);
        });
    }

    private static void Answer(Choice choice)
    {
        if (pendingRequest is not { } request) return;
        LogParams.Faint(choice switch
        {
            Choice.Here => "gem",
            Choice.Keep => "ad",
            _ => "none",
        });
        pendingRequest = null;
        PopupManager.Instance.ClosePopup<FaintPopup>();
        request.OnAnswer(choice);
    }

    private void ShowChips(Request request)
    {
        var mats = request.Mats.Where(static m => m.Value > 0).OrderByDescending(static m => m.Value).ToList();
        var shown = Math.Min(mats.Count, MaxMaterialChips);
        var cells = PixelUi.Sync(chips, static () => Kit.Chip().Width(ChipWidth), shown + (request.Gear.Count > 0 ? 1 : 0) + (mats.Count > shown ? 1 : 0));
        for (var i = 0; i < shown; i++) cells[i].Set(PixelUi.MatSprite(mats[i].Key), "×" + mats[i].Value, gear: false);
        if (request.Gear.Count > 0) cells[shown].Set(FieldDrops.GearArt(request.Gear[0]), "×" + request.Gear.Count, gear: true);
        if (mats.Count > shown) cells[^1].SetText("+" + (mats.Count - shown));
    }

    private sealed record Request(Dictionary<string, int> Mats, List<GearItem> Gear, LostBagSave? Old, Action<Choice> OnAnswer);
}
