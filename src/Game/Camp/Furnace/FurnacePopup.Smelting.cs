using System.Collections.Immutable;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Camp;
using Lampwarren.Game.Rules.Materials;

namespace Lampwarren.Game.Camp.Furnace;

// The smelting jobs and their progress. A job stores only the time at which it started. Its progress is calculated from the clock, so that
// jobs continue while the screen or the game is closed.
public sealed partial class FurnacePopup
{
    public const int MaxQty = 10;
    public const int Slots = 4;
    public const int Slot3Gems = 200;

    /// <summary>The word "ingot" as it stands at the end of an ingot's name in Korean, English and Japanese.</summary>
    private static readonly string[] IngotSuffixes = [" 주괴", " Ingot", "インゴット"];

    private static readonly ImmutableArray<MaterialCatalog.Def> Ingots = [.. MaterialCatalog.All.Where(def => def.Kind == MaterialCatalog.Kind.Ingot)];

    /// <summary>Milliseconds since 1970-01-01 00:00 UTC.</summary>
    public static double Now => Inventory.NowMs;

    /// <summary>Remaining seconds of all jobs, added up.</summary>
    public static double LeftSec => Jobs.Sum(job => job == null ? 0 : GetSecondsLeft(job));

    /// <summary>Index of the first open slot without a job, or −1.</summary>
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

    /// <summary>Returns the saved jobs, with null for each empty slot. Repairs invalid jobs on the way.</summary>
    internal static List<SmeltJob?> Jobs
    {
        get
        {
            var jobs = Data.Camp.Furnace;
            while (jobs.Count < Slots) jobs.Add(null);
            for (var i = 0; i < jobs.Count; i++)
            {
                // Remove jobs for something that isn't an ingot. Otherwise they would block their slots for ever.
                if (jobs[i] is not { } job || !IsIngot(job.Ingot)) jobs[i] = null;
                // If the player has set the clock back, restart the job now. Otherwise it would wait until the clock reaches the old time again.
                else job.StartUtc = Math.Min(job.StartUtc, Now);
            }
            return jobs;
        }
    }

    /// <summary>Returns how many seconds the furnace needs for one ingot at the present camp level.</summary>
    public static float SecOf(MaterialCatalog.Def ingot) => MathF.Max(1, MathF.Round(ingot.Seconds * CampLevels.SmeltRate(Data.Camp.Lv)));

    /// <summary>Returns the number of finished ingots in a job. Negative when the clock is before the job's start.</summary>
    public static int Done(SmeltJob? job)
    {
        if (job == null) return 0;
        var made = Math.Floor((Now - job.StartUtc) / (job.Seconds * 1000.0));
        return double.IsFinite(made) ? (int)Math.Min(job.Count, made) : 0;
    }

    /// <summary>Returns the largest batch for which the player has enough ore, but at least 1.</summary>
    public static int Cap(MaterialCatalog.Def ingot) => Math.Clamp(Inventory.Total(OreOf(ingot.Key)) / ingot.Ratio, 1, MaxQty);

    /// <summary>True when the player can use a slot. The fourth one belongs to the camp pass.</summary>
    public static bool Open(int slot) => slot < Math.Min(Data.Camp.FurnaceSlots, 3) || slot == 3 && Inventory.HasPass;

    /// <summary>Returns an ingot's name without the word "ingot", for places with little space.</summary>
    public static string ShortName(string name)
    {
        // Remove the Korean word wherever it is, because it may also be inside the name or have no space before it.
        var suffix = Array.Find(IngotSuffixes, word => name.EndsWith(word, StringComparison.Ordinal));
        return suffix != null ? name[..^suffix.Length] : name.Replace(IngotSuffixes[0][1..], "", StringComparison.Ordinal);
    }

    /// <summary>Returns a duration in words. From one hour on, it is rounded up to whole minutes.</summary>
    public static string FormatTime(double seconds)
    {
        var wholeSeconds = RoundUpToSeconds(seconds);
        if (wholeSeconds < 60) return Loc.Get("furnace_time_s", wholeSeconds);
        if (wholeSeconds < 3600) return Loc.Get("furnace_time_ms", wholeSeconds / 60, wholeSeconds % 60);
        var minutes = (wholeSeconds - 1) / 60 + 1;
        return minutes % 60 == 0 ? Loc.Get("furnace_time_h", minutes / 60) : Loc.Get("furnace_time_hm", minutes / 60, minutes % 60);
    }

    /// <summary>Returns the key of the ore from which an ingot is made.</summary>
    internal static string OreOf(string ingot) => ingot[MaterialCatalog.IngotPrefix.Length..];

    internal static int RoundUpToSeconds(double seconds) => (int)Math.Ceiling(Math.Max(0, seconds));

    private static bool IsIngot(string key) => MaterialCatalog.Get(key) is { Kind: MaterialCatalog.Kind.Ingot };

    private static bool IsJobRunning(SmeltJob? job) => job != null && Done(job) < job.Count;

    private static double GetDurationMs(SmeltJob job) => job.Seconds * job.Count * 1000.0;

    private static double GetSecondsLeft(SmeltJob job) => Math.Max(0, GetDurationMs(job) - (Now - job.StartUtc)) / 1000;

    private static float GetIngotProgress(SmeltJob job)
    {
        if (!IsJobRunning(job)) return 1;
        var ingotMs = job.Seconds * 1000.0;
        return ingotMs > 0 ? (float)((Now - job.StartUtc) % ingotMs / ingotMs) : 0;
    }
}
