using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Creature;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Monsters;

// Small monsters close to the ground: worms, beetles, spiders, crabs and their relatives.
public static partial class Monsters
{
    /// <summary>Paints a body of round segments. It arches when it walks and rears up before it bites.</summary>
    private static void PaintWormBody(Dots d, Pose pose, Coat coat, float radius, float segmentDistance)
    {
        // How high the middle of the body arches, how far the front end rises, and how far the head moves forward.
        (float arch, float raised, float reach) = pose switch
        {
            Pose.Step => (5, 0, 0),
            Pose.Windup => (1, 10, -3),
            Pose.Strike => (1, 3, 4),
            _ => (1f, 0f, 0f),
        };
        // Four segments, which get larger from the tail to the neck. In a step, the tail moves forward.
        for (int i = 0; i < 4; i++)
        {
            // "forward" is 0 at the tail and grows towards the neck.
            float forward = i / 4f, size = radius * (.62f + .3f * forward);
            float moveInStep = pose == Pose.Step ? 2 - i * .6f : 0;
            float x = (i - 2) * segmentDistance + moveInStep, y = -size - arch * MathF.Sin(forward * MathF.PI) - raised * forward * forward;
            d.PaintLayer(o =>
            {
                o.Oval(x, y, size, size, i % 2 == 0 ? coat.Deep : coat.Main);
                o.PaintOnPainted(m => m.Oval(x, y + size, size, size * .5f, coat.Pale));
            });
        }
        float headX = 1.5f * segmentDistance + reach, headY = -radius * 1.1f - raised;
        // Head
        d.PaintLayer(o =>
        {
            o.Oval(headX, headY, radius * 1.2f, radius * 1.1f, coat.Main);
            o.PaintOnPainted(m => m.Oval(headX + 2, headY + radius * .9f, radius * .9f, radius * .5f, coat.Pale));
        });
        d.Eyes(headX + 1.5f, headY - .5f, halfDistance: 3.6f, width: 3, height: 5, isAngry: raised > 0).Cheeks(headX + 1.5f, headY + 3, halfDistance: 6)
            .Mouth(headX + 1.5f, headY + radius * .45f, isOpen: pose == Pose.Strike, size: 2.4f);
    }

    private static void PaintWorm(Dots d, Pose pose, Coat coat) => PaintWormBody(d, pose, coat, radius: 7.5f, segmentDistance: 7);

    private static void PaintGrub(Dots d, Pose pose, Coat coat)
    {
        PaintWormBody(d, pose, coat, radius: 9, segmentDistance: 6.5f);
        // Cell of the honeycomb in which the grub grew up
        float y = pose == Pose.Step ? -9 : -8;
        d.PaintAt(-12, y, degrees: pose == Pose.Step ? -8 : 0, q => q.PaintLayer(o =>
        {
            o.Path(coat.Accent, "M-9 0 L-4.5 -9 L5 -9 L9.5 0 L5 8 L-4.5 8 Z");
            o.PaintOnPainted(m => m.Path(Hex("#ffc23e"), "M-5 0 L-2.5 -5 L3 -5 L5.5 0 L3 4.5 L-2.5 4.5 Z").Rect(-2, -4, 2, 3, coat.Pale));
        }));
    }

    /// <summary>Paints a domed shell on short legs, with the head on the right.</summary>
    private static void PaintBeetle(Dots d, Pose pose, Coat coat, Action<Dots> paintBackPattern)
    {
        float step = pose == Pose.Step ? 2 : 0, tilt = pose == Pose.Windup ? -8 : pose == Pose.Strike ? 6 : 0;
        // Three legs. In a step, the middle one moves back while the others move forward.
        for (int i = -1; i <= 1; i++) d.Line(coat.Deep, 2.6f, i * 7 - 3, -5, i * 7 - 3 + (i == 0 ? -step : step), -1);
        d.PaintAt(-2, -4, degrees: tilt, b =>
        {
            // Shell
            b.PaintLayer(o =>
            {
                o.Path(coat.Main, "M-14 1 Q-15 -18 -2 -18 Q9 -18 9 1 Z");
                o.PaintOnPainted(m => m.Line(coat.Deep, 2, -15, -1, 9, -1).Line(coat.Deep, 1.4f, -3, -18, -6, -2));
            });
            paintBackPattern(b);
            // Head
            b.PaintLayer(o => o.Oval(11, -7, 8, 7.5f, coat.Pale));
            b.Eyes(12, -7, halfDistance: 3.4f, width: 3, height: 5, isAngry: pose is Pose.Windup or Pose.Strike).Cheeks(12, -3, halfDistance: 5.5f)
                .Mouth(12, -2.5f, isOpen: pose == Pose.Strike, size: 2);
        });
    }

    private static void PaintBug(Dots d, Pose pose, Coat coat) => PaintBeetle(d, pose, coat, b =>
    {
        b.PaintOnPainted(m => m.Oval(-9, -7, 2.6f, 3, coat.Accent).Oval(-7, -14, 2, 2, coat.Accent).Oval(1, -12, 2.6f, 2.6f, coat.Accent));
        b.PaintLayer(o => o.Path(coat.Accent, "M8 -12 Q9 -19 17 -23 Q18 -18 14 -12 Z"), shadeWidth: 1);
    });

    /// <summary>Paints the bug rolled up into a wheel, with the face at its rim.</summary>
    private static void PaintCurledBug(Dots d, Coat coat) => d.PaintLayer(o =>
    {
        o.Oval(0, -13, 13, 13, coat.Main);
        o.PaintOnPainted(m =>
        {
            for (var i = 0; i < 5; i++) m.PaintAt(0, -13, degrees: 72 * i, q => q.Line(coat.Deep, 1.6f, 3, 0, 9, 2, 14, 7));
            for (var i = 1; i < 5; i++) m.PaintAt(0, -13, 72 * i, q => q.Oval(9, -3, 2.4f, 2.4f, coat.Accent));
            m.Oval(9, -16, 5, 4.5f, coat.Pale).Line(coat.Deep, 1.4f, 8, -16, 11, -17).Oval(0, -13, 3, 3, coat.Deep);
        });
    });

    private static void PaintCrystalBug(Dots d, Pose pose, Coat coat) => PaintBeetle(d, pose, coat, b =>
    {
        b.Antenna(12, -13, 13, -18, 17, -20).Antenna(15, -12, 18, -15, 21, -15);
        PaintCrystal(b, -10, -12, halfWidth: 2.6f, height: 9, degrees: -30, coat.Accent);
        PaintCrystal(b, 3, -15, 2.6f, 8, 22, coat.Accent);
        PaintCrystal(b, -4, -15, 3.4f, 12, -5, coat.Accent);
    });

    /// <summary>Paints a pointed crystal that rises from (x, y). Its left side is lit.</summary>
    private static Dots PaintCrystal(Dots d, float x, float y, float halfWidth, float height, float degrees, SKColor colour) =>
        d.PaintAt(x, y, degrees, q => q.PaintLayer(o =>
        {
            o.Path(colour, $"M{-halfWidth} 2 L{-halfWidth} {-height * .6f} L0 {-height} L{halfWidth} {-height * .6f} L{halfWidth} 2 Z");
            o.PaintOnPainted(m => m.Path(Mix(colour, White, .55f), $"M{-halfWidth} 2 L{-halfWidth} {-height * .6f} L0 {-height} L{-halfWidth * .2f} 2 Z"));
        }, shadeWidth: 0));

    private static void PaintSpider(Dots d, Pose pose, Coat coat)
    {
        // The legs move outwards in a step, inwards before a jump, and are spread in the air.
        (float legSpread, float bodyY) = pose switch { Pose.Step => (2, 0), Pose.Windup => (-1, 4), Pose.Strike => (4, -6), _ => (0f, 0f) };
        float footY = pose == Pose.Strike ? -5 : -1;
        d.PaintMirrorPair(t => t
            .Line(coat.Deep, 2.4f, 8, -18 + bodyY, 18 + legSpread / 2, -25 + bodyY * 1.5f, 26 + legSpread / 2, -9 + footY)
            .Line(coat.Deep, 2.4f, 9, -13 + bodyY, 18 - legSpread / 2, -16 + bodyY * 1.5f, 21 - legSpread, footY)
            .Line(coat.Deep, 2.4f, 7, -8 + bodyY, 13 + legSpread / 2, -9 + bodyY, 14 + legSpread, footY));
        // Body
        d.PaintAt(0, bodyY, degrees: 0, b =>
        {
            b.PaintLayer(o =>
            {
                o.Oval(0, -14, 11.5f, 10.5f, coat.Main);
                o.PaintOnPainted(m => m.Line(coat.Pale, 1.2f, 0, -25, 0, -17).Line(coat.Pale, 1.2f, -8, -22, 0, -17, 8, -22)
                    .Line(coat.Pale, 1.2f, -5, -23, 0, -21, 5, -23));
            });
            b.Eyes(0, -11, halfDistance: 4, width: 5, height: 5, isAngry: pose is Pose.Windup or Pose.Strike).Eye(-9, -13, width: 2, height: 3)
                .Eye(9, -13, 2, 3);
            b.Mouth(0, -6, isOpen: true, size: 2.2f).Cheeks(0, -7, halfDistance: 8);
        });
    }

    /// <summary>Paints a pincer at (x, y). It is closed when <paramref name="openingDegrees"/> is small.</summary>
    private static void PaintClaw(Dots d, float x, float y, float size, float degrees, float openingDegrees, SKColor colour) =>
        d.PaintAt(x, y, degrees, q => q.PaintLayer(o =>
        {
            o.PaintAt(0, 0, degrees: -openingDegrees, a => a.Path(colour,
                $"M{-size * .7f} {size * .2f} Q{-size} {-size * 1.3f} {size * .2f} {-size * 1.7f} Q{-size * .1f} {-size * .8f} {size * .3f} 0 Z"));
            o.PaintAt(0, 0, openingDegrees,
                a => a.Path(colour,
                    $"M{size * .7f} {size * .2f} Q{size * 1.1f} {-size * 1.1f} {size * .4f} {-size * 1.5f} Q{size * .4f} {-size * .8f} {-size * .3f} 0 Z"));
            o.Oval(0, 0, size * .8f, size * .7f, colour);
        }, shadeWidth: 1));

    private static void PaintCrab(Dots d, Pose pose, Coat coat)
    {
        float step = pose == Pose.Step ? 2 : 0, clawOffsetY = pose switch { Pose.Windup => -9, Pose.Strike => -5, _ => 0 };
        // Legs
        d.PaintMirrorPair(t =>
        {
            for (int i = 0; i < 3; i++) t.Line(coat.Deep, 2.4f, 8, -6, 15 - i * 2, -7 + i, 18 - i * 4 + (i == 1 ? -step : step), -1);
        });
        d.PaintMirrorPair(t =>
        {
            t.Line(coat.Deep, 3, 10, -8, 17, -12 + clawOffsetY / 2);
            PaintClaw(t, 18, -14 + clawOffsetY, size: 5.5f, degrees: 10, openingDegrees: pose == Pose.Strike ? -4 : 14, coat.Main);
        });
        // Eye stalks and shell
        d.Line(coat.Main, 2.4f, -4, -14, -5, -21).Line(coat.Main, 2.4f, 4, -14, 5, -21);
        d.PaintLayer(o =>
        {
            o.Oval(0, -9, 14, 8, coat.Main);
            o.PaintOnPainted(m => m.Oval(0, -2, 9, 4, coat.Pale).Path(coat.Accent,
                "M-11 -14 L-8 -19 L-3 -15 L0 -19 L4 -15 L8 -19 L11 -14 L7 -13 L3 -14 L0 -13 L-4 -14 L-8 -13 Z"));
        });
        d.Eyes(0, -22, halfDistance: 5, width: 4, height: 5).Mouth(0, -7, isOpen: pose is Pose.Strike, size: 3).Cheeks(0, -8, halfDistance: 8);
    }

    /// <summary>Paints a crayfish from the side, with both claws in front.</summary>
    private static void PaintCrayfish(Dots d, Pose pose, Coat coat)
    {
        float step = pose == Pose.Step ? 2 : 0, clawOffsetY = pose switch { Pose.Windup => -8, Pose.Strike => -2, _ => 0 };
        // Legs
        for (int i = 0; i < 3; i++) d.Line(coat.Deep, 2.2f, -4 + i * 5, -6, -5 + i * 5 + (i == 1 ? -step : step), -1);
        // Tail
        d.PaintLayer(o => o.Path(coat.Deep, "M-16 -14 L-25 -20 L-22 -13 L-26 -7 L-16 -9 Z"), shadeWidth: 1);
        for (int i = 0; i < 3; i++) d.PaintLayer(o => o.Oval(-15 + i * 5, -11 + i * .5f, 4.5f, 5 + i, i % 2 == 0 ? coat.Main : coat.Deep), shadeWidth: 1);
        // Crystals on the back
        PaintCrystal(d, -6, -16, halfWidth: 2.5f, height: 8, degrees: -20, coat.Accent);
        PaintCrystal(d, 0, -17, 3, 11, 0, coat.Accent);
        // Claw on the far side
        d.Line(coat.Deep, 3, 6, -9, 16, -11 + clawOffsetY / 2, 19, -14 + clawOffsetY);
        PaintClaw(d, 19, -16 + clawOffsetY, size: 5.5f, degrees: 25, openingDegrees: pose == Pose.Strike ? 24 : 12, coat.Accent);
        // Antennae
        d.Line(Ink, 1, 8, -18, 13, -27, 21, -29).Line(Ink, 1, 5, -18, 8, -28, 14, -33);
        // Body
        d.PaintLayer(o => { o.Oval(3, -11, 10, 8.5f, coat.Main); o.PaintOnPainted(m => m.Oval(4, -4, 8, 3, coat.Pale)); });
        // Claw on the near side, and face
        PaintClaw(d, 14, -6 + clawOffsetY / 2, 4.5f, 50, pose == Pose.Strike ? 24 : 12, coat.Accent);
        d.Eyes(5, -12, halfDistance: 3.6f, width: 4, height: 5, isAngry: pose == Pose.Windup).Cheeks(5, -7, halfDistance: 6)
            .Mouth(5, -7, isOpen: false, size: 2);
    }

    private static void PaintScorpion(Dots d, Pose pose, Coat coat)
    {
        float step = pose == Pose.Step ? 2 : 0;
        // The segments of the tail, from its root to its tip. It strikes forward over the head.
        (float x, float y)[] tail = pose switch
        {
            Pose.Windup => [(-10, -10), (-17, -15), (-20, -22), (-19, -30), (-13, -35)],
            Pose.Strike => [(-9, -11), (-11, -19), (-6, -26), (2, -29), (11, -27)],
            _ => [(-11, -9), (-17, -14), (-18, -21), (-14, -27), (-7, -30 + step / 2)],
        };
        // Legs
        for (int i = 0; i < 3; i++) d.Line(coat.Deep, 2.4f, -6 + i * 5, -6, -8 + i * 6 + (i == 1 ? -step : step), -1);
        // Tail with its sting
        foreach (var (i, t) in tail.Index())
            d.PaintLayer(o => o.Oval(t.x, t.y, 4.6f - i * .3f, 4.6f - i * .3f, i % 2 == 0 ? coat.Deep : coat.Main), shadeWidth: 1);
        var tip = tail[^1];
        d.PaintLayer(o => o.PaintAt(tip.x + 2, tip.y, degrees: pose == Pose.Strike ? 60 : 15,
            q => q.Path(coat.Accent, "M-2 -3 Q8 -4 7 7 Q4 1 -2 3 Z")), shadeWidth: 1);
        // Claw on the far side
        d.Line(coat.Deep, 3, 6, -8, 16, -11);
        PaintClaw(d, 18, -15, size: 5.5f, degrees: 20, openingDegrees: pose == Pose.Strike ? 22 : 12 + step, coat.Main);
        // Body
        d.PaintLayer(o =>
        {
            o.Oval(-1, -9, 12.5f, 8, coat.Main);
            o.PaintOnPainted(m => m.Oval(2, -2, 9, 3, coat.Pale).Line(coat.Deep, 1.4f, -7, -17, -9, -9, -7, -2).Line(coat.Deep, 1.4f, -2, -17, -4, -12));
        });
        // Claw on the near side, and face
        PaintClaw(d, 17, -5, 4.5f, 60, pose == Pose.Strike ? 22 : 12, coat.Main);
        d.Eyes(4, -10, halfDistance: 3.6f, width: 4, height: 5, isAngry: true).Mouth(4, -5, isOpen: pose == Pose.Strike, size: 2);
    }

    private static void PaintTortoise(Dots d, Pose pose, Coat coat)
    {
        float step = pose == Pose.Step ? 2 : 0, headOffset = pose == Pose.Windup ? -3 : 0;
        bool isRolling = pose == Pose.Strike;
        if (!isRolling)
        {
            // Tail and feet
            d.PaintLayer(o => o.Path(coat.Pale, "M-14 -7 L-23 -4 L-14 -2 Z"), shadeWidth: 0);
            d.PaintLayer(o => o.Oval(-10 + step, -3, 4.5f, 3.4f, coat.Pale).Oval(7 - step, -3, 4.5f, 3.4f, coat.Pale), shadeWidth: 1);
        }
        // The shell is a closed wheel while the tortoise rolls.
        (float x, float y) = isRolling ? (0, -15) : (-3, -14);
        d.PaintLayer(o =>
        {
            o.Path(coat.Main, isRolling ? "M-15 -15 Q-15 -30 0 -30 Q15 -30 15 -15 Q15 0 0 0 Q-15 0 -15 -15 Z"
                : "M-19 -5 Q-18 -27 -3 -27 Q12 -27 13 -5 Q-3 0 -19 -5 Z");
            o.PaintOnPainted(m =>
            {
                // Six plates around the middle. Every second one is brighter.
                var plate = Mix(coat.Main, coat.Accent, .35f);
                for (int i = 0; i < 6; i += 2) m.PaintAt(x, y, degrees: i * 60, q => q.Path(plate, "M0 0 L22 0 L11 19 Z"));
                for (int i = 0; i < 6; i++) m.PaintAt(x, y, i * 60, q => q.Line(coat.Deep, 1.6f, 6, 0, 18, 0));
                if (isRolling) m.Line(coat.Deep, 1.6f, 11, -15, 5.5f, -25, -5.5f, -25, -11, -15, -5.5f, -5, 5.5f, -5, 11, -15);
                // Crystal in the middle
                m.Path(coat.Accent, $"M{x - 6} {y} L{x - 3} {y - 6} L{x + 3} {y - 6} L{x + 6} {y} L{x + 3} {y + 5} L{x - 3} {y + 5} Z");
                m.Path(White, $"M{x - 4} {y} L{x - 2} {y - 4} L{x} {y - 4} L{x - 2} {y} Z");
            });
        });
        if (isRolling) return;
        // Snow on the shell
        d.PaintLayer(o => o.Path(White, "M-13 -22 Q-10 -30 -2 -30 Q6 -30 9 -22 Q6 -19 4 -23 Q1 -19 -2 -23 Q-5 -18 -8 -22 Q-11 -19 -13 -22 Z"), shadeWidth: 1);
        // Head
        d.PaintLayer(o => o.Oval(16 + headOffset, -12, 8.5f, 7.5f, coat.Pale));
        d.Eyes(17 + headOffset, -13, halfDistance: 3.8f, width: 3, height: 5, isAngry: pose == Pose.Windup)
            .Cheeks(17 + headOffset, -9, halfDistance: 6).Mouth(17 + headOffset, -8, isOpen: false, size: 2);
    }
}
