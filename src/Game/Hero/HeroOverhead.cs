using Lampwarren.Game.Hero.Pets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Hero.Staff;
using Lampwarren.Game.Hud;

namespace Lampwarren.Game.Hero;

/// <summary>Draws a ring around the hero that shows his reach, and small bars for health and mana above his head.</summary>
public sealed class HeroOverhead : Component
{
    private const float PxPerCell = GameUnits.HtmlCellPx;
    private const float DashedRingPxPerSecond = 32;

    private static readonly Color BarBackColor = Color.Black.WithAlpha(0.6f);
    private static readonly Color HealthColor = BossPaint.C("#7ad46a"), LostHealthColor = BossPaint.C("#ffb3a8"), ManaColor = BossPaint.C("#4f9dff");
    private static readonly Color BubbleColor = BossPaint.C("#1e2a4ae6"), BubbleTextColor = BossPaint.C("#9cc8ff");
    private static readonly Color BossInReachColor = BossPaint.C("#ffe07aee"), BossInReachFillColor = BossPaint.C("#ffe07a26"),
        BossOutOfReachColor = BossPaint.C("#ffffff80");
    private static readonly Color MeleeRingColor = Color.White.WithAlpha(0.4f), StaffRingColor = BossPaint.Rgba(220, 200, 255, 0.35f);

    private HeroHealth? health;
    private HeroCombat? combat;
    private HeroStaff? staff;
    private BossPaint? painter;
    private SpriteView? reachRing;

    private bool IsHoldingStaff => !string.IsNullOrEmpty(staff?.Kind);

    /// <summary>Radius of the ring that shows how far the hero's attacks reach, in design pixels.</summary>
    public float ReachPx => IsHoldingStaff ? staff!.RangePx : combat != null ? combat.Range * PxPerCell : 100;

    /// <summary>Height that the bars and the message above the hero's head need now, in cells. His lantern has to float higher by this.</summary>
    public float BarsAndMessageHeightCells => IsOutOfMana ? 0.9f : IsHoldingStaff || IsHurt ? 0.3f : 0;

    private bool IsOutOfMana => IsHoldingStaff && GameField.Instance is { Mana.EmptyT: > 0 };

    private bool IsHurt => health is { } h && (h.Exact < MathF.Max(h.MaxHp, 1) || h.HpLag < MathF.Max(h.MaxHp, 1) - 0.01f);

    protected override void OnCreated()
    {
        health = Object.Get<HeroHealth>();
        combat = Object.Get<HeroCombat>();
    }

    protected override void OnLateUpdate()
    {
        staff ??= Object.Get<HeroStaff>();
        painter ??= CreateInField<BossPaint>(nameof(HeroOverhead));
        reachRing ??= CreateInField<SpriteView>("HeroRange");
        // HeroPets.Hidden is true while a cutscene hides everything around the hero.
        var isVisible = health is not { IsDown: true } && !HeroPets.Hidden;
        reachRing.Object.IsActive = isVisible;
        painter.BeginFrame();
        if (isVisible)
        {
            var at = Object.WorldPosition;
            DrawReachRing(at);
            DrawBars(painter.Over, at * PxPerCell);
        }
        painter.EndFrame();
    }

    protected override void OnDestroyed()
    {
        painter?.Object.Destroy();
        reachRing?.Object.Destroy();
    }

    /// <summary>Draws the ring that shows the hero's reach. In a boss fight, its colour shows whether he can hit the boss.</summary>
    private void DrawReachRing(Vector2 at)
    {
        reachRing!.Object.WorldPosition = at;
        if (GetFightingBoss() is { } boss)
        {
            var isInReach = boss.CanHit && IsBossInReach(boss, at);
            reachRing.Color = isInReach ? BossInReachColor : BossOutOfReachColor;
            var fill = isInReach ? BossInReachFillColor : Color.Clear;
            RangeRings.Apply(reachRing, ReachPx, widthPx: isInReach ? 6.5f : 5, dashPx: 19, gapPx: 15, dashOffsetPx: GetDashedRingOffset(19 + 15), fill);
            return;
        }
        reachRing.Color = IsHoldingStaff ? StaffRingColor : MeleeRingColor;
        RangeRings.Apply(reachRing, ReachPx, widthPx: 3, dashPx: 8, gapPx: 8, dashOffsetPx: GetDashedRingOffset(8 + 8), Color.Clear);
    }

    /// <summary>Returns the boss that fights the hero now, or null. A boss that is still waking up or walks home doesn't fight.</summary>
    private static BossCore? GetFightingBoss() =>
        BossFight.Fighting && BossFight.Instance?.Core is { Over: false, WakeT: <= 0, HeroOff: false } boss ? boss : null;

    /// <summary>Returns how far the dashes of the ring have moved.</summary>
    /// <param name="patternLength">Length of a dash and the gap after it, in design pixels.</param>
    private static float GetDashedRingOffset(float patternLength) => Clock.Time.GetWrappedDistance(DashedRingPxPerSecond, patternLength);

    /// <summary>Returns whether at least a part of the boss's body is inside the ring.</summary>
    private bool IsBossInReach(BossCore boss, Vector2 at)
    {
        var toBoss = (boss.HitPos - at) * PxPerCell;
        toBoss.Y /= GameUnits.GroundYScale;
        return toBoss.Length() - ReachPx - boss.HitRadius * PxPerCell < 0;
    }

    private void DrawBars(BossPaint.Layer layer, Vector2 at)
    {
        // Each bar is a dark frame with the coloured bar inside. The health before the last hits (HpLag) shows behind the present health (Exact).
        if (IsHurt)
        {
            var max = MathF.Max(health!.MaxHp, 1);
            FillRect(layer, at.X - 42, at.Y + 120, 84, 12, BarBackColor);
            FillRect(layer, at.X - 40, at.Y + 122, 80 * GetShare(health.HpLag, max), 8, LostHealthColor);
            FillRect(layer, at.X - 40, at.Y + 122, 80 * GetShare(health.Exact, max), 8, HealthColor);
        }
        if (!IsHoldingStaff || GameField.Instance?.Mana is not { } mana) return;
        FillRect(layer, at.X - 42, at.Y + 112, 84, 8, BarBackColor);
        FillRect(layer, at.X - 40, at.Y + 114, 80 * GetShare(mana.Cur, MathF.Max(mana.Max, 1)), 5, ManaColor);
        if (IsOutOfMana) DrawNoManaMessage(layer, at, secondsLeft: mana.EmptyT);
    }

    private void DrawNoManaMessage(BossPaint.Layer layer, Vector2 at, float secondsLeft)
    {
        const float Width = 140, Height = 40, BottomAboveFeet = 146, MiddleAboveFeet = BottomAboveFeet + Height / 2, TextHeight = 19;
        var (left, bottom) = (at.X - Width / 2, at.Y + BottomAboveFeet);
        // The bubble moves up and down a little, and fades at the end.
        var (bob, alpha) = (3 * Clock.Time.GetWave(5), MathF.Min(3 * secondsLeft, 1));
        layer.RoundRect(moveX: 0, moveY: 0, rotation: 0, left, bottom - bob, Width, Height, radius: 20, BubbleColor.Fade(alpha));
        // Keep other texts away from the bubble.
        OverlayLayout.Reserve(this, new Rect(left / PxPerCell, bottom / PxPerCell, Width / PxPerCell, Height / PxPerCell));
        // Text begins at the lower edge of its letters, so it has to begin a little below the middle of the bubble.
        var textBottom = at.Y + MiddleAboveFeet - bob - 0.35f * TextHeight;
        layer.Text(Loc.Get("hero_mana_empty"), at.X, textBottom, TextHeight, BubbleTextColor.Fade(alpha));
    }

    private static float GetShare(float value, float max) => Math.Clamp(value / max, 0, 1);

    private static void FillRect(BossPaint.Layer layer, float x, float y, float w, float h, Color col)
    {
        if (w > 0 && h > 0) layer.Quad(new(x, y), new(x, y + h), new(x + w, y + h), new(x + w, y), col);
    }

    private static TDrawable CreateInField<TDrawable>(string name) where TDrawable : Drawable, new()
    {
        var made = new SceneObject(name, GameField.Instance?.Object ?? SceneTree.SceneRoot).Add<TDrawable>();
        if (made is BossPaint painter) painter.Init();
        else made.DrawOrder = DrawOrders.EffectsOnFloor;
        return made;
    }
}
