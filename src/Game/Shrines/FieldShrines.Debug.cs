using Lampwarren.Game.Shrines.Crystal;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Shrines;

// Commands for developers: go to a puzzle, or play it again.
public sealed partial class FieldShrines
{
    /// <summary>Returns where to put the hero to see a puzzle. "hgate" is the gate of hell, and an unknown id stands for the crystal gate.</summary>
    public Vector2 DebugSpot(string id)
    {
        if (id == "hgate") return HellGate.HeroPositionInCutscene;
        // An id of a site of hell may have an ending: "h2" is the spirit of the site h2, "h2in" its entrance, and "h2boss" its boss.
        var ending = Array.Find(["boss", "in"], s => id.EndsWith(s, StringComparison.Ordinal)) ?? "";
        var idWithoutEnding = id[..^ending.Length];
        if (FieldShrineMaps.HellGet(idWithoutEnding) is { } site)
            return GetHeroPositionInHellSite(site, isAtBoss: ending == "boss", isAtEntrance: ending == "in");
        // The hero is put below shrines and altars. The second number is his distance from them, in cells.
        foreach (var (maps, distance) in new[] { (FieldShrineMaps.Shrines, 2), (FieldShrineMaps.Frosts, 2.5f), (FieldShrineMaps.Altars, 3) })
            if (Array.Find(maps, m => m.Id == id) is { } map) return new(map.Ax, map.Ay - distance);
        return CrystalGate.HeroPositionInCutscene - new Vector2(0, 0.4f);
    }

    private static Vector2 GetHeroPositionInHellSite(FieldShrineMaps.HellSite site, bool isAtBoss, bool isAtEntrance)
    {
        // The hero is put below the boss or the spirit.
        if (isAtBoss && site.HasBoss) return new(site.BossCell.X + 0.5f, site.BossCell.Y - 6.5f);
        if (!isAtEntrance) return new(site.Ax, site.Ay - 1.6f);
        // The entrance is the room at the lower or upper edge of the site. Return the point in the next room that is nearest to the entrance.
        var entrance = Array.Find(site.Rooms, r => r.Y == 0 || r.Y + r.SpanToLastCellY == site.H - 1);
        var firstRowOfNextRoom = entrance.Y == 0 ? entrance.SpanToLastCellY + 1 : entrance.Y - 1;
        return new(site.X0 + entrance.X + entrance.SpanToLastCellX / 2f + 0.5f, site.Y0 + firstRowOfNextRoom + 0.5f);
    }

    public string DebugState() =>
        $"shrine {ShrineAwakeCount} broke {Data.ShrineBroke.Count} frost {FrostAwakeCount} altar {AltarDoneCount} gate {GateOpenNow} cut {InCut} " +
        $"hell {HellGate.SolvedPuzzleCount} hgate {HellGateOpenNow}";

    /// <summary>Wakes a spirit of hell, even if the puzzles of its site aren't solved.</summary>
    public void WakeHell(string id)
    {
        if (FieldShrineMaps.HellGet(id) is { } site) spirits.Wake(site);
    }

    public void DebugBreakAltar(string id)
    {
        if (!InCut && Array.Find(puzzles, c => c is Altar { IsBroken: false } altar && altar.Map.Id == id) is Altar found) found.Break();
    }

    /// <summary>Repairs all altars and closes the crystal gate.</summary>
    public void DebugResetAltars()
    {
        if (InCut) return; // Don't disturb a cutscene.
        Data.AltarDone.Clear();
        Data.GateOpen = false;
        foreach (var puzzle in puzzles)
            if (puzzle is Altar or Crystal.CrystalGate) puzzle.RestartFromBeginning();
        field!.Save!.Write(field);
    }

    /// <summary>Lets the spirits sleep again, and closes the doors and the gate of hell.</summary>
    public void DebugResetHell()
    {
        Data.HellAwake.Clear();
        Data.HellDoors.Clear();
        Data.HellGateOpen = Data.HellPuzzleDone = false;
        doors.RestartFromBeginning();
        braziers.RestartFromBeginning();
        HellGate.RestartFromBeginning();
        field!.Save!.Write(field);
    }
}
