namespace Lampwarren.Content.Sounds;

public sealed partial class SfxSynth
{
    public float[] Render()
    {
        var n = (int)((end + (anyRev ? 1.5f : Tail)) * Rate) + 1;
        float[] dry = new float[n], send = new float[n];
        foreach (var op in ops) op(dry, send);
        if (anyRev)
        {
            Echo(dry, send, 0.11f, 0.38f);
            Echo(dry, send, 0.23f, 0.25f);
        }
        for (var i = 0; i < n; i++) dry[i] = Math.Clamp(dry[i] * Master, -1, 1);
        return dry;
    }

    /// <summary>Folds whatever sounds past so many seconds back onto the start, so that the loop has no seam.</summary>
    public float[] RenderLoop(float len)
    {
        var once = Render();
        var loop = new float[(int)(len * Rate)];
        for (var i = 0; i < once.Length; i++) loop[i % loop.Length] += once[i];
        for (var i = 0; i < loop.Length; i++) loop[i] = Math.Clamp(loop[i], -1, 1);
        return loop;
    }

    internal static float Env(float t, float vol, float at, float dur)
    {
        if (t < 0) return 0;
        if (t < at) return t * vol / at;
        if (t > dur) return Quiet;
        return (float)(vol * Math.Pow((double)Quiet / vol, (t - at) / Math.Max(0.000001, dur - at)));
    }

    /// <summary>One tap of the reverb: only its damped repeats are heard, never what was sent to it.</summary>
    private static void Echo(float[] dry, float[] send, float delay, float feedback)
    {
        var d = (int)(delay * Rate);
        var line = new float[dry.Length];
        var damp = new Biquad();
        damp.Set("lowpass", 2600, 1);
        for (var i = 0; i < line.Length; i++)
        {
            var y = damp.Run(i < d ? 0 : line[i - d]);
            line[i] = feedback * y + send[i];
            dry[i] += y;
        }
    }
}
