using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Cat;

/// <summary>
/// The cats of the comics: the same pieces as in the cave with three dots for each, and faces that can show how a cat feels.
/// </summary>
public static class ComicCats
{
    private const float K = 3;

    private static readonly SKColor Nose = Hex("#e8737d"), Tongue = Hex("#ff8f8f"), Throat = Hex("#7a2f3c"), Tear = Hex("#8fdcff");

    public static readonly string[] Looks =
        ["hero", "princess", "sword", "mage", "crowd0", "crowd1", "crowd2", "crowd3", "crowd4", "crowd5"];

    private static readonly string[] Eyes = ["open", "wide", "closed", "timid", "plead", "shut", "aside", "fear", "heart", "weep", "star", "glad", "panic"];

    private static readonly string[] Mouths = ["calm", "smile", "frown", "oh", "laugh", "wave", "panic"];

    public static IEnumerable<AtlasSprite> All(string name)
    {
        var look = CatLooks.Get(name);
        var pieces = CatArt.Pictures(look, K);
        foreach (var eyes in Eyes)
        {
            pieces.Remove("Eye." + eyes);
            (pieces[$"Eye.{eyes}_L"], pieces[$"Eye.{eyes}_R"]) = (Eye(look, eyes, left: true), Eye(look, eyes, left: false));
        }
        foreach (var eyes in (string[])["open", "wide", "closed"]) pieces["Eye." + eyes] = Eye(look, eyes, left: false);
        // Lashes belong to the eyes here: they close with them.
        if (look.Extra == Extra.Lashes) pieces.Remove("Extra");
        // An arm that is thrown up stretches, and its round end would stick out beyond the paw.
        var arm = pieces["Arm"];
        pieces["Arm"] = arm with { Art = arm.Art.Crop(0, 0, arm.Art.Width, (int)(11 * K)) };
        foreach (var mouth in Mouths) pieces["Mouth." + mouth] = Mouth(mouth);
        return pieces.Select(p => new AtlasSprite($"comic-{name}/{p.Key}", p.Value.Trimmed()));
    }

    /// <summary>What the hero may have earned by the end: it must be as fine as he is.</summary>
    public static IEnumerable<AtlasSprite> Gear() =>
    [
        .. HeldArt.Swords.Concat(HeldArt.Picks).Select(t => new AtlasSprite("comic-" + t.Name, HeldArt.Held(t, 0, K))),
        .. Capes.Names.SelectMany(c => (AtlasSprite[])
        [
            new($"comic-{c}-front", Capes.Front(c, K)),
            new($"comic-{c}-back", Capes.Back(c, K)),
        ]),
    ];

    /// <summary>The outer side of a left eye is on the right of the picture.</summary>
    private static Picture Eye(Look l, string mood, bool left)
    {
        var d = Dots.CreateScaled(18, 24, K);
        d.Canvas.Translate(9, 12);
        if (!left) d.Canvas.Scale(-1, 1);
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
                Glint(d, -2.2f, -1.4f, 1.3f, 1.3f);
                break;
            case "fear":
                d.Oval(0, 0, 3.7f, 4.6f, Night).Oval(0, 0, 3.1f, 4, White).Oval(-.3f, .3f, .9f, 1.2f, Night);
                Brow(d, 1);
                break;
            case "aside":
                d.Oval(0, 0, 3.3f, 4.3f, Night).Oval(0, .2f, 2.7f, 3.6f, White);
                // Both look the same way.
                Ball(d, l, left ? 1 : -1, .4f, 1.9f, 3.2f);
                break;
            case "panic":
                Ball(d, l, 0, 0, 2.2f, 5.2f);
                Brow(d, 1.6f);
                break;
            case "plead":
                Ball(d, l, 0, 0, 3.6f, 4.7f, wet: true);
                Brow(d, 1.2f);
                break;
            case "timid":
                Ball(d, l, 0, 0, 2.9f, 4.2f);
                Brow(d, 1);
                break;
            case "star":
                Ball(d, l, 0, 0, 3.5f, 4.8f, wet: true);
                break;
            case "wide":
                Ball(d, l, 0, 0, 3.3f, 4.8f);
                break;
            default:
                Ball(d, l, 0, 0, 2.9f, 4.2f);
                break;
        }
        if (l.Extra == Extra.Lashes && mood is "open" or "wide" or "plead" or "star" or "timid")
            d.Line(Night, .7f, 2.4f, -2.8f, 4.6f, -4).Line(Night, .7f, 3, -1.2f, 5.2f, -1.6f);
        return new Picture(d, 9, 12, K);
    }

    /// <summary>A dark eye with its colour below and the lamp's light above.</summary>
    private static void Ball(Dots d, Look l, float x, float y, float rx, float ry, bool wet = false)
    {
        d.Oval(x, y, rx, ry, Night).PaintInside(o => o.Oval(x, y + ry * .66f, rx * .82f, ry * .5f, Mix(Night, l.Eye, .65f))
            .Oval(x, y + ry * .78f, rx * .62f, ry * .32f, l.Eye.Lighten(.15f)));
        Glint(d, x - rx * .3f, y - ry * .42f, rx * .42f, ry * .32f);
        Glint(d, x + rx * .42f, y + ry * .42f, rx * .2f, ry * .13f);
        if (wet) Glint(d, x - rx * .36f, y + ry * .5f, rx * .26f, ry * .16f);
    }

    /// <summary>Light comes from the left, whichever eye it is.</summary>
    private static void Glint(Dots d, float x, float y, float rx, float ry)
    {
        var side = d.Canvas.TotalMatrix.ScaleX < 0 ? -1 : 1;
        d.Oval(side * x, y, rx, ry, White);
    }

    /// <summary>Worried: it rises towards the middle of the face.</summary>
    private static void Brow(Dots d, float rise) => d.Line(Mix(Night, Ink, .5f), .8f, -2.6f, -7.4f - rise, 0, -7, 2.6f, -7 + rise * .7f);

    private static Picture Mouth(string mood)
    {
        var d = Dots.CreateScaled(16, 16, K);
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
                    .Path(Throat, "M-3.8 3 L3.8 3 C4.1 6.6 2.5 8.6 0 8.6 C-2.5 8.6 -4.1 6.6 -3.8 3 Z")
                    .PaintInside(o => o.Oval(0, 8.6f, 2.5f, 2.2f, Tongue));
                d.Path(White, "M-3.4 3 L-1.9 3 L-2.6 4.6 Z M3.4 3 L1.9 3 L2.6 4.6 Z");
                break;
            case "wave":
                d.Line(Ink, .8f, -4, 4.6f, -2.7f, 3.4f, -1.3f, 4.8f, 0, 3.4f, 1.3f, 4.8f, 2.7f, 3.4f, 4, 4.6f);
                break;
            case "panic":
                d.Oval(0, 6.4f, 4, 4.4f, Ink).Oval(0, 6.4f, 3.3f, 3.7f, Throat).PaintInside(o => o.Oval(0, 9.4f, 2.5f, 2, Tongue));
                break;
            default:
                var up = mood == "smile" ? .5f : 0;
                d.Line(Ink, .8f, -3.2f, 2.9f - up, -2.4f, 4.1f, -1, 4.1f, 0, 2.6f, 1, 4.1f, 2.4f, 4.1f, 3.2f, 2.9f - up);
                break;
        }
        d.Path(Nose, "M-1.9 -.2 C-1 -1 1 -1 1.9 -.2 C1.4 1.2 .6 1.9 0 1.9 C-.6 1.9 -1.4 1.2 -1.9 -.2 Z").Rect(-.9f, -.4f, 1, .5f, Nose.Lighten(.5f));
        return new Picture(d, 8, 2, K);
    }
}
