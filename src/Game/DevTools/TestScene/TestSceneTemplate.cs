using Lampwarren.Content.Cat;
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Core.Rigs;

namespace Lampwarren.Game.DevTools.TestScene;

/// <summary>Shows whether figures cover those behind them completely.</summary>
[Template(Address)]
public sealed class TestSceneTemplate : ITemplate
{
    public const string Address = "TestScene";

    private const float WallHeightCells = GameUnits.WallHeightCells;

    private static readonly string[] Walkers = ["hero", "smith", "mage", "princess", "crowd0", "crowd3"];

    public static SceneObject Build()
    {
        // Cats walk around a wall and around each other, so that developers see whether the one in front covers the others.
        var scene = new SceneObject(Address);
        // The screen is 750 by 1334 design pixels large.
        new SceneObject("Camera", scene).Add<Camera>(c => c.ViewHalfHeight = GameUnits.DefaultVisibleCellsX * 1334 / 750 / 2);
        AddGround(scene);
        foreach (var x in new[] { -2, -1, 0, 1 }) AddWall(scene, x, 2);
        AddWall(scene, 1, 1);
        for (var i = 0; i < Walkers.Length; i++)
        {
            // Four cats walk in a large circle around the wall. The other two walk in a small circle below it.
            var aroundWall = i < 4;
            AddCat(scene, Walkers[i], new Stroll
            {
                EllipseCenter = aroundWall ? new Vector2(0, 2.1f) : new Vector2(0, -4),
                EllipseRadii = aroundWall ? new Vector2(2.9f, 1.35f) : new Vector2(0.7f, 0.25f),
                AngleRadians = i * MathF.Tau / (aroundWall ? 4 : 2),
                RadiansPerSecond = aroundWall ? 0.5f : 1.2f,
            });
        }
        return scene;
    }

    // Covers the ground with sprites of six by six cells.
    private static void AddGround(SceneObject scene)
    {
        var ground = new SceneObject("Ground", scene);
        for (var y = -12; y < 12; y += 6)
            for (var x = -6; x < 6; x += 6) AddPicture(ground, "ground-camp", new Rect(x, y, 6, 6), order: 0).DrawOrder = -101;
    }

    private static void AddWall(SceneObject scene, int x, int y)
    {
        var wall = new SceneObject("Wall", scene) { Position = new Vector2(x + 0.5f, y) };
        wall.Add<SortGroup>(static g => g.DrawOrder = DrawOrders.Figures);
        AddPicture(wall, "wall-dirt-front-0", new Rect(-0.5f, 0, 1, WallHeightCells), order: 0);
        AddPicture(wall, "wall-dirt-top-0", new Rect(-0.5f, WallHeightCells, 1, 1), order: 3);
    }

    private static void AddCat(SceneObject scene, string look, Stroll stroll)
    {
        var cat = new SceneObject(look, scene);
        cat.Add<SortGroup>(static g => g.DrawOrder = DrawOrders.Figures);
        cat.Add<RigView>(r => r.Player = new RigPlayer(CatRig.Rig, RigSkins.GetCat(look)));
        cat.Add(stroll);
    }

    /// <summary>Adds a sprite that fills an area of its parent.</summary>
    private static SpriteView AddPicture(SceneObject parent, string name, Rect area, int order)
    {
        var picture = new SceneObject(name, parent);
        var sprite = AtlasManager.Instance.Find(name);
        if (sprite != null)
        {
            picture.Scale = area.Size / sprite.Size;
            // Put the lower left corner of the sprite at that of the area.
            picture.Position = area.Min - sprite.Bounds.Min * picture.Scale;
        }
        return picture.Add<SpriteView>(v => (v.Sprite, v.DrawOrder) = (sprite, order));
    }
}
