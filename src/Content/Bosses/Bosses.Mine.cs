/*
 * Builds the mine boss from separately painted limbs and defines the clips that animate them.
 * CreateMineBossLimbs picks the colours, and its local functions paint the parts that occur twice
 * or have several versions, such as legs, paws and faces. MineClips moves the limbs by name, so
 * its keys and swaps must match the names in the limb table. Parents matter for the movement: a
 * paw follows its arm and the helmet follows the head, while the shoulder rocks hang on the body
 * and don't swing with the arms.
 */
using Lampwarren.Content.Painting;
using Lampwarren.Engine.Rigs;
using SkiaSharp;
using static Lampwarren.Content.Painting.Creature;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Bosses;

// The boss of the mine: a broad mole with a lamp helmet, stone shoulders and a belt of dynamite. He faces left.
public static partial class Bosses
{
    /// <summary>
    /// Rage changes the fur, its dark shade, the lamp and the eyes; shapes and joints stay the
    /// same, so one set of clips fits both versions. Painting coordinates and joints share one
    /// space, with the ground at y = 0 and negative y upwards.
    /// </summary>
    private static Limb[] CreateMineBossLimbs(bool isRaging)
    {
        SKColor fur = Hex(isRaging ? "#b05a48" : "#a0705a"), deep = Hex(isRaging ? "#7e3a42" : "#76505a"), pale = Hex("#f0cfa4"), pink = Hex("#f59a94");
        SKColor stone = Hex("#9c97a8"), tin = Hex("#ffc23e"), leather = Hex("#6e4650"), red = Hex("#e8483e"),
            lamp = Hex(isRaging ? "#ff8a5a" : "#fff3b8"), nail = Hex("#fff0d8");

        // The boot is painted second and overlaps the end of the leg, from about y = -26 to -12,
        // so no gap shows between them. Callers pass whole numbers for x, because the path text
        // would write a fraction with the current culture's decimal mark.
        void PaintLeg(Dots d, float x) =>
            d.PaintLayer(o => o.Path(deep, $"M{x - 24} -70 L{x + 26} -70 L{x + 24} -12 L{x - 22} -12 Z"), shadeWidth: 4)
            .PaintLayer(o =>
            {
                // The toe reaches to x - 36 but the heel only to x + 26, so the boot points left,
                // where the boss looks.
                o.Path(leather, $"M{x - 24} -26 L{x + 26} -26 Q{x + 30} 0 {x + 24} 0 L{x - 34} 0 Q{x - 42} -4 {x - 36} -14 Q{x - 32} -20 {x - 24} -22 Z");
                // The sole is wider than the boot, from x - 44 to x + 36, and is cut to the boot's
                // outline.
                o.PaintOnPainted(m => m.Rect(x - 44, -5, 80, 6, leather.Darken(.4f)).Rect(x - 24, -25, 52, 4, leather.Lighten(.25f)));
            }, shadeWidth: 3);
        // The smaller stone is turned 50 degrees further, so that the two don't look like copies.
        // Together they cover the top of the arm, which has a lower Order.
        void PaintRock(Dots d, float x, float y, float turn) => d.Boulder(x - 2, y - 10, 36, stone, turn)
            .Boulder(x + 14, y + 10, 17, stone.Darken(.12f), turn + 50);
        // Paints the lower arm from the elbow (x, y) to the fist (hx, hy). The elbow must be the
        // end point of the upper arm and the joint of the hand limb, as (-80, -104) is for Hand_B.
        // Both arm parts are 36 wide, so they still meet cleanly when the elbow bends.
        void PaintPaw(Dots d, float x, float y, float hx, float hy)
        {
            d.PaintLayer(o =>
            {
                o.Line(fur, 36, x, y, hx, hy - 8).Oval(hx, hy, 27, 23, fur);
                o.PaintOnPainted(m => m.Fringe(x - 26, y + 22, x + 30, y + 18, 5, 9, deep));
            }, shadeWidth: 4);
            // Each claw is 13 dots wide at the root but only 12 from the next, so neighbours
            // overlap by one. They start at hy + 8, on the fist, and their tips at hy + 33 stand
            // 10 below its edge. The lambda uses the shared loop variable and must run within its
            // own turn.
            for (int i = 0; i < 4; i++)
                d.PaintLayer(o => o.Path(nail,
                        $"M{hx - 24 + i * 12} {hy + 8} Q{hx - 26 + i * 12} {hy + 26} {hx - 20 + i * 12} {hy + 33} "
                        + $"Q{hx - 10 + i * 12} {hy + 24} {hx - 11 + i * 12} {hy + 8} Z"),
                    shadeWidth: 2);
        }
        void PaintHead(Dots d, Face face)
        {
            // The ear comes before the head, which then covers its inner side.
            d.PaintLayer(o => { o.Oval(38, -206, 15, 16, fur); o.PaintOnPainted(m => m.Oval(38, -204, 8, 9, pink)); }, shadeWidth: 3);
            d.PaintLayer(o =>
            {
                o.Path(fur, "M-82 -176 Q-86 -232 -26 -238 Q34 -236 40 -184 Q42 -140 -18 -138 Q-76 -138 -82 -176 Z");
                // The pale muzzle would stick out at the left, to x = -92, where the head ends at
                // about -82. Painting it on the painted dots cuts it off there.
                o.PaintOnPainted(m => m.Fringe(6, -152, 44, -186, 4, 10, deep).Oval(-50, -160, 42, 24, pale));
            }, shadeWidth: 5);
            d.BigEyes(-40, -188, 26, 9, face, Hex(isRaging ? "#ff5a3c" : "#b0704a"), isRaging ? fur : null);
            d.Oval(4, -170, 9, 5, CheekColour);
            // Compares by the order of the Face values, so reordering them would change which
            // faces roar. The tusks follow, because they have to stand in front of the mouth.
            if (face <= Face.Asleep) d.Line(Ink, 2.4f, -74, -152, -62, -147, -50, -150, -38, -147, -24, -154);
            else d.RoaringMouth(-48, -146, 21, 12);
            // Two lower tusks and a soft nose
            d.PaintLayer(o => o.Path(nail, "M-76 -148 L-73 -166 L-64 -148 Z M-34 -148 L-26 -167 L-22 -150 Z"), shadeWidth: 2);
            // The nose is painted last and covers the tip of the front tusk at (-73, -166).
            d.PaintLayer(o =>
            {
                o.Oval(-58, -170, 18, 12, pink);
                o.PaintOnPainted(m => m.Oval(-64, -175, 6, 3, White).Oval(-65, -163, 4, 2, MouthInsideColour).Oval(-50, -163, 4, 2, MouthInsideColour));
            }, shadeWidth: 2);
        }
        // The helmet is a limb of its own, so it can lag behind the head, fly off in Die, and stay
        // as it is when the face is swapped.
        void PaintHelmet(Dots d)
        {
            d.PaintLayer(o =>
            {
                // The lower edge arches up to about y = -218 in the middle. The brim, painted
                // later, spans about -221 to -211 there and hides it.
                o.Path(tin, "M-80 -208 Q-78 -265 -24 -267 Q32 -265 36 -208 Q-20 -228 -80 -208 Z");
                o.PaintOnPainted(m => m.Path(tin.Lighten(.5f), "M-70 -222 Q-64 -250 -36 -256 L-34 -250 Q-56 -244 -62 -220 Z")
                    .Path(tin.Darken(.22f), "M14 -270 Q24 -240 18 -200 L50 -200 L50 -270 Z")
                    .Line(leather, 2, 4, -262, 0, -248, 8, -240, 4, -230));
            }, shadeWidth: 4);
            // Brim
            d.PaintLayer(o => o.Path(tin.Darken(.12f), "M-92 -206 Q-22 -236 48 -206 L46 -197 Q-22 -225 -90 -197 Z"), shadeWidth: 3);
            // Lamp
            d.PaintLayer(o => o.Oval(-46, -238, 20, 19, leather), shadeWidth: 3).PaintLayer(o =>
            {
                // The glass sits two dots left of the middle of its holder, so the rim is 4 dots
                // wide on the left and 8 on the right. This turns the lamp towards the side he
                // faces.
                o.Oval(-48, -238, 14, 14, lamp);
                o.PaintOnPainted(m => m.Oval(-52, -242, 6, 5, White));
            }, shadeWidth: 0);
        }

        // A higher Order lies in front. The limbs of the far side (2 to 4) are behind the Body
        // (5), and the near arm with its paw and rock (10 to 12) is in front of the head. The Head
        // variants repeat the joint of Head, so that a swap doesn't shift the face.
        return
        [
            new("Leg_B", ParentName: null, JointX: -30, JointY: -60, Order: 2, d => PaintLeg(d, -28)),
            new("Leg_F", null, 34, -60, 4, d => PaintLeg(d, 36)),
            new("Body", null, 4, -50, 5, d =>
            {
                d.PaintLayer(o =>
                {
                    // The lower edge hangs to about y = -35 in the middle, while the legs begin at
                    // -70. This overlap hides the tops of the legs when they swing by 26 degrees
                    // in Move.
                    o.Path(fur,
                        "M-62 -50 Q-84 -110 -58 -160 Q-20 -204 34 -196 Q80 -180 84 -118 Q88 -66 66 -40 " +
                        "Q2 -24 -62 -50 Z");
                    o.PaintOnPainted(m => m.Oval(-18, -88, 50, 48, pale).Fringe(-60, -140, 26, -140, 7, 14, fur).Fringe(28, -60, 86, -100, 6, 12, deep));
                }, shadeWidth: 6);
                // Belt
                d.PaintLayer(o =>
                {
                    // The belt has its own layer, not one cut to the fur, because its ends stand
                    // out slightly on both sides as if it went round him.
                    o.Path(leather, "M-74 -82 Q0 -42 88 -84 L84 -60 Q4 -18 -68 -58 Z");
                    o.PaintOnPainted(m => m.Line(leather.Lighten(.25f), 2, -74, -76, 4, -46, 88, -78));
                }, shadeWidth: 3);
                // Sticks of dynamite
                for (int i = 0; i < 4; i++)
                {
                    // Both arrays need one entry for each turn of the loop. The wide gap between
                    // -52 and 22 leaves room for the buckle, and the heights follow the sag of the
                    // belt.
                    float x = new float[] { -52, 22, 42, 61 }[i], y = new float[] { -58, -48, -52, -60 }[i];
                    // The sticks lean by 6, 1, -4 and -9 degrees. The fuse starts at -14, just
                    // inside the stick's top at -15, and is painted first, so the stick covers its
                    // lower end. The tin square marks the burning end.
                    d.PaintAt(x, y, degrees: i * -5 + 6, q => q.Line(Ink, 2, 0, -14, 2, -22, 7, -24).PaintLayer(o =>
                    {
                        o.Rect(-7, -15, 14, 32, red);
                        o.PaintOnPainted(m => m.Rect(-7, -6, 14, 7, nail));
                    }, shadeWidth: 3).Rect(6, -27, 4, 4, tin));
                }
                // Buckle
                d.PaintLayer(o => { o.Rect(-30, -62, 28, 24, tin); o.PaintOnPainted(m => m.Rect(-23, -56, 14, 12, leather)); }, shadeWidth: 2);
            }),
            new("Arm_B", "Body", -54, -146, 3, d => d.PaintLayer(o => o.Line(fur, 36, -58, -146, -80, -104), shadeWidth: 4)),
            new("Rock_B", "Body", -54, -146, 4, d => PaintRock(d, -58, -146, -20)),
            new("Hand_B", "Arm_B", -80, -104, 4, d => PaintPaw(d, -80, -104, -90, -50)),
            new("Head", "Body", -14, -150, 8, d => PaintHead(d, Face.Calm)),
            new("Head.asleep", null, -14, -150, 0, d => PaintHead(d, Face.Asleep)),
            new("Head.cry", null, -14, -150, 0, d => PaintHead(d, Face.Cry)),
            new("Head.hurt", null, -14, -150, 0, d => PaintHead(d, Face.Hurt)),
            new("Helmet", "Head", -22, -206, 9, PaintHelmet),
            new("Arm_F", "Body", 62, -154, 11, d => d.PaintLayer(o => o.Line(fur, 36, 62, -152, 82, -106), shadeWidth: 4)),
            new("Rock_F", "Body", 62, -154, 12, d => PaintRock(d, 62, -152, 12)),
            new("Hand_F", "Arm_F", 82, -106, 10, d => PaintPaw(d, 82, -106, 86, -48)),
        ];
    }

    /// <summary>
    /// In these keys, positive y is up, unlike in the paintings: the crouch has -18 and the leap
    /// 12. In Move, the legs are half a loop apart, and the leg that pushes back does so with
    /// linear easing, at an even speed. In Skill, the body lands at 1 second, but the helmet only
    /// at 1.03, so it seems loose. In Die, the second swap keeps the helmet's picture and passes
    /// 14, which is above the highest Order in the limb table, 12.
    /// </summary>
    private static RigClip[] MineClips =>
    [
        new("Idle", 1.4f, isLooping: true, new()
        {
            ["Body"] = AlternatePoses(1.4f, 1, Key(0), Key(0, sx: .985f, sy: 1.03f)),
            ["Head"] = [Key(0), Key(.8f, 0, 2, 1), Key(1.4f)],
            ["Helmet"] = [Key(0), Key(.95f, 0, 1.5f, -1), Key(1.4f)],
            ["Arm_F"] = AlternatePoses(1.4f, 1, Key(0), Key(0, turn: 4)),
            ["Arm_B"] = AlternatePoses(1.4f, 1, Key(0), Key(0, turn: -4)),
            ["Hand_F"] = [Key(0), Key(.9f, turn: -5), Key(1.4f)],
            ["Hand_B"] = [Key(0), Key(.9f, turn: 5), Key(1.4f)],
        }),
        // The boss charges with its forehead first.
        new("Move", .7f, isLooping: true, new()
        {
            ["Leg_F"] = [Key(0, turn: -26), Key(.15f, 0, 12, -6), Key(.35f, 0, 4, 26), Key(.7f, turn: -26, ease: Ease.Linear)],
            ["Leg_B"] = [Key(0, turn: 26), Key(.35f, turn: -26, ease: Ease.Linear), Key(.5f, 0, 12, -6), Key(.7f, 0, 4, 26)],
            ["Body"] = AlternatePoses(.7f, 2, Key(0, -10, -6, 12, 1.03f, .96f), Key(0, -10, 5, 9, .99f, 1.03f)),
            ["Head"] = AlternatePoses(.7f, 2, Key(0, -8, -8, -2), Key(0, -8, -4, 3)),
            ["Helmet"] = AlternatePoses(.7f, 2, Key(0, 0, -1), Key(0, 0, 4, 3)),
            ["Arm_F"] = AlternatePoses(.7f, 1, Key(0, turn: -42), Key(0, turn: 30)),
            ["Arm_B"] = AlternatePoses(.7f, 1, Key(0, turn: 34), Key(0, turn: -34)),
            ["Hand_F"] = [Key(0, turn: -30)],
            ["Hand_B"] = [Key(0, turn: -24)],
        }),
        // Crouches, jumps with both fists up, and lands on them.
        new("Skill", 1.3f, isLooping: false, new()
        {
            ["Body"] =
            [
                Key(0), Key(.3f, 4, -16, -5, 1.08f, .86f), Key(.45f, 4, -18, -6, 1.09f, .84f),
                Key(.58f, 0, 12, -4, .94f, 1.1f, Ease.Out), Key(.92f, 0, 10, 0, .96f, 1.06f),
                Key(1, -8, -18, 9, 1.12f, .82f, Ease.In), Key(1.12f, -6, -12, 6, 1.06f, .9f), Key(1.3f),
            ],
            ["Head"] = [Key(0), Key(.45f, -2, -8, 8), Key(.6f, 2, 2, -10), Key(.92f, 2, 2, -6), Key(1, -2, -8, 6), Key(1.3f)],
            ["Helmet"] = [Key(0), Key(.5f, 0, -2), Key(.72f, 0, 10, -4), Key(.95f, 0, 14, -6), Key(1.03f, 0, -2), Key(1.3f)],
            ["Arm_F"] =
            [
                Key(0), Key(.45f, turn: 34), Key(.62f, turn: 132, ease: Ease.Out), Key(.92f, turn: 138),
                Key(1, turn: 8, ease: Ease.In), Key(1.12f, turn: 12), Key(1.3f),
            ],
            ["Arm_B"] =
            [
                Key(0), Key(.45f, turn: -20), Key(.62f, turn: -130, ease: Ease.Out), Key(.92f, turn: -136),
                Key(1, turn: -12, ease: Ease.In), Key(1.12f, turn: -14), Key(1.3f),
            ],
            ["Hand_F"] = [Key(0), Key(.62f, turn: 18), Key(.92f, turn: 24), Key(1, turn: -8), Key(1.3f)],
            ["Hand_B"] = [Key(0), Key(.62f, turn: -18), Key(.92f, turn: -24), Key(1, turn: 8), Key(1.3f)],
            ["Rock_F"] = [Key(0), Key(.45f, 0, -4), Key(.62f, -4, 8, 16), Key(.92f, -4, 8, 18), Key(1.03f, 0, -8), Key(1.3f)],
            ["Rock_B"] = [Key(0), Key(.45f, 0, -4), Key(.62f, 4, 8, -16), Key(.92f, 4, 8, -18), Key(1.03f, 0, -8), Key(1.3f)],
            ["Leg_F"] = [Key(0), Key(.45f, 6), Key(.6f, 0, 6, -12), Key(.92f, 0, 4, -8), Key(1, 8), Key(1.3f)],
            ["Leg_B"] = [Key(0), Key(.45f, -6), Key(.6f, 0, 6, 12), Key(.92f, 0, 4, 8), Key(1, -8), Key(1.3f)],
        }, new(.5f, "Head", "Head.cry"), new(1.14f, "Head", "Head")),
        new("Die", .6f, isLooping: false, new()
        {
            ["Body"] =
            [
                Key(0), Key(.1f, 10, 6, -9, .97f, 1.04f, Ease.Out), Key(.36f, 4, -26, 4, 1.06f, .86f, Ease.In),
                Key(.6f, 2, -36, 8, 1.08f, .8f),
            ],
            ["Head"] = [Key(0), Key(.12f, 4, 4, -12), Key(.4f, -2, -8, 12), Key(.6f, -4, -14, 16)],
            ["Helmet"] =
            [
                Key(0), Key(.14f, 10, 26, -14, ease: Ease.Out), Key(.28f, 46, 40, -50), Key(.6f, 140, -92, -170, ease: Ease.In),
            ],
            ["Arm_F"] = [Key(0), Key(.12f, turn: 46), Key(.6f, turn: 16)],
            ["Arm_B"] = [Key(0), Key(.12f, turn: -46), Key(.6f, turn: -20)],
            ["Leg_F"] = [Key(0), Key(.6f, 16)],
            ["Leg_B"] = [Key(0), Key(.6f, -16)],
        }, new(0, "Head", "Head.hurt"), new(.2f, "Helmet", "Helmet", 14)),
    ];
}
