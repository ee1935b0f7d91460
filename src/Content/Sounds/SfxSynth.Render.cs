namespace Lampwarren.Content.Sounds;

// Mixes the tones and noises of a recipe, with their envelopes and reverb.
public sealed partial class SfxSynth
{
    /// <summary>Renders everything that was added. Values are from -1 to 1.</summary>
    public float[] Render()
    {
        var sampleCount = (int)((endSeconds + (hasReverb ? 1.5f : SilentTailSeconds)) * Rate) + 1;
        float[] output = new float[sampleCount], reverbInput = new float[sampleCount];
        foreach (var renderLayer in layers) renderLayer(output, reverbInput);
        if (hasReverb)
        {
            AddEcho(output, reverbInput, delaySeconds: 0.11f, feedback: 0.38f);
            AddEcho(output, reverbInput, delaySeconds: 0.23f, feedback: 0.25f);
        }
        for (var i = 0; i < sampleCount; i++) output[i] = Math.Clamp(output[i] * Master, -1, 1);
        return output;
    }

    /// <summary>Renders a loop. Its length is in seconds. If the sound is longer, its end is mixed into the beginning, so that the loop has no seam.</summary>
    public float[] RenderLoop(float length)
    {
        var once = Render();
        var loop = new float[(int)(length * Rate)];
        for (var i = 0; i < once.Length; i++) loop[i % loop.Length] += once[i];
        for (var i = 0; i < loop.Length; i++) loop[i] = Math.Clamp(loop[i], -1, 1);
        return loop;
    }

    /// <summary>Returns the volume at the time t, in seconds after the beginning. The volume rises during the attack and then fades until the end.</summary>
    internal static float Env(float t, float volume, float attack, float duration)
    {
        if (t < 0) return 0;
        if (t < attack) return t * volume / attack;
        if (t > duration) return SilenceLevel;
        return (float)(volume * Math.Pow((double)SilenceLevel / volume, (t - attack) / Math.Max(0.000001, duration - attack)));
    }

    private static void AddEcho(float[] output, float[] input, float delaySeconds, float feedback)
    {
        // Two such echoes make up the reverb. Only the repetitions are added to the output. The filter makes each one duller than the one before.
        var delaySamples = (int)(delaySeconds * Rate);
        var echo = new float[output.Length];
        var filter = new Biquad();
        filter.Set("lowpass", hz: 2600, q: 1);
        for (var i = 0; i < echo.Length; i++)
        {
            var repetition = filter.Run(i < delaySamples ? 0 : echo[i - delaySamples]);
            echo[i] = feedback * repetition + input[i];
            output[i] += repetition;
        }
    }
}
