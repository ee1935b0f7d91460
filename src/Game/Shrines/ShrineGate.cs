using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Shrines;

/// <summary>
/// A gate that blocks the way to a last boss. Each solved puzzle of its region lights a torch in front of it. When all torches burn, the
/// gate breaks. This happens in the cutscene of the last torch. If that cutscene was interrupted, the gate breaks when the hero comes near.
/// </summary>
internal abstract partial class ShrineGate(FieldShrines shrines, GameField field) : ShrinePuzzle(shrines, field)
{
    /// <summary>Within HintDistanceCells, a hint appears once. It can appear again after the hero was beyond HintResetDistanceCells.</summary>
    private const float HintDistanceCells = 4, HintResetDistanceCells = 8;

    private const int GateWidthInCells = 5;
    /// <summary>The gate's sprite covers this many rows above the gate's own cells.</summary>
    private const int RowsHiddenByGate = 3;

    private bool hasShownHint, hasClearedFog;

    /// <summary>The middle of the gate's lower edge.</summary>
    public abstract Vector2 Position { get; }

    /// <summary>Where the invisible hero is during a cutscene that shows the gate.</summary>
    public abstract Vector2 HeroPositionInCutscene { get; }

    /// <summary>Seconds for which the cutscene of the last torch shows the gate.</summary>
    public abstract float SecondsAtGateForLastTorch { get; }

    public abstract int TorchCount { get; }

    public abstract int SolvedPuzzleCount { get; }

    /// <summary>Also true when the boss behind the gate has been beaten.</summary>
    public abstract bool IsOpen { get; }

    /// <summary>Number of burning torches. A new torch doesn't burn before its cutscene has lit it.</summary>
    public int LitTorchCount => SolvedPuzzleCount - (Cutscene is { IsTorchLit: false } ? 1 : 0);

    /// <summary>The running cutscene, or null if it isn't about this gate.</summary>
    protected ShrineCutscene? Cutscene => Shrines.Cut is { } cut && cut.Gate == this ? cut : null;

    protected bool IsShownByCutscene => Cutscene is { IsShowingGate: true };

    /// <summary>True when the place in front of the gate isn't hidden by fog.</summary>
    protected bool IsGateDiscovered => IsShownByCutscene || HasHeroSeen(Position - new Vector2(0, 0.5f));

    /// <summary>During a cutscene at a gate, only that gate is drawn.</summary>
    protected bool ShouldDrawGate => Shrines.CutAtGate ? IsShownByCutscene : IsInDrawRange(Position);

    /// <summary>When all torches burn, the gate breaks as soon as the hero is nearer than this. In cells.</summary>
    protected abstract float OpenDistanceCells { get; }

    protected abstract string HintTextKey { get; }

    protected abstract Color HintColor { get; }

    /// <summary>The place in front of the gate.</summary>
    protected abstract FieldShrineMaps.Map Plaza { get; }

    /// <summary>The leftmost of the cells that the gate closes.</summary>
    protected abstract CellPos LeftmostCell { get; }

    private IEnumerable<CellPos> Cells => Enumerable.Range(LeftmostCell.X, GateWidthInCells).Select(x => new CellPos(x, LeftmostCell.Y));

    /// <summary>Returns true if a cutscene at this gate shows the cell without fog.</summary>
    public bool IsFogFree(int x, int y) => Plaza.Has(x, y)
        || y >= LeftmostCell.Y && y <= LeftmostCell.Y + RowsHiddenByGate && x >= LeftmostCell.X - 1 && x <= LeftmostCell.X + GateWidthInCells;

    public abstract void LightTorch(ShrineCutscene cut);

    public override void Update(float dt)
    {
        ClearFog();
        if (!IsOpen)
        {
            var distance = Vector2.Distance(HeroPosition, Position);
            // Each solved puzzle lights a torch. When all torches burn, the gate breaks as soon as the hero comes near.
            var areAllTorchesLit = SolvedPuzzleCount >= TorchCount;
            if (areAllTorchesLit && distance < OpenDistanceCells && IsGateDiscovered) StartBreakingUnlessStarted();
            if (!areAllTorchesLit && distance < HintDistanceCells && !hasShownHint)
            {
                hasShownHint = true;
                ShowText(HeroPosition + new Vector2(0, 2.2f), Loc.Get(HintTextKey, SolvedPuzzleCount, TorchCount), HintColor);
            }
            if (distance > HintResetDistanceCells) hasShownHint = false;
        }
        UpdateBreaking(dt);
    }

    public override void RestartFromBeginning()
    {
        StopBreaking();
        if (!IsOpen) FillWithRock(Cells);
    }

    private void ClearFog()
    {
        // The hero can never see the cells behind the upper half of the gate. Uncover them, because their fog would hide the gate for ever.
        if (hasClearedFog || !ShouldDrawGate || !IsGateDiscovered) return;
        hasClearedFog = true;
        for (var y = LeftmostCell.Y; y <= LeftmostCell.Y + RowsHiddenByGate; y++)
            for (var x = LeftmostCell.X - 1; x <= LeftmostCell.X + GateWidthInCells; x++) Field.Sight?.MarkSeen(x, y);
    }

    /// <summary>Opens the way if the gate was already opened earlier, because the world is created with closed gates.</summary>
    protected void RemoveWallsIfOpen()
    {
        if (IsOpen) RemoveWalls(Cells, reveal: false);
    }
}
