using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Camp;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field.Loot;
using Lampwarren.Game.Field.Paths;
using Lampwarren.Game.Field.Sight;
using Lampwarren.Game.Field.Things;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Shrines;
using Lampwarren.Game.World;
using Lampwarren.Game.World.Light;
using Lampwarren.Game.World.Walls;

namespace Lampwarren.Game.Field;

/// <summary>The root of the field scene: builds the cave, creates the hero and starts all other systems, which other code finds here.</summary>
public sealed partial class GameField : Component
{
    private static readonly SharedSwitch FieldFreezeSwitch = new();
    private static readonly StaticFieldReset ResetBeforeNewGame = new(() =>
    {
        Instance = null;
        HoldAct = false;
        FieldFreezeSwitch.TurnOffForAll();
    });

    public SceneObject? grid;
    public TileLayer? floorTilemap;
    public SceneObject? wallRoot, propRoot, unitRoot, dropRoot, fxRoot;
    /// <summary>Parent of the pooled objects that aren't in use. It's inactive, so they are, too.</summary>
    public SceneObject? poolStorage;
    public FieldCamera? fieldCamera;
    public Template? heroTemplate;
    public WallStreamer? wallStreamer;
    public MonsterSpawner? monsterSpawner;
    public FieldDrops? drops;
    public CampSite? camp;
    public FieldDarkness? darkness;
    public FieldThings? things;
    public FieldHazards? hazards;
    public int campSize = 8; // Used when no save is loaded.
    /// <summary>Seed of the world; 0 uses the saved one.</summary>
    public int debugSeed;

    public static GameField? Instance { get; private set; }

    /// <summary>True while the field stands still because a comic, a cutscene or the tutorial needs the player's attention.</summary>
    public static bool Frozen => FieldFreezeSwitch.IsOn;

    /// <summary>True while a screen is open in the camp: the hero may walk, but he starts no action.</summary>
    public static bool HoldAct { get; private set; }

    public SceneObject? Grid => grid;
    public TileLayer? FloorTilemap => floorTilemap;
    public SceneObject? WallRoot => wallRoot;
    public SceneObject? PropRoot => propRoot;
    public SceneObject? UnitRoot => unitRoot;
    public SceneObject? DropRoot => dropRoot;
    public SceneObject? FxRoot => fxRoot;
    public FieldCamera? FieldCamera => fieldCamera;
    public MonsterSpawner? Spawner => monsterSpawner;
    public FieldDrops? Drops => drops;
    public CampSite? Camp => camp;
    public FieldThings? Things => things;
    public FieldHazards? Hazards => hazards;

    public HeroController? Hero { get; private set; }
    public HeroHealth? HeroHealth { get; private set; }
    public WorldGrid? World { get; private set; }
    public FlowField? Flow { get; private set; }
    public FieldSight? Sight { get; private set; }
    public CaveSave? Save { get; private set; }
    public HeroMana Mana { get; } = new();
    public FieldShrines? Shrines { get; private set; }
    public FieldLostBag? LostBag { get; private set; }

    public RegionDef Region { get; private set; } = WorldRegions.Get(RegionId.Camp);

    public string RegionName => Loc.Get(Region.NameKey);

    /// <summary>Width of the camp's square, in cells.</summary>
    public int CampSize => World?.Generator.CampSize ?? campSize;

    /// <summary>The cell of the camp's fire.</summary>
    public CellPos FireCell => WorldGenerator.CampCell;

    /// <summary>Position beside the fire at which the hero wakes up.</summary>
    public Vector2 HomeSpot => CellToWorld(FireCell) + new Vector2(-1.2f, -1.3f);

    /// <summary>Stops the field, or lets it go on when no other owner stops it.</summary>
    /// <param name="isFrozen">False when the owner no longer needs the field to stand still.</param>
    public static void Freeze(object owner, bool isFrozen = true) => FieldFreezeSwitch.Set(owner, isFrozen);

    public Vector2 CellToWorld(CellPos cell) => GameUnits.CellToWorld(cell);

    public CellPos WorldToCell(Vector2 p) => GameUnits.WorldToCell(p);

    /// <summary>Whether a position is in the camp's square, its edge included.</summary>
    public bool InCampArea(Vector2 p) => GetDistanceToCampCentre(p) <= CampSize / 2f;

    /// <summary>Whether a position is in the camp's square, enlarged by the radius on every side.</summary>
    public bool CampBox(Vector2 p, float radius) => GetDistanceToCampCentre(p) < CampSize / 2f + radius;

    /// <summary>Returns the horizontal or the vertical distance, whichever is larger.</summary>
    private static float GetDistanceToCampCentre(Vector2 p)
    {
        var offset = Vector2.Abs(p - WorldGenerator.CampCenter);
        return MathF.Max(offset.X, offset.Y);
    }
}
