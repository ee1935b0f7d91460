using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Field;
using Lampwarren.Game.World;

namespace Lampwarren.Tests.Fights.Ring;

/// <summary>Remembers the world before a fight, and finds what is different afterwards.</summary>
internal sealed class FieldBeforeFight
{
    private const int CellsAroundArena = 6;

    private readonly Dictionary<CellPos, CellData> cellsBeforeFight = [];

    public FieldBeforeFight(GameField field, FieldLairs.Lair lair)
    {
        var arena = FieldLairs.Arena(lair);
        for (var y = arena.Y - CellsAroundArena; y < arena.Y + arena.Height + CellsAroundArena; y++)
            for (var x = arena.X - CellsAroundArena; x < arena.X + arena.Width + CellsAroundArena; x++) cellsBeforeFight[new(x, y)] = field.World!.Get(x, y);
        // A beaten boss of hell leaves its door open, so these cells may change.
        if (Array.Find(FieldShrineMaps.HellSites, s => s.Id == lair.Id) is not { } site) return;
        var doors = new List<CellPos>();
        FieldShrineMaps.DoorCells(site, site.BossDoor, doors);
        foreach (var door in doors) cellsBeforeFight.Remove(door);
    }

    /// <summary>Describes everything that the fight has left behind in the cave, on the screen or in the hero's state.</summary>
    public IEnumerable<string> FindDifferences(GameField field)
    {
        var minionCount = field.Spawner!.SummonedMonsterCount;
        if (minionCount > 0) yield return minionCount + " minions";
        // Crystals and the like belong to the namespace of their boss.
        var hittableCount = FieldHittables.All.Count(static h => h.GetType().Namespace!.Contains(".Bosses", StringComparison.Ordinal));
        if (hittableCount > 0) yield return hittableCount + " things to hit";
        var changedCellCount = cellsBeforeFight.Count(before => !field.World!.Get(before.Key).Equals(before.Value));
        if (changedCellCount > 0) yield return changedCellCount + " changed cells";
        if (GameSfx.PlayingLoopCount > 0) yield return GameSfx.PlayingLoopCount + " running sounds";
        foreach (var popup in PopupManager.Instance.OpenPopups) yield return "an open " + popup.GetType().Name;
        if (BossFight.AllowMine) yield return "mining allowed";
        if (GameField.Frozen) yield return "a frozen field";
        if (field.Hero!.InputLocked) yield return "a hero who can't move";
    }
}
