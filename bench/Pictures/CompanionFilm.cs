using Lampwarren.Engine.Inputs;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Pictures;

/// <summary>
/// "CompanionFilm DIR" films every weapon aura and every companion. The companions come in pairs: they follow the hero, rest and use
/// their skills.
/// </summary>
public static class CompanionFilm
{
    public static void Run(string[] args)
    {
        var folder = Directory.CreateDirectory(args.GetRequired(0)).FullName;
        using var stage = new FilmStage();
        stage.OpenYard(RegionId.Camp);
        var bag = UserDataManager.Instance.Data.Inventory;
        var health = stage.Field.HeroHealth!;
        // These are the ids of all weapons.
        foreach (var row in Enumerable.Range(10001, 600).Select(GearDB.Get).Where(static row => !string.IsNullOrEmpty(row?.aura)))
        {
            stage.AddMonster("Mush", new Vector2(1.1f, 0.1f));
            Equip(bag.Weapons, row!.idx, id => bag.WeaponOn = id);
            stage.WriteStrip(Path.Combine(folder, $"aura-{row!.aura}.png"), 8, 5, focus: stage.Middle);
            stage.Field.Spawner!.ClearNear(static _ => true);
            stage.WriteStrip(Path.Combine(folder, $"rest-{row!.aura}.png"), 4, 12, focus: stage.Middle);
        }
        bag.WeaponOn = -1;
        for (var i = 0; i < AccBalance.All.Length; i++)
        {
            // Each companion is worn together with the one before, to show that the two don't overlap.
            var other = bag.AccOn;
            Equip(bag.Accs, AccBalance.All[i].Idx, id => (bag.AccOn, bag.AccOn2) = (id, other));
            stage.Field.Teleport(stage.Middle + new Vector2(-3, 0));
            health.SetMax(400, fill: true);
            health.Restore(200);
            stage.AddMonster("Mush", new Vector2(1.6f, 0.1f));
            stage.PlayFrames(60);
            stage.WriteStrip(Path.Combine(folder, $"pet-{AccBalance.All[i].Id}.png"), 24, 18, focus: stage.Middle + new Vector2(-0.5f, 0), beforeEach: shot =>
            {
                if (shot == 0) Input.ReportKeyDown(Key.D);
                if (shot == 4) Input.ReportKeyUp(Key.D);
                if (shot % 5 != 4) return;
                health.ClearInvincible();
                health.Hurt(5, stage.Middle);
            });
            stage.Field.Spawner!.ClearNear(static _ => true);
            if (AccBalance.All[i].Type is "star" or "thorn") FilmThrow(stage, Path.Combine(folder, $"throw-{AccBalance.All[i].Id}.png"));
        }
    }

    /// <summary>Films thrown stars and thorns frame by frame, because they live for less than half a second.</summary>
    private static void FilmThrow(FilmStage stage, string path)
    {
        var bag = UserDataManager.Instance.Data.Inventory;
        bag.AccOn2 = -1;
        stage.Field.Teleport(stage.Middle + new Vector2(-1.5f, 0));
        var enemy = stage.AddMonster("Mush", new Vector2(1.5f, 0.1f));
        // Putting the accessory on again restarts its cooldown.
        var worn = bag.AccOn;
        bag.AccOn = -1;
        stage.PlayFrames(2);
        bag.AccOn = worn;
        var every = AccBalance.PetOf(AccBalance.Worn(1))!.Every;
        stage.SkipFrames(Math.Max((int)(60 * every) - 6, 40));
        stage.Field.HeroHealth!.ClearInvincible();
        stage.Field.HeroHealth.Hurt(5, enemy.Position);
        stage.WriteStrip(path, 24, 2, focus: stage.Middle + new Vector2(-0.2f, 0));
        stage.Field.Spawner!.ClearNear(static _ => true);
    }

    /// <summary>Adds a piece of gear to a list of the bag and equips it.</summary>
    private static void Equip(List<GearItem> items, int idx, Action<int> setWornId)
    {
        var item = Inventory.NewItem(idx);
        items.Add(item);
        setWornId(item.Id);
        Inventory.NotifyChanged();
    }
}
