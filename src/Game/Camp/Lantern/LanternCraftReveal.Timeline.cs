using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Camp.Lantern;

// What every moment looks like. Nothing is remembered from frame to frame, so a tap can jump to the end.
public sealed partial class LanternCraftReveal
{
    private const float
        SwayAt = 0.2f, SwayDur = 1.1f, FallAt = 0.25f, FallDur = 1.1f, Ignite = 1.35f, MotesAt = 2.3f, MotePeriod = 3.2f,
        DoneAt = 2, NameAt = 2.2f, StatAt = 2.4f, AbilityAt = 2.7f, ActionsAt = 3.25f, End = 3.55f;

    private static readonly (float At, float Degrees)[] SwayKeys = [(0, 0), (0.25f, -5), (0.55f, 4), (0.8f, -2), (1, 0)];

    private static float Clamp01(float k) => Math.Clamp(k, 0, 1);

    private static float Smooth(float u) => u * u * (3 - 2 * u);

    private void Apply()
    {
        if (!lit && t >= Ignite)
        {
            lit = true;
            GameSfx.Play("lanternCraft");
        }
        ShowFall();
        ShowFlare(t - Ignite);
        ShowLight(t - Ignite);
        ShowMotes();
        ShowWords();
        if (t >= End && !Done) Settle(true);
    }

    private void ShowFall()
    {
        var b = (t - FallAt) / FallDur;
        if (!During(ember, b)) return;
        ember.Area.Position = Vector2.Lerp(emberFrom, emberTo!.Value, Clamp01(b - 0.35f * b * (1 - b)));
        ember.Alpha = Clamp01(b / 0.08f);
    }

    /// <param name="c">Seconds since the ember met the wick; so too below.</param>
    private void ShowFlare(float c)
    {
        Spread(pang, c / 0.3f, 20, 200, 1);
        Spread(ring, c / 0.8f, 40, 620, 0.9f);
        var d = c / 0.55f;
        if (During(flash, d)) Fade(flash, (1 - d) * 0.95f);
        for (var i = 0; i < bursts.Length; i++)
        {
            if (!During(bursts[i], d)) continue;
            bursts[i].Area.Position = emberTo!.Value + burstDir[i] * Ease(d);
            bursts[i].Object.Scale = new Vector2(1.2f - 0.8f * d);
            Fade(bursts[i], 1 - d);
        }
    }

    private void ShowLight(float c)
    {
        var g = 2 * c;
        // It swells quickly and settles slowly.
        var swell = MathF.Min(Clamp01(g / 0.35f), Clamp01((1 - g) / 0.65f));
        Pose(1 + 0.14f * swell, Sway((t - SwayAt) / SwayDur));
        var light = 0.12f + 0.88f * Clamp01(g / 0.35f);
        art.Color = new Color(light, light, light);

        var k = c / 1.1f;
        glow.Object.IsActive = k >= 0;
        if (k < 0) return;
        var size = 40 + (gr - 40) * Ease(k);
        glow.Size(size, size);
        Fade(glow, k < 1 ? 1 - 0.15f * k : 0.85f - 0.06f * (0.5f + 0.5f * clock.GetWave(3.9f)) + 0.03f * clock.GetWave(9.1f));
    }

    private static float Sway(float a)
    {
        if (a is <= 0 or >= 1) return 0;
        var i = 1;
        while (a > SwayKeys[i].At) i++;
        var ((from, old), (to, next)) = (SwayKeys[i - 1], SwayKeys[i]);
        return float.Lerp(old, next, Smooth((a - from) / (to - from)));
    }

    private void ShowMotes()
    {
        for (var i = 0; i < motes.Length; i++)
        {
            var age = life - MotesAt - moteDelay[i];
            motes[i].Object.IsActive = age >= default(Instant) && t >= Ignite;
            if (!motes[i].Object.IsActive) continue;
            var p = age.GetCycleProgress(1.0 / MotePeriod);
            motes[i].Area.Position = motePos[i] + new Vector2(moteDx[i], 240) * Smooth(p);
            Fade(motes[i], 0.9f * (p < 0.2f ? p / 0.2f : 1 - (p - 0.2f) / 0.8f));
        }
    }

    private void ShowWords()
    {
        Lift(doneGroup, Clamp01((t - DoneAt) / 0.3f));
        Lift(nameGroup, Clamp01((t - NameAt) / 0.3f));
        Lift(statGroup, Clamp01((t - StatAt) / 0.3f));
        var score = (int)MathF.Round(Ease((t - StatAt) / 0.7f) * bright);
        if (score != shownBright) statText.Text = Loc.Get("lanterncraft_bright", shownBright = score);

        var v = (t - AbilityAt) / 0.45f;
        abilityGroup.Alpha = Clamp01(v / 0.6f);
        abilityGroup.Object.Scale = new Vector2(v < 0.6f ? 0.85f + 0.2f * Clamp01(v / 0.6f) : 1.05f - 0.05f * Clamp01((v - 0.6f) / 0.4f));
        var half = abilityGroup.Area.Width / 2 + 80;
        abilityShine.Position = new Vector2(half * (2 * Clamp01((t - AbilityAt - 0.05f) / 0.6f) - 1), 0);
        actions.Alpha = Clamp01((t - ActionsAt) / 0.3f);
    }

    /// <summary>Shows a piece only while its own time runs from 0 to 1.</summary>
    private static bool During(UiElement piece, float k) => piece.Object.IsActive = k is >= 0 and < 1;

    private static void Spread(Image image, float k, float from, float by, float alpha)
    {
        if (!During(image, k)) return;
        var size = from + by * Ease(k);
        image.Size(size, size);
        Fade(image, (1 - k) * alpha);
    }

    private static void Fade(Image image, float alpha) => image.Color = image.Color.WithAlpha(alpha);
}
