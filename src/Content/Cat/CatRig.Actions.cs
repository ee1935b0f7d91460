using Lampwarren.Engine.Rigs;

namespace Lampwarren.Content.Cat;

// The animations for digging, dashing and fainting.
public static partial class CatRig
{
    /// <summary>Digging with the pickaxe, which hits the wall after 0.24 seconds.</summary>
    private static RigClip Mining => CreateClip("Mine", .4f, isLooping: true, new()
    {
        ["Bone_Body"] =
        [
            Key(0), Key(.13f, -1.5f, 1, 10, .97f, 1.05f, Ease.Out), Key(.18f, -1.5f, 1, 11, .97f, 1.05f),
            Key(.24f, 2, -1.5f, -14, 1.06f, .93f, Ease.In), Key(.29f, 1.5f, -1, -11), Key(.4f),
        ],
        ["Bone_Head"] = [Key(0), Key(.14f, -.5f, 0, -3), Key(.24f, 1, -1, 4), Key(.28f, 1, -1.6f, 2), Key(.4f)],
        ["Bone_Hand_R"] =
        [
            Key(0, 1, 0, -78), Key(.13f, -20, 18, 30, ease: Ease.Out), Key(.18f, -21, 18, 36),
            Key(.24f, 12, 3, -98, ease: Ease.In), Key(.29f, 10, 5, -84, ease: Ease.Out), Key(.4f, 1, 0, -78),
        ],
        ["Bone_Hand_L"] = [Key(0), Key(.14f, 2, 6), Key(.24f, -4, 0), Key(.4f)],
        ["Bone_Foot_R"] = [Key(0, -1), Key(.24f, -3), Key(.4f, -1)],
        ["Bone_Foot_L"] = [Key(0, 1), Key(.24f, 2), Key(.4f, 1)],
        ["Bone_Tail"] = [Key(0), Key(.16f, turn: -14), Key(.28f, turn: 18), Key(.4f)],
        ["Bone_Tail_Tip"] = [Key(0), Key(.2f, turn: -18), Key(.32f, turn: 22), Key(.4f)],
        ["Bone_Ear_R"] = [Key(0), Key(.16f, turn: -6), Key(.27f, turn: 14), Key(.4f)],
        ["Bone_Ear_L"] = [Key(0), Key(.16f, turn: -6), Key(.27f, turn: 12), Key(.4f)],
        ["Bone_Cape"] = [Key(0, turn: -4), Key(.16f, turn: 6), Key(.28f, turn: -24), Key(.4f, turn: -4)],
    }, [.. CreateBehindHeadSwaps(.02f, .2f, .23f), .. CreateEyeSwaps(.22f, "happy")]);

    /// <summary>The hero crouches for 0.06 seconds, flies forward until 0.32 and then skids to a stop.</summary>
    private static RigClip Dash => CreateClip("Dash", .46f, isLooping: false, new()
    {
        ["Bone_Body"] =
        [
            Key(0), Key(.06f, -3, -2, 8, 1.1f, .86f, Ease.Out), Key(.1f, 4, 0, -28, 1.14f, .9f, Ease.Out),
            Key(.3f, 4, 0, -26, 1.12f, .92f), Key(.37f, -1, -2, 10, 1.06f, .92f, Ease.Out), Key(.46f),
        ],
        ["Bone_Head"] = [Key(0), Key(.06f, -1, -1, -4), Key(.1f, 2, -1, 16), Key(.3f, 2, -1, 15), Key(.38f, 0, -1, -6), Key(.46f)],
        ["Bone_Hand_R"] =
        [
            Key(0, turn: -64), Key(.06f, -8, 0, -60), Key(.1f, -16, 5, 118, ease: Ease.Step), Key(.12f, -16, 5, 118),
            Key(.3f, -16, 4, 112), Key(.31f, -14, 4, 120), Key(.39f, 3, 3, 278, ease: Ease.Out), Key(.46f, turn: 296),
        ],
        ["Bone_Hand_L"] = [Key(0), Key(.06f, -3), Key(.1f, -16, 2), Key(.3f, -16, 2), Key(.38f, 2, 3), Key(.46f)],
        ["Bone_Foot_R"] = [Key(0), Key(.06f, 1), Key(.1f, -9, 3, -60), Key(.3f, -9, 3.5f, -55), Key(.36f, 4, 0, 14), Key(.46f)],
        ["Bone_Foot_L"] = [Key(0), Key(.06f, -1), Key(.1f, -10, 5, -50), Key(.3f, -10, 5, -45), Key(.36f, 5, 0, 18), Key(.46f)],
        ["Bone_Tail"] = [Key(0), Key(.06f, turn: -14), Key(.12f, turn: 38), Key(.3f, turn: 34), Key(.39f, turn: -14), Key(.46f)],
        ["Bone_Tail_Tip"] = [Key(0), Key(.14f, turn: 50), Key(.3f, turn: 46), Key(.4f, turn: -20), Key(.46f)],
        ["Bone_Ear_R"] = [Key(0), Key(.1f, turn: 28), Key(.3f, turn: 26), Key(.38f, turn: -12), Key(.46f)],
        ["Bone_Ear_L"] = [Key(0), Key(.1f, turn: 26), Key(.3f, turn: 24), Key(.38f, turn: -12), Key(.46f)],
        ["Bone_Cape"] =
        [
            Key(0, turn: -4), Key(.06f, turn: 6), Key(.12f, turn: -56, scaleX: .6f, scaleY: 1.6f),
            Key(.3f, turn: -52, scaleX: .6f, scaleY: 1.5f), Key(.39f, turn: 6), Key(.46f, turn: -4),
        ],
    }, [.. CreateEyeSwaps(.07f, "happy"), .. CreateEyeSwaps(.34f, "open")]);

    /// <summary>The hero jolts, sways dizzily, drops on his back and stays there.</summary>
    private static RigClip Die => CreateClip("Die", 2, isLooping: false, new()
    {
        ["Cat"] =
        [
            Key(0), Key(.1f, -3, 4, 6, ease: Ease.Out), Key(.24f, -5, 0, 0, ease: Ease.In), Key(.5f, -4, 0, -7),
            Key(.8f, -5, 0, 9), Key(1, -4, 0, -3), Key(1.3f, 10, 12, 80, ease: Ease.In), Key(1.4f, 10, 15, 74, ease: Ease.Out),
            Key(1.52f, 10, 12, 80, ease: Ease.In), Key(2, 10, 12, 80),
        ],
        ["Shadow"] = [Key(0), Key(1, -4), Key(1.3f, -14, 0, 0, 1.35f), Key(2, -14, 0, 0, 1.35f)],
        ["Bone_Body"] =
        [
            Key(0), Key(.1f, scaleX: .94f, scaleY: 1.08f), Key(.24f, 0, -1, 0, 1.08f, .9f), Key(.4f), Key(1), Key(1.3f),
            Key(1.34f, scaleX: .92f, scaleY: 1.05f), Key(1.6f), Key(2),
        ],
        ["Bone_Head"] =
        [
            Key(0), Key(.1f, -1, 1, 8), Key(.5f, 1, 0, -8), Key(.8f, -1, 0, 10), Key(1, 0, 0, -4), Key(1.3f, 0, 0, -8),
            Key(1.4f, 0, 0, 5), Key(1.6f), Key(2),
        ],
        ["Bone_Hand_R"] =
        [
            Key(0, turn: -64), Key(.1f, 5, 5, -104), Key(.3f, -2, -1, -76), Key(.8f, -4, -1, -100), Key(1.3f, -8, 4, -150),
            Key(1.45f, -13, 2, -172), Key(2, -13, 2, -172),
        ],
        ["Bone_Hand_L"] = [Key(0), Key(.1f, 4, 8), Key(.3f, 1, -1), Key(1, 0, -1), Key(1.25f, 4, 10), Key(1.5f, 3, 0), Key(2, 3, 0)],
        ["Bone_Foot_R"] = [Key(0), Key(1), Key(1.25f, 1, 3, 20), Key(1.5f, 0, 0, 6), Key(2, 0, 0, 6)],
        ["Bone_Foot_L"] = [Key(0), Key(1), Key(1.25f, 4, 4, 30), Key(1.5f, 0, 0, 10), Key(2, 0, 0, 10)],
        ["Bone_Tail"] =
        [
            Key(0), Key(.1f, turn: -30), Key(.4f, turn: 16), Key(1, turn: 20), Key(1.4f, turn: -40), Key(2, turn: -46),
        ],
        ["Bone_Tail_Tip"] = [Key(0), Key(.12f, turn: -30), Key(.4f, turn: 20), Key(1.4f, turn: -30), Key(2, turn: -34)],
        ["Bone_Ear_R"] = [Key(0), Key(.1f, turn: -10), Key(.4f, turn: 22), Key(2, turn: 24)],
        ["Bone_Ear_L"] = [Key(0), Key(.1f, turn: 10), Key(.4f, turn: -22), Key(2, turn: -24)],
        ["Bone_Cape"] = [Key(0, turn: -4), Key(.12f, turn: -20), Key(.4f), Key(1), Key(1.3f, turn: 12), Key(2, turn: 4)],
    }, [.. CreateEyeSwaps(.02f, "hurt_R", "hurt_L"), new(.02f, "Mouth", "Mouth.oh"), new(.3f, "Mouth", "Mouth.hurt"),
        .. CreateEyeSwaps(1.5f, "closed"), new(1.5f, "Mouth", "Mouth.calm")]);
}
