using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;

namespace Lampwarren.Game.Bosses.Bodies;

/// <summary>Lets a whole figure flash, fade, and turn see-through where it covers the hero.</summary>
public sealed class RigFlash(RigView rig)
{
    private static readonly Color Red = Color.FromBytes(255, 59, 46);
    private static readonly StaticReset Resets = new(() => seeThrough = null);
    private static Material? seeThrough;

    private readonly Color calm = rig.Color;

    /// <summary>What a body is drawn with while it stands before the hero.</summary>
    internal static Material? SeeThrough =>
        seeThrough ??= Shader.Find("Lampwarren/BodySeeThrough") is { } shader ? new Material(shader) : null;

    /// <param name="alpha">Of the whole figure.</param>
    /// <param name="white">How strongly it flashes, 0 to 1; goes before red.</param>
    /// <param name="red">The same.</param>
    /// <param name="see">It may be covering the hero.</param>
    public void Apply(float alpha, float white, float red, bool see)
    {
        rig.Fill = white > 0 ? Color.White.WithAlpha(MathF.Min(white, 1)) : Red.WithAlpha(Math.Clamp(red, 0, 1));
        rig.Material = see ? SeeThrough : null;
        rig.Color = calm.Fade(alpha);
    }
}
