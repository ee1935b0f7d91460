using Lampwarren.Engine.Inputs;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Pictures;

/// <summary>"CompanionFilm DIR" shows every weapon's aura at work, and every companion, two at a time: following, at rest
/// and with its skill.</summary>
public static class CompanionFilm
{
    public static void Run(string[] args)
    {
        var folder = Directory.CreateDirectory(args.Need(0)).FullName;
        using var stage = new FilmStage();
        stage.Yard(RegionId.Camp);
        var bag = UserDataManager.Instance.Data.Inventory;
        var health = stage.Field.HeroHealth!;
        foreach (var row in Enumerable.Range(10001, 600).Select(GearDB.Get).Where(static row => !string.IsNullOrEmpty(row?.aura)))
        {
            stage.Foe("Mush", new Vector2(1.1f, 0.1f));
            Wear(bag.Weapons, row!.idx, id => bag.WeaponOn = id);
            stage.Strip(Path.Combine(folder, $"aura-{row!.aura}.png"), 8, 5, focus: stage.Middle);
            stage.Field.Spawner!.ClearNear(static _ => true);
            stage.Strip(Path.Combine(folder, $"rest-{row!.aura}.png"), 4, 12, focus: stage.Middle);
        }
        bag.WeaponOn = -1;
        for (var i = 0; i < AccBalance.All.Length; i++)
        {
            // Each with the next one beside it: they keep apart.
            var other = bag.AccOn;
            Wear(bag.Accs, AccBalance.All[i].Idx, id => (bag.AccOn, bag.AccOn2) = (id, other));
            stage.Field.Teleport(stage.Middle + new Vector2(-3, 0));
            health.SetMax(400, fill: true);
            health.Restore(200);
            stage.Foe("Mush", new Vector2(1.6f, 0.1f));
            stage.Pass(60);
            stage.Strip(Path.Combine(folder, $"pet-{AccBalance.All[i].Id}.png"), 24, 18, focus: stage.Middle + new Vector2(-0.5f, 0), each: shot =>
            {
                if (shot == 0) Input.ReportKeyDown(Key.D);
                if (shot == 4) Input.ReportKeyUp(Key.D);
                if (shot % 5 != 4) return;
                health.ClearInvincible();
                health.Hurt(5, stage.Middle);
            });
            stage.Field.Spawner!.ClearNear(static _ => true);
            if (AccBalance.All[i].Type is "star" or "thorn") Throw(stage, Path.Combine(folder, $"throw-{AccBalance.All[i].Id}.png"));
        }
    }

    /// <summary>Stars and thorns live for less than half a second.</summary>
    private static void Throw(FilmStage stage, string path)
    {
        var bag = UserDataManager.Instance.Data.Inventory;
        bag.AccOn2 = -1;
        stage.Field.Teleport(stage.Middle + new Vector2(-1.5f, 0));
        var foe = stage.Foe("Mush", new Vector2(1.5f, 0.1f));
        // Worn anew, he begins to count anew.
        var worn = bag.AccOn;
        bag.AccOn = -1;
        stage.Pass(2);
        bag.AccOn = worn;
        var every = AccBalance.PetOf(AccBalance.Worn(1))!.Every;
        stage.Skip(Math.Max((int)(60 * every) - 6, 40));
        stage.Field.HeroHealth!.ClearInvincible();
        stage.Field.HeroHealth.Hurt(5, foe.Position);
        stage.Strip(path, 24, 2, focus: stage.Middle + new Vector2(-0.2f, 0));
        stage.Field.Spawner!.ClearNear(static _ => true);
    }

    private static void Wear(List<GearItem> items, int idx, Action<int> on)
    {
        var item = Inventory.NewItem(idx);
        items.Add(item);
        on(item.Id);
        Inventory.NotifyChanged();
    }
}
