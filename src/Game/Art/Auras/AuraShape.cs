namespace Lampwarren.Game.Art.Auras;

/// <summary>The shapes of particles. Soft, Ray and Ring are soft lights, the others are pixel art.</summary>
public enum AuraShape { Soft, Dot, Star, Flake, Diamond, Feather, Ray, Ring }
