using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Auras;

/// <summary>A number of particles of one kind.</summary>
/// <param name="Part">The kind of particle.</param>
/// <param name="Rate">Particles per second, or per hit in <see cref="AuraKind.Hit"/>.</param>
/// <param name="Palette">Each particle gets one of these colours at random. Empty takes the colour from the part's <see cref="AuraTint"/>.</param>
public sealed record AuraStream(AuraPart Part, float Rate, params Color[] Palette);
