/*
 * Builds the ice boss as a jointed puppet from a list of limbs with paint callbacks and a set of
 * clips that move them by name. He has two bodies: the upright one, and a sliding one that the
 * Move clip swaps in while it hides the limbs that the sliding picture already contains. The limb
 * method chooses the colours by the rage flag before it makes the callbacks, which keep them. Art
 * and joints use negative y for height, whereas clip keys raise a limb with positive y.
 */
using Lampwarren.Content.Painting;
using Lampwarren.Engine.Rigs;
using SkiaSharp;
using static Lampwarren.Content.Painting.Creature;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Bosses;

// The boss of the ice: a stout penguin with a crown of ice and a cloak of snow. He faces right.
public static partial class Bosses
{
    /// <summary>
    /// Body carries the tail, wings, cloak and head, and the head carries the crown. The feet have
    /// no parent, so Move and Die need separate tracks to bring them along with the body. Entries
    /// with a dotted name are pictures for swaps, and each shares the joint of the limb it stands
    /// in for, as Body.slide does with (0, -14).
    /// </summary>
    private static Limb[] CreatePenguinLimbs(bool isRaging)
    {
        // Rage turns navy, deep and ice towards purple; the other colours stay as they are.
        SKColor navy = Hex(isRaging ? "#5a4a94" : "#4c69ac"), deep = Hex(isRaging ? "#40306e" : "#34498a"),
            white = Hex("#fbfdff"), shade = Hex("#cfe2f6"), gold = Hex("#ffc23e"), beak = Hex("#ff9a3a"),
            ice = Hex(isRaging ? "#c0a0ff" : "#9fe4ff"), snow = Hex("#eef8ff");

        // The shape is laid out around x and reaches 36 to the right but only 26 to the left, so
        // the toes point the way he faces.
        void PaintFoot(Dots d, float x) => d.PaintLayer(o =>
        {
            o.Path(beak,
                $"M{x - 22} -14 Q{x} -24 {x + 22} -12 Q{x + 36} -6 {x + 32} 0 L{x + 20} -2 L{x + 12} 2 L{x + 2} -2 L{x - 8} 2 L{x - 18} -2 L{x - 26} 0 Z");
        }, shadeWidth: 3);
        // Here side is 1 or -1 and mirrors the wing by changing the sign of each x offset, while y
        // offsets stay the same. Another value would stretch the wing.
        void PaintWing(Dots d, float x, float y, int side, SKColor c) => d.PaintLayer(o =>
        {
            // For Wing_B, with x 66 and side 1, the outer edge passes x 100. For Wing_F, with x
            // -56 and side -1, it passes -90.
            o.Path(c, $"M{x - side * 12} {y - 12} Q{x + side * 22} {y - 10} {x + side * 34} {y + 36} "
                + $"Q{x + side * 42} {y + 76} {x + side * 28} {y + 92} Q{x + side * 10} {y + 80} {x - side * 4} {y + 48} "
                + $"Q{x - side * 20} {y + 14} {x - side * 12} {y - 12} Z");
            // The icy tip has a jagged upper edge between y + 66 and y + 74 and runs on to y +
            // 100, below the wing's end at about y + 92. PaintOnPainted has to trim the rest.
            o.PaintOnPainted(m => m.Path(ice,
                    $"M{x + side * 44} {y + 66} L{x + side * 30} {y + 74} L{x + side * 22} {y + 66} L{x + side * 12} {y + 74} "
                    + $"L{x + side * 20} {y + 100} L{x + side * 44} {y + 100} Z")
                .Line(c.Lighten(.2f), 3, x + side * 12, y + 4, x + side * 22, y + 32, x + side * 26, y + 56));
        }, shadeWidth: 4);
        void PaintHead(Dots d, Face face)
        {
            d.PaintLayer(o =>
            {
                o.Path(navy, "M-52 -140 Q-56 -206 8 -208 Q68 -206 68 -142 Q66 -108 8 -106 Q-50 -108 -52 -140 Z");
                // The two upright ovals and the wide one below merge into a single white face.
                // They sit right of the head's middle, which turns the face to the right, and the
                // gold patches mark the side of the head behind it.
                o.PaintOnPainted(m => m.Oval(2, -144, 25, 28, white).Oval(42, -144, 25, 28, white).Oval(22, -120, 44, 20, white)
                    .Oval(-46, -126, 15, 22, gold).Oval(-46, -118, 10, 14, gold.Lighten(.5f)));
            }, shadeWidth: 5);
            // The eyes lie 22 to each side of x 24, at 2 and 46, so they fall on the two white
            // ovals. In rage the last argument is the white of the face around them.
            d.BigEyes(24, -150, 22, 10, face, Hex(isRaging ? "#c070ff" : "#58a8e8"), isRaging ? white : null)
                .Oval(-10, -130, 7, 4, CheekColour).Oval(58, -130, 6, 4, CheekColour);
            // Faces that come after Asleep in the enum get an open lower beak, so reordering Face
            // would change who opens his mouth.
            if (face > Face.Asleep)
                d.PaintLayer(o =>
                {
                    o.Path(beak.Darken(.2f), "M10 -132 L46 -132 L32 -112 L22 -112 Z");
                    o.PaintOnPainted(m => m.Path(MouthInsideColour, "M15 -132 L41 -132 L30 -118 L24 -118 Z"));
                }, shadeWidth: 0);
            // The upper beak has to follow the open mouth. It reaches down to about y -120 and
            // covers the mouth's top edge at -132, so only the lower part shows.
            d.PaintLayer(o =>
            {
                o.Path(beak, "M6 -138 Q26 -150 48 -138 Q44 -126 28 -120 Q12 -126 6 -138 Z");
                o.PaintOnPainted(m => m.Path(beak.Lighten(.5f), "M10 -138 Q22 -146 32 -143 L24 -136 Z"));
            }, shadeWidth: 2);
        }

        return
        [
            new("Foot_B", ParentName: null, JointX: 34, JointY: -12, Order: 2, d => PaintFoot(d, 36)),
            new("Foot_F", null, -30, -12, 3, d => PaintFoot(d, -32)),
            new("Body", null, 0, -14, 5, d => d.PaintLayer(o =>
            {
                o.Path(navy, "M-62 -14 Q-92 -60 -66 -116 Q-40 -150 4 -150 Q54 -150 74 -112 Q94 -56 64 -14 Q0 6 -62 -14 Z");
                // The belly is centred on x 18 instead of 0, which turns it to the right like the
                // face. The short bent lines are feather marks on it.
                o.PaintOnPainted(m => m.Oval(18, -62, 56, 64, white).Oval(16, -12, 50, 14, shade).Line(shade, 2, 0, -44, 5, -40, 10, -44)
                    .Line(shade, 2, 30, -36, 35, -32, 40, -36).Line(shade, 2, 12, -26, 17, -22, 22, -26)
                    .Line(shade, 2, 42, -60, 47, -56, 52, -60));
            }, shadeWidth: 6)),
            // The penguin's body while he slides on his belly
            new("Body.slide", null, 0, -14, 0, d =>
            {
                // Move hides the Tail limb, so this picture brings a tail, painted first so that
                // the body covers its root.
                d.PaintLayer(o => o.Path(deep, "M-104 -52 L-136 -62 L-130 -52 L-140 -42 L-104 -36 Z"), shadeWidth: 3);
                d.PaintLayer(o =>
                {
                    // This body is about 104 high, against 150 for the upright one. The offsets of
                    // Head, Wing_F and the feet in Move are fitted to this outline, so a change
                    // here calls for a change there.
                    o.Path(navy, "M-118 -40 Q-96 -100 -20 -104 Q56 -104 70 -50 Q66 -2 10 0 L-70 0 Q-116 -4 -118 -40 Z");
                    // The belly runs from x -130 to 90, wider than the body on both sides, and is
                    // cut to shape by PaintOnPainted.
                    o.PaintOnPainted(m => m.Path(white, "M-130 -14 Q-40 -42 90 -26 L90 4 L-130 4 Z")
                        .Path(shade, "M-130 -6 Q-30 -10 90 -8 L90 4 L-130 4 Z")
                        .Line(navy.Lighten(.2f), 4, -84, -72, -50, -88, -14, -92));
                }, shadeWidth: 6);
                // Cloak
                d.PaintLayer(o =>
                {
                    // Five overlapping balls of snow stand in for the Cloak limb, which is hidden
                    // during the slide. They go down in steps of 16 from y -100 to -36, and the
                    // sine bends the row: x is about 21 at the top and 32 at the fourth ball.
                    for (int i = 0; i < 5; i++) o.Oval(18 + 14 * MathF.Sin((i + .5f) / 7 * MathF.PI), -100 + i * 16, 13, 13, snow);
                }, shadeWidth: 4);
            }),
            new("Tail", "Body", -62, -20, 4, d => d.PaintLayer(o => o.Path(deep, "M-52 -34 L-92 -16 L-84 -12 L-94 -4 L-48 -8 Z"), shadeWidth: 3)),
            new("Wing_B", "Body", 66, -104, 4, d => PaintWing(d, 66, -104, 1, deep)),
            new("Cloak", "Body", 4, -112, 6, d =>
            {
                d.PaintLayer(o =>
                {
                    // Nine balls, 16 apart and 14 in radius, overlap into one collar. The half
                    // step in the sine makes the row symmetrical: the ends lie at about y -104 and
                    // the middle ball, with i at 4, at -94, so the collar sags across the chest.
                    for (int i = 0; i < 9; i++) o.Oval(-60 + i * 16, -106 + 12 * MathF.Sin((i + .5f) / 9 * MathF.PI), 14, 14, snow);
                }, shadeWidth: 4);
                // Clasp with a jewel
                d.Shard(8, -76, halfWidth: 7, height: 18, degrees: 180, ice).PaintLayer(o =>
                {
                    o.Oval(8, -92, 11, 10, gold);
                    o.PaintOnPainted(m => m.Oval(5, -95, 4, 3, gold.Lighten(.7f)));
                }, shadeWidth: 2);
            }),
            new("Head", "Body", 6, -118, 7, d => PaintHead(d, Face.Calm)),
            new("Head.asleep", null, 6, -118, 0, d => PaintHead(d, Face.Asleep)),
            new("Head.cry", null, 6, -118, 0, d => PaintHead(d, Face.Cry)),
            new("Head.hurt", null, 6, -118, 0, d => PaintHead(d, Face.Hurt)),
            new("Crown", "Head", 8, -198, 8, d =>
            {
                // Ice
                d.Shard(-18, -196, 7, 26, -20, ice).Shard(36, -196, 7, 26, 20, ice).Shard(-5, -200, 7, 30, -8, ice)
                    .Shard(23, -200, 7, 30, 8, ice).Shard(9, -199, 8, 33, 0, ice);
                // Golden band with a jewel
                d.PaintLayer(o =>
                {
                    // The band comes after the shards and hides their lower ends, which lie
                    // between y -196 and -200.
                    o.Path(gold, "M-28 -204 Q8 -192 46 -204 L44 -190 Q8 -178 -26 -190 Z");
                    o.PaintOnPainted(m => m.Line(gold.Lighten(.6f), 2, -26, -200, 8, -190, 30, -194));
                }, shadeWidth: 2);
                // The jewel is a layer of its own, painted after the band so that it lies on top.
                d.PaintLayer(o =>
                {
                    o.Oval(9, -190, 6, 6, Hex("#f0607a"));
                    o.PaintOnPainted(m => m.Rect(6, -194, 3, 3, White));
                }, shadeWidth: 0);
            }),
            new("Wing_F", "Body", -58, -106, 9, d => PaintWing(d, -56, -106, -1, navy)),
        ];
    }

    /// <summary>
    /// Builds new clips on each read. In Move the head still hangs from the upright joint, so its
    /// track takes it 58 forward and 84 down, from (6, -118) to about (64, -34). A swap to null
    /// hides a limb. In Skill, Wing_B is raised by 150 degrees at .13 and comes down to 56 at .21;
    /// the crown peaks later, at .26, as if thrown up by the movement. Die turns the body by 82
    /// degrees around a joint near the feet, so it also lifts it by 64 to make room for the half
    /// that now points down.
    /// </summary>
    private static RigClip[] PenguinClips =>
    [
        new("Idle", 1.4f, isLooping: true, new()
        {
            ["Body"] = AlternatePoses(1.4f, 1, Key(0), Key(0, sx: .99f, sy: 1.03f)),
            ["Head"] = [Key(0), Key(.45f, 0, 1, 2), Key(1.1f, 0, 1, -2), Key(1.4f)],
            ["Crown"] = [Key(0), Key(.85f, 0, 1.5f), Key(1.4f)],
            ["Wing_F"] = AlternatePoses(1.4f, 1, Key(0), Key(0, turn: -5)),
            ["Wing_B"] = AlternatePoses(1.4f, 1, Key(0), Key(0, turn: 5)),
            ["Tail"] = AlternatePoses(1.4f, 2, Key(0), Key(0, turn: -8)),
        }),
        new("Move", .6f, isLooping: true, new()
        {
            ["Body"] = AlternatePoses(.6f, 1, Key(0, -6, 0, 0), Key(0, -6, 3, 2)),
            ["Head"] = AlternatePoses(.6f, 1, Key(0, 58, -84, 4), Key(0, 58, -81, 0)),
            ["Crown"] = AlternatePoses(.6f, 1, Key(0, 0, 0, 4), Key(0, 0, 3, 7)),
            ["Wing_F"] = AlternatePoses(.6f, 1, Key(0, 48, -24, -52, .9f, .9f), Key(0, 48, -24, -74, .9f, .9f)),
            ["Foot_F"] = AlternatePoses(.6f, 2, Key(0, -90, 18, -66), Key(0, -90, 22, -92)),
            ["Foot_B"] = AlternatePoses(.6f, 2, Key(0, -150, 40, -92), Key(0, -150, 36, -66)),
        }, new(0, "Body", "Body.slide"), new(0, "Tail", null), new(0, "Cloak", null), new(0, "Wing_B", null)),
        // The penguin throws with the wing on the far side.
        new("Skill", .8f, isLooping: false, new()
        {
            ["Body"] =
            [
                Key(0), Key(.13f, -4, -4, 9, 1.03f, .95f, Ease.Out), Key(.21f, 7, 3, -12, .97f, 1.05f, Ease.In),
                Key(.36f, 6, 0, -10), Key(.8f),
            ],
            ["Head"] = [Key(0), Key(.13f, -3, 0, -4), Key(.21f, 4, 0, 8), Key(.36f, 4, 0, 6), Key(.8f)],
            ["Crown"] = [Key(0), Key(.26f, 0, 9, 5), Key(.4f, 0, -1), Key(.8f)],
            ["Wing_B"] =
            [
                Key(0), Key(.13f, 0, 4, 150, ease: Ease.Out), Key(.21f, 8, 0, 56, 1.1f, 1.15f, Ease.In),
                Key(.36f, 6, 0, 40, 1.05f, 1.05f), Key(.8f),
            ],
            ["Wing_F"] = [Key(0), Key(.13f, turn: -30), Key(.21f, turn: -84), Key(.36f, turn: -70), Key(.8f)],
            ["Foot_F"] = [Key(0), Key(.21f, -4, 2, -14), Key(.4f, -3, 1, -8), Key(.8f)],
        }, new(.16f, "Head", "Head.cry"), new(.5f, "Head", "Head")),
        new("Die", .6f, isLooping: false, new()
        {
            ["Body"] =
            [
                Key(0), Key(.1f, -6, 6, 8, ease: Ease.Out), Key(.45f, 30, 58, 72, ease: Ease.In),
                Key(.6f, 34, 64, 82, 1.04f, .96f),
            ],
            ["Head"] = [Key(0), Key(.1f, -2, 2, 8), Key(.6f, 0, 0, -12)],
            ["Crown"] = [Key(0), Key(.16f, -4, 20, 10, ease: Ease.Out), Key(.6f, -24, 44, 50)],
            ["Wing_F"] = [Key(0), Key(.14f, turn: -90), Key(.6f, turn: -4)],
            ["Wing_B"] = [Key(0), Key(.14f, turn: 90), Key(.6f, turn: 50)],
            ["Foot_F"] = [Key(0), Key(.45f, 74, 26, 70), Key(.6f, 80, 26, 82)],
            ["Foot_B"] = [Key(0), Key(.45f, 12, 82, 70), Key(.6f, 16, 84, 82)],
        }, new RigSwap(0, "Head", "Head.hurt")),
    ];
}
