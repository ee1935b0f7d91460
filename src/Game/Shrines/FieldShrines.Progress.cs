using Lampwarren.Game.Core.Save;

namespace Lampwarren.Game.Shrines;

// The progress of the puzzles.
public sealed partial class FieldShrines
{
    public int ShrineCount => forest.Count;
    /// <summary>Number of forest shrines that the hero has woken.</summary>
    public int ShrineAwakeCount => forest.AwakeCount;

    public int FrostCount => frost.Count;
    public int FrostAwakeCount => frost.AwakeCount;

    /// <summary>True when the forest's blessing protects the hero from sandstorms.</summary>
    public bool SandProof => ShrineCount > 0 && ShrineAwakeCount >= ShrineCount;
    /// <summary>True when the frost's blessing protects the hero from heat waves.</summary>
    public bool HeatProof => FrostCount > 0 && FrostAwakeCount >= FrostCount;

    public int AltarCount => CrystalGate.TorchCount;
    /// <summary>Number of crystal altars that the hero has broken.</summary>
    public int AltarDoneCount => CrystalGate.SolvedPuzzleCount;
    /// <summary>Number of torches that burn at the crystal gate. The torch for an altar that was just broken is lit later, in a cutscene.</summary>
    public int ShownTorchCount => CrystalGate.LitTorchCount;
    public bool GateOpenNow => CrystalGate.IsOpen;

    /// <summary>Number of spirits in hell.</summary>
    public int HellCount => HellGate.TorchCount;
    /// <summary>Number of braziers that burn at the gate of hell. The brazier for a spirit that has just woken up is lit later, in a cutscene.</summary>
    public int ShownHellCount => HellGate.LitTorchCount;
    public bool HellGateOpenNow => HellGate.IsOpen;

    private CaveData Data => this.field!.Save!.Data;
}
