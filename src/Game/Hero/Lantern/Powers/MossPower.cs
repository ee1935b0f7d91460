using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Hero.Lantern.Powers;

/// <summary>Covers the hero's sides with moss that blocks the next hit. After that, the moss has to grow again.</summary>
public sealed class MossPower : LanternPower
{
    private const float SideOffsetCells = 0.48f;
    private const float MaxLeanDegrees = 25.8f;
    private const float BlockSeconds = 0.45f;
    private const float BlockFadeStartSeconds = 0.15f;
    private const float SweepSeconds = 0.48f;
    private const float PlateHeight = 0.31f;
    private const int LeafCount = 8;
    private const int Order = DrawOrders.HeroMarks + 1;

    private static readonly Color GlowColor = new(0.55f, 0.95f, 0.35f);

    private RigView? rig;
    private RigNode? body;
    private bool hasShield = true;
    private float timeToRegrow;
    /// <summary>Seconds since the animation of the regrown moss began; −1 when it isn't playing.</summary>
    private float sweepTime = -1;
    private int sweepSide;

    public override bool TryBlock(Vector2 from)
    {
        if (!hasShield) return false;
        (hasShield, timeToRegrow) = (false, MathF.Max(WornLantern.AbTime, 0.5f));
        var offset = from.X - HeroFeet.X;
        ShowBlock(MathF.Abs(offset) > 0.05f ? MathF.Sign(offset) : Hero.FacingSide);
        GameSfx.Play("clank", 1.3f);
        return true;
    }

    public override void Update(float dt)
    {
        if (sweepTime >= 0) sweepTime += dt;
        if (sweepTime >= SweepSeconds) sweepTime = -1;
        if (hasShield) return;
        timeToRegrow -= dt;
        if (timeToRegrow > 0) return;
        (hasShield, sweepTime, sweepSide) = (true, 0, Hero.FacingSide);
        GameSfx.Play("vine", 0.8f);
    }

    public override void DrawHeroMarks(LanternFx fx)
    {
        if (hasShield)
        {
            // The moss is larger on the side to which the hero looks.
            var mossOpacity = 0.85f + 0.08f * Clock.Time.GetWave(2.8f);
            DrawMoss(fx, LanternSprites.MossReady, Hero.FacingSide, 0.46f, 54, mossOpacity, Order, 0.38f * mossOpacity);
            DrawMoss(fx, LanternSprites.MossReady, -Hero.FacingSide, 0.19f, 42, 0.8f * mossOpacity, Order, 0.28f * mossOpacity);
        }
        if (sweepTime < 0) return;
        var progress = Math.Clamp(sweepTime / SweepSeconds, 0, 1);
        var opacity = MathF.Sin(MathF.PI * progress);
        // Regrown moss runs up the hero's side once.
        var height = 0.11f + 0.47f * (1 - (1 - progress) * (1 - progress));
        DrawMoss(fx, LanternSprites.MossRecharge, sweepSide, height, 100, opacity, Order + 1, 0.55f * opacity);
    }

    /// <summary>Draws moss with a glow at one side of the hero.</summary>
    private void DrawMoss(LanternFx fx, Sprite sprite, int side, float height, float sizePx, float opacity, int order, float glowOpacity)
    {
        var (position, lean) = GetMossPosition(side, height);
        var size = sizePx / GameUnits.HtmlCellPx;
        fx.Put(LanternSprites.Glow, position, 0.7f * size, 1.15f * size, GlowColor.WithAlpha(glowOpacity), order - 1, isAdditive: true);
        fx.Put(sprite, position, 0, size, Color.White.WithAlpha(opacity), order, degrees: lean, isFlipped: side < 0);
    }

    /// <summary>Returns the position of moss on the hero's side, and the angle at which it leans with his body. In degrees.</summary>
    private (Vector2 Position, float Lean) GetMossPosition(int side, float height)
    {
        rig ??= Hero.Object.GetInSelfOrChildren<RigView>();
        body ??= rig?.Player.Find("Bone_Body");
        if (rig == null || body == null) return (HeroFeet + new Vector2(side * 46, 90 * height + 16) / GameUnits.HtmlCellPx, 0);
        var transform = rig.ToWorld(body);
        var bodyUp = Vector2.TransformNormal(Vector2.UnitY, transform);
        var lean = Math.Clamp(MathF.Atan2(-bodyUp.X, bodyUp.Y) * (180 / MathF.PI), -MaxLeanDegrees, MaxLeanDegrees);
        return (Vector2.Transform(new Vector2(MathF.Sign(transform.M11) * side * SideOffsetCells, height), transform), lean);
    }

    /// <summary>Shows the plate that blocks a hit, and leaves that fly away from it.</summary>
    private void ShowBlock(int side)
    {
        if (LanternFx.Get() is not { } fx) return;
        var plate = fx.Spawn(BlockSeconds, PaintPlate);
        plate.Side = side;
        var position = GetMossPosition(side, PlateHeight).Position;
        for (var i = 0; i < LeafCount; i++)
        {
            var leaf = fx.Spawn(BlockSeconds, PaintLeaf);
            (leaf.Position, leaf.Side, leaf.Index) = (position, side, i);
        }
    }

    // Get the position in each frame, so that the plate stays on the hero while he moves.
    private void PaintPlate(LanternFx fx, Piece plate)
    {
        var (position, lean) = GetMossPosition(plate.Side, PlateHeight);
        var age = plate.Age;
        var scale = age switch
        {
            < 0.06f => 0.8f + 0.3f * age / 0.06f,
            < 0.14f => 1.1f - 0.1f * (age - 0.06f) / 0.08f,
            _ => 1,
        };
        var alpha = 0.95f * (age < BlockFadeStartSeconds ? 1 : MathF.Pow(Math.Clamp(1 - (age - BlockFadeStartSeconds) / 0.3f, 0, 1), 1.6f));
        fx.Put(LanternSprites.Glow, position, 1.0625f, 1.5f, GlowColor.WithAlpha(0.65f * alpha), Order, isAdditive: true);
        fx.Put(LanternSprites.MossBlock, position, 0, 108 * scale / GameUnits.HtmlCellPx, Color.White.WithAlpha(alpha), Order + 1,
            degrees: lean, isFlipped: plate.Side < 0);
    }

    /// <summary>Draws one of the leaves that fly away after a block.</summary>
    private static void PaintLeaf(LanternFx fx, Piece leaf)
    {
        var (progress, index) = (leaf.K, leaf.Index);
        // The leaves fly away from the hero, spread out and fall. In design pixels.
        var offset = new Vector2(
            leaf.Side * (progress * (26 + 70 * GetFixedShare(index, 51)) + 16),
            -(22 * progress * progress + (progress + 0.4f) * 11 * (index - 3.5f)));
        var rotation = -(3 * progress + 0.82f * index) * leaf.Side * (180 / MathF.PI);
        fx.Put(LanternSprites.MossLeaf, leaf.Position + offset / GameUnits.HtmlCellPx, 0, (14 + 4 * (index % 3)) / GameUnits.HtmlCellPx,
            Color.White.WithAlpha(0.91f * (1 - progress)), Order + 2, degrees: rotation, isFlipped: leaf.Side < 0);
    }
}
