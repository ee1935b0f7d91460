/*
 * Builds fire and blood from noise that gets darker and tones that fall, while the two dark sounds
 * add notes of a chord. The larger explosion differs from the smaller one by its length, its
 * deeper tone and its reverb. Short grains of noise give the flames their crackle.
 */
namespace Lampwarren.Content.Sounds;

using Recipe = Action<SfxSynth>;

// Sounds of fire, blood and darkness.
public sealed partial class SfxSynth
{
    private static void AddFireSounds(Dictionary<string, (Recipe Recipe, float MinSecondsBetweenPlays)> recipes)
    {
        recipes["fireShot"] = (s =>
        {
            s.Noise(0, 0.3f, 0.6f, 1500, 420, 0.8f, attack: 0.012f);
            s.Tone(0, 250, 95, 0.2f, 0.45f);
            s.AddNoiseGrains(3, 0.05f, 2300, 0.03f, 0.14f);
        }, 0.08f);
        recipes["fireBoom"] = (s =>
        {
            s.Noise(0, 0.42f, 0.9f, 1300, 150, 0.8f, "lowpass");
            s.Tone(0, 140, 44, 0.34f, 0.75f);
            s.AddNoiseGrains(4, 0.06f, 2300, 0.03f, 0.16f);
        }, 0.08f);
        recipes["fireBoomBig"] = (s =>
        {
            s.Noise(0, 0.7f, 0.95f, 1100, 100, 0.8f, "lowpass", reverb: 0.3f);
            s.Tone(0, 115, 34, 0.6f, 0.9f);
            s.AddLongNoise(0.1f, 0.4f, 0.3f, 0.1f, 1400, 700, 0.8f, "bandpass");
            s.AddNoiseGrains(6, 0.08f, 2100, 0.035f, 0.18f);
        }, 0.2f);
        recipes["breathWarn"] = (s =>
        {
            s.AddLongNoise(0, 0.7f, 0.2f, 1.1f, 300, 1000, 1, "bandpass");
            // The pitch rises and the attack fills 0.65 of the 0.85 seconds, so the tension grows
            // almost to the end.
            s.AddToneWithDetunedCopy(0, 82, 150, 0.85f, 0.12f, "sawtooth", 0.65f);
        }, 0.5f);
        recipes["fireDrop"] = (s =>
        {
            s.Tone(0, s.Jit(310, 0.08f), 105, 0.16f, 0.45f);
            s.Noise(0, 0.22f, 0.5f, 1300, 320, 0.8f);
            s.AddNoiseGrains(2, 0.06f, 2400, 0.03f, 0.12f);
        }, 0.06f);
        recipes["bloodDrop"] = (s =>
        {
            s.Tone(0, s.Jit(420, 0.08f), 130, 0.13f, 0.5f);
            s.Noise(0.01f, 0.15f, 0.5f, 1000, 300, 1, "lowpass");
            s.AddBubbles(2, 0.06f, 0.05f, 260, 0.2f);
        }, 0.08f);
        recipes["eclipseBoom"] = (s =>
        {
            s.Tone(0, 92, 31, 0.95f, 0.95f, reverb: 0.2f);
            s.Noise(0, 0.8f, 0.85f, 600, 80, 0.8f, "lowpass", reverb: 0.35f);
            // The chord enters 0.02 seconds after the blow, so the blow is heard first.
            s.AddChord(0.02f, 0, 1.3f, 0.1f, 0.02f, 0.5f, 50, 57, 62, 65);
            s.AddKnock(560, 0.45f);
        }, 1);
        recipes["darkDrone"] = (s =>
        {
            // The four tones form a chord of D minor: about 73, 110, 220 and 349 Hz. Each sinks by
            // about a semitone, so the chord keeps its shape while it darkens. Change the pitches
            // only together. The ratios are close to 1, so the copies sway slowly, about once a
            // second here, instead of buzzing.
            s.AddToneWithDetunedCopy(0, 73.4f, 69.3f, 1.4f, 0.26f, "sine", 0.45f, 0.3f, 1.012f);
            s.AddToneWithDetunedCopy(0, 110, 104, 1.3f, 0.14f, "triangle", 0.5f, 0.4f, 1.01f);
            s.AddToneWithDetunedCopy(0.1f, 220, 208, 1.2f, 0.16f, "triangle", 0.5f, 0.5f, 1.008f);
            s.AddToneWithDetunedCopy(0.2f, 349, 330, 1.1f, 0.12f, "triangle", 0.5f, 0.5f, 1.01f);
            s.AddLongNoise(0, 0.9f, 0.5f, 0.3f, 420, 260, 1, "bandpass");
        }, 1);
    }
}
