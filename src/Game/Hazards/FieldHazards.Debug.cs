using System.Text;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Hazards;

// For trying things out.
public sealed partial class FieldHazards
{
    /// <summary>Puts a hazard beside the hero.</summary>
    /// <param name="kind">Its name; an unknown one makes a vent.</param>
    /// <param name="offset">From him, in cells.</param>
    public void DebugPlace(string kind, Vector2 offset)
    {
        var k = kind switch
        {
            "vine" => K.Vine,
            "spore" => K.Spore,
            "gas" => K.Gas,
            "honey" => K.Honey,
            "sand" => K.Sand,
            "thin" => K.Thin,
            "roll" => K.Roll,
            "statue" => K.Statue,
            "tower" => K.Tower,
            _ => K.Vent,
        };
        var at = field!.Hero!.Object.WorldPosition + offset;
        var cell = CellPos.FromPoint(at);
        var h = Make(k, at.X * CellPx, at.Y * CellPx);
        h.Chunk = WorldGrid.GetChunkPosition(cell.X, cell.Y);
        if (k == K.Roll) (h.X0, h.X1) = (h.X - 4 * CellPx, h.X + 4 * CellPx);
        if (k == K.Tower) FieldHittables.Add(h);
        list.Add(h);
    }

    /// <summary>How many of each kind there are, as in "Vine=3 Gas=1 ".</summary>
    public string DebugCounts()
    {
        var text = new StringBuilder();
        foreach (var kind in list.GroupBy(static h => h.Kind)) text.Append($"{kind.Key}={kind.Count()} ");
        return text.ToString();
    }

    /// <summary>The place of the nearest hazard of a kind.</summary>
    public bool NearestOf(string kind, Vector2 from, out Vector2 pos)
    {
        var nearest = list.Where(h => h.Kind.ToString().Equals(kind, StringComparison.OrdinalIgnoreCase))
            .MinBy(h => Vector2.DistanceSquared(h.HitPos, from));
        pos = nearest?.HitPos ?? from;
        return nearest != null;
    }
}
