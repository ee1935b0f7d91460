using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Game.Core.Save;

/// <summary>What the player changed in the cave world; everything else follows from the seed.</summary>
public sealed class CaveData
{
    /// <summary>Raising it takes from every player all ways that he dug, and his map: see docs/cave.md.</summary>
    public const int Version = 3;

    private static readonly StaticReset Resets = new(static () => Running = null);

    /// <summary>The cave of the field that runs; null without one.</summary>
    public static CaveData? Running { get; set; }

    public int V;
    public int Seed;
    public List<int> Broke = [];
    /// <summary>Explored ground of each chunk.</summary>
    [Passing] public Dictionary<int, string> Seen = [];
    /// <summary>Monsters killed for good.</summary>
    public List<string> Dead = [];
    /// <summary>Nests, chests and other things finished for good.</summary>
    public List<string> Done = [];
    public List<float[]> Torches = [];
    public int TorchLeft = 5;
    [Passing] public bool HasHero;
    [Passing] public float HeroX;
    [Passing] public float HeroY;
    /// <summary>−1 for none.</summary>
    [Passing] public float Hp = -1;
    /// <summary>What the hero lacks of full health; more than his hit points tell when he took something off since.</summary>
    [Passing] public float HpLack;
    /// <summary>−1 for none.</summary>
    [Passing] public float Mp = -1;
    public int Kills;
    public int Broken;
    public List<CaveDrop> Drops = [];
    public List<string> BossDown = [];
    public List<BossChestSave> BossChests = [];
    public List<string> ShrineBroke = [];
    public List<string> ShrineAwake = [];
    public bool MossSeen;
    public List<string> FrostAwake = [];
    public List<string> AltarDone = [];
    public bool GateOpen;
    public List<string> HellAwake = [];
    public List<string> HellDoors = [];
    public bool HellGateOpen;
    public bool HellPuzzleDone;
    /// <summary>The bag left where the hero fainted.</summary>
    public LostBagSave? LostBag;
}
