using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.World.Walls;

/// <summary>Shows the walls and floors around the camera.</summary>
public sealed class WallStreamer : Component
{
    public void Init(WorldGrid worldGrid, FieldCamera? cam, SceneObject? root, TileLayer? floorTilemap) =>
        root?.Add(new PlainCave { Grid = worldGrid });
}
