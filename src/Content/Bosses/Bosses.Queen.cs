/*
 * Builds two flying puppets, the hive queen and her guard bee, each from a limb list with paint
 * callbacks and a set of clips that refer to the limbs by name. In both, Body is the single root,
 * so moving it moves the whole figure, and fast wing tracks run on top of that slow hover. The
 * queen's eye lights and mouths are limbs of their own above the head, and the rage flag and the
 * death clip decide which of them show. The guard's two clips come from one helper that varies
 * speed and lean.
 */
using Lampwarren.Content.Painting;
using Lampwarren.Engine.Rigs;
using SkiaSharp;
using static Lampwarren.Content.Painting.Creature;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Bosses;

// The queen of the hive, who faces right, and her guards, who face left.
public static partial class Bosses
{
    /// <summary>
    /// Body is the small middle part, and the other limbs hang from it directly or through Head.
    /// The wings have the lowest Order and lie behind everything, while Arm_F with the sceptre has
    /// the highest. There is no Head.cry picture, so clips for the queen can swap in only the
    /// asleep and hurt heads.
    /// </summary>
    private static Limb[] CreateQueenLimbs(bool isRaging)
    {
        // Rage changes gold, brown and wing; the crown, gem and honey keep their colours.
        SKColor gold = Hex(isRaging ? "#ff9a3a" : "#ffcf4a"), brown = Hex(isRaging ? "#5a2a3e" : "#6e4440"),
            cream = Hex("#fff3cf"), wing = Hex(isRaging ? "#ffdcd0" : "#dcf4ff"), crown = Hex("#ffd84f"),
            gem = Hex("#f0607a"), honey = Hex("#ffa52e");

        // The wing is drawn upright with its root at (0, 0), then moved to x, y and turned.
        // Because the root is the turning point, the wing stays attached at any angle: a positive
        // turn leans it right, a negative one left.
        void PaintWing(Dots d, float x, float y, float length, float width, float turn) =>
            d.PaintAt(x, y, degrees: turn, q => q.PaintLayer(o =>
            {
                // The points are shares of length and width, so one outline serves all four wings.
                // With length 112 and width 37, the tip has its corners at about (-18.5, -103) and
                // (22.2, -101).
                o.Path(wing,
                    $"M0 0 Q{-width * 1.3f} {-length * .5f} {-width * .5f} {-length * .92f} Q0 {-length * 1.08f} {width * .6f} {-length * .9f} "
                    + $"Q{width * 1.1f} {-length * .4f} 0 0 Z");
                var vein = Mix(wing, Hex("#7fa6d8"), .45f);
                // The veins and the pale spot also scale with length and width, and so keep their
                // places on each size of wing.
                o.PaintOnPainted(m => m.Line(vein, 2, 0, 0, -width * .2f, -length * .5f, -width * .1f, -length * .85f)
                    .Line(vein, 2, -width * .15f, -length * .45f, width * .5f, -length * .7f)
                    .Oval(-width * .45f, -length * .72f, width * .16f, length * .1f, White));
            }, shadeWidth: 3));
        void PaintHead(Dots d, Face face)
        {
            d.PaintLayer(o =>
            {
                o.Path(gold, "M-42 -150 Q-42 -190 10 -190 Q60 -190 60 -150 Q60 -116 10 -114 Q-42 -116 -42 -150 Z");
                // The brown shape covers the back of the head, on the left. It starts at x -50,
                // outside the head's edge at -42, and needs PaintOnPainted to trim it.
                o.PaintOnPainted(m => m.Oval(22, -134, 38, 24, cream).Path(brown, "M-46 -176 Q-22 -170 -24 -146 Q-26 -124 -12 -110 L-50 -110 Z"));
            }, shadeWidth: 5);
            // The eyes lie 21 to each side of x 22, at 1 and 43. Light_Eye_L and Light_Eye_R use
            // the same two numbers, so eyes and lights must be moved together.
            d.BigEyes(22, -150, 21, 9.5f, face, Hex(isRaging ? "#ff5040" : "#c07a3a"), isRaging ? gold : null)
                .Oval(-10, -134, 7, 4, CheekColour).Oval(54, -134, 6, 4, CheekColour);
            // Long lashes
            if (!isRaging && face == Face.Calm)
                d.Line(Ink, 2, -8, -158, -14, -164).Line(Ink, 2, -9, -152, -16, -155)
                    .Line(Ink, 2, 52, -158, 58, -164).Line(Ink, 2, 53, -152, 60, -155);
        }

        // The trailing flag on the mouths and eye lights hides a limb: in rage Mouth_1 gets true
        // and the roaring mouth and both lights get false, and when calm it is the other way
        // round. So one list with the same names serves both states.
        return
        [
            new("Body", ParentName: null, JointX: 0, JointY: -108, Order: 5, d => d.PaintLayer(o => o.Oval(0, -106, 30, 24, brown), shadeWidth: 4)),
            new("Wing_B", "Body", 14, -112, 0, d => { PaintWing(d, 14, -110, 92, 30, 76); PaintWing(d, 14, -114, 106, 34, 42); }),
            new("Wing_F", "Body", -12, -112, 1, d =>
            {
                // The shorter lower wing is painted first and the longer upper one over it. Both
                // belong to one limb, so they beat together.
                PaintWing(d, -12, -110, 98, 32, -80);
                PaintWing(d, -12, -114, 112, 37, -42);
            }),
            new("Abdomen", "Body", -2, -96, 4, d =>
            {
                // The sting is painted before the abdomen, which covers its root. As the joint is
                // at the top of the abdomen, the 76 degree turn in Skill swings the sting from
                // below round to the right, where the queen faces.
                d.PaintLayer(o => o.Path(brown, "M-44 -22 L-36 -2 L-26 -18 Z"), shadeWidth: 2);
                d.PaintLayer(o =>
                {
                    o.Path(gold, "M-30 -104 Q4 -116 32 -100 Q50 -70 30 -40 Q4 -14 -42 -12 Q-54 -16 -52 -38 Q-52 -80 -30 -104 Z");
                    // One path holds three closed stripes, which overlap the outline on both sides
                    // so that they reach the edge once PaintOnPainted has trimmed them.
                    o.PaintOnPainted(m => m.Path(brown, "M-54 -84 Q4 -66 50 -82 L52 -66 Q0 -48 -58 -68 Z "
                            + "M-60 -54 Q0 -34 46 -52 L40 -36 Q-6 -18 -60 -38 Z M-60 -28 Q-30 -18 10 -22 L0 0 L-60 0 Z")
                        .Oval(26, -70, 5, 20, Mix(gold, cream, .5f)));
                }, shadeWidth: 5);
            }),
            new("Arm_B", "Body", 20, -108, 4, d => d.PaintLayer(o => o.Line(brown, 9, 18, -108, 40, -98, 46, -86)
                .Oval(46, -84, 7, 7, brown), shadeWidth: 2)),
            new("Collar", "Body", 0, -118, 6, d => d.PaintLayer(o =>
            {
                // Seven tufts, 11.5 apart, run from x -31 to 38. The sine lowers the middle: the
                // ends lie at about y -113 and the fourth tuft at -109.
                for (int i = 0; i < 7; i++) o.Oval(-31 + i * 11.5f, -114 + 5 * MathF.Sin((i + .5f) / 7 * MathF.PI), 9, 11, cream);
                // This wide oval joins the tops of the tufts into one collar.
                o.Oval(3, -122, 40, 13, cream);
            }, shadeWidth: 3).PaintLayer(
                o =>
                {
                    o.Path(gem, "M8 -108 L16 -98 L8 -86 L0 -98 Z");
                    o.PaintOnPainted(m => m.Path(Mix(gem, White, .6f), "M8 -108 L0 -98 L8 -98 Z"));
                }, shadeWidth: 0)),
            new("Head", "Body", 8, -122, 8, d => PaintHead(d, Face.Calm)),
            new("Head.asleep", null, 8, -122, 0, d => PaintHead(d, Face.Asleep)),
            new("Head.hurt", null, 8, -122, 0, d => PaintHead(d, Face.Hurt)),
            new("Mouth_1", "Head", 22, -128, 9, d => d.Line(Ink, 2.4f, 13, -132, 18, -127, 26, -127, 31, -132), isRaging),
            new("Anger_Mouth_1", "Head", 22, -128, 9, d => d.RoaringMouth(22, -127, 11, 8), !isRaging),
            new("Light_Eye_L", "Head", 1, -150, 10, d => d.Oval(1, -147, 5, 5, Hex("#ff6a3c"))
                .Oval(1, -147, 2.6f, 2.6f, Hex("#fff0a0")), !isRaging),
            new("Light_Eye_R", "Head", 43, -150, 10, d => d.Oval(43, -147, 5, 5, Hex("#ff6a3c"))
                .Oval(43, -147, 2.6f, 2.6f, Hex("#fff0a0")), !isRaging),
            new("Feeler_B", "Head", 34, -182, 7, d => d.Line(Ink, 3, 34, -182, 46, -204, 62, -206)
                .Oval(64, -205, 5, 5, brown)),
            new("Feeler_F", "Head", -8, -184, 7, d => d.Line(Ink, 3, -8, -182, -18, -204, -34, -202)
                .Oval(-36, -201, 5, 5, brown)),
            new("Crown", "Head", 12, -184, 11, d =>
            {
                d.PaintLayer(o =>
                {
                    o.Path(crown, "M-14 -182 L-20 -206 L-5 -195 L12 -211 L29 -195 L44 -206 L38 -182 Q12 -174 -14 -182 Z");
                    // The light facet on the left and the dark one on the right give the crown its
                    // shine. Both follow the outline only loosely and need PaintOnPainted for
                    // their edges.
                    o.PaintOnPainted(m => m.Path(crown.Lighten(.6f), "M-12 -186 L-16 -200 L-8 -192 L-6 -184 Z")
                        .Path(crown.Darken(.2f), "M34 -190 L46 -206 L40 -178 L10 -174 L10 -179 Z"));
                }, shadeWidth: 2);
                d.PaintLayer(o =>
                {
                    o.Path(honey, "M12 -198 L19 -194 L19 -187 L12 -183 L5 -187 L5 -194 Z");
                    o.PaintOnPainted(m => m.Rect(8, -194, 3, 3, White));
                }, shadeWidth: 0);
            }),
            new("Arm_F", "Body", -20, -106, 12, d =>
            {
                // Honey dipper as a sceptre
                d.PaintLayer(o => o.Line(Hex("#b8744a"), 5, -32, -50, -40, -118), shadeWidth: 2);
                // The head of the dipper follows the stick because it hides the stick's upper end:
                // the stick stops at y -118 and the head reaches down to -116. The arm is painted
                // last of all, so the hand at (-36, -82) closes over the stick, which passes that
                // same point.
                d.PaintLayer(o =>
                {
                    o.Oval(-42, -132, 13, 16, Hex("#d8955a"));
                    // The grooves come before the honey, so the honey flows over them. Each groove
                    // is 40 wide, more than the dipper's 26, and is trimmed to it.
                    o.PaintOnPainted(m => m.Rect(-60, -142, 40, 3, Hex("#9c5c44")).Rect(-60, -134, 40, 3, Hex("#9c5c44"))
                        .Rect(-60, -126, 40, 3, Hex("#9c5c44"))
                        .Path(honey, "M-60 -150 L-24 -150 L-26 -138 Q-30 -128 -34 -138 Q-38 -142 -42 -134 "
                            + "Q-48 -126 -52 -138 Z"));
                }, shadeWidth: 2);
                // Arm
                d.PaintLayer(o => o.Line(brown, 10, -20, -106, -40, -96, -37, -84).Oval(-36, -82, 8, 8, brown), shadeWidth: 2);
            }),
        ];
    }

    /// <summary>
    /// The guard is painted around x 0 with its face on the left and its sting on the right, the
    /// mirror of the queen. One wing goes behind the body, with Order 1, and one in front, with 3.
    /// </summary>
    private static Limb[] CreateBeeLimbs(bool isRaging)
    {
        // Only gold depends on rage.
        SKColor gold = Hex(isRaging ? "#ff9a3a" : "#ffd04a"), brown = Hex("#5b3f43"), cream = Hex("#fff3cf"), wing = Hex("#dcf4ff");
        return
        [
            new("Body", ParentName: null, JointX: 0, JointY: -18, Order: 2, d =>
            {
                // The sting begins at x 16 and the body ends at 20, so the body painted next
                // covers its root.
                d.PaintLayer(o => o.Path(brown, "M16 -22 L32 -15 L16 -9 Z"), shadeWidth: 1);
                d.PaintLayer(o =>
                {
                    o.Oval(0, -17, 20, 14, gold);
                    // The stripes run from y -36 to 4, past the body's -31 to -3, so that they
                    // cross it fully once trimmed.
                    o.PaintOnPainted(m => m.Rect(2, -36, 6, 40, brown).Rect(13, -36, 6, 40, brown).Oval(-14, -9, 11, 7, cream));
                }, shadeWidth: 2);
                // Eyes, mouth and cheeks share x -10, left of the body's middle, because the guard
                // faces left. The eyes are angry whether or not there is rage.
                d.Eyes(-10, -18, halfDistance: 5, width: 4, height: 6, isAngry: true).Mouth(-10, -11, isOpen: false, size: 2).Cheeks(-10, -13, halfDistance: 9);
                // Helmet with a plume
                d.PaintLayer(o =>
                {
                    o.Path(Hex("#e8b23a"), "M-22 -22 Q-20 -36 -7 -36 Q4 -35 5 -24 Q-8 -28 -22 -22 Z");
                    o.PaintOnPainted(m => m.Rect(-14, -34, 4, 3, cream));
                }, shadeWidth: 1).PaintLayer(o => o.Path(Hex("#f0607a"), "M-10 -35 Q-8 -46 4 -46 Q8 -40 -1 -35 Z"), shadeWidth: 1);
            }),
            // The wings are painted raised. Each beats around its joint, which is at its lower end.
            new("Wing_B", "Body", JointX: 6, JointY: -28, Order: 1, d => d.PaintAt(6, -28, degrees: 20,
                q => q.PaintLayer(o => o.Oval(0, -10, 6, 11, wing.Darken(.1f)), shadeWidth: 1))),
            new("Wing_F", "Body", JointX: 3, JointY: -28, Order: 3, d => d.PaintAt(3, -28, degrees: 44,
                q => q.PaintLayer(o => o.Oval(0, -10, 6, 11, wing), shadeWidth: 1))),
        ];
    }

    /// <summary>
    /// Builds new clips on each read. The whole number in AlternatePoses sets how often a track
    /// swings within the clip: 7 wing beats in 1.2 seconds for Idle, 5 in .6 for Move, so she beats
    /// faster as she flies. The two wings turn with opposite signs because they lie on opposite
    /// sides. Skill needs no swaps. Die needs four: the mouth and eye lights lie above the head
    /// with Order 9 and 10, so without swaps of their own they would stay on top of the hurt face.
    /// </summary>
    private static RigClip[] QueenClips =>
    [
        new("Idle", 1.2f, isLooping: true, new()
        {
            ["Body"] = AlternatePoses(1.2f, 1, Key(0), Key(0, 0, 7)),
            ["Wing_F"] = AlternatePoses(1.2f, 7, Key(0), Key(0, 0, 0, 16, .94f)),
            ["Wing_B"] = AlternatePoses(1.2f, 7, Key(0), Key(0, 0, 0, -16, .94f)),
            ["Abdomen"] = [Key(0), Key(.35f, turn: -3), Key(.95f, turn: 4), Key(1.2f)],
            ["Head"] = [Key(0), Key(.7f, 0, 2, -2), Key(1.2f)],
            ["Crown"] = [Key(0), Key(.8f, 0, 1.5f), Key(1.2f)],
            ["Feeler_F"] = [Key(0), Key(.5f, turn: 7), Key(1.2f)],
            ["Feeler_B"] = [Key(0), Key(.6f, turn: -7), Key(1.2f)],
            ["Arm_F"] = AlternatePoses(1.2f, 1, Key(0), Key(0, turn: 6)),
            ["Arm_B"] = AlternatePoses(1.2f, 1, Key(0), Key(0, turn: -8)),
        }),
        new("Move", .6f, isLooping: true, new()
        {
            ["Body"] = AlternatePoses(.6f, 1, Key(0, 6, 4, -15), Key(0, 6, 10, -13)),
            ["Wing_F"] = AlternatePoses(.6f, 5, Key(0, turn: 8), Key(0, 0, 0, 30, .86f)),
            ["Wing_B"] = AlternatePoses(.6f, 5, Key(0, turn: 6), Key(0, 0, 0, -22, .86f)),
            ["Abdomen"] = AlternatePoses(.6f, 1, Key(0, turn: -18), Key(0, turn: -10)),
            ["Head"] = AlternatePoses(.6f, 1, Key(0, 2, 0, 9), Key(0, 2, 1, 7)),
            ["Feeler_F"] = [Key(0, turn: 22)],
            ["Feeler_B"] = [Key(0, turn: 26)],
            ["Arm_F"] = AlternatePoses(.6f, 1, Key(0, turn: -18), Key(0, turn: -10)), ["Arm_B"] = [Key(0, turn: -24)],
        }),
        // The sting comes forward as soon as the clip starts, because the needles fly at the same moment.
        new("Skill", .45f, isLooping: false, new()
        {
            ["Body"] = [Key(0, -3, 2, 4), Key(.08f, -8, 14, 17, ease: Ease.Out), Key(.2f, -7, 12, 15), Key(.45f)],
            ["Abdomen"] = [Key(0, turn: -10), Key(.08f, 8, 6, 76, 1, 1.16f, Ease.Out), Key(.2f, 7, 5, 70, 1, 1.08f), Key(.45f)],
            ["Head"] = [Key(0), Key(.08f, 4, 0, -12), Key(.2f, 4, 0, -11), Key(.45f)],
            ["Crown"] = [Key(0), Key(.12f, 0, 8, 4), Key(.24f, 0, -1), Key(.45f)],
            ["Wing_F"] = AlternatePoses(.45f, 3, Key(0), Key(0, 0, 0, 22, .9f)),
            ["Wing_B"] = AlternatePoses(.45f, 3, Key(0), Key(0, 0, 0, -22, .9f)),
            ["Arm_F"] = [Key(0), Key(.08f, turn: -30), Key(.2f, turn: -28), Key(.45f)],
            ["Arm_B"] = [Key(0), Key(.08f, turn: 40), Key(.2f, turn: 36), Key(.45f)],
        }),
        new("Die", .6f, isLooping: false, new()
        {
            ["Body"] =
            [
                Key(0), Key(.1f, -6, 14, 14, ease: Ease.Out), Key(.5f, 0, -34, -20, ease: Ease.In), Key(.6f, 2, -40, -26),
            ],
            ["Abdomen"] = [Key(0), Key(.12f, turn: 20), Key(.6f, turn: -46)],
            ["Head"] = [Key(0), Key(.1f, turn: 10), Key(.6f, 2, -4, -14)],
            ["Wing_F"] = [Key(0), Key(.2f, turn: -6), Key(.6f, 0, 0, 64, .8f, .9f)],
            ["Wing_B"] = [Key(0), Key(.2f, turn: 6), Key(.6f, 0, 0, -60, .8f, .9f)],
            ["Crown"] = [Key(0), Key(.16f, 4, 26, -16, ease: Ease.Out), Key(.6f, 40, -70, -130, ease: Ease.In)],
            ["Arm_F"] = [Key(0), Key(.1f, turn: -40), Key(.6f, turn: 20)],
            ["Arm_B"] = [Key(0), Key(.1f, turn: 40), Key(.6f, turn: -10)],
        }, new(0, "Head", "Head.hurt"), new(0, "Mouth_1", "Anger_Mouth_1"), new(0, "Light_Eye_L", null),
            new(0, "Light_Eye_R", null)),
    ];

    /// <summary>
    /// The guard has just these two clips. Move is half as long as Idle, which doubles the pace of
    /// its hover and wings.
    /// </summary>
    private static RigClip[] BeeClips => [CreateBeeFlight("Idle", .8f, 0), CreateBeeFlight("Move", .4f, 10)];

    /// <summary>
    /// Both poses are scaled to length, with four wing beats per clip: .2 seconds per beat at .8
    /// and .1 at .4. The body rises by 3 and turns back by 3 degrees, so a lean of 10 swings
    /// between 10 and 7. A positive lean tips the guard forward because it faces left; the queen,
    /// who faces right, leans with negative turns.
    /// </summary>
    private static RigClip CreateBeeFlight(string name, float length, float lean) => new(name, length, isLooping: true, new()
    {
        ["Body"] = AlternatePoses(length, 1, Key(0, turn: lean), Key(0, 0, 3, lean - 3)),
        ["Wing_F"] = AlternatePoses(length, 4, Key(0), Key(0, 0, 0, -34, .9f)),
        ["Wing_B"] = AlternatePoses(length, 4, Key(0), Key(0, 0, 0, -34, .9f)),
    });
}
