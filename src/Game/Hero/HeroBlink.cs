using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Hero;

/// <summary>The hero blinks while nothing can hurt him.</summary>
public sealed class HeroBlink : Component;
