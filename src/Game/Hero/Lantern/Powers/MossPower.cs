using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Hero.Lantern.Powers;

/// <summary>Covers the hero's sides with moss that blocks the next hit. After that, the moss has to grow again.</summary>
public sealed class MossPower : LanternPower
{
    private const float PxPerCell = GameUnits.HtmlCellPx;
    private const float MossSideOffsetCells = 0.48f, BlockingMossHeightOnBodyCells = 0.31f, MaxMossLeanDegrees = 25.8f;
    private const float BlockedHitEffectSeconds = 0.45f, BlockingMossFadeStartAge = 0.15f, RegrowthAnimationSeconds = 0.48f;
    private const int LeafCount = 8, Order = DrawOrders.LanternEffectsOnHero + 1;
    private static readonly Color GlowColor = new(0.55f, 0.95f, 0.35f);

    private RigView? rig;
    private RigNode? body;
    private bool hasShield = true;
    private float secondsUntilRegrown;
    /// <summary>Seconds since the start of the animation in which new moss runs up the hero's side. −1 when the animation isn't playing.</summary>
    private float regrowthAnimationTime = -1;
    private int regrowthSideSign;

    private float RegrowSeconds => MathF.Max(PowerSeconds, 0.5f);

    public override bool TryBlock(Vector2 from)
    {
        if (!hasShield) return false;
        (hasShield, secondsUntilRegrown) = (false, RegrowSeconds);
        var offset = from.X - HeroFeet.X;
        ShowBlockedHit(MathF.Abs(offset) > 0.05f ? MathF.Sign(offset) : Owner.FacingSide);
        GameSfx.Play("clank", volume: 1.3f);
        return true;
    }

    public override void Update(float dt)
    {
        if (regrowthAnimationTime >= 0) regrowthAnimationTime += dt;
        if (regrowthAnimationTime >= RegrowthAnimationSeconds) regrowthAnimationTime = -1;
        if (hasShield) return;
        secondsUntilRegrown -= dt;
        if (secondsUntilRegrown > 0) return;
        (hasShield, regrowthAnimationTime, regrowthSideSign) = (true, 0, Owner.FacingSide);
        GameSfx.Play("vine", volume: 0.8f);
    }

    public override void DrawEffectsOnHero(LanternFx fx)
    {
        if (hasShield)
        {
            // The moss is larger on the side to which the hero looks.
            var mossOpacity = 0.85f + 0.08f * Clock.Time.GetWave(2.8f);
            DrawMoss(fx, LanternSprites.ReadyMossShield, Owner.FacingSide, height: 0.46f, sizePx: 54, mossOpacity, Order, glowOpacity: 0.38f * mossOpacity);
            DrawMoss(fx, LanternSprites.ReadyMossShield, -Owner.FacingSide, height: 0.19f, sizePx: 42, 0.8f * mossOpacity, Order,
                glowOpacity: 0.28f * mossOpacity);
        }
        if (regrowthAnimationTime < 0) return;
        var progress = Math.Clamp(regrowthAnimationTime / RegrowthAnimationSeconds, 0, 1);
        var opacity = MathF.Sin(MathF.PI * progress);
        var height = 0.11f + 0.47f * (1 - (1 - progress) * (1 - progress));
        DrawMoss(fx, LanternSprites.RegrownMossShield, regrowthSideSign, height, sizePx: 100, opacity, Order + 1, glowOpacity: 0.55f * opacity);
    }

    private void DrawMoss(LanternFx fx, Sprite sprite, int side, float height, float sizePx, float opacity, int order, float glowOpacity)
    {
        var (position, lean) = GetMossPosition(side, height);
        var size = sizePx / PxPerCell;
        fx.Put(LanternSprites.Glow, position, 0.7f * size, 1.15f * size, GlowColor.WithAlpha(glowOpacity), order - 1, isAdditive: true);
        fx.Put(sprite, position, LanternFx.SizeFromAspectRatio, size, Color.White.WithAlpha(opacity), order, degrees: lean, isFlipped: side < 0);
    }

    /// <summary>Returns the position of moss on one side of the hero's body, and the angle by which the moss leans with his body.</summary>
    private (Vector2 Position, float LeanDegrees) GetMossPosition(int side, float height)
    {
        // side is −1 for the left and 1 for the right. height is in cells, measured from the lower end of the hero's body, not from his feet.
        rig ??= Owner.Object.GetInSelfOrChildren<RigView>();
        body ??= rig?.Player.Find("Bone_Body");
        // Without a figure, estimate the position roughly, in design pixels: 90 per cell, and 16 from the feet to the lower end of the body.
        if (rig == null || body == null) return (HeroFeet + new Vector2(side * 46, 90 * height + 16) / PxPerCell, 0);
        var transform = rig.ToWorld(body);
        // When the hero looks left, transform mirrors x: M11 is negative. Mirror x here, too, so that the moss stays on the wanted side.
        var mirrorSign = MathF.Sign(transform.M11);
        var positionOnBody = new Vector2(mirrorSign * side * MossSideOffsetCells, height);
        var bodyUp = Vector2.TransformNormal(Vector2.UnitY, transform);
        var lean = Math.Clamp(MathF.Atan2(-bodyUp.X, bodyUp.Y) * (180 / MathF.PI), -MaxMossLeanDegrees, MaxMossLeanDegrees);
        return (Vector2.Transform(positionOnBody, transform), lean);
    }

    private void ShowBlockedHit(int side)
    {
        if (LanternFx.Get() is not { } fx) return;
        var moss = fx.Spawn(BlockedHitEffectSeconds, PaintBlockingMoss);
        moss.DirectionX = side;
        var position = GetMossPosition(side, BlockingMossHeightOnBodyCells).Position;
        for (var i = 0; i < LeafCount; i++)
        {
            var leaf = fx.Spawn(BlockedHitEffectSeconds, PaintLeaf);
            (leaf.Position, leaf.DirectionX, leaf.IndexInGroup) = (position, side, i);
        }
    }

    private void PaintBlockingMoss(LanternFx fx, Piece moss)
    {
        // Get the position in each frame, so that the moss stays on the hero while he moves.
        var (position, lean) = GetMossPosition(moss.DirectionX, BlockingMossHeightOnBodyCells);
        // The moss grows from 80 to 110 % of its size in 0.06 seconds, and then shrinks to 100 %.
        var scale = moss.Age switch { < 0.06f => 0.8f + 0.3f * moss.Age / 0.06f, < 0.14f => 1.1f - 0.1f * (moss.Age - 0.06f) / 0.08f, _ => 1 };
        var fadeProgress = (moss.Age - BlockingMossFadeStartAge) / 0.3f;
        var alpha = 0.95f * (fadeProgress < 0 ? 1 : MathF.Pow(Math.Clamp(1 - fadeProgress, 0, 1), 1.6f));
        fx.Put(LanternSprites.Glow, position, width: 1.0625f, height: 1.5f, GlowColor.WithAlpha(0.65f * alpha), Order, isAdditive: true);
        fx.Put(LanternSprites.BlockingMossShield, position, LanternFx.SizeFromAspectRatio, 108 * scale / PxPerCell, Color.White.WithAlpha(alpha), Order + 1,
            degrees: lean, isFlipped: moss.DirectionX < 0);
    }

    private static void PaintLeaf(LanternFx fx, Piece leaf)
    {
        var (progress, index) = (leaf.Progress, leaf.IndexInGroup);
        // The leaves fly away from the hero, spread upwards and downwards, and fall. Distances are in design pixels.
        var outward = progress * (26 + 70 * GetRepeatableRandom(index, series: 51)) + 16;
        var fallDistance = 22 * progress * progress;
        var downwardSpread = (progress + 0.4f) * 11 * (index - (LeafCount - 1) / 2f);
        var offset = new Vector2(leaf.DirectionX * outward, -(fallDistance + downwardSpread));
        var rotation = -(3 * progress + 0.82f * index) * leaf.DirectionX * (180 / MathF.PI);
        fx.Put(LanternSprites.MossLeaf, leaf.Position + offset / PxPerCell, LanternFx.SizeFromAspectRatio, (14 + 4 * (index % 3)) / PxPerCell,
            Color.White.WithAlpha(0.91f * (1 - progress)), Order + 2, degrees: rotation, isFlipped: leaf.DirectionX < 0);
    }
}
