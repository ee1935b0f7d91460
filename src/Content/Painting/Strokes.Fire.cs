using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Painting;

// Fires with a looping animation.
public static partial class Strokes
{
    /// <summary>A fire whose lower edge is at (x, foot). Its position in the loop is 0 to 1. Fires with another phase flicker differently.</summary>
    public static Dots Flames(this Dots d, float x, float foot, float width, float height, float loopPosition, Fire fire, float phase = 0)
    {
        // Paint four fires, each inside the one before. The first three have smaller flames on both sides.
        SKColor[] colours = [fire.Rim, fire.Body, fire.Warm, fire.Heart];
        float[] widths = [1, .76f, .5f, .27f], heights = [1, .74f, .47f, .25f];
        for (int i = 0; i < 4; i++)
        {
            float w = width * widths[i], h = height * heights[i];
            if (i < 3)
            {
                // The two side flames are at other points of the loop than the middle one, so that the three flames don't move in step.
                float leftHeight = h * (.62f + .1f * GetSineWaveValue(loopPosition, phase + 1.7f));
                float rightHeight = h * (.7f + .12f * GetSineWaveValue(loopPosition, phase + 4.1f));
                PaintSingleFlame(d, x - w * .27f, foot, w * .5f, leftHeight, loopPosition + .3f, phase, lean: -.3f, colours[i]);
                PaintSingleFlame(d, x + w * .27f, foot, w * .5f, rightHeight, loopPosition + .65f, phase, lean: .3f, colours[i]);
            }
            float middleHeight = h * (.93f + .07f * GetSineWaveValue(loopPosition, phase));
            PaintSingleFlame(d, x, foot, w * .84f, middleHeight, loopPosition, phase, lean: 0, colours[i]);
        }
        if (height < 20) return d;
        // Sparks that rise above the fire.
        for (int i = 0; i < 2; i++)
        {
            float risen = (loopPosition + i * .5f) % 1, radius = width * .06f * (1.1f - risen);
            d.Oval(x + width * (i == 0 ? .2f : -.24f) + 2 * GetSineWaveValue(risen, phase + i), foot - height * (.68f + .34f * risen), radius,
                radius * 1.5f, risen < .5f ? fire.Body : fire.Rim);
        }
        return d;
    }

    private static float GetSineWaveValue(float t, float phase) => MathF.Sin(t * MathF.Tau + phase);

    private static void PaintSingleFlame(Dots d, float x, float foot, float width, float height, float loopPosition, float phase, float lean, SKColor colour)
    {
        // The outline goes up along the left side and down again along the right side.
        const int steps = 10;
        Span<float> xy = stackalloc float[steps * 4 + 2];
        for (int i = 0; i <= steps; i++)
        {
            // "risen" grows from 0 at the foot to 1 at the tip. The flame is widest at 0.3. It sways, most at its tip, and its width pulses.
            float risen = i / (float)steps;
            float widthShare = risen < .3f ? .74f + .26f * MathF.Sin(risen / .3f * MathF.PI / 2) : MathF.Pow((1 - risen) / .7f, 1.12f);
            float sway = .26f * risen * risen * GetSineWaveValue(loopPosition - risen * .8f, phase), middle = x + width * (lean * risen + sway);
            float pulse = 1 + .08f * GetSineWaveValue(2 * loopPosition - risen * 1.5f, phase), halfWidth = width / 2 * widthShare * pulse;
            (xy[2 * i], xy[2 * i + 1]) = (middle - halfWidth, foot - risen * height);
            (xy[4 * steps - 2 * i], xy[4 * steps - 2 * i + 1]) = (middle + halfWidth, foot - risen * height);
        }
        d.Polygon(colour, xy);
        d.Oval(x, foot, width * .37f, Math.Min(2, height * .1f), colour);
    }
}
