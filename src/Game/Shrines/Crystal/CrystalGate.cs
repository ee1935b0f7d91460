using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.World;
using HazardKind = Lampwarren.Game.Hazards.FieldHazards.K;

namespace Lampwarren.Game.Shrines.Crystal;

/// <summary>The gate of the crystal fort. A sleeping eye keeps it closed. Broken altars light the torches that wake the eye.</summary>
internal sealed partial class CrystalGate : ShrineGate
{
    private const float GravityPxPerSecondSquared = 1100; // In design pixels per second squared.

    private static readonly Color SparkColor = Color.Parse("#e2ccff"), TorchTextColor = Color.Parse("#e2b8ff"), PaleVioletColor = Color.Parse("#f0d8ff");

    private readonly List<Piece> flyingPieces = [];

    public CrystalGate(FieldShrines shrines, GameField field) : base(shrines, field)
    {
        AddHazardsBehindGate();
        RemoveWallsIfOpen();
    }

    public override Vector2 Position { get; } = new(FieldShrineMaps.GateCx, FieldShrineMaps.GateCy);
    public override Vector2 HeroPositionInCutscene { get; } = new(1334.5f, 1257.4f);
    public override float SecondsAtGateForLastTorch => 5.4f;
    public override int TorchCount => FieldShrineMaps.Altars.Length;
    public override int SolvedPuzzleCount => CountSolved(FieldShrineMaps.Altars, Data.AltarDone);
    public override bool IsOpen => Data.GateOpen || Data.BossDown.Contains("sanctuary");

    protected override float OpenDistanceCells => FieldShrineMaps.OpenR;
    protected override string HintTextKey => "shrine_crystal_gate_hint";
    protected override Color HintColor => SparkColor;
    protected override float BurstAfterSeconds => 0.9f;
    protected override float PiecesVanishAfterSeconds => 2.5f;
    protected override Blast BurstEffects => new(0.06f, 0.45f, 40, PaleVioletColor);
    protected override string CrackedSprite => "Field/crystal-gate-cracked";
    protected override string GateOpenedTextKey => "shrine_crystal_gate_open";
    protected override FieldShrineMaps.Map Plaza => FieldShrineMaps.Plaza;
    protected override CellPos LeftmostCell => new(FieldShrineMaps.GateX0, FieldShrineMaps.GateY);

    public override void LightTorch(ShrineCutscene cut)
    {
        var torch = FieldShrineMaps.TorchAt(cut.TorchIndex);
        SpawnBurst(torch + new Vector2(0, (FlameAboveFootPx + 20) / PxPerCell), SparkColor, count: 22);
        FieldFx.Shake(seconds: 0.15f);
        GameSfx.Play("shrine");
        GameSfx.Buzz(milliseconds: 50);
        ShowText(torch + new Vector2(0, 2.6f), TextIcon.Torch + Loc.Get("shrine_torch_n", cut.LitTorchCount, TorchCount), TorchTextColor);
        if (cut.IsLightingLastTorch) return;
        ShowText(Position - new Vector2(0, 5.2f), Loc.Get("shrine_altar_left", TorchCount - cut.LitTorchCount), PaleVioletColor);
    }

    protected override void MarkAsOpen() => Data.GateOpen = true;

    protected override void ThrowPieces(List<GatePiece> all)
    {
        flyingPieces.Clear();
        // Pieces from the sides of the gate fly to the sides, and pieces from its top fly higher.
        foreach (var (sprite, offset, width, sideways, upwards) in all)
        {
            flyingPieces.Add(new Piece
            {
                Sprite = sprite, Position = Position * PxPerCell + offset, Width = width, RotationSpeed = Rand.Visuals.NextFloat(-4.5f, 4.5f),
                Velocity = new(Rand.Visuals.NextFloat(-100f, 100f) + 300 * sideways, 260 * Rand.Visuals.NextFraction + 300 * upwards + 200),
            });
        }
    }

    protected override void UpdatePieces(float dt)
    {
        foreach (var piece in flyingPieces)
        {
            piece.Position += piece.Velocity * dt;
            piece.Velocity.Y -= GravityPxPerSecondSquared * dt;
            piece.Rotation += piece.RotationSpeed * dt;
        }
    }

    private void AddHazardsBehindGate()
    {
        // The hazards are in the halls behind the gate. The first is a floor of 6 × 7 tiles. One half of the tiles strikes, and then the other half:
        // first the two colours of a chessboard, then every second row and the rows between them, then the left and the right side.
        AddTrapTiles(middle: new(1333.5f, 1273), upperLeftCell: new(1331, 1275), columns: 6, rows: 7,
            static (x, y) => (x + y) % 2 == 0, static (x, y) => (x + y) % 2 == 1,
            static (_, y) => y % 2 == 0, static (_, y) => y % 2 == 1, static (x, _) => x < 3, static (x, _) => x > 2);
        // Three beams cross the hall between its walls at x = 1344 and x = 1357. Their ends are 6 design pixels away from the walls. Unlike the other
        // positions here, they are in design pixels, 86.4 for each cell.
        const float LeftEndPx = (float)(1344 * 86.4 + 6), RightEndPx = (float)(1357 * 86.4 - 6);
        for (var i = 0; i < 3; i++)
        {
            var beam = AddHazard(HazardKind.HBeam, new(FieldShrineMaps.FortCx, 1277.4f - 2 * i));
            (beam.HazardLeftX, beam.HazardRightX, beam.CycleOffsetSeconds) = (LeftEndPx, RightEndPx, i);
        }
        AddHazard(HazardKind.Tower, new(1355.5f, 1278.1f));
        AddHazard(HazardKind.Tower, new(1330.5f, 1276.4f));
    }

    private sealed class Piece
    {
        public Vector2 Position, Velocity;
        public required Sprite Sprite;
        public float Width, Rotation, RotationSpeed;
    }
}
