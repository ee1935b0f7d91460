using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Rules.Bosses;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Missions;
using Lampwarren.Game.Rules.Training;

namespace Lampwarren.Bench.Fighting;

/// <summary>What a player owns when the missions send him to a boss.</summary>
internal static class FairGear
{
    /// <summary>What he has learned by then who digs about as much for the trainer as the missions make him dig.</summary>
    private static readonly Dictionary<string, (int Combo, int Attack, int Speed)> Trained = new()
    {
        ["moss"] = (1, 3, 0), ["queen"] = (1, 5, 0), ["crystal"] = (1, 10, 3), ["penguin"] = (2, 12, 5),
        ["sanctuary"] = (2, 18, 8), ["twins"] = (3, 25, 10),
    };

    /// <summary>Forges and builds what the missions ask for until they name this boss, and answers which mission that is.</summary>
    public static int Earn(string boss, int diff, bool trained)
    {
        var data = UserDataManager.Instance.Data;
        var mission = FollowMissions(boss, diff, data.Camp);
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

    /// <summary>The accessory that a first win surely gives, worn at once.</summary>
    public static void TakePet(string boss, int diff)
    {
        var data = UserDataManager.Instance.Data;
        // Of two fights one gives the first pet.
        if (!BossBalance.AccIsSure(BossBalance.Get(boss)!) && (boss, diff) != ("slime", 2)) return;
        data.Camp.KeyAcc[boss] = true;
        var (bag, piece) = (data.Inventory, BossRewards.MakeAcc(boss, diff)!);
        bag.Accs.Add(piece);
        if (bag.AccOn < 0) bag.AccOn = piece.Id;
        else bag.AccOn2 = piece.Id;
    }

    private static int FollowMissions(string boss, int diff, CampData camp)
    {
        for (var i = 0; i < MissionBalance.Count; i++)
        {
            var goal = MissionBalance.Get(i)!.Goal;
            if (goal.Type == "boss" && goal.Boss == boss && goal.N == diff) return i;
            // It waits at the camp's edge, and lasts for the first fight.
            camp.BlessPending = MissionBalance.Get(i)!.Reward.Bless;
            if (goal.Type == "camp") camp.Lv = goal.N;
            if (goal.Type == "boss") TakePet(goal.Boss!, goal.N);
            if (goal is not { Type: "gear", Cat: "weapon" or "pick" or "armor" or "any" }) continue;
            var kind = goal.Cat switch { "armor" => CraftBalance.Cat.Armor, "pick" => CraftBalance.Cat.Pick, _ => CraftBalance.Cat.Weapon };
            var piece = CraftBalance.MakeGear(kind, goal.N);
            CraftBalance.List(kind).Add(piece);
            CraftBalance.Equip(kind, piece.Id);
        }
        return MissionBalance.Count;
    }
}
