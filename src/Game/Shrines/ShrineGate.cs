using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Shrines;

/// <summary>
/// A gate that keeps the hero from the last bosses. A torch burns before it for each step of its chain; when all of them do, it
/// breaks: in the last torch's cutscene or, if that was never seen to its end, when the hero comes near.
/// </summary>
internal abstract partial class ShrineGate(FieldShrines shrines, GameField field) : ShrineChain(shrines, field)
{
    /// <summary>How near he comes before it tells what it waits for, and how far he goes before it tells again.</summary>
    private const float HintDistance = 4, HintResetDistance = 8;

    /// <summary>How many cells it closes, and how many behind them its picture covers.</summary>
    private const int ClosedCells = 5, CoveredRows = 3;

    private bool hasShownHint, hasClearedFog;

    /// <summary>The middle of its foot.</summary>
    public abstract Vector2 Position { get; }

    /// <summary>Where the hero waits while a cutscene shows it.</summary>
    public abstract Vector2 CutsceneSpot { get; }

    /// <summary>For how long its last cutscene shows it.</summary>
    public abstract float LastViewTime { get; }

    /// <summary>How many torches there are.</summary>
    public abstract int TorchCount { get; }

    /// <summary>How many steps of its chain are done.</summary>
    public abstract int DoneCount { get; }

    public abstract bool IsOpen { get; }

    /// <summary>As they are shown: a torch burns only when its cutscene has lit it.</summary>
    public int LitCount => DoneCount - (Cutscene is { IsTorchLit: false } ? 1 : 0);

    /// <summary>The cutscene that is about this gate.</summary>
    protected ShrineCutscene? Cutscene => Shrines.Cut is { } cut && cut.Gate == this ? cut : null;

    protected bool IsShownByCutscene => Cutscene is { IsAtGate: true };

    /// <summary>The place before it has been seen.</summary>
    protected bool IsGateSeen => IsShownByCutscene || IsSeen(Position - new Vector2(0, 0.5f));

    /// <summary>Near enough to be drawn. While a cutscene shows another gate, nothing is.</summary>
    protected bool IsGateInView => Shrines.CutAtGate ? IsShownByCutscene : IsInDrawRange(Position);

    /// <summary>How near the hero comes before it breaks by itself.</summary>
    protected abstract float OpenDistance { get; }

    protected abstract string HintTextKey { get; }

    protected abstract Color HintColor { get; }

    /// <summary>The place before it.</summary>
    protected abstract FieldShrineMaps.Map Plaza { get; }

    /// <summary>The first of the cells that it closes.</summary>
    protected abstract CellPos FirstCell { get; }

    private IEnumerable<CellPos> Cells => Enumerable.Range(FirstCell.X, ClosedCells).Select(x => new CellPos(x, FirstCell.Y));

    /// <summary>Whether a cutscene shows this cell without fog.</summary>
    public bool IsFogFree(int x, int y) => Plaza.Has(x, y)
        || y >= FirstCell.Y && y <= FirstCell.Y + CoveredRows && x >= FirstCell.X - 1 && x <= FirstCell.X + ClosedCells;

    /// <summary>The cutscene's new torch begins to burn.</summary>
    public abstract void LightTorch(ShrineCutscene cut);

    public override void Update(float dt)
    {
        ClearFog();
        if (!IsOpen)
        {
            var d = Vector2.Distance(HeroPosition, Position);
            var all = DoneCount >= TorchCount;
            if (all && d < OpenDistance && IsGateSeen) StartBreaking();
            if (!all && d < HintDistance && !hasShownHint)
            {
                hasShownHint = true;
                ShowText(HeroPosition + new Vector2(0, 2.2f), Loc.Get(HintTextKey, DoneCount, TorchCount), HintColor);
            }
            if (d > HintResetDistance) hasShownHint = false;
        }
        UpdateBreaking(dt);
    }

    public override void Reset()
    {
        StopBreaking();
        if (!IsOpen) CloseWalls(Cells);
    }

    /// <summary>Its upper half stands before cells that nobody can see; fog there would hide it.</summary>
    private void ClearFog()
    {
        if (hasClearedFog || !IsGateInView || !IsGateSeen) return;
        hasClearedFog = true;
        for (var y = FirstCell.Y; y <= FirstCell.Y + CoveredRows; y++)
            for (var x = FirstCell.X - 1; x <= FirstCell.X + ClosedCells; x++) Field.Sight?.MarkSeen(x, y);
    }

    /// <summary>Its way stays open after a restart, also where only the boss behind it was beaten.</summary>
    protected void RestoreOpenState()
    {
        if (IsOpen) OpenWalls(Cells, reveal: false);
    }
}
