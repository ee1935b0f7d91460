namespace Lampwarren.Content.Sounds;

// What many recipes are made of.
public sealed partial class SfxSynth
{
    /// <summary>Loose grains at even steps: crumbs, splinters, sparks that fall after the blow.</summary>
    private void Grains(int n, float step, float f, float dur, float vol, float from = 0)
    {
        for (var i = 1; i <= n; i++)
        {
            var g = Jit(f, 0.2f);
            Noise(from + step * i, dur, vol, g, g, 2);
        }
    }

    /// <summary>The hard part of a heavy blow. Small speakers play nothing of its depth, but this.</summary>
    private void Knock(float f, float vol)
    {
        var g = Jit(f, 0.08f);
        Tone(0, g, g * 0.55f, 0.12f, vol * 0.75f, "triangle", 0.002f);
        Noise(0, 0.1f, vol * 2, g * 2, g, 1.2f);
    }

    /// <summary>One grain somewhere within a span of seconds.</summary>
    private void Spark(float span, float f, float dur, float q)
    {
        float t = span * (float)Rand(), g = Jit(f, 0.3f);
        Noise(t, dur, 0.15f, g, g, q);
    }

    /// <summary>Small glassy pieces: short tones, each a little off.</summary>
    private void Chips(int n, float from, float step, float f, float dur, float vol)
    {
        for (var i = 0; i < n; i++)
        {
            var g = Jit(f, 0.22f);
            Tone(from + step * i, g, g * 0.98f, dur, vol, at: 0.002f);
        }
    }

    /// <summary>Round drops that slide upwards.</summary>
    private void Bubbles(int n, float from, float step, float f, float vol)
    {
        for (var i = 0; i < n; i++)
        {
            var g = Jit(f, 0.2f);
            Tone(from + step * i, g, g * 1.6f, 0.07f, vol, at: 0.008f);
        }
    }

    private void Bells(float from, float step, float dur, float vol, string type, float rev, params int[] notes)
    {
        for (var i = 0; i < notes.Length; i++)
        {
            var f = Note(notes[i]);
            Tone(from + step * i, f, f, dur, vol, type, rev: rev);
        }
    }

    private void Chord(float from, float step, float dur, float vol, float at, float rev, params int[] notes)
    {
        for (var i = 0; i < notes.Length; i++)
        {
            var f = Note(notes[i]);
            Tone(from + step * i, f, f, dur, vol, "triangle", at, rev);
        }
    }

    /// <summary>Two tones a hair apart: they beat, which makes a wing, a motor or a growl of them.</summary>
    private void Pair(float t, float f0, float f1, float dur, float vol, string type, float at, float rev = 0,
        float apart = 1.03f)
    {
        Tone(t, f0, f1, dur, vol, type, at, rev);
        Tone(t, f0 * apart, f1 * apart, dur, vol, type, at, rev);
    }

    /// <summary>Noise longer than the table lasts: overlapping bursts along one sweep that swell or fade.</summary>
    private void Rush(float t, float length, float vol0, float vol1, float f0, float f1, float q, string kind,
        float rev = 0)
    {
        const float step = 0.1f;
        for (var at = 0f; at < length - step / 2; at += step)
        {
            float k = at / length, f = f0 * MathF.Pow(f1 / f0, k);
            Noise(t + at, 0.3f, vol0 + (vol1 - vol0) * k, f, f, q, kind, 0.09f, rev);
        }
    }

    /// <summary>One beat of a wing.</summary>
    private void Flap(float t, float f, float vol)
    {
        Noise(t, 0.1f, vol, Jit(f, 0.15f), 240, 0.9f, at: 0.012f);
        Tone(t, 135, 78, 0.08f, vol * 0.6f, at: 0.01f);
    }
}
