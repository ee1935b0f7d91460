/*
 * Adds one-shot recipes for beams, stars and crystals to the table that AddBossSounds passes in.
 * Sweeps of tone and noise give the movement, and some recipes add notes through AddBells or
 * AddChord, given as MIDI numbers. The functions are only stored here and run later, on the synth
 * they receive.
 */
namespace Lampwarren.Content.Sounds;

using Recipe = Action<SfxSynth>;

// Sounds of light beams, stars and crystals.
public sealed partial class SfxSynth
{
    private static void AddLightBeamSounds(Dictionary<string, (Recipe Recipe, float MinSecondsBetweenPlays)> recipes)
    {
        recipes["beamStrike"] = (s =>
        {
            s.Noise(0, 0.16f, 0.45f, 2300, 600, 0.9f);
            s.Tone(0, 880, 220, 0.2f, 0.26f, "triangle");
            s.Tone(0, 150, 58, 0.2f, 0.6f);
        }, 0.06f);
        recipes["blinkOut"] = (s =>
        {
            s.Tone(0, 420, 1180, 0.24f, 0.26f, attack: 0.05f);
            s.Noise(0, 0.28f, 0.6f, 900, 2600, 1.4f, attack: 0.12f);
        }, 0.1f);
        // Reverses the tone sweep of blinkOut, now 1180 to 420 Hz, and adds a low thump at 0.1 s
        // as the arrival.
        recipes["blinkIn"] = (s =>
        {
            s.Tone(0, 1180, 420, 0.2f, 0.24f, attack: 0.02f);
            s.Noise(0, 0.22f, 0.36f, 2600, 800, 1.5f, attack: 0.02f);
            s.Tone(0.1f, 190, 80, 0.16f, 0.5f);
        }, 0.1f);
        recipes["beamCharge"] = (s =>
        {
            // 220 and 221.3 Hz rise to 440 and 442.6 Hz, so the beat quickens from 1.3 to 2.6
            // times a second. The attack takes 0.75 of the 0.9 s, so the loudest point comes late.
            s.AddToneWithDetunedCopy(0, Note(57), Note(69), 0.9f, 0.16f, "triangle", 0.75f, ratio: 1.006f);
            s.AddLongNoise(0, 0.75f, 0.05f, 0.25f, 700, 2200, 1.5f, "bandpass");
            // The 0 before the notes is the reverb. Without it, 69 would be taken as the reverb
            // amount. The sixth note starts at 0.1 + 5 × 0.12 = 0.7 s.
            s.AddBells(0.1f, 0.12f, 0.25f, 0.07f, "sine", 0, 69, 74, 76, 81, 86, 88);
        }, 0.3f);
        recipes["beam"] = (s =>
        {
            s.AddToneWithDetunedCopy(0, 294, 262, 0.55f, 0.13f, "sawtooth", 0.01f, ratio: 1.008f);
            s.Tone(0, 147, 131, 0.55f, 0.4f, attack: 0.01f);
            s.AddLongNoise(0, 0.35f, 0.4f, 0.2f, 1800, 1100, 0.9f, "bandpass");
        }, 0.15f);
        recipes["ringPulse"] = (s =>
        {
            s.Tone(0, 170, 340, 0.35f, 0.4f, attack: 0.03f);
            s.Noise(0, 0.36f, 0.35f, 500, 1700, 1, attack: 0.08f);
            s.AddBells(0.02f, 0.07f, 0.35f, 0.17f, "triangle", 0.25f, 69, 76);
        }, 0.2f);
        recipes["crystalRise"] = (s =>
        {
            s.Noise(0, 0.14f, 0.5f, 900, 2200, 1.1f);
            s.Tone(0, 130, 230, 0.14f, 0.45f, "triangle");
            s.AddBells(0.03f, 0.045f, 0.3f, 0.16f, "triangle", 0, 74, 79, 81, 86);
        }, 0.08f);
        recipes["starBoom"] = (s =>
        {
            s.Tone(0, 170, 58, 0.24f, 0.65f);
            s.Noise(0, 0.22f, 0.5f, 1500, 320, 0.8f);
            s.AddBells(0.01f, 0.045f, 0.28f, 0.1f, "triangle", 0, 88, 83, 79, 76);
        }, 0.06f);
        recipes["tick"] = (s =>
        {
            s.Tone(0, 880, 860, 0.07f, 0.34f, "triangle", 0.002f);
            s.Tone(0, 440, 420, 0.07f, 0.3f, attack: 0.002f);
            s.Noise(0, 0.02f, 0.25f, 1900, 1400, 2);
        }, 0.2f);
        recipes["judgeBeam"] = (s =>
        {
            s.Noise(0, 0.5f, 0.65f, 2200, 350, 0.7f, reverb: 0.2f);
            s.Tone(0, 120, 40, 0.6f, 0.75f);
            // The five notes start 12 ms apart but last 1.2 s, so they ring together. The reverb
            // carries the sound on to about 2.77 s.
            s.AddChord(0, 0.012f, 1.2f, 0.13f, 0.006f, 0.45f, 55, 62, 67, 71, 74);
        }, 0.5f);
    }
}
