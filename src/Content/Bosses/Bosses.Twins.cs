/*
 * Draws and animates a pair of bosses, a bat seen from the front and a dragon seen from the side.
 * For each there is a method that returns the painted limbs in calm or raging colours and a
 * property that returns the clips, which address those limbs by name. The clips hold keys for
 * position, turn and scale, plus swaps that exchange the picture of the head. In the keys a
 * positive y lifts a limb and a positive turn is anticlockwise, so mirrored wings need opposite
 * signs. Looping clips end on the pose they start with.
 */
using Lampwarren.Content.Painting;
using Lampwarren.Engine.Rigs;
using SkiaSharp;
using static Lampwarren.Content.Painting.Creature;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Bosses;

// The twins of hell: a violet bat with glowing wings, seen from the front, and a dragon of embers that faces right.
public static partial class Bosses
{
    /// <summary>
    /// Rage changes only colours here, so both moods share the same shapes and joints and can be
    /// played with the same clips.
    /// </summary>
    private static Limb[] CreateBatLimbs(bool isRaging)
    {
        SKColor fur = Hex(isRaging ? "#a8427c" : "#8a62cc"), deep = Hex(isRaging ? "#6e2c5c" : "#5c3f9c"),
            pale = Hex(isRaging ? "#ffb8b0" : "#dcc4f6"), skin = Hex(isRaging ? "#ff6a4a" : "#f0708c"), bone = Hex("#fff0d8");

        // The inner half of a wing. Its skin glows in the light of the fires of hell.
        void PaintWing(Dots d, int s) => d.PaintLayer(o =>
        {
            // Multiplying x by s, which is -1 or 1, mirrors the whole wing. The root lies at 22
            // beside the body, and the upper outer corner at 78, -140 is close to the joint of the
            // tip at 77, -136.
            o.Path(skin, $"M{s * 22} -92 L{s * 78} -140 Q{s * 84} -92 {s * 72} -50 Q{s * 60} -66 {s * 50} -48 Q{s * 40} -62 {s * 26} -52 Z");
            o.PaintOnPainted(m => m.Path(skin.Darken(.3f), $"M{s * 22} -70 Q{s * 50} -70 {s * 84} -64 L{s * 84} -40 L{s * 22} -40 Z")
                .Line(deep, 3, s * 76, -134, s * 50, -48));
            // The arm bone comes last, so it covers the raw upper edge of the skin. It ends at 78,
            // -138, where the bone of the outer half takes over, so the two strokes meet at the
            // joint.
            o.Line(fur, 9, s * 22, -92, s * 48, -122, s * 78, -138);
        }, shadeWidth: 3);
        // The outer half of a wing, with a claw
        void PaintWingTip(Dots d, int s) => d.PaintLayer(o =>
        {
            // The skin reaches inwards to 56 at its lower edge, while the inner half extends to
            // about 72 there. This overlap keeps a gap from opening when the tip turns against the
            // wing.
            o.Path(skin,
                $"M{s * 76} -140 Q{s * 116} -138 {s * 142} -104 Q{s * 146} -76 {s * 134} -40 Q{s * 122} -64 {s * 110} -46 Q{s * 98} -64 {s * 84} -40 "
                + $"Q{s * 74} -54 {s * 56} -58 Z");
            o.PaintOnPainted(m => m.Path(skin.Darken(.3f), $"M{s * 50} -70 Q{s * 110} -74 {s * 146} -64 L{s * 146} -36 L{s * 50} -36 Z")
                .Line(deep, 3, s * 78, -136, s * 84, -42).Line(deep, 3, s * 78, -136, s * 110, -48));
            o.Line(fur, 8, s * 76, -138, s * 112, -130, s * 141, -104);
        }, shadeWidth: 3).PaintLayer(o => o.Spike(s * 78, -138, s * 70, -158, 10, bone), shadeWidth: 2);
        void PaintHead(Dots d, Face face)
        {
            // The step of 2 takes s from -1 straight to 1, one pass for each ear. The ears come
            // before the skull, which then covers their bases.
            for (int s = -1; s <= 1; s += 2)
                d.PaintLayer(o =>
                {
                    o.Path(fur, $"M{s * 10} -116 Q{s * 18} -152 {s * 44} -166 Q{s * 58} -130 {s * 44} -96 Z");
                    o.PaintOnPainted(m => m.Path(skin, $"M{s * 22} -116 Q{s * 28} -144 {s * 42} -158 Q{s * 50} -130 {s * 40} -106 Z"));
                }, shadeWidth: 3);
            d.PaintLayer(o =>
            {
                o.Path(fur, "M-48 -84 Q-50 -128 0 -130 Q50 -128 48 -84 Q46 -50 0 -48 Q-46 -50 -48 -84 Z");
                o.PaintOnPainted(m => m.Oval(0, -58, 28, 17, pale).Path(deep, "M-7 -134 L-3 -112 L0 -120 L3 -112 L7 -134 Z"));
            }, shadeWidth: 5);
            d.BigEyes(0, -88, 22, 10, face, Hex(isRaging ? "#ff3a2e" : "#ffb03a"), fur).Oval(-36, -70, 7, 4, CheekColour).Oval(36, -70, 7, 4, CheekColour);
            d.PaintLayer(o => o.Path(skin, "M-6 -77 L6 -77 L0 -70 Z"), shadeWidth: 0);
            // This comparison relies on the numeric order of Face. Values up to Asleep get the
            // closed mouth with two fangs, and higher ones get the roaring mouth. A new face
            // placed before Asleep in the enum would therefore have a closed mouth.
            if (face <= Face.Asleep)
                d.Line(Ink, 2, -14, -66, -6, -62, 0, -65, 6, -62, 14, -66)
                    .Path(White, "M-11 -64 L-5 -63 L-9 -54 Z M11 -64 L5 -63 L9 -54 Z");
            else d.RoaringMouth(0, -60, 14, 10);
        }

        // The wings hang from the body and the tips hang from the wings, so a tip's own turn comes
        // on top of its wing's turn. The variants of the head repeat the joint of Head, which lets
        // a swap change the face without moving it.
        return
        [
            new("Body", ParentName: null, JointX: 0, JointY: -60, Order: 5, d =>
            {
                // Legs and feet go before the torso, whose lower edge at -12 hides the tops of the
                // legs at -22.
                d.PaintLayer(o => o.Line(deep, 7, -13, -22, -15, -8).Line(deep, 7, 13, -22, 15, -8), shadeWidth: 2);
                d.PaintMirrorPair(t => t.PaintLayer(o => o.Path(bone, "M8 -10 L10 1 L14 -8 L17 2 L20 -8 L24 0 L22 -12 Z"), shadeWidth: 0));
                d.PaintLayer(o =>
                {
                    o.Path(fur, "M-32 -66 Q-34 -16 0 -12 Q34 -16 32 -66 Z");
                    o.PaintOnPainted(m => m.Fringe(-20, -44, 20, -44, 4, 16, pale).Rect(-20, -70, 40, 22, pale));
                }, shadeWidth: 4);
            }),
            new("Wing_L", "Body", -24, -86, 3, d => PaintWing(d, -1)),
            new("Wing_R", "Body", 24, -86, 3, d => PaintWing(d, 1)),
            new("Tip_L", "Wing_L", -77, -136, 2, d => PaintWingTip(d, -1)),
            new("Tip_R", "Wing_R", 77, -136, 2, d => PaintWingTip(d, 1)),
            new("Head", "Body", 0, -64, 7, d => PaintHead(d, Face.Calm)),
            new("Head.asleep", null, 0, -64, 0, d => PaintHead(d, Face.Asleep)),
            new("Head.cry", null, 0, -64, 0, d => PaintHead(d, Face.Cry)),
            new("Head.hurt", null, 0, -64, 0, d => PaintHead(d, Face.Hurt)),
        ];
    }

    /// <summary>
    /// The limbs on the far side, whose names end in _B, are painted in the deep colour and those
    /// on the near side in the scale colour. That contrast separates the pairs, as both use the
    /// same paint methods.
    /// </summary>
    private static Limb[] CreateDragonLimbs(bool isRaging)
    {
        SKColor scale = Hex(isRaging ? "#a8445a" : "#a06e88"), deep = Hex(isRaging ? "#7c3250" : "#7c5070"),
            skin = Hex(isRaging ? "#ff4a30" : "#d8485a"), bone = Hex("#ffe6c8"), hot = Hex(isRaging ? "#fff0a0" : "#ffe07a"),
            coal = Hex(isRaging ? "#ff5a2a" : "#ff8a3a");

        // Fits the head onto the dragon's neck, because the coordinates in PaintHead are those of a larger head closer to the ground.
        void PaintHeadInPlace(Dots d, Action<Dots> paint) => d.PaintAt(0, -50, degrees: 0, paint, scaleX: .82f, scaleY: .82f);
        // Cracks in the hide, with embers behind them
        void PaintCracks(Dots m, params float[] xy) => m.Line(coal, 5, xy).Line(hot, 2, xy);
        void PaintWing(Dots d, float x, float y, int s, SKColor c) => d.PaintLayer(o =>
        {
            // The point x, y is the shoulder and s the direction of the wing. The near wing, from
            // -36 with s = -1, ends at -140, and the far one, from 34 with s = 1, at 138.
            o.Path(skin,
                $"M{x} {y} L{x + s * 34} {y - 60} Q{x + s * 70} {y - 84} {x + s * 104} {y - 66} L{x + s * 92} {y - 40} L{x + s * 100} {y - 20} "
                + $"L{x + s * 80} {y - 8} L{x + s * 78} {y + 14} L{x + s * 54} {y + 6} L{x + s * 40} {y + 26} L{x} {y + 18} Z");
            // The three ribs spread from one point at the wrist. The arm bone, painted later,
            // covers that point, and the claw sits there too.
            o.PaintOnPainted(m => m.Path(skin.Darken(.3f),
                    $"M{x} {y + 2} Q{x + s * 50} {y - 22} {x + s * 108} {y - 44} L{x + s * 108} {y + 30} L{x} {y + 30} Z")
                .Line(c, 4, x + s * 34, y - 58, x + s * 99, y - 20).Line(c, 4, x + s * 34, y - 58, x + s * 77, y + 12)
                .Line(c, 4, x + s * 34, y - 58, x + s * 40, y + 24));
            o.Line(c, 10, x, y, x + s * 34, y - 60, x + s * 68, y - 74, x + s * 102, y - 64);
        }, shadeWidth: 3).PaintLayer(o => o.Spike(x + s * 34, y - 60, x + s * 22, y - 82, 13, bone), shadeWidth: 2);
        // The foot stands on y = 0 and points right for both legs, since the dragon is seen from
        // the side. There is no mirroring, only another x and colour.
        void PaintLeg(Dots d, float x, SKColor c)
        {
            d.PaintLayer(o =>
            {
                o.Oval(x, -38, 34, 34, c)
                    .Path(c,
                        $"M{x - 24} -26 L{x + 20} -26 Q{x + 44} -16 {x + 42} 0 L{x - 26} 0 Q{x - 34} -10 {x - 24} -26 Z");
                o.PaintOnPainted(m => PaintCracks(m, x - 30, -48, x - 18, -42, x - 20, -30, x - 8, -24));
            }, shadeWidth: 5);
            // The claws start at x + 8, x + 21 and x + 34. Each has its own layer, so each is
            // shaded separately instead of merging into one shape.
            for (int i = 0; i < 3; i++)
                d.PaintLayer(o => o.Path(bone,
                    $"M{x + 8 + i * 13} -11 Q{x + 22 + i * 13} -12 {x + 24 + i * 13} 2 L{x + 9 + i * 13} 2 Z"), shadeWidth: 1);
        }
        void PaintArm(Dots d, float x, float y, SKColor c)
        {
            d.PaintLayer(o => o.Line(c, 20, x, y, x + 14, y + 26, x + 34, y + 24), shadeWidth: 4);
            // The bases of the claws are 9 high and 8 apart, so they touch across the hand without
            // a gap.
            for (int i = 0; i < 3; i++)
                d.PaintLayer(o => o.Path(bone, $"M{x + 34} {y + 12 + i * 8} L{x + 53} {y + 20 + i * 8} L{x + 34} {y + 21 + i * 8} Z"),
                    shadeWidth: 1);
        }
        // Ram's horns
        void PaintHorn(Dots d, float x, float y, float k) => d.PaintLayer(o =>
        {
            // The root is x, y, and k scales both the offsets and the widths. Two strokes, 15 and
            // then 11 wide, bend back and down, and the spike closes the curl.
            o.Line(bone, 15 * k, x, y, x - 16 * k, y - 18 * k, x - 36 * k, y - 16 * k)
                .Line(bone, 11 * k, x - 36 * k, y - 16 * k, x - 48 * k, y, x - 40 * k, y + 15 * k)
                .Spike(x - 46 * k, y + 10 * k, x - 24 * k, y + 22 * k, 11 * k, bone);
            o.PaintOnPainted(m =>
            {
                // Each entry holds two points on opposite edges of the horn, as offsets from its
                // root, and gives one ring. With k = .8 at 42, -232 the first ring runs from 41.2,
                // -244 to 30, -237.6. The line width of 2 isn't scaled.
                foreach (var (ax, ay, bx, by) in new[] { (-1, -15, -15, -7), (-17, -27, -19, -10), (-34, -26, -30, -9),
                    (-50, -14, -38, -6), (-56, 2, -42, 3) })
                    m.Line(bone.Darken(.35f), 2, x + ax * k, y + ay * k, x + bx * k, y + by * k);
            });
        }, shadeWidth: 3);
        // Uses the coordinates of the larger head, which PaintHeadInPlace scales by .82 and moves
        // up by 50. A y of -164 ends up at -50 - 134.5 = -184.5, next to the joint at -185.
        // Numbers changed in here therefore move the picture by only .82 of the change.
        void PaintHead(Dots d, Face face)
        {
            // The far horn is smaller and comes before the skull, which hides its root. The near
            // horn is painted after the skull and sits on top of it.
            PaintHorn(d, 42, -232, .8f);
            // Mane of embers along the neck
            d.SingleFlame(-34, -212, 12, -50, coal, hot).SingleFlame(-40, -196, 13, -72, coal, hot).SingleFlame(-38, -178, 11, -96, coal, hot);
            // Lower jaw of the open mouth
            if (face == Face.Cry)
            {
                // The lip has the same mix of colours as the muzzle below, so the two jaws match.
                // The jaw is painted before the skull, which covers its hinge.
                var lip = Mix(scale, bone, .35f);
                d.PaintLayer(o =>
                {
                    o.Path(lip, "M-14 -184 L70 -176 L72 -142 Q66 -126 46 -130 Q6 -138 -14 -184 Z");
                    // Three shapes, each inside the last, go from the dark mouth to coal to the
                    // hot colour, so the fire seems to come from the throat.
                    o.PaintOnPainted(m => m.Path(MouthInsideColour, "M0 -182 L74 -178 L64 -146 Q56 -138 42 -142 Q12 -152 0 -182 Z")
                        .Path(coal, "M10 -182 L60 -178 Q54 -152 36 -154 Q18 -160 10 -182 Z")
                        .Path(hot, "M20 -180 L50 -178 Q46 -164 34 -164 Q24 -168 20 -180 Z"));
                }, shadeWidth: 3);
                d.Path(White, "M52 -142 L58 -156 L63 -142 Z M34 -145 L38 -156 L44 -143 Z");
            }
            // Head
            d.PaintLayer(o =>
            {
                o.Path(scale,
                    "M-46 -194 Q-48 -246 10 -246 Q56 -244 62 -212 Q90 -210 90 -188 Q88 -164 40 -162 " +
                    "L0 -156 Q-44 -160 -46 -194 Z");
                o.PaintOnPainted(m =>
                {
                    m.Path(Mix(scale, bone, .35f), "M4 -172 Q50 -188 94 -178 L94 -150 L0 -150 Z").Oval(14, -236, 14, 5, scale.Lighten(.35f));
                    PaintCracks(m, -46, -190, -32, -186, -34, -174, -20, -168);
                });
            }, shadeWidth: 5);
            PaintHorn(d, -6, -230, 1);
            // Eyes
            if (face == Face.Hurt) d.Line(Ink, 4, 2, -214, 18, -205, 2, -196).Line(Ink, 4, 60, -214, 46, -207, 59, -199);
            else if (face == Face.Asleep) d.ShutEye(12, -204, 11).ShutEye(52, -206, 8.5f);
            else d.BigEye(12, -204, 11, coal, -1, scale).BigEye(52, -206, 8.5f, coal, 1, scale);
            // Cheek, nostrils, mouth and teeth
            d.Oval(-12, -186, 8, 5, CheekColour).Oval(76, -194, 3, 2.5f, Ink).Oval(86, -192, 2, 2.5f, Ink);
            if (face != Face.Cry) d.Line(Ink, 2.4f, 4, -180, 16, -172, 46, -172, 86, -178);
            // The upper teeth are painted for each face. With the mouth open they move down by 9,
            // which takes their tips from -162 to -153, so that they hang from the edge of the
            // upper jaw into the gap.
            float lower = face == Face.Cry ? 9 : 0;
            d.PaintAt(0, lower, 0, q => q.Path(White, "M26 -173 L35 -173 L31 -162 Z M66 -175 L75 -176 L72 -165 Z"));
        }

        // The legs have no parent, so the feet stay planted when the body breathes, leans or
        // lunges; the wings, arms, tail and head follow the body. A clip that shifts the whole
        // dragon has to move the legs itself, as Die does.
        return
        [
            new("Leg_B", ParentName: null, JointX: 36, JointY: -44, Order: 3, d => PaintLeg(d, 34, deep)),
            new("Body", null, 0, -40, 5, d => d.PaintLayer(o =>
            {
                o.Path(scale, "M-60 -30 Q-80 -80 -46 -130 Q-34 -204 4 -204 Q42 -202 50 -136 Q78 -80 58 -30 Q0 -6 -60 -30 Z");
                // The belly is a furnace: light shines between plates of ash.
                o.PaintOnPainted(m =>
                {
                    // The order matters: glowing coal first, then the plates over it, then the
                    // hide over the left side.
                    m.Path(coal, "M6 -210 Q-8 -120 -8 -70 Q-6 -30 20 -10 L80 -10 L80 -210 Z");
                    for (int i = 0; i < 8; i++)
                    {
                        // The plates run from y = -183 to -22 in steps of 23. Each is 15 high, so
                        // a band of 8 stays uncovered between two plates, and the coal shines
                        // through it.
                        float y = -183 + i * 23;
                        m.Path(Mix(scale, bone, .5f), $"M{-1 - i} {y - 7} Q30 {y + 6} 66 {y - 9} L66 {y + 6} Q30 {y + 21} {-1 - i} {y + 8} Z");
                    }
                    // The edge of the hide follows nearly the same curve as the left edge of the
                    // coal, overlapping it at the top, and the hot line runs along this seam.
                    m.Path(scale, "M-90 -210 L3 -210 Q-8 -120 -8 -70 Q-6 -30 14 -12 L-90 0 Z").Line(hot, 2, 4, -200, -6, -118, -6, -68, 4, -34);
                    // The cracks lie on the hide, so they have to come after it or it would cover
                    // them.
                    PaintCracks(m, -62, -110, -48, -104, -50, -90, -34, -84);
                    PaintCracks(m, -74, -72, -58, -68, -56, -56, -42, -52);
                });
            }, shadeWidth: 6)),
            new("Wing_B", "Body", 32, -132, 1, d => PaintWing(d, 34, -130, 1, deep)),
            new("Tail", "Body", -46, -40, 2, d => d.PaintLayer(o =>
            {
                // The tail ends around x = -104, where the joint of Tail_Tip sits, so the boulder
                // swings from the end of the tail.
                o.Path(scale, "M-40 -74 Q-74 -50 -104 -58 L-108 -36 Q-80 -6 -34 -12 Z");
                o.PaintOnPainted(m => PaintCracks(m, -62, -50, -72, -40, -86, -42));
            }, shadeWidth: 4).PaintLayer(o => o.Spike(-64, -56, -72, -78, 16, bone).Spike(-84, -56, -94, -76, 14, bone), shadeWidth: 2)),
            new("Tail_Tip", "Tail", -104, -46, 1, d => d.Boulder(-122, -52, 25, deep.Lighten(.15f), -12)
                .PaintOnPainted(m => PaintCracks(m, -142, -54, -130, -58, -122, -46, -110, -50, -102, -42))),
            new("Arm_B", "Body", 44, -116, 4, d => PaintArm(d, 44, -116, deep)),
            new("Head", "Body", 0, -185, 8, d => PaintHeadInPlace(d, q => PaintHead(q, Face.Calm))),
            new("Head.asleep", null, 0, -185, 0, d => PaintHeadInPlace(d, q => PaintHead(q, Face.Asleep))),
            new("Head.cry", null, 0, -185, 0, d => PaintHeadInPlace(d, q => PaintHead(q, Face.Cry))),
            new("Head.hurt", null, 0, -185, 0, d => PaintHeadInPlace(d, q => PaintHead(q, Face.Hurt))),
            new("Wing_F", "Body", -34, -136, 7, d => PaintWing(d, -36, -132, -1, scale)),
            new("Arm_F", "Body", -16, -116, 9, d => PaintArm(d, -18, -114, scale)),
            new("Leg_F", null, -30, -44, 10, d => PaintLeg(d, -32, scale)),
        ];
    }

    /// <summary>
    /// In Skill the wings are raised at 0.1 seconds and widest at 0.18. The crying head is on from
    /// 0.14 to 0.44, so the mouth opens just before the wings do and closes while they settle. The
    /// tracks of Skill return to the rest pose at 0.6. Die ends with the wings at 38 and -30
    /// degrees, which isn't a mirror image, so the bat looks limp.
    /// </summary>
    private static RigClip[] BatClips =>
    [
        CreateFlyingClip("Idle", 1, 24, -16, 6),
        CreateFlyingClip("Move", .5f, 34, -30, 10),
        // Raises the wings, then throws them open with a screech.
        new("Skill", .6f, isLooping: false, new()
        {
            ["Body"] =
            [
                Key(0), Key(.1f, 0, -7, 0, 1.04f, .9f, Ease.Out), Key(.18f, 0, 12, 0, 1.06f, 1.06f, Ease.In),
                Key(.38f, 0, 9, 0, 1.04f, 1.03f), Key(.6f),
            ],
            ["Head"] =
            [
                Key(0), Key(.1f, 0, -6, 0, 1, .96f), Key(.18f, 0, 4, 0, 1.1f, 1.1f, Ease.In), Key(.38f, 0, 4, 0, 1.07f, 1.07f),
                Key(.6f),
            ],
            ["Wing_L"] =
            [
                Key(0), Key(.1f, 0, 0, -50, .84f), Key(.18f, 0, 0, 12, 1.14f, 1.14f, Ease.In), Key(.38f, 0, 0, 8, 1.08f, 1.08f),
                Key(.6f),
            ],
            ["Wing_R"] =
            [
                Key(0), Key(.1f, 0, 0, 50, .84f), Key(.18f, 0, 0, -12, 1.14f, 1.14f, Ease.In),
                Key(.38f, 0, 0, -8, 1.08f, 1.08f), Key(.6f),
            ],
            ["Tip_L"] = [Key(0), Key(.1f, turn: 26), Key(.18f, turn: -26, ease: Ease.In), Key(.38f, turn: -16), Key(.6f)],
            ["Tip_R"] = [Key(0), Key(.1f, turn: -26), Key(.18f, turn: 26, ease: Ease.In), Key(.38f, turn: 16), Key(.6f)],
        }, new(.14f, "Head", "Head.cry"), new(.44f, "Head", "Head")),
        new("Die", .6f, isLooping: false, new()
        {
            ["Body"] =
            [
                Key(0), Key(.1f, 0, 14, 8, ease: Ease.Out), Key(.5f, 0, -8, -16, 1.06f, .86f, Ease.In),
                Key(.6f, 0, -12, -20, 1.08f, .82f),
            ],
            ["Head"] = [Key(0), Key(.12f, 0, 4, 10), Key(.6f, 2, -8, -8)],
            ["Wing_L"] = [Key(0), Key(.12f, turn: -50), Key(.6f, 0, 0, 38, .9f)],
            ["Wing_R"] = [Key(0), Key(.12f, turn: 50), Key(.6f, 0, 0, -30, .9f)],
            ["Tip_L"] = [Key(0), Key(.12f, turn: 30), Key(.6f, turn: 40)],
            ["Tip_R"] = [Key(0), Key(.12f, turn: -30), Key(.6f, turn: -40)],
        }, new RigSwap(0, "Head", "Head.hurt")),
    ];

    /// <summary>Creates a clip with one beat of the wings. The angles are in degrees, and the body rises and sinks by a number of pixels.</summary>
    private static RigClip CreateFlyingClip(string name, float length, float upAngle, float downAngle, float bodyRise)
    {
        // The side is -1 for the left wing and 1 for the right one.
        RigKey[] GetWingKeys(int side) =>
            [Key(0, turn: side * upAngle), Key(length * .45f, turn: side * downAngle, ease: Ease.Out), Key(length, turn: side * upAngle)];
        // The tips of the wings are flexible, so they lag behind: each turns back and forth a moment later than its wing.
        RigKey[] GetTipKeys(int side) =>
            [Key(0, turn: -side * 8), Key(length * .2f, turn: side * 20), Key(length * .5f, turn: side * 4),
                Key(length * .78f, turn: -side * 34), Key(length, turn: -side * 8)];
        // The body is highest at half the length, just after the wings reach their lowest point at
        // .45, so the downstroke seems to lift it, and the head follows at .6. With the Idle
        // values the right wing goes from 24 to -16 and back to 24 degrees, and the left one has
        // the opposite signs. Its times scale with the length, so the faster Move clip keeps the
        // same rhythm.
        return new(name, length, isLooping: true, new()
        {
            ["Body"] = [Key(0), Key(length * .5f, y: bodyRise), Key(length)],
            ["Head"] = [Key(0), Key(length * .6f, y: 2), Key(length)],
            ["Wing_L"] = GetWingKeys(-1), ["Wing_R"] = GetWingKeys(1), ["Tip_L"] = GetTipKeys(-1), ["Tip_R"] = GetTipKeys(1),
        });
    }

    /// <summary>
    /// In Move the legs repeat one cycle, 0.4 seconds apart. A planted foot slides from 12 to -12
    /// with linear easing, at a steady 60 units per second, then swings forward, lifted by 14. The
    /// easing of a key applies to the stretch that leads to it. In Skill the head lunges until 0.1,
    /// then TrembleUntilSkillEnds adds 14 keys from 0.2 to 1.5: with a turn of 16 they alternate
    /// between 14.5 and 17.5 degrees, and y between 3 and 2. Its times are fixed, so a new clip
    /// length needs a change there too.
    /// </summary>
    private static RigClip[] DragonClips =>
    [
        new("Idle", 1.5f, isLooping: true, new()
        {
            ["Body"] = AlternatePoses(1.5f, 1, Key(0), Key(0, sx: .99f, sy: 1.025f)), ["Head"] = [Key(0), Key(.85f, 0, 2, 2), Key(1.5f)],
            ["Wing_F"] = [Key(0), Key(.85f, turn: -6), Key(1.5f)],
            ["Wing_B"] = [Key(0), Key(.85f, turn: 6), Key(1.5f)],
            ["Tail"] = [Key(0), Key(.4f, turn: 5), Key(1.1f, turn: -6), Key(1.5f)],
            ["Tail_Tip"] = [Key(0, turn: -6), Key(.55f, turn: 10), Key(1.25f, turn: -12), Key(1.5f, turn: -6)],
            ["Arm_F"] = AlternatePoses(1.5f, 1, Key(0), Key(0, turn: 5)), ["Arm_B"] = AlternatePoses(1.5f, 1, Key(0), Key(0, turn: 7)),
        }),
        new("Move", .8f, isLooping: true, new()
        {
            ["Leg_F"] = [Key(0, 12, 2, 10), Key(.4f, -12, 0, -6, ease: Ease.Linear), Key(.6f, 0, 14, -10), Key(.8f, 12, 2, 10)],
            ["Leg_B"] = [Key(0, -12, 0, -6), Key(.2f, 0, 14, -10), Key(.4f, 12, 2, 10), Key(.8f, -12, 0, -6, ease: Ease.Linear)],
            ["Body"] = AlternatePoses(.8f, 2, Key(0, 2, -4, -5, 1.02f, .97f), Key(0, 2, 4, -3, .99f, 1.02f)),
            ["Head"] = AlternatePoses(.8f, 2, Key(0, 3, -2, 3), Key(0, 3, 2, 5)),
            ["Wing_F"] = AlternatePoses(.8f, 1, Key(0, turn: -22), Key(0, turn: 14)),
            ["Wing_B"] = AlternatePoses(.8f, 1, Key(0, turn: 22), Key(0, turn: -14)),
            ["Tail"] = AlternatePoses(.8f, 1, Key(0, turn: 8), Key(0, turn: -8)),
            ["Tail_Tip"] = [Key(0, turn: -8), Key(.2f, turn: 12), Key(.6f, turn: -12), Key(.8f, turn: -8)],
            ["Arm_F"] = AlternatePoses(.8f, 1, Key(0, turn: 14), Key(0, turn: -10)),
            ["Arm_B"] = AlternatePoses(.8f, 1, Key(0, turn: -10), Key(0, turn: 14)),
        }),
        // The dragon's mouth is open during the whole clip, because fire comes out of the mouth.
        new("Skill", 1.5f, isLooping: false, new()
        {
            ["Body"] = [Key(0, -3, 0, 4), Key(.1f, 6, -3, -8, 1.03f, .98f, Ease.Out), Key(1.5f, 5, -2, -7)],
            ["Head"] = [Key(0, -4, 0, 6), Key(.1f, 8, 2, 16, ease: Ease.Out), .. TrembleUntilSkillEnds(8, 2, 16)],
            ["Wing_F"] = [Key(0), Key(.12f, 0, 0, -26, 1.06f, 1.06f, Ease.Out), Key(1.5f, turn: -20)],
            ["Wing_B"] = [Key(0), Key(.12f, 0, 0, 26, 1.06f, 1.06f, Ease.Out), Key(1.5f, turn: 20)],
            ["Arm_F"] = [Key(0), Key(.12f, turn: -40), Key(1.5f, turn: -34)],
            ["Arm_B"] = [Key(0), Key(.12f, turn: 26), Key(1.5f, turn: 22)],
            ["Tail"] = [Key(0), Key(.14f, turn: -22), Key(1.5f, turn: -14)],
            ["Tail_Tip"] = [Key(0), Key(.2f, turn: -26), Key(1.5f, turn: -14)],
        }, new RigSwap(0, "Head", "Head.cry")),
        new("Die", .6f, isLooping: false, new()
        {
            ["Body"] =
            [
                Key(0), Key(.1f, -8, 6, 9, ease: Ease.Out), Key(.45f, 2, -26, -8, 1.08f, .82f, Ease.In),
                Key(.6f, 4, -32, -12, 1.12f, .74f),
            ],
            ["Head"] = [Key(0), Key(.12f, -4, 4, 16), Key(.45f, 8, -18, -14), Key(.6f, 10, -24, -18)],
            ["Wing_F"] = [Key(0), Key(.12f, turn: -36), Key(.6f, 0, 0, 44, .9f)],
            ["Wing_B"] = [Key(0), Key(.12f, turn: 36), Key(.6f, 0, 0, -44, .9f)],
            ["Tail"] = [Key(0), Key(.12f, turn: -24), Key(.6f, turn: 10)],
            ["Leg_F"] = [Key(0), Key(.6f, -6, -4)],
            ["Leg_B"] = [Key(0), Key(.6f, 12, -4)],
            ["Arm_F"] = [Key(0), Key(.12f, turn: 50), Key(.6f, turn: -30)],
            ["Arm_B"] = [Key(0), Key(.12f, turn: 50), Key(.6f, turn: -30)],
        }, new RigSwap(0, "Head", "Head.hurt")),
    ];

    /// <summary>Returns keys from 0.2 to 1.5 seconds, which hold the given pose with a slight tremble.</summary>
    private static IEnumerable<RigKey> TrembleUntilSkillEnds(float x, float y, float turn) =>
        Enumerable.Range(1, 14).Select(tenths => Key(.1f + tenths * .1f, x, y + tenths % 2, turn + (tenths % 2 == 0 ? 1.5f : -1.5f)));
}
