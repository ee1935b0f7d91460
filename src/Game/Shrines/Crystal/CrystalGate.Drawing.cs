using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.World;
using static Lampwarren.Game.Shrines.ShrineShapes;

namespace Lampwarren.Game.Shrines.Crystal;

// Draws the gate, which has an eye that opens as the torches are lit, and the four torches.
internal sealed partial class CrystalGate
{
    private const string TorchSprite = "Field/crystal-torch";

    private static readonly Color Purple = new(0.784f, 0.549f, 1), GateGlowColor = new(0.745f, 0.51f, 1), White = Color.Parse("#f4e8ff");
    private static readonly Color MapOpenColor = Color.Parse("#6a5a80"), MapClosedColor = Color.Parse("#e2b8ff");

    /// <summary>Where light shines through the cracks, relative to the middle of the gate's lower edge.</summary>
    private static readonly Vector2[] CrackSpots = [new(14, 148), new(-32, 56)];

    private static float TorchHeight => GetSpriteHeight(TorchSprite, 120);

    /// <summary>Height of the fire above the torch's foot.</summary>
    private static float FlameHeight => 0.86f * TorchHeight;

    public override void AddLights()
    {
        if (!ShouldDrawGate) return;
        if (IsShownByCutscene) AddLight(Position - new Vector2(0, 1), 240, 0.6f);
        var lit = LitTorchCount;
        for (var i = 0; i < lit; i++)
        {
            var torch = FieldShrineMaps.TorchAt(i);
            if (IsShownByCutscene || IsSeen(torch)) AddLight(torch + new Vector2(0, (FlameHeight + 12) / CellPx), 360 + 12 * Time.GetWave(9, i), 0.95f);
        }
        if (IsGateDiscovered) AddLight(Position + new Vector2(0, 1.2f), 180 + 45 * lit, 0.9f);
    }

    public override void AddMapMarks(List<FieldShrines.Mark> list, bool isWorldMap)
    {
        if (!isWorldMap || !IsGateDiscovered) return;
        list.Add(IsOpen ? new(Position, MapOpenColor, R: 5.5f) : new(Position, MapClosedColor, $"{TextIcon.Torch}{SolvedPuzzleCount}/{TorchCount}", 5.5f));
    }

    public override void Draw(BossPaint painter)
    {
        if (!ShouldDrawGate) return;
        var lit = LitTorchCount;
        for (var i = 0; i < TorchCount; i++)
        {
            var torch = FieldShrineMaps.TorchAt(i);
            if (IsShownByCutscene || IsSeen(torch))
                DrawTorch(painter.Actor(torch.X * CellPx, torch.Y * CellPx), torch.X * CellPx, torch.Y * CellPx, i < lit, Time + 0.23f * i);
        }
        if (Cutscene is { IsAtGate: true } cut)
        {
            var torch = FieldShrineMaps.TorchAt(cut.TorchIndex) * CellPx;
            TorchFire.FallingLight(painter.Over, cut, torch.X, torch.Y + FlameHeight + 20, Purple);
        }
        if (!IsGateDiscovered) return;
        if (SecondsSinceBreakingBegan is { } t && HasBurst)
        {
            var color = Color.White.WithAlpha(Math.Clamp(PiecesVanishAfterSeconds - t, 0, 1));
            foreach (var piece in flyingPieces)
                painter.Over.Sprite(piece.Sprite, piece.Position.X, piece.Position.Y, piece.Width, color, piece.Rotation, anchorY: 0.5f);
        }
        if (!IsOpen) DrawGate(painter, lit, Math.Clamp((SecondsSinceBreakingBegan ?? 0) / BurstAfterSeconds, 0, 1));
    }

    /// <summary>Draws the closed gate.</summary>
    /// <param name="painter">The painter.</param>
    /// <param name="litCount">Number of burning torches.</param>
    /// <param name="strain">How near the gate is to bursting, 0 to 1.</param>
    private void DrawGate(BossPaint painter, int litCount, float strain)
    {
        var (x, y) = (Position.X * CellPx, Position.Y * CellPx);
        // Draw the gate slightly in front of other things that stand at the same height.
        var layer = painter.Actor(x, y - 1);
        layer.Glow(x, y + 150, 240, GateGlowColor, 0.07f * litCount + 0.22f);
        // The gate trembles more and more before it bursts.
        var shaken = x + 4 * strain * (Time.CountCycles(34) % 2 == 1 ? 1 : -1);
        layer.StandingSprite("Field/crystal-gate-closed", null, shaken, y);
        // How clearly the cracks are visible: a little more with each burning torch, and completely just before the gate bursts.
        var open = MathF.Max(0.7f * litCount / TorchCount, strain * strain * (3 - 2 * strain));
        if (open > 0)
        {
            layer.StandingSprite(CrackedSprite, null, shaken, y, open);
            var shine = (0.5f * strain + 0.3f) * open * (0.75f + 0.25f * Time.GetWave(6, 24 * strain * (SecondsSinceBreakingBegan ?? 0)));
            foreach (var spot in CrackSpots)
            {
                layer.Glow(shaken + spot.X, y + spot.Y, 40 * strain + 30, Purple, shine);
                layer.Glow(shaken + spot.X, y + spot.Y, 8 * strain + 10, White, shine);
                AddGleam(shaken + spot.X, y + spot.Y, Purple, 0.5f * shine);
            }
        }
        // The gate becomes white just before it bursts.
        layer.Glow(x, y + 150, 380, White, 2 * (strain - 0.6f));
    }

    private static void DrawTorch(BossPaint.Layer layer, float x, float y, bool isLit, Instant time)
    {
        if (!isLit)
        {
            layer.StandingSprite(TorchSprite, "ctorch", x, y);
            return;
        }
        var (fire, flicker) = (y + FlameHeight, TorchFire.GetFlicker(time));
        layer.Glow(x, fire + 30, 170, Purple, flicker + 0.45f);
        layer.StandingSprite(TorchSprite, "ctorch", x, y);
        layer.Glow(x, fire + 10, 30, Purple, flicker + 0.5f);
        layer.Flame(2, x, fire, 55, time);
        layer.StandingSprite("Field/crystal-torch-front", null, x, y);
        layer.Sparks(x, fire + 6, Purple, time);
        AddGleam(x, fire + 30, Purple, 0.7f);
    }
}
