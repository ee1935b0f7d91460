using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Painting;

// Fires with a looping animation.
public static partial class Strokes
{
    /// <summary>A fire whose lower edge is at (x, foot). <paramref name="t"/> is the position in the loop, 0 to 1.</summary>
    public static Dots Flames(
        this Dots d, float x, float foot, float width, float height, float t, Fire fire, float phase = 0)
    {
        SKColor[] hue = [fire.Rim, fire.Body, fire.Warm, fire.Heart];
        float[] size = [1, .76f, .5f, .27f], tall = [1, .74f, .47f, .25f];
        for (int i = 0; i < 4; i++)
        {
            float w = width * size[i], h = height * tall[i];
            if (i < 3)
            {
                Flame(d, x - w * .27f, foot, w * .5f, h * (.62f + .1f * Wave(t, phase + 1.7f)), t + .3f, phase, -.3f,
                    hue[i]);
                Flame(d, x + w * .27f, foot, w * .5f, h * (.7f + .12f * Wave(t, phase + 4.1f)), t + .65f, phase, .3f,
                    hue[i]);
            }
            Flame(d, x, foot, w * .84f, h * (.93f + .07f * Wave(t, phase)), t, phase, 0, hue[i]);
        }
        if (height < 20) return d;
        // Sparks that rise above the fire.
        for (int k = 0; k < 2; k++)
        {
            float u = (t + k * .5f) % 1, r = width * .06f * (1.1f - u);
            d.Oval(x + width * (k == 0 ? .2f : -.24f) + 2 * Wave(u, phase + k), foot - height * (.68f + .34f * u), r,
                r * 1.5f, u < .5f ? fire.Body : fire.Rim);
        }
        return d;
    }

    private static float Wave(float t, float phase) => MathF.Sin(t * MathF.Tau + phase);

    private static void Flame(
        Dots d, float x, float foot, float width, float height, float t, float phase, float lean, SKColor colour)
    {
        const int n = 10;
        Span<float> xy = stackalloc float[n * 4 + 2];
        for (int i = 0; i <= n; i++)
        {
            float q = i / (float)n, side = q < .3f ? .74f + .26f * MathF.Sin(q / .3f * MathF.PI / 2)
                : MathF.Pow((1 - q) / .7f, 1.12f);
            float middle = x + width * (lean * q + .26f * q * q * Wave(t - q * .8f, phase)),
                half = width / 2 * side * (1 + .08f * Wave(2 * t - q * 1.5f, phase));
            (xy[2 * i], xy[2 * i + 1]) = (middle - half, foot - q * height);
            (xy[4 * n - 2 * i], xy[4 * n - 2 * i + 1]) = (middle + half, foot - q * height);
        }
        d.Polygon(colour, xy);
        d.Oval(x, foot, width * .37f, Math.Min(2, height * .1f), colour);
    }
}
