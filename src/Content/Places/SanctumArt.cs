/*
 * Draws the altars, shrines, fire bowls and spirits as layers of simple shapes, from back to
 * front, so the order of calls decides what covers what. Pieces in the list All carry a name, an
 * image size and a painter, and are painted when PaintPicture is called on them; the public
 * methods return finished pictures for fires, icons and fire cats. Painters of the same family
 * share helpers such as the altar's foot or the floating crystal. Many details run past the edge
 * of their shape and count on PaintOnPainted to keep them on pixels that are already painted.
 */
using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Creature;
using static Lampwarren.Content.Painting.Palette;
using static Lampwarren.Content.Painting.Strokes;

namespace Lampwarren.Content.Places;

/// <summary>Paints shrines, altars and spirits, and the fires that belong to them. <see cref="Piece"/> explains the coordinates.</summary>
public static class SanctumArt
{
    /// <summary>
    /// Violet, Pink, Mauve and Lava repeat values from GateArt, and Basalt repeats the one from
    /// HazardArt. Each class has its own copy, so a new shade must be entered in each to keep
    /// gates, hazards and altars alike.
    /// </summary>
    private static readonly SKColor Violet = Hex("#b07cf0"), Pink = Hex("#f0a0e8"), Mauve = Hex("#8f83ac"),
        Basalt = Hex("#6f5862"), Lava = Hex("#ff8a34"), Spirit = Hex("#9dffb8"), Frost = Hex("#a8e4fa"),
        Moss = Hex("#8d9a86"),
        // Almost white, because the game tints jewels.
        Jewel = Hex("#ecebf2");

    /// <summary>
    /// The size must leave room for the outline: the altar's foot is 84 units wide, so an image of
    /// 86 has one pixel to spare on each side. A bowl and its front need equal sizes, because the
    /// size sets the origin, and otherwise they wouldn't line up. PlaceAlbum builds sprite names
    /// from these names.
    /// </summary>
    public static readonly Piece[] All =
    [
        new("crystal-altar-blink", 86, 104, d =>
        {
            // The foot comes first. Its block ends at y -36 and the crystals start at -34, so they
            // overlap its upper edge and leave no gap.
            PaintAltarFoot(d);
            d.Shard(-13, -34, halfWidth: 3.4f, height: 16, degrees: -20, Pink).Shard(13, -34, 3.4f, 16, 20, Pink);
            // With half a height of 23, this crystal reaches from y -75 to -29, so its lower point
            // lies in front of the block.
            PaintFloatingCrystal(d, y: -52, halfWidth: 11, height: 46);
        }),
        new("crystal-altar-guard", 86, 104, PaintGuardAltar),
        new("crystal-altar-rain", 86, 104, PaintJewelRainAltar),
        new("crystal-altar-sweep", 122, 104, PaintBeamAltar),
        new("crystal-altar-ped", 86, 48, d =>
        {
            PaintAltarFoot(d);
            // The hollow is centred on the block's upper edge at y -36, so half of its height of 6
            // stands above the stone.
            d.Oval(0, -36, 12, 3, Night).Oval(0, -35.4f, 8, 1.6f, Violet.Darken(.4f));
        }),
        new("crystal-altar-broken", 86, 62, d =>
        {
            PaintAltarFoot(d);
            // Two stumps stand on the block, and two pieces lie at the sides of the foot. The
            // crack is painted last because it runs down from the block, over the upper step and
            // into the lower one.
            d.Shard(-7, -34, 6, 15, -14, Violet.Darken(.25f)).Shard(6, -34, 6, 10, 18, Violet.Darken(.15f))
                .PaintAt(-30, -3, degrees: 75, q => q.Shard(0, 0, 4, 12, 0, Violet)).Shard(27, -2, 4, 9, 40, Violet)
                .Line(Night, 1, -10, -34, -6, -24, -11, -18, -7, -8);
        }),
        new("crystal-altar-spike", 22, 40, d => d.Shard(-6, -1, 3, 14, -16, Violet.Lighten(.2f))
            .Shard(6, -1, 3, 12, 18, Violet.Lighten(.2f)).Shard(0, -1, 5, 34, 0, Violet)),
        new("BG_A_Jewel1", 30, 46, d => d.Shard(-6, -1, 4.4f, 24, -18, Jewel).Shard(7, -1, 4, 19, 20, Jewel).Shard(0, -1, 7, 42, 3, Jewel)),
        new("BG_A_Jewel3", 28, 30, d => d.Shard(-5, -1, 5, 26, -14, Jewel).Shard(6, -1, 4.4f, 17, 26, Jewel)),
        new("crystal-torch", 46, 60, d => PaintTorch(d, isOnlyBowlFront: false)), new("crystal-torch-front", 46, 60, d => PaintTorch(d, isOnlyBowlFront: true)),
        new("hell-brazier-bowl", 50, 47, d => PaintBrazier(d, isOnlyFront: false)),
        new("hell-brazier-bowl-front", 50, 47, d => PaintBrazier(d, isOnlyFront: true)),
        new("hell-spirit-altar-asleep", 76, 30, d => PaintSpiritAltar(d, isAwake: false)),
        new("hell-spirit-altar-awake", 76, 30, d => PaintSpiritAltar(d, isAwake: true)),
        new("shrine-moss-dormant", 90, 106, d => PaintForestShrine(d, isAwake: false)),
        new("shrine-moss-awake", 90, 106, d => PaintForestShrine(d, isAwake: true)),
        new("shrine-moss-vines-dense", 90, 106, d => PaintVines(d, isDense: true)),
        new("shrine-moss-vines-sparse", 90, 106, d => PaintVines(d, isDense: false)),
        new("shrine-frost-pedestal", 76, 46, PaintFrostPedestal),
        new("shrine-frost-crystal-awake", 36, 52, d => d.Shard(-9, -6, 4, 20, -18, Frost).Shard(9, -6, 4, 18, 18, Frost)
            .Shard(0, -2, 8, 47, 0, Frost.Lighten(.2f)).Flower(0, -24, White, radius: 3)),
        new("bless-spirit-forest", 56, 50, PaintForestSpirit),
        new("bless-spirit-frost", 40, 50, PaintFrostSpirit),
        new("bless-spirit-forest-large", 112, 100, static d => d.PaintAt(0, 0, 0, PaintForestSpirit, scaleX: 2, scaleY: 2)),
        new("bless-spirit-frost-large", 88, 100, static d => d.PaintAt(0, 0, 0, PaintFrostSpirit, scaleX: 2, scaleY: 2)),
        new("shrine-leaf", 14, 14, d => d.PaintAt(0, -6, -40,
            q => q.PaintLayer(o => o.Path(Leaf, "M-6 0 Q0 -6 6 0 Q0 6 -6 0 Z").PaintOnPainted(m => m.Rect(-5, 0, 9, 1, Leaf.Lighten(.5f))), shadeWidth: 0))),
    ];

    // ---- Crystal altars ----

    private static void PaintAltarFoot(Dots d)
    {
        // Lower step
        d.PaintLayer(o =>
        {
            // The three parts of the foot meet without gaps: this step fills y -10 to 0, the upper
            // step -22 to -10 and the block -36 to -22. The altar painters place their crystals by
            // the block's upper edge, so a change of height here means moving those as well.
            o.Path(Mauve, "M-42 -10 L42 -10 L42 0 L-42 0 Z");
            o.PaintOnPainted(m =>
            {
                // Starts one unit above the stone, where nothing is painted yet, so only two of
                // its three rows are seen.
                m.Rect(-42, -11, 84, 3, Mauve.Lighten(.35f));
                // Gives joints at x -32, -16, 0, 16 and 32, which divide the step evenly around
                // its middle.
                for (int x = -32; x < 42; x += 16) m.Rect(x, -8, 1, 9, Mauve.Darken(.3f));
            });
        });
        // Upper step with diamonds
        d.PaintLayer(o =>
        {
            o.Path(Mauve, "M-32 -22 L32 -22 L35 -10 L-35 -10 Z");
            o.PaintOnPainted(m =>
            {
                // The strip is wider than the slanting stone, so it needs no slanted ends of its
                // own.
                m.Rect(-36, -23, 72, 3, Mauve.Lighten(.35f));
                // Gives five diamonds, which start at x -26, -13, 0, 13 and 26. The last one ends
                // at 32, where the step is still nearly 34 wide on its right side; a sixth would
                // fall off the stone.
                for (int x = -26; x < 30; x += 13)
                    m.Path(Violet.Lighten(.3f), $"M{x} -15 L{x + 3} -18 L{x + 6} -15 L{x + 3} -12 Z");
            });
        });
        // Block in the middle
        d.PaintLayer(o =>
        {
            // The block is painted after the steps and widens downwards to meet the upper step.
            o.Path(Mauve.Darken(.1f), "M-17 -36 L17 -36 L22 -22 L-22 -22 Z");
            o.PaintOnPainted(m => m.Rect(-22, -37, 44, 3, Mauve.Lighten(.35f)).Rect(-13, -29, 26, 1, Pink));
        });
    }

    /// <summary>Paints a crystal with two points that floats around the height <paramref name="y"/>.</summary>
    private static void PaintFloatingCrystal(Dots d, float y, float halfWidth, float height) => d.PaintLayer(o =>
    {
        // The widest place, m0, lies 12 % of the height above y, which makes the lower point
        // longer than the upper one. For y -52 and height 46, h is 23 and m0 is -57.52: the
        // crystal narrows over 28.52 units downwards and 17.48 upwards.
        float h = height / 2, m0 = y - height * .12f;
        // The points run from the lower tip up the left side to the upper tip and down the right
        // side. The shoulders lie at .6 of the half width on the left and .7 on the right, so the
        // shape isn't symmetrical.
        o.Path(Violet, $"M0 {y + h} L{-halfWidth} {m0} L{-halfWidth * .6f} {m0 - h * .4f} L0 {y - h} L{halfWidth * .7f} {m0 - h * .4f} L{halfWidth} {m0} Z");
        // The dark and light facets reach twice the half width, far outside the crystal, so only
        // their inner edges show. The bright facet comes last, because it lies across the inner
        // edges of both.
        o.PaintOnPainted(m => m.Path(Violet.Darken(.25f),
                $"M{halfWidth * .3f} {y + h} L{halfWidth * .35f} {m0} L{halfWidth * .15f} {y - h} L{halfWidth * 2} {y - h} L{halfWidth * 2} {y + h} Z")
            .Path(Violet.Lighten(.45f),
                $"M0 {y + h} L{-halfWidth * .35f} {m0} L{-halfWidth * .3f} {m0 - h * .35f} L0 {y - h} L{-halfWidth * 2} {y - h} L{-halfWidth * 2} {y + h} Z")
            .Path(Pink.Lighten(.6f),
                $"M{-halfWidth * .3f} {m0 - h * .35f} L{halfWidth * .1f} {m0 - h * .35f} L{halfWidth * .35f} {m0} L{-halfWidth * .35f} {m0} Z"));
    }, shadeWidth: 0);

    /// <summary>Paints the altar that calls guards.</summary>
    private static void PaintGuardAltar(Dots d)
    {
        PaintAltarFoot(d);
        // This crystal ends at y -40, 4 units above the block. The clasp painted at the end
        // reaches from -47 to -34 and so bridges the gap.
        PaintFloatingCrystal(d, y: -58, halfWidth: 9, height: 36);
        // Curved stones on both sides
        d.PaintMirrorPair(t => t.PaintLayer(o =>
        {
            // Only the right stone is described; PaintMirrorPair adds the left one, including the
            // pink line. Its foot starts at y -37, just above the block.
            o.Path(Mauve, "M10 -37 L20 -37 Q33 -58 18 -86 L8 -92 Q20 -72 17 -58 Q15 -46 8 -42 Z");
            o.PaintOnPainted(m => m.Line(Pink, 1.4f, 21, -44, 25, -58, 19, -78));
        }));
        // Golden clasp with a jewel
        d.PaintLayer(o => o.Path(Brass, "M-6 -44 L0 -47 L6 -44 L4 -37 L0 -34 L-4 -37 Z")
            .PaintOnPainted(m => m.Path(Pink, "M0 -44 L3 -41 L0 -37 L-3 -41 Z")), shadeWidth: 1);
    }

    private static void PaintJewelRainAltar(Dots d)
    {
        // After the foot, the crystals go from the dark outer pair to the pink one in the middle,
        // as later ones cover earlier ones.
        PaintAltarFoot(d);
        // Crystals on the altar
        d.Shard(-12, -34, halfWidth: 5, height: 26, degrees: -28, Violet.Darken(.08f)).Shard(12, -34, 5, 28, 26, Violet.Darken(.08f))
            .Shard(-6, -35, 6, 44, -10, Violet).Shard(7, -35, 6, 40, 10, Violet).Shard(0, -34, 6, 30, 0, Pink);
        // Crystals that fall from the sky
        foreach (var (x, y) in ((float, float)[])[(-23, -77), (-3, -92), (17, -87), (29, -72), (-31, -58)])
            d.PaintAt(x, y, degrees: 0, q => q.PaintLayer(o => o.Path(Pink, "M0 -6 L3 0 L0 5 L-3 0 Z")
                .PaintOnPainted(m => m.Path(White, "M0 -6 L0 0 L-3 0 Z")), shadeWidth: 0));
    }

    /// <summary>Paints the altar around which beams of light turn.</summary>
    private static void PaintBeamAltar(Dots d)
    {
        PaintAltarFoot(d);
        // The crystal ends at y -46 and doesn't touch the block. The golden post painted over it
        // leads down to -38.
        PaintFloatingCrystal(d, y: -66, halfWidth: 8, height: 40);
        // Golden arms
        d.PaintLayer(o => o.Line(Brass, 4, -40, -68, -20, -60, 0, -58, 20, -60, 40, -68).Line(Brass, 4, 0, -58, 0, -38), shadeWidth: 1);
        // Glowing balls at the ends of the altar's two golden arms, and between the arms
        foreach (var (x, y) in ((float, float)[])[(-48, -71), (48, -71), (0, -57)])
            d.PaintLayer(o =>
            {
                // The arms end at x -40 and 40, inside the outer balls, which are painted later
                // and hide those ends. These balls reach 57 units from the middle, which is why
                // this altar's image is 122 wide instead of 86.
                o.Oval(x, y, 9, 8.4f, Mauve);
                o.PaintOnPainted(m => m.Oval(x, y, 6, 5.6f, Pink).Oval(x, y, 3, 2.8f, White));
            }, shadeWidth: 1);
    }

    // ---- Bowls for fires ----

    /// <summary>Paints a torch, or only its bowl's front, which the game draws over the fire. The fire is at 86 % of the height from below.</summary>
    private static void PaintTorch(Dots d, bool isOnlyBowlFront)
    {
        // Everything in this branch lies behind the fire. The front of the bowl is painted in both
        // cases, so the whole torch is complete without the second image, and the front alone
        // covers the very same pixels when laid over it.
        if (!isOnlyBowlFront)
        {
            // Foot and post
            d.PaintLayer(o => { o.Path(Mauve, "M-14 0 L-10 -6 L10 -6 L14 0 Z"); }, shadeWidth: 1);
            d.PaintLayer(o =>
            {
                // The post reaches up to y -42, beyond the bowl's lower edge at -39, so the bowl
                // hides its upper end.
                o.Path(Mauve, "M-7 -6 L-5 -42 L5 -42 L7 -6 Z");
                o.PaintOnPainted(m => m.Rect(-1, -38, 2, 28, Violet.Lighten(.3f)).Rect(-8, -24, 16, 2, Mauve.Darken(.3f)));
            });
            // Crystals at the foot, and the opening of the bowl
            d.Shard(-9, -5, halfWidth: 3, height: 13, degrees: -14, Violet).Shard(9, -5, 2.6f, 10, 14, Pink);
            // The dark oval ends at y -48. The front's upper edge dips to -48.8 in the middle and
            // covers the last bit of it.
            d.PaintLayer(o => o.Oval(0, -52, 16, 5, Mauve.Darken(.2f)), shadeWidth: 0).Oval(0, -51.6f, 13, 3.6f, Night);
        }
        // Front of the bowl
        d.PaintLayer(o =>
        {
            // The upper edge is a hollow curve: flames that start below it look as if they rose
            // from inside the bowl.
            o.Path(Mauve.Lighten(.08f), "M-16 -52 Q-14 -39 -5 -39 L5 -39 Q14 -39 16 -52 Q10 -48.8 0 -48.8 Q-10 -48.8 -16 -52 Z");
            o.PaintOnPainted(m => m.Path(Pink, "M0 -46 L3 -43 L0 -40 L-3 -43 Z"));
        }, shadeWidth: 1);
    }

    /// <summary>Paints a fire bowl, or only its front. The game draws the fire at half the height, and the front again over it.</summary>
    private static void PaintBrazier(Dots d, bool isOnlyFront)
    {
        // As with the torch, feet, opening and coals are left out of the front image, since they
        // would hide the fire if they were drawn over it.
        if (!isOnlyFront)
        {
            // Three feet
            d.PaintMirrorPair(t => t.PaintLayer(o => o.Path(Brass.Darken(.25f), "M8 -14 L14 -12 L18 0 L12 0 Z"), shadeWidth: 1))
                .PaintLayer(o => o.Path(Brass.Darken(.15f), "M-4 -13 L4 -13 L3 0 L-3 0 Z"), shadeWidth: 1);
            // Opening of the bowl, with coals
            d.PaintLayer(o => o.Oval(0, -30, 23, 7.4f, Brass.Darken(.2f)), shadeWidth: 1).Oval(0, -29.6f, 19, 5.4f, Night);
            // The coals lie at x -13, -7.8, -2.6, 2.6, 7.8 and 13. The remainder is 0 or 1, so
            // each second coal is one unit lower and has the other colour.
            for (int i = 0; i < 6; i++)
                d.PaintLayer(o => o.Oval(-13 + i * 5.2f, -28.4f + i % 2, 3.2f, 2, i % 2 == 0 ? Hex("#5a4450") : Hex("#7a5058")), shadeWidth: 0);
        }
        // Front of the bowl
        d.PaintLayer(o =>
        {
            // The handleless bowl front hides the upper ends of the feet, which start at y -14 and
            // -13, above its lower edge at -10.
            o.Path(Brass, "M-23 -30 Q-20 -11 -7 -10 L7 -10 Q20 -11 23 -30 Q13 -21.6 0 -21.6 Q-13 -21.6 -23 -30 Z");
            o.PaintOnPainted(m => m.Line(Brass.Lighten(.6f), 1, -21, -27, -12, -22, 0, -20.4f, 8, -21)
                .Path(Hex("#a8453a"), "M0 -19 L4 -15.5 L0 -12 L-4 -15.5 Z").Rect(-14, -19, 3, 2, Brass.Darken()).Rect(11, -19, 3, 2, Brass.Darken()));
        });
    }

    /// <summary>Paints one of 16 frames of the fire in a bowl.</summary>
    public static Picture PaintBowlFire(int frame, Fire fire) =>
        new Piece("bowl-fire", 28, 46, d => d.Flames(0, -1.5f, width: 20, height: 38, loopPosition: frame / 16f, fire, 1.2f))
        {
            OutlineColour = fire.Rim.Darken(.35f)
        }.PaintPicture();

    /// <summary>Paints a burning torch or fire bowl for the button that lights it.</summary>
    public static Picture PaintFireButtonIcon(bool isTorch) => new Piece("bowl-icon", 32, 32, d =>
    {
        // Piece has already moved the origin to the lower middle, so the bowl shrinks towards its
        // foot. At .6, the brazier's width of 46 takes up 27.6 of the 32 pixels. Piece resets the
        // matrix before it adds the outline, so the outline isn't scaled.
        d.Canvas.Scale(isTorch ? .5f : .6f);
        if (isTorch)
        {
            // The same three steps serve both bowls: the whole bowl, the flames, then the front
            // again. The torch's flames start at y -47, below the front's edge at -48.8, so
            // without the last step their foot would show on the outside.
            PaintTorch(d, isOnlyBowlFront: false);
            d.Flames(0, -47, width: 20, height: 22, loopPosition: .1f, Fire.Violet);
            PaintTorch(d, isOnlyBowlFront: true);
        }
        else { PaintBrazier(d, isOnlyFront: false); d.Flames(0, -20, 26, 30, .1f, Fire.Gold); PaintBrazier(d, isOnlyFront: true); }
    }).PaintPicture();

    // ---- Fire spirits ----

    private static void PaintSpiritAltar(Dots d, bool isAwake)
    {
        // The state changes only colours, here and in the hollow. Both altars therefore have the
        // same shape, and either image can take the other's place without a jump.
        var seam = isAwake ? Lava : Basalt.Darken(.4f);
        // Foot, and a block with two cracks and a diamond. The cracks and the diamond glow when the spirit is awake.
        d.PaintLayer(o => { o.Path(Basalt.Darken(.1f), "M-36 0 L-32 -9 L32 -9 L36 0 Z"); }, shadeWidth: 1);
        d.PaintLayer(o =>
        {
            o.Path(Basalt, "M-30 -9 L-34 -17 L-28 -23 L28 -23 L34 -17 L30 -9 Z");
            // The light face is painted before the cracks and the diamond, because it overlaps
            // them and would cover their upper parts.
            o.PaintOnPainted(m => m.Path(Basalt.Lighten(.25f), "M-34 -17 L-28 -24 L28 -24 L34 -17 Z")
                .Line(seam, 1.4f, -24, -15, -18, -11, -12, -14).Line(seam, 1.4f, 24, -15, 18, -11, 12, -14).Path(seam, "M0 -16 L4 -13 L0 -10 L-4 -13 Z"));
        });
        // Hollow, which is full of lava when the spirit is awake
        d.Oval(0, -20, 20, 2.6f, isAwake ? Lava : Night.Lighten(.08f)).PaintOnPainted(m => m.Oval(0, -20, 13, 1.4f, isAwake ? LampYellow : Hex("#6a3a40")));
    }

    /// <summary>Paints a small cat of flames: asleep and curled up, or awake and sitting with a burning tail.</summary>
    public static Picture PaintFireCat(Fire fire, bool isAwake) => new Piece("fire-cat", 48, isAwake ? 54 : 30, d =>
    {
        // The two poses share only their colours. Ears at y -22 fit into the low image of 30,
        // while the sitting cat has ears at -46 and a flame above them, and needs 54.
        if (!isAwake)
        {
            // Body and tail
            d.PaintLayer(o =>
            {
                o.Oval(2, -9, 18, 9, fire.Body);
                o.PaintOnPainted(m => m.Oval(4, -5, 14, 5, fire.Warm));
            }, shadeWidth: 2, edgeDarkness: .5f)
                .PaintLayer(o => o.Line(fire.Body, 5, 18, -8, 12, -3, 2, -3, -3, -4).Oval(-4, -4, 3.4f, 3, fire.Warm), shadeWidth: 1, edgeDarkness: .5f);
            // Head
            d.PaintLayer(o =>
            {
                // The head lies over the left end of the body, so it has to follow body and tail.
                o.Path(fire.Body, "M-20 -10 L-19 -22 L-13 -17 L-5 -17 L1 -22 L2 -10 Q0 -3 -9 -3 Q-18 -3 -20 -10 Z");
                o.PaintOnPainted(m => m.Oval(-9, -5, 7, 4, fire.Heart));
            }, shadeWidth: 2, edgeDarkness: .5f);
            // Closed eyes and a small flame
            d.Line(Ink, 1, -16, -10, -14, -9, -12, -10).Line(Ink, 1, -6, -10, -4, -9, -2, -10).Rect(-10, -7, 2, 1, Ink)
                .Flames(6, -16, width: 6, height: 8, loopPosition: .3f, fire);
            // Leaves only the painter; Piece still adds the outline to the sleeping cat.
            return;
        }
        // Burning tail
        d.Flames(15, -8, 12, 32, .15f, fire);
        // Body and paws
        d.PaintLayer(o =>
        {
            // The body follows the tail, whose flames start beside it, and covers their inner
            // edge.
            o.Path(fire.Body, "M-9 -22 L9 -22 Q15 -8 11 0 L-11 0 Q-15 -8 -9 -22 Z");
            o.PaintOnPainted(m => m.Oval(0, -7, 6, 8, fire.Heart));
        }, shadeWidth: 2, edgeDarkness: .5f);
        d.PaintLayer(o => o.Oval(-5, -2, 4, 2.4f, fire.Warm), shadeWidth: 0, edgeDarkness: .4f)
            .PaintLayer(o => o.Oval(5, -2, 4, 2.4f, fire.Warm), shadeWidth: 0, edgeDarkness: .4f);
        // Head
        d.Flames(0, -40, 11, 12, .6f, fire);
        d.PaintLayer(o =>
        {
            // The flame on the head starts at y -40, one unit below the head's upper edge at -41.
            // Since the head is painted later, it hides the foot of the flame.
            o.Path(fire.Body, "M-16 -30 L-15 -46 L-7 -41 L7 -41 L15 -46 L16 -30 Q15 -19 0 -19 Q-15 -19 -16 -30 Z");
            // Both inner ears are closed triangles in a single path. The stripe on the forehead
            // starts above the head's edge, so its upper end is cut off.
            o.PaintOnPainted(m => m.Oval(0, -22, 9, 5, fire.Heart).Path(fire.Warm, "M-13 -36 L-13 -42 L-8 -39 Z M13 -36 L13 -42 L8 -39 Z")
                .Path(fire.Rim, "M-2 -42 L0 -34 L2 -42 Z"));
        }, shadeWidth: 2, edgeDarkness: .5f);
        d.Eyes(0, -30, halfDistance: 7, width: 4, height: 5).Rect(-1, -26, 2, 1, fire.Rim).Mouth(0, -23.5f, isOpen: false, size: 3)
            .Oval(-11, -25, 2, 1.2f, fire.Rim).Oval(11, -25, 2, 1.2f, fire.Rim);
    }) { OutlineColour = fire.Rim.Darken(.45f) }.PaintPicture();

    // ---- Forest and frost ----

    private static void PaintForestShrine(Dots d, bool isAwake)
    {
        // Colours the carved lines and the dots at the sides. The sleeping shade is darker than
        // the stone, so the carving can still be seen.
        var light = isAwake ? Spirit : Moss.Darken(.35f);
        // Base
        d.PaintLayer(o =>
        {
            o.Path(Moss.Darken(.12f), "M-42 0 L-38 -11 L38 -11 L42 0 Z");
            o.PaintOnPainted(m => m.Rect(-42, -11, 84, 2, Moss.Lighten(.3f)).Rect(-18, -8, 1, 9, Moss.Darken()).Rect(12, -8, 1, 9, Moss.Darken()));
        });
        // Tall stone with two points
        d.PaintLayer(o =>
        {
            o.Path(Moss, "M-27 -11 L-30 -66 Q-30 -84 -24 -99 L-12 -88 Q0 -92 12 -88 L24 -99 Q30 -84 30 -66 L27 -11 Z");
            // The dark side reaches x 40, although the stone ends at 30; only its curved left edge
            // is meant to be seen.
            o.PaintOnPainted(m => m.Path(Moss.Lighten(.22f), "M-25 -14 L-28 -66 Q-28 -82 -23 -96 L-18 -91 Q-22 -78 -22 -66 L-19 -14 Z")
                .Path(Moss.Darken(.2f), "M19 -100 L40 -100 L40 -10 L20 -10 Q24 -60 19 -100 Z"));
        });
        // Carved leaf with a sleeping or a waking face
        d.PaintLayer(o => o.Path(Moss.Darken(isAwake ? .1f : .15f), "M0 -82 Q21 -66 16 -42 Q10 -27 0 -21 Q-10 -27 -16 -42 Q-21 -66 0 -82 Z"),
            shadeWidth: 1);
        // The veins leave y -64 to -36 free for the face, whose eyes are at -52. Move them
        // together.
        d.Line(light, 2, 0, -79, 0, -64).Line(light, 2, 0, -70, -8, -66).Line(light, 2, 0, -70, 8, -66).Line(light, 2, 0, -36, 0, -24);
        if (isAwake) d.Eyes(0, -52, halfDistance: 7, width: 5, height: 7, colour: Hex("#2f6a4a")).Line(light, 1.6f, -3, -42, 0, -40, 3, -42);
        else d.Line(light, 2, -11, -52, -7, -49, -3, -52).Line(light, 2, 3, -52, 7, -49, 11, -52);
        // The factor s mirrors two dots on each side of the leaf.
        foreach (int s in (int[])[-1, 1]) d.Oval(s * 23, -30, 2, 3, light).Oval(s * 24, -42, 1.6f, 2, light);
        // Grass and leaves
        d.Tuft(-36, -2, maxHeight: 10, Leaf, blades: 5).Tuft(35, -2, 8, Fern, 4)
            .PaintLayer(o => o.Path(Leaf, "M-31 -92 Q-26 -103 -21 -97 L-14 -90 Q-18 -86 -22 -90 Q-26 -84 -31 -92 Z"), shadeWidth: 1);
    }

    /// <summary>
    /// Paints vines in the image size of the shrine, 90 × 106, so both have the same origin and
    /// line up when one is laid over the other. The sparse version takes vines 0 and 2 and the
    /// dense one all four, so the sparse vines keep their places in the dense image.
    /// </summary>
    private static void PaintVines(Dots d, bool isDense)
    {
        // The points of each vine: x and y alternate.
        float[][] vines =
        [
            [-38, 0, -30, -24, -10, -40, 8, -62, 20, -90], [36, 0, 28, -30, 6, -44, -14, -66, -24, -92],
            [-20, 0, -14, -20, 12, -30, 28, -54, 27, -76], [24, 0, 10, -14, -16, -26, -29, -50, -25, -72],
        ];
        // If the vines aren't dense, paint only every second one.
        for (int i = 0; i < vines.Length; i += isDense ? 1 : 2)
        {
            // Each vine has five points, which means ten numbers, and their count must stay even.
            var points = vines[i];
            d.PaintLayer(o => o.Line(Fern, 4, points), shadeWidth: 1);
            // Runs once for each stretch between two points: k is 0, 2, 4 and 6. With k = 8, the
            // next point would lie beyond the end of the array.
            for (int k = 0; k + 3 < points.Length; k += 2)
            {
                // Between two points of the vine, a leaf grows at a quarter of the way, and a light leaf with a thorn at three quarters.
                float stepX = points[k + 2] - points[k], stepY = points[k + 3] - points[k + 1];
                // On the first stretch of the first vine, from (-38, 0) to (-30, -24), this leaf
                // sits at (-36, -6) and the thorn at (-32, -18). The angle grows by 100 degrees
                // from stretch to stretch, which varies the leaves without random numbers.
                PaintLeaf(points[k] + stepX * .25f, points[k + 1] + stepY * .25f, degrees: k * 50, Leaf);
                float thornX = points[k] + stepX * .75f, thornY = points[k + 1] + stepY * .75f;
                PaintLeaf(thornX, thornY, degrees: k * 50 + 120, Leaf.Lighten(.2f));
                // The thorn points straight up whichever way the vine runs, and is painted after
                // its leaf so that it stays visible.
                d.Path(Cream, $"M{thornX - 2} {thornY} L{thornX} {thornY - 5} L{thornX + 2} {thornY} Z");
            }
            // Sits on the third of the five points, for instance (-10, -40). A vine with fewer
            // than three points would fail here.
            d.Flower(points[4], points[5], Hex("#c890f0"), radius: 2.6f);
        }

        // The leaf's path starts at its own origin, so it turns around its stalk and stays
        // attached to the vine at each angle.
        void PaintLeaf(float x, float y, float degrees, SKColor colour) =>
            d.PaintAt(x, y, degrees, q => q.PaintLayer(o => o.Path(colour, "M0 0 Q5 -6 10 0 Q5 5 0 0 Z"), shadeWidth: 0));
    }

    private static void PaintFrostPedestal(Dots d)
    {
        var stone = Hex("#8fa4c4");
        // Plinth
        d.Board(-37, -8, 74, 8, stone.Darken(.12f)).PaintLayer(o =>
        {
            // The block stands on the plinth at y -8. The slab added afterwards reaches from -36
            // to -29 and overlaps the block by one unit.
            o.Path(stone, "M-24 -30 L24 -30 L29 -8 L-29 -8 Z");
            o.PaintOnPainted(m =>
            {
                // Gives four diamonds, which start at x -16, -5, 6 and 17.
                for (int x = -16; x < 22; x += 11) m.Path(Frost, $"M{x} -19 L{x + 3} -23 L{x + 6} -19 L{x + 3} -14 Z");
            });
        }).Board(-30, -36, 60, 7, stone.Lighten(.15f));
        // Snow
        d.PaintLayer(o => o.Path(White, "M-31 -36 Q-26 -42 -16 -40 Q-4 -43 6 -40 Q20 -43 31 -36 Q28 -31 24 -35 Q20 -30 15 -35 Q6 -32 0 -35 "
            + "Q-8 -30 -13 -35 Q-20 -31 -25 -35 Q-29 -32 -31 -36 Z"), shadeWidth: 1);
        // Hollow in the snow, in which the crystal stands
        d.Oval(0, -38, 9, 1.6f, Hex("#4a6f9c"));
        // Icicles. The remainder (%) makes their lengths differ.
        foreach (int x in (int[])[-22, -10, 12, 24])
            d.Path(Frost.Lighten(.4f), $"M{x - 2} -30 L{x} {-22 + x % 4} L{x + 2} -30 Z");
    }

    private static void PaintForestSpirit(Dots d)
    {
        // Leaves as arms
        d.PaintMirrorPair(t => t.PaintAt(10, -20, degrees: 20, q => q.PaintLayer(o => o.Path(Leaf.Lighten(.15f), "M0 0 Q4 -13 13 -12 Q12 -1 0 2 Z"),
            shadeWidth: 1)));
        // Body
        d.PaintLayer(o =>
        {
            // The body tapers to a tip at the origin, so the large version, which doubles all
            // sizes, still stands on the same spot. The arms start at x 10, inside the body's edge
            // at 14, and are painted earlier, so their joints are hidden.
            o.Path(Spirit, "M0 -40 Q15 -36 14 -20 Q13 -8 5 -7 Q3 -1 -2 0 Q0 -4 -4 -7 Q-13 -8 -14 -20 Q-15 -36 0 -40 Z");
            o.PaintOnPainted(m => m.Oval(0, -15, 9, 7, Spirit.Lighten(.6f)));
        }, shadeWidth: 2, edgeDarkness: .4f);
        // Leaves on the head
        d.PaintLayer(o => o.Path(Leaf, "M0 -38 Q-9 -40 -11 -47 Q-3 -48 0 -38 Z").Path(Leaf.Lighten(.2f), "M0 -38 Q1 -48 10 -47 Q9 -39 0 -38 Z"), shadeWidth: 1);
        // The face comes last, over the light belly, which reaches up to y -22.
        d.Eyes(0, -21, halfDistance: 5.5f, width: 4, height: 6).Cheeks(0, -16, halfDistance: 9).Mouth(0, -15, isOpen: false, size: 3);
    }

    /// <summary>
    /// The crystals are painted before the body because they start inside its outline: the middle
    /// one at y -35, below the top of the head at -38. The body then hides their lower ends.
    /// </summary>
    private static void PaintFrostSpirit(Dots d)
    {
        // Crystals on the head
        d.Shard(-10, -32, halfWidth: 3, height: 13, degrees: -24, Frost).Shard(10, -32, 3, 13, 24, Frost).Shard(0, -35, 3.4f, 13, 0, Frost.Lighten(.3f));
        // Body
        d.PaintLayer(o =>
        {
            o.Path(Hex("#dcf4ff"), "M0 -38 Q15 -36 15 -22 Q14 -10 7 -9 Q2 -7 0 0 Q-2 -7 -7 -9 Q-14 -10 -15 -22 Q-15 -36 0 -38 Z");
            o.PaintOnPainted(m => m.Oval(0, -16, 9, 7, White));
        }, shadeWidth: 2, edgeDarkness: .4f);
        // The face has the measurements of the forest spirit's but sits two units higher; only the
        // eyes get a colour of their own.
        d.Eyes(0, -23, halfDistance: 5.5f, width: 4, height: 6, colour: Hex("#2f4a80")).Cheeks(0, -18, halfDistance: 9).Mouth(0, -17, isOpen: false, size: 3);
    }
}
