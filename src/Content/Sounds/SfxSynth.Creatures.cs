/*
 * Builds the voices of animals and plants. Buzzing wings are a tone with a slightly detuned copy:
 * the two drift in and out of step, which is heard as a rattle. Where a sound repeats a part, a
 * loop in its recipe adds that part again at a later start time. The method only stores the
 * recipes, and their random values are drawn when a clip is rendered.
 */
namespace Lampwarren.Content.Sounds;

using Recipe = Action<SfxSynth>;

// Sounds of creatures: wings, stings, slime and plants.
public sealed partial class SfxSynth
{
    private static void AddCreatureSounds(Dictionary<string, (Recipe Recipe, float MinSecondsBetweenPlays)> recipes)
    {
        recipes["batFlap"] = (s => { s.AddWingBeat(0, 560, 1); s.AddWingBeat(0.13f, 480, 0.8f); }, 0.2f);
        recipes["batSwarm"] = (s =>
        {
            // The last argument grows from 0.5 to 0.85 over the eight beats, so the swarm gets
            // stronger. The random shift in time keeps the beats from sounding mechanical.
            for (var i = 0; i < 8; i++) s.AddWingBeat(0.075f * i + 0.02f * (float)s.Rand(), 620, 0.5f + 0.05f * i);
            for (var i = 0; i < 4; i++) s.Tone(0.05f + 0.15f * i, s.Jit(1050, 0.15f), 1250, 0.06f, 0.07f, attack: 0.01f);
        }, 0.2f);
        recipes["batScreech"] = (s =>
        {
            s.AddToneWithDetunedCopy(0, 930, 600, 0.4f, 0.18f, "triangle", 0.03f, 0.15f, 1.05f);
            s.AddToneWithDetunedCopy(0.06f, 490, 330, 0.36f, 0.1f, "sawtooth", 0.04f, ratio: 1.04f);
            s.Noise(0, 0.35f, 0.3f, 1900, 1100, 2, attack: 0.03f);
        }, 0.3f);
        recipes["drain"] = (s =>
        {
            s.Tone(0, 560, 150, 0.55f, 0.25f, attack: 0.05f);
            // The five gulps start at about 420, 375, 330, 285 and 240 Hz and fall to 190. The
            // loop can't simply be made longer: a seventh gulp would start at about 150 Hz and
            // rise instead.
            for (var i = 0; i < 5; i++) s.Tone(0.09f * i, s.Jit(420 - 45 * i, 0.06f), 190, 0.1f, 0.28f, attack: 0.015f);
            s.Noise(0, 0.45f, 0.35f, 1100, 300, 1.8f, attack: 0.06f);
        }, 0.3f);
        recipes["bigFlap"] = (s =>
        {
            s.Noise(0, 0.34f, 0.95f, 520, 150, 1, "lowpass", 0.05f);
            s.Noise(0, 0.3f, 0.4f, 500, 1100, 1, attack: 0.08f);
            s.Tone(0, 95, 48, 0.3f, 0.6f, attack: 0.03f);
            s.Noise(0.26f, 0.26f, 0.4f, 380, 180, 1, "lowpass", 0.05f);
        }, 0.4f);
        recipes["wingBuzz"] = (s =>
        {
            // At 140 Hz, a ratio of 1.09 puts the copy roughly 12 Hz away, which gives about 12
            // beats a second. The triangle tone below follows the same glide an octave higher.
            s.AddToneWithDetunedCopy(0, 140, 160, 0.5f, 0.16f, "sawtooth", 0.1f, ratio: 1.09f);
            s.Tone(0, 280, 320, 0.45f, 0.14f, "triangle", 0.1f);
        }, 0.3f);
        recipes["buzzWarn"] = (s =>
        {
            s.AddToneWithDetunedCopy(0, 165, 205, 0.16f, 0.24f, "sawtooth", 0.03f, ratio: 1.08f);
            // The first buzz ends at 0.16 seconds, so this higher and longer one is heard as a
            // second call.
            s.AddToneWithDetunedCopy(0.17f, 220, 280, 0.24f, 0.24f, "sawtooth", 0.03f, ratio: 1.08f);
        }, 0.2f);
        recipes["stingShot"] = (s =>
        {
            s.Noise(0, 0.1f, 0.4f, 1300, 2600, 1.2f);
            s.Tone(0, s.Jit(640, 0.06f), 240, 0.11f, 0.35f, "triangle");
        }, 0.06f);
        recipes["beeBuzz"] = (s => s.AddToneWithDetunedCopy(0, s.Jit(205, 0.08f), 180, 0.24f, 0.26f, "sawtooth", 0.03f, ratio: 1.07f), 0.1f);
        recipes["beeDash"] = (s =>
        {
            s.AddToneWithDetunedCopy(0, 170, 310, 0.26f, 0.22f, "sawtooth", 0.04f, ratio: 1.06f);
            s.Noise(0, 0.25f, 0.8f, 600, 1900, 1, attack: 0.06f);
        }, 0.1f);
        recipes["honeyCast"] = (s =>
        {
            s.AddBubbles(6, 0, 0.07f, 240, 0.36f);
            s.Noise(0, 0.45f, 0.4f, 450, 900, 1, "lowpass", 0.12f);
        }, 0.3f);
        recipes["honeyPop"] = (s =>
        {
            s.Tone(0, s.Jit(240, 0.08f), 520, 0.08f, 0.5f);
            s.Noise(0, 0.14f, 0.5f, 900, 280, 1, "lowpass");
            s.Tone(0.06f, 210, 110, 0.12f, 0.4f, attack: 0.01f);
        }, 0.1f);
        recipes["spikeShot"] = (s =>
        {
            s.Noise(0, 0.1f, 0.5f, 1900, 1000, 1.5f);
            s.Tone(0, s.Jit(590, 0.06f), 300, 0.12f, 0.4f, "triangle");
        }, 0.08f);
        recipes["seedPop"] = (s =>
        {
            s.Tone(0, s.Jit(340, 0.1f), 640, 0.06f, 0.5f);
            s.Tone(0.05f, s.Jit(460, 0.1f), 820, 0.06f, 0.25f);
            s.Noise(0, 0.04f, 0.3f, 1400, 900, 1.2f);
        }, 0.06f);
        recipes["spikeHit"] = (s =>
        {
            s.Noise(0, 0.07f, 0.55f, 1600, 600, 1.2f);
            s.Tone(0, s.Jit(250, 0.08f), 105, 0.1f, 0.55f, "triangle");
        }, 0.05f);
        recipes["snort"] = (s =>
        {
            for (var i = 0; i < 2; i++)
            {
                // The noise lasts 0.17 of the 0.2 seconds between two starts, which leaves a short
                // pause between the snorts.
                s.Noise(0.2f * i, 0.17f, 1.6f, 620, 300, 1.3f, attack: 0.02f);
                s.Tone(0.2f * i, 98, 74, 0.15f, 0.3f, "sawtooth", 0.02f);
            }
        }, 0.4f);
        recipes["dizzy"] = (s =>
        {
            int[] sway = [76, 72, 74, 71, 72];
            // Each note sinks by 2, the first from 76 to 74. It lasts 0.24 seconds, but the next
            // one begins after 0.15, so the notes blur into each other.
            for (var i = 0; i < sway.Length; i++) s.Tone(0.15f * i, Note(sway[i]), Note(sway[i] - 2), 0.24f, 0.24f, attack: 0.02f);
        }, 0.6f);
        recipes["boing"] = (s =>
        {
            // The three tones are heard as one that swings like a spring. Each later tone starts
            // just before the previous one ends and close to its last pitch: 330 is followed by
            // 320, and 200 by 210. The swings shrink from 180 to 120 and 80 Hz.
            s.Tone(0, 150, 330, 0.13f, 0.55f, attack: 0.006f);
            s.Tone(0.1f, 320, 200, 0.13f, 0.4f, attack: 0.015f);
            s.Tone(0.2f, 210, 290, 0.12f, 0.26f, attack: 0.015f);
        }, 0.1f);
        recipes["inflate"] = (s =>
        {
            // The attack takes 0.5 of the 0.6 seconds, so the tone swells until shortly before its
            // end.
            s.Tone(0, 110, 300, 0.6f, 0.4f, "triangle", 0.5f);
            s.AddLongNoise(0, 0.5f, 0.1f, 0.4f, 400, 1100, 1.2f, "bandpass");
        }, 0.3f);
        recipes["spit"] = (s =>
        {
            s.Noise(0, 0.09f, 0.55f, 1300, 520, 1);
            s.Tone(0, s.Jit(380, 0.08f), 160, 0.1f, 0.45f);
        }, 0.06f);
        recipes["splat"] = (s =>
        {
            s.Noise(0, 0.18f, 0.85f, 1000, 220, 1, "lowpass");
            s.Tone(0, s.Jit(200, 0.08f), 66, 0.15f, 0.6f);
            s.AddBubbles(3, 0.05f, 0.045f, 300, 0.18f);
        }, 0.08f);
        recipes["vine"] = (s =>
        {
            s.Noise(0, 0.2f, 1.1f, 600, 2000, 1.4f, attack: 0.07f);
            s.AddToneWithDetunedCopy(0, 190, 310, 0.18f, 0.24f, "triangle", 0.05f, ratio: 1.05f);
            s.AddNoiseGrains(4, 0.04f, 1500, 0.035f, 0.25f, 0.08f);
        }, 0.2f);
    }
}
