namespace Lampwarren.Game.Hero.Staff;

/// <summary>The curves over time that gestures and spells are made of.</summary>
internal static class Curves
{
    /// <summary>Goes softly from 0 to 1 between two times.</summary>
    public static float Ramp(float t, float a, float b)
    {
        var s = Math.Clamp((t - a) / (b - a), 0, 1);
        return s * s * (3 - 2 * s);
    }

    /// <summary>Comes between the first two times and goes between the others.</summary>
    public static float Env(float t, float a, float b, float c, float d) => Ramp(t, a, b) * (1 - Ramp(t, c, d));

    /// <summary>From 0 to 1, a little beyond on the way.</summary>
    public static float BackOut(float p)
    {
        var q = Math.Clamp(p, 0, 1) - 1;
        return 1 + 2.7f * q * q * q + 1.7f * q * q;
    }

    /// <summary>Goes softly from key to key.</summary>
    /// <param name="keys">A time and its value, one after the other.</param>
    public static Func<float, float> Keys(params float[] keys) => t =>
    {
        for (var i = 0; i < keys.Length; i += 2)
        {
            if (t > keys[i]) continue;
            return i == 0 ? keys[1] : keys[i - 1] + (keys[i + 1] - keys[i - 1]) * Ramp(t, keys[i - 2], keys[i]);
        }
        return keys[^1];
    };
}
