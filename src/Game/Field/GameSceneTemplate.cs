/*
 * Assembles the game's scene as a tree of objects: the camera, the field with its systems, and the
 * UI. Build first creates what others refer to, such as the floor layer and the wall streamer, and
 * then hands these references to GameField. The cave itself isn't generated here: GameField
 * creates the world and the hero in OnStart, and then calls Init on the systems that it was given.
 */
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Camp;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Core.Boot;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Field.Loot;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Monsters.Kinds;
using Lampwarren.Game.World.Floors;
using Lampwarren.Game.World.Light;
using Lampwarren.Game.World.Walls;
using static Lampwarren.Engine.Ui.Widgets;

namespace Lampwarren.Game.Field;

/// <summary>Builds the scene in which the game is played: the cave with the camp, and the screens over it.</summary>
[Template(GameSceneManager.MainGameSceneKey)]
public sealed class GameSceneTemplate : ITemplate
{
    private static readonly Color BackgroundColor = Color.FromBytes(6, 4, 8);

    public static SceneObject Build()
    {
        var scene = new SceneObject(GameSceneManager.MainGameSceneKey);
        scene.Add<InGameScene>();

        var camera = new SceneObject("Main Camera", scene);
        camera.Add<Camera>(static c => c.Background = BackgroundColor);
        var fieldCamera = camera.Add<FieldCamera>();

        var field = new SceneObject("Field", scene);
        var grid = new SceneObject("Grid", field);
        // The floor material and the wall streamer share this one skin.
        var skin = CaveSkin.Create();
        var floor = new SceneObject("FloorTilemap", grid).Add(new TileLayer { Material = CaveSkin.CreateFloorMaterial(skin) });
        var walls = new SceneObject("WallStreamer", field).Add(new WallStreamer
        {
            skin = skin,
            wallTemplate = AssetLoader.LoadNow<Template>(WallTemplate.Address),
            floorTile = CaveSkin.PlainFloorTile,
        });
        // FloorPlane and FloorTiles both get the wall streamer, so it must be created before them.
        new SceneObject("FloorPlane", field).Add(new FloorPlane
        {
            DrawOrder = DrawOrders.FloorPlane,
            material = new Material("Lampwarren/RegionFloor"),
            walls = walls,
        });
        new SceneObject("FloorTiles", field).Add(new FloorTiles { DrawOrder = DrawOrders.FloorTiles, tiles = floor, walls = walls });
        // GameField.InitSystems calls GetOrAdd for HeroXray on this same object. Because it's
        // added here, that call finds it and keeps this alpha instead of adding one with default
        // values.
        field.Add(new HeroXray { alpha = 0.25f });
        // The fields things and hazards stay null here. GameField.InitSystems then looks for these
        // components on its object and the children, and adds them if there are none.
        field.Add(new GameField
        {
            grid = grid,
            floorTilemap = floor,
            wallRoot = new SceneObject("WallRoot", field),
            propRoot = new SceneObject("PropRoot", field),
            unitRoot = new SceneObject("UnitRoot", field),
            dropRoot = new SceneObject("DropRoot", field),
            fxRoot = new SceneObject("FxRoot", field),
            poolStorage = new SceneObject("PoolStorage", field) { IsActive = false },
            fieldCamera = fieldCamera,
            heroTemplate = AssetLoader.LoadNow<Template>(HeroTemplate.Address),
            wallStreamer = walls,
            monsterSpawner = MonsterTemplates.AddMonstersToRegions(AddSystem<MonsterSpawner>(field)),
            drops = AddSystem<FieldDrops>(field),
            camp = AddSystem<CampSite>(field),
            darkness = AddSystem<FieldDarkness>(field),
        });
        // GameField gets no reference to these systems. Other code must reach them in another way,
        // as FieldDrops does with FieldLootShow.Instance.
        AddSystem<FieldLootShow>(field);
        AddSystem<FieldText>(field);
        AddSystem<FieldFx>(field).starSprite = AtlasManager.Instance.Find("hit-star");
        AddSystem<SlashFx>(field);
        AddSystem<FieldPools>(field);

        CreateScreens().SetParent(scene);
        return scene;
    }

    /// <summary>Creates a child of the field with a system on it. Everything that the system shows becomes a child of that object.</summary>
    private static T AddSystem<T>(SceneObject field) where T : Component, new() => new SceneObject(typeof(T).Name, field).Add<T>();

    /// <summary>
    /// The Popup layer starts empty. The canvas and MainUI sit on the outer layer, which Build
    /// attaches to the scene.
    /// </summary>
    private static SceneObject CreateScreens() =>
        Layer("MainUI").FillParent().WithChildren(
            HudScreen.BuildJoystick(),
            HudScreen.Build(),
            HudScreen.BuildTutorial(),
            Layer("Popup").FillParent()).WithComponent(new Canvas()).AddComponent(new MainUI()).Object;
}
