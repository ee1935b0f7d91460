/*
 * Describes movement as data: named walks and attacks, each an array of poses that hold offsets
 * from the painted pet. The Pet constructor looks up one array of each kind by the names in its
 * art, and a name without an entry here throws there. GetPose then picks a pose by frame index,
 * and Compose turns it into pixels. Pets with the same animation name share these arrays, which
 * works because a Pose can't change after it is made: GetPose copies it to fill in the wings of
 * flying pets. Finished sprites are kept by animation and index.
 */
namespace Lampwarren.Game.Art.Pets;

// The poses of walks and attacks. Y points down.
public static partial class PixelPets
{
    /// <summary>
    /// Each walk needs exactly four poses, because FrameFor takes the number of elapsed frames
    /// &amp; 3 as the index: frame 5 shows pose 1. With fewer poses the index would run past the
    /// end, and a fifth would not be shown. Where WingOffsetY is left out, GetPose gives flying
    /// pets −1 at even indices and 1 at odd ones, so pose 1 of "fly" lowers the wings.
    /// </summary>
    private static readonly Dictionary<string, Pose[]> Walks = new()
    {
        ["step"] =
        [
            new() { },
            new() { RowsRemovedBySquash = -1, WingOffsetY = -1, FootOffsets = (-1, 0), PropY = -1 },
            new() { },
            new() { RowsRemovedBySquash = -1, WingOffsetY = -1, FootOffsets = (0, -1), PropY = -1 },
        ],
        ["hop"] =
        [
            new() { RowsRemovedBySquash = 1 },
            new() { OffsetY = -2, RowsRemovedBySquash = -1 },
            new() { OffsetY = -3 },
            new() { OffsetY = -1, RowsRemovedBySquash = -1 },
        ],
        ["fly"] =
        [
            new() { WingOffsetY = -1 },
            new() { OffsetY = -1 },
            new() { OffsetY = -2, WingOffsetY = 1 },
            new() { OffsetY = -1 },
        ],
        ["waddle"] =
        [
            new() { Lean = -1 },
            new() { RowsRemovedBySquash = -1 },
            new() { Lean = 1 },
            new() { RowsRemovedBySquash = -1 },
        ],
    };

    /// <summary>
    /// FrameFor adds up the durations until the sum exceeds the time since the attack began. In
    /// "slam" the first sums are 110, 290 and 370, so 300 ms shows pose 2, the start of the jump.
    /// The total, here 920 ms, is when the pet returns to walking or breathing. Keep to ten poses
    /// at most, because Make reads a single digit from the frame's key.
    /// </summary>
    private static readonly Dictionary<string, Pose[]> Attacks = new()
    {
        ["slam"] =
        [
            new() { DurationMs = 110, RowsRemovedBySquash = 1 },
            new() { DurationMs = 180, RowsRemovedBySquash = 2 },
            new() { DurationMs = 80, OffsetY = -4, RowsRemovedBySquash = -1 },
            new() { DurationMs = 130, OffsetY = -6, RowsRemovedBySquash = -1 },
            new() { DurationMs = 60, OffsetY = -3 },
            new() { DurationMs = 80, RowsRemovedBySquash = 2, Effect = "shock", EffectFrameIndex = 0 },
            new() { DurationMs = 90, RowsRemovedBySquash = 1, Effect = "shock", EffectFrameIndex = 1 },
            new() { DurationMs = 100, Effect = "shock", EffectFrameIndex = 2 },
            new() { DurationMs = 90, Effect = "shock", EffectFrameIndex = 3 },
        ],
        ["dash"] =
        [
            new() { DurationMs = 130, OffsetX = -1, Lean = -1, PropY = -1 },
            new() { DurationMs = 190, OffsetX = -2, RowsRemovedBySquash = 1, Lean = -1, PropY = -1 },
            new() { DurationMs = 60, OffsetX = 2, RowsRemovedBySquash = -1, Lean = 1 },
            new() { DurationMs = 80, OffsetX = 5, Lean = 1, Effect = "star", EffectFrameIndex = 2 },
            new() { DurationMs = 110, OffsetX = 5, Lean = 1, Effect = "star", EffectFrameIndex = 3 },
            new() { DurationMs = 90, OffsetX = 3, Effect = "star", EffectFrameIndex = 1 },
            new() { DurationMs = 100, OffsetX = 1 },
        ],
        ["sting"] =
        [
            new() { DurationMs = 110, OffsetX = -1, OffsetY = -1 },
            new() { DurationMs = 180, OffsetX = -2, OffsetY = -2, Lean = -1 },
            new() { DurationMs = 60, OffsetX = 2, OffsetY = 1, Lean = 1 },
            new() { DurationMs = 80, OffsetX = 4, OffsetY = 2, Lean = 1, Effect = "spark", EffectFrameIndex = 2 },
            new() { DurationMs = 110, OffsetX = 4, OffsetY = 2, Lean = 1, Effect = "spark", EffectFrameIndex = 3 },
            new() { DurationMs = 90, OffsetX = 2, OffsetY = 1 },
            new() { DurationMs = 100 },
        ],
        ["ice"] =
        [
            new() { DurationMs = 130, RowsRemovedBySquash = -1 },
            new() { DurationMs = 170, OffsetY = -2, RowsRemovedBySquash = -2 },
            new() { DurationMs = 70, RowsRemovedBySquash = 2, Effect = "ice", EffectFrameIndex = 0 },
            new() { DurationMs = 90, RowsRemovedBySquash = 1, Effect = "ice", EffectFrameIndex = 1 },
            new() { DurationMs = 100, Effect = "ice", EffectFrameIndex = 2 },
            new() { DurationMs = 110, Effect = "ice", EffectFrameIndex = 3 },
            new() { DurationMs = 110, Effect = "ice", EffectFrameIndex = 4 },
            new() { DurationMs = 90, Effect = "ice", EffectFrameIndex = 5 },
        ],
        ["spikes"] =
        [
            new() { DurationMs = 120, RowsRemovedBySquash = 1 },
            new() { DurationMs = 190, RowsRemovedBySquash = 2 },
            new() { DurationMs = 60, RowsRemovedBySquash = -1, Effect = "spikes", EffectFrameIndex = 0 },
            new() { DurationMs = 70, Effect = "spikes", EffectFrameIndex = 1 },
            new() { DurationMs = 70, Effect = "spikes", EffectFrameIndex = 2 },
            new() { DurationMs = 80, Effect = "spikes", EffectFrameIndex = 3 },
            new() { DurationMs = 100 },
        ],
        ["charge"] =
        [
            new() { DurationMs = 130, OffsetX = -1, Lean = -1 },
            new() { DurationMs = 190, OffsetX = -2, RowsRemovedBySquash = 1, Lean = -1 },
            new() { DurationMs = 60, OffsetX = 3, Lean = 1, FootOffsets = (-1, 0) },
            new() { DurationMs = 80, OffsetX = 6, Lean = 1, FootOffsets = (0, -1), Effect = "horn", EffectFrameIndex = 2 },
            new() { DurationMs = 110, OffsetX = 6, Lean = 1, Effect = "horn", EffectFrameIndex = 3 },
            new() { DurationMs = 90, OffsetX = 3, FootOffsets = (-1, 0) },
            new() { DurationMs = 90, OffsetX = 1 },
        ],
    };

    /// <summary>How a frame differs from the painted pet. Lengths are in pixels.</summary>
    private sealed record Pose
    {
        /// <summary>Duration of the frame in an attack. In a walk, all frames last <see cref="WalkFrameMilliseconds"/>.</summary>
        public int DurationMs { get; init; }

        /// <summary>
        /// Moves the whole pet, and positive is forward because pets look to the right. Compose
        /// adds it to PadX, and pixels pushed beyond the frame are dropped.
        /// </summary>
        public int OffsetX { get; init; }
        /// <summary>
        /// Negative values lift the whole pet, feet included, whereas stretching raises only what
        /// is above the feet. Both add up: −6 with one added row puts the head 7 pixels higher,
        /// which must fit into PadTop.
        /// </summary>
        public int OffsetY { get; init; }

        /// <summary>Number of rows that are left out in the middle of the body. Negative numbers add rows.</summary>
        public int RowsRemovedBySquash { get; init; }

        /// <summary>How far the upper body moves to the right.</summary>
        public int Lean { get; init; }

        /// <summary>−1 raises the wings, 1 lowers them. Null lets pets that fly continue to flap.</summary>
        public int? WingOffsetY { get; init; }

        /// <summary>Offsets of the two groups of feet. −1 lifts the feet of a group.</summary>
        public (int A, int B) FootOffsets { get; init; }

        /// <summary>
        /// Shifts only the pixels that GetPart assigns to the prop, in addition to OffsetX and, in
        /// the head rows, Lean.
        /// </summary>
        public int PropX { get; init; }
        /// <summary>
        /// Adds to the shift from squashing: −1 with one added row raises the prop by two pixels in
        /// the head rows, but by one lower down.
        /// </summary>
        public int PropY { get; init; }

        /// <summary>Additional movement of the prop's upper part to the right.</summary>
        public int PropLean { get; init; }

        /// <summary>Name of an effect, see <see cref="PaintEffect"/>.</summary>
        public string? Effect { get; init; }

        /// <summary>Index of a frame of the effect's own animation.</summary>
        public int EffectFrameIndex { get; init; }
    }
}
