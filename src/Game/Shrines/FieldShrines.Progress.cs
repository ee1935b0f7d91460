using Lampwarren.Game.Core.Save;

namespace Lampwarren.Game.Shrines;

// How far the puzzles are.
public sealed partial class FieldShrines
{
    /// <summary>Forest shrines, and how many are awake.</summary>
    public int ShrineCount => forest.Count;
    public int ShrineAwakeCount => forest.AwakeCount;

    public int FrostCount => frost.Count;
    public int FrostAwakeCount => frost.AwakeCount;

    /// <summary>The forest's blessing keeps sandstorms off, the frost's heat waves.</summary>
    public bool SandProof => ShrineCount > 0 && ShrineAwakeCount >= ShrineCount;
    public bool HeatProof => FrostCount > 0 && FrostAwakeCount >= FrostCount;

    /// <summary>Crystal altars, how many are broken, and the torches that already burn for them.</summary>
    public int AltarCount => CrystalGate.TorchCount;
    public int AltarDoneCount => CrystalGate.DoneCount;
    public int ShownTorchCount => CrystalGate.LitCount;
    public bool GateOpenNow => CrystalGate.IsOpen;

    /// <summary>Spirits of hell, and the braziers that already burn for them.</summary>
    public int HellCount => HellGate.TorchCount;
    public int ShownHellCount => HellGate.LitCount;
    public bool HellGateOpenNow => HellGate.IsOpen;

    private CaveData Data => this.field!.Save!.Data;
}
