/*
 * Builds the sounds of fights, mostly from a short burst of noise for the impact and a tone that
 * falls quickly for the weight. The heavier versions of a hit and a kill last longer and fall
 * deeper. Jit varies pitches at random, so variants of a sound, which are rendered with different
 * seeds, differ slightly.
 */
namespace Lampwarren.Content.Sounds;

using Recipe = Action<SfxSynth>;

// Attacks and hits of the hero and his enemies.
public sealed partial class SfxSynth
{
    private static void AddCombatSounds(Dictionary<string, (Recipe Recipe, float MinSecondsBetweenPlays)> recipes)
    {
        // The volume of 0.22 isn't final: SfxClips multiplies the wave by 4.6 and clamps it, so
        // raising either number can flatten the peaks.
        recipes["swing"] = (s => s.Noise(0, 0.13f, 0.22f, s.Jit(900, 0.08f), s.Jit(2600, 0.08f), 1.4f), 0.06f);
        recipes["hit"] = (s =>
        {
            s.Noise(0, 0.08f, 0.55f, s.Jit(1300, 0.08f), 400, 0.9f);
            s.Tone(0, s.Jit(190, 0.08f), 70, 0.12f, 0.7f);
        }, 0.03f);
        recipes["hitBig"] = (s =>
        {
            s.Noise(0, 0.14f, 0.7f, s.Jit(1500, 0.08f), 260, 0.8f);
            s.Tone(0, s.Jit(170, 0.08f), 48, 0.24f, 0.9f);
            s.Tone(0.01f, s.Jit(340, 0.08f), 120, 0.1f, 0.3f, "triangle");
        }, 0.05f);
        recipes["kill"] = (s =>
        {
            s.Tone(0, s.Jit(300, 0.08f), 85, 0.2f, 0.6f);
            s.Noise(0, 0.24f, 0.45f, 1100, 260, 0.8f, "lowpass");
            s.Tone(0.06f, s.Jit(520, 0.05f), 780, 0.14f, 0.14f, "triangle", 0.01f);
        }, 0.05f);
        recipes["killBig"] = (s =>
        {
            s.Tone(0, 150, 42, 0.5f, 0.85f);
            s.Noise(0, 0.5f, 0.6f, 900, 130, 0.7f, "lowpass", reverb: 0.2f);
            s.AddNoiseGrains(4, 0.06f, 1300, 0.05f, 0.25f);
            s.AddBells(0.14f, 0.07f, 0.4f, 0.09f, "triangle", 0.35f, 67, 74, 79);
            s.AddKnock(720, 0.4f);
        }, 0.1f);
        recipes["clank"] = (s =>
        {
            s.Noise(0, 0.03f, 0.45f, 2600, 1700, 2);
            s.Tone(0, s.Jit(830, 0.03f), 815, 0.2f, 0.22f, "triangle", 0.002f);
            // This tone is about 2.5 times as high as the one before. Both hardly fall, so they
            // ring like metal.
            s.Tone(0, s.Jit(2060, 0.03f), 2040, 0.1f, 0.07f, attack: 0.002f);
            s.Tone(0, 250, 140, 0.06f, 0.4f);
        }, 0.08f);
        recipes["hurt"] = (s =>
        {
            s.Tone(0, 180, 75, 0.16f, 0.6f);
            s.Noise(0, 0.1f, 0.35f, 1000, 350, 0.9f);
            s.Tone(0.02f, s.Jit(480, 0.04f), 310, 0.24f, 0.26f, "triangle", 0.025f);
        }, 0.12f);
        recipes["magic"] = (s =>
        {
            s.Tone(0, s.Jit(560, 0.05f), 840, 0.16f, 0.24f, attack: 0.008f);
            // Begins near the pitch where the first tone ends: 560 rises to 840, then 840 to 1260,
            // by half both times.
            s.Tone(0.03f, s.Jit(840, 0.05f), 1260, 0.18f, 0.12f, "triangle", 0.008f);
            s.Noise(0, 0.14f, 0.2f, 1200, 2600, 1.2f, attack: 0.02f);
        }, 0.07f);
    }
}
