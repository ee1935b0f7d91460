using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Tests.Fights;

/// <summary>A boss that only records its patterns: R for a normal one, P for one in its rage. Each takes a second with its pause.</summary>
internal sealed class ScriptedBoss : BossBrain
{
    public string Patterns { get; private set; } = "";

    public bool IsBusy { get; set; }

    public bool IsGhost { get; set; }

    /// <summary>The area in which the boss shows a warning.</summary>
    public Disc? Warning { get; set; }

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
        if (Warning is { } warning) PaintWarning(layer, warning, 1);
    }

    private void Begin(string pattern)
    {
        Patterns += pattern;
        (B.State, B.T) = ("round", 0.5f);
    }
}
