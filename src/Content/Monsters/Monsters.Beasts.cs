using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Creature;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Monsters;

// Monsters that stand on the floor: animals, plants, living stones and slimes.
public static partial class Monsters
{
    private static void Mole(Dots d, Pose p, Coat c)
    {
        float s = p == Pose.Step ? 2 : 0, claw = p switch { Pose.Windup => -12, Pose.Strike => -16, _ => -5 };
        // Feet
        d.PaintLayer(o => o.Oval(-6 + s, -2, 4.5f, 2.6f, c.Accent).Oval(6 + s / 2, -2, 4.5f, 2.6f, c.Accent), 1);
        // Body
        d.PaintLayer(o =>
        {
            o.Path(c.Main, "M-13 -8 Q-13 -29 0 -29 Q13 -29 13 -8 Q12 -2 0 -2 Q-12 -2 -13 -8 Z");
            o.PaintInside(m => m.Oval(0, -4, 8, 7, c.Pale).Oval(0, -17, 7, 5, Mix(c.Main, c.Pale, .5f)));
        });
        // Claws
        d.PaintMirrored(t => t.PaintAt(12, claw - (p == Pose.Step ? 1 : 0), claw < -8 ? -25 : 20,
            q => q.PaintLayer(o => o.Path(c.Pale, "M-3.5 -2 L-4 -8 L-1.4 -4 L0 -9 L1.4 -4 L4 -8 L3.5 -2 Z")
                .Oval(0, 0, 4.5f, 4, c.Accent), 1)));
        // Face
        d.Eyes(0, -21, 5.5f, 3, 4).Oval(0, -18, 3.4f, 2.4f, c.Accent).Rect(-2, -20, 2, 1, White);
        d.Mouth(0, -13, p == Pose.Strike, 3).Cheeks(0, -16, 9);
    }

    /// <summary>
    /// Paints the heap of earth that a burrowing monster pushes up. The front half is a sprite of its own, so that a monster can sit
    /// between both.
    /// </summary>
    public static Dots Mound(SKColor side, SKColor top, bool front, float zoom = 1)
    {
        var d = CreateCanvas(Width, Height, zoom);
        d.PaintLayer(o =>
        {
            if (front) o.Path(side, "M-20 0 Q-19 -7 -12 -6 Q-6 -3 0 -5 Q7 -3 12 -6 Q19 -7 20 0 Z");
            else o.Path(side, "M-20 0 Q-17 -11 -8 -13 Q0 -17 9 -13 Q17 -11 20 0 Z");
            o.PaintInside(m => m.Oval(-9, -7, 4, 2, top).Oval(7, front ? -5 : -11, 4, 2, top).Oval(0, -1, 3, 1.6f, top)
                .Oval(14, -3, 2.4f, 1.6f, top));
        });
        return d.Outline();
    }

    /// <summary>Paints only the head of a monster, for looking out of a heap of earth.</summary>
    public static Picture Peek(MonsterKind kind)
    {
        var d = CreateCanvas(Width, Height);
        kind.Paint(d, Pose.Idle, kind.Coat);
        return d.OutlineBody().SinkIntoGround(12).ToPicture();
    }

    private static void Mush(Dots d, Pose p, Coat c)
    {
        float s = p == Pose.Step ? 2 : 0, squash = p switch { Pose.Windup => .8f, Pose.Strike => 1.12f, _ => 1 };
        // Feet and stem
        d.PaintLayer(o => o.Oval(-5, -2 - s / 2, 4, 2.6f, c.Pale).Oval(5, -2, 4, 2.6f, c.Pale), 1);
        d.PaintLayer(o => { o.Path(c.Pale, "M-8 -16 L8 -16 Q11 -8 9 -3 Q0 0 -9 -3 Q-11 -8 -8 -16 Z"); });
        // Cap
        d.PaintAt(0, -13, s * 1.5f, b => b.PaintLayer(o =>
        {
            o.Path(c.Main,
                "M-17 0 Q-17 -12 -8 -17 Q-2 -20 2 -27 Q8 -28 8 -22 Q7 -18 10 -15 Q17 -10 17 0 Q9 4 0 3 Q-9 4 -17 0 Z");
            o.PaintInside(m => m.Oval(-9, -8, 3.4f, 3, c.Accent).Oval(3, -12, 3.6f, 3, c.Accent).Oval(12, -5, 2.6f, 2.6f, c.Accent)
                .Oval(-1, -4, 2, 1.6f, c.Accent).Path(c.Deep, "M-18 -2 Q0 5 18 -2 L18 6 L-18 6 Z"));
        }), 2 - squash, squash);
        // Face
        d.Eyes(0, -8, 4, 3, 5, p is Pose.Windup or Pose.Strike).Cheeks(0, -5, 7).Mouth(0, -4, p == Pose.Strike, 2);
        if (p != Pose.Strike) return;
        // Spores in the air
        d.Oval(-12, -37, 2.4f, 2.4f, c.Accent).Oval(2, -41, 3, 3, c.Accent).Oval(14, -36, 2, 2, c.Accent);
    }

    private static void Toad(Dots d, Pose p, Coat c)
    {
        bool leap = p == Pose.Strike;
        float low = p switch { Pose.Windup => .8f, Pose.Step => .92f, _ => 1 };
        // Hind legs
        if (leap)
            d.PaintMirrored(t => t.PaintLayer(o => o.Line(c.Deep, 4.5f, 9, -12, 14, -7, 11, -4).Oval(13, -2.4f, 4, 1.8f, c.Main), 0));
        d.PaintAt(0, leap ? -9 : 0, 0, b =>
        {
            if (!leap) b.PaintMirrored(t => t.PaintLayer(o => o.Oval(12, -5, 6, 5, c.Deep).Oval(14, -1.6f, 5, 2, c.Main), 1));
            // Body
            b.PaintLayer(o =>
            {
                o.Oval(0, -10, 15, 10, c.Main);
                o.PaintMirrored(t => t.Oval(8, -20, 5.5f, 5.5f, c.Main));
                o.PaintInside(m => m.Oval(0, -2, 11, 6, c.Pale).Oval(-2, -18, 2.4f, 1.6f, c.Deep).Oval(-12, -12, 2, 2, c.Deep)
                    .Oval(3, -16, 1.6f, 1.2f, c.Deep));
            });
            // Front feet and face
            b.PaintLayer(o => o.Oval(-5, -1.6f, 3.4f, 2, c.Main).Oval(5, -1.6f, 3.4f, 2, c.Main), 0);
            b.Eyes(0, -20, 8, 5, 6);
            if (p == Pose.Windup) b.PaintMirrored(t => t.PaintInside(m => m.Path(c.Deep, "M1 -27 L15 -27 L15 -22 L4 -19 Z")));
            if (leap) b.Oval(0, -9, 6, 3.4f, InsideOfMouth).Oval(0, -7, 3.5f, 1.6f, CheekColour);
            else b.Line(Ink, 1, -8, -11, -5, -9, 5, -9, 8, -11);
            b.Cheeks(0, -9, 11);
        }, 2 - low, low);
    }

    private static void Snake(Dots d, Pose p, Coat c)
    {
        float s = p == Pose.Step ? 3 : 0;
        (float hx, float hy) = p switch { Pose.Windup => (1, -25), Pose.Strike => (16, -14), _ => (7 + s / 2, -22) };
        // Tail
        d.PaintLayer(o => o.Line(c.Deep, 4, -12, -4, -18 - s / 2, -6, -22 - s / 2, -11)
            .Oval(-22 - s / 2, -12, 2, 2, c.Accent), 1);
        // Coiled body
        d.PaintLayer(o =>
        {
            o.Oval(-2, -5, 14, 5, c.Main);
            o.PaintInside(m => m.Rect(-12, -10, 3, 10, c.Deep).Rect(-4, -10, 3, 10, c.Deep).Rect(4, -10, 3, 10, c.Deep));
        });
        d.PaintLayer(o =>
        {
            o.Oval(-1, -10, 10, 4.5f, c.Main);
            o.PaintInside(m => m.Rect(-7, -16, 3, 10, c.Deep).Rect(0, -16, 3, 10, c.Deep));
        });
        // Neck
        d.PaintLayer(o =>
        {
            o.Line(c.Main, 8, 2, -12, (hx + 2) / 2 - 1, -16, hx, hy);
            o.PaintInside(m => m.Line(c.Pale, 3, 5, -10, (hx + 2) / 2 + 2, -15, hx + 2, hy));
        });
        // Tongue and head
        if (p != Pose.Windup) d.Line(c.Accent, 1.2f, hx + 9, hy + 3, hx + 14, hy + 4, hx + 16, hy + 2);
        d.PaintLayer(o => { o.Oval(hx + 2, hy, 10, 7.5f, c.Main); o.PaintInside(m => m.Oval(hx + 4, hy + 6, 8, 3, c.Pale)); });
        d.Eyes(hx + 3, hy - 1, 4, 3, 5, p is Pose.Windup or Pose.Strike).Cheeks(hx + 3, hy + 3, 6.5f)
            .Mouth(hx + 3, hy + 3, p == Pose.Strike, 2.6f);
    }

    private static void Flower(Dots d, Pose p, Coat c)
    {
        float sway = p == Pose.Step ? 2 : -1, petal = p switch { Pose.Windup => 5, Pose.Strike => 11, _ => 9 };
        // Stem and leaves
        d.Line(c.Accent, 3.4f, 0, 0, sway / 2, -8, sway, -18);
        d.PaintLayer(o => o.Path(c.Accent, "M0 -2 Q-6 -12 -17 -8 Q-12 0 0 -1 Z M0 -2 Q6 -11 17 -7 Q12 0 0 -1 Z"), 1);
        // Petals
        for (int i = 0; i < 8; i++)
            d.PaintAt(sway, -21, i * 45 + (p == Pose.Step ? 8 : 0),
                q => q.PaintLayer(o => o.Oval(0, -petal, 5, 5.5f, i % 2 == 0 ? c.Main : c.Deep), 1));
        // Head
        d.PaintLayer(o => o.Oval(sway, -21, 8.5f, 8, c.Pale));
        d.Eyes(sway, -22, 3.6f, 3, 5, p is Pose.Windup or Pose.Strike).Cheeks(sway, -18, 5.5f)
            .Mouth(sway, -17, p == Pose.Strike, 2.6f);
    }

    /// <summary>Paints the body of a lizard, with the tail on the left and the head on the right.</summary>
    private static void LizardBody(Dots d, Pose p, Coat c, Action<Dots> tailTip)
    {
        float s = p == Pose.Step ? 2.5f : 0, head = p switch { Pose.Windup => -4, Pose.Strike => 4, _ => 0 },
            up = p == Pose.Windup ? -3 : 0;
        // Tail
        d.PaintLayer(o => o.Line(c.Deep, 5, -6, -7, -15, -6, -20, -9 - s, -22, -15 - s), 1);
        d.PaintAt(-22, -15 - s, 0, tailTip);
        // Legs
        d.PaintLayer(o => o.Line(c.Deep, 3.4f, -7, -5, -9 + s, -1.5f, -6 + s, -1.5f)
            .Line(c.Deep, 3.4f, 6, -5, 7 - s, -1.5f, 10 - s, -1.5f), 0);
        // Body
        d.PaintLayer(o =>
        {
            o.Oval(-1, -9, 12, 7, c.Main);
            o.PaintInside(m => m.Oval(0, -3, 10, 3, c.Pale).Oval(-7, -12, 2, 1.6f, c.Accent).Oval(-1, -13, 2, 1.6f, c.Accent));
        });
        // Head
        d.PaintLayer(o =>
        {
            o.Oval(11 + head, -15 + up, 10, 8.5f, c.Main);
            o.PaintInside(m => m.Oval(13 + head, -8 + up, 8, 3.6f, c.Pale));
        });
        d.Eyes(12 + head, -16 + up, 4, 4, 5, p is Pose.Windup or Pose.Strike).Cheeks(12 + head, -12 + up, 7)
            .Mouth(12 + head, -11 + up, p == Pose.Strike, 2.6f);
    }

    private static void Lizard(Dots d, Pose p, Coat c)
    {
        LizardBody(d, p, c, t => t.PaintLayer(o => o.Oval(0, 0, 2.5f, 3, c.Accent), 0));
        float head = p switch { Pose.Windup => -4, Pose.Strike => 4, _ => 0 }, up = p == Pose.Windup ? -3 : 0;
        // Frill of three plates
        for (int i = 0; i < 3; i++)
            d.PaintAt(5 + head + i * 4.5f, -21 + up - (i == 1 ? 1.5f : 0), -22 + i * 18,
                q => q.PaintLayer(o => o.Path(c.Accent, "M-3 2 L0 -6 L3 2 Z"), 0));
    }

    private static void Salamander(Dots d, Pose p, Coat c)
    {
        (float x, float y) = p switch { Pose.Windup => (7, -18), Pose.Strike => (15, -15), _ => (11f, -15f) };
        // Burning gills behind the cheeks
        for (int i = 0; i < 3; i++)
        {
            d.PaintAt(x - 6, y - 2 + i * 3, -75 + i * 32 - (p == Pose.Step ? 10 : 0),
                q => q.PaintLayer(o => o.Path(c.Accent, "M-2.4 0 Q-3 -8 1 -12 Q3 -6 2.4 0 Z"), 0));
            d.PaintAt(x + 7, y - 6 + i * 2, 20 + i * 26 + (p == Pose.Step ? 10 : 0),
                q => q.PaintLayer(o => o.Path(c.Accent, "M-2.4 0 Q-3 -6 1 -10 Q3 -5 2.4 0 Z"), 0));
        }
        LizardBody(d, p, c with { Accent = Hex("#8a3f44") },
            t => t.PaintLayer(o => o.Path(c.Main, "M-3 3 Q-6 -6 2 -9 Q5 -2 3 3 Z"), 1));
    }

    private static void BoneHeap(Dots d, Pose p, Coat c)
    {
        float s = p == Pose.Step ? 2 : 0, jaw = p == Pose.Strike ? 4 : 0,
            y = p switch { Pose.Windup => 2, Pose.Strike => -5, _ => -s / 2 };
        // Loose bones
        Bone(d, -7, -4, 16, 12 + s, c.Deep);
        Bone(d, 7, -4, 16, -14 - s, c.Deep);
        Bone(d, 0, -6, 14, 0, c.Main);
        // Bone in the hand, ready to be thrown
        if (p != Pose.Strike) Bone(d, 17, p == Pose.Windup ? -26 : -14, 13, p == Pose.Windup ? 20 : 75, c.Main);
        // Skull
        d.PaintAt(s / 2, y, s * 2, b =>
        {
            b.Oval(0, -9, 6, 3 + jaw, Night)
                .PaintLayer(o => o.Path(c.Deep, $"M-7 {-10 + jaw} L7 {-10 + jaw} L5.5 {-6 + jaw} L-5.5 {-6 + jaw} Z"), 1);
            b.PaintLayer(o => { o.Oval(0, -20, 12, 10, c.Main).Rect(-7, -14, 14, 4, c.Main); });
            b.Oval(-5, -18, 3.6f, 4, Night).Oval(5, -18, 3.6f, 4, Night).Eye(-5, -18, 2, 2, c.Accent)
                .Eye(5, -18, 2, 2, c.Accent);
            b.Path(Night, "M-1.5 -12 L0 -15 L1.5 -12 Z").Line(Ink, 1, -3.5f, -10.5f, -3.5f, -8.5f)
                .Line(Ink, 1, 0, -10.5f, 0, -8.5f).Line(Ink, 1, 3.5f, -10.5f, 3.5f, -8.5f);
            b.Line(c.Accent, 1.2f, 3, -29, 5, -25, 3, -23);
        });
    }

    /// <summary>Paints a bone with two knobs at each end. (x, y) is its middle.</summary>
    private static Dots Bone(Dots d, float x, float y, float length, float degrees, SKColor colour) =>
        d.PaintAt(x, y, degrees, q => q.PaintLayer(o =>
        {
            float h = length / 2 - 2;
            o.Rect(-h, -1.5f, h * 2, 3, colour).Oval(-h, -1.8f, 2.4f, 2.2f, colour).Oval(-h, 1.8f, 2.4f, 2.2f, colour)
                .Oval(h, -1.8f, 2.4f, 2.2f, colour).Oval(h, 1.8f, 2.4f, 2.2f, colour);
        }, 1));

    private static void Cactus(Dots d, Pose p, Coat c)
    {
        float sway = p == Pose.Step ? 1 : 0, fat = p switch { Pose.Windup => 1.12f, Pose.Strike => .92f, _ => 1 };
        // Arms
        d.PaintLayer(o => o.Line(c.Deep, 6.5f, -9, -10, -17, -11, -18, -19 - sway)
            .Line(c.Deep, 6.5f, 9, -13, 17, -14, 18, -22 + sway), 2);
        // Body with a flower
        d.PaintAt(0, 0, 0, b =>
        {
            b.PaintLayer(o =>
            {
                o.Path(c.Main, "M-11 -2 Q-14 -16 -10 -25 Q-7 -31 0 -31 Q7 -31 10 -25 Q14 -16 11 -2 Q0 1 -11 -2 Z");
                o.PaintInside(m => m.Line(c.Deep, 1.4f, -6, -30, -8, -16, -6, 0).Line(c.Deep, 1.4f, 6, -30, 8, -16, 6, 0)
                    .Rect(-1, -27, 2, 2, c.Pale).Rect(-10, -20, 2, 2, c.Pale).Rect(9, -21, 2, 2, c.Pale)
                    .Rect(-1, -5, 2, 2, c.Pale).Rect(-10, -8, 2, 2, c.Pale).Rect(9, -9, 2, 2, c.Pale));
            });
            Bloom(b, 3, -32, 3.4f, c.Accent);
        }, fat, 2 - fat);
        // Face
        d.Eyes(0, -16, 4.5f, 4, 5, p is Pose.Windup or Pose.Strike).Cheeks(0, -12, 7.5f)
            .Mouth(0, -11, p == Pose.Strike, 3);
    }

    private static Dots Bloom(Dots d, float x, float y, float r, SKColor colour) => d.PaintLayer(o =>
    {
        for (int i = 0; i < 5; i++) o.PaintAt(x, y, i * 72, q => q.Oval(0, -r, r * .8f, r * .9f, colour));
        o.Oval(x, y, r * .6f, r * .6f, Hex("#ffe07a"));
    }, 1);

    private static void Rabbit(Dots d, Pose p, Coat c)
    {
        bool leap = p == Pose.Strike;
        float low = p == Pose.Windup ? .86f : 1,
            ear = p switch { Pose.Step => 10, Pose.Windup => 26, Pose.Strike => -26, _ => 0 };
        d.PaintAt(0, leap ? -4 : 0, 0, b =>
        {
            // Hind feet
            if (leap) b.PaintLayer(o => o.Oval(-9, 0, 3, 4.5f, c.Deep, 25).Oval(9, 0, 3, 4.5f, c.Deep, -25), 1);
            // Ears
            b.PaintMirrored(t => t.PaintAt(5, -24, 12 + ear, q => q.PaintLayer(o =>
            {
                o.Oval(0, -8, 4, 10, c.Main);
                o.PaintInside(m => m.Oval(0, -7, 1.8f, 7, c.Accent).Rect(-5, -19, 10, 5, c.Accent));
            }, 1)));
            // Tail and body
            b.PaintLayer(o => o.Oval(-11, -6, 4, 4, White), 1);
            b.PaintLayer(o =>
            {
                o.Oval(0, -7, 10, 7, c.Main);
                o.PaintInside(m => m.Path(c.Deep, "M-11 -4 Q0 0 11 -4 L11 2 L-11 2 Z"));
            });
            // Front feet
            if (!leap)
                b.PaintLayer(o => o.Oval(-5, -1.8f, 4, 2.2f, c.Main)
                    .Oval(5, -1.8f - (p == Pose.Step ? 1 : 0), 4, 2.2f, c.Main), 0);
            // Head
            b.PaintLayer(o => o.Oval(0, -18, 12, 9, c.Main));
            b.Eyes(0, -18, 5, 4, 6, p is Pose.Windup or Pose.Strike).Cheeks(0, -14, 8.5f)
                .Rect(-1, -15, 2, 1.4f, c.Accent).Mouth(0, -12.5f, leap, 2);
        }, 2 - low, low);
    }

    private static void Penguin(Dots d, Pose p, Coat c)
    {
        if (p == Pose.Strike)
        {
            // Slides on its belly, beak first.
            d.PaintLayer(o => o.Path(c.Accent, "M-15 -8 L-24 -12 L-22 -7 L-25 -3 L-15 -4 Z"), 1);
            d.PaintLayer(o => { o.Oval(-2, -9, 16, 8.5f, c.Main); o.PaintInside(m => m.Oval(2, -1, 16, 5, c.Pale)); });
            d.PaintLayer(o => o.Oval(-7, -14, 3, 8, c.Deep, -70), 1);
            d.PaintLayer(o => { o.Oval(11, -12, 10, 9, c.Main); o.PaintInside(m => m.Oval(14, -9, 8, 7, c.Pale)); });
            d.Eyes(13, -12, 4, 4, 5, true).PaintLayer(o => o.Path(c.Accent, "M15 -9 L25 -7 L15 -4 Z"), 0);
            return;
        }
        float s = p == Pose.Step ? 1 : 0, lean = p == Pose.Windup ? -10 : s * 5, flap = p == Pose.Windup ? 60
            : 15 + s * 15;
        // Feet
        d.PaintLayer(o => o.Oval(-5, -2 - s, 4.5f, 2.4f, c.Accent).Oval(5, -2, 4.5f, 2.4f, c.Accent), 0);
        d.PaintAt(0, -2, lean, b =>
        {
            // Wings
            b.PaintMirrored(t => t.PaintAt(11, -16, -flap, q => q.PaintLayer(o => o.Oval(0, 6, 3, 7.5f, c.Deep), 1)));
            // Body
            b.PaintLayer(o =>
            {
                o.Path(c.Main, "M-12 -8 Q-14 -31 0 -31 Q14 -31 12 -8 Q10 0 0 0 Q-10 0 -12 -8 Z");
                o.PaintInside(m => m.Oval(0, -6, 9, 8, c.Pale).Oval(-4, -19, 5.5f, 6.5f, c.Pale).Oval(4, -19, 5.5f, 6.5f, c.Pale));
                o.Path(c.Main, "M-2 -30 L-4 -35 L0 -33 L3 -36 L3 -30 Z");
            });
            // Face
            b.Eyes(0, -20, 5, 4, 5, p == Pose.Windup).Cheeks(0, -15, 8)
                .PaintLayer(o => o.Path(c.Accent, "M-3.5 -17 L3.5 -17 L0 -12 Z"), 0);
        });
    }

    private static void Golem(Dots d, Pose p, Coat c)
    {
        float s = p == Pose.Step ? 2 : 0,
            arm = p switch { Pose.Windup => -155, Pose.Strike => -35, Pose.Step => -8, _ => 0 };
        // Legs
        d.PaintLayer(o => o.Path(c.Deep, $"M-11 -8 L-3 -8 L-3 {-s} L-12 {-s} Z M3 -8 L11 -8 L12 0 L3 0 Z"), 1);
        // Crystals on the back
        Crystal(d, -11, -29, 3, 11, -35, c.Accent);
        Crystal(d, -5, -32, 3.6f, 13, -8, c.Accent);
        // Body
        d.PaintLayer(o =>
        {
            o.Path(c.Main, "M-14 -28 L-8 -35 L7 -35 L15 -27 L15 -12 L9 -5 L-9 -5 L-15 -13 Z");
            o.PaintInside(m => m.Path(c.Pale, "M-13 -28 L-8 -34 L4 -34 L0 -30 L-9 -27 Z")
                .Path(c.Deep, "M15 -20 L9 -16 L10 -6 L16 -6 Z").Line(c.Deep, 1.2f, -14, -16, -9, -14, -8, -10));
        });
        // Glowing core
        d.PaintLayer(o =>
        {
            o.Path(c.Accent, "M0 -17 L5 -12 L0 -6 L-5 -12 Z");
            o.PaintInside(m => m.Path(Mix(c.Accent, White, .6f), "M0 -17 L-5 -12 L0 -12 Z"));
        }, 0);
        // Arms
        d.PaintMirrored(t => t.PaintAt(15, -22, arm, q => q.PaintLayer(o =>
        {
            o.Path(c.Main, "M-3 -3 L4 -3 L6 6 L10 9 L9 17 L0 18 L-3 12 Z");
            o.PaintInside(m => m.Path(c.Deep, "M-4 6 L6 7 L6 8 L-4 8 Z"));
        })));
        d.Eyes(0, -24, 5, 4, 5, true, Mix(c.Accent, Hex("#3a1f6a"), .75f));
    }

    private static void AshLump(Dots d, Pose p, Coat c)
    {
        float s = p == Pose.Step ? 1 : 0,
            low = p switch { Pose.Windup => .82f, Pose.Strike => 1.1f, _ => 1 - s * .06f };
        var glow = Hex("#ffd84f");
        d.PaintAt(0, 0, 0, b =>
        {
            // Flame and body
            b.PaintLayer(o => Flame(o, 1, -22, 5 + s, s * 14 - 7), 0);
            b.PaintLayer(o =>
            {
                o.Path(c.Main,
                    "M-15 -3 Q-18 -12 -13 -19 L-9 -24 L-3 -23 L3 -26 L10 -22 " +
                    "L14 -16 Q17 -10 15 -3 Q8 0 0 0 Q-8 0 -15 -3 Z");
                o.PaintInside(m => m.Path(c.Pale, "M-13 -18 L-9 -23 L-4 -22 L-6 -18 Z")
                    .Path(c.Deep, "M-16 -5 Q0 0 16 -5 L16 2 L-16 2 Z").Line(c.Accent, 2.4f, -16, -12, -11, -9, -12, -4, -8, 0)
                    .Line(c.Accent, 2.4f, 15, -18, 10, -15, 13, -9, 9, -5, 10, 0).Line(c.Accent, 2.4f, -1, -25, 1, -21, -1, -19)
                    .Line(glow, 1, -12, -9, -12, -5).Line(glow, 1, 11, -14, 12, -10));
            });
            // Fists
            b.PaintMirrored(t => t.PaintLayer(o => o.Oval(16, -7 - (p == Pose.Windup ? 7 : 0), 4.5f, 5, c.Deep), 1));
        }, 2 - low, low);
        // Face
        d.Eyes(0, -13, 5, 4, 5, true, Hex("#8c2a1e")).Mouth(0, -7, p is Pose.Strike, 3.4f);
    }

    private static void Volcano(Dots d, Pose p, Coat c)
    {
        float s = p == Pose.Step ? 2 : 0, low = p switch { Pose.Windup => .86f, Pose.Strike => 1.08f, _ => 1 };
        // Feet
        d.PaintLayer(o => o.Oval(-8, -2 - s / 2, 5, 3, c.Deep).Oval(8, -2, 5, 3, c.Deep), 1);
        d.PaintAt(0, -2, 0, b =>
        {
            // Glowing rocks in the air
            if (p is Pose.Strike)
                b.PaintLayer(o => Flame(o, 0, -30, 6), 0)
                    .PaintLayer(o => o.Oval(-9, -40, 3, 3, c.Accent).Oval(9, -42, 2.4f, 2.4f, c.Accent)
                        .Oval(12, -34, 2, 2, c.Accent), 0);
            else b.PaintLayer(o => o.Oval(-3 + s, -33, 3, 3, c.Accent).Oval(4, -35 - s, 2, 2, c.Accent), 0);
            // Mountain
            b.PaintLayer(o =>
            {
                o.Path(c.Main, "M-20 -1 Q-12 -8 -8 -30 L8 -30 Q12 -8 20 -1 Q0 3 -20 -1 Z");
                o.PaintInside(m => m.Path(c.Deep, "M21 0 L12 0 Q8 -12 5 -30 L9 -30 Z").Oval(-13, -3, 3, 2, c.Pale)
                    .Oval(-7, -22, 2, 1.6f, c.Pale));
            });
            // Lava
            b.PaintLayer(o => o.Path(c.Accent, "M-9 -31 Q0 -34 9 -31 L9 -25 Q8 -20 6 -25 Q4 -27 3 -22 Q0 -17 -2 -23 Q-4 -27 -6 -22 "
                + "Q-9 -20 -9 -26 Z").PaintInside(m => m.Oval(0, -31, 6, 1.8f, Hex("#ffe07a"))), 1);
            // Face
            b.Eyes(0, -13, 5, 4, 5, true).Cheeks(0, -9, 8.5f).Mouth(0, -7, p == Pose.Strike, 3.4f);
        }, 2 - low, low);
    }

    /// <summary>
    /// Paints the body of a slime: a bun at rest, flat when it lands, tall when it jumps. Returns the y coordinate of its top.
    /// </summary>
    private static float Jelly(Dots d, Pose p, Coat c, float r = 13)
    {
        (float w, float h) = p switch { Pose.Step or Pose.Windup => (r * 1.18f, r * 1.25f), Pose.Strike => (r * .82f, r * 2.1f),
            _ => (r, r * 1.6f) };
        d.PaintLayer(o =>
        {
            o.Path(c.Main, $"M{-w} -4 Q{-w} {-h * .95f} 0 {-h} Q{w} {-h * .95f} {w} -4 Q{w} 0 0 0 Q{-w} 0 {-w} -4 Z");
            o.PaintInside(m => m.Path(c.Deep, $"M{-w} -5 Q0 1 {w} -5 L{w} 2 L{-w} 2 Z")
                .Oval(-w * .5f, -h * .72f, 2.8f, 1.8f, c.Pale, -35).Rect(-w * .72f, -h * .5f, 2, 2, c.Pale));
        });
        d.Eyes(0, -h * .42f, r * .36f, 4, 5, p is Pose.Windup or Pose.Strike).Cheeks(0, -h * .42f + 4, r * .62f)
            .Mouth(0, -h * .42f + 4.5f, p == Pose.Strike, 2.4f);
        return -h;
    }

    private static void SlimeDrop(Dots d, Pose p, Coat c)
    {
        float top = Jelly(d, p, c, 12);
        // Curl with a drop at its end
        d.Line(c.Main, 3, 0, top + 2, 1, top - 3, 5, top - 5).Oval(8, top - 3, 2.6f, 3, c.Main)
            .Rect(7, top - 5, 1, 2, c.Pale);
    }

    private static void SlimeBig(Dots d, Pose p, Coat c)
    {
        float top = Jelly(d, p, c, 17);
        // Stone that the slime has swallowed
        d.PaintLayer(o => o.Path(c.Accent, $"M-9 {top + 4} L-6 {top - 4} L3 {top - 6} L9 {top - 1} L8 {top + 4} Z"), 1);
    }

    private static void SlimeMoss(Dots d, Pose p, Coat c)
    {
        float top = Jelly(d, p, c, 12);
        d.Line(c.Deep, 2, 0, top + 2, 0, top - 4).PaintLayer(o => o.Path(Hex("#5ba446"),
                $"M0 {top - 3} Q-3 {top - 11} -11 {top - 8} Q-8 {top - 1} 0 {top - 3} Q3 {top - 12} 10 {top - 10} Q9 {top - 2} 0 {top - 3} Z"),
            1);
    }

    private static void SlimeHoney(Dots d, Pose p, Coat c)
    {
        float top = Jelly(d, p, c, 13);
        d.PaintLayer(o => o.Path(c.Accent, $"M-7 {top + 3} L-8 {top - 2} L-4 {top - 6} L4 {top - 6} L8 {top - 2} L7 {top + 3} Z")
            .PaintInside(m => m.Oval(0, top - 1, 3.4f, 3, c.Deep)), 1);
    }

    private static void SlimeCactus(Dots d, Pose p, Coat c)
    {
        float top = Jelly(d, p, c, 13), w = p is Pose.Step or Pose.Windup ? 14 : p == Pose.Strike ? 10 : 12;
        d.PaintMirrored(t => t.Path(c.Pale,
            $"M{w - 1} -9 L{w + 5} -11 L{w - 1} -6 Z M{w - 3} {top * .75f} L{w + 2} {top * .75f - 4} L{w - 1} {top * .75f + 4} Z"));
        Bloom(d, 0, top - 1, 3.2f, c.Accent);
    }

    private static void SlimeSnow(Dots d, Pose p, Coat c)
    {
        float top = Jelly(d, p, c, 13);
        d.PaintLayer(o => o.Path(c.Accent,
                $"M-10 {top + 5} Q-9 {top - 4} 0 {top - 4} Q9 {top - 4} 10 {top + 5} Q7 {top + 8} 5 {top + 4} Q2 {top + 8} -1 {top + 4} Q-4 {top + 9} -6 {top + 4} Q-8 {top + 7} -10 {top + 5} Z"),
            1);
    }

    private static void SlimeGem(Dots d, Pose p, Coat c)
    {
        float top = Jelly(d, p, c, 13);
        Crystal(d, -5, top + 2, 2.4f, 8, -26, c.Accent);
        Crystal(d, 5, top + 2, 2.4f, 7, 26, c.Accent);
        Crystal(d, 0, top + 2, 3, 12, 0, c.Accent);
    }

    private static void SlimeLava(Dots d, Pose p, Coat c)
    {
        float top = Jelly(d, p, c, 13);
        d.PaintLayer(o => Flame(o, 0, top + 2, 4.5f, p == Pose.Step ? -10 : 8), 0);
        d.PaintLayer(o => o.Path(c.Accent,
            $"M-9 {top + 6} L-6 {top} L-1 {top + 2} L4 {top - 1} L9 {top + 5} L4 {top + 7} L0 {top + 4} L-4 {top + 8} Z"), 1);
    }
}
