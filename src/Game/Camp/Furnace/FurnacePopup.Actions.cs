using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core.Ads;
using Lampwarren.Game.Core.Events;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Rules;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Materials;

namespace Lampwarren.Game.Camp.Furnace;

// The player's actions at the furnace. Payment and result are always saved together, so that a crash between them can't lose anything.
public sealed partial class FurnacePopup
{
    private const float SecondsToConfirmPurchase = 2;

    internal void StartSmelt(MaterialCatalog.Def ingot)
    {
        var slot = FreeSlot;
        // OreOf returns the ore that the ingot is made of, and SecOf the seconds that this takes.
        var neededOre = new Dictionary<string, int> { [OreOf(ingot.Key)] = ingot.Ratio * batchSize };
        if (slot < 0 || !Inventory.CanSpend(neededOre)) return;
        var secondsPerIngot = SecOf(ingot);
        UserDataManager.Instance.SaveTogether(() =>
        {
            Inventory.Spend(neededOre);
            Jobs[slot] = new SmeltJob { Ingot = ingot.Key, Count = batchSize, StartUtc = Now, Seconds = secondsPerIngot, Ratio = ingot.Ratio };
        });
        Toast(Loc.Get("furnace_started", ingot.Name, batchSize));
        // The remaining ore may be enough only for a smaller batch. Cap returns the largest one that is possible.
        batchSize = Cap(ingot);
        Refresh();
    }

    /// <summary>Takes the finished ingots out of a slot. If no ingot is finished, stops the job and returns its ore.</summary>
    internal void Tap(int slot)
    {
        if (Jobs[slot] is not { } job) return;
        var finishedCount = Done(job);
        var hasChanged = finishedCount > 0 ? TryCollectIngots(slot, job, finishedCount) : TryStopJob(slot, job);
        if (!hasChanged) return;
        // Another click would stop what remains of the job. So ignore the second click of a double click.
        QuickClicks.BlockQuickSecondClick();
        Refresh();
    }

    /// <summary>Removes a job and returns its ore. Returns false when the bag has no space for the ore.</summary>
    private static bool TryStopJob(int slot, SmeltJob job)
    {
        var ore = OreOf(job.Ingot);
        // Jobs from older saves have no ratio.
        var orePerIngot = job.Ratio > 0 ? job.Ratio : MaterialCatalog.Get(job.Ingot)?.Ratio ?? 0;
        var returnedOre = job.Count * orePerIngot;
        if (Inventory.MatRoom(ore) < returnedOre)
        {
            Toast(Loc.Get("furnace_cant_stop"));
            return false;
        }
        UserDataManager.Instance.SaveTogether(() =>
        {
            Inventory.AddMat(ore, returnedOre);
            Jobs[slot] = null;
        });
        Toast(Loc.Get("furnace_stopped", GetMaterialName(ore), returnedOre));
        return true;
    }

    /// <summary>Moves as many finished ingots into the bag as fit. Returns false when none fits.</summary>
    private static bool TryCollectIngots(int slot, SmeltJob job, int finishedCount)
    {
        var taken = Math.Min(finishedCount, Inventory.MatRoom(job.Ingot));
        if (taken <= 0)
        {
            Toast(Loc.Get("popup_bag_full"));
            return false;
        }
        UserDataManager.Instance.SaveTogether(() =>
        {
            Inventory.AddMat(job.Ingot, taken);
            job.Count -= taken;
            // Move the start forward by the time of the taken ingots, so that the progress of the next ingot is kept. StartUtc is in milliseconds.
            job.StartUtc += job.Seconds * taken * 1000.0;
            if (job.Count <= 0) Jobs[slot] = null;
        });
        FieldHud.Instance?.BumpBag();
        Toast(taken < finishedCount
            ? Loc.Get("furnace_took_part", GetMaterialName(job.Ingot), taken, finishedCount - taken)
            : Loc.Get("furnace_took", GetMaterialName(job.Ingot), finishedCount));
        return true;
    }

    private static string GetMaterialName(string key) => MaterialCatalog.Get(key)?.Name ?? key;

    internal void FinishAll() => ChangeStartOfRunningJobs(GetStartTimeToEndNow, "furnace_all_done");

    [NeedsTimeToRead]
    internal void GemFinishAll()
    {
        // The jobs may have ended since the price was shown. Then there is nothing to pay for.
        if (!Jobs.Exists(IsJobRunning))
        {
            Refresh();
            return;
        }
        var price = GemPrice.FurnaceAt((float)LeftSec);
        // PayGems takes the price and then calls FinishAll. Without enough gems, it returns false and nothing changes.
        var wasPaid = AdService.PayGems(GemPrice.Furnace, price, reward: FinishAll);
        if (!wasPaid) Toast(Loc.Get("popup_gem_short", TextIcon.Gem + price));
    }

    [NeedsTimeToRead]
    internal void AdCutAll()
    {
        // The player can shorten all jobs by watching an ad, but only a few times a day.
        if (AdService.Left(AdService.Furnace, AdService.FurnacePerDay) <= 0)
        {
            Toast(Loc.Get("furnace_ad_used_up"));
            return;
        }
        AdService.Show(AdService.Furnace, granted =>
        {
            if (!granted) return;
            // Move the start of each job back, so that it ends earlier. Do this even if the screen was closed meanwhile: the player has watched the ad.
            ChangeStartOfRunningJobs(GetStartTimeAfterAd, "furnace_cut_done");
        });
    }

    [NeedsTimeToRead]
    internal void BuySlot()
    {
        // The first tap asks "Really buy it?", and the second one buys the slot. A second tap that comes too quickly is ignored, because the player
        // can't have read the question yet.
        var wasAlreadyAsked = ActionAwaitingSecondTap != null;
        var isConfirmed = TryConfirmWithSecondTap("slot", SecondsToConfirmPurchase);
        if (!isConfirmed)
        {
            if (!wasAlreadyAsked) Toast(Loc.Get("furnace_buy_slot_ask", Slot3Gems));
            return;
        }
        if (!Data.Currency.TrySpend(CurrencyType.Gem, Slot3Gems))
        {
            Toast(Loc.Get("popup_gem_lack"));
            return;
        }
        LogParams.GemUse("furnace_slot", Slot3Gems);
        Data.Camp.FurnaceSlots = Math.Max(Data.Camp.FurnaceSlots, 3);
        UserDataManager.Instance.SaveImmediate();
        Refresh();
    }

    /// <summary>Returns the start time with which a job would be finished now. One more millisecond protects against rounding.</summary>
    private static double GetStartTimeToEndNow(SmeltJob job) => Now - GetDurationMs(job) - 1;

    private static double GetStartTimeAfterAd(SmeltJob job)
    {
        // With an earlier start, the job ends earlier. It can't end before the present moment.
        var earlierStart = job.StartUtc - AdService.FurnaceCutSec * 1000.0;
        return Math.Max(earlierStart, GetStartTimeToEndNow(job));
    }

    private void ChangeStartOfRunningJobs(Func<SmeltJob, double> getNewStart, string messageKey)
    {
        var runningJobs = Jobs.FindAll(IsJobRunning);
        foreach (var job in runningJobs) job!.StartUtc = getNewStart(job);
        UserDataManager.Instance.SaveImmediate();
        Toast(Loc.Get(runningJobs.Count > 0 ? messageKey : "furnace_nothing_making"));
        if (IsAlive) Refresh();
    }
}
