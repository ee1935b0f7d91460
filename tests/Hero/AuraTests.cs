using Lampwarren.Tests.Support;
using Lampwarren.Game.Art.Auras;

namespace Lampwarren.Tests.Hero;

public sealed class AuraTests : GameTest
{
    private readonly WeaponAuraParticles aura = new();

    [Theory]
    // A hit emits the particles of a swing, and others that only hits emit. Each summand is the number of particles of one sort.
    [InlineData("frost", 4 + 5 + 2, 0)]
    [InlineData("sun", 4 + 2, 1)]
    [InlineData("dawn", 8 + 4 + 3, 1 + 1 + 5)]
    [InlineData("no such aura", 0, 0)]
    [InlineData(null, 0, 0)]
    public void AHitEmitsItsOwnParticlesBesidesThoseOfTheSwing(string? auraKind, int swingParticles, int hitParticles)
    {
        aura.SetKind(auraKind);
        aura.Burst(new Vector2(3, 4));
        Assert.Equal(swingParticles + hitParticles, aura.Cloud.Count);
    }

    [Fact]
    public void ANewAuraRemovesOldParticlesAndEmitsItsOwnAtAFixedRate()
    {
        aura.SetKind("amethyst"); // three glints and five motes a second
        RunAura(0.25f);
        // The next kind removes these particles and counts from 0: none in an eighth of a second, and one of each sort in a quarter.
        aura.SetKind("moon"); // seven glints and four motes a second
        RunAura(0.125f);
        Assert.Equal(0, aura.Cloud.Count);
        RunAura(0.125f);
        Assert.Equal(2, aura.Cloud.Count);
        aura.SetKind(null);
        Assert.Equal(0, aura.Cloud.Count);
    }

    [Theory]
    [InlineData(0.03125f, 0)]
    [InlineData(0.04f, 10)]
    [InlineData(0.09375f, 20)]
    [InlineData(0.15625f, 20)]
    [InlineData(2.24f, 0)]
    public void TheRainbowChangesItsHueInSteps(float seconds, float hue)
    {
        // The hue changes in steps of 10 degrees, 16 times a second. A time in the middle between two steps counts as the even one.
        aura.SetKind("creation");
        aura.Tick(seconds, hilt: default, tip: Vector2.UnitX, isSwinging: false);
        Assert.Equal(WeaponAuraParticles.Hsl(hue, saturation: 1, lightness: 0.62f), aura.GlowColor);
    }

    private void RunAura(float seconds)
    {
        for (var i = 0; i < 8; i++) aura.Tick(seconds / 8, hilt: default, tip: Vector2.UnitX, isSwinging: false);
    }
}
