using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Auras;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>Draws the aura of a weapon over its image in a popup. The animation continues while the game is paused.</summary>
public sealed class ForgeWeaponPreviewFx : Graphic
{
    /// <summary>Where the weapon's grip and tip are on the image's diagonal. −0.5 is the lower left corner, and 0.5 the upper right one.</summary>
    private const float GripOffsetPerImageSize = -0.15f, TipOffsetPerImageSize = 0.42f;

    public Image? glow;
    public Image art = null!;
    public bool isOnBrightBackground;

    private readonly WeaponAuraParticles particles = new();

    /// <summary>Shows the aura of this kind. Null hides it.</summary>
    public void SetKind(string? kind)
    {
        particles.SetKind(art.Sprite == null ? null : kind);
        Object.IsActive = particles.Current != null;
        UpdateGlow();
    }

    protected override void Draw(DrawList list, in Matrix3x2 place, Color color) =>
        particles.Cloud.Draw(list, Matrix3x2.CreateScale(GetPxPerSpriteUnit()) * place, color, isOnBrightBackground);

    protected override void OnUpdate()
    {
        if (particles.Current == null || GetPxPerSpriteUnit() is not (> 0 and var unit)) return;
        var size = art.Area.Size / unit;
        particles.Tick(Clock.UnscaledDeltaSeconds, size * GripOffsetPerImageSize, size * TipOffsetPerImageSize, isSwinging: false);
        UpdateGlow();
    }

    /// <summary>Returns how many design pixels show one world unit of the weapon. The particles are measured in world units.</summary>
    private float GetPxPerSpriteUnit()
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
        var brightness = kind.IsFlickering ? 0.7f + 0.3f * Rand.Visuals.NextFraction : 0.8f + 0.2f * particles.Clock.GetWave(4);
        glow.Color = particles.GlowColor.WithAlpha(Math.Clamp(brightness * kind.GlowOpacity * 1.1f, 0, 1));
    }
}
