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
using GearCategory = Lampwarren.Game.Rules.Gear.CraftBalance.Cat;

namespace Lampwarren.Tests.Rules;

/// <summary>
/// Simulates a player who does all missions in a real cave and nothing else. The player only breaks walls that their pick can break and that can be
/// reached, smelts and forges by the rules, and fights a boss only for a mission. There are no lucky finds, no training, no purchases and no repeated
/// fights. A mission that can't be done that way throws an exception.
/// </summary>
internal sealed class MissionSimulation
{
    private const string BossToken = "b_token";

    /// <summary>A fight is too hard if the hero needs more hits to win, or if he faints after fewer hits than this.</summary>
    private const float MaxHitsToWin = 320, MinHitsToFaint = 6;
    private const int HeroHp = 100;

    /// <summary>Hit points and attack of each boss, first on normal and then on hard.</summary>
    private static readonly Dictionary<string, (float Hp, float Attack)[]> BossStrengths = new()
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
    private readonly ReachableCave cave;
    // What the current mission required: walls broken for each material, seconds of smelting, the visited cell farthest from the camp, and the fight.
    private readonly Dictionary<string, int> brokenWallsByMaterial = [];
    private float smeltingSeconds;
    private CellPos farthestCell;
    private string fightSummary = "";

    /// <param name="save">A new save, which the game must be using already.</param>
    public MissionSimulation(UserData save, int seed)
    {
        this.save = save;
        cave = new(seed);
        Inventory.EnsureStart();
    }

    private CampData Camp => save.Camp;

    /// <param name="onMissionDone">Called after each mission with a description of the player's state.</param>
    public void Run(Action<string>? onMissionDone = null)
    {
        for (var i = 0; i < MissionBalance.Count; i++)
        {
            (Camp.MissionIndex, smeltingSeconds, farthestCell, fightSummary) = (i, 0, WorldGenerator.CampCell, "");
            brokenWallsByMaterial.Clear();
            var mission = MissionBalance.Get(i)!;
            var counted = ReachGoalAndGetProgressCount(mission.Goal);
            Expect(MissionBalance.Check(i, counted).Done, "everything was done, but the mission isn't complete");
            onMissionDone?.Invoke(DescribeState());
            ReceiveReward(mission.Reward);
        }
    }

    /// <summary>Describes what the player has, and what the current mission required.</summary>
    private string DescribeState()
    {
        var required = brokenWallsByMaterial.Select(part => $"{part.Value} {part.Key}").ToList();
        if (smeltingSeconds > 0) required.Add($"{smeltingSeconds / 60:0.#} min of smelting");
        if (farthestCell != WorldGenerator.CampCell) required.Add($"{GetDistanceFromCamp(farthestCell):0} cells from camp");
        if (fightSummary.Length > 0) required.Add(fightSummary);
        var mission = $"{Camp.MissionIndex,3} {MissionBalance.Get(Camp.MissionIndex)!.Title,-24}";
        var gear = $"pick {GetWornTier(GearCategory.Pick)} sword {GetWornTier(GearCategory.Weapon),-2} cape {GetWornTier(GearCategory.Armor)}";
        var money = $"tokens {Inventory.Count(BossToken),-3} gems {save.Currency.Gem,-3} feathers {Waypoints.Feathers,-2}";
        var bag = $"bag {Inventory.MatCells(),2} of {Inventory.MatSlots}";
        return $"{mission} camp {Camp.Lv,-2} {gear} {money} {bag}: {string.Join(", ", required)}";
    }

    /// <summary>Does what a mission asks for. Returns the number that the game would have counted for it.</summary>
    private int ReachGoalAndGetProgressCount(MissionBalance.Goal goal)
    {
        switch (goal.Type)
        {
            case "mats":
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
                ForgePiece(goal.Cat switch { "pick" => GearCategory.Pick, "armor" => GearCategory.Armor, _ => GearCategory.Weapon }, goal.N);
                break;
            case "boss":
                BeatBoss(goal.Boss!, goal.N);
                break;
            case "region" or "kill":
                if (goal.Region == null) return goal.N;
                Expect(cave.FindOpenCell(goal.Region) != null, "the region can't be reached");
                Visit(cave.FindOpenCell(goal.Region)!.Value);
                return goal.N;
            case "wp":
                Waypoints.Set(Waypoints.FreeIndex(), new() { Name = "here" });
                break;
            case "altar":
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
                Expect(condition: false, "the simulation doesn't know this goal");
                break;
        }
        return 0;
    }

    /// <summary>Mines or smelts a material until the bag contains as much as wanted.</summary>
    private void Gather(string key, int wanted)
    {
        var def = MaterialCatalog.Get(key)!;
        var missing = wanted - Inventory.Count(key);
        if (missing <= 0) return;
        if (def.Kind == MaterialCatalog.Kind.Ingot)
        {
            Expect(CampLevels.FurnaceLv(Camp.Lv) >= def.FurnaceLv, $"the furnace can't smelt {key} yet");
            // An ingot is made of several ores (Ratio).
            var ore = key[MaterialCatalog.IngotPrefix.Length..];
            Gather(ore, missing * def.Ratio);
            Inventory.RemoveMat(ore, missing * def.Ratio);
            AddToBag(key, missing);
            smeltingSeconds += missing * def.Seconds / Camp.FurnaceSlots;
            return;
        }
        // Only walls and ores can be mined. The player must already have enough of everything else.
        Expect(def.Kind is MaterialCatalog.Kind.Wall or MaterialCatalog.Kind.Ore, $"the player has {Inventory.Count(key)} {key} and needs {wanted}");
        while (Inventory.Count(key) < wanted)
        {
            if (cave.DequeueWallNearestCamp(key) is not { } wall) throw CreateError($"no {key} can be reached");
            Visit(wall);
            if (def.Kind == MaterialCatalog.Kind.Ore) AddToBag(key, Rand.Gameplay.NextInt(1, 3));
            if (cave.GetWallMaterial(wall) is { } material) AddToBag(material, count: 1);
            brokenWallsByMaterial[key] = brokenWallsByMaterial.GetValueOrDefault(key) + 1;
        }
    }

    private void GrowCamp(int lv)
    {
        var level = CampLevels.Get(lv);
        Expect(Camp.Lv == lv - 1, "the camp doesn't have the level before it");
        // A level needs beaten bosses or found regions. Each need has either a boss or a region, and the other one is null.
        foreach (var need in level.Needs)
            Expect(CampLevels.NeedOk(need, Camp), $"first {need.Boss}{need.Region} {need.Diff}");
        foreach (var (key, n) in level.Cost) Gather(key, n);
        Expect(Inventory.Spend(level.Cost), "the player can't pay for it");
        Camp.Lv = lv;
    }

    private void ForgePiece(GearCategory category, int tier)
    {
        foreach (var (key, n) in CraftBalance.Cost(category, tier)) Gather(key, n);
        Expect(CraftBalance.Craft(category, tier) != null, $"the forge refuses: {CraftBalance.Block(category, tier)}");
        Expect(GetWornTier(category) == tier, "the hero doesn't wear the new piece");
        if (category == GearCategory.Pick) cave.ExploreWithPick(tier);
    }

    /// <summary>Beats a boss if the hero is strong enough, and adds the smallest reward that a win can bring.</summary>
    private void BeatBoss(string id, int difficulty)
    {
        var lair = FieldLairs.Get(id)!;
        Expect(BossBalance.Blocked(id, difficulty) == null, $"{BossBalance.Blocked(id, difficulty)}");
        Visit(new(lair.X, lair.Y));
        ExpectVictory(BossStrengths[id][difficulty - 1]);
        AddToBag(BossToken, BossBalance.Tokens(id, difficulty, out _));
        var (mainMaterial, secondMaterial) = BossBalance.WallMaterialsByRegion[BossBalance.Get(id)!.Region];
        var minMaterialCount = BossBalance.WallLo[difficulty];
        AddToBag(mainMaterial, minMaterialCount);
        if (secondMaterial != null) AddToBag(secondMaterial, (int)(minMaterialCount * BossBalance.WallSecond));
        Camp.Cleared[id] = difficulty;
    }

    private void ExpectVictory((float Hp, float Attack) boss)
    {
        CampLevels.Buff(Camp.Lv, out var attackBonus, out var hpBonus);
        var hitsToWin = boss.Hp / (CraftBalance.Stat(GearCategory.Weapon, Inventory.EquippedWeapon) * (1 + attackBonus));
        var hitsToFaint = (HeroHp + CraftBalance.Stat(GearCategory.Armor, Inventory.EquippedArmor)) * (1 + hpBonus) / boss.Attack;
        fightSummary = $"{hitsToWin:0} hits to win, {hitsToFaint:0.0} to faint";
        Expect(hitsToWin <= MaxHitsToWin && hitsToFaint >= MinHitsToFaint, "the fight is too hard");
    }

    private void SolveAltar(FieldShrineMaps.Map altar)
    {
        Visit(CellPos.FromPoint(new(altar.Ax, altar.Ay)));
        save.Cave.AltarDone.Add(altar.Id);
        // When all altars are solved, a gate opens.
        if (save.Cave.AltarDone.Count < FieldShrineMaps.Altars.Length) return;
        Visit(new(FieldShrineMaps.GateX0, FieldShrineMaps.GateY - 1));
        cave.OpenGate(from x in Enumerable.Range(FieldShrineMaps.GateX0, FieldShrineMaps.GateW) select new CellPos(x, FieldShrineMaps.GateY));
    }

    private void WakeSpirit(FieldShrineMaps.HellSite site)
    {
        // Each door opens after a wave of monsters or after the boss of the site. The simulation assumes that the hero beats them.
        var cells = new List<CellPos>();
        foreach (var door in site.Doors)
        {
            if (door.Group == site.BossDoor) Visit(site.BossCell);
            FieldShrineMaps.DoorCells(site, door.Group, cells);
            cave.OpenGate(cells);
        }
        // Ax and Ay are the position of the spirit.
        Visit(CellPos.FromPoint(new(site.Ax, site.Ay)));
        save.Cave.HellAwake.Add(site.Id);
        // When all spirits are awake, the gate of hell opens.
        if (save.Cave.HellAwake.Count < FieldShrineMaps.HellSites.Length) return;
        Visit(new(FieldShrineMaps.HellGateX0, FieldShrineMaps.HellGateY - 1));
        cave.OpenGate(from x in Enumerable.Range(FieldShrineMaps.HellGateX0, FieldShrineMaps.HellGateW) select new CellPos(x, FieldShrineMaps.HellGateY));
    }

    private void Visit(CellPos cell)
    {
        Expect(cave.IsReachable(cell), $"{cell} can't be reached");
        var region = cave.GetRegionKey(cell);
        if (!Camp.Regions.Contains(region)) Camp.Regions.Add(region);
        if (GetDistanceFromCamp(cell) > GetDistanceFromCamp(farthestCell)) farthestCell = cell;
    }

    private void ReceiveReward(MissionBalance.Reward reward)
    {
        save.Currency.Add(CurrencyType.Gem, reward.Gems);
        Waypoints.Feathers += reward.Feathers;
        foreach (var (key, n) in reward.Mats) AddToBag(key, n);
    }

    private void AddToBag(string key, int count) => Expect(Inventory.AddMat(key, count) == count, $"the bag has no room for {count} {key}");

    private void Expect(bool condition, string problem)
    {
        if (!condition) throw CreateError(problem);
    }

    private InvalidOperationException CreateError(string problem) => new(problem + "\n" + DescribeState());

    private static int GetWornTier(GearCategory category) => CraftBalance.WornTier(category);

    private static float GetDistanceFromCamp(CellPos cell) => Vector2.Distance(cell.Center, WorldGenerator.CampCenter);
}
