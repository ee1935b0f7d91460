using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Bosses;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Missions;
using Lampwarren.Game.Rules.Training;
using Lampwarren.Game.World;
using Cat = Lampwarren.Game.Rules.Gear.CraftBalance.Cat;

namespace Lampwarren.Bench.Fighting;

/// <summary>What a player owns when the missions send him to a boss.</summary>
internal static class FairGear
{
    /// <summary>What he has learned by then who digs about as much for the trainer as the missions make him dig.</summary>
    private static readonly Dictionary<string, (int Combo, int Attack, int Speed)> Trained = new()
    {
        ["moss"] = (1, 3, 0), ["queen"] = (1, 5, 0), ["crystal"] = (1, 10, 3), ["penguin"] = (2, 12, 5),
        ["sanctuary"] = (2, 18, 8), ["hellbat"] = (3, 25, 10), ["helldragon"] = (3, 25, 10), ["twins"] = (3, 25, 10),
    };

    /// <summary>Forges and builds what the missions ask for until they name this boss, and answers which mission that is.</summary>
    public static int Earn(string boss, int diff, bool trained)
    {
        var mission = MissionOf(boss, diff);
        Follow(mission);
        // No mission asks for the last cape, but nobody goes to the last fight without it.
        if (mission == MissionBalance.Count) Forge(Cat.Armor, CraftBalance.MaxTier(Cat.Armor));
        if (trained && Knows(boss)) Train(boss);
        TrainBalance.NotifyChanged();
        return mission;
    }

    /// <summary>It's said how well he is trained when he meets this boss first.</summary>
    public static bool Knows(string boss) => Trained.ContainsKey(boss);

    public static void Train(string boss)
    {
        var (lv, (combo, attack, speed)) = (UserDataManager.Instance.Data.Train.Lv, Trained[boss]);
        (lv["combo"], lv["atk"], lv["aspd"]) = (combo, attack, speed);
        TrainBalance.NotifyChanged();
    }

    /// <summary>What he has when he begins a mission, from 0: the gear and the camp, and what he learned for the last boss so far.</summary>
    public static void Dress(int mission)
    {
        Follow(mission);
        var last = MissionBalance.List.Take(mission + 1).LastOrDefault(static m => m.Goal.Type == "boss" && Knows(m.Goal.Boss!));
        if (last != null) Train(last.Goal.Boss!);
        TrainBalance.NotifyChanged();
    }

    /// <summary>A boss's accessory, worn at once.</summary>
    public static void TakePet(string boss, int diff)
    {
        var data = UserDataManager.Instance.Data;
        data.Camp.KeyAcc[boss] = true;
        var (bag, piece) = (data.Inventory, BossRewards.MakeAcc(boss, diff)!);
        bag.Accs.Add(piece);
        if (bag.AccOn < 0) bag.AccOn = piece.Id;
        else bag.AccOn2 = piece.Id;
    }

    /// <summary>Forges, builds, wakes and beats what the missions before this one ask for.</summary>
    public static void Follow(int mission)
    {
        for (var i = 0; i < mission; i++) Do(MissionBalance.Get(i)!, UserDataManager.Instance.Data);
    }

    /// <summary>
    /// Which mission names this boss, or the spirit that he guards, from 0; who fights one that none of them names has done
    /// them all.
    /// </summary>
    public static int MissionOf(string boss, int diff)
    {
        var spirit = Array.FindIndex(FieldShrineMaps.HellSites, s => s.Battle == boss) + 1;
        var i = Array.FindIndex([.. MissionBalance.List], m => spirit > 0 ? m.Goal.Type == "spirit" && m.Goal.N == spirit
            : m.Goal.Type == "boss" && m.Goal.Boss == boss && m.Goal.N == diff);
        return i < 0 ? MissionBalance.Count : i;
    }

    private static void Do(MissionBalance.Mission mission, UserData data)
    {
        var (goal, camp, cave) = (mission.Goal, data.Camp, data.Cave);
        // It waits at the camp's edge, and lasts for the first fight.
        camp.BlessPending = mission.Reward.Bless;
        switch (goal.Type)
        {
            case "camp":
                camp.Lv = goal.N;
                break;
            case "region":
                camp.Regions.Add(goal.Region!);
                break;
            case "gear":
                Forge(goal.Cat switch { "armor" => Cat.Armor, "pick" => Cat.Pick, _ => Cat.Weapon }, goal.N);
                break;
            case "boss":
                Beat(goal.Boss!, goal.N, data);
                break;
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

    /// <summary>Sword and cape once more, with other luck.</summary>
    public static void Reforge()
    {
        foreach (var cat in (Cat[])[Cat.Weapon, Cat.Armor])
            if (CraftBalance.WornTier(cat) is var tier and > 0) Forge(cat, tier);
    }

    /// <summary>The piece before is used up.</summary>
    private static void Forge(Cat cat, int tier)
    {
        var piece = CraftBalance.MakeGear(cat, tier);
        CraftBalance.List(cat).Clear();
        CraftBalance.List(cat).Add(piece);
        CraftBalance.Equip(cat, piece.Id);
        if (CraftBalance.Cost(cat, tier).TryGetValue("b_token", out var tokens)) Inventory.RemoveMat("b_token", tokens);
    }

    private static void Beat(string id, int diff, UserData data)
    {
        Inventory.ForceAdd("b_token", BossBalance.Tokens(id, diff, out _));
        data.Camp.Cleared[id] = diff;
        if (!data.Cave.BossDown.Contains(id)) data.Cave.BossDown.Add(id);
        // Others come by luck.
        if (BossBalance.AccIsSure(BossBalance.Get(id)!)) TakePet(id, diff);
    }
}
