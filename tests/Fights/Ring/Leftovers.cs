/*
 * Copies the cells in and around a boss's arena on construction, so construct it before the fight,
 * and compares the live field with that copy afterwards. Only cells are compared with their
 * earlier state; the other checks report what is present now, even if it was there before the
 * fight.
 */
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Field;
using Lampwarren.Game.World;

namespace Lampwarren.Tests.Fights.Ring;

/// <summary>Remembers the world before a fight, and finds what is different afterwards.</summary>
internal sealed class Leftovers
{
    /// <summary>
    /// Cells added on each side: an arena 20 cells wide is recorded over 32 columns.
    /// </summary>
    private const int Margin = 6;

    private readonly Dictionary<CellPos, CellData> cells = [];

    public Leftovers(GameField field, FieldLairs.Lair lair)
    {
        var arena = FieldLairs.Arena(lair);
        for (var y = arena.Y - Margin; y < arena.Y + arena.Height + Margin; y++)
            for (var x = arena.X - Margin; x < arena.X + arena.Width + Margin; x++) cells[new(x, y)] = field.World!.Get(x, y);
        // A beaten boss of hell leaves its door open, so these cells may change.
        if (Array.Find(FieldShrineMaps.HellSites, s => s.Id == lair.Id) is not { } site) return;
        var doors = new List<CellPos>();
        FieldShrineMaps.DoorCells(site, site.BossDoor, doors);
        foreach (var door in doors) cells.Remove(door);
    }

    /// <summary>
    /// Runs lazily: each check reads the game only while the result is enumerated, so enumerate it
    /// before the world changes again.
    /// </summary>
    public IEnumerable<string> FindDifferences(GameField field)
    {
        if (field.Spawner!.MonstersWithOwnerCount is > 0 and var minions) yield return minions + " minions";
        if (FieldHittables.All.Count(static h => h.GetType().Namespace!.Contains(".Bosses", StringComparison.Ordinal)) is > 0 and var hittables)
            yield return hittables + " things to hit";
        // Compares end values only, so a cell that was changed and then restored doesn't count.
        if (cells.Count(c => !field.World!.Get(c.Key).Equals(c.Value)) is > 0 and var changed)
            yield return changed + " changed cells";
        if (GameSfx.PlayingLoopCount is > 0 and var loops) yield return loops + " running sounds";
        foreach (var popup in PopupManager.Instance.OpenPopups) yield return "an open " + popup.GetType().Name;
        if (BossFight.AllowMine) yield return "mining allowed";
        if (GameField.Frozen) yield return "a frozen field";
        if (field.Hero!.InputLocked) yield return "a hero who can't move";
    }
}
