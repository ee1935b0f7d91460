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

/// <summary>
/// The root of the field scene: builds the cave, makes the hero and ties all systems together. Whoever needs one of them
/// finds it through <see cref="Instance"/>.
/// </summary>
public sealed partial class GameField : Component
{
    private static readonly SharedSwitch Freezers = new();
    private static readonly StaticReset Resets = new(() =>
    {
        Instance = null;
        HoldAct = false;
        Freezers.Clear();
    });

    public SceneObject? grid;
    public TileLayer? floorTilemap;
    public SceneObject? wallRoot, propRoot, unitRoot, dropRoot, fxRoot;
    /// <summary>Where idle pooled objects wait, switched off.</summary>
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
    /// <summary>Side of the camp's square when no save is loaded.</summary>
    public int campSize = 8;
    /// <summary>When not 0, the seed of the world.</summary>
    public int debugSeed;

    public static GameField? Instance { get; private set; }

    /// <summary>The field stands still: a comic, a cutscene or the tutorial has the player's attention.</summary>
    public static bool Frozen => Freezers.IsOn;

    /// <summary>A screen is open in the camp: the hero may walk but begins nothing.</summary>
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

    /// <summary>The region under the hero.</summary>
    public RegionDef Region { get; private set; } = WorldRegions.Get(RegionId.Camp);

    /// <summary>In the player's language.</summary>
    public string RegionName => Loc.Get(Region.NameKey);

    public int CampSize => World?.Generator.CampSize ?? campSize;

    /// <summary>The camp's fire.</summary>
    public CellPos FireCell => WorldGenerator.CampCell;

    /// <summary>Where the hero wakes up.</summary>
    public Vector2 HomeSpot => CellToWorld(FireCell) + new Vector2(-1.2f, -1.3f);

    /// <summary>Stops the field until the same owner lets it go on.</summary>
    public static void Freeze(object owner, bool on = true) => Freezers.Set(owner, on);

    public Vector2 CellToWorld(CellPos cell) => GameUnits.CellToWorld(cell);

    public CellPos WorldToCell(Vector2 p) => GameUnits.WorldToCell(p);

    /// <summary>On the camp's square, its edge included.</summary>
    public bool InCampArea(Vector2 p) => FromCamp(p) <= CampSize / 2f;

    /// <summary>Nearer to the camp's square than the radius.</summary>
    public bool CampBox(Vector2 p, float radius) => FromCamp(p) < CampSize / 2f + radius;

    private static float FromCamp(Vector2 p)
    {
        var off = Vector2.Abs(p - WorldGenerator.CampCenter);
        return MathF.Max(off.X, off.Y);
    }
}
