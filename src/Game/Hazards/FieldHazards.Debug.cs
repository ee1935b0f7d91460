using System.Text;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.World;
using HazardKind = Lampwarren.Game.Hazards.FieldHazards.K;

namespace Lampwarren.Game.Hazards;

// Commands for developers.
public sealed partial class FieldHazards
{
    /// <summary>Creates a hazard near the hero. Unknown kinds create a vent. The offset is in cells.</summary>
    public void DebugPlace(string kind, Vector2 offset)
    {
        // "thin" is ice that breaks, and "roll" a lane with snowballs. Comb, Tiles and HBeam are missing, because they need more than a position.
        var k = kind switch
        {
            "vine" => HazardKind.Vine,
            "spore" => HazardKind.Spore,
            "gas" => HazardKind.Gas,
            "honey" => HazardKind.Honey,
            "sand" => HazardKind.Sand,
            "thin" => HazardKind.Thin,
            "roll" => HazardKind.Roll,
            "statue" => HazardKind.Statue,
            "tower" => HazardKind.Tower,
            _ => HazardKind.Vent,
        };
        var at = field!.Hero!.Object.WorldPosition + offset;
        var cell = CellPos.FromPoint(at);
        var hazard = Make(k, at.X * PxPerCell, at.Y * PxPerCell);
        hazard.Chunk = WorldGrid.GetChunkPosition(cell.X, cell.Y);
        if (k == HazardKind.Roll) (hazard.HazardLeftX, hazard.HazardRightX) = (hazard.X - 4 * PxPerCell, hazard.X + 4 * PxPerCell);
        if (k == HazardKind.Tower) FieldHittables.Add(hazard);
        hazards.Add(hazard);
    }

    /// <summary>Returns the number of hazards of each kind, for example "Vine=3 Gas=1 ".</summary>
    public string DebugCounts()
    {
        var text = new StringBuilder();
        foreach (var kind in hazards.GroupBy(static hazard => hazard.Kind)) text.Append($"{kind.Key}={kind.Count()} ");
        return text.ToString();
    }

    /// <summary>Finds the nearest hazard of a kind. Its position is in cells.</summary>
    public bool NearestOf(string kind, Vector2 from, out Vector2 pos)
    {
        var nearest = hazards.Where(hazard => hazard.Kind.ToString().Equals(kind, StringComparison.OrdinalIgnoreCase))
            .MinBy(hazard => Vector2.DistanceSquared(hazard.HitPos, from));
        pos = nearest?.HitPos ?? from;
        return nearest != null;
    }
}
