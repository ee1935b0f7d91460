/*
 * Paints the monsters that fly or hover onto the given Dots, in the colours of a Coat. The pose
 * picks outlines, angles and offsets, and then the shapes are painted from back to front, so the
 * order of the calls decides what covers what. The ground is near y 0, y grows downwards, and
 * monsters seen from the side face right. PaintIceBat builds on PaintBat, both bees share
 * PaintBeeBody, and the imp borrows PaintFlame, which is internal so that other classes can use it
 * too. Nothing is kept between calls.
 */
using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Creature;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Monsters;

// Monsters that fly or hover.
public static partial class Monsters
{
    private static void PaintBat(Dots d, Pose pose, Coat coat)
    {
        // Outline of the right wing only, which PaintMirrorPair also paints on the left. The
        // outlines start near x 4, where the body painted later hides the root. The outer tip
        // moves from y -25 at rest to 1 in a step and -31 in a strike.
        string wing = pose switch
        {
            Pose.Step => "M4 -15 L13 -19 L22 -13 L27 1 Q22 -4 19 1 Q16 -7 12 -2 Q10 -7 4 -7 Z",
            Pose.Strike => "M4 -14 L12 -17 L18 -24 L29 -31 Q26 -24 27 -17 Q21 -19 20 -11 Q15 -14 12 -6 L4 -7 Z",
            _ => "M4 -13 L10 -20 L18 -27 L29 -25 Q25 -20 26 -13 Q20 -17 18 -8 Q14 -13 11 -5 Q9 -8 4 -7 Z",
        };
        // The mouth already opens in the windup, so both attack poses share one face and only the
        // wings tell them apart.
        bool bite = pose is Pose.Windup or Pose.Strike;
        // Wings
        d.PaintMirrorPair(t => t.PaintLayer(o => o.Path(coat.Deep, wing)));
        // Body and ears
        d.PaintLayer(o =>
        {
            // The ears come before the head oval, which covers their lower ends. The oval's top is
            // at y -22, so about 6 units of each ear stay visible.
            o.PaintMirrorPair(t => t.Path(coat.Main, "M2 -17 L9 -28 L11 -13 Z"));
            o.Oval(0, -12, 11, 10, coat.Main);
            o.PaintOnPainted(m => m.Oval(0, -3, 7, 5, coat.Pale).PaintMirrorPair(t => t.Path(coat.Accent, "M5 -18 L8.5 -24 L9 -16 Z")));
        });
        d.Eyes(0, -13, halfDistance: 5, width: 4, height: 5, isAngry: bite).Cheeks(0, -9, halfDistance: 8).Mouth(0, -8, isOpen: bite, size: bite ? 3 : 2);
    }

    private static void PaintIceBat(Dots d, Pose pose, Coat coat)
    {
        // The crystals must come before the bat, whose body then hides their feet: they stand at y
        // -20 and the body reaches up to -22. They ignore the pose, which works because PaintBat
        // moves only the wings and the face.
        PaintCrystal(d, -3, -20, halfWidth: 2.2f, height: 8, degrees: -16, coat.Accent);
        PaintCrystal(d, 3, -20, 2.6f, 11, 10, coat.Accent);
        PaintBat(d, pose, coat);
    }

    /// <summary>Paints the body of a bee: stripes at the back, the face on the right, and two beating wings.</summary>
    private static void PaintBeeBody(Dots d, Pose pose, Coat coat, float length, float girth, float stingLength, float heightAboveGround = 3)
    {
        // Resting has raised wings and a step has flat ones, so changing between these two poses
        // beats the wings. The windup holds them up and the strike folds them back.
        bool areWingsRaised = pose is Pose.Idle or Pose.Windup;
        // Puts the middle of the body so high that its lowest point, before tilting, is
        // heightAboveGround above y 0. With girth 9 and the default 3, y is -12 and the underside
        // is at -3. A negative tilt raises the head and a positive one lowers it.
        float y = -girth - heightAboveGround, tilt = pose switch { Pose.Windup => -14, Pose.Strike => 16, _ => 0 };
        d.PaintAt(0, y, degrees: tilt, b =>
        {
            // Sting
            b.PaintLayer(o => o.Path(coat.Deep, $"M{-length + 2} -3 L{-length - stingLength} 1.5 L{-length + 2} 4 Z"), shadeWidth: 0);
            // Striped body
            b.PaintLayer(o =>
            {
                o.Oval(0, 0, length, girth, coat.Main);
                o.PaintOnPainted(m =>
                {
                    m.Oval(-length + 1, 0, 2.4f, girth, coat.Deep);
                    // This stripe is 2 units taller than the body at each end, so it relies on
                    // PaintOnPainted to cut it off at the outline.
                    m.Oval(-length * .42f, 0, 2.2f, girth + 2, coat.Deep);
                    m.Oval(length * .5f, girth * .75f, length * .5f, girth * .45f, coat.Pale);
                });
            });
            b.Antenna(length * .5f, -girth + 1, length * .55f, -girth - 4, length * .8f, -girth - 6)
                .Antenna(length * .8f, -girth + 3, length, -girth - 1, length * 1.25f, -girth - 2);
            // Two wings, which point up or backwards
            if (areWingsRaised)
                b.PaintLayer(o => o.Oval(-3, -girth - 4, 4.5f, 7, coat.Accent, -28), shadeWidth: 1)
                    .PaintLayer(o => o.Oval(2, -girth - 4, 4, 6.5f, coat.Accent, 8), shadeWidth: 1);
            else
                b.PaintLayer(o => o.Oval(-3, -girth - 1, 4.5f, 5, coat.Accent, -72), shadeWidth: 1)
                    .PaintLayer(o => o.Oval(2, -girth - 1, 4, 4.5f, coat.Accent, -50), shadeWidth: 1);
            // The face is placed by length: for 12, the eyes are centred at x 6.2. Only the cheek
            // towards the tail is painted, at 1.2. Its counterpart would be at 11.2, right at the
            // edge of the body, which ends at 12.
            b.Eyes(length * .52f, -1, halfDistance: 3.4f, width: 3, height: 5, isAngry: pose is Pose.Windup or Pose.Strike)
                .Oval(length * .52f - 5, 3, 1.6f, 1, CheekColour).Mouth(length * .55f, 4, isOpen: pose == Pose.Strike, size: 2);
        });
    }

    private static void PaintBee(Dots d, Pose pose, Coat coat) => PaintBeeBody(d, pose, coat, length: 12, girth: 9, stingLength: 4);

    private static void PaintHoneyBee(Dots d, Pose pose, Coat coat)
    {
        // A clay pot with honey hangs from the feet. It swings out when the bee throws.
        var potAngle = pose switch { Pose.Strike => -38, Pose.Step => 5, _ => -3 };
        // The pot turns around its hanging point, not its own middle, so a negative angle swings
        // it forward. At -38 degrees its middle, 9 below that point, moves about 5.5 to the right
        // and 2 up.
        d.PaintAt(-1, -14, degrees: potAngle, b =>
        {
            b.Line(Ink, 1, -3, 0, -4, 5).Line(Ink, 1, 3, 0, 4, 5);
            b.PaintLayer(o =>
            {
                o.Oval(0, 9, 7, 5.5f, Hex("#b8603c")).Rect(-5, 3, 10, 3, Hex("#d98850"));
                o.PaintOnPainted(m => m.Path(Hex("#ffe07a"), "M-5 3 L5 3 L5 6 L3 6 L3 9 L0 9 L0 6 L-5 6 Z"));
            }, shadeWidth: 1);
        });
        // Painted after the pot, so that the body covers the upper ends of the cords. A height of
        // 13 puts the underside at y -13, just below the hanging point at -14, and leaves room for
        // the pot, which reaches about down to the ground.
        PaintBeeBody(d, pose, coat, length: 12, girth: 10, stingLength: 1, heightAboveGround: 13);
    }

    private static void PaintWasp(Dots d, Pose pose, Coat coat)
    {
        // Lifts the whole wasp in a strike. It has to come before the painting, since a
        // translation affects only what is drawn after it, and it is still in force when the
        // method returns.
        if (pose == Pose.Strike) d.Canvas.Translate(0, -8);
        bool areWingsRaised = pose is Pose.Idle or Pose.Windup;
        // Turns the abdomen around a point in the chest. At 38 degrees the sting rises behind the
        // wasp, to about y -16. At -40 it points down, about 25 below the pivot, which is why the
        // strike also needs the lift above.
        float curl = pose switch { Pose.Windup => 38, Pose.Strike => -40, Pose.Idle => 8, _ => 14 };
        // Abdomen with the sting
        d.PaintAt(-3, -14, degrees: curl, b => b.PaintLayer(o =>
        {
            o.Path(coat.Deep, "M-16 7 L-22 14 L-12 9 Z");
            o.Oval(-8, 3, 10, 5.5f, coat.Main, -32);
            // The stripes use the same centre and the same -32 degrees as the abdomen's oval, so
            // they cross it at right angles to its long axis. Change both together.
            o.PaintOnPainted(m => m.PaintAt(-8, 3, -32, s => s.Rect(-8, -8, 3, 16, coat.Deep).Rect(-2, -8, 3, 16, coat.Deep)));
        }));
        // Wings
        d.PaintLayer(o => o.Oval(-6, -22, 3.6f, areWingsRaised ? 9 : 7, coat.Accent, areWingsRaised ? -35 : -80), shadeWidth: 1);
        // A wing at 2 degrees stands upright, while -60 lays it back towards the tail. The flat
        // wing is also shorter.
        d.PaintLayer(o => o.Oval(0, -23, 3.6f, areWingsRaised ? 9 : 6, coat.Accent, areWingsRaised ? 2 : -60), shadeWidth: 1);
        // Chest, antennae and head
        d.PaintLayer(o => o.Oval(0, -15, 6, 6, coat.Deep), shadeWidth: 1);
        // The antennae start inside the outline of the head, which is painted next and hides their
        // roots.
        d.Antenna(7, -23, 8, -28, 12, -30).Antenna(12, -22, 14, -26, 18, -26);
        d.PaintLayer(o => { o.Oval(8, -17, 8, 7, coat.Main); o.PaintOnPainted(m => m.Oval(10, -11, 6, 3, coat.Pale)); });
        d.Eyes(9, -17, halfDistance: 3.4f, width: 3, height: 5, isAngry: true).Mouth(9, -12, isOpen: pose == Pose.Strike, size: 2);
    }

    private static void PaintButterfly(Dots d, Pose pose, Coat coat)
    {
        // Narrowing the wings makes them look folded, without a second outline. A point 22 out
        // from the wing root ends up about 17 from the middle in a step, 23 at rest and 25 in a
        // strike.
        float wingWidthScale = pose switch { Pose.Step => .72f, Pose.Windup => .6f, Pose.Strike => 1.1f, _ => 1 };
        // A small lower wing and a large upper wing on each side
        d.PaintMirrorPair(t => t.PaintAt(1, -14, degrees: 0, b =>
        {
            // The lower wing comes first so that the upper one overlaps it.
            b.PaintLayer(o => { o.Oval(11, 6, 8, 7, coat.Deep, degrees: 30); o.PaintOnPainted(m => m.Oval(13, 8, 3, 3, coat.Accent)); });
            b.PaintLayer(o =>
            {
                o.Path(coat.Main, "M0 0 Q4 -18 17 -18 Q25 -17 22 -6 Q18 3 3 3 Z");
                o.PaintOnPainted(m => m.Oval(15, -10, 5, 4.5f, coat.Pale).Oval(15, -10, 2.5f, 2.5f, coat.Accent));
            });
        }, scaleX: wingWidthScale));
        d.Antenna(-2, -22, -4, -28, -7, -30).Antenna(2, -22, 4, -28, 8, -30);
        // Body and head
        d.PaintLayer(o => o.Oval(0, -8, 4, 8, coat.Deep).PaintOnPainted(m => m.Rect(-5, -8, 10, 2, coat.Pale).Rect(-5, -4, 10, 2, coat.Pale)), shadeWidth: 1);
        d.PaintLayer(o => o.Oval(0, -17, 7.5f, 6.5f, coat.Pale));
        d.Eyes(0, -17, halfDistance: 3.4f, width: 3, height: 5, isAngry: pose is Pose.Windup or Pose.Strike).Mouth(0, -13, isOpen: false, size: 2);
    }

    private static void PaintFloatingEye(Dots d, Pose pose, Coat coat)
    {
        // Only a step lowers the wing tips; the other poses keep them slightly raised.
        float wingAngle = pose == Pose.Step ? 26 : -8;
        // Wings
        d.PaintMirrorPair(t => t.PaintAt(11, -18, degrees: wingAngle, b => b.PaintLayer(o => o.Path(coat.Accent, "M0 -4 L13 -11 L9 -3 L14 0 L8 2 L9 7 L0 4 Z"),
            shadeWidth: 1)));
        // Eyeball
        d.PaintLayer(o =>
        {
            o.Oval(0, -15, 13, 13, coat.Main);
            o.PaintOnPainted(m => m.Path(coat.Deep, "M-14 -6 Q0 4 14 -6 L14 0 L-14 0 Z"));
        });
        // Iris and pupil shrink before the eye shoots its beam. During the beam, both are large and the pupil glows.
        (float iris, float pupil) = pose switch { Pose.Windup => (5, 2), Pose.Strike => (8.5f, 5), _ => (7, 4) };
        // Iris and pupil go straight on top of the eyeball, and the highlights follow because they
        // would otherwise be covered.
        d.Oval(0, -14, iris, iris, coat.Pale).Oval(0, -14, pupil, pupil + .5f, pose == Pose.Strike ? coat.Accent : Night);
        d.Rect(-4, -19, 3, 3, White).Rect(2, -12, 2, 2, Mix(coat.Pale, White, .5f));
        // Eyelid, which is half closed before the beam
        var lid = Mix(coat.Pale, Hex("#5a3a90"), .45f);
        // The lid comes last because it has to cover the iris. In the windup its edge is near y
        // -17 and hides the top of the iris, which reaches -19. Otherwise the edge arches to
        // -22.5, exactly the top of the large iris in a strike.
        d.PaintLayer(o => o.Path(lid, pose is Pose.Windup ? "M-14 -16 Q-13 -29 0 -29 Q13 -29 14 -16 L0 -17 Z"
            : "M-14 -19 Q-11 -29 0 -29 Q11 -29 14 -19 Q0 -26 -14 -19 Z"), shadeWidth: 1);
    }

    private static void PaintWisp(Dots d, Pose pose, Coat coat)
    {
        // Resting and stepping lean to opposite sides, which makes the flame flicker. The middle
        // tip moves by the full lean and the side tips by half. In the windup the flame stands
        // straight and its middle tip sinks to the height of the others.
        float lean = pose switch { Pose.Step => 5, Pose.Windup => 0, Pose.Strike => -3, _ => -5 };
        float top = pose == Pose.Windup ? -25 : -34;
        // Flame with a long tip in the middle and a short one on each side. The tips lean to one side.
        d.PaintLayer(o =>
        {
            o.Path(coat.Deep,
                $"M{lean} {top} Q{lean + 3} -25 10 -19 Q{14 + lean / 2} -24 {12 + lean / 2} -27 Q18 -16 13 -8 Q9 -1 0 -1 Q-9 -1 -13 -8 "
                + $"Q-17 -15 {-12 + lean / 2} -24 Q{-11 + lean / 2} -19 -7 -19 Q{lean - 5} -25 {lean} {top} Z");
            // The inner flame starts 7 below the tip and takes only .7 of the lean, which keeps it
            // within the narrowing outer flame.
            o.PaintOnPainted(m => m.Path(coat.Main,
                    $"M{lean * .7f} {top + 7} Q4 -20 8 -15 Q12 -3 0 -3 Q-12 -3 -8 -15 Q-3 -20 {lean * .7f} {top + 7} Z")
                .Oval(0, -8, 7, 6, coat.Pale));
        });
        d.Eyes(0, -11, halfDistance: 4, width: 3, height: 5, isAngry: pose == Pose.Windup).Mouth(0, -6, isOpen: pose == Pose.Strike, size: 2)
            .Cheeks(0, -7, halfDistance: 7);
    }

    private static void PaintGhost(Dots d, Pose pose, Coat coat)
    {
        // Half the sway is added to some points of the hem and subtracted from others, so they
        // move against each other: the point at x 9 goes from y -2.5 to .5 in a step, while the
        // one at x 3 goes from -.5 to -3.5. A negative arm offset also turns the arms upwards.
        float sway = pose == Pose.Step ? -3 : 3, armOffsetY = pose switch { Pose.Windup => -9, Pose.Strike => -5, _ => 0 };
        // Cloth with a ragged hem, which swings from side to side
        d.PaintLayer(o =>
        {
            o.Path(coat.Main,
                $"M-12 -20 Q-12 -33 0 -33 Q12 -33 12 -20 L14 {-4 + sway / 2} Q11 -7 9 {-1 - sway / 2} Q6 -6 3 {-2 + sway / 2} "
                + $"Q0 -6 -3 {-1 - sway / 2} Q-6 -6 -9 {-2 + sway / 2} Q-11 -7 -14 {-4 - sway / 2} Z");
            // Folds, a burnt hem and a patch
            o.PaintOnPainted(m => m.Line(coat.Deep, 1.4f, -5, -10, -6, 0).Line(coat.Deep, 1.4f, 4, -9, 5, 0)
                .Path(coat.Accent, "M-15 -4.5 L15 -4.5 L15 2 L-15 2 Z").PaintAt(6, -28, degrees: 20, q => q.Rect(-3, -2.5f, 6, 5, coat.Accent)));
        });
        // Arms
        d.PaintMirrorPair(t => t.PaintLayer(o => o.Oval(13, -14 + armOffsetY, 4.5f, 3.2f, coat.Main, armOffsetY < 0 ? -50 : 25), shadeWidth: 1));
        d.Eyes(0, -21, halfDistance: 4.5f, width: 4, height: 6, isAngry: pose is Pose.Windup or Pose.Strike).Cheeks(0, -16, halfDistance: 8);
        // The strike opens a large mouth with a glow inside, and the other poses keep a small
        // round one.
        if (pose == Pose.Strike) d.Oval(0, -14, 3.5f, 4, MouthInsideColour).Oval(0, -13, 1.8f, 2, coat.Accent);
        else d.Oval(0, -15, 1.6f, 2, MouthInsideColour);
    }

    private static void PaintImp(Dots d, Pose pose, Coat coat)
    {
        // Unlike the bee's, these wings drop in the windup and rise again in the strike.
        bool areWingsRaised = pose is Pose.Idle or Pose.Strike;
        // Tail
        d.Line(coat.Deep, 2.4f, -4, -4, -12, -2, -15, -7).Path(coat.Accent, "M-19 -7 L-15 -13 L-12 -6 Z");
        // Wings
        d.PaintMirrorPair(t => t.PaintLayer(o => o.Path(coat.Deep, areWingsRaised ? "M6 -12 L17 -25 L20 -13 Q17 -14 15 -10 Q12 -11 6 -8 Z"
            : "M6 -12 L19 -15 L20 -3 Q16 -7 14 -4 Q11 -7 6 -7 Z"), shadeWidth: 1));
        // Body
        d.PaintLayer(o => o.Oval(0, -6, 6.5f, 6, coat.Main).PaintOnPainted(m => m.Oval(0, -4, 4, 4, coat.Pale)));
        // Horns, then the head with its pointed ears
        d.PaintMirrorPair(t => t.PaintLayer(o => o.Path(coat.Accent, "M4 -24 Q7 -28 5 -33 Q13 -30 10 -21 Z"), shadeWidth: 1));
        d.PaintLayer(o => { o.Oval(0, -17, 11, 8.5f, coat.Main); o.PaintMirrorPair(t => t.Path(coat.Main, "M9 -20 L16 -23 L11 -13 Z")); });
        d.Eyes(0, -17, halfDistance: 4.5f, width: 4, height: 5, isAngry: true).Mouth(0, -12, isOpen: pose == Pose.Strike, size: 2.4f);
        // The flame announces the attack. Its foot is 3.5 above the top of the head, between the
        // horns, and its tip is 2.6 times the size higher, at y -42.
        if (pose is Pose.Windup) d.PaintLayer(o => PaintFlame(o, 0, -29, size: 5), shadeWidth: 0);
    }

    /// <summary>Paints a small fire whose foot is at (x, y).</summary>
    internal static Dots PaintFlame(Dots d, float x, float y, float size, float degrees = 0) =>
        d.PaintAt(x, y, degrees, f => f.Path(Hex("#ff6a2a"),
                $"M0 {-size * 2.6f} Q{size * .4f} {-size * 1.5f} {size} {-size} Q{size * 1.2f} 0 0 0 "
                    + $"Q{-size * 1.2f} 0 {-size} {-size} Q{-size * .2f} {-size * 1.4f} 0 {-size * 2.6f} Z")
            .Path(Hex("#ffd04a"), $"M0 {-size * 1.6f} Q{size * .9f} 0 0 0 Q{-size * .9f} 0 0 {-size * 1.6f} Z"));

    private static void PaintWhirlwind(Dots d, Pose pose, Coat coat)
    {
        // A positive "lean" raises the right side of the whirlwind, a negative one the left side. Sand flies off the raised side.
        (float lean, float widthScale) = pose switch { Pose.Step => (-1, 1), Pose.Windup => (1, .8f), Pose.Strike => (1.4f, 1.2f), _ => (1f, 1f) };
        // Three thin rings of sand, which are shifted in alternating directions
        var light = Mix(coat.Main, coat.Pale, .45f);
        (float Y, float HalfWidth, float Thickness, SKColor Colour)[] rings = [(-2, .5f, 4, coat.Main), (-6, 3, 5, light), (-10, 6, 5.5f, coat.Main)];
        foreach (var (i, r) in rings.Index())
        {
            // Even rings shift against the lean and odd ones with it. For a lean of 1 the lowest
            // ring is centred at x -1.4, and its right end is 1.6 higher than its left. A step
            // reverses both signs, which makes the column swirl. The pose scales widths only, not
            // heights.
            float x = (i % 2 == 0 ? -lean : lean) * 1.4f, tilt = lean * .8f, halfWidth = r.HalfWidth * widthScale;
            d.PaintLayer(o => o.Line(r.Colour, r.Thickness, x - halfWidth, r.Y + tilt, x + halfWidth, r.Y - tilt));
        }
        // Thick ring for the face
        d.PaintLayer(o => o.Line(light, 14, -7.5f * widthScale, -19, 7.5f * widthScale, -19));
        // Open top, with sand that flies off its edge
        d.PaintLayer(o => o.Oval(0, -28, 17 * widthScale, 5, coat.Main, -lean * 3)
            .Path(coat.Main, $"M{lean * 10} -32 Q{lean * 19} -32 {lean * 22} -36 Q{lean * 23} -28 {lean * 13} -25 Z"));
        // The dark opening has the same angle as the top, so an even rim remains around it. It
        // must follow the top, which would otherwise cover it.
        d.PaintOnPainted(m => m.Oval(0, -29, 11.5f * widthScale, 2.4f, coat.Deep, -lean * 3).Oval(2, -28.4f, 7 * widthScale, 1, light, -lean * 3));
        // Stones in the air
        d.Oval(lean * 17, -10, 2, 1.8f, coat.Accent).Oval(-lean * 16, -14, 1.6f, 1.6f, coat.Accent).Oval(-lean * 10, -4, 1.6f, 1.4f, coat.Accent);
        // The face moves by only half the lean and is not tilted, because the thick ring beneath
        // it stays level and centred.
        d.Eyes(lean / 2, -19, halfDistance: 4.5f, width: 4, height: 6, isAngry: true).Cheeks(lean / 2, -15, halfDistance: 9)
            .Mouth(lean / 2, -14.5f, isOpen: pose == Pose.Strike, size: 2);
    }
}
