namespace Lampwarren.Game.Art.Auras;

/// <summary>Decides the colour of a particle when its stream has no palette.</summary>
public enum AuraTint { Glow, Twinkle, Rainbow, Mist, Flame, Ember, White, Dust }
