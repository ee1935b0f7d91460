using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Shrines.Hell;

/// <summary>The gate of hell, chained shut by three seals. The fires of the spirits melt it.</summary>
internal sealed partial class HellGate : ShrineGate
{
    private static readonly Color LeftText = Color.Parse("#ffe0c0"), Ember = Color.Parse("#ffb070");

    public HellGate(FieldShrines shrines, GameField field) : base(shrines, field) => OpenIfItWas();

    public override Vector2 At { get; } = new(FieldShrineMaps.HellGateCx, FieldShrineMaps.HellGateCy);
    public override Vector2 CutSpot => FieldShrineMaps.HellCutSpot;
    public override float LastViewSec => 6.4f;
    public override int Count => FieldShrineMaps.HellSites.Length;
    public override bool IsOpen => Data.HellGateOpen || Data.BossDown.Contains("twins");

    public override int DoneCount
    {
        get
        {
            var done = 0;
            for (var i = 0; i < Count; i++)
                if (IsAwake(i)) done++;
            return done;
        }
    }

    protected override float OpenR => FieldShrineMaps.HellOpenR;
    protected override string HintKey => "shrine_fire_gate_hint";
    protected override Color HintColor => Ember;
    protected override float BreakSec => 1.3f;
    protected override float EndSec => 3.4f;
    protected override Blast Force => new(0.07f, 0.5f, 44, Ember);
    protected override string Picture => "Field/hell-gate-cracked";
    protected override string OpenKey => "shrine_fire_gate_open";
    protected override FieldShrineMaps.Map Plaza => FieldShrineMaps.HellPlaza;
    protected override CellPos Corner => new(FieldShrineMaps.HellGateX0, FieldShrineMaps.HellGateY);

    public override void LightTorch(ShrineCut cut)
    {
        var (at, color) = (FieldShrineMaps.HellTorchAt(cut.Torch), HellFire.Texts[cut.Torch]);
        Burst(at + new Vector2(0, 1.4f), color, 26);
        FieldFx.Shake(0.15f);
        GameSfx.Play("shrine");
        GameSfx.Buzz(50);
        Say(at + new Vector2(0, 2.8f), Loc.Get("shrine_spirit_brazier_n", cut.N, Count), color);
        if (!cut.Last) Say(At - new Vector2(0, 6.4f), Loc.Get("shrine_spirit_left", Count - cut.N), LeftText);
    }

    protected override void SetOpen() => Data.HellGateOpen = true;

    private bool IsAwake(int i) => Data.HellAwake.Contains(FieldShrineMaps.HellSites[i].Id);

    /// <summary>As it is shown: a brazier burns only when its cutscene has lit it.</summary>
    private bool IsLit(int i) => IsAwake(i) && !(Cut is { Lit: false } cut && cut.Torch == i);
}
