/*
 * Builds the desert boss as a puppet: a table of separately painted limbs, and the clips that move
 * them. CreateCrystalBossLimbs chooses the colours and returns limbs whose lambdas call its local
 * paint functions. CrystalClips then refers to those limbs by name, so a limb that is renamed in
 * one place has to be renamed in the other. Faces change through swaps between "Head" and its
 * variants, not through keyframes. The Skill clip gets its bursts from AlternatePosesFourTimes.
 */
using Lampwarren.Content.Painting;
using Lampwarren.Engine.Rigs;
using SkiaSharp;
using static Lampwarren.Content.Painting.Creature;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Bosses;

// The boss of the desert, "crystal" in the code: a cactus with a mole's claws that sits in a heap of sand. It faces right.
public static partial class Bosses
{
    /// <summary>
    /// Rage changes only colours, so both versions share shapes, joints and clips. Limbs are
    /// painted at their place on the whole creature, with the ground at y = 0 and negative y
    /// upwards. A joint uses the same coordinates: Arm_F starts at its own joint, (-62, -94).
    /// </summary>
    private static Limb[] CreateCrystalBossLimbs(bool isRaging)
    {
        SKColor green = Hex(isRaging ? "#8a9a4a" : "#5fb08a"), deep = Hex(isRaging ? "#5f6a3c" : "#3b8270"),
            pale = Hex(isRaging ? "#f0d890" : "#c8ecb0"), sand = Hex("#e8b878"), darkSand = Hex("#b97f58"),
            claw = Hex("#ffe9c4");
        SKColor thorn = Hex(isRaging ? "#ff8a6a" : "#fff8dc"), bloom = Hex(isRaging ? "#ff4a4a" : "#f2607a");

        // Takes x and y in pairs, so the number of values must be even; an odd one would read past
        // the end of the array. Each pair gives three spikes from one root: (-44, -80) has its
        // root at (-44, -77) and tips at (-52, -87), (-36, -87) and (-44, -91).
        void PaintThorns(Dots d, params float[] xy)
        {
            for (int i = 0; i < xy.Length; i += 2)
                d.PaintLayer(o => o.Spike(xy[i], xy[i + 1] + 3, xy[i] - 8, xy[i + 1] - 7, 5, thorn)
                    .Spike(xy[i], xy[i + 1] + 3, xy[i] + 8, xy[i + 1] - 7, 5, thorn)
                    .Spike(xy[i], xy[i + 1] + 3, xy[i], xy[i + 1] - 11, 5, thorn), shadeWidth: 0, edgeDarkness: .5f);
        }
        void PaintFlower(Dots d, float x, float y, float r, SKColor c)
        {
            // The lambda captures the loop variable, which all turns of a for loop share, so it
            // has to run before i moves on. Eight petals at 45 degrees close the circle, and the
            // even count keeps the two shades alternating all the way round.
            for (int i = 0; i < 8; i++)
                d.PaintAt(x, y, degrees: i * 45, q => q.PaintLayer(o =>
                {
                    o.Oval(0, -r * .95f, r * .48f, r * .62f, i % 2 == 0 ? c : c.Lighten(.2f));
                }, shadeWidth: 2));
            d.PaintLayer(o =>
            {
                // Painted after the petals to cover their inner ends. With r = 21, a petal spans
                // about 7 to 33 dots from the middle, and this oval reaches 10.5 up and down.
                o.Oval(x, y, r * .55f, r * .5f, Hex("#ffe07a"));
                o.PaintOnPainted(m => m.Oval(x, y + r * .2f, r * .3f, r * .18f, Hex("#e8a040")));
            }, shadeWidth: 2);
        }
        void PaintArm(Dots d, float x, float y, float hx, float hy, SKColor c)
        {
            d.PaintLayer(o =>
            {
                // The middle point is pushed 12% of the arm's width outwards, which bends the
                // elbow. The sign of hx - x mirrors it: for Arm_F it lies at -81 - 4.56 = -85.56,
                // for Arm_B at 83 + 4.08 = 87.08.
                o.Line(c, 34, x, y, (x + hx) / 2 + (hx - x) * .12f, y + 4, hx, hy);
                // Multiplying hx by .9 moves the end of the light line towards the body's middle
                // at x = 0 on both sides: 100 becomes 90, and -100 becomes -90.
                o.PaintOnPainted(m => m.Line(deep, 3, x, y - 8, hx - 3, y + 2, hx + 2, hy).Line(c.Lighten(.3f), 3, x, y - 14, hx * .9f, y - 8));
            }, shadeWidth: 4);
            PaintThorns(d, (x + hx) / 2, y - 2, hx + (hx - x) * .12f, y + 18);
        }
        // Paws with claws that are broad like spades
        void PaintClaws(Dots d, float x, float y)
        {
            // The claws start 12.6 dots apart and turn by 24, 8, -8 and -24 degrees, so their tips
            // fan out evenly to both sides.
            for (int i = 0; i < 4; i++)
                d.PaintAt(x - 19 + i * 12.6f, y + 4, 24 - i * 16, q => q.PaintLayer(o =>
                {
                    o.Path(claw, "M-8 -4 Q-12 18 -3 36 L3 36 Q12 18 8 -4 Z");
                    // The sandy tip is a plain block far wider than the claw. Only PaintOnPainted
                    // keeps it within the claw's outline.
                    o.PaintOnPainted(m => m.Path(darkSand, "M-14 28 L14 28 L14 40 L-14 40 Z").Line(claw.Darken(.2f), 2, 2, 2, 2, 26));
                }, shadeWidth: 2));
            // The paw comes after the claws, because it has to hide their roots: they begin at
            // about y, and the paw reaches down to y + 15.
            d.PaintLayer(o =>
            {
                o.Oval(x, y - 2, 28, 17, green);
                o.PaintOnPainted(m => m.Oval(x - 9, y - 8, 9, 4, pale).Line(deep, 3, x - 9, y + 2, x - 8, y + 16).Line(deep, 3, x + 7, y + 2, x + 8, y + 16));
            }, shadeWidth: 3);
        }
        void PaintHead(Dots d, Face face)
        {
            d.BigEyes(26, -136, 27, 11, face, Hex(isRaging ? "#ff5a3c" : "#d88a4a"), isRaging ? SKColors.Transparent : null);
            // Depends on the order of the Face values: those up to Asleep get a closed mouth,
            // later ones an open one. The moustache follows, so that it lies over either mouth.
            if (face <= Face.Asleep) d.Line(Ink, 2.4f, 13, -112, 20, -107, 30, -107, 38, -112);
            else d.RoaringMouth(26, -106, 16, 12);
            // Bushy moustache
            d.PaintLayer(o => o.Path(sand,
                "M26 -122 Q14 -130 2 -120 Q-6 -114 -12 -118 Q-6 -104 8 -108 Q18 -110 26 -116 Q34 -110 46 -108 "
                + "Q60 -104 66 -118 Q60 -114 52 -120 Q38 -130 26 -122 Z"), shadeWidth: 2);
        }

        // Order decides what covers what across the whole figure, whatever the parent: Arm_B (3)
        // is behind the Body (4), while Sand (10) hides the body's lower edge and the claws (11
        // and 12) lie on the sand. Sand has no parent, so it stays level when the body leans. The
        // Head variants share the joint of Head, so that a swapped face sits in the same place.
        return
        [
            new("Body", ParentName: null, JointX: 0, JointY: -14, Order: 4, d =>
            {
                d.PaintLayer(o =>
                {
                    // The ribs below meet near the crown and spread downwards. For side = 30, the
                    // light band runs from x = 22 to 32 and the dark one from there to about 37.
                    // Their numbers are whole on purpose of the path text: a fraction would be
                    // written with the decimal mark of the current culture.
                    o.Path(green, "M-70 -10 Q-88 -90 -70 -160 Q-52 -212 2 -212 Q58 -212 74 -160 Q90 -90 72 -10 Z");
                    // Each rib has a light and a dark line.
                    foreach (var (top, side) in new[] { (-12f, -58f), (-5f, -30f), (3f, 0f), (11f, 30f), (17f, 60f) })
                        o.PaintOnPainted(m => m.Path(Mix(green, pale, .35f),
                                $"M{top} -214 Q{side - 4} -190 {side - 8} -100 L{side - 8} 0 L{side + 2} 0 L{side + 2} -100 Q{side + 2} -190 {top} -214 Z")
                            .Path(deep,
                                $"M{top} -214 Q{side + 6} -190 {side + 2} -100 L{side + 2} 0 L{side + 6} 0 L{side + 7} -100 Q{side + 11} -190 {top} -214 Z"));
                    // Smooth area under the face
                    o.PaintOnPainted(m => m.Oval(24, -124, 56, 36, green).Oval(-20, -116, 9, 5, CheekColour).Oval(68, -116, 7, 5, CheekColour)
                        .Line(pale, 6, -46, -186, -68, -150, -76, -110));
                }, shadeWidth: 6);
                // Comes after the body layer, so that ribs and the smooth area can't cover the
                // thorns. The six clusters stand around that smooth oval, clear of the face.
                PaintThorns(d, -44, -80, 6, -74, 48, -80, -60, -132, -34, -178, 64, -168);
            }),
            new("Arm_B", "Body", 66, -92, 3, d => PaintArm(d, 66, -92, 100, -50, Mix(green, deep, .6f))),
            new("Claw_B", "Arm_B", 101, -56, 11, d => PaintClaws(d, 102, -44)),
            new("Head", "Body", 26, -120, 6, d => PaintHead(d, Face.Calm)),
            new("Head.asleep", null, 26, -120, 0, d => PaintHead(d, Face.Asleep)),
            new("Head.cry", null, 26, -120, 0, d => PaintHead(d, Face.Cry)),
            new("Head.hurt", null, 26, -120, 0, d => PaintHead(d, Face.Hurt)),
            new("Flower", "Body", 4, -208, 7, d =>
            {
                PaintFlower(d, -34, -198, 15, bloom.Lighten(.35f));
                PaintFlower(d, 34, -200, 13, bloom.Lighten(.35f));
                // The big flower is last, because its petals overlap those of both small ones.
                PaintFlower(d, 2, -207, 21, bloom);
            }),
            new("Arm_F", "Body", -62, -94, 8, d => PaintArm(d, -62, -94, -100, -50, green)),
            new("Claw_F", "Arm_F", -100, -56, 12, d => PaintClaws(d, -102, -42)),
            new("Sand", null, 0, 0, 10, d =>
            {
                d.PaintLayer(o =>
                {
                    o.Path(sand,
                        "M-116 0 Q-110 -22 -84 -24 Q-66 -44 -40 -34 Q-14 -46 14 -34 Q44 -46 66 -30 Q98 -28 116 0 " +
                        "Q0 5 -116 0 Z");
                    // The dark band runs past the heap on both sides and below, and is cut to the
                    // heap's outline.
                    o.PaintOnPainted(m => m.Oval(-70, -24, 16, 5, sand.Lighten(.5f)).Oval(-14, -32, 14, 4, sand.Lighten(.5f))
                        .Oval(50, -28, 14, 4, sand.Lighten(.5f)).Path(darkSand, "M-120 -4 Q0 -16 120 -4 L120 12 L-120 12 Z")
                        .Oval(-34, -16, 7, 3, darkSand).Oval(28, -20, 9, 3, darkSand).Oval(82, -14, 6, 3, darkSand));
                }, shadeWidth: 3);
                d.Boulder(-92, -6, 13, darkSand.Lighten(.2f)).Boulder(88, -4, 10, darkSand.Lighten(.2f), 40);
            }),
        ];
    }

    /// <summary>
    /// Builds new clips on each access. Both looping clips end in the pose they start with, or the
    /// loop would jump. In Skill, the bursts start at 1, 1.167, 1.333 and 1.5 seconds;
    /// AlternatePosesFourTimes overwrites the time of the poses it gets, hence their Key(0). The
    /// last burst is back at rest at 1.6, which is when the calm head returns, just before the end
    /// at 1.667. Die never swaps back, so it ends with the hurt face.
    /// </summary>
    private static RigClip[] CrystalClips =>
    [
        new("Idle", 1.3f, isLooping: true, new()
        {
            ["Body"] = AlternatePoses(1.3f, 1, Key(0), Key(0, sx: .985f, sy: 1.03f)),
            ["Head"] = [Key(0), Key(.8f, 0, 2), Key(1.3f)],
            ["Flower"] = [Key(0), Key(.45f, turn: -3), Key(1, turn: 3), Key(1.3f)],
            ["Arm_F"] = AlternatePoses(1.3f, 1, Key(0), Key(0, turn: -3)),
            ["Arm_B"] = AlternatePoses(1.3f, 1, Key(0), Key(0, turn: 3)),
            ["Claw_F"] = [Key(0), Key(.7f, turn: 4), Key(1.3f)],
            ["Claw_B"] = [Key(0), Key(.7f, turn: -4), Key(1.3f)],
        }),
        // The cactus swims through the sand.
        new("Move", .6f, isLooping: true, new()
        {
            ["Body"] = AlternatePoses(.6f, 1, Key(0, 3, -2, -9), Key(0, 3, 4, -3, .98f, 1.03f)),
            ["Flower"] = AlternatePoses(.6f, 1, Key(0, turn: 8), Key(0, turn: 2)),
            ["Head"] = [Key(0, 3, 0, 3)],
            ["Sand"] = AlternatePoses(.6f, 2, Key(0), Key(0, sx: 1.04f, sy: 1.16f)),
            ["Arm_F"] = [Key(0, turn: -30), Key(.3f, turn: 34), Key(.45f, 0, 8, 6), Key(.6f, turn: -30)],
            ["Arm_B"] = [Key(0, turn: 30), Key(.15f, 0, 8, 20), Key(.3f, turn: -12), Key(.6f, turn: 30)],
            ["Claw_F"] = AlternatePoses(.6f, 1, Key(0, turn: -14), Key(0, turn: 22)),
            ["Claw_B"] = AlternatePoses(.6f, 1, Key(0, turn: 22), Key(0, turn: -14)),
        }),
        // Swells up and shakes off its thorns in four bursts.
        new("Skill", 1.667f, isLooping: false, new()
        {
            ["Body"] =
            [
                Key(0), Key(.25f, 0, 0, 0, 1.06f, .88f), Key(.94f, 0, 2, 0, 1.13f, 1.05f),
                .. AlternatePosesFourTimes(Key(0, 0, 0, 0, .95f, 1.08f), Key(0, 0, 0, 0, 1.08f, 1)), Key(1.667f),
            ],
            ["Flower"] = [Key(0), Key(.94f, 0, -3), .. AlternatePosesFourTimes(Key(0, 0, 7, 0, 1.14f, 1.14f), Key(0)), Key(1.667f)],
            ["Head"] = [Key(0), Key(.94f, 0, -3), Key(1, 0, 2), Key(1.667f)],
            ["Arm_F"] =
            [
                Key(0), Key(.25f, turn: 8), Key(.94f, turn: -18), .. AlternatePosesFourTimes(Key(0, turn: -58), Key(0, turn: -40)), Key(1.667f),
            ],
            ["Arm_B"] =
            [
                Key(0), Key(.25f, turn: -8), Key(.94f, turn: 18), .. AlternatePosesFourTimes(Key(0, turn: 58), Key(0, turn: 40)), Key(1.667f),
            ],
            ["Sand"] = [Key(0), Key(.94f, sx: 1.04f, sy: .92f), .. AlternatePosesFourTimes(Key(0, sx: 1.06f, sy: 1.2f), Key(0)), Key(1.667f)],
        }, new(.94f, "Head", "Head.cry"), new(1.6f, "Head", "Head")),
        new("Die", .6f, isLooping: false, new()
        {
            ["Body"] = [Key(0), Key(.1f, -4, 6, 7, .96f, 1.05f, Ease.Out), Key(.6f, 4, 0, -7, 1.1f, .62f, Ease.In)],
            ["Head"] = [Key(0), Key(.1f, -3, 4), Key(.6f, 4, -6)],
            ["Flower"] = [Key(0), Key(.14f, 0, 12, 8), Key(.6f, 10, -14, -40)],
            ["Arm_F"] = [Key(0), Key(.12f, turn: -60), Key(.6f, 0, 6, 10)],
            ["Arm_B"] = [Key(0), Key(.12f, turn: 60), Key(.6f, 0, 10, -16)],
            ["Sand"] = [Key(0), Key(.6f, sx: 1.1f, sy: .86f)],
        }, new RigSwap(0, "Head", "Head.hurt")),
    ];

    /// <summary>Returns the keyframes of four quick moves. Each goes to one pose, and 0.1 seconds later to the resting pose.</summary>
    private static IEnumerable<RigKey> AlternatePosesFourTimes(RigKey movedPose, RigKey restPose) =>
        new[] { 1f, 1.167f, 1.333f, 1.5f }.SelectMany(t => new[] { movedPose with { Time = t, Ease = Ease.Out },
            restPose with { Time = t + .1f } });
}
