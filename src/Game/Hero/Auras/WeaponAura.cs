using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Auras;

namespace Lampwarren.Game.Hero.Auras;

public sealed class WeaponAura : Component
{
    private const float BladeShareCoveredByTrail = 0.65f;

    private RigNode? heldItem;
    private HeroGear? gear;
    private WeaponAuraParticles? particles;
    private AuraLights? lights;
    private AuraSparks? sparks;
    private RigView? rig;

    /// <summary>True while the hero attacks with the weapon.</summary>
    public bool Swinging { get; set; }

    public void Init(RigView figure, RigNode held) => (rig, heldItem) = (figure, held);

    /// <param name="name">Null for a weapon without an aura.</param>
    public void SetKind(string? name)
    {
        var staysWithoutAura = particles == null && name == null;
        if (staysWithoutAura || rig == null) return;
        if (particles == null)
        {
            particles = new WeaponAuraParticles();
            lights = rig.Object.Add(new AuraLights(rig, heldItem!, particles));
            sparks = Object.Add(new AuraSparks(particles));
        }
        particles.SetKind(name);
        if (particles.Current == null) SetVisible(false);
    }

    /// <summary>Gets the colour of the trail of attacks. Returns false when the aura doesn't change the weapon's own colour.</summary>
    public bool Trail(out Color color)
    {
        color = Color.White;
        if (particles?.Current is not { } kind) return false;
        var changesTrailColor = kind.IsFlickering || kind.IsRainbow || kind.SlashColors.Length > 0;
        if (!changesTrailColor) return false;
        if (kind.IsFlickering) color = Rand.Visuals.RollChance(0.5f) ? Color.FromBytes(255, 190, 80) : Color.FromBytes(255, 95, 45);
        // The hue is an angle from 0 to 360 degrees. It moves on by 420 degrees per second.
        else if (kind.IsRainbow) color = WeaponAuraParticles.Hsl(particles.Clock.GetWrappedDistance(420, 360), saturation: 1, lightness: 0.66f);
        else color = WeaponAuraParticles.Cycle(kind.SlashColors, particles.Clock.GetWrappedDistance(speed: 2.4, kind.SlashColors.Length));
        return true;
    }

    /// <summary>Adds particles where an attack has hit.</summary>
    public void Burst(Vector2 position) => particles?.Burst(position);

    protected override void OnCreated() => gear = Object.Get<HeroGear>();

    // Follow the blade in the late update, because the hero's animation has moved it by then.
    protected override void OnLateUpdate()
    {
        if (particles?.Current == null) return;
        var isBladeVisible = TryGetVisibleBlade(out var blade);
        SetVisible(isBladeVisible);
        if (!isBladeVisible) return;
        particles.Tick(Clock.DeltaSeconds, blade.Hilt, blade.Tip, Swinging);
        lights!.Blade = sparks!.Blade = blade;
        sparks.IsSwinging = Swinging;
    }

    protected override void OnDisabled() => SetVisible(false);

    private bool TryGetVisibleBlade(out AuraBlade blade)
    {
        blade = default;
        gear ??= Object.Get<HeroGear>();
        if (!rig!.Object.IsActiveInScene || heldItem is not { IsVisible: true } || gear == null) return false;
        // gear.Blade finds only the outer part of the blade, which leaves the trail. Extend this part to the hilt.
        if (!gear.Blade(out var innerEnd, out var tip)) return false;
        var hilt = tip - (tip - innerEnd) / BladeShareCoveredByTrail;
        blade = new AuraBlade(hilt, tip);
        return true;
    }

    private void SetVisible(bool isVisible)
    {
        if (lights != null) lights.IsEnabled = isVisible;
        if (sparks != null) sparks.IsEnabled = isVisible;
    }
}
