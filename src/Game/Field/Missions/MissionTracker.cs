using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Field.Missions;

/// <summary>Follows the current mission.</summary>
public sealed class MissionTracker : Component;
