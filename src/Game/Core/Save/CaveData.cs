using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Game.Core.Save;

/// <summary>What the player has changed in the cave. Everything else is generated from the seed.</summary>
public sealed class CaveData
{
    /// <summary>Raise this only if the saved caves can't be played any more: every player then loses the map and all dug ways. See docs/cave.md.</summary>
    public const int Version = 3;

    private static readonly StaticFieldReset ResetBeforeNewGame = new(static () => Current = null);
    /// <summary>The cave that is being played; null while no field is open.</summary>
    public static CaveData? Current { get; set; }

    /// <summary>The <see cref="Version"/> with which this cave was generated.</summary>
    public int V;
    public int Seed;
    /// <summary>The cells in which the wall is broken: x + 4096 * y.</summary>
    public List<int> Broke = [];
    /// <summary>The explored cells of each chunk, as one bit for each cell in Base64.</summary>
    [Minor] public Dictionary<int, string> Seen = [];
    /// <summary>Ids of the monsters that don't come back.</summary>
    public List<string> Dead = [];
    /// <summary>Ids of the destroyed nests and opened chests, which don't come back.</summary>
    public List<string> Done = [];
    /// <summary>Positions of torches that the map shows. The game adds none yet.</summary>
    public List<float[]> Torches = [];
    /// <summary>Unused, but kept because saves contain it.</summary>
    public int TorchLeft = 5;
    /// <summary>True when the hero's position is saved.</summary>
    [Minor] public bool HasHero;
    [Minor] public float HeroX, HeroY;
    /// <summary>The hero's hit points; −1 if none are saved.</summary>
    [Minor] public float Hp = -1;
    /// <summary>Unhealed damage in hit points. Saved besides Hp, because taking off gear lowers the maximum but heals nothing.</summary>
    [Minor] public float HpLack;
    /// <summary>The hero's mana; −1 if none is saved.</summary>
    [Minor] public float Mp = -1;
    /// <summary>Numbers of killed monsters and broken walls.</summary>
    public int Kills, Broken;
    public List<CaveDrop> Drops = [];
    /// <summary>Ids of the bosses that were beaten in this cave.</summary>
    public List<string> BossDown = [];
    public List<BossChestSave> BossChests = [];
    /// <summary>Ids of the broken spore bushes around the forest's shrines, and of the solved shrines there.</summary>
    public List<string> ShrineBroke = [], ShrineAwake = [];
    /// <summary>Whether the player has seen the forest.</summary>
    public bool MossSeen;
    /// <summary>Ids of the solved shrines in the ice.</summary>
    public List<string> FrostAwake = [];
    /// <summary>Ids of the broken crystal altars.</summary>
    public List<string> AltarDone = [];
    /// <summary>Whether the gate in the crystal region is open.</summary>
    public bool GateOpen;
    /// <summary>Ids of the woken spirits in hell.</summary>
    public List<string> HellAwake = [];
    /// <summary>Opened doors in hell, as "site:group". The doors of a group open together.</summary>
    public List<string> HellDoors = [];
    public bool HellGateOpen;
    /// <summary>Whether the puzzle of the braziers is solved.</summary>
    public bool HellPuzzleDone;
    public LostBagSave? LostBag;
}
