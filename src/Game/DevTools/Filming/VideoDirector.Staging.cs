using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Hud.Tutorial;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Story;

namespace Lampwarren.Game.DevTools.Filming;

// Prepares the hero and the cave for each scene.
public sealed partial class VideoDirector
{
    private const int RevealedRadiusCells = 24, PickTier = 7, ArmorTier = 10;

    private static readonly Vector2[] MonsterOffsets = [new(1.8f, 0.5f), new(-1.6f, 1), new(0.6f, 2), new(-1, -1.5f), new(1.6f, -1.4f), new(2.6f, 1.6f)];

    private Vector2 HeroPosition => this.field.Hero!.Object.WorldPosition;

    private static void AddAndEquip(CraftBalance.Cat category, GearItem? piece)
    {
        if (piece == null) return;
        CraftBalance.List(category).Add(piece);
        CraftBalance.Equip(category, piece.Id);
    }

    /// <summary>Gives the hero the boss's accessory. Returns its id, or −1 when the boss has none.</summary>
    private static int GiveRewardAccessoryAndGetId(string boss)
    {
        if (BossRewards.CreateAccessory(boss, difficulty: 2) is not { } acc) return -1;
        UserDataManager.Instance.Data.Inventory.Accs.Add(acc);
        return acc.Id;
    }

    private void PrepareHero()
    {
        // Give the hero good gear and many gems for the trailer. The player's save stays as it is.
        CheatFlags.God = CheatFlags.NoSave = true;
        Log.Info("[Video] Nothing is saved until the game is restarted.");
        if (IntroComic.Playing) SceneTree.SceneRoot.GetInSelfOrChildren<IntroComic>()?.Over();
        EndTutorial();

        var data = UserDataManager.Instance.Data;
        data.Camp.Frame = "rainbow"; // The portrait's frame.
        data.Currency.Add(CurrencyType.Gem, 12_850);
        AddAndEquip(CraftBalance.Cat.Armor, CraftBalance.MakeGear(CraftBalance.Cat.Armor, ArmorTier));
        AddAndEquip(CraftBalance.Cat.Pick, CraftBalance.MakeGear(CraftBalance.Cat.Pick, Math.Min(PickTier, CraftBalance.MaxTier(CraftBalance.Cat.Pick))));
        AddAndEquip(CraftBalance.Cat.Weapon, GearDB.Make(StarlightSwordId, staffGrade: 0));
        // The hero wears the accessories of two bosses.
        (data.Inventory.AccOn, data.Inventory.AccOn2) = (GiveRewardAccessoryAndGetId("slime"), GiveRewardAccessoryAndGetId("mine"));
        var lantern = (LanternBalance.Of("lava") ?? LanternBalance.All[^1]).Id;
        LanternBalance.Give(lantern);
        LanternBalance.Equip(lantern);
        Inventory.NotifyChanged();
        FieldHud.Instance?.BumpBag(); // Animates the bag button.
    }

    private void EndTutorial()
    {
        FieldTutorial.MarkAllAsDone(UserDataManager.Instance.Data.Camp);
        if (field.Object.Get<FieldTutorial>() is { } tutorial)
        {
            // A destroyed tutorial no longer unfreezes the field and unlocks the hero's controls at its end. So do both here.
            tutorial.Destroy();
            GameField.Freeze(tutorial, isFrozen: false);
            field.Hero?.LockInput(tutorial, isLocked: false);
        }
        TutorialView.Instance?.Clear();
    }

    /// <summary>Moves the hero to a place, gives him a weapon and waits until the region's name has disappeared.</summary>
    private IEnumerator<Wait> GoToPlace(float zoom, GearItem? weapon, Func<Vector2> place, float clearedRadius)
    {
        field.FieldCamera!.Zoom = zoom;
        AddAndEquip(CraftBalance.Cat.Weapon, weapon);
        TeleportAndReveal(place());
        ClearMonsters(clearedRadius);
        yield return WaitSeconds(5);
    }

    /// <summary>Moves the hero and shows the cave around him on the map, as if he had been there before.</summary>
    private void TeleportAndReveal(Vector2 point)
    {
        field.Teleport(point);
        var here = CellPos.FromPoint(HeroPosition);
        for (var y = here.Y - RevealedRadiusCells; y <= here.Y + RevealedRadiusCells; y++)
            for (var x = here.X - RevealedRadiusCells; x <= here.X + RevealedRadiusCells; x++) field.Sight!.MarkSeen(x, y);
        field.Sight!.ForceUpdate();
    }

    private void ClearMonsters(float radius) => field.Spawner?.ClearNear(p => Vector2.DistanceSquared(p, HeroPosition) < radius * radius);

    /// <summary>Moves the hero in this direction until the next call.</summary>
    /// <param name="isHeld">False releases the stick.</param>
    private void SetStick(Vector2 direction, bool isHeld)
    {
        stickDirection = direction.LengthSquared() > 0.0001f ? Vector2.Normalize(direction) : default;
        isStickHeld = isHeld && stickDirection != default;
        if (!isStickHeld && Joystick is { IsAlive: true, IsActive: true } held) held.Release();
    }

    private CellPos FindMiningPlace(CellPos from, int minWallsInRow)
    {
        // The hero needs three free cells and stands in the middle one. From there he digs to the right, into a row of walls with as much ore as possible.
        const int SearchRadius = 30, MaxWalls = 8;
        var world = field.World!;
        var (bestPlace, bestScore) = (from, -1);
        for (var y = from.Y - SearchRadius; y <= from.Y + SearchRadius; y++)
        {
            for (var x = from.X - SearchRadius; x <= from.X + SearchRadius; x++)
            {
                var areThreeCellsFree = !world.Blocks(x, y) && !world.Blocks(x - 1, y) && !world.Blocks(x - 2, y);
                if (!areThreeCellsFree) continue;
                // To the right of the free cells, count the walls that the hero's pickaxe can break. "Need" is the tier of pickaxe that a wall needs.
                var middleCell = new CellPos(x - 1, y);
                var (walls, ores) = (0, 0);
                for (; walls < MaxWalls && world.Get(x + 1 + walls, y) is { IsBreakable: true, Need: <= PickTier } cell; walls++)
                    if (cell.IsOre) ores++;
                var score = 3 * ores + 2 * walls;
                if (walls >= minWallsInRow && score > bestScore) (bestPlace, bestScore) = (middleCell, score);
            }
        }
        Log.Info($"[Video] vein ({bestPlace.X}, {bestPlace.Y}) score {bestScore}");
        return bestPlace;
    }

    private CellPos FindOpenArea(CellPos from)
    {
        // A fight needs open ground. So look in rings around the start for the middle of an area in which at least 58 of 63 cells are open.
        const int Rings = 40, MinOpenCells = 58;
        for (var ring = 0; ring < Rings; ring++)
            for (var y = from.Y - ring; y <= from.Y + ring; y++)
                for (var x = from.X - ring; x <= from.X + ring; x++)
                    if (Math.Max(Math.Abs(x - from.X), Math.Abs(y - from.Y)) == ring && CountOpenCells(x, y) >= MinOpenCells) return new(x, y);
        return from;

        // Counts the open cells in a rectangle of 9 by 7 cells around a cell.
        int CountOpenCells(int cx, int cy)
        {
            var open = 0;
            for (var y = cy - 3; y <= cy + 3; y++)
                for (var x = cx - 4; x <= cx + 4; x++)
                    if (!field.World!.Blocks(x, y)) open++;
            return open;
        }
    }

    /// <summary>Adds six monsters of this region around the hero, of different kinds if there are enough.</summary>
    private void SpawnMonsters()
    {
        if (field.Spawner is not { } spawner) return;
        var region = Array.FindIndex(spawner.regions, r => r.id == field.Region.Key);
        for (var i = 0; i < MonsterOffsets.Length; i++) spawner.DebugSpawn(MonsterOffsets[i], region, i);
    }

    private IEnumerable<FieldHazards.Hz> FindVents() => field.Hazards?.All.Where(h =>
        h.Kind == FieldHazards.K.Vent && Vector2.Distance(new Vector2(h.X, h.Y) / GameUnits.HtmlCellPx, HeroPosition) < 16) ?? [];

    private void EruptVents()
    {
        foreach (var vent in FindVents()) (vent.Fire, vent.Cd) = (1, 3);
    }

    /// <summary>Hides the chests of beaten bosses, because they would show how the fight ends.</summary>
    private static void HideExistingChests()
    {
        var views = new List<SpriteView>();
        SceneTree.SceneRoot.GetAllInSelfOrChildren(views);
        foreach (var view in views)
            if (view.Sprite?.Name.StartsWith("chest-royal", StringComparison.Ordinal) == true && view.Object.Parent is { } chest) chest.Scale = Vector2.Zero;
    }
}
