using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Auras;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>Draws the aura of a weapon over its image in a popup. The animation continues while the game is paused.</summary>
public sealed class ForgeWeaponPreviewFx : Graphic
{
    /// <summary>
    /// Position of the weapon's grip: its distance from the centre of the image, as a share of the image's width and height. Negative is
    /// towards the lower left, because weapons are painted diagonally.
    /// </summary>
    private const float GripShare = -0.15f;
    /// <summary>Position of the weapon's tip, measured in the same way.</summary>
    private const float TipShare = 0.42f;

    public Image? glow;
    /// <summary>The image of the weapon.</summary>
    public Image art = null!;

    /// <summary>True when the background of the image is bright.</summary>
    public bool isOnBrightPage;

    private readonly WeaponAuraParticles particles = new();

    /// <summary>Shows the aura of this kind. Null hides it.</summary>
    public void SetKind(string? kind)
    {
        particles.SetKind(art.Sprite == null ? null : kind);
        Object.IsActive = particles.Current != null;
        UpdateGlow();
    }

    protected override void Draw(DrawList list, in Matrix3x2 place, Color color) =>
        particles.Cloud.Draw(list, Matrix3x2.CreateScale(GetUnitSize()) * place, color, isOnBrightPage);

    protected override void OnUpdate()
    {
        if (particles.Current == null || GetUnitSize() is not (> 0 and var unit)) return;
        var size = art.Area.Size / unit;
        particles.Tick(Clock.UnscaledDelta, size * GripShare, size * TipShare, isSwinging: false);
        UpdateGlow();
    }

    /// <summary>
    /// Returns the number of design pixels for each unit of the sprite. With it, particles have the same size beside the weapon as
    /// in the hero's hand.
    /// </summary>
    private float GetUnitSize()
    {
        if (art.Sprite is not { } sprite) return 0;
        var fit = art.Area.Size / sprite.Area.Size;
        return sprite.PixelsPerUnit * MathF.Min(fit.X, fit.Y);
    }

    private void UpdateGlow()
    {
        if (glow == null) return;
        glow.Object.IsActive = particles.Current != null;
        if (particles.Current is not { } kind) return;
        // Some auras flicker at random. All others become brighter and darker in a regular cycle.
        var brightness = kind.IsFlickering ? 0.7f + 0.3f * Rand.Looks.NextShare : 0.8f + 0.2f * particles.Clock.GetWave(4);
        glow.Color = particles.GlowColor.WithAlpha(Math.Clamp(brightness * kind.GlowStrength * 1.1f, 0, 1));
    }
}
