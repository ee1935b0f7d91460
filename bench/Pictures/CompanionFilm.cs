using Lampwarren.Engine.Inputs;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Pictures;

/// <summary>"CompanionFilm DIR" films every weapon aura, and every companion while it follows the hero, rests and uses its skills.</summary>
public static class CompanionFilm
{
    public static void Run(string[] args)
    {
        var folder = Directory.CreateDirectory(args.GetRequired(0)).FullName;
        using var stage = new FilmStage();
        stage.CarveEmptyPlaceAndGoThere(RegionId.Camp);
        FilmAuras(stage, folder);
        FilmCompanions(stage, folder);
    }

    private static void FilmAuras(FilmStage stage, string folder)
    {
        var bag = UserDataManager.Instance.Data.Inventory;
        // Weapons have ids from 10001 to 10600.
        foreach (var row in Enumerable.Range(10001, 600).Select(GearDB.Get).Where(static row => !string.IsNullOrEmpty(row?.aura)))
        {
            stage.AddMonster("Mush", new Vector2(1.1f, 0.1f));
            AddAndEquip(bag.Weapons, row!.idx, id => bag.WeaponOn = id);
            stage.WriteStrip(Path.Combine(folder, $"aura-{row.aura}.png"), pictureCount: 8, framesApart: 5, focus: stage.ClearedPlaceMiddle);
            // Without a monster, the hero rests.
            stage.Field.Spawner!.ClearNear(static _ => true);
            stage.WriteStrip(Path.Combine(folder, $"rest-{row.aura}.png"), pictureCount: 4, framesApart: 12, focus: stage.ClearedPlaceMiddle);
        }
        bag.WeaponOn = -1;
    }

    private static void FilmCompanions(FilmStage stage, string folder)
    {
        var bag = UserDataManager.Instance.Data.Inventory;
        var health = stage.Field.HeroHealth!;
        foreach (var acc in AccBalance.All)
        {
            // Each accessory that the hero wears brings a companion. He also wears the previous accessory, to show that two companions don't overlap.
            var previousAccessoryId = bag.AccOn;
            AddAndEquip(bag.Accs, acc.Idx, id => (bag.AccOn, bag.AccOn2) = (id, previousAccessoryId));
            stage.Field.Teleport(stage.ClearedPlaceMiddle + new Vector2(-3, 0));
            // Half of the health is missing, so that companions can heal the hero.
            health.SetMax(400, fill: true);
            health.Restore(200);
            stage.AddMonster("Mush", new Vector2(1.6f, 0.1f));
            stage.PlayFrames(60);
            var path = Path.Combine(folder, $"pet-{acc.Id}.png");
            stage.WriteStrip(path, pictureCount: 24, framesApart: 18, focus: stage.ClearedPlaceMiddle + new Vector2(-0.5f, 0), beforeEach: shot =>
            {
                // The hero runs to the monster, and the companions follow him.
                if (shot == 0) Input.ReportKeyDown(Key.D);
                if (shot == 4) Input.ReportKeyUp(Key.D);
                // Hurt him now and then, because some companions react to that.
                if (shot % 5 == 4) HurtHero(stage, attackerPosition: stage.ClearedPlaceMiddle);
            });
            stage.Field.Spawner!.ClearNear(static _ => true);
            if (acc.Type is "star" or "thorn") FilmAttackOfCurrentCompanion(stage, Path.Combine(folder, $"throw-{acc.Id}.png"));
        }
    }

    /// <summary>Films a companion that throws a star every few seconds, or one that raises thorns when the hero is hurt.</summary>
    private static void FilmAttackOfCurrentCompanion(FilmStage stage, string path)
    {
        var bag = UserDataManager.Instance.Data.Inventory;
        bag.AccOn2 = -1;
        stage.Field.Teleport(stage.ClearedPlaceMiddle + new Vector2(-1.5f, 0));
        var enemy = stage.AddMonster("Mush", new Vector2(1.5f, 0.1f));
        // Take the accessory in slot 1 (AccOn) off and put it on again, so that a new companion comes, whose cooldown begins now.
        var accessoryId = bag.AccOn;
        bag.AccOn = -1;
        stage.PlayFrames(2);
        bag.AccOn = accessoryId;
        // Begin the film six frames before the first star. Thorns appear when the hero is hurt, so they only need the companion to be there.
        const int FramesUntilCompanionIsThere = 40;
        var secondsBetweenStars = AccBalance.PetOf(AccBalance.Worn(slot: 1))!.Every;
        stage.FastForward(Math.Max((int)(60 * secondsBetweenStars) - 6, FramesUntilCompanionIsThere));
        HurtHero(stage, attackerPosition: enemy.Position);
        // Film every second frame, because stars and thorns live for less than half a second.
        stage.WriteStrip(path, pictureCount: 24, framesApart: 2, focus: stage.ClearedPlaceMiddle + new Vector2(-0.2f, 0));
        stage.Field.Spawner!.ClearNear(static _ => true);
    }

    private static void HurtHero(FilmStage stage, Vector2 attackerPosition)
    {
        stage.Field.HeroHealth!.ClearInvincible();
        stage.Field.HeroHealth.Hurt(5, attackerPosition);
    }

    private static void AddAndEquip(List<GearItem> items, int gearIdx, Action<int> equipItemWithId)
    {
        var item = Inventory.NewItem(gearIdx);
        items.Add(item);
        equipItemWithId(item.Id);
        Inventory.NotifyChanged();
    }
}
