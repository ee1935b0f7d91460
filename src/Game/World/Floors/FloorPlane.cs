using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.World.Floors;

/// <summary>The ground of all regions.</summary>
public sealed class FloorPlane : Component;
