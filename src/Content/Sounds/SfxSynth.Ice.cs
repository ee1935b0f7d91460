/*
 * Builds ice from bright noise and short high tones, and moving snow from low noise and deep
 * tones. Splinter tones are laid over the noise where ice freezes, cracks or bursts. As the
 * recipes draw random values from a seeded synthesiser, a build repeats the same splinters.
 */
namespace Lampwarren.Content.Sounds;

using Recipe = Action<SfxSynth>;

// Sounds of ice and snow.
public sealed partial class SfxSynth
{
    private static void AddIceSounds(Dictionary<string, (Recipe Recipe, float MinSecondsBetweenPlays)> recipes)
    {
        recipes["iceCast"] = (s =>
        {
            s.Noise(0, 0.4f, 0.6f, 1100, 2600, 1.3f, attack: 0.16f);
            s.AddBells(0, 0.055f, 0.4f, 0.15f, "sine", 0.3f, 74, 79, 81, 86, 91);
        }, 0.4f);
        recipes["icicle"] = (s =>
        {
            s.Noise(0, 0.04f, 0.4f, 2600, 1700, 2);
            s.Tone(0, s.Jit(1320, 0.05f), 1280, 0.16f, 0.2f, attack: 0.002f);
            s.Tone(0, s.Jit(260, 0.08f), 150, 0.08f, 0.4f, "triangle");
        }, 0.06f);
        recipes["frost"] = (s =>
        {
            s.Noise(0, 0.35f, 0.7f, 1400, 2800, 1.4f, attack: 0.1f);
            s.AddSplinterTones(7, 0.02f, 0.04f, 1250, 0.1f, 0.18f);
        }, 0.15f);
        recipes["avalanche"] = (s =>
        {
            s.AddLongNoise(0, 1, 1.5f, 0.9f, 800, 300, 0.9f, "lowpass", 0.1f);
            // At 62 Hz, a ratio of 1.1 puts the copy about 6 Hz away, so the rumble shakes instead
            // of humming evenly.
            s.AddToneWithDetunedCopy(0, 62, 42, 1.2f, 0.32f, "sine", 0.1f, ratio: 1.1f);
            s.AddNoiseGrains(9, 0.1f, 900, 0.07f, 0.6f);
        }, 0.6f);
        recipes["iceCrack"] = (s =>
        {
            s.Noise(0, 0.13f, 0.9f, 2400, 700, 1);
            s.Tone(0, 620, 210, 0.1f, 0.4f, "triangle", 0.002f);
            s.AddNoiseGrains(3, 0.045f, 2200, 0.03f, 0.35f);
            s.AddSplinterTones(2, 0.05f, 0.06f, 1250, 0.12f, 0.1f);
        }, 0.1f);
        recipes["roll"] = (s =>
        {
            s.AddLongNoise(0, 0.6f, 1, 0.7f, 600, 360, 1, "lowpass");
            // Six bumps of 0.1 seconds follow each other directly and fill the 0.6 seconds of the
            // noise above. If their number changes, the length of the noise has to follow. The
            // random pitch makes the ground sound uneven.
            for (var i = 0; i < 6; i++) s.Tone(0.1f * i, s.Jit(125, 0.12f), 65, 0.1f, 0.45f);
        }, 0.2f);
        recipes["iceBoom"] = (s =>
        {
            s.Noise(0, 0.45f, 0.8f, 1900, 180, 0.7f, reverb: 0.2f);
            s.Tone(0, 135, 40, 0.42f, 0.85f);
            s.AddSplinterTones(7, 0.03f, 0.055f, 1250, 0.2f, 0.11f);
        }, 0.3f);
    }
}
