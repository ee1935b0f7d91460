/*
 * Paints the objects of a camp as small pictures, in units where y = 0 is the foot and negative y
 * goes up. Fixed objects are listed in All, which pairs a name and size with a painting method;
 * flames, furnaces and badges depend on arguments and are built by their own public methods. The
 * painting methods work from back to front, so moving a step changes what covers what. Shapes are
 * mostly filled in a layer, and details are then added with PaintOnPainted, which lets strokes run
 * past the shape without showing outside it. Bottles, lanterns, bricks and bellows have shared
 * helpers.
 */
using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Creature;
using static Lampwarren.Content.Painting.Palette;
using static Lampwarren.Content.Painting.Strokes;

namespace Lampwarren.Content.Places;

/// <summary>Paints the stations of the camp, such as the fire, the smithy, shops and the boss totem. <see cref="Piece"/> explains the coordinates.</summary>
public static class CampArt
{
    /// <summary>
    /// Frames run from 0 to 5, and PaintFlame divides by this count. Frame 3 is therefore half way
    /// through the loop, and frame 5 stops one step before its end, so frame 0 can follow it.
    /// </summary>
    public const int FlameFrameCount = 6;
    /// <summary>
    /// These colours must stay above FurnaceLooks, because static fields are set in the order of
    /// the text and that table copies Copper and Steel.
    /// </summary>
    private static readonly SKColor Ash = Hex("#5a4450"), Soot = Hex("#45323f"), Coal = Hex("#54424f"),
        Glow = Hex("#ff8a3c"), Steel = Hex("#aab2c8"), Copper = Hex("#d9854a"), Gem = Hex("#7fe9f5"),
        Straw = Hex("#f0cf7c"), Plum = Hex("#7f6f9c");

    /// <summary>
    /// Both halves of the campfire have the same size, so they line up when drawn at one place. The
    /// anvil is moved by 1 because its shape runs from -17 to 15, and the shift centres it at -16
    /// to 16. The open chest is taller to make room for the raised lid.
    /// </summary>
    public static readonly Piece[] All =
    [
        new("campfire-base", 46, 25, PaintFireplaceBack), new("campfire-front", 46, 25, PaintFireplaceFront),
        new("chest-closed", 32, 30, d => PaintChest(d, isOpen: false)), new("chest-open", 32, 34, d => PaintChest(d, isOpen: true)),
        new("anvil", 34, 33, d => d.PaintAt(1, 0, degrees: 0, PaintAnvil)),
        new("forge", 64, 72, PaintForge),
        new("dummy", 36, 50, PaintTrainingDummy),
        new("potion-stand", 72, 66, PaintPotionStand),
        new("lantern-table", 58, 27, PaintLanternMakersTable),
        new("table-tools", 16, 11, PaintToolsOnTable),
        new("table-glass", 12, 14, PaintBottleOnTable),
        new("table-lamp", 12, 15, PaintLanternOnTable),
        new("lantern-lamp", 16, 21, PaintHangingLantern),
        new("fx-totem-pillar", 34, 58, PaintTotem),
        new("fx-totem-crown", 13, 13, PaintCrown) { OutlineColour = Piece.NoOutline },
        new("totem-swords", 27, 27, PaintSwords),
    ];

    /// <summary>Paints one frame of the camp fire. A scale below 1 paints a smaller fire, for lamps and stoves.</summary>
    public static Picture PaintFlame(int frame, Fire? fire = null, float scale = 1) =>
        new Piece("flame", (int)(51 * scale), (int)(62 * scale),
            d => d.Flames(0, -2 * scale, width: 38 * scale, height: 56 * scale, loopPosition: frame / (float)FlameFrameCount, fire ?? Fire.Ember))
        {
            // The outline is taken from the same fire as the flames, including the fallback to
            // Ember when no fire is given.
            OutlineColour = (fire ?? Fire.Ember).Rim.Darken(.35f)
        }.PaintPicture();

    /// <summary>Paints the white line around the camp's safe area. The game stretches the image, except for its corners of 9 × 9 pixels.</summary>
    public static Dots PaintSafeAreaBorder()
    {
        // The size follows from the fixed corners: two corners of 9 pixels leave 6 pixels in the
        // middle to stretch, and the curve of radius 8 lies wholly inside a corner.
        var d = new Dots(24, 24);
        d.Canvas.DrawRoundRect(0, 0, 24, 24, 8, 8, new SKPaint { Color = White, IsAntialias = false });
        d.Canvas.DrawRoundRect(2, 2, 20, 20, 6, 6, new SKPaint { BlendMode = SKBlendMode.Clear, IsAntialias = false });
        return d;
    }

    // ---- Fire ----

    /// <summary>Paints one half of the ring of stones. The flame is drawn between the back half and the front half.</summary>
    private static void PaintHalfStoneRing(Dots d, bool isFront)
    {
        for (int i = 0; i < 6; i++)
        {
            // The half step puts the stones at 15, 45 and so on up to 165 degrees. None falls on 0
            // or 180 degrees, where the front and back halves would both place one.
            var (sin, cos) = MathF.SinCos((i + .5f) / 6 * MathF.PI);
            // The sign of the sine picks the half: the first stone lies at about y = -8.7 in front
            // and y = -12.3 at the back.
            float x = cos * 18.5f, y = -10.5f + (isFront ? sin : -sin) * 7;
            d.Stone(x, y, 4 + i % 2 * .6f, 3.6f, (i % 3) switch { 0 => Rock, 1 => Rock.Lighten(.12f), _ => Slate.Lighten(.12f) });
        }
    }

    private static void PaintFireplaceBack(Dots d)
    {
        // Bed of ash and embers
        d.Oval(0, -10, 18, 6.4f, Ash)
            .PaintOnPainted(m => m.Oval(0, -9.5f, 13, 4.2f, Soot).Oval(-4, -9, 5, 1.8f, Glow).Oval(5, -10, 4, 1.5f, Glow)
                .Oval(-3, -9.2f, 2.6f, .9f, LampYellow));
        // The stones come after the ash so that they cover its far edge, and before the log, which
        // rests on them.
        PaintHalfStoneRing(d, isFront: false);
        // Log that lies on the stones at the back
        d.WoodenLog(11, -8, -11, -14, 2.6f);
    }

    private static void PaintFireplaceFront(Dots d)
    {
        // Here the log comes first, the other way round from the back half, so the front stones
        // cover parts of it.
        d.WoodenLog(-12, -7, 10, -12.5f, 2.8f);
        PaintHalfStoneRing(d, isFront: true);
    }

    // ---- Storage chest ----

    private static void PaintChest(Dots d, bool isOpen)
    {
        // The lid and the contents are painted before the box. The ball of wool reaches down to
        // -11, and the box, which starts at -14, hides its lower part, so it seems to lie inside.
        if (isOpen)
        {
            // Raised lid
            d.PaintLayer(o => o.Path(Teal, "M-14 -15 L-13 -28 Q-12 -31 -8 -31 L8 -31 Q12 -31 13 -28 L14 -15 Z"))
                .PaintOnPainted(m => m.Path(Night, "M-11 -14 L-10 -26 Q-10 -28 -8 -28 L8 -28 Q10 -28 10 -26 L11 -14 Z"));
            // Things that a cat keeps: a fish and a ball of wool
            d.PaintLayer(o => o.Path(Hex("#9fd0e8"), "M-10 -13 Q-10 -19 -7 -22 L-12 -29 L-6 -26.5 L-1 -29 L-4 -22 Q-2 -19 -2 -13 Z"),
                    shadeWidth: 1).Rect(-8, -19, 4, 1, Hex("#6fa4c8")).Rect(-9, -16, 6, 1, Hex("#6fa4c8"))
                .PaintLayer(o => o.Oval(5, -16, 5, 5, Rose).PaintOnPainted(m => m.Line(Cream, 1, 1, -18, 5, -15, 10, -18)
                        .Line(Cream, 1, 2, -21, 5, -18, 9, -21)), shadeWidth: 1);
        }
        // Box, with the lid on top if the chest is closed
        d.PaintLayer(o =>
        {
            // The closed lid belongs to the same layer as the box, so the plank lines below run
            // over both.
            if (!isOpen) o.Path(Teal, "M-15 -14 L-15 -19 Q-14 -27 -7 -27 L7 -27 Q14 -27 15 -19 L15 -14 Z");
            o.Rect(-15, -14, 30, 14, Teal.Darken(.1f));
            o.PaintOnPainted(m =>
            {
                // The lines start at -27, the top of the closed lid. In an open chest this layer
                // holds only the box, so the part of each line above -14 has nothing to fall on.
                for (int x = -11; x < 15; x += 6) m.Rect(x, -27, 1, 27, Teal.Darken(.25f));
                m.Rect(-15, -15, 30, 2, Night.Lighten(.12f));
            });
        });
        // Metal bands
        d.PaintOnPainted(m => m.Rect(-11, isOpen ? -13 : -28, 3, 40, Hay).Rect(8, isOpen ? -13 : -28, 3, 40, Hay)
            .Rect(-15, -2, 30, 2, Hay.Darken(.2f)).Rect(-11, -14, 3, 1, Cream).Rect(8, -14, 3, 1, Cream));
        // Lock in the shape of a paw
        d.PaintLayer(o => o.Oval(0, -9.5f, 4, 3.4f, Cream).Rect(-4, -15, 2, 2, Cream).Rect(-1, -16, 2, 2, Cream).Rect(2, -15, 2, 2, Cream), shadeWidth: 0)
            .Rect(-1, -10, 2, 2, Night);
    }

    // ---- Smith ----

    private static void PaintAnvil(Dots d)
    {
        // Tree stump
        d.PaintLayer(o =>
        {
            o.Path(Bark, "M-10 -13 L10 -13 L12 0 L-12 0 Z");
            o.PaintOnPainted(m => m.Line(Bark.Darken(), 1, -6, -9, -7, -2).Line(Bark.Darken(), 1, 1, -8, 1, -1).Line(Bark.Darken(), 1, 7, -9, 8, -3));
        });
        // The top of the stump is an oval around y = -13. The foot of the anvil also ends at -13,
        // so it stands in the middle of that surface and not on its front edge.
        d.PaintLayer(o => { o.Oval(0, -13, 10.5f, 3.4f, Hay); o.PaintOnPainted(m => m.Oval(0, -13, 6, 1.8f, Oak.Lighten(.2f))); }, shadeWidth: 0);
        // Anvil
        d.PaintLayer(o =>
        {
            o.Path(Iron, "M-7 -13 L-4 -18 L-4 -20 L-9 -22 Q-15 -23 -17 -27 L-8 -28 L15 -28 L15 -22 L6 -20 L5 -18 L8 -13 Z");
            // The steel face is drawn one unit too large on the left, right and top, and is cut to
            // the outline of the iron.
            o.PaintOnPainted(m => m.Path(Steel, "M-18 -29 L16 -29 L16 -26 L-16 -26 Z").Rect(9, -28, 2, 2, Iron.Darken(.4f)));
        });
        // Hammer
        d.Line(Oak, 2, 1, -29, 10, -29).PaintLayer(o => o.Rect(-3, -31, 5, 5, Slate), shadeWidth: 1);
    }

    private static void PaintForge(Dots d)
    {
        // Chimney
        d.PaintLayer(o =>
        {
            o.Rect(2, -70, 13, 22, Slate);
            o.PaintOnPainted(m =>
            {
                // The rows lie at -66, -61, -56 and -51. y & 1 is 1 for odd negative numbers too,
                // where y % 2 would give -1, so the upright joints alternate between x = 5 and x =
                // 10.
                for (int y = -66; y < -48; y += 5)
                    m.Rect(0, y, 18, 1, Slate.Darken()).Rect(5 + (y & 1) * 5, y - 4, 1, 4, Slate.Darken());
            });
        }).Board(0, -71, 17, 4, Rock);
        // Copper hood above the fire, on two posts
        d.PaintLayer(o =>
        {
            o.Path(Copper, "M-14 -36 L0 -50 L17 -50 L29 -36 Z");
            o.PaintOnPainted(m => m.Rect(-20, -39, 60, 2, Copper.Darken(.3f)).Rect(4, -50, 2, 12, Copper.Lighten(.35f)));
        });
        foreach (int x in (int[])[-12, 24]) d.PaintLayer(o => o.Rect(x, -36, 4, 18, Slate), shadeWidth: 1);
        // The dark back wall fills the gap between the posts exactly: the left post ends at -12 +
        // 4 = -8, and the right one begins at 24.
        d.Rect(-8, -36, 32, 16, Soot);
        // A fixed loop position gives a still fire. Its foot at -19 lies below the top of the
        // hearth, which is painted next and hides it.
        d.Flames(8, -19, width: 24, height: 19, loopPosition: .2f, Fire.Ember);
        // Brick hearth with coals
        d.PaintLayer(o => o.Rect(-15, -20, 46, 20, Rock).PaintOnPainted(m => PaintBricks(m, -15, -20, 46, 20, Rock))).Board(-17, -22, 50, 4, Slate);
        for (int i = 0; i < 6; i++) d.PaintLayer(o => o.Oval(-6 + i * 5.5f, -22.5f, 3, 2, i % 2 == 0 ? Coal : Glow), shadeWidth: 0);
        // Opening with embers
        d.PaintLayer(o => o.Path(Soot, "M2 0 L2 -8 Q8 -15 14 -8 L14 0 Z"), shadeWidth: 0)
            .PaintOnPainted(m => m.Oval(8, 0, 4, 3, Glow).Oval(8, 1, 2, 2, LampYellow));
        PaintBellows(d, -14, -14);
    }

    /// <summary>Paints bellows whose nozzle ends at (x, y).</summary>
    private static void PaintBellows(Dots d, float x, float y, float scale = 1) => d.PaintAt(x, y, degrees: 0, q =>
    {
        // All parts lie to the left of the nozzle's end at (0, 0). Scaling therefore shrinks the
        // bellows towards that point, and the nozzle still ends at the given place.
        q.Line(Brass, 2.4f, -5, 0, 0, 0).PaintLayer(o =>
        {
            o.Path(Red.Darken(.12f), "M-5 -2 L-18 -8 L-18 8 L-5 2 Z");
            o.PaintOnPainted(m => m.Line(Red.Darken(.5f), 1, -15, -8, -15, 8).Line(Red.Darken(.5f), 1, -11, -8, -11, 8).Rect(-18, -1, 12, 1, Red.Lighten(.2f)));
        }, shadeWidth: 0);
        q.PaintLayer(o => o.Line(Oak, 3, -18, -9, -4, -2), shadeWidth: 1).PaintLayer(o => o.Line(Oak, 3, -18, 9, -4, 2), shadeWidth: 1)
            .Line(Bark, 2, -18, -10, -21, -12);
    }, scaleX: scale, scaleY: scale);

    /// <summary>
    /// Rows are 5 high, 4 for the brick and 1 for the joint. The last row may run past h, as with h
    /// = 13, where the third row covers 10 to 15, so callers paint through PaintOnPainted to cut it
    /// off.
    /// </summary>
    private static void PaintBricks(Dots m, float x, float y, float w, float h, SKColor colour)
    {
        // Each row has a joint below it, joints between its bricks, and one light spot.
        for (int row = 0; row * 5 < h; row++)
        {
            m.Rect(x, y + row * 5 + 4, w, 1, colour.Darken(.3f));
            // Joints are 9 apart and start at 3 or 7 in turn, so they do not line up from one row
            // to the next.
            for (int i = 0; i * 9 < w; i++) m.Rect(x + i * 9 + (row % 2 == 0 ? 3 : 7), y + row * 5, 1, 4, colour.Darken(.3f));
            // The remainder keeps the spot inside the row: with w = 46, rows 0 to 3 put it at 5,
            // 18, 31 and 6. w must be at least 9, because w - 8 is used as an integer divisor.
            m.Rect(x + 5 + row * 13 % (int)(w - 8), y + row * 5 + 1, 3, 1, colour.Lighten(.25f));
        }
    }

    private sealed record FurnaceLook(SKColor Body, SKColor Band, SKColor Cap, bool HasThirdBand, bool HasBellows);
    /// <summary>
    /// One entry for each tier, in order, so tier 1 is at index 0.
    /// </summary>
    private static readonly FurnaceLook[] FurnaceLooks =
        [new(Rock, Slate, Slate, HasThirdBand: false, HasBellows: false), new(Hex("#8f86a0"), Copper, Copper, HasThirdBand: false, HasBellows: false),
            new(Hex("#7d86a6"), Steel, Copper, HasThirdBand: true, HasBellows: true), new(Hex("#6f6aa2"), Brass, Brass, HasThirdBand: true, HasBellows: true)];

    /// <summary>Paints a furnace. The game adds its fire, badge and smoke at 18, 61 and 93 % of the height, measured from the bottom.</summary>
    public static Picture PaintFurnace(int tier) => new Piece("furnace-" + tier, 66, 81, d =>
    {
        // The tier must be from 1 to 4; any other number is outside the table and throws.
        var r = FurnaceLooks[tier - 1];
        // Chimney
        d.PaintLayer(o =>
        {
            // The chimney reaches down to -62, and the hood, painted next, covers it from -67, so
            // no seam shows.
            o.Rect(-6, -78, 13, 16, r.Body.Darken(.15f));
            o.PaintOnPainted(m => m.Rect(-6, -70, 14, 1, r.Body.Darken(.4f)));
        }).Board(-8, -79, 17, 5, r.Cap);
        // Hood
        d.PaintLayer(o =>
        {
            o.Path(r.Body, "M-12 -67 L12 -67 L21 -55 L-21 -55 Z");
            if (tier == 4) o.PaintOnPainted(m => m.Rect(-22, -68, 44, 5, Brass).Rect(-12, -67, 8, 1, Cream));
        });
        // Body with metal bands
        d.PaintLayer(o =>
        {
            o.Path(r.Body, "M-18 -56 L18 -56 Q25 -40 24 -10 L-24 -10 Q-25 -40 -18 -56 Z");
            o.PaintOnPainted(m =>
            {
                m.Path(r.Body.Lighten(.22f), "M-16 -52 L-10 -52 Q-16 -36 -16 -14 L-21 -14 Q-21 -38 -16 -52 Z")
                    .Path(r.Body.Darken(.2f), "M12 -56 L30 -56 L30 -8 L17 -8 Q19 -36 12 -56 Z");
                // The bands are drawn 52 wide, more than the body, and are cut to its curved
                // sides. The third band lies between the other two at -38.
                foreach (var y in r.HasThirdBand ? (int[])[-55, -38, -16] : [-55, -16])
                {
                    // The lowest of the four rows is darkened, which gives the band an edge.
                    m.Rect(-26, y, 52, 4, r.Band).Rect(-26, y + 3, 52, 1, r.Band.Darken(.4f));
                    for (int x = -22; x < 24; x += 6) m.Rect(x, y + 1, 1, 1, r.Band.Lighten(.7f));
                }
            });
        });
        // Mouth
        d.PaintLayer(o =>
        {
            o.Path(r.Band, "M-12 -10 L-12 -28 Q-11 -40 0 -40 Q11 -40 12 -28 L12 -10 Z");
            o.PaintOnPainted(m => m.Rect(-12, -26, 3, 2, r.Band.Lighten(.5f)).Rect(9, -26, 3, 2, r.Band.Darken()));
        }, shadeWidth: 1);
        // The dark opening is 3 units narrower on each side than the arch behind it, so the arch
        // remains as a frame.
        d.Path(Soot, "M-9 -13 L-9 -27 Q-8 -37 0 -37 Q8 -37 9 -27 L9 -13 Z").PaintOnPainted(m =>
        {
            m.Oval(0, -13, 8, 4, Coal);
            // Pieces at i = -2, 0 and 2 glow. For i = -1 the remainder is -1, which is not 0, so
            // it counts as odd. The brick foot painted next covers the lower part of the heap.
            for (int i = -2; i < 3; i++) m.Oval(i * 3.4f, -14, 2, 1.4f, i % 2 == 0 ? Glow.Darken(.25f) : Coal.Lighten(.1f));
        });
        // Brick foot
        d.PaintLayer(o =>
        {
            o.Rect(-27, -13, 54, 13, Slate);
            // The bricks start one row below the top of the foot, which leaves a plain edge there.
            o.PaintOnPainted(m => PaintBricks(m, -27, -12, 54, 13, Slate));
        }).Board(-14, -15, 28, 4, r.Band);
        // Chute and tray for the finished ingots
        d.PaintLayer(o => o.Path(r.Band, "M21 -28 L31 -22 L31 -18 L21 -22 Z"), shadeWidth: 1).Board(23, -9, 9, 5, Coal.Lighten(.1f))
            .PaintLayer(o => o.Path(tier == 4 ? Brass : Copper, "M24 -9 L25 -12 L30 -12 L31 -9 Z"), shadeWidth: 0);
        // Bellows, or a heap of coal
        if (r.HasBellows) PaintBellows(d, -16, -19, .72f);
        else for (int i = 0; i < 3; i++) d.PaintLayer(o => o.Oval(-28 + i * 4, i == 1 ? -5 : -2.5f, 3.6f, 3, Coal.Lighten(i * .08f)), shadeWidth: 1);
        // Gem on the hood
        if (tier == 4)
            d.PaintLayer(o => o.Path(Gem, "M0 -65 L4 -61 L0 -56 L-4 -61 Z").PaintOnPainted(m => m.Path(White, "M0 -65 L-4 -61 L-1 -61 Z")), shadeWidth: 0);
    }).PaintPicture();

    /// <summary>Paints the badge that shows the tier of a furnace, 2 to 4. A furnace of tier 1 has no badge.</summary>
    public static Picture PaintFurnaceBadge(int tier) => new Piece("badge-" + tier, 8 + tier * 2, 8 + tier * 2, d =>
    {
        // The last case serves tier 4. Tier 1 would also end up here, so callers must leave it
        // out.
        var (plate, jewel) = tier switch
        {
            2 => (Copper, Cream),
            3 => (Steel, Hex("#4a6fb8")),
            _ => (Brass, Gem),
        };
        float r = 2 + tier;
        // The shapes below are drawn around (0, 0). This shift lifts them so that the plate ends
        // half a unit above the foot; with tier 3, r is 5 and the centre moves to -5.5.
        d.Canvas.Translate(0, -r - .5f);
        d.PaintLayer(o =>
        {
            // Tier 4 gets a plate with five corners in place of the round one. With r = 6 its tip
            // is at -6 and its lower corners are at x = -3.6 and 3.6.
            if (tier == 4) o.Path(plate, $"M0 {-r} L{r} {-r * .3f} L{r * .6f} {r} L{-r * .6f} {r} L{-r} {-r * .3f} Z");
            else o.Oval(0, 0, r, r, plate);
        }, shadeWidth: 1);
        d.Path(jewel, tier == 2 ? "M0 -3 L2 0 L0 2 L-2 0 Z" : "M0 -3.5 L3 0 L0 3.5 L-3 0 Z").Rect(-1, -2, 1, 1, White);
    }).PaintPicture();

    // ---- Trainer and potion seller ----

    private static void PaintTrainingDummy(Dots d)
    {
        // Pole and arms
        d.PaintLayer(o => o.Oval(0, -2, 9, 2.4f, Bark), shadeWidth: 1).PaintLayer(o => o.Rect(-1.5f, -20, 4, 20, Oak), shadeWidth: 1);
        d.PaintLayer(o => o.Line(Oak, 3.4f, -15, -27, 15, -29), shadeWidth: 1);
        foreach (int side in (int[])[-1, 1])
            d.PaintLayer(o =>
            {
                // The arm slopes from -27 on the left to -29 on the right, and -28 - side gives
                // the same heights, so each bundle of straw sits on its end of the pole.
                o.Oval(side * 14, -28 - side, 3.6f, 4, Straw);
                o.PaintOnPainted(m => m.Rect(side * 14 - 5, -29 - side, 10, 1, Red));
            }, shadeWidth: 1);
        // Body with a target
        d.PaintLayer(o =>
        {
            o.Path(Straw, "M-8 -34 L8 -34 Q11 -24 8 -13 L-8 -13 Q-11 -24 -8 -34 Z");
            o.PaintOnPainted(m => m.Oval(0, -23, 7, 7, Cream).Oval(0, -23, 5, 5, Red).Oval(0, -23, 2.4f, 2.4f, Cream)
                .Rect(-10, -15, 20, 1, Bark).Line(Straw.Darken(.2f), 1, -8, -32, -9, -27));
        });
        // Head: a sack with a cat's ears and a stitched face
        d.PaintLayer(o =>
        {
            // The head comes after the body and reaches down to -32, so it overlaps the body's top
            // at -34.
            o.Path(Hay.Lighten(.25f), "M-9 -36 L-10 -47 L-4 -44 L4 -44 L10 -47 L9 -36 Q8 -32 0 -32 Q-8 -32 -9 -36 Z");
            o.PaintOnPainted(m => m.Rect(3, -45, 6, 4, Rose.Lighten(.2f)));
        });
        // Two crossed lines make each eye. The bark strip at -33 ties the sack at the neck.
        d.Line(Night, 1, -6, -40, -3, -37).Line(Night, 1, -3, -40, -6, -37).Line(Night, 1, 3, -40, 6, -37)
            .Line(Night, 1, 6, -40, 3, -37).Line(Night, 1, -2, -35, 2, -35).Rect(-7, -33, 14, 1, Bark);
        // Loose straw
        d.Line(Straw, 1, -5, -12, -7, -8).Line(Straw, 1, 5, -12, 7, -9);
    }

    /// <summary>
    /// (x, y) is the middle of the bottle's foot, and scaling starts from there, so a larger bottle
    /// still stands on the same surface.
    /// </summary>
    public static Dots PaintPotionBottle(Dots d, float x, float y, SKColor colour, float scale = 1) => d.PaintAt(x, y, degrees: 0, q => q.PaintLayer(o =>
    {
        o.Oval(0, -3.4f, 3.4f, 3.4f, Hex("#dff2f4")).Rect(-1.4f, -9, 3, 4, Hex("#dff2f4"));
        // The liquid is a plain rectangle wider than the glass, and the glass gives it its round
        // shape. Its level is at -4.4.
        o.PaintOnPainted(m => m.Rect(-4, -4.4f, 8, 6, colour).Rect(-2, -5, 1, 2, White));
        // The cork is painted directly on the layer because it rises above the glass, where
        // PaintOnPainted would show nothing.
        o.Rect(-1.4f, -10, 3, 2, Bark);
    }, shadeWidth: 0, edgeDarkness: .75f), scaleX: scale, scaleY: scale);

    private static void PaintPotionStand(Dots d)
    {
        // The shelf uses all five colours, one for each bottle, and the counter takes some again
        // by index, so the array needs at least five entries.
        SKColor[] brew = [Hex("#f0607a"), Hex("#5fb8f0"), Hex("#8fd25a"), Hex("#c07ff0"), Hex("#ffb84a")];
        // Posts, back wall and a shelf with bottles
        d.Board(-29, -54, 4, 54, Oak).Board(26, -54, 4, 54, Oak).Rect(-25, -48, 51, 28, Fern.Darken(.45f));
        d.Board(-27, -35, 55, 3, Oak.Darken(.1f));
        // The bottles stand at x = -19, -9, 1, 11 and 21, with their feet on the top of the shelf
        // at -35.
        for (int i = 0; i < 5; i++) PaintPotionBottle(d, -19 + i * 10, -35, brew[i]);
        // Counter
        d.PaintLayer(o =>
        {
            o.Rect(-31, -21, 63, 21, Oak);
            o.PaintOnPainted(m =>
            {
                for (int x = -31; x < 32; x += 9) m.Rect(x, -21, 1, 21, Oak.Darken(.28f));
                m.Rect(-31, -3, 63, 1, Oak.Darken(.28f));
            });
        }).Board(-34, -24, 69, 4, Hay);
        // Sign with a drop
        d.PaintLayer(o => o.Oval(0, -10, 8, 7.4f, Cream), shadeWidth: 1)
            .Path(Hex("#5fb8f0"), "M0 -16 Q5 -10 3 -7 Q0 -4 -3 -7 Q-5 -10 0 -16 Z").Rect(-2, -9, 1, 2, White);
        // Bottles and a kettle on the counter
        PaintPotionBottle(d, -20, -24, brew[3], 1.25f);
        PaintPotionBottle(d, -11, -24, brew[0]);
        d.PaintLayer(o => o.Path(Slate, "M12 -30 L26 -30 Q27 -24 22 -24 L16 -24 Q11 -24 12 -30 Z"), shadeWidth: 1)
            .Oval(19, -30.5f, 6.4f, 1.6f, brew[2]).Rect(16, -34, 2, 2, brew[2]).Rect(21, -37, 2, 2, brew[2].Lighten());
        // Striped awning. It is wider below, so its stripes lean outwards.
        d.PaintLayer(o =>
        {
            // The awning is painted last because it hangs in front of the posts, whose tops at -54
            // it hides.
            o.Path(Cream, "M-30 -64 L30 -64 L35 -48 L-35 -48 Z");
            // Seven ovals of half width 5 run from -35 to 35, the full lower edge. They use the
            // same even and odd order as the stripes, so each green stripe ends in a green
            // scallop.
            for (int i = 0; i < 7; i++) o.Oval(-30 + i * 10, -48, 5, 4, i % 2 == 0 ? Leaf : Cream);
            o.PaintOnPainted(m =>
            {
                for (int i = 0; i < 7; i += 2)
                {
                    // The stripes are 8.6 apart at the top and 10 apart below. Stripe 0 goes from
                    // -26 to -30 and stripe 6 from 25.6 to 30, so the outer ones lean most.
                    float upperX = -26 + i * 8.6f, lowerX = -30 + i * 10;
                    m.Path(Leaf, $"M{upperX - 4} -65 L{upperX + 4.4f} -65 L{lowerX + 5} -48 L{lowerX - 5} -48 Z");
                }
            });
        });
    }

    // ---- Lantern maker ----

    private static void PaintLanternMakersTable(Dots d)
    {
        // Legs
        foreach (int x in (int[])[-25, 21]) d.Board(x, -16, 5, 16, Bark);
        // Drawer
        d.PaintLayer(o =>
        {
            o.Rect(-24, -15, 48, 6, Bark);
            o.PaintOnPainted(m => m.Rect(-5, -14, 11, 4, Oak).Rect(0, -13, 2, 1, Brass));
        }, shadeWidth: 1);
        // Table top with a cloth
        d.PaintLayer(o =>
        {
            // The top is wider at its front edge, as if seen slightly from above, and it is
            // painted last so that it covers the upper ends of the legs.
            o.Path(Oak, "M-24 -24 L24 -24 L28 -15 L-28 -15 Z");
            o.PaintOnPainted(m => m.Line(Oak.Darken(.2f), 1, -22, -21, -4, -21).Line(Oak.Darken(.2f), 1, 4, -18, 22, -18)
                .Path(Teal, "M-13 -25 L3 -25 L4 -14 L-15 -14 Z").Path(Teal.Lighten(.35f), "M-15 -17 L4 -17 L4 -16 L-15 -16 Z"));
        });
    }

    private static void PaintToolsOnTable(Dots d) => d.Line(Oak, 2, -6, -2, 3, -4)
        .PaintLayer(o => o.Path(Steel, "M2 -8 L7 -7 L6 -1 L2 -2 Z"), shadeWidth: 1).Line(Red, 2, -5, -6, -1, -7).Line(Steel, 1, -1, -7, 2, -8);
    private static void PaintBottleOnTable(Dots d) =>
        d.PaintLayer(o => o.Path(Hex("#bfeaf0"), "M-4.4 0 L-4.4 -7 L-2 -10 L2 -10 L4.4 -7 L4.4 0 Z")
            .PaintOnPainted(m => m.Rect(-3, -7, 1, 4, White).Rect(-5, -3, 10, 4, Hex("#8fd0e4")).Rect(1, -6, 2, 1, LampYellow)), shadeWidth: 0)
        .PaintLayer(o => o.Rect(-2, -12, 4, 2, Bark), shadeWidth: 0);
    /// <summary>
    /// The lantern is 13.8 high from the rope to its base, so a rope top of -14 makes it stand
    /// almost exactly on the foot line.
    /// </summary>
    private static void PaintLanternOnTable(Dots d) => PaintLantern(d, ropeTopY: -14);
    /// <summary>
    /// Scaling by 1.35 lifts the rope top from -14 to -18.9, while the base stays near 0.
    /// </summary>
    private static void PaintHangingLantern(Dots d) => d.PaintAt(0, 0, degrees: 0, q => PaintLantern(q, ropeTopY: -14), scaleX: 1.35f, scaleY: 1.35f);

    /// <summary>Paints a brass lantern that hangs from the height <paramref name="ropeTopY"/>.</summary>
    public static Dots PaintLantern(Dots d, float ropeTopY) => d.Line(Brass, 1, -2, ropeTopY + 3, 0, ropeTopY, 2, ropeTopY + 3)
        .PaintLayer(o =>
        {
            // Each height is counted down from ropeTopY, so the lantern moves as a whole when that
            // value changes.
            o.Path(Brass, $"M-2 {ropeTopY + 2.5f} L2 {ropeTopY + 2.5f} L4.4 {ropeTopY + 5} L-4.4 {ropeTopY + 5} Z")
                .Rect(-3.6f, ropeTopY + 5, 7.2f, 7, LampYellow).Rect(-4.6f, ropeTopY + 11.4f, 9.2f, 2.4f, Brass);
            o.PaintOnPainted(m => m.Oval(0, ropeTopY + 8.6f, 1.8f, 2.4f, White).Rect(-3.6f, ropeTopY + 5, .9f, 7, Brass.Darken())
                .Rect(2.8f, ropeTopY + 5, .9f, 7, Brass.Darken()));
        }, shadeWidth: 0, edgeDarkness: .6f);

    // ---- Boss totem ----

    private static void PaintTotem(Dots d)
    {
        // Stone with a red zigzag line
        d.PaintLayer(o =>
        {
            o.Path(Plum, "M-15 0 L-11 -43 Q0 -55 11 -43 L15 0 Z");
            o.PaintOnPainted(m =>
            {
                m.Path(Plum.Lighten(.25f), "M-12 -2 L-8.5 -42 Q-4 -50 0 -49 L-3 -42 L-5 -2 Z").Path(Plum.Darken(.3f), "M9 -45 L20 -45 L20 0 L11 0 Z");
                // The zigzag runs from -17 to 17, wider than the stone, so that it seems to go all
                // the way round.
                m.Rect(-16, -37, 32, 1, Plum.Darken(.4f)).Rect(-16, -16, 32, 1, Plum.Darken(.4f))
                    .Path(Red, "M-17 -10 L-12 -13 L-6 -9 L0 -13 L6 -9 L12 -13 L17 -10 L17 -7 L12 -10 L6 -6 L0 -10 L-6 -6 " +
                        "L-12 -10 L-17 -7 Z");
            });
        });
        // Round hollow in the middle of the stone. The game draws a glowing crown into it.
        d.Oval(0, -26.5f, 9.4f, 8.6f, Plum.Darken(.35f)).PaintOnPainted(m => m.Oval(.6f, -26, 8.4f, 7.6f, Plum.Darken(.55f)));
        // Face above the hollow: angry eyes, and a mouth with three teeth
        foreach (int side in (int[])[-1, 1])
            d.Line(Night, 3, side * 8, -44, side * 3.4f, -42).Rect(side * 5 - 1, -43, 2, 1, Red.Lighten(.3f));
        // Three teeth of width 2 with gaps of 1 fill x = -4 to 4 in the upper row of the mouth.
        d.Rect(-5, -40, 10, 2, Night).Rect(-4, -40, 2, 1, Cream).Rect(-1, -40, 2, 1, Cream).Rect(2, -40, 2, 1, Cream);
        d.Tuft(-13, 0, maxHeight: 6, Leaf, blades: 3).Tuft(12, 0, 5, Fern, 3);
    }

    /// <summary>Paints the crown that glows in the boss totem. The crown is white, because the game tints it.</summary>
    private static void PaintCrown(Dots d) => d.Path(White, "M-6 -1 L-6 -11 L-3 -5 L0 -12 L3 -5 L6 -11 L6 -1 Z").Rect(-6, -3, 12, 1, Hex("#d0c4d4"));

    private static void PaintSwords(Dots d)
    {
        // This moves the crossing point to the middle of the picture. Each sword is drawn upright
        // around that point, from its tip at -14 to the end of its handle at 14, and then turned
        // by 45 degrees to the left or right.
        d.Canvas.Translate(0, -13);
        foreach (int s in (int[])[-1, 1])
            d.PaintAt(0, 0, degrees: s * 45, q => q.PaintLayer(o => o.Path(Hex("#e6ecf6"), "M-2 6 L-2 -11 L0 -14 L2 -11 L2 6 Z")
                    .PaintOnPainted(m => m.Rect(0, -14, 2, 20, Steel)), shadeWidth: 0, edgeDarkness: .9f)
                .PaintLayer(o => o.Rect(-4, 6, 8, 2, Brass).Rect(-1, 8, 2, 4, Red).Rect(-1.5f, 12, 3, 2, Brass), shadeWidth: 0));
    }
}
