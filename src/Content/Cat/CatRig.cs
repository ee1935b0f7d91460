using Lampwarren.Engine.Rigs;

namespace Lampwarren.Content.Cat;

/// <summary>
/// The cat's parts and motions, in dots from the feet. It stands turned three quarters to the right and is mirrored for
/// the left. The turns of the right hand are those of what it holds: 0 points up, −90 forward.
/// </summary>
public static partial class CatRig
{
    /// <summary>World units to a dot: a dot is two design pixels.</summary>
    private const float Dot = 2 / 86.4f;

    /// <summary>Played by the hero and by everybody in the camp.</summary>
    public static readonly Rig Rig = new("cat", Dot, 1, Parts,
        [Idle, IdleRight, Run, Mine, Atk0, Atk1, Atk2, Atk3, Dash, Die, new("None", 1, true, [])],
        arm: ["Bone_Hand_R", "Item_R", "Item_R_Img", "Hand_R"]);

    private static RigPart[] Parts =>
    [
        new("Shadow", 0, 0, Show: "Shadow", Order: -20),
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
        new("Rig/Cat/Bone_Body/Bone_Hand_R/Item_R/Item_R_Img", Show: "Item", Order: 30),
        new("Rig/Cat/Bone_Body/Item_L", 18, 7),
        new("Rig/Cat/Bone_Body/Item_L/Item_L_Img", Show: "Item_L", Order: 18),
        new("Rig/Cat/Bone_Body/Bone_Cape", 0, 12),
        new("Rig/Cat/Bone_Foot_L", 6.5f, 3),
        new("Rig/Cat/Bone_Foot_R", -4.5f, 2.4f),
        new("Rig/Cat/Cat"),
        new("Rig/Cat/Cat/Wear_001_B", On: "Bone_Cape", Show: "Wear_B", Order: 0),
        new("Rig/Cat/Cat/Tail", On: "Bone_Tail", Show: "Tail", Order: 2),
        new("Rig/Cat/Cat/Tail_Tip", On: "Bone_Tail_Tip", Show: "Tail_Tip", Order: 3),
        new("Rig/Cat/Cat/Leg_L", 4, 2, On: "Bone_Body", Show: "Leg", Order: 7, Reach: "Bone_Foot_L"),
        new("Rig/Cat/Cat/Foot_L", On: "Bone_Foot_L", Show: "Foot", Order: 6),
        new("Rig/Cat/Cat/Leg_R", -4, 2, On: "Bone_Body", Show: "Leg", Order: 9, Reach: "Bone_Foot_R"),
        new("Rig/Cat/Cat/Foot_R", On: "Bone_Foot_R", Show: "Foot", Order: 8),
        new("Rig/Cat/Cat/Arm_L", 6, 9, On: "Bone_Body", Show: "Arm", Order: 5, Reach: "Hand_L"),
        new("Rig/Cat/Cat/Body", On: "Bone_Body", Show: "Body.side", Order: 11),
        new("Rig/Cat/Cat/Hand_L", -2.5f, -1, On: "Bone_Hand_L", Show: "Hand", Order: 17),
        new("Rig/Cat/Cat/Arm_R", -4, 9, On: "Bone_Body", Show: "Arm", Order: 14, Reach: "Bone_Hand_R"),
        new("Rig/Cat/Cat/Wear_001_F", 1, 12, On: "Bone_Body", Show: "Wear_F", Order: 15),
        new("Rig/Cat/Cat/Head", On: "Bone_Head", Show: "Head.side", Order: 20),
        new("Rig/Cat/Cat/Head/Mouth", 4, 8.5f, Show: "Mouth.calm", Order: 22),
        new("Rig/Cat/Cat/Head/Extra", 3.5f, 0, Show: "Extra", Order: 24),
        new("Rig/Cat/Cat/Head/Hat", 1, 0, Show: "Hat", Order: 25),
        new("Rig/Cat/Cat/Ear_L", On: "Bone_Ear_L", Show: "Ear_L", Order: 21),
        new("Rig/Cat/Cat/Ear_R", On: "Bone_Ear_R", Show: "Ear_R", Order: 21),
        new("Rig/Cat/Cat/Eye_L", On: "Bone_Eye_L", Show: "Eye.open", Order: 23),
        new("Rig/Cat/Cat/Eye_R", On: "Bone_Eye_R", Show: "Eye.open", Order: 23),
        new("Rig/Cat/Cat/Hand_R", On: "Bone_Hand_R", Show: "Hand", Order: 31),
        new("Rig/Fx_Attack"),
        new("Rig/Fx_Attack/Fx_Attack_Img", 18, 14, Show: "Fx_Attack", Order: 40, Hidden: true),
        new("Rig/Fx_Run"),
        new("Rig/Fx_Run/Sweat (1)", -20, 40, Show: "Sweat", Order: 41, Hidden: true),
        new("Rig/Fx_Run/Sweat (3)", 21, 42, Show: "Sweat", Order: 41, Hidden: true),
        new("Rig/Fx_Run/Sweat (4)", 14, 50, Show: "Sweat", Order: 41, Hidden: true),
    ];

    private static RigKey K(float t, float x = 0, float y = 0, float turn = 0, float sx = 1, float sy = 1,
        Ease ease = Ease.Soft) => new(t, x, y, turn, sx, sy, 1, ease);

    /// <summary>The turn written for the right hand goes to what it holds: the paw itself stays upright.</summary>
    private static RigClip Make(string name, float length, bool loop, Dictionary<string, RigKey[]> tracks, params RigSwap[] swaps)
    {
        var hand = tracks["Bone_Hand_R"];
        tracks["Item_R"] = [.. hand.Select(k => k with { X = 0, Y = 0 })];
        tracks["Bone_Hand_R"] = [.. hand.Select(k => k with { Turn = 0, Sx = 1, Sy = 1 })];
        return new RigClip(name, length, loop, tracks, swaps);
    }

    /// <summary>The same loop several times over, with a blink in its last round.</summary>
    private static RigClip WithBlink(RigClip clip, int rounds)
    {
        var tracks = clip.Tracks.ToDictionary(t => t.Key, t => Enumerable.Range(0, rounds)
            .SelectMany(i => t.Value.Skip(i == 0 ? 0 : 1).Select(k => k with { T = k.T + i * clip.Length })).ToArray());
        var shut = clip.Length * (rounds - .4f);
        return new RigClip(clip.Name, clip.Length * rounds, true, tracks,
            [.. clip.Swaps, .. Eyes(shut, "closed"), .. Eyes(shut + .12f, "open")]);
    }

    /// <summary>A blade that is raised beside the head goes behind it, and in the blow the paw does too.</summary>
    private static RigSwap[] Behind(float raised, float blow, float front) =>
    [
        new(raised, "Item_R_Img", "Item", 18), new(blow, "Hand_R", "Hand", 19),
        new(front, "Item_R_Img", "Item", 30), new(front, "Hand_R", "Hand", 31),
    ];

    private static RigSwap[] Eyes(float t, string right, string left) =>
        [new(t, "Eye_R", "Eye." + right), new(t, "Eye_L", "Eye." + left)];

    private static RigSwap[] Eyes(float t, string both) => Eyes(t, both, both);
}
