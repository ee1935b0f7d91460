/*
 * Builds the forest boss as a jointed puppet: one method lists the limbs with the code that paints
 * each, and a property lists the clips that move them. The two meet through limb names alone,
 * since tracks and swaps refer to limbs by text, so a limb must be renamed in both. The limb
 * method first picks colours by the rage flag, and the paint callbacks hold on to those colours
 * until they run. Shapes and joints share one space in which the soles stand at y 0 and height is
 * negative, while the clip keys count upward movement as positive.
 */
using Lampwarren.Content.Painting;
using Lampwarren.Engine.Rigs;
using SkiaSharp;
using static Lampwarren.Content.Painting.Creature;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Bosses;

// The boss of the forest: a hunched heap of leaves with a wooden face. One of its arms is a long thorn. It faces right.
public static partial class Bosses
{
    /// <summary>
    /// Limbs are placed as they stand at rest. A parent carries its children, so Lance follows
    /// Arm_F and Arm_F follows Body, while the legs have no parent and stay put when the body is
    /// squashed. Order, not list position, decides what lies in front: Arm_B is listed after Body
    /// but has 4 against 5, so it goes behind. The dotted Head entries are other pictures that
    /// clips can put in place of Head, and they share its joint so that the face does not jump.
    /// </summary>
    private static Limb[] CreateMossBossLimbs(bool isRaging)
    {
        // Rage changes leaf, deep, faceColour, thorn and glow; the other colours are the same in
        // both states.
        SKColor leaf = Hex(isRaging ? "#7fa03c" : "#7fc24e"), deep = Hex(isRaging ? "#4a6a34" : "#3f8a4a"),
            lime = Hex("#c8ee6a"), bark = Hex("#a87a58"), darkBark = Hex("#7a5448"),
            faceColour = Hex(isRaging ? "#e8a070" : "#f4dcae");
        SKColor thorn = Hex(isRaging ? "#ff7a6a" : "#fff0c0"), bloom = Hex("#ff8fb0"), glow = Hex(isRaging ? "#ff5040" : "#9be04a");

        // All is measured from x, so the two legs differ only in that number. With x at 30 the
        // foot runs from 10 to 62, longer to the right because the boss faces that way.
        void PaintLeg(Dots d, float x) => d.PaintLayer(o => o.Line(darkBark, 15, x, -62, x + 4, -34, x, -12)
            .Path(darkBark,
                $"M{x - 12} -14 L{x + 10} -16 Q{x + 30} -10 {x + 32} 0 L{x + 18} -3 L{x + 12} 0 L{x + 2} -3 L{x - 6} 0 L{x - 12} -3 L{x - 20} 0 Z")
            .PaintOnPainted(m => m.Line(bark, 4, x - 4, -60, x, -34, x - 4, -12)), shadeWidth: 3);
        // The parts are painted from back to front. Eyes and mouth come last so that the fringe of
        // the hood cannot lie over them.
        void PaintHead(Dots d, Face face)
        {
            // Twigs like small antlers
            d.PaintLayer(o => o.Line(bark, 7, 22, -172, 14, -196, 20, -216).Line(bark, 5, 15, -194, 2, -206)
                .Line(bark, 7, 70, -172, 82, -194, 78, -212).Line(bark, 5, 81, -192, 94, -202), shadeWidth: 2);
            // Each leaf starts close to the end of a twig, such as (78, -208) for the twig that
            // ends at (78, -212), so twigs and leaves have to be moved together.
            d.Leaf(20, -212, 18, 8, -30, lime).Leaf(20, -212, 16, 8, 40, leaf).Leaf(2, -204, 14, 7, -60, lime)
                .Leaf(78, -208, 18, 8, 20, lime).Leaf(94, -200, 14, 7, 70, leaf);
            // Face
            d.PaintLayer(o =>
            {
                o.Oval(50, -130, 44, 34, faceColour);
                o.PaintOnPainted(m =>
                    m.Line(Mix(faceColour, bark, .5f), 2, 22, -152, 19, -140, 23, -130).Line(Mix(faceColour, bark, .5f), 2, 86, -148, 88, -136));
            }, shadeWidth: 0);
            // Hood of leaves around the face
            d.PaintLayer(o =>
            {
                o.Path(leaf, "M-8 -130 Q-12 -178 44 -184 Q100 -180 102 -132 Q102 -96 48 -92 Q-4 -94 -8 -130 Z");
                // The dark lower part runs from -12 to 106, past the hood's own corner points at
                // -8 and 102. It counts on PaintOnPainted to keep it within the hood.
                o.PaintOnPainted(m => m.Path(deep, "M-12 -118 Q46 -66 106 -118 L106 -80 L-12 -80 Z"));
                // Without the hole the hood would hide the face painted before it. The hole spans
                // x 12 to 92 and the face oval 6 to 94, so the face reaches under the rim and
                // leaves no gap.
                o.CutHole($"M12 -130 Q14 -158 52 -158 Q92 -158 92 -130 Q92 -104 52 -102 Q12 -104 12 -130 Z").Fringe(8, -150, 96, -150, 7, 14, leaf, -8);
            }, shadeWidth: 4);
            // The last colour is given only in rage and matches the skin around the eyes. The
            // cheeks sit 30 to each side of the eyes' middle at x 54.
            d.BigEyes(54, -130, 21, 9.5f, face, glow, isRaging ? faceColour : null).Oval(24, -116, 7, 4, CheekColour).Oval(84, -116, 7, 4, CheekColour);
            // This depends on the order of the values in Face: those up to Asleep get the closed
            // mouth with one tooth, and those after it, such as Cry and Hurt, roar.
            if (face <= Face.Asleep) d.Line(Ink, 2, 44, -112, 50, -108, 58, -108, 64, -112).Path(White, "M48 -109 L54 -109 L51 -104 Z");
            else d.RoaringMouth(54, -110, 11, 8);
        }

        return
        [
            new("Leg_B", ParentName: null, JointX: 30, JointY: -56, Order: 1, d => PaintLeg(d, 30)),
            new("Leg_F", null, -30, -56, 3, d => PaintLeg(d, -32)),
            new("Body", null, -6, -44, 5, d =>
            {
                d.PaintLayer(o => o.Path(deep, "M-78 -50 Q-104 -120 -70 -184 Q-34 -226 12 -206 Q56 -180 60 -110 Q66 -66 52 -40 "
                    + "Q-10 -22 -78 -50 Z"), shadeWidth: 5);
                // Rows of hanging leaves, light and dark in turn
                float[] left = [-84, -92, -91, -86, -76, -60], right = [58, 62, 62, 58, 48, 32];
                // Rows go from the bottom up, each 23 higher, so an upper row falls over the top
                // of the one below. Integer division makes the fifth argument 7, 7, 6, 6, 5, 5 as
                // the rows get narrower. Both arrays need an entry for each of the six rows. The
                // callback reads the shared loop variable, so it has to run before the loop moves
                // on.
                for (int row = 0; row < 6; row++)
                    d.PaintLayer(o => o.Fringe(left[row], -70 - row * 23, right[row], -66 - row * 23, 7 - row / 2, 24, row % 2 == 0
                        ? leaf : Mix(leaf, deep, .45f), 9), shadeWidth: 3);
                // This cap is painted after the rows to cover the upper edge of the last one,
                // which hangs from y -185 on the left to -181 on the right.
                d.PaintLayer(o => o.Path(leaf, "M-66 -182 Q-44 -224 0 -212 Q30 -202 34 -176 Q20 -188 12 -178 Q2 -190 -10 -178 "
                    + "Q-20 -190 -32 -176 Q-46 -188 -66 -182 Z"), shadeWidth: 4);
                // Flower on the back
                d.PaintLayer(o => o.Line(deep, 4, -36, -206, -38, -222), shadeWidth: 0);
                // Five petals at steps of 72 degrees fill the circle. Each is painted 9 above the
                // flower's centre and then turned around it.
                for (int i = 0; i < 5; i++) d.PaintAt(-38, -226, degrees: i * 72, q => q.PaintLayer(o => o.Oval(0, -9, 7, 8, bloom), shadeWidth: 2));
                // The petals begin only 1 away from the centre, so this disc of radius 6 has to
                // come after them to hide where they meet.
                d.PaintLayer(o => o.Oval(-38, -226, 6, 6, Hex("#ffe07a")), shadeWidth: 1);
                d.Leaf(-72, -160, 22, 10, -60, lime).Leaf(-8, -210, 18, 9, 30, lime);
            }),
            new("Arm_B", "Body", 44, -104, 4, d => d.PaintLayer(o => o.Line(darkBark, 12, 44, -104, 78, -84, 88, -64)
                .Line(darkBark, 6, 88, -66, 98, -52).Line(darkBark, 6, 86, -64, 86, -48).Line(darkBark, 6, 84, -66, 74, -54), shadeWidth: 3)),
            new("Head", "Body", 36, -112, 7, d => PaintHead(d, Face.Calm)),
            new("Head.asleep", null, 36, -112, 0, d => PaintHead(d, Face.Asleep)),
            new("Head.cry", null, 36, -112, 0, d => PaintHead(d, Face.Cry)),
            new("Head.hurt", null, 36, -112, 0, d => PaintHead(d, Face.Hurt)),
            new("Arm_F", "Body", -34, -116, 9, d => d.PaintLayer(o => o.Line(darkBark, 20, -34, -116, -24, -84, -8, -68), shadeWidth: 3)
                .Leaf(-34, -128, 40, 17, 215, deep).Leaf(-34, -128, 40, 17, 145, deep)
                    .Leaf(-36, -132, 44, 18, 180, leaf).Leaf(-36, -130, 32, 15, 250, leaf)
                    .Leaf(-34, -130, 32, 15, 110, leaf).PaintLayer(o => o.Oval(-35, -130, 9, 8, lime), shadeWidth: 2)),
            new("Lance", "Arm_F", -10, -68, 10, d =>
            {
                d.PaintLayer(o =>
                {
                    o.Path(bark, "M-34 -76 Q-10 -92 30 -76 L150 -44 L28 -52 Q-16 -46 -34 -60 Z");
                    // The coloured tip reaches x 160 although the lance ends at 150, so the
                    // overhang relies on PaintOnPainted. The dark lines are rings around the
                    // wooden part.
                    o.PaintOnPainted(m => m.Path(thorn, "M70 -80 L160 -44 L66 -40 L78 -58 Z").Line(darkBark, 3, -24, -78, -12, -50)
                        .Line(darkBark, 3, 0, -86, 12, -50).Line(darkBark, 3, 26, -80, 36, -50).Line(darkBark, 3, 50, -74, 58, -48));
                }, shadeWidth: 4);
                // Small thorns along the boss's lance-shaped forearm
                foreach (var (x, y, bx, by) in new[] { (-6f, -80f, -12f, -98f), (20f, -76f, 20f, -94f), (46f, -70f, 50f, -86f),
                    (14f, -54f, 10f, -38f), (42f, -52f, 44f, -38f) })
                    d.PaintLayer(o => o.Spike(x, y, bx, by, 11, thorn), shadeWidth: 1);
                // These leaves come last and cover the place where the lance meets the arm, near
                // the joint at (-10, -68).
                d.Leaf(-22, -70, 24, 10, -110, lime).Leaf(-22, -72, 20, 9, -60, leaf);
            }),
        ];
    }

    /// <summary>
    /// Builds new clips on each read. A key with only a time is the rest pose. In Move, Leg_B runs
    /// half a clip apart from Leg_F: their raised poses are at .17 and .52, with .35 between them.
    /// Ease.Linear stands on the key that ends each stroke along the ground, which keeps the foot's
    /// speed even, and the body bobs twice, once per step. Tracks in looping clips must end as they
    /// begin, or the loop jumps. Skill returns to rest and swaps the plain head back at .28, while
    /// Die ends in its fallen pose.
    /// </summary>
    private static RigClip[] MossClips =>
    [
        new("Idle", 1.5f, isLooping: true, new()
        {
            ["Body"] = AlternatePoses(1.5f, 1, Key(0), Key(0, 0, 0, -1, .985f, 1.03f)),
            ["Head"] = [Key(0), Key(.5f, 0, 1, -3), Key(1.1f, 0, 1, 3), Key(1.5f)],
            ["Arm_F"] = AlternatePoses(1.5f, 1, Key(0), Key(0, turn: 4)),
            ["Lance"] = [Key(0), Key(.9f, turn: -6), Key(1.5f)],
            ["Arm_B"] = [Key(0), Key(.6f, turn: 10), Key(1.5f)],
        }),
        // The boss walks on tiptoe with its thorn raised.
        new("Move", .7f, isLooping: true, new()
        {
            ["Leg_F"] = [Key(0, 4, 0, 24), Key(.35f, -4, 0, -24, ease: Ease.Linear), Key(.52f, 0, 16, -10), Key(.7f, 4, 0, 24)],
            ["Leg_B"] = [Key(0, -4, 0, -24), Key(.17f, 0, 16, -10), Key(.35f, 4, 0, 24), Key(.7f, -4, 0, -24, ease: Ease.Linear)],
            ["Body"] = AlternatePoses(.7f, 2, Key(0, 4, -5, -7, 1.02f, .97f), Key(0, 4, 4, -5, .99f, 1.03f)),
            ["Head"] = AlternatePoses(.7f, 2, Key(0, 6, -2, 4), Key(0, 6, 2, 7)),
            ["Arm_F"] = AlternatePoses(.7f, 1, Key(0, -4, -4, 2), Key(0, -4, -4, 10)),
            ["Lance"] = [Key(0, turn: 4)],
            ["Arm_B"] = AlternatePoses(.7f, 1, Key(0, turn: 30), Key(0, turn: 12)),
        }),
        // The clip starts with the arm drawn back, because the boss dashes at the hero as soon as the clip starts.
        new("Skill", .45f, isLooping: false, new()
        {
            ["Body"] =
            [
                Key(0, -10, 0, 8, .97f, 1.03f), Key(.09f, 20, -4, -11, 1.07f, .95f, Ease.Out),
                Key(.2f, 17, -3, -10, 1.05f, .96f), Key(.45f),
            ],
            ["Head"] = [Key(0, -4, 0, -6), Key(.09f, 2, 14, 12), Key(.2f, 2, 13, 11), Key(.45f)],
            ["Arm_F"] = [Key(0, -16, 4, -16), Key(.09f, 44, -10, 38, ease: Ease.Out), Key(.2f, 40, -10, 36), Key(.45f)],
            ["Lance"] = [Key(0, turn: 16), Key(.09f, 10, -4, -17, 1.12f, .9f, Ease.Out), Key(.2f, 5, -4, -16), Key(.45f)],
            ["Arm_B"] = [Key(0, turn: 20), Key(.09f, turn: -30), Key(.45f)],
            ["Leg_F"] = [Key(0, -4), Key(.09f, -10, 0, -16), Key(.2f, -10, 0, -14), Key(.45f)],
            ["Leg_B"] = [Key(0), Key(.09f, 12, 0, 12), Key(.2f, 12, 0, 10), Key(.45f)],
        }, new(.03f, "Head", "Head.cry"), new(.28f, "Head", "Head")),
        new("Die", .6f, isLooping: false, new()
        {
            ["Body"] =
            [
                Key(0), Key(.1f, -8, 6, 9, .97f, 1.05f, Ease.Out), Key(.4f, 0, -30, -2, 1.14f, .78f, Ease.In),
                Key(.6f, 0, -40, -4, 1.22f, .66f),
            ],
            ["Head"] = [Key(0), Key(.12f, -4, 4, 14), Key(.4f, 2, -14, -12), Key(.6f, 6, -22, -18)],
            ["Arm_F"] = [Key(0), Key(.12f, turn: -30), Key(.6f, 0, -8, -14)],
            ["Lance"] = [Key(0), Key(.14f, 0, 6, -16), Key(.6f, 16, -8, 12)],
            ["Leg_F"] = [Key(0), Key(.6f, -14, -10, -40)],
            ["Leg_B"] = [Key(0), Key(.6f, 14, -10, 40)],
        }, new RigSwap(0, "Head", "Head.hurt")),
    ];
}
