using Lampwarren.Game.Shrines.Crystal;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Shrines;

// Commands for developers: go to a puzzle, or play it again.
public sealed partial class FieldShrines
{
    /// <summary>Returns a position from which a puzzle can be seen. "hgate" is the gate of hell, and an unknown id stands for the crystal gate.</summary>
    public Vector2 DebugSpot(string id)
    {
        if (id == "hgate") return HellGate.CutsceneSpot;
        // An id of a site of hell may have an ending: "h2" is the spirit of the site h2, "h2in" its entrance, and "h2boss" its boss.
        var ending = Array.Find(["boss", "in"], s => id.EndsWith(s, StringComparison.Ordinal)) ?? "";
        var idWithoutEnding = id[..^ending.Length];
        if (FieldShrineMaps.HellGet(idWithoutEnding) is { } site) return GetHellViewpoint(site, ending);
        // Shrines and altars are seen from a point below them. The second number is the distance to this point, in cells.
        foreach (var (maps, distance) in new[] { (FieldShrineMaps.Shrines, 2), (FieldShrineMaps.Frosts, 2.5f), (FieldShrineMaps.Altars, 3) })
            if (Array.Find(maps, m => m.Id == id) is { } map) return new(map.Ax, map.Ay - distance);
        return CrystalGate.CutsceneSpot - new Vector2(0, 0.4f);
    }

    private static Vector2 GetHellViewpoint(FieldShrineMaps.HellSite site, string sitePart)
    {
        // The boss and the spirit are seen from a point below them.
        if (sitePart == "boss" && site.HasBoss) return new(site.BossCell.X + 0.5f, site.BossCell.Y - 6.5f);
        var isEntrance = sitePart == "in";
        var spiritCell = new Vector2(site.Ax, site.Ay);
        if (!isEntrance) return spiritCell - new Vector2(0, 1.6f);
        // The entrance is the room at the lower or upper edge of the site. Return the point where the hero comes from there into the next room.
        var entrance = Array.Find(site.Rooms, r => r.Y == 0 || GetTop(r) == site.H);
        var isAtUpperEdge = GetTop(entrance) == site.H;
        var y = isAtUpperEdge ? entrance.Y - 0.5f : GetTop(entrance) + 0.5f;
        return new(site.X0 + entrance.X + entrance.SpanX / 2f + 0.5f, site.Y0 + y);

        static int GetTop(RoomRect room) => room.Y + room.SpanY + 1; // SpanY is one less than the room's height.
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
            if (puzzle is Altar or Crystal.CrystalGate) puzzle.Reset();
        field!.Save!.Write(field);
    }

    /// <summary>Lets the spirits sleep again, and closes the doors and the gate of hell.</summary>
    public void DebugResetHell()
    {
        Data.HellAwake.Clear();
        Data.HellDoors.Clear();
        Data.HellGateOpen = Data.HellPuzzleDone = false;
        doors.Reset();
        braziers.Reset();
        HellGate.Reset();
        field!.Save!.Write(field);
    }
}
