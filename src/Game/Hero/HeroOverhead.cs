using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Hero;

/// <summary>The hero's bars and his reach.</summary>
public sealed class HeroOverhead : Component;
