using Lampwarren.Engine.Drawing;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Shrines;

// What maps show of the puzzles, and where they say to look for them.
public sealed partial class FieldShrines
{
    private const float AltarHintRadius = 35, SpiritHintRadius = 45, FrostHintRadius = 35;

    // A hint's circle holds its goal, but not in its middle.
    private static readonly Vector2[] AltarHintOffsets = [new(13, -8), new(-11, 10), new(-12, -9), new(9, 12)],
        SpiritHintOffsets = [new(-9, 6), new(8, -9), new(-6, -10)], FrostHintOffsets = [new(12, 9), new(-10, -12)];

    /// <summary>Fills the list with what a map shows.</summary>
    /// <param name="world">For the map of the whole world, not the small one.</param>
    public void Marks(List<Mark> list, bool world)
    {
        list.Clear();
        foreach (var chain in chains) chain.AddMapMarks(list, world);
    }

    /// <summary>Fills the list with the shrines that the hero knows of and hasn't seen yet.</summary>
    public void UnseenShrines(List<Vector2> into)
    {
        into.Clear();
        if (!Data.MossSeen) return;
        foreach (var map in FieldShrineMaps.Shrines)
            if (!field!.Sight!.IsSeen((int)map.Ax, (int)map.Ay)) into.Add(new(map.Ax + 3, map.Ay + 2));
    }

    /// <summary>Where the goal of a mission is to be looked for.</summary>
    /// <param name="goal">Its type.</param>
    /// <param name="center">In cells, as the radius.</param>
    /// <param name="radius">0 for nowhere.</param>
    public bool MissionHint(string goal, out Vector2 center, out float radius)
    {
        (center, radius) = goal switch
        {
            "altar" when Next(FieldShrineMaps.Altars, Data.AltarDone) is >= 0 and var i =>
                (Anchor(FieldShrineMaps.Altars[i]) + AltarHintOffsets[i % AltarHintOffsets.Length], AltarHintRadius),
            "frost" when Next(FieldShrineMaps.Frosts, Data.FrostAwake) is >= 0 and var i =>
                (Anchor(FieldShrineMaps.Frosts[i]) + FrostHintOffsets[i % FrostHintOffsets.Length], FrostHintRadius),
            "spirit" when Array.FindIndex(FieldShrineMaps.HellSites, s => !Data.HellAwake.Contains(s.Id)) is >= 0 and var i =>
                (Middle(FieldShrineMaps.HellSites[i]) + SpiritHintOffsets[i % SpiritHintOffsets.Length], SpiritHintRadius),
            _ => default,
        };
        return radius > 0;

        static int Next(FieldShrineMaps.Map[] maps, List<string> done) => Array.FindIndex(maps, m => !done.Contains(m.Id));
        static Vector2 Anchor(FieldShrineMaps.Map map) => new(map.Ax, map.Ay);
        static Vector2 Middle(FieldShrineMaps.HellSite site) => new(site.X0 + site.W / 2f, site.Y0 + site.H / 2f);
    }

    /// <param name="WorldPos">In cells.</param>
    /// <param name="Col">Of its dot.</param>
    /// <param name="Label">Its name on the world map.</param>
    /// <param name="R">Size of its dot there, 0 for the usual one.</param>
    public readonly record struct Mark(Vector2 WorldPos, Color Col, string? Label = null, float R = 0);
}
