/*
 * Moves vines, spore bushes and gas cracks through their phases in update methods, and shows the
 * present phase in matching draw methods. Vines and bushes are small state machines: an update
 * compares SecondsInState with the limits below, and SetState names the next phase and restarts
 * the timer, which these methods never advance themselves. A gas crack has no named state and
 * derives its place in the cycle from the common clock. The draw methods only read what the
 * updates left in the hazard, so a crack needs its update before its draw.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Hero;
using Hazard = Lampwarren.Game.Hazards.FieldHazards.Hz;

namespace Lampwarren.Game.Hazards;

// Hazards of the forest: vines that hold the hero, bushes that burst into clouds of spores, and cracks that emit gas.
public sealed partial class FieldHazards
{
    private const float WarningMarkSpriteHeightPx = 45;
    private const float VineRadiusPx = 42;
    /// <summary>
    /// Sets both how long the hero is rooted and how long the vine stays in "grab", so the two end
    /// at about the same time.
    /// </summary>
    private const float HeroHeldByVineSeconds = 1.2f;
    private const float VineStaysWitheredSeconds = 4;
    private const float ThornRiseSeconds = 0.12f;
    /// <summary>
    /// Larger than the cloud's radius of 110, so a hero who stops 120 pixels away triggers the bush
    /// but isn't poisoned.
    /// </summary>
    private const float BushTriggerDistancePx = 130;
    private const float SporeCloudRadiusPx = 110;
    private const float BushSwellSeconds = 0.8f;
    private const float SporeCloudSeconds = 2.4f;
    private const float BushRegrowSeconds = 4;
    /// <summary>
    /// Damage, cloud and ring all use this radius, so a change keeps the picture in step with the
    /// area that hurts.
    /// </summary>
    private const float GasRadiusPx = 95;
    // A crack emits gas once in each cycle. The times are measured from the beginning of the cycle.
    private const float GasCycleSeconds = 4.2f, GasWarningStartsAtSeconds = 1.4f, GasStartsAtSeconds = 2, GasStopsAtSeconds = 3.8f;

    private static readonly Color VineRingColor = Color.FromBytes(90, 160, 64, 128), WitheredVineColor = ParseColor("#a58c6f");
    private static readonly Color GasRingPaleColor = ParseColor("#b8e070"), GasRingDarkColor = ParseColor("#5a8a30"),
        GasCloudColor = Color.FromBytes(138, 200, 80, 87), SporeCloudColor = Color.FromBytes(190, 140, 220, 100);
    private static readonly Color BushRemainingHpColor = ParseColor("#9dffb8"), BushLostHpColor = ParseColor("#2a3a2e");
    private static readonly Color[] GasColors = ParseColors("#8ac850", "#b8e070", "#5a8a30"), GasWispColors = ParseColors("#8ac850");

    /// <summary>Holds a hero who steps on the vine. The vine then withers and grows again.</summary>
    private void UpdateVine(Hazard hazard)
    {
        switch (hazard.State)
        {
            case "ready" when isHeroVulnerable && GetDistanceToHero(hazard) < VineRadiusPx:
                SetState(hazard, "grab");
                field!.Hero!.Root(HeroHeldByVineSeconds, RootKind.Vine);
                break;
            case "grab" when hazard.SecondsInState > HeroHeldByVineSeconds:
                SetState(hazard, "wither");
                break;
            // A vine can catch again about 5.2 seconds after a catch: 1.2 holding and 4 withered.
            // A hero who is still standing on it is then caught at once.
            case "wither" when hazard.SecondsInState > VineStaysWitheredSeconds:
                SetState(hazard, "ready");
                break;
        }
    }

    private void DrawVine(Hazard hazard)
    {
        if (hazard.State == "ready") DrawGroundRing(hazard.X, hazard.Y, VineRadiusPx, VineRingColor);
        var isHolding = hazard.State == "grab";
        var tint = hazard.State == "wither" ? WitheredVineColor : Color.White;
        // Draw the vine as thorns. If their sprites are missing, draw the sprite of a flat vine instead.
        if (ThornRiseArt.Frame(isHolding ? hazard.SecondsInState / ThornRiseSeconds : 0) is { } thorns)
        {
            // A vine that holds the hero is sorted with the standing hazards. Otherwise it lies
            // flat in the ground layer and shows the first thorn frame, because the progress
            // passed above is 0.
            DrawSprite(thorns, new Vector2(hazard.X, hazard.Y) / PxPerCell, Vector2.One, tint, isHolding ? StandingHazardsOrder : GroundLineOrder);
            return;
        }
        var size = hazard.State == "wither" ? 0.82f : 1;
        DrawSprite(mossVine, new Vector2(hazard.X, hazard.Y) / PxPerCell, new Vector2(size, 0.84f * size), tint, GroundLineOrder);
    }

    /// <summary>Lets a bush swell when the hero comes near, and then burst into a cloud that poisons him.</summary>
    private void UpdateSporeBush(Hazard hazard)
    {
        // A cleared bush stays a stump for good as far as this method goes: no timer or state
        // changes after this.
        if (hazard.IsBushCleared) return;
        hazard.FlashSecondsLeft = MathF.Max(hazard.FlashSecondsLeft - frameSeconds, 0);
        switch (hazard.State)
        {
            case "idle" when isHeroVulnerable && GetDistanceToHero(hazard) < BushTriggerDistancePx:
                SetState(hazard, "swell");
                break;
            case "swell" when hazard.SecondsInState > BushSwellSeconds:
                SetState(hazard, "cloud");
                SpawnParticles(hazard.X, hazard.Y + 30, SporeBurstColors, count: 24, speed: 140, life: 0.7f, spread: 20, isRound: true);
                break;
            case "cloud":
                // Sets the time instead of adding to it, so poison doesn't pile up in the cloud.
                // It starts again from the full time in each update until the hero leaves.
                if (isHeroVulnerable && GetDistanceToHero(hazard) < SporeCloudRadiusPx) poisonSecondsLeft = PoisonSeconds;
                // Multiplying by the frame time gives about 14 specks per second at any frame
                // rate. At 60 frames per second, the chance is about 0.23 per frame.
                if (Rand.Visuals.RollChance(14 * frameSeconds))
                {
                    SpawnParticle(GetRandomAround(hazard.X, 180), GetRandomAround(hazard.Y, 90), SporeDustColors, speed: 10, riseSpeed: 15, life: 1.2f,
                        isRound: true);
                }
                if (hazard.SecondsInState > SporeCloudSeconds) SetState(hazard, "regrow");
                break;
            case "regrow" when hazard.SecondsInState > BushRegrowSeconds:
                SetState(hazard, "idle");
                break;
        }
    }

    private void DrawSporeBush(Hazard hazard)
    {
        if (hazard.IsBushCleared)
        {
            DrawStandingSprite(mossStump, hazard.X, hazard.Y);
            return;
        }
        // The hero can destroy the bushes at a shrine, so show their hit points.
        if (hazard.ShrineBushSaveId != null) DrawBushHp(hazard);
        if (hazard.State != "regrow") DrawShadow(hazard.X, hazard.Y, widthInArtPixels: 12);
        switch (hazard.State)
        {
            case "swell":
                var size = 1 + 0.35f * MathF.Min(1, hazard.SecondsInState / BushSwellSeconds);
                DrawBush(hazard.X + GetTrembleOffset(2), hazard.Y, size);
                const float BushHeightPx = 84;
                // The mark rises with the swelling bush: at full size it is 84 * 1.35 + 45, or
                // about 158 pixels, above the ground point.
                DrawWarningMark(hazard.X, hazard.Y + BushHeightPx * size + WarningMarkSpriteHeightPx);
                break;
            case "cloud":
                // The cloud appears and disappears within a quarter of a second.
                var opacity = MathF.Min(1, 4 * MathF.Min(hazard.SecondsInState, SporeCloudSeconds - hazard.SecondsInState));
                // For example, the opacity is 0.4 both 0.1 seconds after the start and 0.1 seconds
                // before the end.
                DrawGlow(hazard.X, hazard.Y, 2 * SporeCloudRadiusPx, 2 * SporeCloudRadiusPx * GroundYScale, SporeCloudColor.Fade(opacity), GroundFillOrder);
                DrawBush(hazard.X, hazard.Y, scale: 0.6f);
                break;
            case "regrow":
                // Regrowth starts at 0.4 of the full size and reaches 1 just as the state returns
                // to "idle", so there is no jump at the end.
                DrawBush(hazard.X, hazard.Y, 0.4f + 0.6f * MathF.Min(1, hazard.SecondsInState / BushRegrowSeconds));
                break;
            default:
                DrawBush(hazard.X, hazard.Y, scale: 1);
                break;
        }
    }

    private void DrawBushHp(Hazard hazard)
    {
        // One box per hit point, 12 pixels wide and 16 apart, centred on the bush. With 3 points,
        // they start at −22, −6 and 10, and the last ends at 22.
        for (var i = 0; i < hazard.MaxHp; i++)
            DrawRect(hazard.X - 8 * hazard.MaxHp + 2 + 16 * i, hazard.Y + 76, 12, 6, i < hazard.Hp ? BushRemainingHpColor : BushLostHpColor, AboveHazardsOrder);
        if (hazard.FlashSecondsLeft > 0) DrawBush(hazard.X, hazard.Y, scale: 1.05f, 0.6f, HitFlashOrder);
    }

    private void UpdateGas(Hazard hazard)
    {
        // For example, with the clock at 10 and an offset of 1, the crack is 11 − 8.4 = 2.6
        // seconds into its cycle and emits gas.
        hazard.SecondsInCycle = (time + hazard.CycleOffsetSeconds).GetSecondsInCycle(GasCycleSeconds);
        if (hazard.SecondsInCycle is > GasStartsAtSeconds and < GasStopsAtSeconds)
        {
            // The cooldown comes last, so that it only starts when the hero really stands in the
            // gas. Its key is the same for all cracks, so overlapping clouds don't hurt him twice
            // as often.
            if (isHeroVulnerable && GetDistanceToHero(hazard) < GasRadiusPx && TryStartCooldown("gas", seconds: 0.5f)) HurtHeroOverTime(baseDamage: 5);
            if (Rand.Visuals.RollChance(18 * frameSeconds))
                SpawnParticle(GetRandomAround(hazard.X, 120), GetRandomAround(hazard.Y, 60), GasColors, speed: 20, riseSpeed: 25, life: 1.1f, isRound: true);
        }
        // Thin wisps rise from the crack until the warning starts.
        else if (hazard.SecondsInCycle < GasWarningStartsAtSeconds && Rand.Visuals.RollChance(3 * frameSeconds))
            SpawnParticle(GetRandomAround(hazard.X, 30), hazard.Y + 4, GasWispColors, speed: 0, riseSpeed: 30, spread: 0, isRound: true);
    }

    private void DrawGas(Hazard hazard)
    {
        if (hazard.SecondsInCycle is > GasStartsAtSeconds and < GasStopsAtSeconds)
            DrawGlow(hazard.X, hazard.Y, 2 * GasRadiusPx, 2 * GasRadiusPx * GroundYScale, GasCloudColor, GroundFillOrder);
        DrawSprite(mossFissure, new Vector2(hazard.X, hazard.Y) / PxPerCell, new Vector2(1.4f, 1.15f), Color.White, GroundLineOrder);
        // Leaves the ring to the warning and the gas, from 1.4 to 3.8 seconds. At other times only
        // the crack is visible.
        if (hazard.SecondsInCycle is <= GasWarningStartsAtSeconds or >= GasStopsAtSeconds) return;
        // The ring blinks as a warning, and is pale while gas comes out.
        var isPale = hazard.SecondsInCycle > GasStartsAtSeconds || IsBlinkOn(changesPerSecond: 10);
        DrawGroundRing(hazard.X, hazard.Y, GasRadiusPx, isPale ? GasRingPaleColor : GasRingDarkColor);
    }

    /// <summary>
    /// Change states through this method. If the old time were kept, a bush that had been idle for
    /// long would skip its swelling and burst at once. The name must match a case in the update
    /// method, or the hazard stays stuck.
    /// </summary>
    private static void SetState(Hazard hazard, string state) => (hazard.State, hazard.SecondsInState) = (state, 0);

    /// <summary>
    /// The width is the whole range, not the distance to each side: a width of 180 gives up to 90
    /// on either side of the center. It draws from Rand.Visuals, so use it for looks only.
    /// </summary>
    private static float GetRandomAround(float center, float width) => center + (Rand.Visuals.NextFraction - 0.5f) * width;
}
