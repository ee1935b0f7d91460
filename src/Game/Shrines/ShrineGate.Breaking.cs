using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Hud;

namespace Lampwarren.Game.Shrines;

// It trembles, cracks and bursts into the pieces of its picture.
internal abstract partial class ShrineGate
{
    /// <summary>How wide the gates are drawn.</summary>
    protected const float GateWidth = 438;

    /// <summary>Where the picture breaks: upright lines, and lines across each column between them. All in parts of its size.</summary>
    private static readonly float[] PieceColumns = [0, 0.14f, 0.29f, 0.42f, 0.52f, 0.65f, 0.79f, 1];

    private static readonly float[][] PieceRows =
    [
        [0, 0.45f, 1], [0, 0.3f, 0.68f, 1], [0, 0.4f, 0.75f, 1], [0, 0.25f, 0.58f, 1], [0, 0.36f, 0.7f, 1], [0, 0.28f, 0.62f, 1],
        [0, 0.5f, 1],
    ];

    private List<GatePiece>? pieces;

    /// <summary>Seconds since it began to tremble; null when it doesn't break.</summary>
    protected float? BreakingTime { get; private set; }

    /// <summary>It has burst and only its pieces fly.</summary>
    protected bool HasBurst { get; private set; }

    /// <summary>When it bursts, and when the last piece is gone.</summary>
    protected abstract float BurstTime { get; }

    protected abstract float EndTime { get; }

    protected abstract Blast BurstStrength { get; }

    protected abstract string CrackedSprite { get; }

    protected abstract string OpenTextKey { get; }

    /// <summary>Begins, once.</summary>
    public void StartBreaking()
    {
        if (BreakingTime != null || IsOpen) return;
        (BreakingTime, HasBurst) = (0, false);
        GameSfx.Play("shrineClean");
    }

    public void UpdateBreaking(float dt)
    {
        if (BreakingTime is not { } t) return;
        BreakingTime = t += dt;
        if (t < BurstTime) FieldFx.Shake(BurstStrength.Rumble * t + 0.04f);
        else if (!HasBurst) BurstOpen();
        if (HasBurst) UpdatePieces(dt);
        if (t > EndTime) StopBreaking();
    }

    public void StopBreaking() => BreakingTime = null;

    /// <summary>A cutscene hides the display, so there it has to wait.</summary>
    public void ShowOpenBanner() => FieldHud.Instance?.Banner(Loc.Get(OpenTextKey), 3.2f);

    /// <summary>Notes in the record that it is open.</summary>
    protected abstract void SetOpen();

    /// <summary>Throws its pieces into the air.</summary>
    protected abstract void ThrowPieces(List<GatePiece> all);

    protected abstract void UpdatePieces(float dt);

    private void BurstOpen()
    {
        HasBurst = true;
        SetOpen();
        OpenWalls(Cells, reveal: !IsShownByCutscene);
        ThrowPieces(pieces ??= CreatePieces());
        Save();
        SpawnBurst(Position + new Vector2(0, 1), BurstStrength.Color, BurstStrength.Bits);
        FieldFx.Shake(BurstStrength.Shake);
        GameSfx.Play("bless");
        GameSfx.Play("killBig");
        GameSfx.Buzz(90);
        if (!IsShownByCutscene) ShowOpenBanner();
    }

    /// <summary>Its picture in pieces, placed around the middle of its foot.</summary>
    private List<GatePiece> CreatePieces()
    {
        var all = new List<GatePiece>();
        if (AtlasManager.Instance.Find(CrackedSprite) is not { } art) return all;
        var (area, k) = (art.Area, GateWidth / art.Area.Width);
        for (var column = 0; column < PieceRows.Length; column++)
        {
            var (x0, x1) = (MathF.Round(PieceColumns[column] * area.Width), MathF.Round(PieceColumns[column + 1] * area.Width));
            var rows = PieceRows[column];
            for (var row = 0; row + 1 < rows.Length; row++)
            {
                var (y0, y1) = (MathF.Round(rows[row] * area.Height), MathF.Round(rows[row + 1] * area.Height));
                var part = new Sprite("GatePiece", art.Texture, new Rect(area.Left + x0, area.Bottom + y0, x1 - x0, y1 - y0),
                    new Vector2(0.5f), art.PixelsPerUnit);
                var middle = new Vector2((x0 + x1 - area.Width) / 2, (y0 + y1) / 2);
                all.Add(new(part, middle * k, (x1 - x0) * k, 2 * middle.X / area.Width, middle.Y / area.Height));
            }
        }
        return all;
    }

    /// <summary>How hard it bursts.</summary>
    /// <param name="Rumble">How fast the ground's trembling grows before.</param>
    /// <param name="Shake">Of the view.</param>
    /// <param name="Bits">How many splinters fly.</param>
    /// <param name="Color">Of the splinters.</param>
    protected readonly record struct Blast(float Rumble, float Shake, int Bits, Color Color);

    /// <summary>A piece of the gate.</summary>
    /// <param name="S">Its picture.</param>
    /// <param name="At">Its middle, in design pixels from the gate's foot.</param>
    /// <param name="W">Its width.</param>
    /// <param name="Side">From −1 at the gate's left end to 1 at its right.</param>
    /// <param name="Up">From 0 at its foot to 1 at its top.</param>
    protected readonly record struct GatePiece(Sprite S, Vector2 At, float W, float Side, float Up);
}
