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
    private const float HintR = 4, ForgetR = 8;

    /// <summary>How many cells it closes, and how many behind them its picture covers.</summary>
    private const int Wide = 5, High = 3;

    private bool told, cleared;

    /// <summary>The middle of its foot.</summary>
    public abstract Vector2 At { get; }

    /// <summary>Where the hero waits while a cutscene shows it.</summary>
    public abstract Vector2 CutSpot { get; }

    /// <summary>For how long its last cutscene shows it.</summary>
    public abstract float LastViewSec { get; }

    /// <summary>How many torches there are.</summary>
    public abstract int Count { get; }

    /// <summary>How many steps of its chain are done.</summary>
    public abstract int DoneCount { get; }

    public abstract bool IsOpen { get; }

    /// <summary>As they are shown: a torch burns only when its cutscene has lit it.</summary>
    public int LitCount => DoneCount - (Cut is { Lit: false } ? 1 : 0);

    /// <summary>The cutscene that is about this gate.</summary>
    protected ShrineCut? Cut => Shrines.Cut is { } cut && cut.Gate == this ? cut : null;

    protected bool CutHere => Cut is { AtGate: true };

    /// <summary>The place before it has been seen.</summary>
    protected bool GateSeen => CutHere || Seen(At - new Vector2(0, 0.5f));

    /// <summary>Near enough to be drawn. While a cutscene shows another gate, nothing is.</summary>
    protected bool GateInView => Shrines.CutAtGate ? CutHere : InView(At);

    /// <summary>How near the hero comes before it breaks by itself.</summary>
    protected abstract float OpenR { get; }

    protected abstract string HintKey { get; }

    protected abstract Color HintColor { get; }

    /// <summary>The place before it.</summary>
    protected abstract FieldShrineMaps.Map Plaza { get; }

    /// <summary>The first of the cells that it closes.</summary>
    protected abstract CellPos Corner { get; }

    private IEnumerable<CellPos> Cells => Enumerable.Range(Corner.X, Wide).Select(x => new CellPos(x, Corner.Y));

    /// <summary>Whether a cutscene shows this cell without fog.</summary>
    public bool IsPlaza(int x, int y) => Plaza.Has(x, y)
        || y >= Corner.Y && y <= Corner.Y + High && x >= Corner.X - 1 && x <= Corner.X + Wide;

    /// <summary>The cutscene's new torch begins to burn.</summary>
    public abstract void LightTorch(ShrineCut cut);

    public override void Step(float dt)
    {
        ClearFog();
        if (!IsOpen)
        {
            var d = Vector2.Distance(Hero, At);
            var all = DoneCount >= Count;
            if (all && d < OpenR && GateSeen) Break();
            if (!all && d < HintR && !told)
            {
                told = true;
                Say(Hero + new Vector2(0, 2.2f), Loc.Get(HintKey, DoneCount, Count), HintColor);
            }
            if (d > ForgetR) told = false;
        }
        StepBreak(dt);
    }

    public override void Reset()
    {
        EndBreak();
        if (!IsOpen) Shut(Cells);
    }

    /// <summary>Its upper half stands before cells that nobody can see; fog there would hide it.</summary>
    private void ClearFog()
    {
        if (cleared || !GateInView || !GateSeen) return;
        cleared = true;
        for (var y = Corner.Y; y <= Corner.Y + High; y++)
            for (var x = Corner.X - 1; x <= Corner.X + Wide; x++) Field.Sight?.MarkSeen(x, y);
    }

    /// <summary>Its way stays open after a restart, also where only the boss behind it was beaten.</summary>
    protected void OpenIfItWas()
    {
        if (IsOpen) Open(Cells, reveal: false);
    }
}
