using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;
using static Lampwarren.Content.Painting.Surface;

namespace Lampwarren.Content.Places;

/// <summary>
/// Paints the back walls of the bosses' lairs and of the camp, for the comics that tell the story. Each is as wide as a comic's panel.
/// The origin is the middle of the row of pebbles at the foot of the wall, and one unit is one pixel.
/// </summary>
public static class ComicLairs
{
    private const int ImageWidthPx = 347, GroundY = 166, ImageHeightPx = 206;

    /// <summary>A lair, named after its boss: a lit wall with dark rock around it. "Paint" adds the things in front of the wall.</summary>
    private sealed record Lair(string Name, string WallColour, string RockColour, string LightColour, Action<Dots> Paint);

    private static readonly Lair[] Lairs =
    [
        new("slime", "#5a5f66", "#2f4a44", "#8fd0a8", PaintSlimeLair),
        new("mine", "#6e5358", "#4a3838", "#ffc46a", PaintMineLair),
        new("moss", "#66705c", "#3a5238", "#c8e08a", PaintMossLair),
        new("queen", "#b98440", "#7a4a24", "#ffd86a", PaintQueenLair),
        new("crystal", "#a07a52", "#7a5638", "#ffe0a0", PaintDesertLair),
        new("penguin", "#8298b8", "#4f7ea8", "#dff4ff", PaintIceLair),
        new("sanctuary", "#7a62a8", "#44357a", "#e8c8ff", PaintCrystalsLair),
        new("twins", "#5a4050", "#33222f", "#ff8a4a", PaintHellLair),
        new("camp", "#5f4e56", "#362a36", "#ffc46a", PaintCampEntrance),
    ];

    public static IEnumerable<Func<IEnumerable<AtlasSprite>>> PaintJobPerLair =>
        Lairs.Select(l => (Func<IEnumerable<AtlasSprite>>)(() => [new AtlasSprite("comic-lair-" + l.Name, Picture.PivotAtTop(PaintLair(l)))]));

    private static Dots PaintLair(Lair lair)
    {
        SKColor stone = Hex(lair.WallColour), rock = Hex(lair.RockColour);
        const int rockBottom = GroundY + 14;
        var d = new Dots(ImageWidthPx, ImageHeightPx).Rect(0, 0, ImageWidthPx, rockBottom, rock).Rect(0, 0, ImageWidthPx, 2, rock.Lighten(.16f));
        var wall = lair.Name == "queen" ? PaintHoneycombWall(stone) : PaintStoneWall(stone, seed: 7 + lair.Name.Length);
        ShowWallThroughHole(d, wall, rock, Hex(lair.LightColour));
        d.Canvas.Translate(ImageWidthPx / 2, GroundY);
        lair.Paint(d);
        PaintPebbles(d, Mix(stone, rock, .3f));
        d.Canvas.ResetMatrix();
        // Below the rock, there is only a shadow, which fades downwards. The comic draws it over the floor.
        return d.SetPixels((x, y) => y < rockBottom ? null : rock.Darken(.5f).WithAlpha((byte)Math.Max(0, 135 - (y - rockBottom) * 5)));
    }

    private static Dots PaintHoneycombWall(SKColor wax)
    {
        var wall = new Dots(ImageWidthPx, GroundY + 4);
        var cells = GetPavingStoneIndices(wall.Width, wall.Height, GetHoneycombCentres(wall.Width, columns: 12, rows: 7, height: wall.Height), jointWidth: 2);
        return wall.ColourPaving(cells, jointColour: wax.Darken(.35f),
            i => (i * 7 % 11) switch { 0 or 4 => Hex("#ffd05a"), 2 or 7 => wax.Darken(.3f), 5 => wax.Lighten(.2f), _ => wax },
            upperEdgeLight: .16f, lowerEdgeDark: .2f);
    }

    private static Dots PaintStoneWall(SKColor stone, int seed)
    {
        var wall = new Dots(ImageWidthPx, GroundY + 4);
        var stones = GetPavingStoneIndices(wall.Width, wall.Height, ScatterPoints(wall.Width, wall.Height, count: 46, seed), jointWidth: 2.2f);
        return wall.ColourPaving(stones, jointColour: stone.Darken(.34f),
            i => (i % 4) switch { 0 => stone.Lighten(.05f), 1 => stone.Darken(.08f), _ => stone }, upperEdgeLight: .1f, lowerEdgeDark: .12f);
    }

    /// <summary>Opens a large hole in the dark rock, through which the wall shows. Light falls on the middle of the wall.</summary>
    private static void ShowWallThroughHole(Dots d, Dots wall, SKColor rock, SKColor light)
    {
        var hole = new Dots(ImageWidthPx, ImageHeightPx).Path(White,
            "M22 170 L30 136 L25 108 L33 84 L30 56 L42 44 L50 58 L58 33 L72 26 L82 38 L92 22 L118 17 L130 26 L142 15 L176 13 L204 15 "
            + "L214 27 L226 17 L254 20 L262 34 L274 25 L290 32 L298 50 L306 40 L317 52 L314 82 L322 106 L317 134 L325 170 Z");
        // Dark edge, two pixels wide, on the left, on the right and above the hole
        d.SetPixels((x, y) => hole.IsPainted(x, y + 2) || hole.IsPainted(x + 2, y) || hole.IsPainted(x - 2, y) ? rock.Darken(.4f) : null);
        d.SetPixels((x, y) =>
        {
            if (!hole.IsPainted(x, y)) return null;
            // An oval of light, wider than high, which gets weaker in six steps. "distance" is 0 in its middle and 1 at its edge.
            const float lightX = 173, lightY = 70, lightHalfHeight = 125, squaredWidthToHeight = 1.7f;
            var distance = MathF.Sqrt((x - lightX) * (x - lightX) / squaredWidthToHeight + (y - lightY) * (y - lightY)) / lightHalfHeight;
            return distance < 1 ? Mix(wall[x, y], light, .26f * MathF.Floor((1 - distance) * 6) / 6) : wall[x, y].Darken(MathF.Min(.3f, (distance - 1) * .8f));
        });
    }

    private static void PaintPebbles(Dots d, SKColor colour)
    {
        // A row of pebbles from the left to the right edge. They overlap by three pixels. The remainders (%) make their sizes and colours look random.
        for (int i = 0, x = -176; x < 178; i++)
        {
            var r = 9 + i * 7 % 6;
            var tone = (i * 5 % 4) switch { 0 => colour.Lighten(.12f), 1 => colour.Darken(.12f), _ => colour };
            d.PaintLayer(o => o.Oval(x + r, 4, r, 6 + i % 2, tone), shadeWidth: 2).Oval(x + r - 3, 1, r * .35f, 1.4f, tone.Lighten(.35f));
            x += 2 * r - 3;
        }
    }

    /// <summary>Paints a band of slime or honey along the upper edge, with thick drops that hang from it.</summary>
    private static void PaintDrippingSlime(Dots d, SKColor colour, int bandHeight)
    {
        const int bandLeft = -174, bandTop = -166, bandWidth = 348;
        d.Rect(bandLeft, bandTop, bandWidth, bandHeight, colour);
        foreach (var (x, length, w) in ((int X, int Length, int HalfWidth)[])[(-150, 16, 9), (-118, 34, 7), (-84, 12, 11), (-52, 46, 6), (-16, 15, 10),
            (22, 9, 12), (54, 30, 7), (86, 13, 10), (124, 42, 6), (154, 18, 9)])
        {
            // A drop: wide at the band, with a round tip, and lit from the left
            var (top, tip) = (bandTop + bandHeight, bandTop + bandHeight + length);
            d.Path(colour, $"M{x - 2 * w} {top} Q{x - w} {top + 1} {x - w + 1} {top + 8} L{x - w + 2} {tip - 4} Q{x} {tip + 5} {x + w - 2} {tip - 4} "
                + $"L{x + w - 1} {top + 8} Q{x + w} {top + 1} {x + 2 * w} {top} Z")
                .Rect(x - w + 3, top + 2, 2, length - 4, colour.Lighten(.45f)).Rect(x + w - 3, top + 8, 1, Math.Max(1, length - 12), colour.Darken(.2f));
        }
        d.Rect(bandLeft, bandTop, bandWidth, 2, colour.Lighten(.4f));
    }

    private static void PaintGate(Dots d, float x, float halfWidth, float height, SKColor frameColour, SKColor insideColour, float frameWidth = 7)
    {
        // Returns the outline of the opening, enlarged by a margin. The sides are straight up to archY, where the round top begins.
        string GetOutline(float margin)
        {
            var (left, right, top, archY) = (x - halfWidth - margin, x + halfWidth + margin, -height - margin, -height + halfWidth);
            return $"M{left} 4 L{left} {archY} Q{left} {top} {x} {top} Q{right} {top} {right} {archY} L{right} 4 Z";
        }
        d.PaintLayer(o => o.Path(frameColour, GetOutline(frameWidth)), shadeWidth: 2).Path(Ink, GetOutline(1)).Path(insideColour, GetOutline(0));
    }

    private static void PaintMushroom(Dots d, float x, float stemHeight, SKColor cap, float capRadius = 11)
    {
        var (w, h) = (capRadius, stemHeight);
        d.PaintLayer(o => o.Path(Cream, $"M{x - 3} 4 L{x - 2} {-h} L{x + 2} {-h} L{x + 3} 4 Z"), shadeWidth: 1)
            .PaintLayer(o => o.Path(cap, $"M{x - w} {-h + 2} Q{x - w} {-h - w * .9f} {x} {-h - w} Q{x + w} {-h - w * .9f} {x + w} {-h + 2} Z"),
                shadeWidth: 2)
            .Oval(x - w * .4f, -h - w * .4f, w * .16f, w * .14f, Cream).Oval(x + w * .3f, -h - w * .55f, w * .13f, w * .12f, Cream);
    }

    private static void PaintCrystal(Dots d, float x, float halfWidth, float height, SKColor colour, float lean = 0)
    {
        var (w, h, top) = (halfWidth, height, x + lean);
        d.PaintLayer(o => o.Path(colour, $"M{x - w} 4 L{x - w * .8f} {-h * .62f} L{top} {-h} L{x + w * .8f} {-h * .55f} L{x + w} 4 Z"), shadeWidth: 1)
            .Path(colour.Lighten(.5f), $"M{x - w * .7f} 2 L{x - w * .6f} {-h * .6f} L{top} {-h + 2} L{x - w * .1f} 2 Z")
            .Path(colour.Darken(.22f), $"M{x + w * .45f} 2 L{top} {-h + 4} L{x + w * .7f} {-h * .52f} L{x + w * .85f} 2 Z");
    }

    private static void PaintGlow(Dots d, float x, float y, float r, SKColor colour)
    {
        var at = d.Canvas.TotalMatrix.MapPoint(x, y);
        d.SetPixels((px, py) =>
        {
            // "distance" is 0 in the middle of the tint and 1 at its edge. In between, the tint gets weaker in seven steps.
            var distance = MathF.Sqrt((px - at.X) * (px - at.X) + (py - at.Y) * (py - at.Y)) / r;
            var strength = .5f * MathF.Floor((1 - distance) * 7) / 7;
            return distance < 1 && d.IsPainted(px, py) ? Mix(d[px, py], colour, strength) : null;
        });
    }

    private static void PaintLamp(Dots d, float x, float y, float cordLength)
    {
        PaintGlow(d, x, y, 46, Hex("#ffd27a"));
        d.Line(Ink, 1, x, y - cordLength, x, y - 8).PaintLayer(o => o.Rect(x - 5, y - 8, 10, 16, Brass), shadeWidth: 1).Rect(x - 3, y - 5, 6, 10, Cream)
            .Rect(x - 2, y - 2, 4, 6, Palette.LampYellow);
    }

    private static void PaintSlimeLair(Dots d)
    {
        PaintGate(d, 0, halfWidth: 42, height: 78, frameColour: Hex("#5f7a68"), insideColour: Hex("#120a16"));
        PaintMushroom(d, -108, stemHeight: 20, Hex("#6fc0a0"), capRadius: 13);
        PaintMushroom(d, -82, 12, Hex("#8fd8b8"));
        PaintMushroom(d, 96, 16, Hex("#7fcaa8"), 12);
        PaintDrippingSlime(d, Hex("#7fc84a"), bandHeight: 9);
        // Two falling drops
        foreach (var (x, y) in ((int, int)[])[(-56, -96), (62, -102)]) d.PaintLayer(o => o.Oval(x, y, 2.4f, 3.4f, Hex("#8fd85a")), shadeWidth: 1);
    }

    private static void PaintMineLair(Dots d)
    {
        // Tunnel with a warm light in it
        PaintGate(d, 0, halfWidth: 48, height: 92, frameColour: Hex("#6a4c4a"), insideColour: Hex("#1c1214"), frameWidth: 4);
        PaintGlow(d, 0, -78, 54, Hex("#c88a4a"));
        // Rails
        for (var i = 0; i < 5; i++) d.Rect(-18 - i * 5, -20 + i * 5, 36 + i * 10, 2, Oak.Darken(.4f));
        d.Line(Iron, 2, -12, -24, -28, 4).Line(Iron, 2, 12, -24, 28, 4);
        // Wooden frame with a lamp
        foreach (var x in (int[])[-62, 62]) d.PaintLayer(o => o.Rect(x - 6, -112, 12, 116, Oak), shadeWidth: 2).Rect(x - 1, -104, 1, 104, Oak.Darken(.3f));
        d.PaintLayer(o => o.Rect(-78, -122, 156, 13, Oak.Lighten(.08f)), shadeWidth: 2).Rect(-70, -116, 142, 1, Oak.Darken(.3f));
        d.PaintLayer(o => o.Line(Oak.Darken(.1f), 7, -54, -90, -34, -108).Line(Oak.Darken(.1f), 7, 54, -90, 34, -108), shadeWidth: 1);
        PaintLamp(d, 0, -90, cordLength: 24);
        // Cart full of ore
        d.PaintLayer(o => o.Oval(112, -30, 10, 9, Brass).Oval(126, -32, 11, 10, Brass).Oval(138, -29, 9, 8, Brass), shadeWidth: 2)
            .PaintLayer(o => o.Path(Slate.Lighten(.2f), "M96 -28 L154 -28 L147 0 L103 0 Z"), shadeWidth: 2).Rect(96, -29, 58, 4, Iron.Lighten(.3f));
    }

    private static void PaintMossLair(Dots d)
    {
        // Curved tree trunks with a light edge. "bend" says how strongly a trunk curves, and to which side.
        foreach (var (x, bend, w) in ((int, int, int)[])[(-62, 34, 9), (-92, -30, 8), (72, 26, 10), (124, 14, 7)])
            d.PaintLayer(o => o.Line(Bark, w, x - bend * .9f, 6, x, -34, x + bend * .35f, -78, x + bend * .1f, -128, x - bend * .3f, -166), shadeWidth: 2)
                .Line(Bark.Lighten(.25f), 1, x - bend * .9f - 1, 2, x - 1, -36, x + bend * .35f - 2, -80, x + bend * .1f - 2, -126);
        PaintMushroom(d, -14, stemHeight: 13, Hex("#d0455a"), capRadius: 12);
        PaintMushroom(d, 30, 16, Hex("#e0983f"), 14);
        PaintMushroom(d, 8, 27, Hex("#e05565"), 21);
        // Hanging vines. The remainders (%) make their distances, lengths and colours look random.
        d.Rect(-174, -166, 348, 7, Fern);
        for (var i = 0; i < 23; i++)
        {
            int x = -168 + i * 15 + i * 7 % 6, h = 16 + i * 29 % 52;
            var leafColour = (i % 12) switch { 0 or 4 or 8 => Leaf.Lighten(.2f), 3 or 6 or 9 => Leaf.Darken(.12f), _ => Leaf };
            d.Line(Fern.Darken(.2f), 1, x, -162, x + i % 3 - 1, -162 + h);
            for (var y = 7; y < h; y += 9)
            {
                var side = (y / 9 + i) % 2 == 0 ? -1 : 1;
                d.PaintAt(x, -162 + y, degrees: side * 32, o => o.Path(leafColour, "M0 0 Q4 -4 9 0 Q4 4 0 0 Z"), scaleX: side);
            }
            if (i % 6 == 2) d.Oval(x, -160 + h, 3, 3, Rose).Oval(x, -160 + h, 1, 1, Cream);
        }
    }

    private static void PaintQueenLair(Dots d)
    {
        // Open door with a light floor behind it, and a crown above it
        PaintGate(d, 0, halfWidth: 30, height: 64, frameColour: Hex("#e0863a"), insideColour: Hex("#7a4a9c"), frameWidth: 12);
        d.Path(Hex("#a070d0"), "M-29 3 L-29 -16 Q0 -30 29 -16 L29 3 Z");
        d.PaintLayer(o => o.Path(Gold, "M-18 -84 L-21 -104 L-10 -94 L0 -108 L10 -94 L21 -104 L18 -84 Z"), shadeWidth: 2)
            .Rect(-16, -88, 32, 2, Gold.Darken(.25f));
        PaintDrippingSlime(d, Hex("#ffb42f"), bandHeight: 11);
    }

    private static void PaintColumn(Dots d, float x, float halfWidth, float height, SKColor colour, bool isBroken)
    {
        // The upper end of a broken column is a zigzag line.
        var (left, right, top) = (x - halfWidth, x + halfWidth, -height);
        var upperEnd = isBroken
            ? $"L{x - halfWidth / 2} {top + 7} L{x} {top - 2} L{x + halfWidth / 2} {top + 4} L{right} {top - 1}" : $"L{right} {top}";
        d.PaintLayer(o => o.Path(colour, $"M{left} 4 L{left} {top} {upperEnd} L{right} 4 Z"), shadeWidth: 2);
        d.PaintOnPainted(o =>
        {
            // Joints between the stones, and a groove from top to bottom
            for (var y = -14; y > -height + 6; y -= 16)
                o.Rect(left + 1, y, halfWidth * 2 - 2, 1, colour.Darken(.3f)).Rect(left + 1, y + 1, halfWidth * 2 - 2, 1, colour.Lighten(.25f));
            o.Rect(x, -height + 10, 1, height - 8, colour.Darken(.18f));
        });
    }

    private static void PaintDesertLair(Dots d)
    {
        var sand = Hex("#d8a860");
        PaintColumn(d, -104, halfWidth: 13, height: 126, sand, isBroken: true);
        PaintColumn(d, -54, 13, 86, sand.Darken(.06f), isBroken: true);
        PaintColumn(d, 64, 13, 118, sand, isBroken: false);
        // Flat stone on top of the only whole column
        d.PaintLayer(o => o.Rect(45, -130, 38, 12, sand.Lighten(.12f)), shadeWidth: 2);
        PaintColumn(d, 110, 13, 128, sand.Darken(.05f), isBroken: true);
        // Stone head of a cat
        d.PaintLayer(o => o.Path(sand.Lighten(.06f), "M-32 4 L-30 -62 L-30 -74 L-18 -62 L18 -62 L30 -74 L30 -62 L32 4 Z"), shadeWidth: 3)
            .Rect(-29, -56, 58, 4, Teal).Line(Ink, 1.6f, -20, -40, -10, -40).Line(Ink, 1.6f, 10, -40, 20, -40).Path(Ink, "M-4 -30 L4 -30 L0 -25 Z");
        // Cacti
        foreach (var x in (int[])[-134, 138])
            d.PaintLayer(o => o.Line(Fern.Lighten(.1f), 10, x, 4, x, -38).Line(Fern.Lighten(.1f), 7, x, -14, x - 13, -16, x - 13, -28)
                .Line(Fern.Lighten(.1f), 7, x, -20, x + 13, -22, x + 13, -34), shadeWidth: 2).Oval(x, -44, 4, 3, Rose);
    }

    private static void PaintIceLair(Dots d)
    {
        var ice = Hex("#bfe4f6");
        // Gate that shows the northern lights
        PaintGate(d, 0, halfWidth: 54, height: 98, frameColour: ice, insideColour: Hex("#1f3a66"), frameWidth: 8);
        d.Path(Hex("#3a8f8a"), "M-53 -56 Q-30 -74 -6 -58 Q20 -42 53 -66 L53 -44 Q24 -24 -6 -40 Q-30 -54 -53 -36 Z")
            .Path(Hex("#6fd0b0"), "M-53 -50 Q-30 -67 -6 -51 Q20 -36 53 -59 L53 -55 Q20 -31 -6 -46 Q-30 -62 -53 -45 Z");
        foreach (var (x, y) in ((int, int)[])[(-30, -76), (4, -84), (28, -74), (-38, -22), (18, -16), (36, -28), (-8, -24)]) d.Rect(x, y, 2, 2, White);
        PaintCrystal(d, -122, halfWidth: 13, height: 84, ice);
        PaintCrystal(d, -88, 10, 52, ice, lean: 4);
        PaintCrystal(d, 74, 8, 38, ice);
        PaintCrystal(d, 116, 16, 94, ice, lean: -4);
        // Icicles, whose lengths look random
        for (var i = 0; i < 27; i++)
        {
            int x = -170 + i * 13, h = 12 + i * 31 % 42;
            d.PaintLayer(o => o.Path(ice, $"M{x - 5} -166 L{x + 5} -166 L{x} {-166 + h} Z"), shadeWidth: 0)
                .Path(White, $"M{x - 3} -166 L{x - 1} -166 L{x - 1} {-170 + h} Z");
        }
        // Snow
        d.Path(Hex("#e8f8ff"), "M-174 4 Q-140 -10 -104 2 Q-70 -6 -30 4 L40 4 Q80 -8 120 0 Q150 -10 174 2 L174 8 L-174 8 Z");
    }

    private static void PaintCrystalsLair(Dots d)
    {
        SKColor violet = Hex("#a870d8"), blue = Hex("#8fb8f0"), rose = Hex("#e8b0d8");
        PaintCrystal(d, -138, halfWidth: 15, height: 74, violet);
        PaintCrystal(d, -98, 12, 120, blue, lean: 2);
        PaintCrystal(d, -78, 13, 78, violet, lean: 4);
        PaintCrystal(d, -112, 9, 46, rose);
        PaintCrystal(d, 140, 14, 84, violet, lean: -2);
        PaintCrystal(d, 94, 15, 122, rose, lean: -2);
        PaintCrystal(d, 116, 9, 44, blue);
        // Rainbow, from its outer to its inner band, and an altar in front of it
        var bandColours = (string[])["#f08a9a", "#f8b87a", "#f8e88a", "#9ad88a", "#8ac0f0", "#b89af0"];
        for (var i = 0; i < bandColours.Length; i++) PaintRainbowBand(r: 70 - i * 5.5f, Hex(bandColours[i]));
        d.PaintLayer(o => o.Rect(-58, -14, 116, 18, Hex("#b898e0")), shadeWidth: 2).Rect(-66, -2, 132, 6, Hex("#9a7ac8")).Rect(-54, -12, 108, 2, White);
        for (var x = -42; x <= 42; x += 21) d.Path(Hex("#f0dcff"), $"M{x} -9 L{x + 4} -5 L{x} -1 L{x - 4} -5 Z");

        void PaintRainbowBand(float r, SKColor colour)
        {
            // 25 points of a half circle: x and y alternate.
            Span<float> xy = stackalloc float[50];
            for (var p = 0; p < 25; p++) (xy[2 * p], xy[2 * p + 1]) = (r * MathF.Cos(MathF.PI * p / 24), -12 - r * MathF.Sin(MathF.PI * p / 24));
            d.Line(colour, 6, xy);
        }
    }

    private static void PaintHellLair(Dots d)
    {
        PaintGate(d, 0, halfWidth: 60, height: 104, frameColour: Hex("#6a5060"), insideColour: Hex("#180c12"), frameWidth: 6);
        PaintGlow(d, 0, 6, 74, Hex("#b8401f"));
        // Iron bars. The outer ones are shorter, because the gate has a round top.
        for (var x = -45; x <= 45; x += 18)
        {
            var shortening = MathF.Abs(x) * .7f;
            d.PaintLayer(o => o.Rect(x - 3, -96 + shortening, 6, 100 - shortening, Iron.Darken(.35f)), shadeWidth: 1);
        }
        foreach (var y in (int[])[-66, -26]) d.PaintLayer(o => o.Rect(-59, y, 118, 6, Iron.Darken(.4f)), shadeWidth: 1);
        // Streams of lava
        foreach (var x in (int[])[-106, 108])
        {
            PaintGlow(d, x, -60, 66, Hex("#ff7a2a"));
            d.Path(Hex("#e85a1f"), $"M{x - 17} 4 L{x - 15} -136 L{x + 16} -130 L{x + 17} 4 Z")
                .Path(Hex("#ff9a3a"), $"M{x - 11} 4 L{x - 10} -134 L{x + 10} -130 L{x + 9} 4 Z")
                .Path(Hex("#ffd25a"), $"M{x - 4} 4 L{x - 6} -96 L{x + 1} -124 L{x + 4} -50 L{x + 2} 4 Z");
        }
        // Bowls of fire
        foreach (var (x, fire) in ((int, Fire)[])[(-70, Fire.Ember), (70, Fire.Violet)])
            d.PaintLayer(o => o.Rect(x - 3, -22, 6, 26, LightLeather).Path(Brass, $"M{x - 13} -30 L{x + 13} -30 L{x + 7} -18 L{x - 7} -18 Z"), shadeWidth: 1)
                .Flames(x, -28, width: 24, height: 34, loopPosition: .3f, fire);
    }

    private static void PaintCampEntrance(Dots d)
    {
        PaintGate(d, 18, halfWidth: 36, height: 74, frameColour: Hex("#5c4a52"), insideColour: Hex("#140c14"));
        // Rope with flags and lamps
        d.Line(Cream.Darken(.3f), 1, -88, -98, -24, -84, 40, -86, 146, -116);
        foreach (var (x, y, c) in ((int, int, string)[])[(70, -96, "#6f94c0"), (94, -102, "#f08aa0"), (118, -108, "#7fc05a")])
            d.PaintLayer(o => o.Path(Hex(c), $"M{x} {y} L{x + 16} {y - 4} L{x + 16} {y + 20} L{x + 8} {y + 15} L{x} {y + 24} Z"), shadeWidth: 1);
        PaintLamp(d, -24, -78, cordLength: 44);
        PaintLamp(d, 40, -80, 52);
        // Tent
        d.PaintLayer(o => o.Path(Hex("#e07a5a"), "M-92 -100 L-138 4 L-46 4 Z"), shadeWidth: 2);
        d.Path(Cream, "M-92 -98 L-124 3 L-112 3 Z M-91 -98 L-72 3 L-60 3 Z").Path(Hex("#1c1018"), "M-92 -48 L-104 4 L-80 4 Z")
            .Line(Oak, 3, -97, -110, -89, -96).Line(Oak, 3, -87, -110, -95, -96);
        // Barrel
        d.PaintLayer(o => o.Rect(112, -32, 34, 34, Oak).Oval(129, -32, 17, 5, Oak.Lighten(.25f)), shadeWidth: 2).Rect(112, -20, 34, 3, Iron)
            .Rect(112, -6, 34, 3, Iron);
    }
}
