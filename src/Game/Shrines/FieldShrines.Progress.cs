using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Shrines;

// How far the puzzles are, as maps show it.
public sealed partial class FieldShrines
{
    private readonly List<Mark> marks = [];

    /// <summary>Forest shrines, and how many are awake.</summary>
    public int ShrineCount { get; internal set; }
    public int ShrineAwakeCount { get; internal set; }

    public int FrostCount { get; internal set; }
    public int FrostAwakeCount { get; internal set; }

    /// <summary>Crystal altars, and the torches that already burn for them.</summary>
    public int AltarCount { get; internal set; }
    public int ShownTorchCount { get; internal set; }
    public bool GateOpenNow { get; internal set; }

    /// <summary>Hell spirits, and the torches that already burn for them.</summary>
    public int HellCount { get; internal set; }
    public int ShownHellCount { get; internal set; }
    public bool HellGateOpenNow { get; internal set; }

    /// <summary>The forest's blessing keeps sandstorms off, the frost's heat waves.</summary>
    public bool SandProof { get; internal set; }
    public bool HeatProof { get; internal set; }

    /// <summary>The hero stands at a hell spirit.</summary>
    public bool NearHellSpiritNow { get; internal set; }

    /// <summary>Fills the list with what a map shows.</summary>
    /// <param name="world">For the map of the whole world, not the small one.</param>
    public void Marks(List<Mark> list, bool world)
    {
        list.Clear();
        list.AddRange(marks);
    }

    /// <summary>Fills the list with the shrines that the hero knows of and hasn't seen yet.</summary>
    public void UnseenShrines(List<Vector2> into) => into.Clear();

    /// <summary>Where the goal of a mission is to be looked for.</summary>
    /// <param name="goal">Its type.</param>
    /// <param name="center">In cells, as the radius.</param>
    /// <param name="r">0 for nowhere.</param>
    public bool MissionHint(string goal, out Vector2 center, out float r)
    {
        (center, r) = (default, 0);
        return false;
    }

    internal void SetMarks(params ReadOnlySpan<Mark> shown)
    {
        marks.Clear();
        marks.AddRange(shown);
    }

    /// <param name="WorldPos">In cells.</param>
    /// <param name="Col">Of its dot.</param>
    /// <param name="Label">Its name on the world map.</param>
    /// <param name="R">Size of its dot there, 0 for the usual one.</param>
    public readonly record struct Mark(Vector2 WorldPos, Color Col, string? Label = null, float R = 0);
}
