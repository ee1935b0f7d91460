using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Bosses;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Missions;
using Lampwarren.Game.Rules.Training;
using Lampwarren.Game.World;
using GearCategory = Lampwarren.Game.Rules.Gear.CraftBalance.Cat;

namespace Lampwarren.Bench.Fighting;

/// <summary>Gives the player what he owns when the missions send him to a boss.</summary>
internal static class MissionGear
{
    /// <summary>Skill levels at the first fight with each boss, for a player who spends about as much material on training as on missions.</summary>
    private static readonly Dictionary<string, (int Combo, int Attack, int Speed)> SkillLevelsByBoss = new()
    {
        ["moss"] = (1, 3, 0), ["queen"] = (1, 5, 0), ["crystal"] = (1, 10, 3), ["penguin"] = (2, 12, 5),
        ["sanctuary"] = (2, 18, 8), ["hellbat"] = (3, 25, 10), ["helldragon"] = (3, 25, 10), ["twins"] = (3, 25, 10),
    };

    /// <summary>Gives the player what he has at the first fight with this boss.</summary>
    /// <param name="withSkills">Whether the hero also has the skills of that time.</param>
    public static void GiveGearForBoss(string bossId, int difficulty, bool withSkills)
    {
        var mission = FindIndexOfBossMission(bossId, difficulty);
        CompleteMissionsBefore(mission);
        // After the last mission, players make the best armour before they go on fighting, though no mission asks for it.
        if (mission == MissionBalance.Count) ForgeGear(GearCategory.Armor, CraftBalance.MaxTier(GearCategory.Armor));
        if (withSkills && HasSkillLevelsFor(bossId)) GiveSkillsForBoss(bossId);
        TrainBalance.NotifyChanged();
    }

    public static bool HasSkillLevelsFor(string bossId) => SkillLevelsByBoss.ContainsKey(bossId);

    /// <summary>Gives the player the skills that he has at the first fight with this boss.</summary>
    public static void GiveSkillsForBoss(string bossId)
    {
        var (lv, (combo, attack, speed)) = (UserDataManager.Instance.Data.Train.Lv, SkillLevelsByBoss[bossId]);
        (lv["combo"], lv["atk"], lv["aspd"]) = (combo, attack, speed);
        TrainBalance.NotifyChanged();
    }

    /// <summary>Gives the player the gear and the camp with which he begins this mission, and the skills that he had at the last boss before.</summary>
    public static void GiveGearForMission(int missionIndex)
    {
        CompleteMissionsBefore(missionIndex);
        var last = MissionBalance.List.Take(missionIndex + 1).LastOrDefault(static m => m.Goal.Type == "boss" && HasSkillLevelsFor(m.Goal.Boss!));
        if (last != null) GiveSkillsForBoss(last.Goal.Boss!);
        TrainBalance.NotifyChanged();
    }

    /// <summary>Gives the player a boss's accessory and equips it. With it comes a companion that looks like the boss.</summary>
    public static void GiveAccessoryWonFromBoss(string bossId, int difficulty)
    {
        var data = UserDataManager.Instance.Data;
        // The first accessory of a boss is guaranteed. Later ones depend on luck, so note that the player has the first one.
        data.Camp.KeyAcc[bossId] = true;
        var (bag, piece) = (data.Inventory, BossRewards.CreateAccessory(bossId, difficulty)!);
        bag.Accs.Add(piece);
        // AccOn and AccOn2 are the ids of the two worn accessories. −1 means that none is worn.
        if (bag.AccOn < 0) bag.AccOn = piece.Id;
        else bag.AccOn2 = piece.Id;
    }

    public static void CompleteMissionsBefore(int missionIndex)
    {
        for (var i = 0; i < missionIndex; i++) CompleteMission(MissionBalance.Get(i)!, UserDataManager.Instance.Data);
    }

    /// <summary>
    /// Returns the index of the mission that asks for this boss, or for the spirit that the boss guards. Without such a mission, the fight
    /// comes after all missions, so the result is the index after the last one.
    /// </summary>
    public static int FindIndexOfBossMission(string bossId, int difficulty)
    {
        // Missions count the spirits from 1.
        var spirit = Array.FindIndex(FieldShrineMaps.HellSites, s => s.Battle == bossId) + 1;
        var guardsSpirit = spirit > 0;
        var mission = Array.FindIndex([.. MissionBalance.List], m => guardsSpirit ? IsForSpirit(m.Goal) : IsForBoss(m.Goal));
        return mission >= 0 ? mission : MissionBalance.Count;

        bool IsForSpirit(MissionBalance.Goal goal) => goal.Type == "spirit" && goal.N == spirit;
        bool IsForBoss(MissionBalance.Goal goal) => goal.Type == "boss" && goal.Boss == bossId && goal.N == difficulty;
    }

    private static void CompleteMission(MissionBalance.Mission mission, UserData data)
    {
        var (goal, camp, cave) = (mission.Goal, data.Camp, data.Cave);
        // A mission can reward the hero with a blessing. He gets it when he leaves the camp, and it lasts for one fight.
        camp.BlessPending = mission.Reward.Bless;
        // The meaning of goal.N depends on the type.
        switch (goal.Type)
        {
            // N is the level of the camp.
            case "camp":
                camp.Lv = goal.N;
                break;
            case "region":
                camp.Regions.Add(goal.Region!);
                break;
            // N is the tier of the gear.
            case "gear":
                ForgeGear(goal.Cat switch { "armor" => GearCategory.Armor, "pick" => GearCategory.Pick, _ => GearCategory.Weapon }, goal.N);
                break;
            // N is the difficulty.
            case "boss":
                RecordBossVictory(goal.Boss!, goal.N, data);
                break;
            // For altars, frosts and spirits, N is the number of the place, counted from 1. The last altar and the last spirit each open a gate.
            case "altar":
                cave.AltarDone.Add(FieldShrineMaps.Altars[goal.N - 1].Id);
                cave.GateOpen = goal.N == FieldShrineMaps.Altars.Length;
                break;
            case "frost":
                cave.FrostAwake.Add(FieldShrineMaps.Frosts[goal.N - 1].Id);
                break;
            case "spirit":
                var site = FieldShrineMaps.HellSites[goal.N - 1];
                cave.HellAwake.Add(site.Id);
                cave.HellDoors.AddRange(site.Doors.Select(door => $"{site.Id}:{door.Group}").Distinct());
                cave.HellPuzzleDone |= site.Kind == "puzzle";
                cave.HellGateOpen = goal.N == FieldShrineMaps.HellSites.Length;
                break;
        }
    }

    /// <summary>Makes the hero's sword and cape again with other luck, which decides their bonuses.</summary>
    public static void RerollWornGearBonuses()
    {
        foreach (var category in (GearCategory[])[GearCategory.Weapon, GearCategory.Armor])
            if (CraftBalance.WornTier(category) is var tier and > 0) ForgeGear(category, tier);
    }

    /// <summary>Makes a piece of gear and removes the one before, which the forge uses up.</summary>
    private static void ForgeGear(GearCategory category, int tier)
    {
        var piece = CraftBalance.MakeGear(category, tier);
        CraftBalance.List(category).Clear();
        CraftBalance.List(category).Add(piece);
        CraftBalance.Equip(category, piece.Id);
        if (CraftBalance.Cost(category, tier).TryGetValue("b_token", out var tokens)) Inventory.RemoveMat("b_token", tokens);
    }

    private static void RecordBossVictory(string bossId, int difficulty, UserData data)
    {
        Inventory.ForceAdd("b_token", BossBalance.Tokens(bossId, difficulty, out _));
        data.Camp.Cleared[bossId] = difficulty;
        if (!data.Cave.BossDown.Contains(bossId)) data.Cave.BossDown.Add(bossId);
        // Leave out accessories that depend on luck.
        if (BossBalance.IsAccessoryGuaranteed(BossBalance.Get(bossId)!)) GiveAccessoryWonFromBoss(bossId, difficulty);
    }
}
