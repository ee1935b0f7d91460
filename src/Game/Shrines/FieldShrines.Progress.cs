using Lampwarren.Game.Core.Save;

namespace Lampwarren.Game.Shrines;

// The progress of the puzzles.
public sealed partial class FieldShrines
{
    /// <summary>Number of forest shrines, and how many of them are awake.</summary>
    public int ShrineCount => forest.Count;
    public int ShrineAwakeCount => forest.AwakeCount;

    public int FrostCount => frost.Count;
    public int FrostAwakeCount => frost.AwakeCount;

    /// <summary>True when the forest's blessing protects the hero from sandstorms.</summary>
    public bool SandProof => ShrineCount > 0 && ShrineAwakeCount >= ShrineCount;
    /// <summary>True when the frost's blessing protects the hero from heat waves.</summary>
    public bool HeatProof => FrostCount > 0 && FrostAwakeCount >= FrostCount;

    /// <summary>Number of crystal altars, how many are broken, and how many torches burn for them on the screen.</summary>
    public int AltarCount => CrystalGate.TorchCount;
    public int AltarDoneCount => CrystalGate.DoneCount;
    public int ShownTorchCount => CrystalGate.LitCount;
    public bool GateOpenNow => CrystalGate.IsOpen;

    /// <summary>Number of spirits of hell, and how many braziers burn for them on the screen.</summary>
    public int HellCount => HellGate.TorchCount;
    public int ShownHellCount => HellGate.LitCount;
    public bool HellGateOpenNow => HellGate.IsOpen;

    private CaveData Data => this.field!.Save!.Data;
}
