using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Cat;

/// <summary>
/// Paints the cats of the comics. They have the same body parts as the cats that walk around in the game, but three times as many pixels in
/// each direction, and eyes and mouths for more feelings.
/// </summary>
// Coordinates are in pixels at scale 1. The origin is the middle of an eye, or the nose above a mouth.
public static class ComicCats
{
    private const float Scale = 3;

    private static readonly SKColor Nose = Hex("#e8737d"), Tongue = Hex("#ff8f8f"), Throat = Hex("#7a2f3c"), Tear = Hex("#8fdcff");

    public static readonly string[] LookNames =
        ["hero", "princess", "sword", "mage", "crowd0", "crowd1", "crowd2", "crowd3", "crowd4", "crowd5"];

    private static readonly string[] EyeMoods = ["open", "wide", "closed", "timid", "plead", "shut", "aside", "fear", "heart", "weep", "star", "glad", "panic"];

    private static readonly string[] MouthMoods = ["calm", "smile", "frown", "oh", "laugh", "wave", "panic"];

    public static IEnumerable<AtlasSprite> CreateSprites(string name)
    {
        var look = CatLooks.Get(name);
        var pieces = CatArt.PaintPieces(look, Scale);
        // In comics, the left and the right eye have different pictures ("Eye.open_L", "Eye.open_R"): lashes and tears are on the outer side.
        foreach (var eyes in EyeMoods)
            (pieces[$"Eye.{eyes}_L"], pieces[$"Eye.{eyes}_R"]) = (PaintEye(look, eyes, isLeft: true), PaintEye(look, eyes, isLeft: false));
        // The cats of the comic can also play the animations of CatRig, which use one picture for both eyes, for example "Eye.open".
        foreach (var eyes in (string[])["open", "wide", "closed"]) pieces["Eye." + eyes] = PaintEye(look, eyes, isLeft: false);
        // The lashes are part of the eyes here, so that they close with them.
        if (look.Extra == Extra.Lashes) pieces.Remove("Extra");
        // Cut off the round end of the arm: a raised arm is stretched, and the end would stick out beyond the paw.
        const int armLengthWithoutEnd = 11;
        var arm = pieces["Arm"];
        pieces["Arm"] = arm with { Art = arm.Art.Crop(0, 0, arm.Art.Width, (int)(armLengthWithoutEnd * Scale)) };
        foreach (var mouth in MouthMoods) pieces["Mouth." + mouth] = PaintNoseAndMouth(mouth);
        return pieces.Select(p => new AtlasSprite($"comic-{name}/{p.Key}", p.Value.TrimTransparentMargin()));
    }

    /// <summary>
    /// Paints the gear that the hero may wear in the comic at the end of the story. It needs as many pixels as the comic's hero, otherwise it
    /// would look coarser than he does.
    /// </summary>
    public static IEnumerable<AtlasSprite> CreateSwordPickaxeAndCapeSprites() =>
    [
        .. HeldArt.Swords.Concat(HeldArt.Pickaxes).Select(t => new AtlasSprite("comic-" + t.Name, HeldArt.PaintHeld(t, degrees: 0, Scale))),
        .. Capes.Names.SelectMany(c => (AtlasSprite[])
        [
            new($"comic-{c}-front", Capes.PaintCollar(c, Scale)),
            new($"comic-{c}-back", Capes.PaintClothBehindCat(c, Scale)),
        ]),
    ];

    /// <summary>Paints an eye. The outer corner of a left eye is on the right of the image; a right eye is its mirror image.</summary>
    private static Picture PaintEye(Look look, string mood, bool isLeft)
    {
        var d = Dots.CreateScaled(18, 24, Scale);
        d.Canvas.Translate(9, 12);
        if (!isLeft) d.Canvas.Scale(-1, 1);
        switch (mood)
        {
            case "closed" or "shut":
                d.Line(Night, .9f, -3.2f, .2f, -1.8f, 1.7f, .2f, 2.2f, 2, 1.6f, 3.3f, 0);
                break;
            case "glad" or "weep":
                d.Line(Night, .9f, -3.2f, 1.6f, -1.9f, -.4f, .1f, -1, 2, -.4f, 3.3f, 1.6f);
                if (mood == "weep")
                    d.Path(Tear, "M3.6 1.8 C5.6 4.4 5.2 7.4 3.4 7.4 C1.6 7.4 1.8 4.6 3.6 1.8 Z").Rect(2.7f, 5, .7f, 1.3f, White);
                break;
            case "heart":
                d.Path(Red.Darken(.3f), "M0 5.2 C-7 .4 -4.6 -5 -1.7 -4 C-.6 -3.7 0 -2.6 0 -2 C0 -2.6 .6 -3.7 1.7 -4 C4.6 -5 7 .4 0 5.2 Z")
                    .Path(Hex("#f0455a"), "M0 4.2 C-5.6 .2 -4 -4 -1.7 -3.2 C-.7 -3 0 -1.6 0 -1 C0 -1.6 .7 -3 1.7 -3.2 C4 -4 5.6 .2 0 4.2 Z");
                PaintGlint(d, -2.2f, -1.4f, 1.3f, 1.3f);
                break;
            case "fear":
                d.Oval(0, 0, 3.7f, 4.6f, Night).Oval(0, 0, 3.1f, 4, White).Oval(-.3f, .3f, .9f, 1.2f, Night);
                PaintBrow(d, 1);
                break;
            case "aside":
                d.Oval(0, 0, 3.3f, 4.3f, Night).Oval(0, .2f, 2.7f, 3.6f, White);
                // The canvas is mirrored for the right eye. Its eyeball needs the opposite x, so that both eyes look to the right.
                PaintEyeball(d, look, isLeft ? 1 : -1, .4f, 1.9f, 3.2f);
                break;
            case "panic":
                PaintEyeball(d, look, 0, 0, 2.2f, 5.2f);
                PaintBrow(d, 1.6f);
                break;
            case "plead":
                PaintEyeball(d, look, 0, 0, 3.6f, 4.7f, isWet: true);
                PaintBrow(d, 1.2f);
                break;
            case "timid":
                PaintEyeball(d, look, 0, 0, 2.9f, 4.2f);
                PaintBrow(d, 1);
                break;
            case "star":
                PaintEyeball(d, look, 0, 0, 3.5f, 4.8f, isWet: true);
                break;
            case "wide":
                PaintEyeball(d, look, 0, 0, 3.3f, 4.8f);
                break;
            default:
                PaintEyeball(d, look, 0, 0, 2.9f, 4.2f);
                break;
        }
        if (look.Extra == Extra.Lashes && mood is "open" or "wide" or "plead" or "star" or "timid")
            d.Line(Night, .7f, 2.4f, -2.8f, 4.6f, -4).Line(Night, .7f, 3, -1.2f, 5.2f, -1.6f);
        return new Picture(d, 9, 12, Scale);
    }

    /// <summary>Paints a dark eyeball with the iris in its lower half and a white reflection in its upper half.</summary>
    private static void PaintEyeball(Dots d, Look look, float x, float y, float rx, float ry, bool isWet = false)
    {
        d.Oval(x, y, rx, ry, Night).PaintOnPainted(o => o.Oval(x, y + ry * .66f, rx * .82f, ry * .5f, Mix(Night, look.Eye, .65f))
            .Oval(x, y + ry * .78f, rx * .62f, ry * .32f, look.Eye.Lighten(.15f)));
        PaintGlint(d, x - rx * .3f, y - ry * .42f, rx * .42f, ry * .32f);
        PaintGlint(d, x + rx * .42f, y + ry * .42f, rx * .2f, ry * .13f);
        if (isWet) PaintGlint(d, x - rx * .36f, y + ry * .5f, rx * .26f, ry * .16f);
    }

    /// <summary>Paints a reflection. It is on the same side of both eyes, because the light always comes from the left.</summary>
    private static void PaintGlint(Dots d, float x, float y, float rx, float ry)
    {
        var side = d.Canvas.TotalMatrix.ScaleX < 0 ? -1 : 1;
        d.Oval(side * x, y, rx, ry, White);
    }

    /// <summary>Paints a worried eyebrow, which rises towards the middle of the face.</summary>
    private static void PaintBrow(Dots d, float rise) => d.Line(Mix(Night, Ink, .5f), .8f, -2.6f, -7.4f - rise, 0, -7, 2.6f, -7 + rise * .7f);

    private static Picture PaintNoseAndMouth(string mood)
    {
        var d = Dots.CreateScaled(16, 16, Scale);
        d.Canvas.Translate(8, 2);
        switch (mood)
        {
            case "frown":
                d.Line(Ink, .7f, 0, 1.4f, 0, 2.6f).Line(Ink, .8f, -2, 4.6f, -1, 3.6f, 1, 3.6f, 2, 4.6f);
                break;
            case "oh":
                d.Oval(0, 5, 1.8f, 2.3f, Ink).Oval(0, 5, 1.3f, 1.8f, Throat).Oval(0, 6.2f, 1, .7f, Tongue);
                break;
            case "laugh":
                d.Path(Ink, "M-4.6 2.2 L4.6 2.2 C5 7 3 9.4 0 9.4 C-3 9.4 -5 7 -4.6 2.2 Z")
                    .Path(Throat, "M-3.8 3 L3.8 3 C4.1 6.6 2.5 8.6 0 8.6 C-2.5 8.6 -4.1 6.6 -3.8 3 Z").PaintOnPainted(o => o.Oval(0, 8.6f, 2.5f, 2.2f, Tongue));
                d.Path(White, "M-3.4 3 L-1.9 3 L-2.6 4.6 Z M3.4 3 L1.9 3 L2.6 4.6 Z");
                break;
            case "wave": // A wavy line
                d.Line(Ink, .8f, -4, 4.6f, -2.7f, 3.4f, -1.3f, 4.8f, 0, 3.4f, 1.3f, 4.8f, 2.7f, 3.4f, 4, 4.6f);
                break;
            case "panic":
                d.Oval(0, 6.4f, 4, 4.4f, Ink).Oval(0, 6.4f, 3.3f, 3.7f, Throat).PaintOnPainted(o => o.Oval(0, 9.4f, 2.5f, 2, Tongue));
                break;
            default:
                var up = mood == "smile" ? .5f : 0;
                d.Line(Ink, .8f, -3.2f, 2.9f - up, -2.4f, 4.1f, -1, 4.1f, 0, 2.6f, 1, 4.1f, 2.4f, 4.1f, 3.2f, 2.9f - up);
                break;
        }
        d.Path(Nose, "M-1.9 -.2 C-1 -1 1 -1 1.9 -.2 C1.4 1.2 .6 1.9 0 1.9 C-.6 1.9 -1.4 1.2 -1.9 -.2 Z").Rect(-.9f, -.4f, 1, .5f, Nose.Lighten(.5f));
        return new Picture(d, 8, 2, Scale);
    }
}
