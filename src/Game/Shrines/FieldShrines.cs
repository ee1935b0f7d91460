using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Shrines;

/// <summary>The shrine puzzles that open the gates of the late bosses.</summary>
public sealed partial class FieldShrines : Component
{
    public void Init(GameField field)
    {
    }

    /// <summary>The hero stands at a shrine or spirit that can be woken.</summary>
    public bool NearShrine => false;

    /// <summary>What the hero can press: 0 nothing, 1 a brazier, 2 the slab that resets them.</summary>
    public int NearBrazierAct => 0;

    /// <summary>Above what <see cref="NearShrine"/> means.</summary>
    public Vector2 ShrineSpot => Object.WorldPosition;

    /// <summary>Above what <see cref="NearBrazierAct"/> means.</summary>
    public Vector2 BrazierSpot => Object.WorldPosition;

    public void WakeShrine()
    {
    }

    public void PressBrazier()
    {
    }

    /// <summary>A cutscene runs.</summary>
    public bool InCut { get; internal set; }

    /// <summary>A cutscene runs and shows its gate.</summary>
    public bool CutAtGate { get; internal set; }

    /// <summary>Whether the cutscene at a gate shows this cell without fog.</summary>
    public bool CutFogFree(int x, int y) => false;

    /// <summary>While a cutscene shows its gate, where the hero really is.</summary>
    public bool CutHome(out Vector2 home)
    {
        home = default;
        return false;
    }
}
