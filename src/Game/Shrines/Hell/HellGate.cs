/*
 * Supplies the gate of hell's position, look, timings and open state to the shared gate logic in
 * ShrineGate, which reads them through overrides. Progress is not stored here: the gate derives it
 * from the ids of awakened spirits in the save data. HellSpirits.Wake adds such an id first and
 * then starts the cutscene, in which LightTorch plays the effects for one brazier. A site's index
 * in HellSites also selects its brazier and its colour, so these must keep the same order.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Shrines.Hell;

/// <summary>The gate of hell. Three seals keep it closed. The fires of the three spirits melt it.</summary>
internal sealed partial class HellGate : ShrineGate
{
    private static readonly Color SpiritsLeftTextColor = Color.Parse("#ffe0c0"), EmberColor = Color.Parse("#ffb070");

    public HellGate(FieldShrines shrines, GameField field) : base(shrines, field) => RemoveWallsIfOpen();

    public override Vector2 Position { get; } = new(FieldShrineMaps.HellGateCx, FieldShrineMaps.HellGateCy);
    public override Vector2 HeroPositionInCutscene => FieldShrineMaps.HellCutSpot;
    public override float SecondsAtGateForLastTorch => 6.4f;
    public override int TorchCount => FieldShrineMaps.HellSites.Length;
    /// <summary>
    /// Beating the twins also counts as open, even if the flag was never set. HellSpirits.Wake then
    /// starts no cutscene.
    /// </summary>
    public override bool IsOpen => Data.HellGateOpen || Data.BossDown.Contains("twins");

    /// <summary>
    /// Counted afresh from the save data on each read, so a spirit added just before is included:
    /// with one awake, waking a second gives 2.
    /// </summary>
    public override int SolvedPuzzleCount
    {
        get
        {
            var done = 0;
            for (var i = 0; i < TorchCount; i++)
                if (IsAwake(i)) done++;
            return done;
        }
    }

    protected override float OpenDistanceCells => FieldShrineMaps.HellOpenR;
    protected override string HintTextKey => "shrine_fire_gate_hint";
    protected override Color HintColor => EmberColor;
    protected override float BurstAfterSeconds => 1.3f;
    protected override float PiecesVanishAfterSeconds => 3.4f;
    protected override Blast BurstEffects => new(0.07f, 0.5f, 44, EmberColor);
    protected override string CrackedSprite => "Field/hell-gate-cracked";
    protected override string GateOpenedTextKey => "shrine_fire_gate_open";
    protected override FieldShrineMaps.Map Plaza => FieldShrineMaps.HellPlaza;
    protected override CellPos LeftmostCell => new(FieldShrineMaps.HellGateX0, FieldShrineMaps.HellGateY);

    public override void LightTorch(ShrineCutscene cut)
    {
        // The torches of this gate are braziers.
        var (at, color) = (FieldShrineMaps.HellTorchAt(cut.TorchIndex), HellFire.TextColors[cut.TorchIndex]);
        SpawnBurst(at + new Vector2(0, 1.4f), color, count: 26);
        FieldFx.Shake(seconds: 0.15f);
        GameSfx.Play("shrine");
        GameSfx.Buzz(milliseconds: 50);
        ShowText(at + new Vector2(0, 2.8f), Loc.Get("shrine_spirit_brazier_n", cut.LitTorchCount, TorchCount), color);
        // The last torch leaves no spirits to announce. With three torches, the second shows 3 - 2
        // = 1 left.
        if (cut.IsLightingLastTorch) return;
        ShowText(Position - new Vector2(0, 6.4f), Loc.Get("shrine_spirit_left", TorchCount - cut.LitTorchCount), SpiritsLeftTextColor);
    }

    protected override void MarkAsOpen() => Data.HellGateOpen = true;

    /// <summary>
    /// The save holds site ids, not indices, so the index is translated first.
    /// </summary>
    private bool IsAwake(int siteIndex) => Data.HellAwake.Contains(FieldShrineMaps.HellSites[siteIndex].Id);

    /// <summary>Returns true if a site's brazier burns. After the spirit has woken up, the brazier stays dark until the cutscene lights it.</summary>
    private bool IsLit(int siteIndex) => IsAwake(siteIndex) && !(Cutscene is { IsTorchLit: false } cut && cut.TorchIndex == siteIndex);
}
