namespace Lampwarren.Game.Art.Auras;

public enum AuraShape { Soft, Dot, Star, Flake, Diamond, Feather, Ray, Ring }
