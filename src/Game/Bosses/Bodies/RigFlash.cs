using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;

namespace Lampwarren.Game.Bosses.Bodies;

/// <summary>Colours a whole figure: lets it flash and fade, and makes it transparent around a hero behind it.</summary>
public sealed class RigFlash(RigView rig)
{
    private static readonly Color Red = Color.FromBytes(255, 59, 46);
    private static readonly StaticFieldReset ResetBeforeNewGame = new(() => transparentAroundHero = null);
    private static Material? transparentAroundHero;

    private readonly Color usualColor = rig.Color;

    /// <summary>Material that makes a figure transparent around the hero. Null if its shader is missing.</summary>
    internal static Material? SeeThrough =>
        transparentAroundHero ??= Shader.Find("Lampwarren/BodySeeThrough") is { } shader ? new Material(shader) : null;

    /// <param name="white">Strength of the white flash, 0 to 1. Above 0, the white flash replaces the red one.</param>
    public void Apply(float alpha, float white, float red, bool canCoverHero)
    {
        rig.OverlayColor = white > 0 ? Color.White.WithAlpha(MathF.Min(white, 1)) : Red.WithAlpha(Math.Clamp(red, 0, 1));
        rig.Material = canCoverHero ? SeeThrough : null;
        rig.Color = usualColor.Fade(alpha);
    }
}
