using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Tests.Fights;

/// <summary>A boss that writes down its rounds; each lasts a second.</summary>
internal sealed class ScriptedBoss : BossBrain
{
    public string Rounds { get; private set; } = "";

    public bool IsBusy { get; set; }

    public bool IsGhost { get; set; }

    /// <summary>About to be struck.</summary>
    public Disc? Mark { get; set; }

    public override BossDef Def() => new() { Id = "scripted", Foot = new Vector2(100, 73), Height = 300, Hp = 100, Attack = 50 };

    public override bool Busy() => IsBusy;

    public override bool Ghost() => IsGhost;

    public override void Cycle() => Begin("R");

    public override void Phase2() => Begin("P");

    public override void Update(float dt)
    {
        if (B.T <= 0) B.Breath(0.5f);
    }

    public override void Floor(BossPaint.Layer layer)
    {
        if (Mark is { } mark) PaintWarning(layer, mark, 1);
    }

    private void Begin(string round)
    {
        Rounds += round;
        (B.State, B.T) = ("round", 0.5f);
    }
}
