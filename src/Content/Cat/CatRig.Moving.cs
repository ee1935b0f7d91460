/*
 * Defines the looping clips for standing and running, which the static Rig field reads when it is
 * built. They are properties, so each read builds a new clip with its own track dictionary; that
 * matters because CreateClip writes to the dictionary it gets. It also means that Rig doesn't
 * depend on the order in which static fields are set. CreateClip moves the turn and scale of
 * Bone_Hand_R to Item_R, so every table here must have a Bone_Hand_R track, or the lookup throws.
 * RepeatWithBlink then lengthens the two idles, while Run is used as it is.
 */
using Lampwarren.Engine.Rigs;

namespace Lampwarren.Content.Cat;

// The animations for standing and running.
public static partial class CatRig
{
    /// <summary>
    /// One breath lasts 1.5 s, and three of them make a clip of 4.5 s. The eyes close at 1.5 * (3 -
    /// .4) = 3.9 s and open at 4.02 s. Repetitions after the first skip their first key, so a
    /// track's first and last keys must hold the same pose. A track with a single key adds nothing
    /// after time 0 and only shifts its part. Order 14 lifts the left arm from 5 to above the body,
    /// which is at 11.
    /// </summary>
    private static RigClip Idle => RepeatWithBlink(CreateClip("Idle", 1.5f, isLooping: true, new()
    {
        ["Bone_Body"] = [Key(0), Key(.75f, scaleX: .985f, scaleY: 1.05f), Key(1.5f)],
        ["Bone_Head"] = [Key(0, -1.5f), Key(.12f, -1.5f, -.3f), Key(.87f, -1.5f, .6f), Key(1.5f, -1.5f)],
        ["Bone_Eye_R"] = [Key(0, -4)],
        ["Bone_Eye_L"] = [Key(0, -3)],
        ["Mouth"] = [Key(0, -4)],
        ["Extra"] = [Key(0, -3.5f)],
        ["Hat"] = [Key(0, -1)],
        ["Bone_Ear_R"] = [Key(0, -1), Key(.5f, -1, 0, 3), Key(1.5f, -1)],
        ["Bone_Ear_L"] = [Key(0, -1), Key(.5f, -1, 0, -3), Key(1.5f, -1)],
        ["Bone_Hand_R"] = [Key(0, -16.5f, 1.5f, 24), Key(.85f, -16.8f, 2.4f, 27), Key(1.5f, -16.5f, 1.5f, 24)],
        ["Bone_Hand_L"] = [Key(0, -2.5f, -1.5f), Key(.85f, -2.2f, -.6f), Key(1.5f, -2.5f, -1.5f)],
        ["Arm_R"] = [Key(0, -3)],
        ["Arm_L"] = [Key(0, 1)],
        ["Wear_001_F"] = [Key(0, -1)],
        ["Bone_Foot_R"] = [Key(0, -1)],
        ["Bone_Foot_L"] = [Key(0, -.5f, -.4f)],
        ["Bone_Tail"] = [Key(0, 14, 0, -4, -1), Key(.75f, 14, 0, 5, -1), Key(1.5f, 14, 0, -4, -1)],
        ["Bone_Tail_Tip"] = [Key(0, turn: -8), Key(.25f, turn: -12), Key(1, turn: 12), Key(1.5f, turn: -8)],
        ["Bone_Cape"] = [Key(0), Key(.9f, scaleX: 1.04f), Key(1.5f)],
    }, new(0, "Head", "Head.front"), new(0, "Body", "Body.front"), new(0, "Arm_L", "Arm", 14)), 3);

    /// <summary>
    /// The -64 degrees of the right hand end up on the item alone, which leans forward, 64 of the
    /// 90 degrees from upright to level; the paw keeps only the offsets. The blink has the same
    /// times as in Idle, since length and repetitions are equal.
    /// </summary>
    private static RigClip IdleFacingRight => RepeatWithBlink(CreateClip("Idle_Right", 1.5f, isLooping: true, new()
    {
        ["Bone_Body"] = [Key(0), Key(.75f, scaleX: .985f, scaleY: 1.05f), Key(1.5f)],
        ["Bone_Head"] = [Key(0), Key(.12f, 0, -.3f), Key(.87f, 0, .6f, 1), Key(1.5f)],
        ["Bone_Ear_R"] = [Key(0), Key(.5f, turn: 3), Key(1.5f)],
        ["Bone_Ear_L"] = [Key(0), Key(.5f, turn: -3), Key(1.5f)],
        ["Bone_Hand_R"] = [Key(0, turn: -64), Key(.85f, 0, 1, -60), Key(1.5f, turn: -64)],
        ["Bone_Hand_L"] = [Key(0), Key(.85f, .3f, .9f), Key(1.5f)],
        ["Bone_Tail"] = [Key(0, turn: -4), Key(.75f, turn: 5), Key(1.5f, turn: -4)],
        ["Bone_Tail_Tip"] = [Key(0, turn: -8), Key(.25f, turn: -12), Key(1, turn: 12), Key(1.5f, turn: -8)],
        ["Bone_Cape"] = [Key(0, turn: -4), Key(.9f, turn: -7), Key(1.5f, turn: -4)],
    }), 3);

    /// <summary>Two steps. Each foot lands in front, moves back below the body, kicks up behind it and swings forward.</summary>
    private static RigClip Run => CreateClip("Run", .5f, isLooping: true, new()
    {
        ["Bone_Body"] =
        [
            Key(0, 1, .5f, -13, 1.05f, .95f), Key(.12f, 1, 4.5f, -10, .97f, 1.05f), Key(.25f, 1, .5f, -13, 1.05f, .95f),
            Key(.37f, 1, 4.5f, -10, .97f, 1.05f), Key(.5f, 1, .5f, -13, 1.05f, .95f),
        ],
        ["Bone_Head"] =
        [
            Key(0, 1, -.5f, 8), Key(.06f, 1, -1.2f, 7), Key(.18f, 1, .6f, 10), Key(.31f, 1, -1.2f, 7), Key(.43f, 1, .6f, 10),
            Key(.5f, 1, -.5f, 8),
        ],
        ["Bone_Ear_R"] = [Key(0, turn: 18), Key(.12f, turn: 6), Key(.25f, turn: 18), Key(.37f, turn: 6), Key(.5f, turn: 18)],
        ["Bone_Ear_L"] = [Key(0, turn: 12), Key(.12f, turn: 2), Key(.25f, turn: 12), Key(.37f, turn: 2), Key(.5f, turn: 12)],
        ["Bone_Foot_R"] =
        [
            Key(0, 13, 2, 24), Key(.05f, 10, 0, 4, ease: Ease.Linear), Key(.2f, -4, 0, -10, ease: Ease.Linear),
            Key(.28f, -8, 4.5f, -62), Key(.38f, -1, 6, -40), Key(.5f, 13, 2, 24),
        ],
        ["Bone_Foot_L"] =
        [
            Key(0, -17, 2.4f, -40), Key(.03f, -18, 4.5f, -62), Key(.13f, -11, 6, -40), Key(.25f, 3, 2, 24),
            Key(.3f, 0, 0, 4, ease: Ease.Linear), Key(.45f, -14, 0, -10, ease: Ease.Linear), Key(.5f, -17, 2.4f, -40),
        ],
        ["Bone_Hand_R"] = [Key(0, -12, 1, -72), Key(.25f, 4, 1.5f, -84), Key(.5f, -12, 1, -72)],
        ["Bone_Hand_L"] = [Key(0, 1, 2), Key(.25f, -4, 0), Key(.5f, 1, 2)],
        ["Bone_Tail"] = [Key(0, turn: 2), Key(.12f, turn: -14), Key(.25f, turn: 2), Key(.37f, turn: -14), Key(.5f, turn: 2)],
        ["Bone_Tail_Tip"] =
        [
            Key(0, turn: 20), Key(.06f, turn: 30), Key(.18f, turn: 2), Key(.31f, turn: 30), Key(.43f, turn: 2), Key(.5f, turn: 20),
        ],
        ["Bone_Cape"] =
        [
            Key(0, 0, 0, -62, .66f, 1.4f), Key(.08f, 0, 0, -70, .6f, 1.5f), Key(.2f, 0, 0, -52, .72f, 1.35f),
            Key(.33f, 0, 0, -70, .6f, 1.5f), Key(.45f, 0, 0, -52, .72f, 1.35f), Key(.5f, 0, 0, -62, .66f, 1.4f),
        ],
    }, new(0, "Leg_R", "Leg", 13), new(0, "Foot_R", "Foot", 12));
}
