using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Camp.Lantern;

// The animation of the reveal. Each frame is calculated from the time alone, so that a tap can jump to the end.
public sealed partial class LanternCraftReveal
{
    // When each part of the animation starts, in seconds since the beginning of the reveal. Constants with "Seconds" are durations.
    private const float LanternSwayStart = 0.2f, LanternSwaySeconds = 1.1f, EmberFallStart = 0.25f, EmberFallSeconds = 1.1f, IgnitionTime = 1.35f,
        MotesStart = 2.3f, MoteCycleSeconds = 3.2f,
        TitleStart = 2, NameStart = 2.2f, StatStart = 2.4f, AbilityStart = 2.7f, ButtonsStart = 3.25f, EndTime = 3.55f;

    /// <summary>Angles that the swaying lantern reaches one after another. Progress is the share of the sway's duration.</summary>
    private static readonly (float Progress, float Degrees)[] SwayKeys = [(0, 0), (0.25f, -5), (0.55f, 4), (0.8f, -2), (1, 0)];

    private static float Clamp01(float value) => Math.Clamp(value, 0, 1);
    private static float SmoothStep(float progress) => progress * progress * (3 - 2 * progress);

    private void UpdateAnimation()
    {
        if (!isLit && elapsedSeconds >= IgnitionTime)
        {
            isLit = true;
            GameSfx.Play("lanternCraft");
        }
        ShowFallingEmber();
        ShowIgnition(elapsedSeconds - IgnitionTime);
        ShowLanternLight(elapsedSeconds - IgnitionTime);
        ShowGlow(elapsedSeconds - IgnitionTime);
        ShowMotes();
        ShowTextLinesAndButtons();
        ShowAbility();
        if (elapsedSeconds >= EndTime && !IsDone) SetDone(true);
    }

    private void ShowFallingEmber()
    {
        var progress = (elapsedSeconds - EmberFallStart) / EmberFallSeconds;
        if (!ShowIfInProgress(ember, progress)) return;
        // The ember falls slowly at first and then faster.
        ember.Area.Position = Vector2.Lerp(emberStart, lanternPosition!.Value, Clamp01(progress - 0.35f * progress * (1 - progress)));
        ember.Alpha = Clamp01(progress / 0.08f);
    }

    private void ShowIgnition(float secondsSinceIgnition)
    {
        // The ember lights the lantern: light flashes in it (pang), a ring grows, the whole screen flashes (flash), and sparks fly out (bursts).
        ShowGrowingImage(pang, secondsSinceIgnition / 0.3f, startSize: 20, growth: 200, startOpacity: 1);
        ShowGrowingImage(ring, secondsSinceIgnition / 0.8f, startSize: 40, growth: 620, startOpacity: 0.9f);
        var progress = secondsSinceIgnition / 0.55f;
        if (ShowIfInProgress(flash, progress)) SetOpacity(flash, (1 - progress) * 0.95f);
        for (var i = 0; i < bursts.Length; i++)
        {
            if (!ShowIfInProgress(bursts[i], progress)) continue;
            bursts[i].Area.Position = lanternPosition!.Value + burstSparkEndOffsets[i] * EaseOut(progress);
            bursts[i].Object.Scale = new Vector2(1.2f - 0.8f * progress);
            SetOpacity(bursts[i], 1 - progress);
        }
    }

    private void ShowLanternLight(float secondsSinceIgnition)
    {
        // The lantern lights up: it swells while it becomes bright, then shrinks back. Together this takes LightUpSeconds.
        const float LightUpSeconds = 0.5f, SwellShare = 0.35f, ShrinkShare = 0.65f;
        var lightProgress = secondsSinceIgnition / LightUpSeconds;
        var swell = MathF.Min(Clamp01(lightProgress / SwellShare), Clamp01((1 - lightProgress) / ShrinkShare));
        SetItemPose(1 + 0.14f * swell, GetSwayDegrees((elapsedSeconds - LanternSwayStart) / LanternSwaySeconds));
        // Until the ember lights the lantern, secondsSinceIgnition is negative, and only a dark shape is visible.
        var light = 0.12f + 0.88f * Clamp01(lightProgress / SwellShare);
        itemImage.Color = new Color(light, light, light);
    }

    private void ShowGlow(float secondsSinceIgnition)
    {
        const float GrowSeconds = 1.1f, StartSizePx = 40;
        glow.Object.IsActive = secondsSinceIgnition >= 0;
        if (secondsSinceIgnition < 0) return;
        var growth = secondsSinceIgnition / GrowSeconds;
        var size = StartSizePx + (fullGlowSizePx - StartSizePx) * EaseOut(growth);
        glow.Size(size, size);
        // While the glow grows, its opacity falls to 0.85. Then it flickers: a slow wave dims it a little, and a fast one makes it tremble.
        var slowDimming = 0.5f + 0.5f * glowClock.GetWave(3.9f);
        var flicker = 0.85f - 0.06f * slowDimming + 0.03f * glowClock.GetWave(9.1f);
        SetOpacity(glow, growth < 1 ? 1 - 0.15f * growth : flicker);
    }

    private static float GetSwayDegrees(float progress)
    {
        if (progress is <= 0 or >= 1) return 0;
        var next = 1;
        while (progress > SwayKeys[next].Progress) next++;
        var ((startProgress, startDegrees), (endProgress, endDegrees)) = (SwayKeys[next - 1], SwayKeys[next]);
        return float.Lerp(startDegrees, endDegrees, SmoothStep((progress - startProgress) / (endProgress - startProgress)));
    }

    private void ShowMotes()
    {
        // The motes are small lights that rise from the lantern again and again, each with a delay of its own.
        for (var i = 0; i < motes.Length; i++)
        {
            var age = moteClock - MotesStart - moteDelays[i];
            var hasStarted = age.Seconds >= 0;
            motes[i].Object.IsActive = hasStarted;
            if (!hasStarted) continue;
            var progress = age.GetCycleProgress(cyclesPerSecond: 1.0 / MoteCycleSeconds);
            motes[i].Area.Position = moteStartPositions[i] + new Vector2(moteSidewaysDriftsPx[i], 240) * SmoothStep(progress);
            // A mote appears quickly and fades slowly.
            SetOpacity(motes[i], 0.9f * (progress < 0.2f ? progress / 0.2f : 1 - (progress - 0.2f) / 0.8f));
        }
    }

    private void ShowTextLinesAndButtons()
    {
        FadeInAndRise(titleGroup, GetFadeProgress(TitleStart));
        FadeInAndRise(nameGroup, GetFadeProgress(NameStart));
        FadeInAndRise(statGroup, GetFadeProgress(StatStart));
        // The brightness counts up from 0.
        var brightness = (int)MathF.Round(EaseOut((elapsedSeconds - StatStart) / 0.7f) * lanternBrightness);
        if (brightness != brightnessInText)
        {
            brightnessInText = brightness;
            statText.Text = Loc.Get("lanterncraft_bright", brightness);
        }
        actions.Alpha = GetFadeProgress(ButtonsStart);

        float GetFadeProgress(float startSeconds) => Clamp01((elapsedSeconds - startSeconds) / 0.3f);
    }

    private void ShowAbility()
    {
        // The ability's box pops up to slightly more than its size, then shrinks back. A shine crosses it from left to right.
        var progress = (elapsedSeconds - AbilityStart) / 0.45f;
        abilityGroup.Alpha = Clamp01(progress / 0.6f);
        var scale = progress < 0.6f ? 0.85f + 0.2f * Clamp01(progress / 0.6f) : 1.05f - 0.05f * Clamp01((progress - 0.6f) / 0.4f);
        abilityGroup.Object.Scale = new Vector2(scale);
        var shineEndX = abilityGroup.Area.Width / 2 + 80; // Outside of the box, because the shine has a width of 160.
        var shineProgress = Clamp01((elapsedSeconds - AbilityStart - 0.05f) / 0.6f);
        abilityShine.Position = new Vector2(shineEndX * (2 * shineProgress - 1), 0);
    }

    /// <summary>Shows an element only while its progress is between 0 and 1. Returns whether it is visible.</summary>
    private static bool ShowIfInProgress(UiElement element, float progress)
    {
        element.Object.IsActive = progress is >= 0 and < 1;
        return element.Object.IsActive;
    }

    private static void ShowGrowingImage(Image image, float progress, float startSize, float growth, float startOpacity)
    {
        if (!ShowIfInProgress(image, progress)) return;
        var size = startSize + growth * EaseOut(progress);
        image.Size(size, size);
        SetOpacity(image, (1 - progress) * startOpacity);
    }

    private static void SetOpacity(Image image, float opacity) => image.Color = image.Color.WithAlpha(opacity);
}
