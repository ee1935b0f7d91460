namespace Lampwarren.Game.Hero.Staff;

/// <summary>Functions of time that shape the movements of the staff, the hero and the spells.</summary>
internal static class Curves
{
    /// <summary>Rises smoothly from 0 to 1 between two times.</summary>
    public static float SmoothStep(float time, float start, float end)
    {
        var progress = Math.Clamp((time - start) / (end - start), 0, 1);
        return progress * progress * (3 - 2 * progress);
    }

    /// <summary>Rises smoothly from 0 to 1, stays there, and falls back to 0.</summary>
    public static float RiseAndFall(float time, float riseStart, float riseEnd, float fallStart, float fallEnd) =>
        SmoothStep(time, riseStart, riseEnd) * (1 - SmoothStep(time, fallStart, fallEnd));

    /// <summary>Moves from 0 to 1, and goes a little beyond 1 on the way.</summary>
    public static float RiseWithOvershoot(float progress)
    {
        var offset = Math.Clamp(progress, 0, 1) - 1;
        return 1 + 2.7f * offset * offset * offset + 1.7f * offset * offset;
    }

    /// <summary>Creates a function of time that moves smoothly from one value to the next.</summary>
    public static Func<float, float> CreateCurve(params (float Time, float Value)[] keys) => time =>
    {
        if (time <= keys[0].Time) return keys[0].Value;
        for (var i = 1; i < keys.Length; i++)
        {
            var (previous, next) = (keys[i - 1], keys[i]);
            if (time <= next.Time) return previous.Value + (next.Value - previous.Value) * SmoothStep(time, previous.Time, next.Time);
        }
        return keys[^1].Value;
    };
}
