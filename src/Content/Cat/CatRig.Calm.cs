/*
 * Builds three looping clips as keyframe tables: a front-facing idle, an idle turned to the right,
 * and a run. Each table maps a bone or part to keys of time, offset, turn and scale, and the swaps
 * after it change pictures or drawing order. In every track with several keys the last key repeats
 * the first one's pose at the clip's full length, so the loop closes without a jump; change both
 * ends together. In the run, the left foot's cycle lags the right's by .25 s, and both slide back
 * 14 pixels in .15 s while on the ground.
 */
using Lampwarren.Engine.Rigs;

namespace Lampwarren.Content.Cat;

// Standing and going.
public static partial class CatRig
{
    /// <summary>
    /// Turns the three-quarter rig to face us by cancelling the sideways offsets of its parts. The
    /// head bone rests at x 1.5 and moves by -1.5 to 0; the eyes rest at -4 and 11 and move by -4
    /// and -3, to -8 and 8. The tail goes to the other side and is mirrored by the scale of -1. A
    /// part that is moved in the rig needs its offset here adjusted as well, or the face goes off
    /// centre.
    /// </summary>
    private static RigClip Idle => WithBlink(Make("Idle", 1.5f, true, new()
    {
        ["Bone_Body"] = [K(0), K(.75f, sx: .985f, sy: 1.05f), K(1.5f)],
        ["Bone_Head"] = [K(0, -1.5f), K(.12f, -1.5f, -.3f), K(.87f, -1.5f, .6f), K(1.5f, -1.5f)],
        ["Bone_Eye_R"] = [K(0, -4)],
        ["Bone_Eye_L"] = [K(0, -3)],
        ["Mouth"] = [K(0, -4)],
        ["Extra"] = [K(0, -3.5f)],
        ["Hat"] = [K(0, -1)],
        ["Bone_Ear_R"] = [K(0, -1), K(.5f, -1, 0, 3), K(1.5f, -1)],
        ["Bone_Ear_L"] = [K(0, -1), K(.5f, -1, 0, -3), K(1.5f, -1)],
        ["Bone_Hand_R"] = [K(0, -16.5f, 1.5f, 24), K(.85f, -16.8f, 2.4f, 27), K(1.5f, -16.5f, 1.5f, 24)],
        ["Bone_Hand_L"] = [K(0, -2.5f, -1.5f), K(.85f, -2.2f, -.6f), K(1.5f, -2.5f, -1.5f)],
        ["Arm_R"] = [K(0, -3)],
        ["Arm_L"] = [K(0, 1)],
        ["Wear_001_F"] = [K(0, -1)],
        ["Bone_Foot_R"] = [K(0, -1)],
        ["Bone_Foot_L"] = [K(0, -.5f, -.4f)],
        ["Bone_Tail"] = [K(0, 14, 0, -4, -1), K(.75f, 14, 0, 5, -1), K(1.5f, 14, 0, -4, -1)],
        ["Bone_Tail_Tip"] = [K(0, turn: -8), K(.25f, turn: -12), K(1, turn: 12), K(1.5f, turn: -8)],
        ["Bone_Cape"] = [K(0), K(.9f, sx: 1.04f), K(1.5f)],
    }, new(0, "Head", "Head.front"), new(0, "Body", "Body.front"), new(0, "Arm_L", "Arm", 14)), 3);

    /// <summary>
    /// Has no picture swaps of its own, as the rig's parts already name the side view of head and
    /// body. The right hand starts and ends at -64 degrees and the cape at -4, the same angles at
    /// which the first blow starts and ends, so change them together.
    /// </summary>
    private static RigClip IdleRight => WithBlink(Make("Idle_Right", 1.5f, true, new()
    {
        ["Bone_Body"] = [K(0), K(.75f, sx: .985f, sy: 1.05f), K(1.5f)],
        ["Bone_Head"] = [K(0), K(.12f, 0, -.3f), K(.87f, 0, .6f, 1), K(1.5f)],
        ["Bone_Ear_R"] = [K(0), K(.5f, turn: 3), K(1.5f)],
        ["Bone_Ear_L"] = [K(0), K(.5f, turn: -3), K(1.5f)],
        ["Bone_Hand_R"] = [K(0, turn: -64), K(.85f, 0, 1, -60), K(1.5f, turn: -64)],
        ["Bone_Hand_L"] = [K(0), K(.85f, .3f, .9f), K(1.5f)],
        ["Bone_Tail"] = [K(0, turn: -4), K(.75f, turn: 5), K(1.5f, turn: -4)],
        ["Bone_Tail_Tip"] = [K(0, turn: -8), K(.25f, turn: -12), K(1, turn: 12), K(1.5f, turn: -8)],
        ["Bone_Cape"] = [K(0, turn: -4), K(.9f, turn: -7), K(1.5f, turn: -4)],
    }), 3);

    /// <summary>
    /// Two steps. Each foot lands ahead, is drawn back under the body, kicks up behind and swings forward.
    /// </summary>
    private static RigClip Run => Make("Run", .5f, true, new()
    {
        ["Bone_Body"] =
        [
            K(0, 1, .5f, -13, 1.05f, .95f), K(.12f, 1, 4.5f, -10, .97f, 1.05f), K(.25f, 1, .5f, -13, 1.05f, .95f),
            K(.37f, 1, 4.5f, -10, .97f, 1.05f), K(.5f, 1, .5f, -13, 1.05f, .95f),
        ],
        ["Bone_Head"] =
        [
            K(0, 1, -.5f, 8), K(.06f, 1, -1.2f, 7), K(.18f, 1, .6f, 10), K(.31f, 1, -1.2f, 7), K(.43f, 1, .6f, 10),
            K(.5f, 1, -.5f, 8),
        ],
        ["Bone_Ear_R"] = [K(0, turn: 18), K(.12f, turn: 6), K(.25f, turn: 18), K(.37f, turn: 6), K(.5f, turn: 18)],
        ["Bone_Ear_L"] = [K(0, turn: 12), K(.12f, turn: 2), K(.25f, turn: 12), K(.37f, turn: 2), K(.5f, turn: 12)],
        ["Bone_Foot_R"] =
        [
            K(0, 13, 2, 24), K(.05f, 10, 0, 4, ease: Ease.Linear), K(.2f, -4, 0, -10, ease: Ease.Linear),
            K(.28f, -8, 4.5f, -62), K(.38f, -1, 6, -40), K(.5f, 13, 2, 24),
        ],
        ["Bone_Foot_L"] =
        [
            K(0, -17, 2.4f, -40), K(.03f, -18, 4.5f, -62), K(.13f, -11, 6, -40), K(.25f, 3, 2, 24),
            K(.3f, 0, 0, 4, ease: Ease.Linear), K(.45f, -14, 0, -10, ease: Ease.Linear), K(.5f, -17, 2.4f, -40),
        ],
        ["Bone_Hand_R"] = [K(0, -12, 1, -72), K(.25f, 4, 1.5f, -84), K(.5f, -12, 1, -72)],
        ["Bone_Hand_L"] = [K(0, 1, 2), K(.25f, -4, 0), K(.5f, 1, 2)],
        ["Bone_Tail"] = [K(0, turn: 2), K(.12f, turn: -14), K(.25f, turn: 2), K(.37f, turn: -14), K(.5f, turn: 2)],
        ["Bone_Tail_Tip"] =
        [
            K(0, turn: 20), K(.06f, turn: 30), K(.18f, turn: 2), K(.31f, turn: 30), K(.43f, turn: 2), K(.5f, turn: 20),
        ],
        ["Bone_Cape"] =
        [
            K(0, 0, 0, -62, .66f, 1.4f), K(.08f, 0, 0, -70, .6f, 1.5f), K(.2f, 0, 0, -52, .72f, 1.35f),
            K(.33f, 0, 0, -70, .6f, 1.5f), K(.45f, 0, 0, -52, .72f, 1.35f), K(.5f, 0, 0, -62, .66f, 1.4f),
        ],
    }, new(0, "Leg_R", "Leg", 13), new(0, "Foot_R", "Foot", 12));
}
