using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.World;
using static Lampwarren.Game.Shrines.ShrineShapes;

namespace Lampwarren.Game.Shrines.Hell;

// Draws the gate and its three braziers. The gate melts when all three burn.
internal sealed partial class HellGate
{
    private static readonly Color BeamCoreColor = new(1, 0.97f, 0.9f), CrackColor = Color.Parse("#ff7a30"), CrackCoreColor = Color.Parse("#ffe0a0");
    private static readonly Color OpenGateMapColor = Color.Parse("#6a4436"), ClosedGateMapColor = Color.Parse("#ffb070");

    /// <summary>Positions of the seals, and of cracks through which light shines. Relative to the middle of the gate's lower edge.</summary>
    private static readonly Vector2[] SealSpots = [new(-120, 46), new(0, 90), new(120, 46)];
    private static readonly Vector2[] CrackLightOffsetsPx = [new(6, 168), new(-40, 64)];

    public override void AddLights()
    {
        if (!ShouldDrawGate) return;
        // In a cutscene, the view shows the gate, but the hero and his lantern are invisible. Light the ground in front of the gate instead.
        if (IsShownByCutscene) AddLight(Position - new Vector2(0, 1), radius: 240, strength: 0.6f);
        for (var i = 0; i < TorchCount; i++)
        {
            var torch = FieldShrineMaps.HellTorchAt(i);
            if (!IsLit(i) || !IsShownByCutscene && !HasHeroSeen(torch)) continue;
            var flickeringRadius = 380 + 14 * Time.GetWave(radiansPerSecond: 9, offset: i);
            AddLight(torch + new Vector2(0, 1.4f), flickeringRadius, strength: 0.95f);
        }
        if (IsGateDiscovered) AddLight(Position + new Vector2(0, 1.2f), radius: IsOpen ? 260 : 220, strength: 0.9f);
    }

    public override void AddMapMarks(List<FieldShrines.Mark> list, bool isWorldMap)
    {
        if (!isWorldMap || !IsGateDiscovered) return;
        list.Add(IsOpen
            ? new(Position, OpenGateMapColor, R: 5.5f)
            : new(Position, ClosedGateMapColor, $"{TextIcon.Heat}{SolvedPuzzleCount}/{TorchCount}", R: 5.5f));
    }

    public override void Draw(BossPaint painter)
    {
        if (!ShouldDrawGate) return;
        for (var i = 0; i < TorchCount; i++)
        {
            var torch = FieldShrineMaps.HellTorchAt(i);
            if (!IsShownByCutscene && !HasHeroSeen(torch)) continue;
            var (x, y) = (torch.X * PxPerCell, torch.Y * PxPerCell);
            Brazier.Draw(painter.Actor(x, y), x, y, IsLit(i), i, Time + 0.17f * i, strength: 1.2f, lightRadius: 180);
        }
        if (Cutscene is { IsShowingGate: true } cut)
        {
            var torch = FieldShrineMaps.HellTorchAt(cut.TorchIndex) * PxPerCell;
            TorchFire.DrawLightFallingIntoTorch(painter.Over, cut, torch.X, torch.Y + 60, HellFire.GlowColors[cut.TorchIndex]);
        }
        if (!IsGateDiscovered) return;
        // The closed gate trembles and cracks until it bursts. Then its pieces fly apart, and the way is open.
        if (SecondsSinceBreakingBegan is { } seconds && HasBurst) DrawDebris(painter.Over, seconds);
        if (IsOpen) return;
        var breakingProgress = Math.Clamp((SecondsSinceBreakingBegan ?? 0) / BurstAfterSeconds, 0, 1);
        DrawGate(painter, breakingProgress);
        if (breakingProgress > 0) DrawBeams(painter.Over, MathF.Min(1, breakingProgress / 0.7f));
    }

    /// <summary>Draws the closed gate. The progress is 0 for a quiet gate, and 1 when it bursts.</summary>
    private void DrawGate(BossPaint painter, float breakingProgress)
    {
        var (x, y) = (Position.X * PxPerCell + 5 * breakingProgress * Time.GetWave(radiansPerSecond: 85), Position.Y * PxPerCell);
        // Sort the gate 1 pixel lower, so that it covers the rock beside it. The gate is a little wider than its gap in the rock.
        var layer = painter.Actor(x, y - 1);
        layer.DrawStandingSprite("Field/hell-gate-closed", fallback: null, x, y);
        // The cracks appear while the progress rises from 35 % to 78 %, slowly at the beginning and at the end.
        var crackProgress = Math.Clamp((breakingProgress - 0.35f) / 0.43f, 0, 1);
        var crackOpacity = crackProgress * (crackProgress * (3 - 2 * crackProgress));
        // The gate has a seal for each of the braziers in front of it. The seals of burning braziers glow until the cracks appear.
        for (var i = 0; i < TorchCount; i++)
        {
            if (!IsLit(i)) continue;
            var opacity = (1 - crackOpacity) * (0.3f + 0.1f * Time.GetWave(radiansPerSecond: 5, offset: 1.7f * i));
            layer.DrawGlow(x + SealSpots[i].X, y + SealSpots[i].Y, radius: 48, HellFire.GlowColors[i], opacity);
        }
        if (crackOpacity <= 0) return;
        layer.DrawStandingSprite(CrackedSprite, fallback: null, x, y, crackOpacity);
        // Light shines through the cracks. The offset grows while the gate breaks, which makes the light flicker faster and faster.
        var flicker = 0.75f + 0.25f * Time.GetWave(radiansPerSecond: 8, offset: 26 * breakingProgress * (SecondsSinceBreakingBegan ?? 0));
        var shine = (0.5f * breakingProgress + 0.3f) * crackOpacity * flicker;
        foreach (var spot in CrackLightOffsetsPx)
        {
            layer.DrawGlow(x + spot.X, y + spot.Y, 40 * breakingProgress + 30, CrackColor, shine);
            layer.DrawGlow(x + spot.X, y + spot.Y, 8 * breakingProgress + 10, CrackCoreColor, shine);
            AddGleam(x + spot.X, y + spot.Y, CrackColor, 0.5f * shine);
        }
    }

    private void DrawBeams(BossPaint.Layer over, float progress)
    {
        // A beam grows from each brazier to the middle of the gate, with a bright light at its end.
        var to = Position * PxPerCell + new Vector2(0, 120);
        for (var i = 0; i < TorchCount; i++)
        {
            var from = FieldShrineMaps.HellTorchAt(i) * PxPerCell + new Vector2(0, 70);
            var (end, glow) = (Vector2.Lerp(from, to, progress), HellFire.GlowColors[i]);
            over.Line(from.X, from.Y, end.X, end.Y, 30, glow.WithAlpha(0.35f));
            over.Line(from.X, from.Y, end.X, end.Y, 12, glow.WithAlpha(0.9f));
            over.Line(from.X, from.Y, end.X, end.Y, 4, BeamCoreColor);
            over.DrawGlow(end.X, end.Y, radius: 70, glow, 0.7f);
        }
    }
}
