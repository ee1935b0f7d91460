using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Hero;

/// <summary>Draws what holds a bound hero.</summary>
public sealed class HeroBindFx : Component;
