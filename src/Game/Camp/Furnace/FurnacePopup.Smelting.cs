using System.Collections.Immutable;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Camp;
using Lampwarren.Game.Rules.Materials;

namespace Lampwarren.Game.Camp.Furnace;

// What the fire does. Jobs are kept as the time at which they began, so they go on while nobody looks and while the
// game is closed; everything else follows from the clock.
public sealed partial class FurnacePopup
{
    /// <summary>The largest batch.</summary>
    public const int MaxQty = 10;
    public const int Slots = 4;
    /// <summary>What the third slot costs.</summary>
    public const int Slot3Gems = 200;

    private static readonly string[] IngotWords = [" 주괴", " Ingot", "インゴット"];

    private static readonly ImmutableArray<MaterialCatalog.Def> Ingots =
        [.. MaterialCatalog.All.Where(def => def.Kind == MaterialCatalog.Kind.Ingot)];

    /// <summary>Milliseconds since 1970-01-01 00:00 UTC.</summary>
    public static double Now => Inventory.NowMs;

    /// <summary>Until everything in the furnace is finished.</summary>
    public static double LeftSec => Jobs.Sum(job => job == null ? 0 : SecLeft(job));

    /// <summary>The first open slot without a job, −1 when there is none.</summary>
    public static int FreeSlot
    {
        get
        {
            var jobs = Jobs;
            for (var i = 0; i < Slots; i++)
                if (Open(i) && jobs[i] == null) return i;
            return -1;
        }
    }

    /// <summary>The saved list, with an entry for every slot: null is an empty one.</summary>
    internal static List<SmeltJob?> Jobs
    {
        get
        {
            var jobs = Data.Camp.Furnace;
            while (jobs.Count < Slots) jobs.Add(null);
            for (var i = 0; i < jobs.Count; i++)
            {
                // What no furnace can make would keep its slot for ever.
                if (jobs[i] is not { } job || !IsIngot(job.Ingot)) jobs[i] = null;
                // After the clock was set back a job would stand still until its old time comes round: it begins again now.
                else job.StartUtc = Math.Min(job.StartUtc, Now);
            }
            return jobs;
        }
    }

    /// <summary>Seconds for one ingot at the present camp level.</summary>
    public static float SecOf(MaterialCatalog.Def ingot) =>
        MathF.Max(1, MathF.Round(ingot.Seconds * CampLevels.SmeltRate(Data.Camp.Lv)));

    /// <summary>Ingots that can be taken out. Negative while the clock stands before the beginning.</summary>
    public static int Done(SmeltJob? job)
    {
        if (job == null) return 0;
        var made = Math.Floor((Now - job.StartUtc) / (job.Seconds * 1000.0));
        return double.IsFinite(made) ? (int)Math.Min(job.Count, made) : 0;
    }

    /// <summary>The largest batch that the ore in bag and storage allows, but at least one.</summary>
    public static int Cap(MaterialCatalog.Def ingot) =>
        Math.Clamp(Inventory.Total(OreOf(ingot.Key)) / ingot.Ratio, 1, MaxQty);

    public static bool Open(int slot) => slot < Math.Min(Data.Camp.FurnaceSlots, 3) || slot == 3 && Inventory.HasPass;

    /// <summary>Without the word for an ingot, where there is no room for it.</summary>
    public static string ShortName(string name) =>
        Array.Find(IngotWords, w => name.EndsWith(w, StringComparison.Ordinal)) is { } word ? name[..^word.Length] :
        name.Replace(IngotWords[0][1..], "", StringComparison.Ordinal);

    /// <summary>A length of time in words; from an hour on without seconds.</summary>
    public static string FormatTime(double seconds)
    {
        var n = WholeSeconds(seconds);
        if (n < 60) return Loc.Get("furnace_time_s", n);
        if (n < 3600) return Loc.Get("furnace_time_ms", n / 60, n % 60);
        var minutes = (n - 1) / 60 + 1;
        return minutes % 60 == 0 ? Loc.Get("furnace_time_h", minutes / 60) : Loc.Get("furnace_time_hm", minutes / 60, minutes % 60);
    }

    internal static string OreOf(string ingot) => ingot[MaterialCatalog.IngotPrefix.Length..];

    internal static int WholeSeconds(double seconds) => (int)Math.Ceiling(Math.Max(0, seconds));

    private static bool IsIngot(string key) => MaterialCatalog.Get(key) is { Kind: MaterialCatalog.Kind.Ingot };

    private static bool Works(SmeltJob? job) => job != null && Done(job) < job.Count;

    private static double Length(SmeltJob job) => job.Seconds * job.Count * 1000.0;

    private static double SecLeft(SmeltJob job) => Math.Max(0, Length(job) - (Now - job.StartUtc)) / 1000;

    /// <summary>How far the ingot in the fire is, 0 to 1.</summary>
    private static float Progress(SmeltJob job)
    {
        if (!Works(job)) return 1;
        var each = job.Seconds * 1000.0;
        return each > 0 ? (float)((Now - job.StartUtc) % each / each) : 0;
    }
}
