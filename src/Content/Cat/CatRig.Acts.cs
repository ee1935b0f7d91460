using Lampwarren.Engine.Rigs;

namespace Lampwarren.Content.Cat;

// Digging, dashing, fainting.
public static partial class CatRig
{
    /// <summary>The blow lands at 0.24.</summary>
    private static RigClip Mine => Make("Mine", .4f, true, new()
    {
        ["Bone_Body"] =
        [
            K(0), K(.13f, -1.5f, 1, 10, .97f, 1.05f, Ease.Out), K(.18f, -1.5f, 1, 11, .97f, 1.05f),
            K(.24f, 2, -1.5f, -14, 1.06f, .93f, Ease.In), K(.29f, 1.5f, -1, -11), K(.4f),
        ],
        ["Bone_Head"] = [K(0), K(.14f, -.5f, 0, -3), K(.24f, 1, -1, 4), K(.28f, 1, -1.6f, 2), K(.4f)],
        ["Bone_Hand_R"] =
        [
            K(0, 1, 0, -78), K(.13f, -20, 18, 30, ease: Ease.Out), K(.18f, -21, 18, 36),
            K(.24f, 12, 3, -98, ease: Ease.In), K(.29f, 10, 5, -84, ease: Ease.Out), K(.4f, 1, 0, -78),
        ],
        ["Bone_Hand_L"] = [K(0), K(.14f, 2, 6), K(.24f, -4, 0), K(.4f)],
        ["Bone_Foot_R"] = [K(0, -1), K(.24f, -3), K(.4f, -1)],
        ["Bone_Foot_L"] = [K(0, 1), K(.24f, 2), K(.4f, 1)],
        ["Bone_Tail"] = [K(0), K(.16f, turn: -14), K(.28f, turn: 18), K(.4f)],
        ["Bone_Tail_Tip"] = [K(0), K(.2f, turn: -18), K(.32f, turn: 22), K(.4f)],
        ["Bone_Ear_R"] = [K(0), K(.16f, turn: -6), K(.27f, turn: 14), K(.4f)],
        ["Bone_Ear_L"] = [K(0), K(.16f, turn: -6), K(.27f, turn: 12), K(.4f)],
        ["Bone_Cape"] = [K(0, turn: -4), K(.16f, turn: 6), K(.28f, turn: -24), K(.4f, turn: -4)],
    }, [.. Behind(.02f, .2f, .23f), .. Eyes(.22f, "happy")]);

    /// <summary>Crouch to 0.06, stretched flight to 0.32, then a skid.</summary>
    private static RigClip Dash => Make("Dash", .46f, false, new()
    {
        ["Bone_Body"] =
        [
            K(0), K(.06f, -3, -2, 8, 1.1f, .86f, Ease.Out), K(.1f, 4, 0, -28, 1.14f, .9f, Ease.Out),
            K(.3f, 4, 0, -26, 1.12f, .92f), K(.37f, -1, -2, 10, 1.06f, .92f, Ease.Out), K(.46f),
        ],
        ["Bone_Head"] = [K(0), K(.06f, -1, -1, -4), K(.1f, 2, -1, 16), K(.3f, 2, -1, 15), K(.38f, 0, -1, -6), K(.46f)],
        ["Bone_Hand_R"] =
        [
            K(0, turn: -64), K(.06f, -8, 0, -60), K(.1f, -16, 5, 118, ease: Ease.Step), K(.12f, -16, 5, 118),
            K(.3f, -16, 4, 112), K(.31f, -14, 4, 120), K(.39f, 3, 3, 278, ease: Ease.Out), K(.46f, turn: 296),
        ],
        ["Bone_Hand_L"] = [K(0), K(.06f, -3), K(.1f, -16, 2), K(.3f, -16, 2), K(.38f, 2, 3), K(.46f)],
        ["Bone_Foot_R"] = [K(0), K(.06f, 1), K(.1f, -9, 3, -60), K(.3f, -9, 3.5f, -55), K(.36f, 4, 0, 14), K(.46f)],
        ["Bone_Foot_L"] = [K(0), K(.06f, -1), K(.1f, -10, 5, -50), K(.3f, -10, 5, -45), K(.36f, 5, 0, 18), K(.46f)],
        ["Bone_Tail"] = [K(0), K(.06f, turn: -14), K(.12f, turn: 38), K(.3f, turn: 34), K(.39f, turn: -14), K(.46f)],
        ["Bone_Tail_Tip"] = [K(0), K(.14f, turn: 50), K(.3f, turn: 46), K(.4f, turn: -20), K(.46f)],
        ["Bone_Ear_R"] = [K(0), K(.1f, turn: 28), K(.3f, turn: 26), K(.38f, turn: -12), K(.46f)],
        ["Bone_Ear_L"] = [K(0), K(.1f, turn: 26), K(.3f, turn: 24), K(.38f, turn: -12), K(.46f)],
        ["Bone_Cape"] =
        [
            K(0, turn: -4), K(.06f, turn: 6), K(.12f, turn: -56, sx: .6f, sy: 1.6f),
            K(.3f, turn: -52, sx: .6f, sy: 1.5f), K(.39f, turn: 6), K(.46f, turn: -4),
        ],
    }, [.. Eyes(.07f, "happy"), .. Eyes(.34f, "open")]);

    /// <summary>A jolt, a dizzy sway, then the cat drops on its back and stays there.</summary>
    private static RigClip Die => Make("Die", 2, false, new()
    {
        ["Cat"] =
        [
            K(0), K(.1f, -3, 4, 6, ease: Ease.Out), K(.24f, -5, 0, 0, ease: Ease.In), K(.5f, -4, 0, -7),
            K(.8f, -5, 0, 9), K(1, -4, 0, -3), K(1.3f, 10, 12, 80, ease: Ease.In), K(1.4f, 10, 15, 74, ease: Ease.Out),
            K(1.52f, 10, 12, 80, ease: Ease.In), K(2, 10, 12, 80),
        ],
        ["Shadow"] = [K(0), K(1, -4), K(1.3f, -14, 0, 0, 1.35f), K(2, -14, 0, 0, 1.35f)],
        ["Bone_Body"] =
        [
            K(0), K(.1f, sx: .94f, sy: 1.08f), K(.24f, 0, -1, 0, 1.08f, .9f), K(.4f), K(1), K(1.3f),
            K(1.34f, sx: .92f, sy: 1.05f), K(1.6f), K(2),
        ],
        ["Bone_Head"] =
        [
            K(0), K(.1f, -1, 1, 8), K(.5f, 1, 0, -8), K(.8f, -1, 0, 10), K(1, 0, 0, -4), K(1.3f, 0, 0, -8),
            K(1.4f, 0, 0, 5), K(1.6f), K(2),
        ],
        ["Bone_Hand_R"] =
        [
            K(0, turn: -64), K(.1f, 5, 5, -104), K(.3f, -2, -1, -76), K(.8f, -4, -1, -100), K(1.3f, -8, 4, -150),
            K(1.45f, -13, 2, -172), K(2, -13, 2, -172),
        ],
        ["Bone_Hand_L"] = [K(0), K(.1f, 4, 8), K(.3f, 1, -1), K(1, 0, -1), K(1.25f, 4, 10), K(1.5f, 3, 0), K(2, 3, 0)],
        ["Bone_Foot_R"] = [K(0), K(1), K(1.25f, 1, 3, 20), K(1.5f, 0, 0, 6), K(2, 0, 0, 6)],
        ["Bone_Foot_L"] = [K(0), K(1), K(1.25f, 4, 4, 30), K(1.5f, 0, 0, 10), K(2, 0, 0, 10)],
        ["Bone_Tail"] =
        [
            K(0), K(.1f, turn: -30), K(.4f, turn: 16), K(1, turn: 20), K(1.4f, turn: -40), K(2, turn: -46),
        ],
        ["Bone_Tail_Tip"] = [K(0), K(.12f, turn: -30), K(.4f, turn: 20), K(1.4f, turn: -30), K(2, turn: -34)],
        ["Bone_Ear_R"] = [K(0), K(.1f, turn: -10), K(.4f, turn: 22), K(2, turn: 24)],
        ["Bone_Ear_L"] = [K(0), K(.1f, turn: 10), K(.4f, turn: -22), K(2, turn: -24)],
        ["Bone_Cape"] = [K(0, turn: -4), K(.12f, turn: -20), K(.4f), K(1), K(1.3f, turn: 12), K(2, turn: 4)],
    }, [.. Eyes(.02f, "hurt_R", "hurt_L"), new(.02f, "Mouth", "Mouth.oh"), new(.3f, "Mouth", "Mouth.hurt"),
        .. Eyes(1.5f, "closed"), new(1.5f, "Mouth", "Mouth.calm")]);
}
