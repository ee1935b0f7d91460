using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Hud;

namespace Lampwarren.Game.Shrines;

// How a gate breaks: it trembles, then its sprite bursts into pieces. Times are in seconds since it began to tremble.
internal abstract partial class ShrineGate
{
    protected const float GateWidthPx = 438; // In design pixels.

    /// <summary>Edges of the columns into which the sprite breaks, as shares of its width.</summary>
    private static readonly float[] PieceColumnEdgeShares = [0, 0.14f, 0.29f, 0.42f, 0.52f, 0.65f, 0.79f, 1];

    /// <summary>For each column, the edges of its pieces from bottom to top, as shares of the sprite's height.</summary>
    private static readonly float[][] PieceEdgeSharesByColumn =
    [
        [0, 0.45f, 1], [0, 0.3f, 0.68f, 1], [0, 0.4f, 0.75f, 1], [0, 0.25f, 0.58f, 1], [0, 0.36f, 0.7f, 1], [0, 0.28f, 0.62f, 1],
        [0, 0.5f, 1],
    ];

    private List<GatePiece>? pieces;

    protected float? SecondsSinceBreakingBegan { get; private set; }

    /// <summary>True when the gate has burst and only its pieces are left.</summary>
    protected bool HasBurst { get; private set; }

    protected abstract float BurstAfterSeconds { get; }

    protected abstract float PiecesVanishAfterSeconds { get; }

    protected abstract Blast BurstEffects { get; }

    protected abstract string CrackedSprite { get; }

    protected abstract string GateOpenedTextKey { get; }

    /// <summary>Starts to break the gate, unless it is breaking or open already.</summary>
    public void StartBreakingUnlessStarted()
    {
        if (SecondsSinceBreakingBegan != null || IsOpen) return;
        (SecondsSinceBreakingBegan, HasBurst) = (0, false);
        GameSfx.Play("shrineClean");
    }

    public void UpdateBreaking(float dt)
    {
        if (SecondsSinceBreakingBegan is not { } previous) return;
        var seconds = previous + dt;
        SecondsSinceBreakingBegan = seconds;
        // The view shakes more and more until the gate bursts.
        if (seconds < BurstAfterSeconds) FieldFx.Shake(BurstEffects.ShakeGrowthBeforeBurst * seconds + 0.04f);
        else if (!HasBurst) BurstOpen();
        if (HasBurst) UpdatePieces(dt);
        if (seconds > PiecesVanishAfterSeconds) StopBreaking();
    }

    public void StopBreaking() => SecondsSinceBreakingBegan = null;

    /// <summary>Tells the player that the gate is open. Cutscenes hide the HUD, so call this when the cutscene is over.</summary>
    public void ShowOpenBanner() => FieldHud.Instance?.Banner(Loc.Get(GateOpenedTextKey), seconds: 3.2f);

    protected abstract void MarkAsOpen();

    protected abstract void ThrowPieces(List<GatePiece> all);

    protected abstract void UpdatePieces(float dt);

    private void BurstOpen()
    {
        HasBurst = true;
        MarkAsOpen();
        // In a cutscene, the hero is really somewhere else. The gate's cells stay hidden on the map until he comes there himself.
        RemoveWalls(Cells, reveal: !IsShownByCutscene);
        ThrowPieces(pieces ??= CreatePieces());
        Save();
        SpawnBurst(Position + new Vector2(0, 1), BurstEffects.Color, BurstEffects.SplinterCount);
        FieldFx.Shake(BurstEffects.BurstShakeSeconds);
        GameSfx.Play("bless");
        GameSfx.Play("killBig");
        GameSfx.Buzz(milliseconds: 90);
        if (!IsShownByCutscene) ShowOpenBanner();
    }

    private List<GatePiece> CreatePieces()
    {
        var all = new List<GatePiece>();
        if (AtlasManager.Instance.Find(CrackedSprite) is not { } art) return all;
        var (area, scale) = (art.Area, GateWidthPx / art.Area.Width);
        for (var column = 0; column < PieceEdgeSharesByColumn.Length; column++)
        {
            // Edges of the pieces in pixels of the sprite. They are rounded, so that neighbouring pieces fit together.
            var (x0, x1) = (MathF.Round(PieceColumnEdgeShares[column] * area.Width), MathF.Round(PieceColumnEdgeShares[column + 1] * area.Width));
            var rows = PieceEdgeSharesByColumn[column];
            for (var row = 0; row + 1 < rows.Length; row++)
            {
                var (y0, y1) = (MathF.Round(rows[row] * area.Height), MathF.Round(rows[row + 1] * area.Height));
                var part = new Sprite("GatePiece", art.Texture, new Rect(area.Left + x0, area.Bottom + y0, x1 - x0, y1 - y0),
                    new Vector2(0.5f), art.PixelsPerUnit);
                // The middle of the piece, measured from the middle of the sprite's lower edge.
                var middle = new Vector2((x0 + x1 - area.Width) / 2, (y0 + y1) / 2);
                all.Add(new(part, middle * scale, (x1 - x0) * scale,
                    PositionAcrossGate: 2 * middle.X / area.Width, ShareOfGateHeight: middle.Y / area.Height));
            }
        }
        return all;
    }

    /// <summary>Rises from 0 to 1, slowly at the beginning and at the end.</summary>
    protected static float SmoothStep(float progress) => progress * progress * (3 - 2 * progress);

    /// <summary>The effects of a bursting gate.</summary>
    protected readonly record struct Blast(float ShakeGrowthBeforeBurst, float BurstShakeSeconds, int SplinterCount, Color Color);

    /// <summary>A piece of the gate's sprite. Pieces from the sides of the gate fly sideways, and pieces from its top upwards.</summary>
    /// <param name="Offset">From the middle of the gate's lower edge to the middle of the piece, in design pixels.</param>
    /// <param name="PositionAcrossGate">−1 at the left edge of the gate, 1 at the right edge.</param>
    /// <param name="ShareOfGateHeight">0 at the lower edge of the gate, 1 at the upper edge.</param>
    protected readonly record struct GatePiece(Sprite Sprite, Vector2 Offset, float Width, float PositionAcrossGate, float ShareOfGateHeight);
}
