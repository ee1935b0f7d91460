using Lampwarren.Game.Shrines.Crystal;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Shrines;

// For developers who look at the puzzles: going there, and playing them again.
public sealed partial class FieldShrines
{
    /// <summary>Where to stand to see a place.</summary>
    /// <param name="id">
    /// A shrine, an altar or a site of hell; with "in" or "boss" behind it, the way into that site or its boss; "hgate", or anything
    /// else for the crystal gate.
    /// </param>
    public Vector2 DebugSpot(string id)
    {
        if (id == "hgate") return HellGate.CutsceneSpot;
        var part = id.EndsWith("boss", StringComparison.Ordinal) ? "boss" : id.EndsWith("in", StringComparison.Ordinal) ? "in" : "";
        if (FieldShrineMaps.HellGet(id[..^part.Length]) is { } site)
        {
            // The way in lies at the lower or upper edge.
            var door = Array.Find(site.Rooms, r => r.Y == 0 || r.Y + r.H + 1 == site.H);
            return part switch
            {
                "in" => new(site.X0 + door.X + door.W / 2f + 0.5f, site.Y0 + (door.Y + door.H + 1 == site.H ? door.Y - 0.5f : door.Y + door.H + 1.5f)),
                "boss" when site.HasBoss => new(site.BossCell.X + 0.5f, site.BossCell.Y - 6.5f),
                _ => new(site.Ax, site.Ay - 1.6f),
            };
        }
        foreach (var (maps, before) in new[] { (FieldShrineMaps.Shrines, 2), (FieldShrineMaps.Frosts, 2.5f), (FieldShrineMaps.Altars, 3) })
            if (Array.Find(maps, m => m.Id == id) is { } map) return new(map.Ax, map.Ay - before);
        return CrystalGate.CutsceneSpot - new Vector2(0, 0.4f);
    }

    public string DebugState() =>
        $"shrine {ShrineAwakeCount} broke {Data.ShrineBroke.Count} frost {FrostAwakeCount} altar {AltarDoneCount} gate {GateOpenNow} cut {InCut} " +
        $"hell {HellGate.DoneCount} hgate {HellGateOpenNow}";

    /// <summary>Wakes a spirit, whether or not its site is done with.</summary>
    public void WakeHell(string id)
    {
        if (FieldShrineMaps.HellGet(id) is { } site) spirits.Wake(site);
    }

    public void DebugBreakAltar(string id)
    {
        if (!InCut && Array.Find(chains, c => c is Altar { IsBroken: false } altar && altar.Map.Id == id) is Altar found) found.Break();
    }

    /// <summary>The altars stand again, and the crystal gate is shut.</summary>
    public void DebugResetAltars()
    {
        if (InCut) return;
        Data.AltarDone.Clear();
        Data.GateOpen = false;
        foreach (var chain in chains)
            if (chain is Altar or Crystal.CrystalGate) chain.Reset();
        field!.Save!.Write(field);
    }

    /// <summary>The spirits sleep again behind their doors, and the gate of hell is shut.</summary>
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
