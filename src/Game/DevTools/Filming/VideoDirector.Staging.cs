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

// Getting the hero and the cave ready.
public sealed partial class VideoDirector
{
    private const int SightReach = 24, PickTier = 7;

    private static readonly Vector2[] Around = [new(1.8f, 0.5f), new(-1.6f, 1), new(0.6f, 2), new(-1, -1.5f), new(1.6f, -1.4f), new(2.6f, 1.6f)];

    private Vector2 Here => this.field.Hero!.Object.WorldPosition;

    private static void Wear(CraftBalance.Cat cat, GearItem? piece)
    {
        if (piece == null) return;
        CraftBalance.List(cat).Add(piece);
        CraftBalance.Equip(cat, piece.Id);
    }

    /// <summary>The accessory's number, or −1 when the boss has none.</summary>
    private static int TakeAcc(string boss)
    {
        if (BossRewards.MakeAcc(boss, 2) is not { } acc) return -1;
        UserDataManager.Instance.Data.Inventory.Accs.Add(acc);
        return acc.Id;
    }

    private void Prep()
    {
        CheatFlags.God = CheatFlags.NoSave = true;
        Log.Info("[Video] nothing is saved until the game starts anew");
        if (IntroComic.Playing) SceneTree.Scene.GetInSelfOrChildren<IntroComic>()?.Over();
        EndTutorial();

        var data = UserDataManager.Instance.Data;
        data.Camp.Frame = "rainbow";
        data.Currency.Add(CurrencyType.Gem, 12_850);
        Wear(CraftBalance.Cat.Armor, CraftBalance.MakeGear(CraftBalance.Cat.Armor, 10));
        Wear(CraftBalance.Cat.Pick, CraftBalance.MakeGear(CraftBalance.Cat.Pick, Math.Min(PickTier, CraftBalance.MaxTier(CraftBalance.Cat.Pick))));
        Wear(CraftBalance.Cat.Weapon, GearDB.Make(10502, 0));
        (data.Inventory.AccOn, data.Inventory.AccOn2) = (TakeAcc("slime"), TakeAcc("mine"));
        var lantern = (LanternBalance.Of("lava") ?? LanternBalance.All[^1]).Id;
        LanternBalance.Give(lantern);
        LanternBalance.Equip(lantern);
        Inventory.NotifyChanged();
        FieldHud.Instance?.BumpBag();
    }

    private void EndTutorial()
    {
        FieldTutorial.Skip(UserDataManager.Instance.Data.Camp);
        if (field.Object.Get<FieldTutorial>() is { } tutorial)
        {
            tutorial.Destroy();
            GameField.Freeze(tutorial, false);
            field.Hero?.LockInput(tutorial, false);
        }
        TutorialView.Instance?.Clear();
    }

    /// <summary>Goes to a place with this weapon and waits until the region's name is gone.</summary>
    private IEnumerator<Wait> Stage(float zoom, GearItem? weapon, Func<Vector2> place, float clear)
    {
        field.FieldCamera!.Zoom = zoom;
        Wear(CraftBalance.Cat.Weapon, weapon);
        Tp(place());
        Clear(clear);
        yield return Pass(5);
    }

    private void Tp(Vector2 point)
    {
        field.Teleport(point);
        var here = CellPos.FromPoint(Here);
        for (var y = here.Y - SightReach; y <= here.Y + SightReach; y++)
            for (var x = here.X - SightReach; x <= here.X + SightReach; x++) field.Sight!.MarkSeen(x, y);
        field.Sight!.ForceUpdate();
    }

    private void Clear(float reach) => field.Spawner?.ClearNear(p => Vector2.DistanceSquared(p, Here) < reach * reach);

    private void Stick(Vector2 direction, bool on)
    {
        stick = direction.LengthSquared() > 0.0001f ? Vector2.Normalize(direction) : default;
        stickOn = on && stick != default;
        if (!stickOn && Joystick is { IsAlive: true, IsActive: true } held) held.Release();
    }

    /// <summary>Where to stand west of the best row of at least so many walls, the more ore the better.</summary>
    private CellPos FindVein(CellPos from, int n)
    {
        const int Reach = 30, Longest = 8;
        var world = field.World!;
        var (best, top) = (from, -1);
        for (var y = from.Y - Reach; y <= from.Y + Reach; y++)
        {
            for (var x = from.X - Reach; x <= from.X + Reach; x++)
            {
                if (world.Blocks(x, y) || world.Blocks(x - 1, y) || world.Blocks(x - 2, y)) continue;
                var (walls, ores) = (0, 0);
                for (; walls < Longest && world.Get(x + 1 + walls, y) is { IsBreakable: true, Need: <= PickTier } cell; walls++)
                    if (cell.IsOre) ores++;
                var score = 3 * ores + 2 * walls;
                if (walls >= n && score > top) (best, top) = (new(x - 1, y), score);
            }
        }
        Log.Info($"[Video] vein ({best.X}, {best.Y}) score {top}");
        return best;
    }

    /// <summary>The nearest cell with room for a fight around it.</summary>
    private CellPos OpenArea(CellPos from)
    {
        const int Rings = 40, Enough = 57;
        for (var ring = 0; ring < Rings; ring++)
            for (var y = from.Y - ring; y <= from.Y + ring; y++)
                for (var x = from.X - ring; x <= from.X + ring; x++)
                    if (Math.Max(Math.Abs(x - from.X), Math.Abs(y - from.Y)) == ring && Free(x, y) > Enough) return new(x, y);
        return from;

        int Free(int cx, int cy)
        {
            var free = 0;
            for (var y = cy - 3; y <= cy + 3; y++)
                for (var x = cx - 4; x <= cx + 4; x++)
                    if (!field.World!.Blocks(x, y)) free++;
            return free;
        }
    }

    /// <summary>One of each monster that lives here.</summary>
    private void Spawn()
    {
        if (field.Spawner is not { } spawner) return;
        var region = Array.FindIndex(spawner.regions, r => r.id == field.Region.Key);
        for (var i = 0; i < Around.Length; i++) spawner.DebugSpawn(Around[i], region, i);
    }

    private IEnumerable<FieldHazards.Hz> Vents() => field.Hazards?.All.Where(h =>
        h.Kind == FieldHazards.K.Vent && Vector2.Distance(new Vector2(h.X, h.Y) / GameUnits.HtmlCellPx, Here) < 16) ?? [];

    private void Erupt()
    {
        foreach (var vent in Vents()) (vent.Fire, vent.Cd) = (1, 3);
    }

    /// <summary>The chests of beaten bosses would give the end away.</summary>
    private static void HideChest()
    {
        var views = new List<SpriteView>();
        SceneTree.Scene.GetAllInSelfOrChildren(views);
        foreach (var view in views)
            if (view.Sprite?.Name.StartsWith("chest-royal", StringComparison.Ordinal) == true && view.Object.Parent is { } chest) chest.Scale = Vector2.Zero;
    }
}
