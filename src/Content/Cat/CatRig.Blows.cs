using Lampwarren.Engine.Rigs;

namespace Lampwarren.Content.Cat;

// The four blows of a combo.
public static partial class CatRig
{
    /// <summary>A cut from above; it meets the foe at 0.267.</summary>
    private static RigClip Atk0 => Make("Atk0", .517f, false, new()
    {
        ["Bone_Body"] =
        [
            K(0), K(.13f, -2.5f, -.5f, 11, 1.03f, .96f, Ease.Out), K(.17f, -2.5f, -.5f, 12, 1.03f, .96f),
            K(.267f, 5, -1, -13, 1.03f, .97f, Ease.In), K(.33f, 6, -1.5f, -16), K(.4f, 5, -1, -12), K(.517f),
        ],
        ["Bone_Head"] = [K(0), K(.15f, -.5f, 0, -5), K(.267f, 1, 0, 6), K(.34f, 1, -1, 5), K(.517f)],
        ["Bone_Hand_R"] =
        [
            K(0, turn: -64), K(.13f, -20, 14, 38, ease: Ease.Out), K(.17f, -21, 14, 44),
            K(.267f, 15, 7, -86, ease: Ease.In), K(.327f, 11, -1, -132, ease: Ease.Out), K(.4f, 10, -1, -138),
            K(.517f, turn: -64),
        ],
        ["Bone_Hand_L"] = [K(0), K(.15f, 3, 5), K(.267f, -10, 1), K(.4f, -9, 0), K(.517f)],
        ["Bone_Foot_R"] = [K(0), K(.15f, -3), K(.267f, -4), K(.4f, -4), K(.517f)],
        ["Bone_Foot_L"] = [K(0), K(.15f, 1, 2.5f, 15), K(.24f, 8, 0), K(.42f, 8), K(.517f)],
        ["Bone_Tail"] = [K(0), K(.17f, turn: -16), K(.32f, turn: 20), K(.517f)],
        ["Bone_Tail_Tip"] = [K(0), K(.2f, turn: -20), K(.36f, turn: 26), K(.517f)],
        ["Bone_Ear_R"] = [K(0), K(.17f, turn: -6), K(.29f, turn: 15), K(.517f)],
        ["Bone_Ear_L"] = [K(0), K(.17f, turn: -6), K(.29f, turn: 12), K(.517f)],
        ["Bone_Cape"] = [K(0, turn: -4), K(.17f, turn: 8), K(.31f, turn: -40), K(.517f, turn: -4)],
    }, [.. Behind(.02f, .2f, .255f), new(.2f, "Mouth", "Mouth.open"), new(.42f, "Mouth", "Mouth.calm")]);

    /// <summary>The blade comes back up from below; it meets the foe at 0.3.</summary>
    private static RigClip Atk1 => Make("Atk1", .6f, false, new()
    {
        ["Bone_Body"] =
        [
            K(0, 3, -1, -8), K(.16f, -1, -2.5f, -6, 1.08f, .88f, Ease.Out), K(.2f, -1, -2.5f, -6, 1.08f, .88f),
            K(.3f, 4, 2, 4, .95f, 1.08f, Ease.In), K(.37f, 4, 2.5f, 9, .95f, 1.08f), K(.46f, 3, 0, 7), K(.6f),
        ],
        ["Bone_Head"] = [K(0), K(.18f, 1, -1, -4), K(.3f, 0, 1, -2), K(.4f, 0, .5f, -6), K(.6f)],
        ["Bone_Hand_R"] =
        [
            K(0, 9, 0, -130), K(.16f, -14, -1, -205, ease: Ease.Out), K(.2f, -15, -1, -210),
            K(.3f, 15, 5, -92, ease: Ease.In), K(.36f, 17, 19, -26, ease: Ease.Out), K(.46f, 16, 20, -18),
            K(.6f, turn: -64),
        ],
        ["Bone_Hand_L"] = [K(0), K(.18f, 1, 3), K(.3f, -9, 0), K(.46f, -9, -1), K(.6f)],
        ["Bone_Foot_R"] = [K(0), K(.18f, -3), K(.3f, -2, 1, -12), K(.46f, -2), K(.6f)],
        ["Bone_Foot_L"] = [K(0, 3), K(.18f, 4), K(.46f, 6), K(.6f)],
        ["Bone_Tail"] = [K(0), K(.18f, turn: 16), K(.36f, turn: -16), K(.6f)],
        ["Bone_Tail_Tip"] = [K(0), K(.21f, turn: 22), K(.4f, turn: -24), K(.6f)],
        ["Bone_Ear_R"] = [K(0), K(.18f, turn: 8), K(.34f, turn: -10), K(.6f)],
        ["Bone_Ear_L"] = [K(0), K(.18f, turn: 8), K(.34f, turn: -8), K(.6f)],
        ["Bone_Cape"] = [K(0, turn: -14), K(.18f, turn: -4), K(.34f, turn: -30, sy: .94f), K(.6f, turn: -4)],
    }, new(.24f, "Mouth", "Mouth.open"), new(.48f, "Mouth", "Mouth.calm"));

    /// <summary>
    /// A whole turn on one foot from 0.13 to 0.3, the blade held out: ahead, towards us, behind, away, and ahead again; it
    /// meets the foe at 0.29.
    /// </summary>
    private static RigClip Atk2 => Make("Atk2", .62f, false, new()
    {
        ["Cat"] =
        [
            K(0), K(.194f), K(.1941f, sx: -1, ease: Ease.Step), K(.236f, sx: -1), K(.2361f, ease: Ease.Step), K(.62f),
        ],
        ["Bone_Body"] =
        [
            K(0), K(.1f, -2, -2.5f, 6, 1.08f, .88f, Ease.Out), K(.2f, 0, 4, 0, .96f, 1.07f), K(.29f, 3, 1, -8),
            K(.36f, 4, -1.5f, -12, 1.05f, .94f), K(.46f, 3, -1, -8), K(.62f),
        ],
        ["Bone_Head"] = [K(0), K(.1f, -1, -1, -3), K(.29f, 1, 1, 4), K(.38f, 1, -1, 4), K(.62f)],
        ["Bone_Hand_R"] =
        [
            K(0, turn: -64), K(.1f, -16, 5, 70, ease: Ease.Out), K(.115f, -6, 7, 20, sy: .6f, ease: Ease.Linear),
            K(.13f, 13, 5, -80, ease: Ease.Linear), K(.1725f, 0, 0, -180, sy: .45f, ease: Ease.Linear),
            K(.194f, -8, 1, -238, sy: .8f, ease: Ease.Linear), K(.1941f, 8, 1, -122, sy: .8f, ease: Ease.Step),
            K(.215f, 13, 4, -90, ease: Ease.Linear), K(.236f, 10, 6, -56, sy: .8f, ease: Ease.Linear),
            K(.2361f, -10, 6, -304, sy: .8f, ease: Ease.Step), K(.2575f, 2, 8, -360, sy: .45f, ease: Ease.Linear),
            K(.279f, 12, 6, -424, sy: .8f, ease: Ease.Linear), K(.3f, 16, 5, -452, ease: Ease.Linear),
            K(.35f, 13, 3, -478, ease: Ease.Out), K(.45f, 11, 2, -484), K(.62f, turn: -424),
        ],
        ["Bone_Hand_L"] = [K(0), K(.1f, -4, 1), K(.2f, 2, 5), K(.3f, -12, 2), K(.45f, -11, 1), K(.62f)],
        ["Bone_Foot_R"] = [K(0), K(.1f, 0), K(.2f, 2, 3, -20), K(.29f, -4, 1), K(.36f, -5), K(.5f, -4), K(.62f)],
        ["Bone_Foot_L"] = [K(0), K(.1f, -1), K(.2f, -3, 5, 20), K(.3f, 5, 1), K(.36f, 6), K(.5f, 5), K(.62f)],
        ["Bone_Tail"] = [K(0), K(.1f, turn: -12), K(.25f, turn: 34), K(.38f, turn: 12), K(.62f)],
        ["Bone_Tail_Tip"] = [K(0), K(.1f, turn: -16), K(.26f, turn: 40), K(.42f, turn: 18), K(.62f)],
        ["Bone_Ear_R"] = [K(0), K(.2f, turn: 14), K(.62f)],
        ["Bone_Ear_L"] = [K(0), K(.2f, turn: 10), K(.62f)],
        ["Bone_Cape"] =
        [
            K(0, turn: -4), K(.1f, turn: 4), K(.2f, turn: -34, sx: 1.15f), K(.33f, turn: -44, sx: 1.1f),
            K(.62f, turn: -4),
        ],
    }, [.. Behind(.015f, .1f, .125f), .. Back(.2361f, .279f), new(.2361f, "Item_R_Img", "Item", 1),
        new(.279f, "Item_R_Img", "Item", 30), new(.28f, "Mouth", "Mouth.open"), new(.48f, "Mouth", "Mouth.calm")]);

    /// <summary>The cat shows its back for a moment.</summary>
    private static RigSwap[] Back(float from, float to) =>
    [
        new(from, "Head", "Head.back"), new(from, "Body", "Body.back"), new(from, "Eye_L", null),
        new(from, "Eye_R", null), new(from, "Mouth", null), new(from, "Extra", null), new(from, "Wear_001_F", null),
        new(from, "Wear_001_B", "Wear_B", 18),
        new(to, "Head", "Head.side"), new(to, "Body", "Body.side"), new(to, "Eye_L", "Eye.open"),
        new(to, "Eye_R", "Eye.open"), new(to, "Mouth", "Mouth.calm"), new(to, "Extra", "Extra"),
        new(to, "Wear_001_F", "Wear_F"), new(to, "Wear_001_B", "Wear_B", 0),
    ];

    /// <summary>A leap with the blade over the head; it hits the ground at 0.62.</summary>
    private static RigClip Atk3 => Make("Atk3", 1, false, new()
    {
        ["Cat"] =
        [
            K(0), K(.2f), K(.4f, -2, 17, 6, ease: Ease.Out), K(.5f, 0, 18, 4), K(.62f, 5, 0, 0, ease: Ease.In),
            K(.8f, 5), K(1),
        ],
        ["Shadow"] =
        [
            K(0), K(.2f), K(.45f, -1, 0, 0, .75f, .75f), K(.62f, 5, 0, 0, 1.1f, 1.1f, Ease.In), K(.8f, 5), K(1),
        ],
        ["Bone_Body"] =
        [
            K(0), K(.17f, -1, -3, -4, 1.12f, .82f, Ease.Out), K(.22f, -1, -3, -4, 1.12f, .82f),
            K(.34f, 0, 1, 8, .93f, 1.12f), K(.5f, -1, 1, 16), K(.62f, 2, -3.5f, -20, 1.14f, .82f, Ease.In),
            K(.68f, 2, -2, -17, 1.04f, .95f), K(.8f, 2, -2, -16, 1.05f, .94f), K(1),
        ],
        ["Bone_Head"] =
        [
            K(0), K(.2f, 1, -2, 3), K(.34f, 0, 1, -3), K(.5f, -1, 0, -8), K(.62f, 1, -1, 12), K(.67f, 1, -2.5f, 8),
            K(.8f, 1, -1, 9), K(1),
        ],
        ["Bone_Hand_R"] =
        [
            K(0, turn: -64), K(.18f, -12, -2, -75), K(.36f, -18, 26, 8, ease: Ease.Out), K(.5f, -20, 25, 48),
            K(.62f, 15, 2, -98, ease: Ease.In), K(.67f, 15, 4, -92, ease: Ease.Out), K(.72f, 15, 2, -97),
            K(.82f, 14, 2, -96), K(1, turn: -64),
        ],
        ["Bone_Hand_L"] = [K(0), K(.18f, -2, -2), K(.36f, 2, 12), K(.5f, 2, 14), K(.62f, -1, 1), K(.8f, -2, 0), K(1)],
        ["Bone_Foot_R"] =
        [
            K(0), K(.2f, -1), K(.36f, -3, -2, -35), K(.5f, 0, 3, -30), K(.62f, -5, 0, 0), K(.82f, -5), K(1),
        ],
        ["Bone_Foot_L"] = [K(0), K(.2f, 1), K(.36f, -3, -1, -30), K(.5f, 2, 4, 15), K(.62f, 5, 0, 0), K(.82f, 5), K(1)],
        ["Bone_Tail"] =
        [
            K(0), K(.2f, turn: -14), K(.4f, turn: 26), K(.62f, turn: -24), K(.7f, turn: 14), K(.85f, turn: -4), K(1),
        ],
        ["Bone_Tail_Tip"] = [K(0), K(.2f, turn: -16), K(.42f, turn: 30), K(.64f, turn: -30), K(.75f, turn: 18), K(1)],
        ["Bone_Ear_R"] = [K(0), K(.2f, turn: 8), K(.4f, turn: 14), K(.62f, turn: -18), K(.7f, turn: 10), K(1)],
        ["Bone_Ear_L"] = [K(0), K(.2f, turn: 8), K(.4f, turn: 12), K(.62f, turn: -14), K(.7f, turn: 8), K(1)],
        ["Bone_Cape"] =
        [
            K(0, turn: -4), K(.2f, turn: 4), K(.36f, turn: -14), K(.5f, turn: -22), K(.62f, turn: -70, sy: 1.1f),
            K(.78f, turn: -14), K(1, turn: -4),
        ],
    }, [.. Behind(.2f, .55f, .604f), new(.3f, "Mouth", "Mouth.open"), .. Eyes(.62f, "hurt_R", "hurt_L"), .. Eyes(.76f, "open"),
        new(.78f, "Mouth", "Mouth.calm")]);
}
