using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.Art.Auras;

/// <param name="Part">What it scatters.</param>
/// <param name="Rate">How many.</param>
/// <param name="Palette">Their colours, one at random; none takes the part's own way.</param>
public sealed record AuraStream(AuraPart Part, float Rate, params Color[] Palette);
