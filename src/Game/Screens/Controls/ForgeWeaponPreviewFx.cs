using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Auras;

namespace Lampwarren.Game.Screens.Controls;

/// <summary>The aura of a weapon within a screen, over the picture of the weapon. It goes on while the game is paused.</summary>
public sealed class ForgeWeaponPreviewFx : Graphic
{
    // Weapons lie slantwise in their pictures: where grip and tip are, as shares from the middle.
    private const float Grip = -0.15f, Tip = 0.42f;

    public Image? glow;
    /// <summary>The weapon's picture.</summary>
    public Image art = null!;

    /// <summary>The picture lies on a bright page.</summary>
    public bool onPaper;

    private readonly WeaponAuraParticles particles = new();

    /// <summary>Null for a weapon without an aura, and for no weapon.</summary>
    public void SetKind(string? kind)
    {
        particles.SetKind(art.Sprite == null ? null : kind);
        Object.IsActive = particles.Current != null;
        ShowGlow();
    }

    protected override void Draw(DrawList list, in Matrix3x2 place, Color color) =>
        particles.Cloud.Draw(list, Matrix3x2.CreateScale(UnitSize()) * place, color, onPaper);

    protected override void OnUpdate()
    {
        if (particles.Current == null || UnitSize() is not (> 0 and var unit)) return;
        var size = art.Area.Size / unit;
        particles.Tick(Clock.UnscaledDelta, size * Grip, size * Tip, isSwinging: false);
        ShowGlow();
    }

    /// <summary>Design pixels for each unit of the picture: particles are as large as they would be on the paw, beside the weapon.</summary>
    private float UnitSize()
    {
        if (art.Sprite is not { } sprite) return 0;
        var fit = art.Area.Size / sprite.Area.Size;
        return sprite.PixelsPerUnit * MathF.Min(fit.X, fit.Y);
    }

    private void ShowGlow()
    {
        if (glow == null) return;
        glow.Object.IsActive = particles.Current != null;
        if (particles.Current is not { } kind) return;
        var breath = kind.IsFlickering ? 0.7f + 0.3f * Rand.Looks.NextShare : 0.8f + 0.2f * particles.Clock.GetWave(4);
        glow.Color = particles.GlowColor.WithAlpha(Math.Clamp(breath * kind.GlowStrength * 1.1f, 0, 1));
    }
}
