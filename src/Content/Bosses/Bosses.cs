using Lampwarren.Engine.Rigs;

namespace Lampwarren.Content.Bosses;

/// <summary>
/// All bosses that move as rigs, in the order in which the hero meets them, and the queen's guards. The other files of this class contain
/// their limbs and animations.
/// </summary>
public static partial class Bosses
{
    public static readonly Boss[] All =
    [
        new("mine", "Character_Monster_002", 267, -1, CreateMineBossLimbs, MineClips, new(-24, -196, 170), "#8a6a50"),
        new("moss", "Character_Monster_004", 243, 1, CreateMossBossLimbs, MossClips, new(42, -146, 140), "#5f7a48"),
        new("queen", "Character_Monster_Delving_03", 211, 1, CreateQueenLimbs, QueenClips, new(10, -158, 134), "#c98f3a"),
        new("bee", "Character_Monster_Delving_04", 50, -1, CreateBeeLimbs, BeeClips, new(-2, -20, 62), "#c98f3a"),
        new("crystal", "Character_Monster_009", 243, 1, CreateCrystalBossLimbs, CrystalClips, new(14, -158, 178), "#d9b279"),
        new("penguin", "Character_Monster_007", 235, 1, CreatePenguinLimbs, PenguinClips, new(8, -162, 150), "#a9c4e0"),
        new("sanctuary", "Character_Monster_013", 243, -1, CreateSanctuaryBossLimbs, SanctuaryClips, new(-4, -176, 136), "#6a5590"),
        new("bat", "Character_Monster_Delving_01", 170, 1, CreateBatLimbs, BatClips, new(0, -98, 150), "#7a3a40"),
        new("dragon", "Character_Monster_Delving_02", 260, 1, CreateDragonLimbs, DragonClips, new(16, -204, 140), "#7a3a40"),
    ];

    /// <summary>Returns the boss that uses a rig, or null.</summary>
    public static Boss? FindByRig(string? rigId) => Array.Find(All, b => b.RigId == rigId);

    /// <summary>Creates a key of an animation: time in seconds, offset in pixels (up is positive), rotation in degrees, and scale.</summary>
    private static RigKey Key(float t, float x = 0, float y = 0, float turn = 0, float sx = 1, float sy = 1,
        Ease ease = Ease.Smooth) => new(t, x, y, turn, sx, sy, 1, ease);

    /// <summary>Returns keys that alternate between two poses and end with the first one.</summary>
    private static RigKey[] AlternatePoses(float totalSeconds, int cycles, RigKey firstPose, RigKey otherPose) =>
        [.. Enumerable.Range(0, cycles * 2 + 1).Select(i => (i % 2 == 0 ? firstPose : otherPose) with { Time = totalSeconds * i / (cycles * 2) })];
}
