namespace Lampwarren.Game.Art.Particles;

/// <summary>A value that changes over a particle's life, linearly between its keys.</summary>
/// <param name="keys">Pairs of a time and a value. Times go from 0 to 1.</param>
public sealed class Ramp(params float[] keys)
{
    public float GetValue(float progress)
    {
        for (var i = 2; i < keys.Length; i += 2)
            if (progress < keys[i]) return InterpolateFromKey(i - 2, progress);
        return keys[^1];
    }

    private float InterpolateFromKey(int start, float progress)
    {
        var (startTime, startValue, endTime, endValue) = (keys[start], keys[start + 1], keys[start + 2], keys[start + 3]);
        return float.Lerp(startValue, endValue, Math.Clamp((progress - startTime) / (endTime - startTime), 0, 1));
    }
}
