/*
 * Adds one-shot recipes for heavy hits, wind and fast movement to the table that AddBossSounds
 * passes in. AddImpactSounds only stores each function beside its minimum gap. The sound is made
 * later, when a recipe runs on a SfxSynth and queues layers that Render sums. The first argument
 * of a layer sets its start, so the order of calls doesn't set the timing.
 */
namespace Lampwarren.Content.Sounds;

using Recipe = Action<SfxSynth>;

// Impacts and movements of bosses: soft thumps, deep rumbling and rushing air. Only huge events have reverb.
public sealed partial class SfxSynth
{
    /// <summary>
    /// A name that is already in the table is replaced without an error. Jit and Noise draw from
    /// one random sequence, so inserting or reordering such calls in a recipe changes the later
    /// random values for the same seed.
    /// </summary>
    private static void AddImpactSounds(Dictionary<string, (Recipe Recipe, float MinSecondsBetweenPlays)> recipes)
    {
        recipes["roar"] = (s =>
        {
            s.Tone(0, 110, 70, 0.9f, 0.35f, "sawtooth", 0.08f, 0.3f);
            s.Tone(0, 220, 130, 0.7f, 0.15f, "sawtooth", 0.06f);
            s.Noise(0, 0.9f, 0.5f, 600, 200, 0.7f, "lowpass", 0.1f, 0.3f);
        }, 0.5f);
        recipes["slam"] = (s =>
        {
            s.Tone(0, s.Jit(135, 0.06f), 44, 0.32f, 0.85f);
            s.Noise(0, 0.26f, 0.7f, 700, 150, 0.8f, "lowpass");
            // The first grain waits one interval, so these two start at 0.05 and 0.1 s, after the
            // hit itself.
            s.AddNoiseGrains(2, 0.05f, 1200, 0.04f, 0.2f);
            // Before the random change, this gives a tone from 760 to 418 Hz at volume 0.3 and a
            // noise from 1520 to 760 Hz at volume 0.8.
            s.AddKnock(760, 0.4f);
        }, 0.08f);
        recipes["slamBig"] = (s =>
        {
            // A layer with reverb lengthens the whole sound: 0.6 + 0.02 + 1.5 = 2.12 s. Layers
            // without reverb stay dry.
            s.Tone(0, 110, 34, 0.6f, 0.95f, reverb: 0.15f);
            s.Tone(0, 220, 70, 0.2f, 0.35f, "triangle");
            s.Noise(0, 0.6f, 0.8f, 650, 90, 0.8f, "lowpass", reverb: 0.25f);
            s.AddNoiseGrains(5, 0.07f, 1000, 0.05f, 0.3f);
            s.AddKnock(640, 0.5f);
        }, 0.2f);
        recipes["explode"] = (s =>
        {
            s.Noise(0, 0.1f, 0.4f, 2600, 900, 0.7f);
            s.Noise(0, 0.6f, 0.95f, 1500, 110, 0.8f, "lowpass", reverb: 0.2f);
            s.Tone(0, 150, 36, 0.45f, 0.85f);
            s.AddNoiseGrains(4, 0.08f, 1600, 0.05f, 0.25f);
        }, 0.08f);
        recipes["rumble"] = (s =>
        {
            s.AddLongNoise(0, 0.8f, 1.5f, 0.9f, 480, 220, 1, "lowpass");
            // The tones begin at 52 and 58.24 Hz, so they beat about 6 times a second, which makes
            // the rumble shake.
            s.AddToneWithDetunedCopy(0, 52, 44, 0.9f, 0.32f, "sine", 0.12f, ratio: 1.12f);
            s.AddNoiseGrains(5, 0.13f, 700, 0.06f, 0.25f);
        }, 0.5f);
        recipes["chargeUp"] = (s =>
        {
            s.AddToneWithDetunedCopy(0, 90, 260, 1, 0.1f, "sawtooth", 0.85f);
            s.Tone(0, 180, 520, 1, 0.3f, attack: 0.85f);
            s.AddLongNoise(0, 0.9f, 0.05f, 0.4f, 300, 1500, 1.2f, "bandpass");
        }, 0.8f);
        recipes["lockOn"] = (s =>
        {
            s.Tone(0, Note(76), Note(76), 0.1f, 0.22f, "triangle");
            s.Tone(0.1f, Note(81), Note(81), 0.2f, 0.24f, "triangle");
            s.Tone(0.1f, Note(69), Note(69), 0.16f, 0.14f);
        }, 0.15f);
        // The gap of 0.05 s is within QuickRepeatMaxSeconds, so Variants returns 4 here, but 1 for
        // slam with its 0.08 s.
        recipes["pop"] = (s =>
        {
            s.Tone(0, s.Jit(280, 0.1f), 680, 0.07f, 0.55f, attack: 0.003f);
            s.Noise(0, 0.04f, 0.3f, 1300, 700, 1);
        }, 0.05f);
        recipes["toss"] = (s =>
        {
            s.Noise(0, 0.2f, 0.7f, s.Jit(650, 0.08f), 1700, 1.2f, attack: 0.04f);
            s.Tone(0, s.Jit(230, 0.08f), 390, 0.16f, 0.2f, attack: 0.03f);
        }, 0.06f);
        recipes["spikeUp"] = (s =>
        {
            s.Noise(0, 0.1f, 0.9f, 700, 2000, 1);
            s.Tone(0, s.Jit(120, 0.08f), 270, 0.11f, 0.55f, "triangle");
            s.AddNoiseGrains(3, 0.04f, 1700, 0.035f, 0.25f);
            s.AddKnock(1050, 0.3f);
        }, 0.08f);
        recipes["windShift"] = (s =>
        {
            s.Noise(0, 0.5f, 1.3f, 400, 1500, 1.1f, attack: 0.16f);
            // A layer sweeps in one direction only, so a second noise is needed to bring the pitch
            // back down.
            s.Noise(0.22f, 0.5f, 1.1f, 1500, 500, 1.1f, attack: 0.12f);
        }, 0.3f);
        recipes["windIn"] = (s =>
        {
            s.AddLongNoise(0, 0.9f, 0.3f, 1.3f, 350, 1500, 1.3f, "bandpass");
            s.Tone(0, 95, 190, 1, 0.14f, attack: 0.85f);
        }, 0.5f);
        recipes["shockwave"] = (s =>
        {
            s.Tone(0, 190, 40, 0.5f, 0.85f);
            s.Noise(0, 0.2f, 0.5f, 500, 200, 1, "lowpass");
            s.Noise(0.04f, 0.45f, 0.5f, 350, 1700, 0.9f, attack: 0.07f);
            s.AddKnock(700, 0.4f);
        }, 0.15f);
        recipes["burst"] = (s =>
        {
            s.Noise(0, 0.3f, 0.7f, 1700, 260, 0.7f);
            s.Tone(0, 175, 52, 0.26f, 0.7f);
            s.AddNoiseGrains(5, 0.045f, 1500, 0.04f, 0.3f);
        }, 0.2f);
        recipes["dash"] = (s =>
        {
            s.Noise(0, 0.28f, 1.1f, 500, 2100, 1, attack: 0.05f);
            s.Tone(0, 165, 85, 0.16f, 0.4f);
        }, 0.15f);
        recipes["jump"] = (s =>
        {
            s.Tone(0, s.Jit(200, 0.05f), 430, 0.18f, 0.38f, attack: 0.01f);
            s.Noise(0, 0.14f, 1, 700, 1300, 1, attack: 0.02f);
        }, 0.1f);
    }
}
