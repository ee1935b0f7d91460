namespace Lampwarren.Game.Art.Particles;

/// <summary>A value that changes over a particle's life, in straight lines between its keys.</summary>
/// <param name="keys">Time, from 0 to 1, and value in turn.</param>
public sealed class Ramp(params float[] keys)
{
    public float At(float t)
    {
        for (var i = 2; i < keys.Length; i += 2)
            if (t < keys[i]) return float.Lerp(keys[i - 1], keys[i + 1], Math.Clamp((t - keys[i - 2]) / (keys[i] - keys[i - 2]), 0, 1));
        return keys[^1];
    }
}
