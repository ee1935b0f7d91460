/*
 * Fills a dictionary with recipes for the jingles of the camp. Nothing sounds when a recipe is
 * stored: SfxClips later calls it with a new synthesiser, on which it lays tones and noises at
 * their start times in seconds, and then renders the result. The seed of the synthesiser comes
 * from the name of the sound, so renaming a sound also changes its random values.
 */
namespace Lampwarren.Content.Sounds;

using Recipe = Action<SfxSynth>;

// Shrines, blessings and rewards in the camp: warm bells and soft chords.
public sealed partial class SfxSynth
{
    /// <summary>
    /// An entry whose name is already in the dictionary is replaced without an error, so a new
    /// sound needs a name of its own.
    /// </summary>
    private static void AddCampSounds(Dictionary<string, (Recipe Recipe, float MinSecondsBetweenPlays)> recipes)
    {
        recipes["shrine"] = (s =>
        {
            int[] scale = [79, 81, 84, 86, 88, 91, 93];
            s.Noise(0, 1.2f, 0.3f, 400, 2400, 1.2f, attack: 0.35f, reverb: 0.3f);
            for (var i = 0; i < 9; i++)
            {
                // Steps of three through seven notes visit each note once before any repeats,
                // because 3 and 7 have no common divisor: 81, 88, 79, 86, 93, 84, 91, then 81 and
                // 88 again. The 7 must match the length of scale.
                var f = Note(scale[(3 * i + 1) % 7]);
                s.Tone(0.25f + 0.09f * i + 0.04f * (float)s.Rand(), f, f, 0.7f, 0.12f, reverb: 0.7f);
            }
        }, 1);
        recipes["shrinePure"] = (s =>
        {
            s.Tone(0, 600, 180, 0.16f, 0.4f, "triangle");
            s.Noise(0.03f, 0.35f, 0.3f, 2500, 6000, 1, attack: 0.04f);
        }, 0.1f);
        recipes["shrineClean"] = (s => s.AddBells(0, 0.08f, 0.6f, 0.1f, "sine", 0.6f, 79, 84), 0.3f);
        recipes["bless"] = (s =>
        {
            s.AddChord(0, 0.03f, 1.8f, 0.14f, 0.12f, 0.5f, 60, 64, 67, 72);
            s.Tone(0, Note(48), Note(48), 1.6f, 0.2f, attack: 0.1f, reverb: 0.3f);
            s.AddBells(0.35f, 0.08f, 0.5f, 0.07f, "sine", 0.7f, 84, 88, 91, 96, 91, 96, 100, 103);
        }, 1);
        recipes["campLevelUp"] = (s =>
        {
            int[] rise = [67, 72, 76, 79];
            for (var i = 0; i < 4; i++)
            {
                var f = Note(rise[i]);
                s.Tone(0.09f * i, f, f, 0.22f, 0.13f, "square", 0.006f, 0.3f);
                s.Tone(0.09f * i, f, f, 0.25f, 0.1f, "triangle", 0.004f, 0.3f);
            }
            // The rising notes begin at 0, 0.09, 0.18 and 0.27 seconds. Chord, bass and noise then
            // come in together at 0.38, so their times have to be moved together.
            s.AddChord(0.38f, 0, 1.2f, 0.11f, 0.01f, 0.5f, 72, 76, 79, 84);
            s.Tone(0.38f, Note(48), Note(48), 1, 0.18f, attack: 0.01f, reverb: 0.3f);
            s.Noise(0.38f, 0.5f, 0.12f, 6000, 9000, 1.5f, attack: 0.01f, reverb: 0.4f);
            s.AddBells(0.45f, 0.06f, 0.4f, 0.05f, "sine", 0.7f, 88, 92, 95, 100, 104, 107);
        }, 0.5f);
        recipes["forgeCraft"] = (s =>
        {
            foreach (var (t, a) in new[] { (0f, 1180f), (0.2f, 1320f) })
            {
                s.Noise(t, 0.04f, 0.6f, 4200, 2500, 2);
                s.Tone(t, a, 0.99f * a, 0.5f, 0.14f, "triangle", 0.002f, 0.3f);
                // 2.76 isn't a whole multiple, so this overtone sounds like struck metal.
                s.Tone(t, 2.76f * a, 2.74f * a, 0.3f, 0.06f, attack: 0.002f, reverb: 0.3f);
                s.Tone(t, 220, 110, 0.12f, 0.35f, attack: 0.002f);
            }
            s.AddBells(0.5f, 0.06f, 0.5f, 0.07f, "sine", 0.7f, 84, 88, 91, 96, 100);
        }, 0.5f);
        recipes["lanternCraft"] = (s =>
        {
            s.Noise(0, 0.06f, 0.55f, 5200, 1800, 1.6f);
            s.Tone(0, 520, 160, 0.14f, 0.45f, attack: 0.002f);
            s.Noise(0.02f, 0.45f, 0.32f, 600, 2400, 0.8f, "lowpass", 0.04f, 0.2f);
            s.Noise(0.05f, 0.35f, 0.12f, 3000, 6000, 1.2f, attack: 0.03f, reverb: 0.3f);
            int[] rise = [79, 83, 86, 91];
            for (var i = 0; i < 4; i++)
            {
                float t = 0.12f + 0.08f * i, f = Note(rise[i]);
                s.Tone(t, f, f, 0.7f, 0.09f, "triangle", reverb: 0.6f);
                s.Tone(t, 2 * f, 2 * f, 0.4f, 0.03f, reverb: 0.6f);
            }
        }, 0.5f);
        recipes["missionReward"] = (s =>
        {
            for (var i = 0; i < 3; i++)
            {
                // Both tones are derived from one random pitch, so the interval between them stays
                // the same.
                var a = s.Jit(2400, 0.06f);
                s.Tone(0.07f * i, a, a, 0.25f, 0.09f, "square", 0.002f, 0.3f);
                s.Tone(0.07f * i + 0.03f, 1.33f * a, 1.33f * a, 0.3f, 0.07f, "triangle", 0.002f, 0.3f);
            }
            s.Tone(0.22f, Note(84), Note(84), 0.3f, 0.12f, "triangle", reverb: 0.5f);
            s.Tone(0.32f, Note(91), Note(91), 0.6f, 0.12f, "triangle", reverb: 0.5f);
        }, 0.4f);
    }
}
