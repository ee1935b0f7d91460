using Lampwarren.Engine.Rigs;

namespace Lampwarren.Content.Cat;

// The animations of the four attacks of a combo. The game finds them by the names "Atk0" to "Atk3".
public static partial class CatRig
{
    /// <summary>A slash from above. It hits after 0.267 seconds.</summary>
    private static RigClip FirstAttack => CreateClip("Atk0", .517f, isLooping: false, new()
    {
        ["Bone_Body"] =
        [
            Key(0), Key(.13f, -2.5f, -.5f, 11, 1.03f, .96f, Ease.Out), Key(.17f, -2.5f, -.5f, 12, 1.03f, .96f),
            Key(.267f, 5, -1, -13, 1.03f, .97f, Ease.In), Key(.33f, 6, -1.5f, -16), Key(.4f, 5, -1, -12), Key(.517f),
        ],
        ["Bone_Head"] = [Key(0), Key(.15f, -.5f, 0, -5), Key(.267f, 1, 0, 6), Key(.34f, 1, -1, 5), Key(.517f)],
        ["Bone_Hand_R"] =
        [
            Key(0, turn: -64), Key(.13f, -20, 14, 38, ease: Ease.Out), Key(.17f, -21, 14, 44),
            Key(.267f, 15, 7, -86, ease: Ease.In), Key(.327f, 11, -1, -132, ease: Ease.Out), Key(.4f, 10, -1, -138),
            Key(.517f, turn: -64),
        ],
        ["Bone_Hand_L"] = [Key(0), Key(.15f, 3, 5), Key(.267f, -10, 1), Key(.4f, -9, 0), Key(.517f)],
        ["Bone_Foot_R"] = [Key(0), Key(.15f, -3), Key(.267f, -4), Key(.4f, -4), Key(.517f)],
        ["Bone_Foot_L"] = [Key(0), Key(.15f, 1, 2.5f, 15), Key(.24f, 8, 0), Key(.42f, 8), Key(.517f)],
        ["Bone_Tail"] = [Key(0), Key(.17f, turn: -16), Key(.32f, turn: 20), Key(.517f)],
        ["Bone_Tail_Tip"] = [Key(0), Key(.2f, turn: -20), Key(.36f, turn: 26), Key(.517f)],
        ["Bone_Ear_R"] = [Key(0), Key(.17f, turn: -6), Key(.29f, turn: 15), Key(.517f)],
        ["Bone_Ear_L"] = [Key(0), Key(.17f, turn: -6), Key(.29f, turn: 12), Key(.517f)],
        ["Bone_Cape"] = [Key(0, turn: -4), Key(.17f, turn: 8), Key(.31f, turn: -40), Key(.517f, turn: -4)],
    }, [.. CreateBehindHeadSwaps(.02f, .2f, .255f), new(.2f, "Mouth", "Mouth.open"), new(.42f, "Mouth", "Mouth.calm")]);

    /// <summary>A slash from below. It hits after 0.3 seconds.</summary>
    private static RigClip SecondAttack => CreateClip("Atk1", .6f, isLooping: false, new()
    {
        ["Bone_Body"] =
        [
            Key(0, 3, -1, -8), Key(.16f, -1, -2.5f, -6, 1.08f, .88f, Ease.Out), Key(.2f, -1, -2.5f, -6, 1.08f, .88f),
            Key(.3f, 4, 2, 4, .95f, 1.08f, Ease.In), Key(.37f, 4, 2.5f, 9, .95f, 1.08f), Key(.46f, 3, 0, 7), Key(.6f),
        ],
        ["Bone_Head"] = [Key(0), Key(.18f, 1, -1, -4), Key(.3f, 0, 1, -2), Key(.4f, 0, .5f, -6), Key(.6f)],
        ["Bone_Hand_R"] =
        [
            Key(0, 9, 0, -130), Key(.16f, -14, -1, -205, ease: Ease.Out), Key(.2f, -15, -1, -210),
            Key(.3f, 15, 5, -92, ease: Ease.In), Key(.36f, 17, 19, -26, ease: Ease.Out), Key(.46f, 16, 20, -18),
            Key(.6f, turn: -64),
        ],
        ["Bone_Hand_L"] = [Key(0), Key(.18f, 1, 3), Key(.3f, -9, 0), Key(.46f, -9, -1), Key(.6f)],
        ["Bone_Foot_R"] = [Key(0), Key(.18f, -3), Key(.3f, -2, 1, -12), Key(.46f, -2), Key(.6f)],
        ["Bone_Foot_L"] = [Key(0, 3), Key(.18f, 4), Key(.46f, 6), Key(.6f)],
        ["Bone_Tail"] = [Key(0), Key(.18f, turn: 16), Key(.36f, turn: -16), Key(.6f)],
        ["Bone_Tail_Tip"] = [Key(0), Key(.21f, turn: 22), Key(.4f, turn: -24), Key(.6f)],
        ["Bone_Ear_R"] = [Key(0), Key(.18f, turn: 8), Key(.34f, turn: -10), Key(.6f)],
        ["Bone_Ear_L"] = [Key(0), Key(.18f, turn: 8), Key(.34f, turn: -8), Key(.6f)],
        ["Bone_Cape"] = [Key(0, turn: -14), Key(.18f, turn: -4), Key(.34f, turn: -30, scaleY: .94f), Key(.6f, turn: -4)],
    }, new(.24f, "Mouth", "Mouth.open"), new(.48f, "Mouth", "Mouth.calm"));

    /// <summary>
    /// A full spin on one foot from 0.13 to 0.3 seconds with the sword held out. It hits after 0.29 seconds. During the spin, the sword
    /// points forward, towards the viewer, backward, away from the viewer, and forward again.
    /// </summary>
    private static RigClip ThirdAttack => CreateClip("Atk2", .62f, isLooping: false, new()
    {
        ["Cat"] =
        [
            Key(0), Key(.194f), Key(.1941f, scaleX: -1, ease: Ease.Step), Key(.236f, scaleX: -1), Key(.2361f, ease: Ease.Step), Key(.62f),
        ],
        ["Bone_Body"] =
        [
            Key(0), Key(.1f, -2, -2.5f, 6, 1.08f, .88f, Ease.Out), Key(.2f, 0, 4, 0, .96f, 1.07f), Key(.29f, 3, 1, -8),
            Key(.36f, 4, -1.5f, -12, 1.05f, .94f), Key(.46f, 3, -1, -8), Key(.62f),
        ],
        ["Bone_Head"] = [Key(0), Key(.1f, -1, -1, -3), Key(.29f, 1, 1, 4), Key(.38f, 1, -1, 4), Key(.62f)],
        ["Bone_Hand_R"] =
        [
            Key(0, turn: -64), Key(.1f, -16, 5, 70, ease: Ease.Out), Key(.115f, -6, 7, 20, scaleY: .6f, ease: Ease.Linear),
            Key(.13f, 13, 5, -80, ease: Ease.Linear), Key(.1725f, 0, 0, -180, scaleY: .45f, ease: Ease.Linear),
            Key(.194f, -8, 1, -238, scaleY: .8f, ease: Ease.Linear), Key(.1941f, 8, 1, -122, scaleY: .8f, ease: Ease.Step),
            Key(.215f, 13, 4, -90, ease: Ease.Linear), Key(.236f, 10, 6, -56, scaleY: .8f, ease: Ease.Linear),
            Key(.2361f, -10, 6, -304, scaleY: .8f, ease: Ease.Step), Key(.2575f, 2, 8, -360, scaleY: .45f, ease: Ease.Linear),
            Key(.279f, 12, 6, -424, scaleY: .8f, ease: Ease.Linear), Key(.3f, 16, 5, -452, ease: Ease.Linear),
            Key(.35f, 13, 3, -478, ease: Ease.Out), Key(.45f, 11, 2, -484), Key(.62f, turn: -424),
        ],
        ["Bone_Hand_L"] = [Key(0), Key(.1f, -4, 1), Key(.2f, 2, 5), Key(.3f, -12, 2), Key(.45f, -11, 1), Key(.62f)],
        ["Bone_Foot_R"] = [Key(0), Key(.1f, 0), Key(.2f, 2, 3, -20), Key(.29f, -4, 1), Key(.36f, -5), Key(.5f, -4), Key(.62f)],
        ["Bone_Foot_L"] = [Key(0), Key(.1f, -1), Key(.2f, -3, 5, 20), Key(.3f, 5, 1), Key(.36f, 6), Key(.5f, 5), Key(.62f)],
        ["Bone_Tail"] = [Key(0), Key(.1f, turn: -12), Key(.25f, turn: 34), Key(.38f, turn: 12), Key(.62f)],
        ["Bone_Tail_Tip"] = [Key(0), Key(.1f, turn: -16), Key(.26f, turn: 40), Key(.42f, turn: 18), Key(.62f)],
        ["Bone_Ear_R"] = [Key(0), Key(.2f, turn: 14), Key(.62f)],
        ["Bone_Ear_L"] = [Key(0), Key(.2f, turn: 10), Key(.62f)],
        ["Bone_Cape"] =
        [
            Key(0, turn: -4), Key(.1f, turn: 4), Key(.2f, turn: -34, scaleX: 1.15f), Key(.33f, turn: -44, scaleX: 1.1f),
            Key(.62f, turn: -4),
        ],
    }, [.. CreateBehindHeadSwaps(.015f, .1f, .125f), .. CreateBackViewSwaps(.2361f, .279f), new(.2361f, "Item_R_Img", "Item", 1),
        new(.279f, "Item_R_Img", "Item", 30), new(.28f, "Mouth", "Mouth.open"), new(.48f, "Mouth", "Mouth.calm")]);

    /// <summary>Creates the swaps that show the cat from behind between two moments of an animation.</summary>
    private static RigSwap[] CreateBackViewSwaps(float from, float to) =>
    [
        new(from, "Head", "Head.back"), new(from, "Body", "Body.back"), new(from, "Eye_L", null),
        new(from, "Eye_R", null), new(from, "Mouth", null), new(from, "Extra", null), new(from, "Wear_001_F", null),
        new(from, "Wear_001_B", "Wear_B", 18),
        new(to, "Head", "Head.side"), new(to, "Body", "Body.side"), new(to, "Eye_L", "Eye.open"),
        new(to, "Eye_R", "Eye.open"), new(to, "Mouth", "Mouth.calm"), new(to, "Extra", "Extra"),
        new(to, "Wear_001_F", "Wear_F"), new(to, "Wear_001_B", "Wear_B", 0),
    ];

    /// <summary>A leap with the sword raised over the head. It hits the ground after 0.62 seconds.</summary>
    private static RigClip FourthAttack => CreateClip("Atk3", 1, isLooping: false, new()
    {
        ["Cat"] =
        [
            Key(0), Key(.2f), Key(.4f, -2, 17, 6, ease: Ease.Out), Key(.5f, 0, 18, 4), Key(.62f, 5, 0, 0, ease: Ease.In),
            Key(.8f, 5), Key(1),
        ],
        ["Shadow"] =
        [
            Key(0), Key(.2f), Key(.45f, -1, 0, 0, .75f, .75f), Key(.62f, 5, 0, 0, 1.1f, 1.1f, Ease.In), Key(.8f, 5), Key(1),
        ],
        ["Bone_Body"] =
        [
            Key(0), Key(.17f, -1, -3, -4, 1.12f, .82f, Ease.Out), Key(.22f, -1, -3, -4, 1.12f, .82f),
            Key(.34f, 0, 1, 8, .93f, 1.12f), Key(.5f, -1, 1, 16), Key(.62f, 2, -3.5f, -20, 1.14f, .82f, Ease.In),
            Key(.68f, 2, -2, -17, 1.04f, .95f), Key(.8f, 2, -2, -16, 1.05f, .94f), Key(1),
        ],
        ["Bone_Head"] =
        [
            Key(0), Key(.2f, 1, -2, 3), Key(.34f, 0, 1, -3), Key(.5f, -1, 0, -8), Key(.62f, 1, -1, 12), Key(.67f, 1, -2.5f, 8),
            Key(.8f, 1, -1, 9), Key(1),
        ],
        ["Bone_Hand_R"] =
        [
            Key(0, turn: -64), Key(.18f, -12, -2, -75), Key(.36f, -18, 26, 8, ease: Ease.Out), Key(.5f, -20, 25, 48),
            Key(.62f, 15, 2, -98, ease: Ease.In), Key(.67f, 15, 4, -92, ease: Ease.Out), Key(.72f, 15, 2, -97),
            Key(.82f, 14, 2, -96), Key(1, turn: -64),
        ],
        ["Bone_Hand_L"] = [Key(0), Key(.18f, -2, -2), Key(.36f, 2, 12), Key(.5f, 2, 14), Key(.62f, -1, 1), Key(.8f, -2, 0), Key(1)],
        ["Bone_Foot_R"] =
        [
            Key(0), Key(.2f, -1), Key(.36f, -3, -2, -35), Key(.5f, 0, 3, -30), Key(.62f, -5, 0, 0), Key(.82f, -5), Key(1),
        ],
        ["Bone_Foot_L"] = [Key(0), Key(.2f, 1), Key(.36f, -3, -1, -30), Key(.5f, 2, 4, 15), Key(.62f, 5, 0, 0), Key(.82f, 5), Key(1)],
        ["Bone_Tail"] =
        [
            Key(0), Key(.2f, turn: -14), Key(.4f, turn: 26), Key(.62f, turn: -24), Key(.7f, turn: 14), Key(.85f, turn: -4), Key(1),
        ],
        ["Bone_Tail_Tip"] = [Key(0), Key(.2f, turn: -16), Key(.42f, turn: 30), Key(.64f, turn: -30), Key(.75f, turn: 18), Key(1)],
        ["Bone_Ear_R"] = [Key(0), Key(.2f, turn: 8), Key(.4f, turn: 14), Key(.62f, turn: -18), Key(.7f, turn: 10), Key(1)],
        ["Bone_Ear_L"] = [Key(0), Key(.2f, turn: 8), Key(.4f, turn: 12), Key(.62f, turn: -14), Key(.7f, turn: 8), Key(1)],
        ["Bone_Cape"] =
        [
            Key(0, turn: -4), Key(.2f, turn: 4), Key(.36f, turn: -14), Key(.5f, turn: -22), Key(.62f, turn: -70, scaleY: 1.1f),
            Key(.78f, turn: -14), Key(1, turn: -4),
        ],
    }, [.. CreateBehindHeadSwaps(.2f, .55f, .604f), new(.3f, "Mouth", "Mouth.open"), .. CreateEyeSwaps(.62f, "hurt_R", "hurt_L"),
        .. CreateEyeSwaps(.76f, "open"),
        new(.78f, "Mouth", "Mouth.calm")]);
}
