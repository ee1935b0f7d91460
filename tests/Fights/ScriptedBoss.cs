using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Bosses.Shapes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;

namespace Lampwarren.Tests.Fights;

/// <summary>A boss without attacks. It only records its patterns. Each pattern takes a second, including the pause after it.</summary>
internal sealed class ScriptedBoss : BossBrain
{
    /// <summary>The patterns that the boss has begun, for example "normal rage normal".</summary>
    public string BegunPatternNames { get; private set; } = "";

    public bool IsRageBlocked { get; set; }

    public bool IsGhost { get; set; }

    public Disc? Warning { get; set; }

    /// <summary>Creates the boss, and its arena around the hero. He stands at the middle of its lower edge.</summary>
    public BossCore CreateAboveHero(int difficulty, bool isAsleep = false)
    {
        var heroInArenaPx = new Vector2(608, 700);
        var arenaOriginPx = GameField.Instance!.Hero!.Object.WorldPosition * GameUnits.HtmlCellPx - heroInArenaPx;
        return BossCore.Create(this, difficulty, arenaOriginPx, art: null, material: null, GameField.Instance.UnitRoot, isAsleep);
    }

    public override BossDef Def() => new() { Id = "scripted", Foot = new Vector2(100, 73), Height = 300, Hp = 100, Attack = 50 };

    public override bool Busy() => IsRageBlocked;

    public override bool Ghost() => IsGhost;

    public override void Cycle() => BeginPattern("normal");

    public override void Phase2() => BeginPattern("rage");

    public override void Update(float dt)
    {
        if (StateSecondsLeft <= 0) Boss.Breath(seconds: 0.5f);
    }

    public override void Floor(BossPaint.Layer layer)
    {
        if (Warning is { } warning) PaintWarning(layer, warning, progress: 1);
    }

    private void BeginPattern(string pattern)
    {
        BegunPatternNames = BegunPatternNames.Length == 0 ? pattern : $"{BegunPatternNames} {pattern}";
        SetState("pattern", seconds: 0.5f);
    }
}
