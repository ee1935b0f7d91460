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
    private const int VioletFireColorIndex = 2;

    private static readonly Color Purple = new(0.784f, 0.549f, 1), GateGlowColor = new(0.745f, 0.51f, 1), White = Color.Parse("#f4e8ff");
    private static readonly Color OpenGateMapColor = Color.Parse("#6a5a80"), ClosedGateMapColor = Color.Parse("#e2b8ff");

    /// <summary>Where light shines through the cracks, relative to the middle of the gate's lower edge.</summary>
    private static readonly Vector2[] CrackLightOffsetsPx = [new(14, 148), new(-32, 56)];

    private static float TorchHeightPx => GetSpriteHeightPx(TorchSprite, defaultHeight: 120);

    private static float FlameAboveFootPx => 0.86f * TorchHeightPx; // Above the torch's foot.

    public override void AddLights()
    {
        if (!ShouldDrawGate) return;
        // In a cutscene, the view shows the gate, but the hero and his lantern are invisible. Light the ground in front of the gate instead.
        if (IsShownByCutscene) AddLight(Position - new Vector2(0, 1), radius: 240, strength: 0.6f);
        var lit = LitTorchCount;
        for (var i = 0; i < lit; i++)
        {
            var torch = FieldShrineMaps.TorchAt(i);
            if (!IsShownByCutscene && !HasHeroSeen(torch)) continue;
            var flickeringRadius = 360 + 12 * Time.GetWave(radiansPerSecond: 9, offset: i);
            AddLight(torch + new Vector2(0, (FlameAboveFootPx + 12) / PxPerCell), flickeringRadius, strength: 0.95f);
        }
        if (IsGateDiscovered) AddLight(Position + new Vector2(0, 1.2f), radius: 180 + 45 * lit, strength: 0.9f);
    }

    public override void AddMapMarks(List<FieldShrines.Mark> list, bool isWorldMap)
    {
        if (!isWorldMap || !IsGateDiscovered) return;
        list.Add(IsOpen
            ? new(Position, OpenGateMapColor, R: 5.5f)
            : new(Position, ClosedGateMapColor, $"{TextIcon.Torch}{SolvedPuzzleCount}/{TorchCount}", R: 5.5f));
    }

    public override void Draw(BossPaint painter)
    {
        if (!ShouldDrawGate) return;
        var litCount = LitTorchCount;
        DrawTorches(painter, litCount);
        if (!IsGateDiscovered) return;
        // The closed gate trembles and cracks until it bursts. Then IsOpen is true, and its pieces fly apart.
        if (SecondsSinceBreakingBegan is { } seconds && HasBurst) DrawFlyingPieces(painter.Over, opacity: Math.Clamp(PiecesVanishAfterSeconds - seconds, 0, 1));
        if (!IsOpen) DrawGate(painter, litCount, breakingProgress: Math.Clamp((SecondsSinceBreakingBegan ?? 0) / BurstAfterSeconds, 0, 1));
    }

    private void DrawTorches(BossPaint painter, int litCount)
    {
        for (var i = 0; i < TorchCount; i++)
        {
            // In a cutscene, all torches are visible, otherwise only those that the hero has discovered.
            var torch = FieldShrineMaps.TorchAt(i);
            if (IsShownByCutscene || HasHeroSeen(torch))
                DrawTorch(painter.Actor(torch.X * PxPerCell, torch.Y * PxPerCell), torch.X * PxPerCell, torch.Y * PxPerCell, i < litCount, Time + 0.23f * i);
        }
        // In a cutscene, a light falls from the sky into the next torch.
        if (Cutscene is not { IsShowingGate: true } cut) return;
        var newTorch = FieldShrineMaps.TorchAt(cut.TorchIndex) * PxPerCell;
        TorchFire.DrawLightFallingIntoTorch(painter.Over, cut, newTorch.X, newTorch.Y + FlameAboveFootPx + 20, Purple);
    }

    private void DrawFlyingPieces(BossPaint.Layer over, float opacity)
    {
        var color = Color.White.WithAlpha(opacity);
        foreach (var piece in flyingPieces)
            over.Sprite(piece.Sprite, piece.Position.X, piece.Position.Y, piece.Width, color, piece.Rotation, anchorY: 0.5f);
    }

    /// <summary>Draws the closed gate. The progress is 0 for a quiet gate, and 1 when it bursts.</summary>
    private void DrawGate(BossPaint painter, int litCount, float breakingProgress)
    {
        var (x, y) = (Position.X * PxPerCell, Position.Y * PxPerCell);
        // Sort the gate 1 pixel lower, so that it covers the rock beside it. The gate is a little wider than its gap in the rock.
        var layer = painter.Actor(x, y - 1);
        layer.DrawGlow(x, y + 150, radius: 240, GateGlowColor, 0.07f * litCount + 0.22f);
        // The gate trembles more and more before it bursts.
        var shaken = x + 4 * breakingProgress * (Time.CountCycles(cyclesPerSecond: 34) % 2 == 1 ? 1 : -1);
        layer.DrawStandingSprite("Field/crystal-gate-closed", fallback: null, shaken, y);
        // The cracks become a little clearer with each burning torch, and are completely visible just before the gate bursts.
        var crackOpacity = MathF.Max(0.7f * litCount / TorchCount, SmoothStep(breakingProgress));
        if (crackOpacity > 0)
        {
            layer.DrawStandingSprite(CrackedSprite, fallback: null, shaken, y, crackOpacity);
            // Light shines through the cracks. The offset grows while the gate breaks, which makes the light flicker faster and faster.
            var flicker = 0.75f + 0.25f * Time.GetWave(radiansPerSecond: 6, offset: 24 * breakingProgress * (SecondsSinceBreakingBegan ?? 0));
            var shine = (0.5f * breakingProgress + 0.3f) * crackOpacity * flicker;
            foreach (var spot in CrackLightOffsetsPx)
            {
                layer.DrawGlow(shaken + spot.X, y + spot.Y, 40 * breakingProgress + 30, Purple, shine);
                layer.DrawGlow(shaken + spot.X, y + spot.Y, 8 * breakingProgress + 10, White, shine);
                AddGleam(shaken + spot.X, y + spot.Y, Purple, 0.5f * shine);
            }
        }
        // The gate becomes white just before it bursts. Until then, this light has no strength.
        layer.DrawGlow(x, y + 150, radius: 380, White, 2 * (breakingProgress - 0.6f));
    }

    private static void DrawTorch(BossPaint.Layer layer, float x, float y, bool isLit, Instant time)
    {
        if (!isLit)
        {
            layer.DrawStandingSprite(TorchSprite, fallback: "ctorch", x, y);
            return;
        }
        // The flame is between the torch and the front edge of its bowl, so the front is drawn after it.
        var (flameY, flicker) = (y + FlameAboveFootPx, TorchFire.GetFlicker(time));
        layer.DrawGlow(x, flameY + 30, radius: 170, Purple, flicker + 0.45f);
        layer.DrawStandingSprite(TorchSprite, fallback: "ctorch", x, y);
        layer.DrawGlow(x, flameY + 10, radius: 30, Purple, flicker + 0.5f);
        layer.DrawFlame(VioletFireColorIndex, x, flameY, width: 55, time);
        layer.DrawStandingSprite("Field/crystal-torch-front", fallback: null, x, y);
        layer.DrawSparks(x, flameY + 6, Purple, time);
        AddGleam(x, flameY + 30, Purple, 0.7f);
    }
}
