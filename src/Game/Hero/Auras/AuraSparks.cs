using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Auras;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.Hero.Auras;

/// <summary>Draws an aura in front of all figures: particles, stars in front of the blade, and a star at the blade's tip during attacks.</summary>
internal sealed class AuraSparks : Drawable
{
    private const float BoundsHalfSizeCells = 6;

    private readonly WeaponAuraParticles aura;

    public AuraSparks(WeaponAuraParticles aura)
    {
        this.aura = aura;
        DrawOrder = DrawOrders.WeaponAura;
    }

    public AuraBlade Blade { get; set; }

    public bool IsSwinging { get; set; }

    public override Rect LocalBounds => Rect.FromEdges(-BoundsHalfSizeCells, -BoundsHalfSizeCells, BoundsHalfSizeCells, BoundsHalfSizeCells);

    protected override void Draw(DrawList list, int part)
    {
        aura.Cloud.Draw(list, Matrix3x2.Identity, Color.White);
        list.Material = Material.Additive;
        if (IsSwinging)
        {
            // A flickering star at the tip of the blade. One pixel of the star's art covers two design pixels.
            var glow = aura.GlowColor;
            var starWidthPx = 26 + 6 * aura.Clock.GetWave(30);
            var star = AuraShapes.Get(AuraShape.Star, (int)MathF.Round(starWidthPx / 2));
            list.DrawSprite(star, Matrix3x2.CreateTranslation(Blade.Tip), Color.Lerp(glow, Color.White, 0.5f));
        }
        Blade.DrawOrbitingStars(list, aura, isInFront: true);
    }
}
