using Lampwarren.Engine.Drawing;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Shrines;

// What the maps show of the puzzles, and where they send the player for a mission. Positions and radii are in cells.
public sealed partial class FieldShrines
{
    private const float AltarHintRadiusCells = 35;
    private const float SpiritHintRadiusCells = 45;
    private const float FrostHintRadiusCells = 35;

    // Offsets from the goal to the middle of the hint's circle. Without them, the goal would always be in the middle.
    private static readonly Vector2[] HintOffsetsFromAltar = [new(13, -8), new(-11, 10), new(-12, -9), new(9, 12)],
        HintOffsetsFromHellSite = [new(-9, 6), new(8, -9), new(-6, -10)], HintOffsetsFromFrostShrine = [new(12, 9), new(-10, -12)];

    public void Marks(List<Mark> list, bool world)
    {
        list.Clear();
        foreach (var puzzle in puzzles) puzzle.AddMapMarks(list, world);
    }

    /// <summary>Fills a list with the positions of forest shrines that the player should look for but hasn't seen yet.</summary>
    public void UnseenShrines(List<Vector2> into)
    {
        into.Clear();
        if (!Data.MossSeen) return;
        foreach (var map in FieldShrineMaps.Shrines)
            if (!field!.Sight!.IsSeen((int)map.Ax, (int)map.Ay)) into.Add(new(map.Ax + 3, map.Ay + 2));
    }

    /// <summary>Finds the circle in which the player should look for a mission's goal. Returns false if there is none.</summary>
    public bool MissionHint(string goal, out Vector2 center, out float radius)
    {
        // The circle contains the first unsolved puzzle of this type, but not in its middle, so the player has to search.
        (center, radius) = goal switch
        {
            "altar" when FindUnsolved(FieldShrineMaps.Altars, Data.AltarDone) is >= 0 and var i =>
                (GetPosition(FieldShrineMaps.Altars[i]) + HintOffsetsFromAltar[i % HintOffsetsFromAltar.Length], AltarHintRadiusCells),
            "frost" when FindUnsolved(FieldShrineMaps.Frosts, Data.FrostAwake) is >= 0 and var i =>
                (GetPosition(FieldShrineMaps.Frosts[i]) + HintOffsetsFromFrostShrine[i % HintOffsetsFromFrostShrine.Length], FrostHintRadiusCells),
            "spirit" when Array.FindIndex(FieldShrineMaps.HellSites, s => !Data.HellAwake.Contains(s.Id)) is >= 0 and var i =>
                (GetMiddle(FieldShrineMaps.HellSites[i]) + HintOffsetsFromHellSite[i % HintOffsetsFromHellSite.Length], SpiritHintRadiusCells),
            _ => default,
        };
        return radius > 0;

        static int FindUnsolved(FieldShrineMaps.Map[] maps, List<string> solved) => Array.FindIndex(maps, m => !solved.Contains(m.Id));
        static Vector2 GetPosition(FieldShrineMaps.Map map) => new(map.Ax, map.Ay);
        static Vector2 GetMiddle(FieldShrineMaps.HellSite site) => new(site.X0 + site.W / 2f, site.Y0 + site.H / 2f);
    }

    /// <summary>A mark on a map.</summary>
    /// <param name="Label">Its text on the world map.</param>
    /// <param name="R">Radius of its dot on the world map, in UI pixels at zoom 1. 0 stands for the default radius.</param>
    public readonly record struct Mark(Vector2 WorldPos, Color Col, string? Label = null, float R = 0);
}
