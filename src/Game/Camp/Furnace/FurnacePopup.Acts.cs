/*
 * Carries out what a tap in the furnace asks for: starting a batch, taking out or stopping a job,
 * speeding jobs up and buying the third slot. Each action checks its conditions first and ends
 * early with a toast or silently if they fail. Jobs returns the saved list itself, so writing to a
 * slot or a job changes the save data directly. Progress comes from StartUtc alone: Hasten moves
 * it back to speed jobs up, and Collect moves it forward to account for the ingots taken.
 */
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

// What the player does at the furnace. What is paid and what is got reach the save together.
public sealed partial class FurnacePopup
{
    private const float BuyAskSeconds = 2;

    private static UserDataManager Save => UserDataManager.Instance;

    internal void StartSmelt(MaterialCatalog.Def ingot)
    {
        var slot = FreeSlot;
        // A ratio of 3 and a qty of 4 cost 12 ore.
        var cost = new Dictionary<string, int> { [OreOf(ingot.Key)] = ingot.Ratio * qty };
        if (slot < 0 || !Inventory.CanSpend(cost)) return;
        Save.SaveTogether(() =>
        {
            Inventory.Spend(cost);
            // Seconds and Ratio are copied into the job, so a later camp level doesn't change its
            // pace and Stop can give back what was paid.
            Jobs[slot] = new SmeltJob { Ingot = ingot.Key, Count = qty, StartUtc = Now, Seconds = SecOf(ingot), Ratio = ingot.Ratio };
        });
        Toast(Loc.Get("furnace_started", ingot.Name, qty));
        // The ore is spent by now, so Cap gives a new limit for the next batch, and 1 if no ore is
        // left.
        qty = Cap(ingot);
        Refresh();
    }

    /// <summary>Takes out what is finished; a job with nothing finished is stopped instead.</summary>
    internal void Tap(int slot)
    {
        if (Jobs[slot] is not { } job) return;
        var done = Done(job);
        // Collect and Stop return false when the bag lacks room. Nothing has changed then, so the
        // rest is skipped.
        if (done > 0 ? !Collect(slot, job, done) : !Stop(slot, job)) return;
        // Who taps twice to take out ingots doesn't mean to stop the rest.
        QuickClicks.MarkControlAsChanged();
        Refresh();
    }

    private static bool Stop(int slot, SmeltJob job)
    {
        var ore = OreOf(job.Ingot);
        // Count is already reduced by what was collected: of 10 ingots at ratio 3 with 4 taken, 18
        // ore come back. A job without a stored ratio uses the catalog's.
        var back = job.Count * (job.Ratio > 0 ? job.Ratio : MaterialCatalog.Get(job.Ingot)?.Ratio ?? 0);
        if (Inventory.MatRoom(ore) < back)
        {
            Toast(Loc.Get("furnace_cant_stop"));
            return false;
        }
        Save.SaveTogether(() =>
        {
            Inventory.AddMat(ore, back);
            Jobs[slot] = null;
        });
        Toast(Loc.Get("furnace_stopped", NameOf(ore), back));
        return true;
    }

    private static bool Collect(int slot, SmeltJob job, int done)
    {
        // Takes only what fits. With 60 s per ingot and 150 s gone, 2 are done; taking 1 moves the
        // start by 60 s, so 1 stays done and the half-made third keeps its progress.
        var take = Math.Min(done, Inventory.MatRoom(job.Ingot));
        if (take <= 0)
        {
            Toast(Loc.Get("popup_bag_full"));
            return false;
        }
        Save.SaveTogether(() =>
        {
            Inventory.AddMat(job.Ingot, take);
            job.Count -= take;
            job.StartUtc += job.Seconds * take * 1000.0;
            if (job.Count <= 0) Jobs[slot] = null;
        });
        FieldHud.Instance?.BumpBag();
        Toast(take < done
            ? Loc.Get("furnace_took_part", NameOf(job.Ingot), take, done - take)
            : Loc.Get("furnace_took", NameOf(job.Ingot), done));
        return true;
    }

    private static string NameOf(string key) => MaterialCatalog.Get(key)?.Name ?? key;

    internal void FinishAll() => Hasten(job => Now - Length(job) - 1, "furnace_all_done");

    [Pays]
    internal void GemFinishAll()
    {
        // Checked before paying, so that no gems go when no job matches Works.
        if (!Jobs.Exists(Works))
        {
            Refresh();
            return;
        }
        var price = GemPrice.FurnaceAt((float)LeftSec);
        if (!AdService.PayGems(GemPrice.Furnace, price, FinishAll)) Toast(Loc.Get("popup_gem_short", TextIcon.Gem + price));
    }

    [Pays]
    internal void AdCutAll()
    {
        if (AdService.Left(AdService.Furnace, AdService.FurnacePerDay) <= 0)
        {
            Toast(Loc.Get("furnace_ad_used_up"));
            return;
        }
        // Math.Max takes the later start, so a job is never moved back further than FinishAll
        // would move it.
        AdService.Show(AdService.Furnace, granted =>
        {
            // Also when the screen was closed meanwhile: the ad was watched, and counts.
            if (granted)
                Hasten(job => Math.Max(job.StartUtc - AdService.FurnaceCutSec * 1000.0, Now - Length(job) - 1), "furnace_cut_done");
        });
    }

    /// <summary>The first tap asks, a second one soon after it buys.</summary>
    [Pays]
    internal void BuySlot()
    {
        // Read before Sure runs, because the question depends on the state before this tap.
        var asked = Armed != null;
        if (!Sure("slot", BuyAskSeconds))
        {
            if (!asked) Toast(Loc.Get("furnace_buy_slot_ask", Slot3Gems));
            return;
        }
        if (!Data.Currency.TrySpend(CurrencyType.Gem, Slot3Gems))
        {
            Toast(Loc.Get("popup_gem_lack"));
            return;
        }
        LogParams.GemUse("furnace_slot", Slot3Gems);
        // Open counts slots from 0, so 3 opens indexes 0 to 2. Math.Max keeps a higher stored
        // number.
        Data.Camp.FurnaceSlots = Math.Max(Data.Camp.FurnaceSlots, 3);
        Save.SaveImmediate();
        Refresh();
    }

    /// <summary>Moves the beginning of every running job back.</summary>
    private void Hasten(Func<SmeltJob, double> start, string text)
    {
        // Collected before the starts move, because the number of these jobs decides the toast.
        var running = Jobs.FindAll(Works);
        foreach (var job in running) job!.StartUtc = start(job);
        Save.SaveImmediate();
        Toast(Loc.Get(running.Count > 0 ? text : "furnace_nothing_making"));
        if (IsAlive) Refresh();
    }
}
