using Lampwarren.Game.Shrines.Crystal;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Shrines;

// Commands for developers: go to a puzzle, or play it again.
public sealed partial class FieldShrines
{
    /// <summary>Returns a position from which a puzzle can be seen.</summary>
    /// <param name="id">
    /// Id of a shrine, an altar or a site of hell. For a site of hell, add "in" for its entrance or "boss" for its boss. "hgate" is the gate
    /// of hell. Any other id stands for the crystal gate.
    /// </param>
    public Vector2 DebugSpot(string id)
    {
        if (id == "hgate") return HellGate.CutsceneSpot;
        var part = id.EndsWith("boss", StringComparison.Ordinal) ? "boss" : id.EndsWith("in", StringComparison.Ordinal) ? "in" : "";
        if (FieldShrineMaps.HellGet(id[..^part.Length]) is { } site)
        {
            // The entrance is in the room at the lower or upper edge of the site.
            var door = Array.Find(site.Rooms, r => r.Y == 0 || r.Y + r.SpanY + 1 == site.H);
            return part switch
            {
                "in" => new(site.X0 + door.X + door.SpanX / 2f + 0.5f, site.Y0 + (door.Y + door.SpanY + 1 == site.H ? door.Y - 0.5f : door.Y + door.SpanY + 1.5f)),
                "boss" when site.HasBoss => new(site.BossCell.X + 0.5f, site.BossCell.Y - 6.5f),
                _ => new(site.Ax, site.Ay - 1.6f),
            };
        }
        // Shrines and altars are seen from a point below them. The second number is the distance to this point, in cells.
        foreach (var (maps, before) in new[] { (FieldShrineMaps.Shrines, 2), (FieldShrineMaps.Frosts, 2.5f), (FieldShrineMaps.Altars, 3) })
            if (Array.Find(maps, m => m.Id == id) is { } map) return new(map.Ax, map.Ay - before);
        return CrystalGate.CutsceneSpot - new Vector2(0, 0.4f);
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
        if (InCut) return;
        Data.AltarDone.Clear();
        Data.GateOpen = false;
        foreach (var chain in puzzles)
            if (chain is Altar or Crystal.CrystalGate) chain.Reset();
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
