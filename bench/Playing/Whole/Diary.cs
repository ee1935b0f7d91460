using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field.Missions;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Missions;

namespace Lampwarren.Bench.Playing.Whole;

/// <summary>What became of the missions, and whether it still goes on.</summary>
internal sealed class Diary
{
    /// <summary>So long nothing may change for the mission.</summary>
    private const double LongestStandstill = 1800;

    private readonly Dictionary<Vector2, int> missed = [];
    private readonly Dictionary<string, int> harm = [];
    private readonly List<string> fights = [], acts = [];
    private double began, waited, progressed, clock;
    private long known;
    private int faints, faintsBefore;

    /// <summary>Every act is told at once.</summary>
    public bool Aloud { get; init; }

    /// <summary>Seconds waited for the furnace, with the game closed.</summary>
    public double Waited { get; private set; }

    /// <summary>Where he saw crowned monsters that he hasn't beaten.</summary>
    public HashSet<Vector2> Crowned { get; } = [];

    /// <summary>Training that he owes himself since he lost a fight.</summary>
    public int Owed { get; set; }

    /// <summary>How often he fought for his favourite pet, and how far the camp had grown then.</summary>
    public (int CampLv, int Fights) Hoped { get; set; }

    public void Faint() => faints++;

    public void Hurt(string by, int amount) => harm[by] = harm.GetValueOrDefault(by) + amount;

    /// <summary>Who hurt him how much since he was asked last.</summary>
    public string Harm()
    {
        var told = harm.Count == 0 ? "" : ", hurt by " + string.Join(", ", harm.OrderByDescending(h => h.Value).Select(h => $"{h.Key} {h.Value}"));
        harm.Clear();
        return told;
    }

    public void Wait(double seconds) => Waited += seconds;

    public void Fought(string how)
    {
        fights.Add(how);
        Tell(how);
    }

    /// <summary>What he is about to do; the last of it is told when he is stuck.</summary>
    public void Tell(string what)
    {
        if (acts.Count > 0 && acts[^1] == what) return;
        acts.Add(what);
        if (acts.Count > 8) acts.RemoveAt(0);
        if (Aloud) Console.WriteLine($"      {TimeSpan.FromSeconds(clock):h\\:mm\\:ss} {what}");
    }

    public void Note(string what) => Console.WriteLine($"    ! {what}");

    /// <summary>Ends the game: the player doesn't know what to do.</summary>
    public void Stop(string why) => throw new InvalidOperationException($"mission {Save.Camp.MissionIndex + 1}, {MissionTracker.Current?.Title}: {why}\nlast: {string.Join("; ", acts)}");

    public void MissBag(Vector2 at) => missed[at] = missed.GetValueOrDefault(at) + 1;

    public bool GaveUpBag(Vector2 at) => missed.GetValueOrDefault(at) >= 2;

    public void Done(int index, MissionBalance.Mission mission, double now)
    {
        var wait = Waited > waited ? $", {(Waited - waited) / 60:0} min furnace" : "";
        Console.WriteLine($"{index + 1,3} {mission.Title,-26} {TimeSpan.FromSeconds(now):h\\:mm\\:ss} took {(now - began) / 60,4:0.0} min{wait}, "
            + $"fainted {faints - faintsBefore} (in all {faints}), camp {Save.Camp.Lv}, pick {CraftBalance.WornTier(CraftBalance.Cat.Pick)} "
            + $"sword {CraftBalance.WornTier(CraftBalance.Cat.Weapon)} cape {CraftBalance.WornTier(CraftBalance.Cat.Armor)}, "
            + $"attack {HeroStats.Instance?.Attack} health {HeroStats.Instance?.MaxHp}, bag {Inventory.MatCells()}{string.Concat(fights.Select(f => "; " + f))}");
        (began, waited, faintsBefore) = (now, Waited, faints);
        fights.Clear();
    }

    /// <summary>Notices when nothing goes on any more.</summary>
    public void Watch(double now)
    {
        clock = now;
        // Whatever a mission needs changes one of these.
        var (bag, state) = (Save.Inventory, (long)Save.Camp.MissionIndex * 7919 + Save.Camp.MissionCount * 31 + Save.Camp.Lv);
        foreach (var (key, n) in bag.Mats) state = state * 31 + n * key.Length;
        if (state != known) (known, progressed) = (state, now);
        if (now - progressed > LongestStandstill || now - began > 3 * 3600) Stop($"no progress; fights: {string.Join("; ", fights.TakeLast(5))}");
    }

    private static UserData Save => UserDataManager.Instance.Data;
}
