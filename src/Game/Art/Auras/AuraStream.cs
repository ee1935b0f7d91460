using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Auras;

/// <summary>Says how many particles of a kind an aura emits.</summary>
/// <param name="Rate">Particles per second, or per hit in <see cref="AuraKind.HitParticles"/>.</param>
/// <param name="Palette">Each particle gets one of these colours at random. Empty uses the colour from the part's <see cref="AuraTint"/>.</param>
public sealed record AuraStream(AuraPart ParticleKind, float Rate, params Color[] Palette);
