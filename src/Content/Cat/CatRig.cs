using Lampwarren.Content.Painting;
using Lampwarren.Engine.Rigs;

namespace Lampwarren.Content.Cat;

// The rig's parts, and the functions that the animations use.
//
// Coordinates are in pixels of the art, with the origin between the feet and y pointing up. The cat is turned three quarters to the right;
// the game mirrors it when it faces left. Times are in seconds, angles in degrees. At 0 degrees, the right hand holds
// its item upright, at -90 the item points forward.
/// <summary>The rig of a cat and its animations.</summary>
public static partial class CatRig
{
    private const float UnitsPerPixel = 1 / AtlasSprite.NormalPixelsPerUnit;

    /// <summary>The rig of the hero and of all cats in the camp.</summary>
    public static readonly Rig Rig = new("cat", UnitsPerPixel, 1, Parts,
        [Idle, IdleFacingRight, Run, Mining, FirstAttack, SecondAttack, ThirdAttack, FourthAttack, Dash, Die, new("None", 1, isLooping: true, [])],
        armParts: ["Bone_Hand_R", "Item_R", "Item_R_Img", "Hand_R"]);

    private static RigPart[] Parts =>
    [
        new("Shadow", 0, 0, SpriteName: "Shadow", Order: -20),
        new("Rig"),
        new("Rig/Cat"),
        new("Rig/Cat/Bone_Body", 0, 6.5f),
        new("Rig/Cat/Bone_Body/Bone_Head", 1.5f, 11.5f),
        new("Rig/Cat/Bone_Body/Bone_Head/Bone_Eye_L", 11, 14),
        new("Rig/Cat/Bone_Body/Bone_Head/Bone_Eye_R", -4, 14),
        new("Rig/Cat/Bone_Body/Bone_Head/Bone_Ear_L", 11.5f, 22.5f),
        new("Rig/Cat/Bone_Body/Bone_Head/Bone_Ear_R", -9.5f, 22.5f),
        new("Rig/Cat/Bone_Body/Bone_Tail", -7, 2.5f),
        new("Rig/Cat/Bone_Body/Bone_Tail/Bone_Tail_Tip", -11, .5f),
        new("Rig/Cat/Bone_Body/Bone_Hand_L", 16.5f, 6.5f),
        new("Rig/Cat/Bone_Body/Bone_Hand_R", 5, 2.5f),
        new("Rig/Cat/Bone_Body/Bone_Hand_R/Item_R"),
        new("Rig/Cat/Bone_Body/Bone_Hand_R/Item_R/Item_R_Img", SpriteName: "Item", Order: 30),
        new("Rig/Cat/Bone_Body/Item_L", 18, 7),
        new("Rig/Cat/Bone_Body/Item_L/Item_L_Img", SpriteName: "Item_L", Order: 18),
        new("Rig/Cat/Bone_Body/Bone_Cape", 0, 12),
        new("Rig/Cat/Bone_Foot_L", 6.5f, 3),
        new("Rig/Cat/Bone_Foot_R", -4.5f, 2.4f),
        new("Rig/Cat/Cat"),
        new("Rig/Cat/Cat/Wear_001_B", MovesWith: "Bone_Cape", SpriteName: "Wear_B", Order: 0),
        new("Rig/Cat/Cat/Tail", MovesWith: "Bone_Tail", SpriteName: "Tail", Order: 2),
        new("Rig/Cat/Cat/Tail_Tip", MovesWith: "Bone_Tail_Tip", SpriteName: "Tail_Tip", Order: 3),
        new("Rig/Cat/Cat/Leg_L", 4, 2, MovesWith: "Bone_Body", SpriteName: "Leg", Order: 7, LimbTarget: "Bone_Foot_L"),
        new("Rig/Cat/Cat/Foot_L", MovesWith: "Bone_Foot_L", SpriteName: "Foot", Order: 6),
        new("Rig/Cat/Cat/Leg_R", -4, 2, MovesWith: "Bone_Body", SpriteName: "Leg", Order: 9, LimbTarget: "Bone_Foot_R"),
        new("Rig/Cat/Cat/Foot_R", MovesWith: "Bone_Foot_R", SpriteName: "Foot", Order: 8),
        new("Rig/Cat/Cat/Arm_L", 6, 9, MovesWith: "Bone_Body", SpriteName: "Arm", Order: 5, LimbTarget: "Hand_L"),
        new("Rig/Cat/Cat/Body", MovesWith: "Bone_Body", SpriteName: "Body.side", Order: 11),
        new("Rig/Cat/Cat/Hand_L", -2.5f, -1, MovesWith: "Bone_Hand_L", SpriteName: "Hand", Order: 17),
        new("Rig/Cat/Cat/Arm_R", -4, 9, MovesWith: "Bone_Body", SpriteName: "Arm", Order: 14, LimbTarget: "Bone_Hand_R"),
        new("Rig/Cat/Cat/Wear_001_F", 1, 12, MovesWith: "Bone_Body", SpriteName: "Wear_F", Order: 15),
        new("Rig/Cat/Cat/Head", MovesWith: "Bone_Head", SpriteName: "Head.side", Order: 20),
        new("Rig/Cat/Cat/Head/Mouth", 4, 8.5f, SpriteName: "Mouth.calm", Order: 22),
        new("Rig/Cat/Cat/Head/Extra", 3.5f, 0, SpriteName: "Extra", Order: 24),
        new("Rig/Cat/Cat/Head/Hat", 1, 0, SpriteName: "Hat", Order: 25),
        new("Rig/Cat/Cat/Ear_L", MovesWith: "Bone_Ear_L", SpriteName: "Ear_L", Order: 21),
        new("Rig/Cat/Cat/Ear_R", MovesWith: "Bone_Ear_R", SpriteName: "Ear_R", Order: 21),
        new("Rig/Cat/Cat/Eye_L", MovesWith: "Bone_Eye_L", SpriteName: "Eye.open", Order: 23),
        new("Rig/Cat/Cat/Eye_R", MovesWith: "Bone_Eye_R", SpriteName: "Eye.open", Order: 23),
        new("Rig/Cat/Cat/Hand_R", MovesWith: "Bone_Hand_R", SpriteName: "Hand", Order: 31),
        new("Rig/Fx_Attack"),
        new("Rig/Fx_Attack/Fx_Attack_Img", 18, 14, SpriteName: "Fx_Attack", Order: 40, StartsHidden: true),
        new("Rig/Fx_Run"),
        new("Rig/Fx_Run/Sweat (1)", -20, 40, SpriteName: "Sweat", Order: 41, StartsHidden: true),
        new("Rig/Fx_Run/Sweat (3)", 21, 42, SpriteName: "Sweat", Order: 41, StartsHidden: true),
        new("Rig/Fx_Run/Sweat (4)", 14, 50, SpriteName: "Sweat", Order: 41, StartsHidden: true),
    ];

    private static RigKey Key(float time, float x = 0, float y = 0, float turn = 0, float scaleX = 1, float scaleY = 1,
        Ease ease = Ease.Smooth) => new(time, x, y, turn, scaleX, scaleY, 1, ease);

    /// <summary>Creates an animation. The rotation and scale of the right hand apply only to the item that it holds. The paw stays upright.</summary>
    private static RigClip CreateClip(string name, float length, bool isLooping, Dictionary<string, RigKey[]> tracks, params RigSwap[] swaps)
    {
        var hand = tracks["Bone_Hand_R"];
        tracks["Item_R"] = [.. hand.Select(k => k with { X = 0, Y = 0 })];
        tracks["Bone_Hand_R"] = [.. hand.Select(k => k with { Rotation = 0, ScaleX = 1, ScaleY = 1 })];
        return new RigClip(name, length, isLooping, tracks, swaps);
    }

    /// <summary>Returns a loop that plays the clip several times. The cat blinks during the last repetition.</summary>
    private static RigClip RepeatWithBlink(RigClip clip, int repetitions)
    {
        var tracks = clip.Tracks.ToDictionary(t => t.Key, t => Enumerable.Range(0, repetitions)
            .SelectMany(i => t.Value.Skip(i == 0 ? 0 : 1).Select(k => k with { Time = k.Time + i * clip.DurationSeconds })).ToArray());
        var blinkTime = clip.DurationSeconds * (repetitions - .4f);
        return new RigClip(clip.Name, clip.DurationSeconds * repetitions, isLooping: true, tracks,
            [.. clip.SpriteSwaps, .. CreateEyeSwaps(blinkTime, "closed"), .. CreateEyeSwaps(blinkTime + .12f, "open")]);
    }

    /// <summary>Creates the swaps for a swing over the head: the item goes behind the head, then the paw too, and then both in front again.</summary>
    private static RigSwap[] CreateBehindHeadSwaps(float itemBehindTime, float handBehindTime, float bothInFrontTime) =>
    [
        new(itemBehindTime, "Item_R_Img", "Item", 18), new(handBehindTime, "Hand_R", "Hand", 19),
        new(bothInFrontTime, "Item_R_Img", "Item", 30), new(bothInFrontTime, "Hand_R", "Hand", 31),
    ];

    private static RigSwap[] CreateEyeSwaps(float time, string right, string left) =>
        [new(time, "Eye_R", "Eye." + right), new(time, "Eye_L", "Eye." + left)];

    private static RigSwap[] CreateEyeSwaps(float time, string both) => CreateEyeSwaps(time, both, both);
}
