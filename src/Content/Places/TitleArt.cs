using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Creature;
using static Lampwarren.Content.Painting.Palette;
using static Lampwarren.Content.Painting.Strokes;

namespace Lampwarren.Content.Places;

/// <summary>Paints the title picture, 375 × 667 pixels, and the icons of the window. The origin is the upper left corner.</summary>
public static partial class TitleArt
{
    public const int TitlePictureWidthPx = 375, TitlePictureHeightPx = 667;
    private static readonly SKColor Sky = Hex("#251b45"), Cliff = Hex("#4b3560"), CliffLow = Hex("#37264d"),
        Fur = Hex("#f2a65a"), FurDark = Hex("#d9803f"), Cape = Hex("#3f8f9c"), Gold = Hex("#ffd05a");

    /// <summary>Colours of the cave, from its entrance to the light in its depth.</summary>
    private static readonly SKColor[] CaveDepthColours =
        [Hex("#5a3566"), Hex("#7d3f72"), Hex("#ad5270"), Hex("#de7a5c"), Hex("#f7a955"), Hex("#ffd078"), Hex("#ffeaa8")];

    /// <summary>Outline of the cave's entrance: a cat's head with pricked ears. Its origin is at (EntranceX, EntranceY).</summary>
    private const string EntranceOutline = "M-150 130 C-176 70 -172 -20 -138 -62 C-140 -110 -136 -150 -122 -186 C-96 -178 -66 -152 -50 -124 " +
        "C-18 -132 18 -132 50 -124 C66 -152 96 -178 122 -186 C136 -150 140 -110 138 -62 C172 -20 176 70 150 130 Z";
    private const float EntranceX = 187.5f, EntranceY = 368, HeroX = 158, HeroY = 556, PathTopY = 402;

    /// <param name="glow">How brightly the great lamp flares up, 0 to 1.</param>
    public static Dots PaintTitlePicture(float glow = 0)
    {
        var d = new Dots(TitlePictureWidthPx, TitlePictureHeightPx);
        PaintNight(d);
        PaintMountain(d);
        // A dark shape, slightly larger than the entrance. Only its rim stays visible around the cavern.
        d.PaintAt(EntranceX, EntranceY, degrees: 0, q => q.Path(Hex("#2c1a38"), EntranceOutline), scaleX: 1.05f, scaleY: 1.05f);
        PaintCavern(d, glow);
        PaintEntranceEdge(d);
        PaintGround(d);
        // The hero's lamp casts a wide light behind him, and a small one in front of him.
        d.AddLight(HeroX + 43, HeroY - 54, radius: 84 + 8 * glow, Gold, strength: .2f + .1f * glow);
        var cat = new Piece("hero", 110, 90, o => { o.Canvas.Scale(1.2f); PaintHero(o); }).PaintPicture();
        d.PasteAtPivot(cat, HeroX, HeroY);
        d.AddLight(HeroX + 44, HeroY - 59, 20 + 4 * glow, Gold, .3f + .1f * glow);
        PaintFrontHills(d);
        PaintGameName(d, EntranceX, 108);
        return d;
    }

    // ---- Outside ----

    private static void PaintNight(Dots d)
    {
        SKColor mid = Hex("#2f2153"), low = Hex("#3d2a66");
        // Sky, with stars at places that look random
        d.Rect(0, 0, TitlePictureWidthPx, TitlePictureHeightPx, Sky);
        for (int i = 0; i < 46; i++)
        {
            int x = i * 83 % 371 + 2, y = i * 47 % 150 + 3;
            d.Rect(x, y, 1, 1, Hex("#b8a8e8"));
            if (i % 7 == 0) d.Rect(x - 1, y, 3, 1, Cream).Rect(x, y - 1, 1, 3, Cream);
        }
        // Moon
        d.Oval(322, 36, 17, 17, Hex("#ffe9b0")).Oval(329, 31, 14.5f, 14.5f, Sky);
        // Two rows of hills. The remainders (%) make the heights of the hills and of the pines below look random.
        foreach (var (c, y, step) in ((SKColor, float, int)[])[(mid, 96, 31), (low, 136, 23)])
        {
            d.Rect(0, y + 12, TitlePictureWidthPx, TitlePictureHeightPx, c);
            for (int i = 0; i * step < TitlePictureWidthPx + step; i++)
                d.Oval(i * step, y + 14 + i * 5 % 7, step * .72f, 12 + i * 7 % 9, c);
        }
        foreach (var (x, y) in ((float, float)[])[(140, 186), (156, 182), (171, 180), (206, 180), (220, 182), (238, 186),
            (10, 232), (364, 232), (24, 214), (352, 214)])
            PaintPine(d, x, y + 3, 13 + x * 7 % 9, Hex("#2c1d47"));
    }

    private static void PaintMountain(Dots d)
    {
        // The two peaks of the mountain look like a cat's ears.
        d.PaintLayer(o => o.Path(Cliff, "M-4 250 L8 226 L22 216 Q30 170 44 138 Q84 152 116 184 L150 178 L187 176 L226 178 "
            + "L259 184 Q291 152 331 138 Q345 170 353 216 L367 226 L380 250 L380 670 L-4 670 Z"), shadeWidth: 4, edgeDarkness: 0);
        // Rocks that stick out, each with a light upper side
        foreach (var (x, y, r) in ((float, float, float)[])[(16, 262, 16), (362, 270, 17), (8, 330, 15), (369, 345, 16),
            (10, 415, 15), (368, 430, 16), (187, 204, 17), (120, 206, 11), (256, 206, 11)])
            d.Path(CliffLow, $"M{x - r} {y} L{x - r * .5f} {y - r * .5f} L{x + r * .6f} {y - r * .42f} L{x + r} {y + r * .1f} L{x + r * .5f} {y + r * .5f} "
                    + $"L{x - r * .6f} {y + r * .45f} Z")
                .Path(Cliff.Lighten(.12f),
                    $"M{x - r * .8f} {y - r * .1f} L{x - r * .45f} {y - r * .42f} L{x + r * .3f} {y - r * .38f} L{x - r * .2f} {y - r * .1f} Z");
    }

    private static void PaintPine(Dots d, float x, float foot, float h, SKColor colour)
    {
        for (int i = 0; i < 3; i++)
            d.Path(colour, $"M{x - h * (.36f - i * .08f)} {foot - h * i * .27f} L{x} {foot - h * (.46f + i * .27f)} "
                + $"L{x + h * (.36f - i * .08f)} {foot - h * i * .27f} Z");
    }

    // ---- Inside ----

    private static void PaintCavern(Dots d, float glow)
    {
        // Each ring of rock is farther inside and closer to the light. CaveDepthColours begin with the dark colour of the outermost ring.
        float[] size = [.985f, .86f, .73f, .6f, .48f, .37f, .27f];
        for (int i = 0; i < CaveDepthColours.Length; i++)
        {
            float scale = size[i] + (i > 0 ? .03f * glow : 0);
            d.PaintAt(EntranceX, EntranceY + 4 - i * 2, degrees: 0, q => q.Path(CaveDepthColours[i], EntranceOutline), scaleX: scale, scaleY: scale);
        }
        // A path with five steps leads down from the great lamp to the entrance. It is pale below the lamp and orange at the entrance.
        const float stepHeight = 16, greatLampY = 352;
        for (int i = 0; i < 5; i++)
        {
            float y = PathTopY + i * stepHeight;
            PaintPathStep(d, y, y + stepHeight, Mix(CaveDepthColours[6].Lighten(.2f), Hex("#f5a35e"), i * .2f))
                .Rect(EntranceX - GetHalfPathWidth(y), y, GetHalfPathWidth(y) * 2, 1, Mix(CaveDepthColours[4], CaveDepthColours[2], i * .2f));
        }
        PaintGreatLamp(d, EntranceX, greatLampY);
        PaintBurrows(d);
        PaintLampGarlands(d);
    }

    private static void PaintGreatLamp(Dots d, float x, float y)
    {
        // The lamp hangs deep in the cave, so its metal has almost the colour of the rock there.
        var metal = CaveDepthColours[4].Darken(.12f);
        // Chains
        d.Line(metal, 2, x - 20, y - 92, x - 4, y - 38).Line(metal, 2, x + 20, y - 92, x + 4, y - 38).Line(metal, 2, x, y - 100, x, y - 38);
        // Lamp
        d.PaintLayer(o =>
        {
            o.Path(metal, $"M{x - 8} {y - 38} L{x + 8} {y - 38} L{x + 24} {y - 24} L{x - 24} {y - 24} Z").Rect(x - 19, y - 24, 38, 44, White)
                .Path(metal, $"M{x - 22} {y + 19} L{x + 22} {y + 19} L{x + 26} {y + 27} L{x - 26} {y + 27} Z");
            o.PaintOnPainted(m => m.Rect(x - 19, y - 24, 38, 44, Hex("#fff3c0")).Oval(x, y, 13, 17, White).Rect(x - 19, y - 24, 3, 44, metal)
                .Rect(x + 16, y - 24, 3, 44, metal).Rect(x - 8, y - 24, 1, 44, CaveDepthColours[5]).Rect(x + 7, y - 24, 1, 44, CaveDepthColours[5]));
        }, shadeWidth: 0, edgeDarkness: 0);
        // Flame
        d.Path(Hex("#ffb84a"), $"M{x} {y - 14} Q{x + 10} {y} {x + 6} {y + 9} Q{x} {y + 15} {x - 6} {y + 9} Q{x - 10} {y} {x} {y - 14} Z")
            .Oval(x, y + 6, 3.4f, 5, White);
    }

    /// <summary>Paints small round doors with light behind them, on ledges along both walls.</summary>
    private static void PaintBurrows(Dots d)
    {
        SKColor[] light = [LampYellow, Hex("#a8f0a0"), Hex("#ffc04a"), Hex("#9fe4ff"), Hex("#f0a8ff"), Hex("#ff9a6a")];
        // Positions are relative to the middle of the entrance. "Depth" is an index of CaveDepthColours: 0 is closest to the entrance.
        (float X, float Y, float R, int Depth)[] doors =
            [(-127, -30, 8, 0), (-140, 24, 9, 0), (-129, 78, 10, 0), (-106, -66, 6, 1), (-112, 8, 7, 1),
                (-106, 56, 7, 1), (-88, -30, 5, 2), (-90, 30, 5, 2), (-104, -118, 6, 0), (128, -34, 8, 0),
                (141, 20, 9, 0), (130, 76, 10, 0), (105, -64, 6, 1), (112, 6, 7, 1), (107, 54, 7, 1), (88, -28, 5, 2),
                (90, 32, 5, 2), (104, -120, 6, 0), (-70, 4, 4, 3), (71, 6, 4, 3)];
        foreach (var (i, door) in doors.Index())
        {
            float x = EntranceX + door.X, y = EntranceY + door.Y;
            SKColor rock = CaveDepthColours[door.Depth], lamplight = light[i * 5 % light.Length];
            // Ledge, then the door with light behind it
            d.Rect(x - door.R - 4, y + door.R - 1, door.R * 2 + 8, 3, rock.Lighten(.22f))
                .Rect(x - door.R - 2, y + door.R + 2, door.R * 2 + 4, 2, rock.Darken(.3f));
            d.Oval(x, y, door.R + 1.5f, door.R + 1.5f, rock.Darken(.45f)).Oval(x, y + .5f, door.R, door.R, lamplight.Darken(.12f))
                .Oval(x, y + 1.5f, door.R * .6f, door.R * .66f, lamplight.Lighten(.55f));
            if (door.R < 8) continue;
            // A cat looks out of each large door.
            d.Oval(x, y + door.R * .55f, door.R * .55f, door.R * .5f, rock.Darken(.55f)).Rect(x - door.R * .5f, y - door.R * .15f, 2, 4, rock.Darken(.55f))
                .Rect(x + door.R * .5f - 2, y - door.R * .15f, 2, 4, rock.Darken(.55f)).Rect(x - 3, y + door.R * .4f, 2, 2, LampYellow)
                .Rect(x + 1, y + door.R * .4f, 2, 2, LampYellow);
        }
    }

    private static void PaintLampGarlands(Dots d)
    {
        var wireColour = CaveDepthColours[1].Darken(.4f); // The outer rock, darkened
        SKColor[] glass = [LampYellow, Hex("#ffb090"), Hex("#c8f0b0"), Hex("#f4b8f0")];
        // Each string hangs between two points.
        foreach (var (startX, startY, endX, endY, sag, lampCount) in ((float, float, float, float, float, int)[])[(64, 262, 172, 268, 30, 7),
            (311, 262, 203, 268, 30, 7), (52, 336, 122, 312, 26, 5), (323, 336, 253, 312, 26, 5)])
        {
            // t is 0 at the start of the string and 1 at its end. In the middle, the string sags most.
            (float X, float Y) GetPoint(float t) => (startX + (endX - startX) * t, startY + (endY - startY) * t + 4 * sag * t * (1 - t));
            for (int i = 0; i < 24; i++)
            {
                var (a, b) = (GetPoint(i / 24f), GetPoint((i + 1) / 24f));
                d.Line(wireColour, 1, a.X, a.Y, b.X, b.Y);
            }
            for (int i = 1; i <= lampCount; i++)
            {
                var p = GetPoint(i / (lampCount + 1f));
                d.Rect(p.X - 1, p.Y, 2, 2, wireColour).Oval(p.X, p.Y + 4, 2.6f, 3, glass[i % 4]).Rect(p.X - 1, p.Y + 2, 1, 2, White);
            }
        }
    }

    // ---- Entrance of the cave ----

    private static void PaintEntranceEdge(Dots d)
    {
        PaintEntranceStones(d);
        PaintHangingRoots(d);
        PaintMossCushions(d);
    }

    private static void PaintEntranceStones(Dots d)
    {
        using var path = SKPath.ParseSvgPathData(EntranceOutline);
        using var measure = new SKPathMeasure(path);
        const int stoneCount = 62;
        const float groundY = 128, slightlyOutside = 1.03f;
        for (int i = 0; i < stoneCount; i++)
        {
            // There are no stones along the lower end of the outline, which is the ground.
            if (!measure.GetPositionAndTangent(measure.Length * i / stoneCount, out var p, out _) || p.Y > groundY) continue;
            float x = EntranceX + p.X * slightlyOutside, y = EntranceY + p.Y * slightlyOutside, r = 8 + i * 7 % 5;
            var stone = (i % 3) switch { 0 => Cliff.Lighten(.14f), 1 => Cliff.Lighten(.04f), _ => Cliff.Darken(.08f) };
            // Each stone is a light oval with a darker one on top, which is shifted outwards. So the great lamp seems to light its inner edge.
            d.PaintAt(x, y, degrees: 0, q => q.PaintLayer(o =>
            {
                o.Oval(0, 0, r, r * .86f, Mix(stone, CaveDepthColours[3], .5f));
                o.PaintOnPainted(m => m.Oval((x - EntranceX) * .018f, (y - EntranceY) * .012f - .6f, r * .94f, r * .8f, stone));
            }, shadeWidth: 1, edgeDarkness: .7f));
        }
    }

    private static void PaintHangingRoots(Dots d)
    {
        // Position and length of each root. The remainders (%) decide on which side a leaf is, and whether it is light.
        foreach (var (x, y, length) in ((float, float, float)[])[(66, 184, 30), (84, 196, 18), (148, 240, 22), (166, 236, 34),
            (214, 236, 26), (232, 240, 16), (300, 190, 22), (312, 182, 36)])
        {
            d.Line(Fern.Darken(.35f), 2, x, y, x + 2, y + length * .5f, x - 1, y + length);
            for (float leafY = 4; leafY < length; leafY += 6)
            {
                bool isRightLeaf = leafY % 12 < 6, isLightLeaf = leafY % 4 < 2;
                d.Oval(x + (isRightLeaf ? 2.6f : -2.4f), y + leafY, 2.6f, 1.8f, isLightLeaf ? Leaf.Darken(.2f) : Fern.Darken(.1f));
            }
        }
    }

    private static void PaintMossCushions(Dots d)
    {
        foreach (var (x, y, w) in ((float, float, float)[])[(65, 176, 17), (311, 176, 17), (134, 232, 13), (187, 229, 26),
            (242, 232, 13), (24, 304, 13), (352, 304, 13)])
            d.PaintAt(x, y, degrees: 0, q => q.PaintLayer(o =>
            {
                o.Oval(0, 0, w, 5.4f, Fern.Darken(.1f));
                // Below each cushion, moss hangs down in five places, farthest in the middle.
                for (int i = -2; i < 3; i++) o.Oval(i * w * .38f, 4, w * .18f, i == 0 ? 3.4f : 2.4f, Fern.Darken(.1f));
                o.PaintOnPainted(m => m.Oval(-2, -2, w * .7f, 2, Leaf));
            }, shadeWidth: 1));
    }

    /// <summary>Returns half the width of the path between the great lamp and the entrance.</summary>
    private static float GetHalfPathWidth(float y) => 22 + (y - PathTopY) * .6f;

    private static Dots PaintPathStep(Dots d, float top, float bottom, SKColor colour) => d.Path(colour,
        $"M{EntranceX - GetHalfPathWidth(top)} {top} L{EntranceX + GetHalfPathWidth(top)} {top} "
        + $"L{EntranceX + GetHalfPathWidth(bottom)} {bottom} L{EntranceX - GetHalfPathWidth(bottom)} {bottom} Z");

    private static void PaintGround(Dots d)
    {
        d.Path(Ink, "M-4 493 Q40 475 90 485 Q187 474 284 485 Q336 475 380 493 L380 670 L-4 670 Z")
            .Path(Hex("#6a4562"), "M-4 494 Q40 476 90 486 Q187 475 284 486 Q336 476 380 494 L380 670 L-4 670 Z");
        d.Path(Hex("#7d5068"), "M84 484 L290 484 L372 640 L2 640 Z");
        // Steps of the path, with stones on both sides. The closer a step is, the larger it looks.
        SKColor[] step = [Hex("#f5a35e"), Hex("#ea9560"), Hex("#dc8762"), Hex("#c87a64"), Hex("#b06c65"), Hex("#985f66")];
        float y = 474;
        for (int i = 0; i < step.Length; i++)
        {
            float nextY = y + 19 + i * 2, middleY = y + 10;
            float left = EntranceX - GetHalfPathWidth(y), width = GetHalfPathWidth(y) * 2;
            PaintPathStep(d, y, nextY, step[i]).Rect(left, y, width, 2, step[i].Darken(.35f)).Rect(left, y + 2, width, 1, step[i].Lighten(.5f));
            foreach (int side in (int[])[-1, 1])
            {
                float x = EntranceX + side * (GetHalfPathWidth(middleY) + 3), r = 6 + i * .9f;
                d.PaintAt(x, middleY, degrees: 0, q => q.Stone(0, 0, r, r * .66f, Mix(Hex("#8a6084"), step[i], .3f)));
            }
            y = nextY;
        }
        // Long shadow of the hero, and stones beside the path
        d.Path(Hex("#74485a"), "M141 554 L175 554 Q172 586 166 620 L108 620 Q128 586 141 554 Z").Oval(HeroX, HeroY - 1, 21, 5, Hex("#74485a"));
        foreach (var (x, stoneY, r) in ((float, float, float)[])[(30, 504, 9), (46, 510, 6), (346, 504, 10), (328, 511, 6)])
            d.PaintAt(x, stoneY, 0, q => q.Stone(0, 0, r, r * .7f, Hex("#8a6084")));
        // Blue crystals
        d.AddLight(326, 540, radius: 36, Hex("#6fd8ff"), strength: .16f)
            .PaintAt(326, 550, 0, q => q.Shard(-7, 0, halfWidth: 4, height: 20, degrees: -18, Hex("#8fe4f0")).Shard(7, 0, 4, 16, 20, Hex("#8fe4f0"))
                .Shard(0, 0, 5, 32, 0, Hex("#a8f0f8")));
        // Grass with flowers
        d.PaintAt(46, 552, 0, o => o.Tuft(0, 0, maxHeight: 16, Fern.Darken(.1f), blades: 7).Flower(-8, -14, Rose, radius: 2.4f)
            .Flower(2, -18, LampYellow, 2.4f).Flower(10, -12, Cream, 2.4f));
    }

    // ---- The cat ----

    /// <summary>Paints the hero from behind. He turns his head to the right, towards his lamp.</summary>
    private static void PaintHero(Dots d)
    {
        // Tail and feet
        d.PaintLayer(o => o.Line(Fur, 5, -9, -7, -19, -6, -24, -13, -21, -21), shadeWidth: 1).PaintOnPainted(m => m.Oval(-21, -22, 4, 3, Cream));
        d.PaintLayer(o => { o.Oval(-6, -2.6f, 5, 3, Fur).Oval(6, -2.6f, 5, 3, Fur); }, shadeWidth: 1);
        // Arm with the staff and its swinging lamp
        d.Line(Bark, 2.4f, 22, -4, 25, -54, 29, -61, 37, -61).PaintLayer(o => o.Line(Fur, 5, 9, -16, 20, -19), shadeWidth: 1);
        d.PaintAt(37, -61, degrees: 0, q => CampArt.PaintLantern(q, ropeTopY: 0), scaleX: 1.35f, scaleY: 1.35f);
        // Cape
        d.PaintLayer(o =>
        {
            o.Path(Cape, "M-9 -26 L9 -26 Q15 -14 17 -5 Q9 -2 5 -5 Q0 -1 -6 -4 Q-11 -2 -17 -6 Q-14 -16 -9 -26 Z");
            o.PaintOnPainted(m => m.Path(Cape.Darken(.25f), "M-4 -26 Q-6 -14 -9 0 L-6 0 Q-3 -14 -2 -26 Z M5 -26 Q6 -14 6 0 L9 0 Q9 -14 7 -26 Z")
                .Path(Cape.Lighten(.45f), "M8 -26 L11 -26 L19 -4 L15 -4 Z"));
        }, shadeWidth: 2);
        // Left ear, head and right ear
        d.PaintLayer(o => o.Path(Fur, "M-17 -44 L-18 -63 L-4 -55 Z").PaintOnPainted(m => m.Path(FurDark, "M-15 -47 L-16 -58 L-8 -53 Z")), shadeWidth: 1);
        d.PaintLayer(o =>
        {
            o.Path(Fur, "M-20 -38 Q-20 -57 0 -57 Q19 -57 20 -40 L24 -33 Q24 -27 17 -25 Q10 -23 0 -23 Q-14 -24 -18 -30 L-23 -33 Z");
            o.PaintOnPainted(m => m.Path(FurDark, "M-8 -58 L-6 -49 L-4 -58 Z M-3 -58 L-1 -47 L1 -58 Z M3 -58 L4 -50 L6 -58 Z "
                + "M-25 -38 L-15 -37 L-25 -33 Z").Oval(17, -28.5f, 8, 5.6f, Cream));
        }, shadeWidth: 2);
        d.PaintLayer(o => o.Path(Fur, "M3 -54 L15 -64 L18 -45 Z").PaintOnPainted(m => m.Path(Rose, "M9 -54 L14 -60 L16 -49 Z")), shadeWidth: 1);
        // Eyes, nose, mouth and cheek
        d.Eye(9, -38, width: 5, height: 7).Eye(18, -38, 3, 7).Rect(17, -32, 3, 2, Red.Lighten(.2f))
            .Line(Ink, 1, 15, -28, 17, -27.6f, 18.5f, -29, 20, -27.6f).Oval(6, -30.5f, 3, 1.6f, CheekColour);
        // Scarf
        d.PaintLayer(o => o.Path(Red, "M-10 -27 Q0 -22 11 -27 L12 -23 Q0 -18 -11 -23 Z"), shadeWidth: 0)
            .PaintLayer(o => o.Path(Red, "M-8 -24 L-16 -20 L-13 -15 L-6 -20 Z"), shadeWidth: 0);
        // Paw that holds the staff
        d.PaintLayer(o => o.Oval(22.5f, -19.5f, 3.6f, 3.4f, Fur), shadeWidth: 1);
    }

    // ---- Dark hills in front ----

    private static void PaintFrontHills(Dots d)
    {
        SKColor near = Hex("#2a1a3c"), mid = Hex("#3d2850");
        // Hill with grass
        d.Path(mid, "M-4 590 Q30 560 62 584 Q110 612 187 606 Q262 612 312 584 Q346 560 380 588 L380 670 L-4 670 Z");
        for (int i = 0; i < 30; i++)
        {
            // The grass follows the upper edge of the hill.
            float x = i * 13 + 2, edge = 606 - MathF.Pow((x - 187) / 187, 4) * 34;
            d.Tuft(x, edge + 6, maxHeight: 10 + i * 7 % 8, i % 2 == 0 ? mid : mid.Lighten(.06f), blades: 4);
        }
        // Mushrooms
        foreach (var (x, y, scale, cap) in ((float, float, float, SKColor)[])[(36, 590, 1.6f, Hex("#e0607a")),
            (56, 600, 1, Hex("#f0a050")), (336, 592, 1.5f, Hex("#6fc8d8")), (318, 602, .9f, Hex("#8fb4f0"))])
            d.PaintAt(x, y, degrees: 0, q => q.PaintLayer(o => o.Rect(-2.6f, -9, 5, 10, Cream.Darken(.2f)), shadeWidth: 1)
                .PaintLayer(o =>
                {
                    o.Path(cap, "M-10 -8 Q-9 -19 0 -19 Q9 -19 10 -8 Q0 -5 -10 -8 Z");
                    o.PaintOnPainted(m => m.Oval(-4, -13, 2, 1.6f, Cream).Oval(3, -15, 1.6f, 1.2f, Cream).Oval(5, -10, 1.4f, 1.1f, Cream));
                }, shadeWidth: 2), scaleX: scale, scaleY: scale);
        // A darker hill in front of the first one
        d.Path(near, "M-4 622 Q40 600 92 628 Q187 652 286 628 Q336 600 380 622 L380 670 L-4 670 Z");
        for (int i = 0; i < 26; i++)
        {
            float x = i * 15, edge = 642 - MathF.Pow((x - 187) / 187, 2) * 24;
            d.Tuft(x, edge + 8, 15 + i * 5 % 9, near, 5);
        }
        // Fireflies
        for (int i = 0; i < 16; i++)
        {
            float x = i * 97 % 360 + 8, y = 430 + i * 61 % 170;
            d.Rect(x, y, 2, 2, LampYellow).Rect(x + (i % 2 == 0 ? 3 : -2), y + 1, 1, 1, Gold);
        }
    }

    /// <summary>Adds light to what is already painted.</summary>
    public static Dots AddLight(this Dots d, float x, float y, float radius, SKColor colour, float strength)
    {
        for (int j = (int)(y - radius); j < y + radius; j++)
            for (int i = (int)(x - radius); i < x + radius; i++)
            {
                // 0 in the middle of the light, 1 at its edge
                float distance = MathF.Sqrt((i - x) * (i - x) + (j - y) * (j - y)) / radius;
                if (distance >= 1 || i < 0 || j < 0 || i >= d.Width || j >= d.Height || d[i, j] is not { Alpha: > 0 } old) continue;
                // The light gets weaker in four visible steps.
                float added = strength * MathF.Ceiling((1 - distance) * 4) / 4;
                d[i, j] = new SKColor((byte)Math.Min(255, old.Red + colour.Red * added), (byte)Math.Min(255, old.Green + colour.Green * added),
                    (byte)Math.Min(255, old.Blue + colour.Blue * added));
            }
        return d;
    }

    // ---- The name ----

    /// <summary>The lines of each letter in the game's name. The letters stand on y = 0.</summary>
    private static readonly (string Lines, float LetterWidth)[] Letters =
    [
        ("M1 -37 Q-2 -18 1 -1 Q9 1 18 -3", 20),
            ("M20 -22 Q19 -10 21 0 M20 -12 C20 -28 0 -28 0 -12 C0 4 20 4 20 -12", 22),
            ("M0 -23 Q1 -10 0 0 M0 -12 C1 -27 15 -27 15 -13 L15 -1 M15 -12 C16 -27 31 -27 31 -13 L31 0", 32),
        ("M0 -22 Q1 -4 0 13 M0 -12 C0 -28 20 -28 20 -12 C20 4 0 4 0 -12", 21),
            ("M0 -23 L7 -1 L14 -17 L21 -1 L28 -23", 28),
            ("M20 -22 Q19 -10 21 0 M20 -12 C20 -28 0 -28 0 -12 C0 4 20 4 20 -12", 22),
        ("M0 -23 Q1 -10 0 0 M0 -11 Q2 -24 12 -22", 13), ("M0 -23 Q1 -10 0 0 M0 -11 Q2 -24 12 -22", 13),
            ("M1 -12 L20 -13 C20 -27 0 -28 0 -12 C0 3 14 3 19 -4", 20),
            ("M0 -23 Q1 -10 0 0 M0 -12 C1 -27 19 -27 19 -13 L19 0", 19),
    ];

    /// <summary>Paints the game's name in thick yellow letters along a slight arc. (x, y) is the middle of its base line.</summary>
    public static void PaintGameName(Dots d, float x, float y, float scale = 1)
    {
        const float gap = 12, strokeWidth = 9;
        float totalWidth = Letters.Sum(l => l.LetterWidth) + gap * (Letters.Length - 1), left = -totalWidth / 2;
        int height = (int)(76 * scale), baseLine = (int)(52 * scale);
        var name = new Dots((int)((totalWidth + 24) * scale), height);
        name.Canvas.Translate(name.Width / 2, baseLine);
        name.Canvas.Scale(scale);
        // Returns how far a letter is moved down, so that the name forms an arc.
        static float GetBend(float fromMiddle) => fromMiddle * fromMiddle * .00062f;
        SKPoint eyes = default;
        foreach (var (i, (stroke, width)) in Letters.Index())
        {
            float middle = left + width / 2;
            name.PaintAt(middle, GetBend(middle), degrees: middle * .055f, letter =>
            {
                letter.Canvas.Translate(-width / 2, 0);
                using var path = SKPath.ParseSvgPathData(stroke);
                using var paint =
                    new SKPaint { Color = Gold, IsAntialias = false, Style = SKPaintStyle.Stroke, StrokeWidth = strokeWidth,
                        StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round };
                letter.Canvas.DrawPath(path, paint);
                // The second "a" gets a cat's ears. Its eyes are painted later, over the outline.
                if (i != 5) return;
                letter.Path(Gold, "M-4 -16 L-3 -33 L9 -25 Z M12 -25 L23 -33 L25 -16 Z");
                eyes = letter.Canvas.TotalMatrix.MapPoint(10, -12);
            });
            left += width + gap;
        }
        // The letters get darker towards their lower edge.
        for (int j = 0; j < name.Height; j++)
            for (int i = 0; i < name.Width; i++)
                if (name[i, j].Alpha > 0)
                {
                    float row = (j - baseLine) / scale - GetBend((i - name.Width / 2) / scale);
                    name[i, j] = row switch { < -20 => Hex("#fff0b0"), < -9 => Hex("#ffd868"), < 1 => Hex("#ffb545"), _ => Hex("#f58f3c") };
                }
        SKColor edge = Hex("#3a1c38");
        name.Shade(width: 2, light: .75f, dark: .3f).Outline(Hex("#6a2f3c")).Outline(edge).Outline(edge);
        // Eyes in the second "a"
        name.Canvas.ResetMatrix();
        name.Oval(eyes.X, eyes.Y, 6 * scale, 6.4f * scale, edge).Oval(eyes.X - 2.5f * scale, eyes.Y, 1.5f * scale, 2 * scale, LampYellow)
            .Oval(eyes.X + 2.5f * scale, eyes.Y, 1.5f * scale, 2 * scale, LampYellow);
        // Shadow, then the name itself
        d.Paste(name.Copy().ColourPaintedPixels(Hex("#1c1030")), (int)x - name.Width / 2, (int)y - baseLine + 3);
        d.Paste(name, (int)x - name.Width / 2, (int)y - baseLine);
    }

    // ---- Window icons ----

    /// <summary>Paints the large icon: the entrance of the cave with a lamp in it.</summary>
    public static Dots PaintLargeIcon()
    {
        var d = new Dots(64, 64);
        d.Canvas.Translate(32, 36.5f);
        // The entrance in smaller and smaller sizes, as in the title picture. The largest one is the dark outline.
        (float Scale, SKColor Colour)[] rings = [(.186f, Ink), (.172f, Cliff.Lighten(.1f)), (.15f, CaveDepthColours[1]), (.128f, CaveDepthColours[3]),
            (.105f, CaveDepthColours[4]), (.08f, CaveDepthColours[6])];
        foreach (var (scale, colour) in rings)
            d.PaintAt(0, 0, degrees: 0, q => q.Path(colour, EntranceOutline), scaleX: scale, scaleY: scale);
        d.PaintAt(0, 14, 0, q => CampArt.PaintLantern(q, ropeTopY: -15), scaleX: 1.9f, scaleY: 1.9f);
        return d;
    }

    public static Dots PaintSmallIcon()
    {
        var d = new Dots(16, 16).Path(CaveDepthColours[1], "M1 15 L1 7 L2 1 L6 4 L10 4 L14 1 L15 7 L15 15 Z").Outline();
        return d.Path(CaveDepthColours[4], "M3 15 L3 7 L4 4 L6 6 L10 6 L12 4 L13 7 L13 15 Z").Rect(6, 6, 4, 1, Ink)
            .Rect(5, 7, 6, 6, Ink).Rect(6, 8, 4, 4, LampYellow).Rect(7, 8, 2, 3, White).Rect(5, 13, 6, 1, Ink);
    }
}
