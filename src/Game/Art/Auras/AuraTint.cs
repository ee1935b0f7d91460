namespace Lampwarren.Game.Art.Auras;

/// <summary>Where a particle takes its colour from, when its aura has no palette for it.</summary>
public enum AuraTint { Glow, Twinkle, Rainbow, Mist, Flame, Ember, White, Dust }
