using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;

namespace Lampwarren.Game.World.Walls;

/// <summary>Builds the view of one wall. The views are pooled.</summary>
[Template(Address)]
public sealed class WallTemplate : ITemplate
{
    public const string Address = "Field/Wall";

    public static SceneObject Build()
    {
        var wall = new SceneObject("Wall");
        wall.Add<WallView>(static v => v.DrawOrder = DrawOrders.Figures);
        return wall;
    }
}
