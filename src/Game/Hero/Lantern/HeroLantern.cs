using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Hero.Lantern;

/// <summary>The lantern that hangs beside the hero.</summary>
public sealed class HeroLantern : Component;
