/*
 * Draws and animates a floating, robed boss as a rig. CreateSanctuaryBossLimbs picks the colours
 * for the calm or raging mood and returns limbs, each with a joint, an order and a callback that
 * paints it, while SanctuaryClips returns the motions. The two sides meet through limb names: the
 * dictionary keys and swaps of a clip have to match names in the limb list. Painting coordinates
 * grow downwards, with the ground near 0, but the offsets in clip keys count upwards, so a
 * positive y in a key lifts a limb.
 */
using Lampwarren.Content.Painting;
using Lampwarren.Engine.Rigs;
using SkiaSharp;
using static Lampwarren.Content.Painting.Creature;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Bosses;

// The boss of the sanctuary: a white hind in a robe, with one long horn and a mane of light. She faces left.
public static partial class Bosses
{
    /// <summary>
    /// The paint callbacks capture the colours and isRaging, so a set of limbs keeps the mood it
    /// was created with. A change of mood takes a second call with the other value.
    /// </summary>
    private static Limb[] CreateSanctuaryBossLimbs(bool isRaging)
    {
        SKColor coat = Hex("#fff8f0"), mint = Hex(isRaging ? "#e88ab0" : "#a4e6c4"),
            deep = Hex(isRaging ? "#a8487e" : "#5fb0a4"), robe = Hex(isRaging ? "#7a4a8c" : "#e9fbf0"), gold = Hex("#ffd46a"),
            horn = Hex(isRaging ? "#ff7a9a" : "#ffe9a8");
        // The mane and the hem of the robe both index this array from 0 to 4, and the orb, the
        // jewel and the shards pick single entries, so it needs at least five colours. A new order
        // recolours those parts together.
        SKColor[] light = [Hex("#ff9ab0"), Hex("#ffd06a"), Hex("#b8ec88"), Hex("#7fd8f0"), Hex("#b89af4")];

        // One strand of the mane: a wavy ribbon that ends in a curl
        void PaintStrand(Dots d, float x, float y, float length, float degrees, SKColor c) =>
            d.PaintAt(x, y, degrees, q => q.PaintLayer(o => o.Path(c,
                    $"M-8 0 Q16 {length * .3f} -2 {length * .62f} Q-8 {length * .85f} 10 {length} Q-20 {length * .95f} -16 {length * .62f} "
                    + $"Q-4 {length * .34f} -20 {length * .04f} Z"),
                shadeWidth: 3));
        // The side is -1 or 1 and mirrors the hand and the cuff around x. For the front arm, x =
        // 28 and y = -126 put the hand at 54, -82 and the end of the cuff at 70, -84. The shoulder
        // edge at x - 12 ignores the side.
        void PaintSleeve(Dots d, float x, float y, int side)
        {
            // The hand goes first, so that the sleeve painted after it covers its upper part.
            d.PaintLayer(o => o.Oval(x + side * 26, y + 44, 9, 11, coat), shadeWidth: 2);
            d.PaintLayer(o =>
            {
                o.Path(robe,
                    $"M{x - 12} {y - 8} Q{x + side * 26} {y} {x + side * 42} {y + 42} Q{x + side * 20} {y + 48} {x + side * 4} {y + 70} "
                    + $"Q{x - side * 16} {y + 40} {x - 12} {y - 8} Z");
                // The trim runs past the outline of the sleeve, because only the part that falls
                // on paint already in this layer is meant to show. Other details passed to
                // PaintOnPainted overrun their shapes in the same way.
                o.PaintOnPainted(m => m.Path(mint,
                    $"M{x + side * 50} {y + 32} Q{x + side * 18} {y + 38} {x - side * 2} {y + 62} L{x + side * 4} {y + 84} L{x + side * 54} {y + 50} Z"));
            }, shadeWidth: 3);
        }
        // Paints from back to front: far ear, skull, near ear, then the features. The horn is
        // missing here because it is a limb of its own, so the variants of the head don't repaint
        // it.
        void PaintHead(Dots d, Face face)
        {
            // Ear at the back
            d.PaintLayer(o =>
            {
                o.Path(coat, $"M20 -184 Q30 -206 52 -206 Q48 -184 26 -174 Z");
                o.PaintOnPainted(m => m.Path(mint, $"M26 -184 Q34 -198 48 -202 Q42 -188 28 -178 Z"));
            }, shadeWidth: 2);
            // Head
            d.PaintLayer(o =>
            {
                o.Path(coat,
                    "M-58 -150 Q-60 -166 -44 -174 Q-36 -204 0 -204 Q36 -202 38 -168 Q36 -136 2 -134 " +
                    "Q-14 -134 -26 -138 Q-54 -134 -58 -150 Z");
                o.PaintOnPainted(m =>
                    m.Oval(-50, -146, 14, 12, mint.Lighten(.55f)).Path(Mix(coat, deep, .2f), "M-60 -142 Q0 -130 40 -150 L40 -130 L-60 -130 Z"));
            }, shadeWidth: 4);
            // Ear at the front
            d.PaintLayer(o =>
            {
                o.Path(coat, $"M2 -194 Q-2 -214 12 -224 Q24 -206 18 -190 Z");
                o.PaintOnPainted(m => m.Path(mint, $"M7 -194 Q4 -210 12 -218 Q18 -206 14 -192 Z"));
            }, shadeWidth: 2);
            // Face
            d.Rect(-56, -154, 4, 3, Ink);
            // Only a calm face outside the rage has shut eyes with lashes. A raging calm face
            // falls through to the open red eyes below, so the mood changes the drawing here as
            // well as the colours.
            if (face == Face.Calm && !isRaging)
                d.Line(Ink, 2.6f, -34, -166, -28, -161, -20, -163).Line(Ink, 2.6f, 0, -162, 8, -157, 18, -161)
                    .Line(Ink, 2, -36, -165, -40, -168).Line(Ink, 2, 18, -161, 23, -165);
            else
            {
                if (face == Face.Hurt) d.BigEyes(-8, -164, 18, 7.5f, face, deep);
                else d.BigEye(-26, -164, 6.5f, Hex(isRaging ? "#ff4a7a" : "#4ab0a4"), -1, isRaging ? coat : null)
                    .BigEye(9, -162, 9, Hex(isRaging ? "#ff4a7a" : "#4ab0a4"), 1, isRaging ? coat : null);
            }
            d.Oval(16, -148, 7, 4, CheekColour);
            // The mouth depends on the face alone. A raging boss with a calm face has open eyes
            // but still a closed mouth.
            if (face == Face.Calm) d.Line(Ink, 2, -50, -143, -42, -140, -34, -143);
            else d.PaintLayer(o => o.Oval(-42, -141, 6, 5, MouthInsideColour), shadeWidth: 0);
            // Jewel on the forehead
            d.PaintLayer(o => o.Path(light[3], "M-14 -190 L-8 -182 L-14 -172 L-20 -182 Z")
                .PaintOnPainted(m => m.Path(White, "M-14 -190 L-20 -182 L-14 -182 Z")), shadeWidth: 0);
        }

        // Head.cry and Head.hurt share the joint of Head, so the swaps in SanctuaryClips can
        // exchange the picture without a jump. They have no parent because they only stand in for
        // Head. Move the three joints together.
        return
        [
            new("Body", ParentName: null, JointX: 4, JointY: -120, Order: 4, d =>
            {
                d.PaintLayer(o =>
                {
                    o.Path(robe,
                        "M-22 -138 Q6 -150 30 -136 Q48 -90 66 -50 Q76 -24 92 -14 Q66 -8 56 -18 Q50 0 30 0 " +
                        "Q22 -4 18 -14 Q6 6 -14 -2 Q-20 -6 -22 -16 Q-36 2 -54 -6 Q-44 -14 -42 -34 Q-34 -90 -22 -138 Z");
                    // Stripes of light along the hem
                    for (int i = 0; i < 5; i++)
                    {
                        // The stripes start at -44, -37, -30, -23 and -16. Each is 8 high but the
                        // step is 7, so neighbours overlap by 1 and no robe shows between them.
                        float y = -44 + i * 7;
                        SKColor c = light[i];
                        o.PaintOnPainted(m => m.Path(c,
                            $"M-70 {y + 8} Q-20 {y - 10} 10 {y + 4} Q40 {y + 16} 100 {y - 6} L100 {y + 2} Q40 {y + 24} 10 {y + 12} "
                            + $"Q-20 {y - 2} -70 {y + 16} Z"));
                    }
                    // Folds
                    o.PaintOnPainted(m => m.Line(Mix(robe, deep, .35f), 2, -6, -130, -18, -84, -20, -56)
                        .Line(Mix(robe, deep, .35f), 2, 20, -130, 34, -86, 44, -58)
                        .Line(Mix(robe, deep, .35f), 2, 8, -96, 10, -54));
                }, shadeWidth: 5);
                // Belt
                d.PaintLayer(o => { o.Path(gold, "M-30 -106 Q4 -92 42 -106 L44 -97 Q4 -82 -32 -97 Z"); }, shadeWidth: 2);
            }),
            new("Mane", "Body", 24, -176, 3, d =>
            {
                // The strands fan out behind the head. The first starts at 22, -196 with length 96
                // and -62 degrees, the last at 34, -160 with length 76 and -14 degrees, and later
                // strands lie over earlier ones.
                for (int i = 0; i < 5; i++) PaintStrand(d, 22 + i * 3, -196 + i * 9, 96 - i * 5, -62 + i * 12, light[i]);
            }),
            new("Arm_B", "Body", -14, -128, 3, d => PaintSleeve(d, -14, -126, -1)),
            new("Collar", "Body", 4, -136, 5, d => d.PaintLayer(o =>
            {
                // Half a step is added to i to keep the arc symmetrical: the outer ovals sink by
                // about 1.6 and the two in the middle by about 5.8. The ovals are 20 wide and 12
                // apart, so they join into one frill.
                for (int i = 0; i < 6; i++) o.Oval(-26 + i * 12, -134 + 6 * MathF.Sin((i + .5f) / 6 * MathF.PI), 10, 11, mint);
            }, shadeWidth: 3)),
            new("Head", "Body", 10, -140, 7, d => PaintHead(d, Face.Calm)),
            new("Head.cry", null, 10, -140, 0, d => PaintHead(d, Face.Cry)),
            new("Head.hurt", null, 10, -140, 0, d => PaintHead(d, Face.Hurt)),
            new("Horn", "Head", -12, -196, 6, d => d.PaintLayer(o =>
            {
                o.Path(horn, "M-20 -190 L-30 -236 L-2 -196 Z");
                o.PaintOnPainted(m => m.Line(horn.Darken(.25f), 2, -24, -200, -2, -204).Line(horn.Darken(.25f), 2, -26, -212, -8, -216)
                    .Line(horn.Darken(.25f), 2, -28, -224, -14, -226).Path(White, "M-20 -190 L-30 -236 L-16 -200 Z"));
            }, shadeWidth: 0)),
            new("Arm_F", "Body", 28, -128, 8, d => PaintSleeve(d, 28, -126, 1)),
            new("Orb", "Body", -4, -72, 9, d =>
            {
                d.PaintLayer(o =>
                {
                    o.Oval(-4, -74, 14, 14, light[3]);
                    o.PaintOnPainted(m => m.Oval(-1, -69, 10, 8, light[4]).Oval(-9, -79, 5, 4, White));
                }, shadeWidth: 0);
            }),
            new("Flash", "Head", -30, -238, 12, d =>
            {
                // The star is drawn around its own origin and then moved to the joint, just above
                // the tip of the horn, so that the clip spins and scales it about its centre. It
                // stays hidden until a swap in the Skill clip shows it.
                d.PaintAt(-30, -238, degrees: 0, q => q.Path(Hex("#fff3b0"), "M0 -26 L5 -6 L26 0 L5 6 L0 26 L-5 6 L-26 0 L-5 -6 Z")
                    .Path(White, "M0 -16 L3 -3 L16 0 L3 3 L0 16 L-3 3 L-16 0 L-3 -3 Z"));
            }, StartsHidden: true) { IsGlowing = true },
            new("Shards", "Body", 4, -150, 1, d => d.Shard(-74, -120, halfWidth: 6, height: 26, degrees: -14, light[0])
                .Shard(80, -168, 6, 28, 20, light[3]).Shard(-62, -186, 5, 22, -20, light[1])
                .Shard(62, -221, 5, 22, 12, light[4])),
        ];
    }

    /// <summary>
    /// Each read builds new clips. Skill peaks at 0.92 seconds, and the keys of the body, head,
    /// arms, orb and shards at that time have to move together if the moment changes. The swaps
    /// follow it: the head cries from 0.84 to 1.2, and the flash is visible from 0.9 to 1.1, where
    /// a null name hides it again. Apart from the hidden flash, the limbs end Skill in their rest
    /// pose, while Die ends in a collapsed one.
    /// </summary>
    private static RigClip[] SanctuaryClips =>
    [
        CreateFloatingClip("Idle", 1.5f, 0),
        CreateFloatingClip("Move", .8f, 9),
        // Gathers light between the sleeves. The horn flashes after 0.92 seconds, because the ring of light appears at that moment.
        new("Skill", 1.417f, isLooping: false, new()
        {
            ["Body"] =
            [
                Key(0), Key(.3f, 2, -4, -4, 1.02f, .97f), Key(.85f, 2, 6, -7, .98f, 1.04f),
                Key(.92f, -6, 8, 8, .98f, 1.04f, Ease.In), Key(1.08f, -5, 7, 7), Key(1.417f),
            ],
            ["Head"] =
            [
                Key(0), Key(.3f, 0, -2, 8), Key(.85f, 2, 0, -10), Key(.92f, -4, 0, 7, ease: Ease.In), Key(1.08f, -4, 0, 6),
                Key(1.417f),
            ],
            ["Arm_F"] =
            [
                Key(0), Key(.3f, turn: -14), Key(.85f, turn: 62), Key(.92f, turn: 96, ease: Ease.In), Key(1.08f, turn: 90),
                Key(1.417f),
            ],
            ["Arm_B"] =
            [
                Key(0), Key(.3f, turn: 14), Key(.85f, turn: -62), Key(.92f, turn: -96, ease: Ease.In), Key(1.08f, turn: -90),
                Key(1.417f),
            ],
            ["Orb"] =
            [
                Key(0), Key(.3f, 0, 0, 0, .8f, .8f), Key(.85f, 0, 8, 0, 1.7f, 1.7f), Key(.92f, 0, 10, 0, .4f, .4f),
                Key(1.1f, 0, 4, 0, .6f, .6f), Key(1.417f),
            ],
            ["Mane"] = [Key(0), Key(.85f, turn: 16), Key(.94f, 0, 0, 26, 1.12f), Key(1.12f, turn: 10), Key(1.417f)],
            ["Shards"] = [Key(0), Key(.85f, 0, 8, 24, .8f, .8f), Key(.92f, 0, 10, 30, 1.25f, 1.25f, Ease.In), Key(1.417f)],
            ["Flash"] =
            [
                Key(0, sx: .3f, sy: .3f), Key(.9f, 0, 0, 0, .3f, .3f), Key(.95f, 0, 0, 20, 1.2f, 1.2f, Ease.Out),
                Key(1.1f, 0, 0, 60, .3f, .3f),
            ],
        }, new(.84f, "Head", "Head.cry"), new(.9f, "Flash", "Flash"), new(1.1f, "Flash", null),
            new(1.2f, "Head", "Head")),
        new("Die", .6f, isLooping: false, new()
        {
            ["Body"] = [Key(0), Key(.1f, 6, 8, -9, ease: Ease.Out), Key(.6f, 0, -26, 6, 1.12f, .74f, Ease.In)],
            ["Head"] = [Key(0), Key(.1f, 2, 2, -12), Key(.6f, -4, -10, 16)],
            ["Mane"] = [Key(0), Key(.14f, turn: 24), Key(.6f, turn: -24)],
            ["Arm_F"] = [Key(0), Key(.12f, turn: 50), Key(.6f, turn: 4)],
            ["Arm_B"] = [Key(0), Key(.12f, turn: -50), Key(.6f, turn: -4)],
            ["Orb"] = [Key(0), Key(.2f, 0, 10), Key(.6f, -30, -50, 0, .8f, .8f, Ease.In)],
            ["Shards"] = [Key(0), Key(.15f, 0, 6, 0, 1.2f, 1.2f), Key(.6f, 0, -60, 0, 1.3f, .8f, Ease.In)],
        }, new RigSwap(0, "Head", "Head.hurt")),
    ];

    /// <summary>
    /// Builds a looping clip, so the written-out tracks end on the values they start with;
    /// otherwise the loop would jump. The body hovers between 2 and 8 above its rest height. The
    /// head turns back by 0.6 of the lean to stay more upright: with a lean of 9 it starts at -5.4,
    /// which leaves 3.6 degrees. Head and mane reach their extremes at fractions of the length, at
    /// 0.9 seconds for the head when the length is 1.5, so they don't move in step with the body.
    /// </summary>
    private static RigClip CreateFloatingClip(string name, float length, float lean) => new(name, length, isLooping: true, new()
    {
        ["Body"] = AlternatePoses(length, 1, Key(0, 0, 2, lean), Key(0, 0, 8, lean, .99f, 1.02f)),
        ["Head"] = [Key(0, turn: -lean * .6f), Key(length * .6f, 0, 2, 1 - lean * .6f), Key(length, turn: -lean * .6f)],
        ["Mane"] =
        [
            Key(0, turn: lean), Key(length * .35f, 0, 0, lean + 6, 1.04f), Key(length * .85f, 0, 0, lean - 5, .98f),
            Key(length, turn: lean),
        ],
        ["Orb"] = AlternatePoses(length, 1, Key(0), Key(0, 0, 5, 0, 1.06f, 1.06f)),
        ["Arm_F"] = AlternatePoses(length, 1, Key(0, turn: lean), Key(0, turn: lean + 6)),
        ["Arm_B"] = AlternatePoses(length, 1, Key(0, turn: lean), Key(0, turn: lean - 6)),
        ["Shards"] = AlternatePoses(length, 1, Key(0, 0, 4, -3), Key(0, 0, -6, 3)),
    });
}
