/*
 * Draws the ground-standing monsters in their poses. Each monster's painter takes the canvas, the
 * pose and the coat, as MonsterKind.Paint expects, derives offsets, angles or scales from the
 * pose, and paints from back to front, so that later layers hide the ends of earlier ones. The
 * origin is on the ground between the feet, x grows to the right, and heights are negative. The
 * painters keep no state and leave the outline to their caller, whereas PaintMound and
 * PaintPeekingHead create and outline a canvas of their own. The lizard and the salamander share
 * one body, the slimes another.
 */
using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Creature;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Monsters;

// Monsters that stand on the floor: animals, plants, living stones and slimes.
public static partial class Monsters
{
    private static void PaintMole(Dots d, Pose pose, Coat coat)
    {
        float step = pose == Pose.Step ? 2 : 0, clawY = pose switch { Pose.Windup => -12, Pose.Strike => -16, _ => -5 };
        // Feet
        d.PaintLayer(o => o.Oval(-6 + step, -2, 4.5f, 2.6f, coat.Accent).Oval(6 + step / 2, -2, 4.5f, 2.6f, coat.Accent), shadeWidth: 1);
        // Body
        d.PaintLayer(o =>
        {
            o.Path(coat.Main, "M-13 -8 Q-13 -29 0 -29 Q13 -29 13 -8 Q12 -2 0 -2 Q-12 -2 -13 -8 Z");
            o.PaintOnPainted(m => m.Oval(0, -4, 8, 7, coat.Pale).Oval(0, -17, 7, 5, Mix(coat.Main, coat.Pale, .5f)));
        });
        // Claws on both sides. Raised claws point inwards.
        var areClawsRaised = clawY < -8;
        // The claws are drawn pointing up, so on the right side 20 degrees lean them outwards and
        // -25 inwards; the mirror pair does the same on the left. The limit of -8 separates the
        // resting height of -5 from the raised -12 and -16.
        var clawAngle = areClawsRaised ? -25 : 20;
        d.PaintMirrorPair(t => t.PaintAt(12, clawY - (pose == Pose.Step ? 1 : 0), degrees: clawAngle,
            q => q.PaintLayer(o => o.Path(coat.Pale, "M-3.5 -2 L-4 -8 L-1.4 -4 L0 -9 L1.4 -4 L4 -8 L3.5 -2 Z")
                .Oval(0, 0, 4.5f, 4, coat.Accent), shadeWidth: 1)));
        d.Eyes(0, -21, halfDistance: 5.5f, width: 3, height: 4).Oval(0, -18, 3.4f, 2.4f, coat.Accent).Rect(-2, -20, 2, 1, White);
        d.Mouth(0, -13, isOpen: pose == Pose.Strike, size: 3).Cheeks(0, -16, halfDistance: 9);
    }

    /// <summary>Paints the heap of earth that a burrowing monster pushes up.</summary>
    public static Dots PaintMound(SKColor moundColour, SKColor fleckColour, bool isFront, float zoom = 1)
    {
        // A monster can sit between the back and the front half of the mound. The front half is lower, so that the monster looks over it.
        var d = CreateCanvas(NormalImageWidthPx, NormalImageHeightPx, zoom);
        // Both halves span x from -20 to 20 on the ground. The back rises to y = -15 in the
        // middle, the front only to about -6, and a head shows in the space between. The zoom goes
        // to CreateCanvas alone, so the same coordinates serve the larger mound of an elite.
        d.PaintLayer(o =>
        {
            if (isFront) o.Path(moundColour, "M-20 0 Q-19 -7 -12 -6 Q-6 -3 0 -5 Q7 -3 12 -6 Q19 -7 20 0 Z");
            else o.Path(moundColour, "M-20 0 Q-17 -11 -8 -13 Q0 -17 9 -13 Q17 -11 20 0 Z");
            o.PaintOnPainted(m => m.Oval(-9, -7, 4, 2, fleckColour).Oval(7, isFront ? -5 : -11, 4, 2, fleckColour).Oval(0, -1, 3, 1.6f, fleckColour)
                .Oval(14, -3, 2.4f, 1.6f, fleckColour));
        });
        return d.Outline();
    }

    /// <summary>Paints only the head of a monster, for looking out of a heap of earth.</summary>
    public static Picture PaintPeekingHead(MonsterKind kind)
    {
        // The whole monster is painted in its idle pose, outlined, and only then sunk. Outlining
        // first keeps the outline on the body instead of along the line where the ground cuts it
        // off.
        var d = CreateCanvas(NormalImageWidthPx, NormalImageHeightPx);
        kind.Paint(d, Pose.Idle, kind.Coat);
        return d.OutlineNonInkPixels().SinkIntoGround(12).ToPicture();
    }

    private static void PaintMushroom(Dots d, Pose pose, Coat coat)
    {
        // Windup presses the cap to 0.8 of its height and strike stretches it to 1.12, which makes
        // the width factors 1.2 and 0.88. The cap scales around (0, -13) on its underside, so it
        // keeps sitting on the stem.
        float step = pose == Pose.Step ? 2 : 0, heightScale = pose switch { Pose.Windup => .8f, Pose.Strike => 1.12f, _ => 1 };
        // The lower the cap is, the wider it gets.
        var widthScale = 2 - heightScale;
        // Feet and stem
        d.PaintLayer(o => o.Oval(-5, -2 - step / 2, 4, 2.6f, coat.Pale).Oval(5, -2, 4, 2.6f, coat.Pale), shadeWidth: 1);
        d.PaintLayer(o => { o.Path(coat.Pale, "M-8 -16 L8 -16 Q11 -8 9 -3 Q0 0 -9 -3 Q-11 -8 -8 -16 Z"); });
        // Cap
        d.PaintAt(0, -13, degrees: step * 1.5f, b => b.PaintLayer(o =>
        {
            o.Path(coat.Main, "M-17 0 Q-17 -12 -8 -17 Q-2 -20 2 -27 Q8 -28 8 -22 Q7 -18 10 -15 Q17 -10 17 0 Q9 4 0 3 Q-9 4 -17 0 Z");
            o.PaintOnPainted(m => m.Oval(-9, -8, 3.4f, 3, coat.Accent).Oval(3, -12, 3.6f, 3, coat.Accent).Oval(12, -5, 2.6f, 2.6f, coat.Accent)
                .Oval(-1, -4, 2, 1.6f, coat.Accent).Path(coat.Deep, "M-18 -2 Q0 5 18 -2 L18 6 L-18 6 Z"));
        }), scaleX: widthScale, scaleY: heightScale);
        // The face is painted outside the scaled cap, so it keeps its size and place while the cap
        // squashes, stretches or tilts.
        d.Eyes(0, -8, halfDistance: 4, width: 3, height: 5, isAngry: pose is Pose.Windup or Pose.Strike).Cheeks(0, -5, halfDistance: 7)
            .Mouth(0, -4, isOpen: pose == Pose.Strike, size: 2);
        // Anything added below this line shows in the strike pose alone.
        if (pose != Pose.Strike) return;
        // Spores in the air
        d.Oval(-12, -37, 2.4f, 2.4f, coat.Accent).Oval(2, -41, 3, 3, coat.Accent).Oval(14, -36, 2, 2, coat.Accent);
    }

    private static void PaintToad(Dots d, Pose pose, Coat coat)
    {
        bool leap = pose == Pose.Strike;
        // Windup gives height 0.8 and width 1.2, a step 0.92 and 1.08. The leap keeps normal
        // proportions and lifts the body by 9 pixels instead.
        float heightScale = pose switch { Pose.Windup => .8f, Pose.Step => .92f, _ => 1 };
        // The lower the toad is, the wider it gets.
        var widthScale = 2 - heightScale;
        // Hind legs
        if (leap) d.PaintMirrorPair(t => t.PaintLayer(o => o.Line(coat.Deep, 4.5f, 9, -12, 14, -7, 11, -4).Oval(13, -2.4f, 4, 1.8f, coat.Main), shadeWidth: 0));
        // The stretched legs of the leap are painted before this block in plain ground
        // coordinates, so their feet stay near the floor while the body rises. The folded legs
        // belong inside, because they must squash together with the body.
        d.PaintAt(0, leap ? -9 : 0, degrees: 0, b =>
        {
            if (!leap) b.PaintMirrorPair(t => t.PaintLayer(o => o.Oval(12, -5, 6, 5, coat.Deep).Oval(14, -1.6f, 5, 2, coat.Main), shadeWidth: 1));
            // Body
            b.PaintLayer(o =>
            {
                o.Oval(0, -10, 15, 10, coat.Main);
                // The bumps under the eyes are in the body's layer, so they are shaded with it as
                // one shape. The eyes below use the same distance of 8 and height of -20, so both
                // places must change together.
                o.PaintMirrorPair(t => t.Oval(8, -20, 5.5f, 5.5f, coat.Main));
                o.PaintOnPainted(m => m.Oval(0, -2, 11, 6, coat.Pale).Oval(-2, -18, 2.4f, 1.6f, coat.Deep).Oval(-12, -12, 2, 2, coat.Deep)
                    .Oval(3, -16, 1.6f, 1.2f, coat.Deep));
            });
            // Front feet and face
            b.PaintLayer(o => o.Oval(-5, -1.6f, 3.4f, 2, coat.Main).Oval(5, -1.6f, 3.4f, 2, coat.Main), shadeWidth: 0);
            b.Eyes(0, -20, halfDistance: 8, width: 5, height: 6);
            // Eyelids
            if (pose == Pose.Windup) b.PaintMirrorPair(t => t.PaintOnPainted(m => m.Path(coat.Deep, "M1 -27 L15 -27 L15 -22 L4 -19 Z")));
            if (leap) b.Oval(0, -9, 6, 3.4f, MouthInsideColour).Oval(0, -7, 3.5f, 1.6f, CheekColour);
            else b.Line(Ink, 1, -8, -11, -5, -9, 5, -9, 8, -11);
            b.Cheeks(0, -9, halfDistance: 11);
        }, scaleX: widthScale, scaleY: heightScale);
    }

    private static void PaintSnake(Dots d, Pose pose, Coat coat)
    {
        // The head rests at (7, -22), draws back to (1, -25) before the attack and darts to (16,
        // -14) in it. Neck, tongue, head and face are all placed from this one point.
        float step = pose == Pose.Step ? 3 : 0;
        (float headX, float headY) = pose switch { Pose.Windup => (1, -25), Pose.Strike => (16, -14), _ => (7 + step / 2, -22) };
        // Tail
        d.PaintLayer(o => o.Line(coat.Deep, 4, -12, -4, -18 - step / 2, -6, -22 - step / 2, -11).Oval(-22 - step / 2, -12, 2, 2, coat.Accent), shadeWidth: 1);
        // Coiled body
        d.PaintLayer(o =>
        {
            o.Oval(-2, -5, 14, 5, coat.Main);
            o.PaintOnPainted(m => m.Rect(-12, -10, 3, 10, coat.Deep).Rect(-4, -10, 3, 10, coat.Deep).Rect(4, -10, 3, 10, coat.Deep));
        });
        d.PaintLayer(o =>
        {
            // The stripes of this upper coil start at -7 and 0, between those of the lower coil at
            // -12, -4 and 4, so that the two rings look separate.
            o.Oval(-1, -10, 10, 4.5f, coat.Main);
            o.PaintOnPainted(m => m.Rect(-7, -16, 3, 10, coat.Deep).Rect(0, -16, 3, 10, coat.Deep));
        });
        // Neck, which bends on its way from the body to the head
        d.PaintLayer(o =>
        {
            // The neck starts inside the upper coil. (headX + 2) / 2 is halfway to the head, and
            // one pixel less gives the bend: in the strike pose the middle point is at x = 8
            // instead of 9.
            o.Line(coat.Main, 8, 2, -12, (headX + 2) / 2 - 1, -16, headX, headY);
            o.PaintOnPainted(m => m.Line(coat.Pale, 3, 5, -10, (headX + 2) / 2 + 2, -15, headX + 2, headY));
        });
        // Tongue and head
        if (pose != Pose.Windup) d.Line(coat.Accent, 1.2f, headX + 9, headY + 3, headX + 14, headY + 4, headX + 16, headY + 2);
        d.PaintLayer(o => { o.Oval(headX + 2, headY, 10, 7.5f, coat.Main); o.PaintOnPainted(m => m.Oval(headX + 4, headY + 6, 8, 3, coat.Pale)); });
        d.Eyes(headX + 3, headY - 1, halfDistance: 4, width: 3, height: 5, isAngry: pose is Pose.Windup or Pose.Strike)
            .Cheeks(headX + 3, headY + 3, halfDistance: 6.5f)
            .Mouth(headX + 3, headY + 3, isOpen: pose == Pose.Strike, size: 2.6f);
    }

    private static void PaintFlower(Dots d, Pose pose, Coat coat)
    {
        // Closed petals reach 5 + 5.5 = 10.5 pixels from the middle, just past the head's edge at
        // about 8; at rest they reach 14.5 and in the strike 16.5. The head is painted over them,
        // so this distance alone decides how far the flower looks open. The top of the stem, the
        // petals, the head and the face all move with sway.
        float sway = pose == Pose.Step ? 2 : -1, petalDistance = pose switch { Pose.Windup => 5, Pose.Strike => 11, _ => 9 };
        // Stem and leaves
        d.Line(coat.Accent, 3.4f, 0, 0, sway / 2, -8, sway, -18);
        d.PaintLayer(o => o.Path(coat.Accent, "M0 -2 Q-6 -12 -17 -8 Q-12 0 0 -1 Z M0 -2 Q6 -11 17 -7 Q12 0 0 -1 Z"), shadeWidth: 1);
        // Petals
        for (int i = 0; i < 8; i++)
            d.PaintAt(sway, -21, degrees: i * 45 + (pose == Pose.Step ? 8 : 0),
                q => q.PaintLayer(o => o.Oval(0, -petalDistance, 5, 5.5f, i % 2 == 0 ? coat.Main : coat.Deep), shadeWidth: 1));
        // Head
        d.PaintLayer(o => o.Oval(sway, -21, 8.5f, 8, coat.Pale));
        d.Eyes(sway, -22, halfDistance: 3.6f, width: 3, height: 5, isAngry: pose is Pose.Windup or Pose.Strike).Cheeks(sway, -18, halfDistance: 5.5f)
            .Mouth(sway, -17, isOpen: pose == Pose.Strike, size: 2.6f);
    }

    /// <summary>
    /// Body, frill and gills all ask here for the head's position, so they stay together. Compared
    /// with rest at (11, -15), the head is 4 pixels back and 3 up in the windup, and 4 pixels
    /// forward in the strike.
    /// </summary>
    private static (float X, float Y) GetLizardHeadCentre(Pose pose) =>
        pose switch { Pose.Windup => (7, -18), Pose.Strike => (15, -15), _ => (11, -15) };

    /// <summary>Paints the body of a lizard, with the tail on the left and the head on the right.</summary>
    private static void PaintLizardBody(Dots d, Pose pose, Coat coat, Action<Dots> tailTip)
    {
        // On a step the hind foot goes 2.5 pixels forward and the front foot 2.5 back, while the
        // tail tip rises by the same amount.
        float step = pose == Pose.Step ? 2.5f : 0;
        var (headX, headY) = GetLizardHeadCentre(pose);
        // Tail
        d.PaintLayer(o => o.Line(coat.Deep, 5, -6, -7, -15, -6, -20, -9 - step, -22, -15 - step), shadeWidth: 1);
        // The callback paints around its own (0, 0), which lies exactly on the end of the tail
        // line.
        d.PaintAt(-22, -15 - step, degrees: 0, tailTip);
        // Legs
        d.PaintLayer(o => o.Line(coat.Deep, 3.4f, -7, -5, -9 + step, -1.5f, -6 + step, -1.5f)
            .Line(coat.Deep, 3.4f, 6, -5, 7 - step, -1.5f, 10 - step, -1.5f), shadeWidth: 0);
        // Body
        d.PaintLayer(o =>
        {
            o.Oval(-1, -9, 12, 7, coat.Main);
            o.PaintOnPainted(m => m.Oval(0, -3, 10, 3, coat.Pale).Oval(-7, -12, 2, 1.6f, coat.Accent).Oval(-1, -13, 2, 1.6f, coat.Accent));
        });
        // Head
        d.PaintLayer(o =>
        {
            o.Oval(headX, headY, 10, 8.5f, coat.Main);
            o.PaintOnPainted(m => m.Oval(headX + 2, headY + 7, 8, 3.6f, coat.Pale));
        });
        d.Eyes(headX + 1, headY - 1, halfDistance: 4, width: 4, height: 5, isAngry: pose is Pose.Windup or Pose.Strike)
            .Cheeks(headX + 1, headY + 3, halfDistance: 7)
            .Mouth(headX + 1, headY + 4, isOpen: pose == Pose.Strike, size: 2.6f);
    }

    private static void PaintLizard(Dots d, Pose pose, Coat coat)
    {
        PaintLizardBody(d, pose, coat, tailTip: t => t.PaintLayer(o => o.Oval(0, 0, 2.5f, 3, coat.Accent), shadeWidth: 0));
        // The plates are painted after the body and so stand in front of the head. With the head
        // at (11, -15) they are at x = 5, 9.5 and 14, tilted by -22, -4 and 14 degrees, the middle
        // one 1.5 pixels higher.
        var (headX, headY) = GetLizardHeadCentre(pose);
        // Frill of three plates
        for (int i = 0; i < 3; i++)
            d.PaintAt(headX - 6 + i * 4.5f, headY - 6 - (i == 1 ? 1.5f : 0), degrees: -22 + i * 18,
                q => q.PaintLayer(o => o.Path(coat.Accent, "M-3 2 L0 -6 L3 2 Z"), shadeWidth: 0));
    }

    /// <summary>
    /// The gills come before the body, so that the head covers their roots. The body gets a copy of
    /// the coat with a dark accent, because PaintLizardBody paints the back spots in the accent
    /// colour; the gills keep the accent that was passed in.
    /// </summary>
    private static void PaintSalamander(Dots d, Pose pose, Coat coat)
    {
        var (headX, headY) = GetLizardHeadCentre(pose);
        // Three burning gills on each side of the head
        for (int i = 0; i < 3; i++)
        {
            // The left gills fan out at -75, -43 and -11 degrees, the right ones at 20, 46 and 72.
            // A step turns the two sides by 10 degrees in opposite directions, so both spread
            // outwards.
            d.PaintAt(headX - 6, headY - 2 + i * 3, degrees: -75 + i * 32 - (pose == Pose.Step ? 10 : 0),
                q => q.PaintLayer(o => o.Path(coat.Accent, "M-2.4 0 Q-3 -8 1 -12 Q3 -6 2.4 0 Z"), shadeWidth: 0));
            d.PaintAt(headX + 7, headY - 6 + i * 2, 20 + i * 26 + (pose == Pose.Step ? 10 : 0),
                q => q.PaintLayer(o => o.Path(coat.Accent, "M-2.4 0 Q-3 -6 1 -10 Q3 -5 2.4 0 Z"), shadeWidth: 0));
        }
        // Body of a lizard with dark spots on its back and a flame at the end of its tail
        PaintLizardBody(d, pose, coat with { Accent = Hex("#8a3f44") },
            tailTip: t => t.PaintLayer(o => o.Path(coat.Main, "M-3 3 Q-6 -6 2 -9 Q5 -2 3 3 Z"), shadeWidth: 1));
    }

    private static void PaintBoneHeap(Dots d, Pose pose, Coat coat)
    {
        // A monster that consists of a heap of bones with a skull on top. The skull bends down before an attack, then jumps up with its jaw open.
        float step = pose == Pose.Step ? 2 : 0, jawDrop = pose == Pose.Strike ? 4 : 0,
            skullY = pose switch { Pose.Windup => 2, Pose.Strike => -5, _ => -step / 2 };
        // Loose bones
        PaintBone(d, -7, -4, length: 16, degrees: 12 + step, coat.Deep);
        PaintBone(d, 7, -4, 16, -14 - step, coat.Deep);
        PaintBone(d, 0, -6, 14, 0, coat.Main);
        // Bone in the hand, ready to be thrown
        if (pose != Pose.Strike) PaintBone(d, 17, pose == Pose.Windup ? -26 : -14, 13, pose == Pose.Windup ? 20 : 75, coat.Main);
        // Skull
        d.PaintAt(step / 2, skullY, degrees: step * 2, b =>
        {
            // The closed jaw starts at y = -10, exactly where the skull ends. Opened by 4 pixels
            // it spans -6 to -2, and the dark oval, which grows along with it, shows in the gap.
            // Both are painted before the skull, whose lower edge must stay in front.
            b.Oval(0, -9, 6, 3 + jawDrop, Night)
                .PaintLayer(o => o.Path(coat.Deep, $"M-7 {-10 + jawDrop} L7 {-10 + jawDrop} L5.5 {-6 + jawDrop} L-5.5 {-6 + jawDrop} Z"), shadeWidth: 1);
            b.PaintLayer(o => { o.Oval(0, -20, 12, 10, coat.Main).Rect(-7, -14, 14, 4, coat.Main); });
            b.Oval(-5, -18, 3.6f, 4, Night).Oval(5, -18, 3.6f, 4, Night).Eye(-5, -18, width: 2, height: 2, coat.Accent).Eye(5, -18, 2, 2, coat.Accent);
            b.Path(Night, "M-1.5 -12 L0 -15 L1.5 -12 Z").Line(Ink, 1, -3.5f, -10.5f, -3.5f, -8.5f)
                .Line(Ink, 1, 0, -10.5f, 0, -8.5f).Line(Ink, 1, 3.5f, -10.5f, 3.5f, -8.5f);
            // Crack in the skull
            b.Line(coat.Accent, 1.2f, 3, -29, 5, -25, 3, -23);
        });
    }

    /// <summary>Paints a bone with two knobs at each end. (x, y) is its middle.</summary>
    private static Dots PaintBone(Dots d, float x, float y, float length, float degrees, SKColor colour) =>
        d.PaintAt(x, y, degrees, q => q.PaintLayer(o =>
        {
            // The knobs reach 2.4 pixels past h, so a bone of length 16 has h = 6 and ends 8.4
            // pixels from its middle. The length must be above 4, or nothing is left of the shaft.
            float h = length / 2 - 2;
            o.Rect(-h, -1.5f, h * 2, 3, colour).Oval(-h, -1.8f, 2.4f, 2.2f, colour).Oval(-h, 1.8f, 2.4f, 2.2f, colour)
                .Oval(h, -1.8f, 2.4f, 2.2f, colour).Oval(h, 1.8f, 2.4f, 2.2f, colour);
        }, shadeWidth: 1));

    private static void PaintCactus(Dots d, Pose pose, Coat coat)
    {
        // Windup makes the cactus 1.12 wide and 0.88 high, the strike 0.92 wide and 1.08 high. A
        // step raises the left arm by a pixel and lowers the right one by a pixel.
        float sway = pose == Pose.Step ? 1 : 0, widthScale = pose switch { Pose.Windup => 1.12f, Pose.Strike => .92f, _ => 1 };
        // Arms
        d.PaintLayer(o => o.Line(coat.Deep, 6.5f, -9, -10, -17, -11, -18, -19 - sway).Line(coat.Deep, 6.5f, 9, -13, 17, -14, 18, -22 + sway), shadeWidth: 2);
        // Body with a flower. The wider the cactus is, the lower it gets.
        d.PaintAt(0, 0, degrees: 0, b =>
        {
            b.PaintLayer(o =>
            {
                o.Path(coat.Main, "M-11 -2 Q-14 -16 -10 -25 Q-7 -31 0 -31 Q7 -31 10 -25 Q14 -16 11 -2 Q0 1 -11 -2 Z");
                o.PaintOnPainted(m => m.Line(coat.Deep, 1.4f, -6, -30, -8, -16, -6, 0).Line(coat.Deep, 1.4f, 6, -30, 8, -16, 6, 0)
                    .Rect(-1, -27, 2, 2, coat.Pale).Rect(-10, -20, 2, 2, coat.Pale).Rect(9, -21, 2, 2, coat.Pale)
                    .Rect(-1, -5, 2, 2, coat.Pale).Rect(-10, -8, 2, 2, coat.Pale).Rect(9, -9, 2, 2, coat.Pale));
            });
            // The blossom belongs inside the scaled block, so that it stays on top when the height
            // changes. The face is painted outside and keeps its size.
            PaintBlossom(b, 3, -32, size: 3.4f, coat.Accent);
        }, scaleX: widthScale, scaleY: 2 - widthScale);
        d.Eyes(0, -16, halfDistance: 4.5f, width: 4, height: 5, isAngry: pose is Pose.Windup or Pose.Strike).Cheeks(0, -12, halfDistance: 7.5f)
            .Mouth(0, -11, isOpen: pose == Pose.Strike, size: 3);
    }

    private static Dots PaintBlossom(Dots d, float x, float y, float size, SKColor colour) => d.PaintLayer(o =>
    {
        // The petals are 72 degrees apart. With a size of 3.4 each reaches from about 0.3 to 6.5
        // pixels out, and the yellow middle, painted last, covers the inner ends.
        for (int i = 0; i < 5; i++) o.PaintAt(x, y, degrees: i * 72, q => q.Oval(0, -size, size * .8f, size * .9f, colour));
        o.Oval(x, y, size * .6f, size * .6f, Hex("#ffe07a"));
    }, shadeWidth: 1);

    private static void PaintRabbit(Dots d, Pose pose, Coat coat)
    {
        bool leap = pose == Pose.Strike;
        // The ears stand up from their roots, so a positive angle leans both outwards and the -14
        // of the leap leans them inwards. An ear is 18 pixels high above its root, and 18 *
        // sin(14) is about 4.4, so from x = 5 the tips nearly meet in the middle.
        float earDegrees = pose switch { Pose.Step => 22, Pose.Windup => 38, Pose.Strike => -14, _ => 12 };
        // The lower the rabbit is, the wider it gets.
        float heightScale = pose == Pose.Windup ? .86f : 1, widthScale = 2 - heightScale;
        // Unlike that of the mushroom or the cactus, the rabbit's face is inside the scaled block,
        // so it flattens too when the rabbit crouches to 0.86 of its height and 1.14 of its width.
        d.PaintAt(0, leap ? -4 : 0, degrees: 0, b =>
        {
            // Hind feet
            if (leap) b.PaintLayer(o => o.Oval(-9, 0, 3, 4.5f, coat.Deep, 25).Oval(9, 0, 3, 4.5f, coat.Deep, -25), shadeWidth: 1);
            // Ears
            b.PaintMirrorPair(t => t.PaintAt(5, -24, earDegrees, q => q.PaintLayer(o =>
            {
                o.Oval(0, -8, 4, 10, coat.Main);
                o.PaintOnPainted(m => m.Oval(0, -7, 1.8f, 7, coat.Accent).Rect(-5, -19, 10, 5, coat.Accent));
            }, shadeWidth: 1)));
            // Tail and body
            b.PaintLayer(o => o.Oval(-11, -6, 4, 4, White), shadeWidth: 1);
            b.PaintLayer(o =>
            {
                o.Oval(0, -7, 10, 7, coat.Main);
                o.PaintOnPainted(m => m.Path(coat.Deep, "M-11 -4 Q0 0 11 -4 L11 2 L-11 2 Z"));
            });
            // Front feet
            if (!leap)
                b.PaintLayer(o => o.Oval(-5, -1.8f, 4, 2.2f, coat.Main)
                    .Oval(5, -1.8f - (pose == Pose.Step ? 1 : 0), 4, 2.2f, coat.Main), shadeWidth: 0);
            // Head
            b.PaintLayer(o => o.Oval(0, -18, 12, 9, coat.Main));
            b.Eyes(0, -18, halfDistance: 5, width: 4, height: 6, isAngry: pose is Pose.Windup or Pose.Strike).Cheeks(0, -14, halfDistance: 8.5f)
                .Rect(-1, -15, 2, 1.4f, coat.Accent).Mouth(0, -12.5f, isOpen: leap, size: 2);
        }, scaleX: widthScale, scaleY: heightScale);
    }

    private static void PaintPenguin(Dots d, Pose pose, Coat coat)
    {
        // The slide is a drawing of its own and returns early. The code after it deals only with
        // idle, step and windup, which is why the face there is angry for windup alone.
        if (pose == Pose.Strike)
        {
            // The penguin slides on its belly, beak first.
            // Feet
            d.PaintLayer(o => o.Path(coat.Accent, "M-15 -8 L-24 -12 L-22 -7 L-25 -3 L-15 -4 Z"), shadeWidth: 1);
            // Body and wing
            d.PaintLayer(o => { o.Oval(-2, -9, 16, 8.5f, coat.Main); o.PaintOnPainted(m => m.Oval(2, -1, 16, 5, coat.Pale)); });
            d.PaintLayer(o => o.Oval(-7, -14, 3, 8, coat.Deep, -70), shadeWidth: 1);
            // Head with beak
            d.PaintLayer(o => { o.Oval(11, -12, 10, 9, coat.Main); o.PaintOnPainted(m => m.Oval(14, -9, 8, 7, coat.Pale)); });
            d.Eyes(13, -12, halfDistance: 4, width: 4, height: 5, isAngry: true).PaintLayer(o => o.Path(coat.Accent, "M15 -9 L25 -7 L15 -4 Z"), shadeWidth: 0);
            return;
        }
        // The wings hang down from the shoulder, so the minus sign before wingAngle swings their
        // tips outwards: 15 degrees at rest, 30 on a step and 60 in the windup. The body tilts 5
        // degrees forward on a step and 10 back before the attack.
        float step = pose == Pose.Step ? 1 : 0, lean = pose == Pose.Windup ? -10 : step * 5, wingAngle = pose == Pose.Windup ? 60 : 15 + step * 15;
        // Feet
        d.PaintLayer(o => o.Oval(-5, -2 - step, 4.5f, 2.4f, coat.Accent).Oval(5, -2, 4.5f, 2.4f, coat.Accent), shadeWidth: 0);
        // The tilt turns around (0, -2), level with the feet, which are painted outside this block
        // and stay flat on the ground.
        d.PaintAt(0, -2, degrees: lean, b =>
        {
            // Wings
            b.PaintMirrorPair(t => t.PaintAt(11, -16, -wingAngle, q => q.PaintLayer(o => o.Oval(0, 6, 3, 7.5f, coat.Deep), shadeWidth: 1)));
            // Body
            b.PaintLayer(o =>
            {
                o.Path(coat.Main, "M-12 -8 Q-14 -31 0 -31 Q14 -31 12 -8 Q10 0 0 0 Q-10 0 -12 -8 Z");
                o.PaintOnPainted(m => m.Oval(0, -6, 9, 8, coat.Pale).Oval(-4, -19, 5.5f, 6.5f, coat.Pale).Oval(4, -19, 5.5f, 6.5f, coat.Pale));
                o.Path(coat.Main, "M-2 -30 L-4 -35 L0 -33 L3 -36 L3 -30 Z");
            });
            b.Eyes(0, -20, 5, 4, 5, isAngry: pose == Pose.Windup).Cheeks(0, -15, halfDistance: 8)
                .PaintLayer(o => o.Path(coat.Accent, "M-3.5 -17 L3.5 -17 L0 -12 Z"), shadeWidth: 0);
        });
    }

    private static void PaintGolem(Dots d, Pose pose, Coat coat)
    {
        // The arms hang down in their own coordinates, and negative angles swing both outwards. At
        // -155 degrees the fists are above the shoulders, and at -35 they come down spread to the
        // sides.
        float step = pose == Pose.Step ? 2 : 0, armDegrees = pose switch { Pose.Windup => -155, Pose.Strike => -35, Pose.Step => -8, _ => 0 };
        // Legs
        d.PaintLayer(o => o.Path(coat.Deep, $"M-11 -8 L-3 -8 L-3 {-step} L-12 {-step} Z M3 -8 L11 -8 L12 0 L3 0 Z"), shadeWidth: 1);
        // Crystals on the back
        PaintCrystal(d, -11, -29, halfWidth: 3, height: 11, degrees: -35, coat.Accent);
        // The crystals are painted before the body, which hides their lower ends.
        PaintCrystal(d, -5, -32, 3.6f, 13, -8, coat.Accent);
        // Body
        d.PaintLayer(o =>
        {
            o.Path(coat.Main, "M-14 -28 L-8 -35 L7 -35 L15 -27 L15 -12 L9 -5 L-9 -5 L-15 -13 Z");
            o.PaintOnPainted(m => m.Path(coat.Pale, "M-13 -28 L-8 -34 L4 -34 L0 -30 L-9 -27 Z")
                .Path(coat.Deep, "M15 -20 L9 -16 L10 -6 L16 -6 Z").Line(coat.Deep, 1.2f, -14, -16, -9, -14, -8, -10));
        });
        // Glowing core
        d.PaintLayer(o =>
        {
            o.Path(coat.Accent, "M0 -17 L5 -12 L0 -6 L-5 -12 Z");
            o.PaintOnPainted(m => m.Path(Mix(coat.Accent, White, .6f), "M0 -17 L-5 -12 L0 -12 Z"));
        }, shadeWidth: 0);
        // Arms
        d.PaintMirrorPair(t => t.PaintAt(15, -22, armDegrees, q => q.PaintLayer(o =>
        {
            o.Path(coat.Main, "M-3 -3 L4 -3 L6 6 L10 9 L9 17 L0 18 L-3 12 Z");
            o.PaintOnPainted(m => m.Path(coat.Deep, "M-4 6 L6 7 L6 8 L-4 8 Z"));
        })));
        d.Eyes(0, -24, halfDistance: 5, width: 4, height: 5, isAngry: true, Mix(coat.Accent, Hex("#3a1f6a"), .75f));
    }

    private static void PaintAshLump(Dots d, Pose pose, Coat coat)
    {
        // The heights 0.82, 1.1 and, for a step, 1 - 0.06 = 0.94 give the widths 1.18, 0.9 and
        // 1.06. The scaling starts from the ground, so the lump stays on the floor.
        float step = pose == Pose.Step ? 1 : 0, heightScale = pose switch { Pose.Windup => .82f, Pose.Strike => 1.1f, _ => 1 - step * .06f };
        // The lower the lump of ash is, the wider it gets.
        var widthScale = 2 - heightScale;
        var glow = Hex("#ffd84f");
        d.PaintAt(0, 0, degrees: 0, b =>
        {
            // Flame and body
            b.PaintLayer(o => PaintFlame(o, 1, -22, size: 5 + step, degrees: step * 14 - 7), shadeWidth: 0);
            // The body comes after the flame, so that its top edge covers the flame's foot. A step
            // turns the flame from -7 to 7 degrees and enlarges it from 5 to 6.
            b.PaintLayer(o =>
            {
                o.Path(coat.Main,
                    "M-15 -3 Q-18 -12 -13 -19 L-9 -24 L-3 -23 L3 -26 L10 -22 " +
                    "L14 -16 Q17 -10 15 -3 Q8 0 0 0 Q-8 0 -15 -3 Z");
                o.PaintOnPainted(m => m.Path(coat.Pale, "M-13 -18 L-9 -23 L-4 -22 L-6 -18 Z")
                    .Path(coat.Deep, "M-16 -5 Q0 0 16 -5 L16 2 L-16 2 Z").Line(coat.Accent, 2.4f, -16, -12, -11, -9, -12, -4, -8, 0)
                    .Line(coat.Accent, 2.4f, 15, -18, 10, -15, 13, -9, 9, -5, 10, 0).Line(coat.Accent, 2.4f, -1, -25, 1, -21, -1, -19)
                    .Line(glow, 1, -12, -9, -12, -5).Line(glow, 1, 11, -14, 12, -10));
            });
            // Fists
            b.PaintMirrorPair(t => t.PaintLayer(o => o.Oval(16, -7 - (pose == Pose.Windup ? 7 : 0), 4.5f, 5, coat.Deep), shadeWidth: 1));
        }, scaleX: widthScale, scaleY: heightScale);
        d.Eyes(0, -13, halfDistance: 5, width: 4, height: 5, isAngry: true, Hex("#8c2a1e")).Mouth(0, -7, isOpen: pose is Pose.Strike, size: 3.4f);
    }

    private static void PaintVolcano(Dots d, Pose pose, Coat coat)
    {
        // Windup gives 0.86 of the height and 1.14 of the width, the strike 1.08 and 0.92. The
        // feet are not scaled, but the face is, because it is painted inside the block.
        float step = pose == Pose.Step ? 2 : 0, heightScale = pose switch { Pose.Windup => .86f, Pose.Strike => 1.08f, _ => 1 };
        // The lower the volcano is, the wider it gets.
        var widthScale = 2 - heightScale;
        // Feet
        d.PaintLayer(o => o.Oval(-8, -2 - step / 2, 5, 3, coat.Deep).Oval(8, -2, 5, 3, coat.Deep), shadeWidth: 1);
        d.PaintAt(0, -2, degrees: 0, b =>
        {
            // Glowing rocks in the air, and a flame while the volcano attacks
            if (pose is Pose.Strike)
                b.PaintLayer(o => PaintFlame(o, 0, -30, size: 6), shadeWidth: 0)
                    .PaintLayer(o => o.Oval(-9, -40, 3, 3, coat.Accent).Oval(9, -42, 2.4f, 2.4f, coat.Accent)
                        .Oval(12, -34, 2, 2, coat.Accent), shadeWidth: 0);
            else b.PaintLayer(o => o.Oval(-3 + step, -33, 3, 3, coat.Accent).Oval(4, -35 - step, 2, 2, coat.Accent), shadeWidth: 0);
            // Mountain
            b.PaintLayer(o =>
            {
                // The crater is 16 pixels wide at y = -30. The lava painted over it runs from -9
                // to 9, one pixel past each rim, so it seems to spill over. Flame and rocks come
                // before the mountain and so appear behind the rim.
                o.Path(coat.Main, "M-20 -1 Q-12 -8 -8 -30 L8 -30 Q12 -8 20 -1 Q0 3 -20 -1 Z");
                o.PaintOnPainted(m => m.Path(coat.Deep, "M21 0 L12 0 Q8 -12 5 -30 L9 -30 Z").Oval(-13, -3, 3, 2, coat.Pale).Oval(-7, -22, 2, 1.6f, coat.Pale));
            });
            // Lava
            b.PaintLayer(o => o.Path(coat.Accent, "M-9 -31 Q0 -34 9 -31 L9 -25 Q8 -20 6 -25 Q4 -27 3 -22 Q0 -17 -2 -23 Q-4 -27 -6 -22 "
                + "Q-9 -20 -9 -26 Z").PaintOnPainted(m => m.Oval(0, -31, 6, 1.8f, Hex("#ffe07a"))), shadeWidth: 1);
            b.Eyes(0, -13, halfDistance: 5, width: 4, height: 5, isAngry: true).Cheeks(0, -9, halfDistance: 8.5f)
                .Mouth(0, -7, isOpen: pose == Pose.Strike, size: 3.4f);
        }, scaleX: widthScale, scaleY: heightScale);
    }

    /// <summary>Paints the body of a slime: a bun at rest, flat when it lands, tall when it jumps. Returns the y coordinate of its top.</summary>
    private static float PaintSlimeBodyAndGetTopY(Dots d, Pose pose, Coat coat, float radius = 13)
    {
        // The ground is at y = 0, and everything above it is negative.
        (float w, float h) = pose switch
        {
            // The slime is flat when it lands after a step, and before it jumps.
            Pose.Step or Pose.Windup => (radius * 1.18f, radius * 1.25f),
            Pose.Strike => (radius * .82f, radius * 2.1f),
            _ => (radius, radius * 1.6f),
        };
        // With the default radius of 13 the slime reaches 13 pixels to each side and 20.8 up at
        // rest, 15.3 and 16.3 when flat, and 10.7 and 27.3 in the jump.
        d.PaintLayer(o =>
        {
            o.Path(coat.Main, $"M{-w} -4 Q{-w} {-h * .95f} 0 {-h} Q{w} {-h * .95f} {w} -4 Q{w} 0 0 0 Q{-w} 0 {-w} -4 Z");
            o.PaintOnPainted(m => m.Path(coat.Deep, $"M{-w} -5 Q0 1 {w} -5 L{w} 2 L{-w} 2 Z")
                .Oval(-w * .5f, -h * .72f, 2.8f, 1.8f, coat.Pale, -35).Rect(-w * .72f, -h * .5f, 2, 2, coat.Pale));
        });
        // The face sits at 0.42 of the current height, y = -8.7 at rest and -11.5 in the jump for
        // a radius of 13. It moves with the body, but the eyes keep their size.
        d.Eyes(0, -h * .42f, halfDistance: radius * .36f, width: 4, height: 5, isAngry: pose is Pose.Windup or Pose.Strike)
            .Cheeks(0, -h * .42f + 4, halfDistance: radius * .62f)
            .Mouth(0, -h * .42f + 4.5f, isOpen: pose == Pose.Strike, size: 2.4f);
        // The result is negative, such as -20.8 for a resting slime of radius 13. Callers add to
        // it to go down into the body and subtract to go above it, so their ornaments follow the
        // pose.
        return -h;
    }

    private static void PaintDropSlime(Dots d, Pose pose, Coat coat)
    {
        // With a radius of 12 the top is at -19.2 at rest, -15 when flat and -25.2 in the jump.
        // The curl starts 2 pixels inside the body, so that no gap shows at its root.
        float top = PaintSlimeBodyAndGetTopY(d, pose, coat, 12);
        // Curl with a drop at its end
        d.Line(coat.Main, 3, 0, top + 2, 1, top - 3, 5, top - 5).Oval(8, top - 3, 2.6f, 3, coat.Main).Rect(7, top - 5, 1, 2, coat.Pale);
    }

    private static void PaintBigSlime(Dots d, Pose pose, Coat coat)
    {
        // The stone is painted over the body, from 4 pixels below its top to 6 above it, so it
        // looks half sunk in.
        float top = PaintSlimeBodyAndGetTopY(d, pose, coat, 17);
        // Stone that the slime has swallowed
        d.PaintLayer(o => o.Path(coat.Accent, $"M-9 {top + 4} L-6 {top - 4} L3 {top - 6} L9 {top - 1} L8 {top + 4} Z"), shadeWidth: 1);
    }

    private static void PaintMossSlime(Dots d, Pose pose, Coat coat)
    {
        float top = PaintSlimeBodyAndGetTopY(d, pose, coat, 12);
        d.Line(coat.Deep, 2, 0, top + 2, 0, top - 4).PaintLayer(o => o.Path(Hex("#5ba446"),
                $"M0 {top - 3} Q-3 {top - 11} -11 {top - 8} Q-8 {top - 1} 0 {top - 3} Q3 {top - 12} 10 {top - 10} Q9 {top - 2} 0 {top - 3} Z"),
            shadeWidth: 1);
    }

    private static void PaintHoneySlime(Dots d, Pose pose, Coat coat)
    {
        float top = PaintSlimeBodyAndGetTopY(d, pose, coat, 13);
        d.PaintLayer(o => o.Path(coat.Accent, $"M-7 {top + 3} L-8 {top - 2} L-4 {top - 6} L4 {top - 6} L8 {top - 2} L7 {top + 3} Z")
            .PaintOnPainted(m => m.Oval(0, top - 1, 3.4f, 3, coat.Deep)), shadeWidth: 1);
    }

    private static void PaintCactusSlime(Dots d, Pose pose, Coat coat)
    {
        // These half widths are a little below those of the body with radius 13: 14 for 15.3, 10
        // for 10.7 and 12 for 13. That makes the spines start inside the body, and a change of the
        // radius or of the body's pose factors needs new numbers here.
        float top = PaintSlimeBodyAndGetTopY(d, pose, coat, 13), w = pose is Pose.Step or Pose.Windup ? 14 : pose == Pose.Strike ? 10 : 12;
        // The lower spine stays near y = -9, while the upper one follows three quarters of the
        // height, -15.6 at rest.
        d.PaintMirrorPair(t => t.Path(coat.Pale,
            $"M{w - 1} -9 L{w + 5} -11 L{w - 1} -6 Z M{w - 3} {top * .75f} L{w + 2} {top * .75f - 4} L{w - 1} {top * .75f + 4} Z"));
        PaintBlossom(d, 0, top - 1, 3.2f, coat.Accent);
    }

    private static void PaintSnowSlime(Dots d, Pose pose, Coat coat)
    {
        float top = PaintSlimeBodyAndGetTopY(d, pose, coat, 13);
        // Four scallops form the lower edge of the cap. They meet at top + 4 and sag below that,
        // because their control points lie at top + 7 to top + 9.
        d.PaintLayer(o => o.Path(coat.Accent,
                $"M-10 {top + 5} Q-9 {top - 4} 0 {top - 4} Q9 {top - 4} 10 {top + 5} Q7 {top + 8} 5 {top + 4} Q2 {top + 8} -1 {top + 4} "
                + $"Q-4 {top + 9} -6 {top + 4} Q-8 {top + 7} -10 {top + 5} Z"),
            shadeWidth: 1);
    }

    private static void PaintGemSlime(Dots d, Pose pose, Coat coat)
    {
        float top = PaintSlimeBodyAndGetTopY(d, pose, coat, 13);
        PaintCrystal(d, -5, top + 2, halfWidth: 2.4f, height: 8, degrees: -26, coat.Accent);
        PaintCrystal(d, 5, top + 2, 2.4f, 7, 26, coat.Accent);
        // The middle crystal is the tallest and comes last, in front of the two that lean away by
        // 26 degrees. All three start 2 pixels inside the body.
        PaintCrystal(d, 0, top + 2, 3, 12, 0, coat.Accent);
    }

    private static void PaintLavaSlime(Dots d, Pose pose, Coat coat)
    {
        float top = PaintSlimeBodyAndGetTopY(d, pose, coat, 13);
        // The flame comes before the jagged shape, which covers its foot. It leans to one side on
        // a step and to the other in the remaining poses.
        d.PaintLayer(o => PaintFlame(o, 0, top + 2, size: 4.5f, degrees: pose == Pose.Step ? -10 : 8), shadeWidth: 0);
        d.PaintLayer(o => o.Path(coat.Accent,
            $"M-9 {top + 6} L-6 {top} L-1 {top + 2} L4 {top - 1} L9 {top + 5} L4 {top + 7} L0 {top + 4} L-4 {top + 8} Z"), shadeWidth: 1);
    }
}
