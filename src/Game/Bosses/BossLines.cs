using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Bosses;

/// <summary>The lines around a boss's arena.</summary>
public sealed class BossLines : Component;
