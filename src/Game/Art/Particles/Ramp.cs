namespace Lampwarren.Game.Art.Particles;

/// <summary>A value that changes over a particle's life, linearly between its keys.</summary>
/// <param name="keys">Pairs of a time and a value. Times go from 0 to 1.</param>
public sealed class Ramp(params float[] keys)
{
    public float GetValue(float progress)
    {
        for (var i = 2; i < keys.Length; i += 2)
            if (progress < keys[i]) return float.Lerp(keys[i - 1], keys[i + 1], Math.Clamp((progress - keys[i - 2]) / (keys[i] - keys[i - 2]), 0, 1));
        return keys[^1];
    }
}
