/*
 * Plays the mission list from first to last on a save tree and a generated cave, and throws as
 * soon as a goal can't be met. Run clears the notes of the previous mission, lets Do carry out the
 * goal, checks it, reports and takes the reward. Do picks a handler by goal type, and the handlers
 * share Gather for materials, Visit for reach and Put for the bag. Bag, camp and cave carry over,
 * so each mission starts from what the earlier ones left. Unmet demands go through Stuck, which
 * adds the current report to the problem.
 */
using System.Numerics;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Bosses;
using Lampwarren.Game.Rules.Camp;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Game.Rules.Missions;
using Lampwarren.Game.Rules.Travel;
using Lampwarren.Game.World;
using Cat = Lampwarren.Game.Rules.Gear.CraftBalance.Cat;

namespace Lampwarren.Tests.Rules;

/// <summary>
/// A player who does what the missions ask and nothing else, in a real cave: he digs only what his pick breaks and what he
/// can get to, smelts and forges by the rules, and fights each boss only when a mission sends him. No luck, no training,
/// no purchases, no second fight for more tokens. What he can't do ends the walk.
/// </summary>
internal sealed class MissionWalk
{
    private const string Token = "b_token";

    /// <summary>A fight may take so many blows at most, and the hero must stand so many in return.</summary>
    private const float MostBlows = 320, LeastHarm = 6;
    private const int HeroHp = 100;

    /// <summary>Health and attack of each boss, on normal and on hard.</summary>
    private static readonly Dictionary<string, (float Hp, float Attack)[]> Strengths = new()
    {
        ["slime"] = [(1920, 20), (3840, 31)],
        ["mine"] = [(3200, 28), (11520, 44)],
        ["moss"] = [(6080, 50), (15808, 79)],
        ["queen"] = [(6880, 50), (20640, 79)],
        ["crystal"] = [(12000, 97), (43200, 152)],
        ["penguin"] = [(28640, 210), (57280, 330)],
        ["sanctuary"] = [(56640, 382), (113280, 601)],
        ["twins"] = [(122400, 710), (288000, 1115)],
    };

    private readonly UserData save;
    private readonly WalkCave cave;
    // What the current mission took.
    private readonly Dictionary<string, int> dug = [];
    /// <summary>
    /// Seconds in the furnace, already divided by its slots; Report shows minutes.
    /// </summary>
    private float smelting;
    private CellPos farthest;
    private string fight = "";

    /// <param name="save">A new save tree, the one that the game uses now.</param>
    public MissionWalk(UserData save, int seed)
    {
        this.save = save;
        cave = new(seed);
        Inventory.EnsureStart();
    }

    private CampData Camp => save.Camp;

    /// <summary>Does all missions in order.</summary>
    /// <param name="tell">Hears after each of them where the player stands.</param>
    public void Run(Action<string>? tell = null)
    {
        // The mission number has to be set before Do, because a failure inside it reports on
        // Camp.MissionIndex. The reward comes last, so a goal has to be met without it and the
        // report shows the bag before it.
        for (var i = 0; i < MissionBalance.Count; i++)
        {
            (Camp.MissionIndex, smelting, farthest, fight) = (i, 0, WorldGenerator.CampCell, "");
            dug.Clear();
            var mission = MissionBalance.Get(i)!;
            var counted = Do(mission.Goal);
            Expect(MissionBalance.Check(i, counted).Done, "all was done, but it isn't complete");
            tell?.Invoke(Report());
            Take(mission.Reward);
        }
    }

    /// <summary>Where the player stands, and what the mission took.</summary>
    private string Report()
    {
        var took = dug.Select(part => $"{part.Value} {part.Key}").ToList();
        if (smelting > 0) took.Add($"{smelting / 60:0.#} min of smelting");
        if (farthest != WorldGenerator.CampCell) took.Add($"{FromCamp(farthest):0} cells from camp");
        if (fight.Length > 0) took.Add(fight);
        return $"{Camp.MissionIndex,3} {MissionBalance.Get(Camp.MissionIndex)!.Title,-24}"
            + $" camp {Camp.Lv,-2} pick {Tier(Cat.Pick)} sword {Tier(Cat.Weapon),-2} cape {Tier(Cat.Armor)}"
            + $" tokens {Inventory.Count(Token),-3} gems {save.Currency.Gem,-3} feathers {Waypoints.Feathers,-2}"
            + $" bag {Inventory.MatCells(),2} of {Inventory.MatSlots}: {string.Join(", ", took)}";
    }

    /// <summary>Does what a mission asks; returns what was counted for it.</summary>
    private int Do(MissionBalance.Goal goal)
    {
        // Only mine, region and kill return a count. For the other kinds the result is 0, so Check
        // has to judge them without one.
        switch (goal.Type)
        {
            case "mats":
                // A goal with a camp level counts as met once the camp has that level, so nothing
                // is gathered then.
                if (goal.N > 0 && Camp.Lv >= goal.N) break;
                foreach (var key in goal.MatOrder!) Gather(key, goal.Mats![key]);
                break;
            case "mine":
                Gather(goal.MatOrder![0], goal.Mats![goal.MatOrder[0]]);
                return Inventory.Count(goal.MatOrder[0]);
            case "camp":
                GrowCamp(goal.N);
                break;
            case "gear":
                Forge(goal.Cat switch { "pick" => Cat.Pick, "armor" => Cat.Armor, _ => Cat.Weapon }, goal.N);
                break;
            case "boss":
                Beat(goal.Boss!, goal.N);
                break;
            // No monster is fought for a kill goal. Getting to the region is enough, and the full
            // N is returned; without a region not even that is checked.
            case "region" or "kill":
                if (goal.Region == null) return goal.N;
                Expect(cave.PlaceIn(goal.Region) != null, "no way leads there");
                Visit(cave.PlaceIn(goal.Region)!.Value);
                return goal.N;
            case "wp":
                Waypoints.Set(Waypoints.FreeIndex(), new() { Name = "here" });
                break;
            case "altar":
                // The number of solved altars is the index of the next one: with two done,
                // Altars[2] is due. Frosts and hell sites follow the same rule, and their ids are
                // added only after the visit.
                SolveAltar(FieldShrineMaps.Altars[save.Cave.AltarDone.Count]);
                break;
            case "frost":
                var frost = FieldShrineMaps.Frosts[save.Cave.FrostAwake.Count];
                Visit(CellPos.FromPoint(new(frost.Ax, frost.Ay)));
                save.Cave.FrostAwake.Add(frost.Id);
                break;
            case "spirit":
                WakeSpirit(FieldShrineMaps.HellSites[save.Cave.HellAwake.Count]);
                break;
            default:
                Expect(false, "nobody knows how to do it");
                break;
        }
        return 0;
    }

    /// <summary>Has so much of a material in the bag in the end.</summary>
    private void Gather(string key, int n)
    {
        // n is the total wanted in the bag, not an addition. For 5 ingots with 2 in the bag and a
        // ratio of 3, lack is 3, so the method calls itself for 9 ore and turns them into 3
        // ingots.
        var def = MaterialCatalog.Get(key)!;
        var lack = n - Inventory.Count(key);
        if (lack <= 0) return;
        if (def.Kind == MaterialCatalog.Kind.Ingot)
        {
            Expect(CampLevels.FurnaceLv(Camp.Lv) >= def.FurnaceLv, $"the furnace can't smelt {key} yet");
            var ore = key[MaterialCatalog.IngotPrefix.Length..];
            Gather(ore, lack * def.Ratio);
            // The ore leaves before the ingots come, so the room it took is free for them.
            Inventory.RemoveMat(ore, lack * def.Ratio);
            Put(key, lack);
            smelting += lack * def.Seconds / Camp.FurnaceSlots;
            return;
        }
        Expect(def.Kind is MaterialCatalog.Kind.Wall or MaterialCatalog.Kind.Ore, $"he has {Inventory.Count(key)} {key} and needs {n}");
        // An ore wall yields a random number of pieces, so the bag is counted again after each
        // wall and may end with more than n.
        while (Inventory.Count(key) < n)
        {
            if (cave.Dig(key) is not { } wall) throw Stuck($"no {key} within reach");
            Visit(wall);
            if (def.Kind == MaterialCatalog.Kind.Ore) Put(key, Rand.Rules.NextInt(1, 3));
            // The wall gives its own material besides the ore. For a key of kind Wall, only this
            // line brings the loop nearer its end.
            if (cave.WallOf(wall) is { } material) Put(material, 1);
            dug[key] = dug.GetValueOrDefault(key) + 1;
        }
    }

    /// <summary>
    /// Raises the camp by exactly one level. Gathering one cost can smelt ore gathered for another,
    /// so only Spend shows whether everything is there in the end.
    /// </summary>
    private void GrowCamp(int lv)
    {
        var level = CampLevels.Get(lv);
        Expect(Camp.Lv == lv - 1, "the camp isn't ready for it");
        foreach (var need in level.Needs)
            Expect(CampLevels.NeedOk(need, Camp), $"first {need.Boss}{need.Region} {need.Diff}");
        foreach (var (key, n) in level.Cost) Gather(key, n);
        Expect(Inventory.Spend(level.Cost), "he can't pay for it");
        Camp.Lv = lv;
    }

    private void Forge(Cat cat, int tier)
    {
        foreach (var (key, n) in CraftBalance.Cost(cat, tier)) Gather(key, n);
        Expect(CraftBalance.Craft(cat, tier) != null, $"the forge says: {CraftBalance.Block(cat, tier)}");
        Expect(Tier(cat) == tier, "he doesn't wear it");
        // The cave has to learn of the new pick, or Gather would go on digging with the reach of
        // the old one.
        if (cat == Cat.Pick) cave.UsePick(tier);
    }

    private void Beat(string id, int diff)
    {
        var lair = FieldLairs.Get(id)!;
        Expect(BossBalance.Blocked(id, diff) == null, $"{BossBalance.Blocked(id, diff)}");
        Visit(new(lair.X, lair.Y));
        CampLevels.Buff(Camp.Lv, out var moreAttack, out var moreHp);
        var (hp, attack) = Strengths[id][diff - 1];
        // Example for the slime on normal with a weapon of 10, armor of 20 and no camp bonus: 1920
        // / 10 = 192 blows, under the 320 allowed, and (100 + 20) / 20 = 6 hits to stand, which is
        // just enough.
        var blows = hp / (CraftBalance.Stat(Cat.Weapon, Inventory.EquippedWeapon) * (1 + moreAttack));
        var harm = (HeroHp + CraftBalance.Stat(Cat.Armor, Inventory.EquippedArmor)) * (1 + moreHp) / attack;
        // Set before the check, so that the report of a fight that is too hard shows its numbers.
        fight = $"{blows:0} blows to win, {harm:0.0} to faint";
        Expect(blows <= MostBlows && harm >= LeastHarm, "the fight is too hard");
        Put(Token, BossBalance.Tokens(id, diff, out _));
        var (main, second) = BossBalance.RegionWalls[BossBalance.Get(id)!.Region];
        Put(main, BossBalance.WallLo[diff]);
        if (second != null) Put(second, (int)(BossBalance.WallLo[diff] * BossBalance.WallSecond));
        Camp.Cleared[id] = diff;
    }

    private void SolveAltar(FieldShrineMaps.Map altar)
    {
        Visit(CellPos.FromPoint(new(altar.Ax, altar.Ay)));
        save.Cave.AltarDone.Add(altar.Id);
        // Only the last altar opens the gate, and the cell beside it must be within reach before
        // its row of cells is opened.
        if (save.Cave.AltarDone.Count < FieldShrineMaps.Altars.Length) return;
        Visit(new(FieldShrineMaps.GateX0, FieldShrineMaps.GateY - 1));
        cave.Open(from x in Enumerable.Range(FieldShrineMaps.GateX0, FieldShrineMaps.GateW) select new CellPos(x, FieldShrineMaps.GateY));
    }

    private void WakeSpirit(FieldShrineMaps.HellSite site)
    {
        // A wave of monsters or the boss of the site opens one door after the other.
        var cells = new List<CellPos>();
        foreach (var door in site.Doors)
        {
            // Doors open in the order of the list, so the ones before the boss door have to clear
            // the way to the boss.
            if (door.Group == site.BossDoor) Visit(site.BossCell);
            FieldShrineMaps.DoorCells(site, door.Group, cells);
            cave.Open(cells);
        }
        Visit(CellPos.FromPoint(new(site.Ax, site.Ay)));
        save.Cave.HellAwake.Add(site.Id);
        if (save.Cave.HellAwake.Count < FieldShrineMaps.HellSites.Length) return;
        Visit(new(FieldShrineMaps.HellGateX0, FieldShrineMaps.HellGateY - 1));
        cave.Open(from x in Enumerable.Range(FieldShrineMaps.HellGateX0, FieldShrineMaps.HellGateW) select new CellPos(x, FieldShrineMaps.HellGateY));
    }

    /// <summary>
    /// Nothing moves here: a visit checks that the cave has a way to the cell, then notes its
    /// region once and its distance if it is a new record.
    /// </summary>
    private void Visit(CellPos cell)
    {
        Expect(cave.Has(cell), $"no way leads to {cell}");
        var region = cave.RegionOf(cell);
        if (!Camp.Regions.Contains(region)) Camp.Regions.Add(region);
        if (FromCamp(cell) > FromCamp(farthest)) farthest = cell;
    }

    private void Take(MissionBalance.Reward reward)
    {
        save.Currency.Add(CurrencyType.Gem, reward.Gems);
        Waypoints.Feathers += reward.Feathers;
        foreach (var (key, n) in reward.Mats) Put(key, n);
    }

    /// <summary>
    /// A part isn't enough: if only 3 of 5 fit, the walk ends.
    /// </summary>
    private void Put(string key, int n) => Expect(Inventory.AddMat(key, n) == n, $"the bag has no room for {n} {key}");

    /// <summary>
    /// Callers build the text even when ok is true, so everything in it must also work in the good
    /// case.
    /// </summary>
    private void Expect(bool ok, string problem)
    {
        if (!ok) throw Stuck(problem);
    }

    /// <summary>
    /// Returns the exception instead of throwing it, so that Gather can write the throw itself and
    /// wall is sure to have a value afterwards.
    /// </summary>
    private InvalidOperationException Stuck(string problem) => new(problem + "\n" + Report());

    private static int Tier(Cat cat) => CraftBalance.WornTier(cat);

    private static float FromCamp(CellPos cell) => Vector2.Distance(cell.Center, WorldGenerator.CampCenter);
}
