using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.World.Light;

namespace Lampwarren.Game.Bosses.Twins;

// Paints the fight in the right order, with the health bars above the twins. Also switches the looping sounds on and off.
public sealed partial class TwinsBrain
{
    private const float HealthBarWidthPx = 178, HealthBarHeightPx = 13, HealthBarBorderPx = 4.9f, HealthBarBackHeightPx = 23;
    private const float MaxHeroDistanceForTargetRingPx = 422;

    /// <summary>Height of the bar together with the name above it.</summary>
    private const float BarAndNameHeightPx = 56;

    private static readonly Color TargetRingColor = C("#fff6d0"), BarBackColor = C("#1a0e0ecc"), LostHpColor = C("#fff2d6"), EnragedBarColor = C("#ff4a3a"),
        BatBarColor = C("#b06ad8"), DragonBarColor = C("#e0703a"), TitleColor = C("#ffe9d6"), EscapeTextColor = C("#ffe0c0"),
        FireGlowColor = BossPaint.Rgba(255, 150, 50, 0.75f), NightColor = BossPaint.Rgba(40, 0, 10, 0.62f);

    /// <summary>Darkness around the hero while the bat is enraged, 0 to 1.</summary>
    private float darknessOpacity;

    public override void Under(BossPaint.Layer layer)
    {
        PaintFirePools(layer);
        PaintScorch(layer);
        PaintEclipseShadow(layer);
        // During an eclipse, the hero has to stay in the bat's shadow. Paint the pools of blood on top of this shadow, so that the player sees them.
        PaintBloodPools(layer);
        PaintTwinShadows(layer);
    }

    public override void Floor(BossPaint.Layer layer)
    {
        PaintBloodWarnings(layer);
        PaintEclipseDiveWarning(layer);
        PaintRainWarnings(layer);
        // The hero is safe from the rain on the green spots, so paint these spots on top of the rain's warnings.
        PaintSafeSpots(layer);
        PaintDiveWarnings(layer);
        PaintLandingWarnings(layer);
        PaintShotWarnings(layer);
        PaintBatRowWarnings(layer);
        PaintBreath(layer);
        PaintTailWarning(layer);
        PaintShockWarning(layer);
        PaintShockWaveRings(layer);
        PaintMeteorMarks(layer);
    }

    public override void Actors(BossPaint painter)
    {
        // During a fight, the method Under paints the twins' shadows. It isn't called while they sleep or return home, so paint the shadows here.
        if (Boss.IsIgnoringHero) PaintTwinShadows(painter.Floor);
        foreach (var twin in twins)
        {
            var ground = Boss.ArenaToWorld(new(twin.X + Boss.BaseJitter, twin.Y));
            // A twin in front of the hero is transparent around him, so that he stays visible.
            var canCoverHero = HeroXray.BossSeeThrough && twin.Y <= HeroPosition.Y;
            twin.Body.Place(ground, ToWorldUnits(twin.Z), ToWorldUnits(twin.Def.Height), twin.Face, twin.Fade,
                Boss.FlashWhite, Boss.FlashRed, canCoverHero);
        }
        PaintPoolFlames(painter);
        PaintShots(painter);
        PaintSmallBats(painter);
        PaintClones();
        PaintBloodDrops(painter);
        PaintFireRain(painter);
    }

    public override void OverBoss(BossPaint.Layer layer)
    {
        var isHeroNear = GroundGeometry.GetDistance(TargetTwin.Position, HeroPosition) < MaxHeroDistanceForTargetRingPx;
        if (!Boss.IsIgnoringHero && !TargetTwin.Dead && TargetTwin.Grounded && isHeroNear)
            layer.StrokeOval(TargetTwin.X, TargetTwin.Y, TargetTwin.Def.Foot.X, TargetTwin.Def.Foot.Y, 4.9f,
                TargetRingColor.Fade(0.35f + 0.2f * Time.GetWave(radiansPerSecond: 6)), dash: 13, gap: 9.7f);
        RepaintFireOverTwins();
    }

    public override void Over(BossPaint.Layer layer)
    {
        PaintBreathFlames(layer);
        PaintEclipse(layer);
        PaintEmbers(layer);
        if (darknessOpacity > 0.02f) PaintDarkness(layer);
        PaintScreechRings(layer);
        // The health bar of the second twin must not cover that of the first one.
        var previousBar = default(Rect);
        foreach (var twin in twins)
        {
            var bar = GetHealthBarArea(twin, otherTwinBar: previousBar);
            PaintHealthBar(layer, twin, bar);
            previousBar = bar;
        }
    }

    /// <summary>Paints darkness over the whole view, except for a bright circle around the hero.</summary>
    private void PaintDarkness(BossPaint.Layer layer)
    {
        const float BrightRadius = 146, DarkRadius = 844, RadiusBeyondView = 3200;
        var night = NightColor.Fade(darknessOpacity);
        var (x, y) = (HeroPosition.X, HeroPosition.Y + 49);
        layer.RingG(x, y, BrightRadius, DarkRadius, NightColor.WithAlpha(0), night);
        layer.RingG(x, y, DarkRadius, RadiusBeyondView, night, night);
    }

    private void PaintTwinShadows(BossPaint.Layer layer)
    {
        foreach (var twin in twins)
        {
            // The higher a twin flies, the smaller and paler is its shadow. From a height of about 390 pixels on, the shadow no longer changes.
            var strength = 1 - MathF.Min(twin.Z / 649, 0.6f);
            layer.Oval(twin.X, twin.Y, 0.9f * strength * twin.Def.Foot.X, 0.7f * strength * twin.Def.Foot.Y,
                BossPaint.Rgba(20, 8, 8, 0.45f * strength * twin.Fade));
        }
    }

    /// <summary>Warns of twins that are about to land. The bat lands below its position, the dragon in the middle of the arena.</summary>
    private void PaintLandingWarnings(BossPaint.Layer layer)
    {
        if (!Bat.Dead && Bat is { Z: >= MaxHeightToTouchHeroPx, State: "screech" or "swarm" or "rest" }) PaintWarning(layer, Bat.GroundArea, progress: 0);
        if (Dragon is { Dead: false, State: "rainDown" or "eclDown" })
            PaintWarning(layer, Dragon.GroundArea with { At = ArenaCenter }, 1 - Dragon.StateSecondsLeft / GlideSeconds);
    }

    /// <summary>Returns the area of a twin's health bar, or an empty one if the bar isn't shown.</summary>
    internal Rect GetHealthBarArea(Twin twin, in Rect otherTwinBar)
    {
        var visibleArea = AreaNotCoveredByHud;
        if (twin.Gone || IsSingleTwinFight && twin.Dead || twin.Y + twin.Z > visibleArea.Top) return default;

        // The best place for the bar is above the twin, if it is visible there and covers neither the other bar nor the hero nor the other twin's face.
        // Faces must stay visible, because they announce attacks. The bar moves sideways if a part of it would be invisible.
        var barMiddleX = Clamp(twin.X, visibleArea.Left + HealthBarWidthPx / 2, visibleArea.Right - HealthBarWidthPx / 2);
        var above = new Rect(barMiddleX - HealthBarWidthPx / 2 - HealthBarBorderPx, twin.Y + twin.Z + 1.02f * twin.Def.Height - HealthBarBorderPx,
            HealthBarWidthPx + 2 * HealthBarBorderPx, BarAndNameHeightPx + HealthBarBorderPx);
        var coversHero = MoveOffHero(above) != above;
        var isFree = above.Top <= visibleArea.Top && !above.Overlaps(otherTwinBar) && !coversHero && !WouldBarCoverFace(GetOther(twin), twin.X, above.Y);
        if (isFree) return above;

        // Otherwise the bar is below the twin, and also below the other bar if the two overlap. It is hidden if it would cover the other twin's face there.
        var below = MoveOffHero(above with { Y = twin.Y + twin.Z - BarAndNameHeightPx });
        if (below.Overlaps(otherTwinBar)) below = MoveOffHero(below with { Y = otherTwinBar.Bottom - below.Height });
        return WouldBarCoverFace(GetOther(twin), twin.X, below.Y) ? default : below;
    }

    private void PaintHealthBar(BossPaint.Layer layer, Twin twin, in Rect area)
    {
        if (area.IsEmpty) return;
        var (lowerLeftCorner, size) = (Boss.ArenaToWorld(area.Min), area.Size / GameUnits.HtmlCellPx);
        FieldText.KeepNumbersAway(new Rect(lowerLeftCorner.X, lowerLeftCorner.Y, size.X, size.Y));
        var (x, y) = (area.X + HealthBarBorderPx, area.Y + HealthBarBorderPx);
        layer.Alpha = twin.Fade;
        FillRoundRect(layer, area.X, area.Y, area.Width, HealthBarBackHeightPx, radius: 11, BarBackColor);
        PaintHp(twin.ShownHp, LostHpColor);
        PaintHp(twin.Hp, GetHealthBarColor(twin));
        layer.Text(twin.HealthBarTitle, x + HealthBarWidthPx / 2, y + 32, 24, TitleColor);
        layer.Alpha = 1;

        void PaintHp(float hp, Color color) => FillRoundRect(layer, x, y, HealthBarWidthPx * hp / twin.Max, HealthBarHeightPx, HealthBarHeightPx / 2, color);
    }

    private Color GetHealthBarColor(Twin twin)
    {
        if (twin.Enraged) return EnragedBarColor;
        return twin == Bat ? BatBarColor : DragonBarColor;
    }

    /// <summary>Whether a bar at this position would cover the twin's face. The face is somewhere in the upper half of its body.</summary>
    private static bool WouldBarCoverFace(Twin twin, float barX, float barY)
    {
        var top = twin.Y + twin.Z + twin.Def.Height;
        return !twin.Gone && MathF.Abs(twin.X - barX) < (HealthBarWidthPx + twin.Def.Foot.X) / 2
            && barY < top && barY + BarAndNameHeightPx > top - twin.Def.Height / 2;
    }

    private void UpdateLoopingSounds()
    {
        var isFighting = !Boss.IsIgnoringHero && Boss.State != "dead";
        GameSfx.Loop("fireFloor", isFighting && groundEffects.FirePools.Exists(static pool => pool.IsBurning));
        GameSfx.Loop("fireBreath", isFighting && attacks.Breath is { IsFiring: true } && !Dragon.Dead);
        GameSfx.Loop("eclipseHum", isFighting && attacks.Eclipse is { HasBurst: false });
    }
}
