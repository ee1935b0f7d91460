using Lampwarren.Content.Painting;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Cat;

/// <summary>
/// Paints the body parts of a cat. Each sprite is named after the rig part that shows it, with the expression or view behind a dot:
/// "Head.side", "Eye.closed". Views are front, side (turned three quarters to the right) and back.
/// </summary>
// Coordinates are in pixels of the art, from the upper left of each part. "scale" enlarges the image: 1 for cats that walk around in the game,
// more for portraits and comics. Above 1.5 the parts get extra details.
public static class CatArt
{
    private static readonly SKColor Pink = Hex("#f08a8a"), Blush = Hex("#ffb3a0"),
        Tongue = Hex("#ff8f8f"), Throat = Hex("#7a2f3c"), CalicoBrown = Hex("#6b5058");

    /// <summary>Where the neck is in the images of the head. It is their pivot.</summary>
    private const float NeckX = 23, NeckY = 32;

    public static Dictionary<string, Picture> PaintPieces(Look look, float scale = 1)
    {
        var pieces = new Dictionary<string, Picture>
        {
            ["Shadow"] = new(Dots.CreateScaled(40, 10, scale).Oval(20, 5, 17, 4, Hex("#2a1830").WithAlpha(80)), 20, 5, scale),
            ["Ear_R"] = PaintEar(look, scale, isRight: true), ["Ear_L"] = PaintEar(look, scale, isRight: false),
            ["Mouth.calm"] = PaintNoseAndMouth(scale, "calm"), ["Mouth.open"] = PaintNoseAndMouth(scale, "open"), ["Mouth.oh"] = PaintNoseAndMouth(scale, "oh"),
            ["Mouth.hurt"] = PaintNoseAndMouth(scale, "hurt"), ["Mouth.panic"] = PaintNoseAndMouth(scale, "panic"),
            ["Hand"] = PaintHand(look, scale), ["Foot"] = PaintFoot(look, scale),
            ["Arm"] = PaintLimb(GetSleeveColour(look), 4.4f, 11, scale), ["Leg"] = PaintLimb(look.Fur, 5.6f, 9, scale),
            ["Tail"] = PaintTail(look, scale), ["Tail_Tip"] = PaintTailTip(look, scale),
            ["Sweat"] =
                new(Dots.CreateScaled(6, 8, scale).Path(Hex("#8fdcff"), "M3 1 C5 4 5 6.5 3 6.5 C1 6.5 1 4 3 1 Z").Outline(Hex("#4a8fc0")), 3, 4, scale),
        };
        foreach (var mood in (string[])["open", "wide", "closed", "happy", "hurt_R", "hurt_L"])
            pieces["Eye." + mood] = PaintEye(look, scale, mood);
        foreach (var view in (string[])["front", "side", "back"])
        {
            pieces["Head." + view] = PaintHead(look, scale, view);
            pieces["Body." + view] = PaintBody(look, scale, view);
        }
        if (look.Hat != Hat.None) pieces["Hat"] = PaintHat(look, scale);
        // Ears under a hood are invisible, and hats with holes for the ears already contain them.
        if (look.Hat is Hat.Hood || HasEarHoles(look.Hat)) { pieces.Remove("Ear_R"); pieces.Remove("Ear_L"); }
        if (PaintGlassesOrFacialHair(look, scale) is { } extra) pieces["Extra"] = extra;
        // The animation "Idle" leans the item 24 degrees to the left. Turn its picture clockwise, so that the item leans by HeldTurn instead.
        if (HeldArt.Find(look.Held) is { } item) pieces["Item"] = HeldArt.PaintHeld(item, degrees: 24 - look.HeldTurn, scale);
        // The cape's collar is in front of the body, its cloth behind it.
        if (look.Cape is { } cape) { pieces["Wear_F"] = Capes.PaintCollar(cape, scale); pieces["Wear_B"] = Capes.PaintClothBehindCat(cape, scale); }
        return pieces;
    }

    private static bool HasEarHoles(Hat hat) => hat is Hat.Pointed or Hat.Straw or Hat.LampCap or Hat.Beret;

    private static SKColor GetSleeveColour(Look look) => look.Dress is Dress.Robe or Dress.Belt or Dress.Mail or Dress.Gown ? look.Cloth : look.Fur;

    private static SKColor GetPawColour(Look look) => look.Coat switch { Coat.Tuxedo => look.Belly, Coat.Mask => look.Mark, _ => look.Fur.Lighten(.12f) };

    private static Picture PaintHead(Look look, float scale, string view)
    {
        var d = Dots.CreateScaled(46, 36, scale);
        // From the side, the whole face is farther to the right.
        float shift = view == "side" ? 4 : 0;
        // Round head with tufts of fur on both cheeks
        d.Path(look.Fur, "M4.5 19 C4.5 9.5 11 4 23 4 C35 4 41.5 9.5 41.5 19 C41.5 21 42.5 22.6 44.6 24.4 L40.4 26.2 " +
            "C37 30.6 31 32.5 23 32.5 C15 32.5 9 30.6 5.6 26.2 L1.4 24.4 C3.5 22.6 4.5 21 4.5 19 Z");
        d.PaintOnPainted(o =>
        {
            o.Canvas.Translate(shift, 0);
            if (view != "back") PaintFaceMarkings(o, look);
            // Stripes on the forehead and the cheeks
            if (look.Coat == Coat.Tabby)
                o.Path(look.Mark, "M17.6 2 L19.6 10 L21 2 Z M21.8 2 L22.2 13 L23.8 13 L24.2 2 Z M25 2 L26.4 10 L28.4 2 Z " +
                    "M-4 19 L8 21 L-4 23 Z M-2 24 L8 24.5 L-2 27.5 Z M50 19 L38 21 L50 23 Z " +
                    "M48 24 L38 24.5 L48 27.5 Z");
        });
        d.ShadeAndOutline(shadeWidth: scale > 1.5f ? 3 : 2, light: .2f, dark: .16f);
        if (view != "back")
            d.PaintOnPainted(o => o.Oval(11 + shift, 24.6f, 2.6f, 1.4f, Blush).Oval(35 + shift, 24.6f, 2.6f, 1.4f, Blush));
        // Only the smith has a scar, and the game shows him only from the front. So the scar ignores the view.
        if (look.Extra == Extra.Scar) d.PaintOnPainted(o => o.Line(look.Fur.Darken(.45f), 1, 37.5f, 12, 40, 16));
        return new(d, NeckX, NeckY, scale);
    }

    private static void PaintFaceMarkings(Dots o, Look look)
    {
        // The coats "Mask" and "Tuxedo" include the muzzle. The others get one at the end.
        switch (look.Coat)
        {
            case Coat.Mask:
                o.Oval(23, 22, 11, 10.5f, Mix(look.Fur, look.Mark, .55f)).Oval(23, 24.5f, 7, 7, look.Mark);
                return;
            case Coat.Patch:
                o.Oval(34, 14, 11, 11, look.Mark);
                break;
            case Coat.Calico:
                o.Path(look.Mark, "M-6 -2 L21 -2 C20 8 17 13 8 14 L-6 20 Z").Path(CalicoBrown, "M30 -2 L52 -2 L52 17 C40 17 31 11 30 -2 Z");
                break;
            case Coat.Tuxedo:
                o.Path(look.Belly, "M23 7 C25 14 27 18 34 22 L34 36 L12 36 L12 22 C19 18 21 14 23 7 Z");
                return;
        }
        // Bright muzzle
        o.Oval(23, 28, 10.5f, 7, look.Belly);
    }

    private static Picture PaintEar(Look look, float scale, bool isRight, bool isOverHat = false)
    {
        // Cats with a patch or a calico coat have ears of two different colours.
        var fur = look.Coat switch
        {
            Coat.Mask => look.Mark,
            Coat.Patch when !isRight => look.Mark,
            Coat.Calico when isRight => look.Mark,
            Coat.Calico => CalicoBrown,
            _ => look.Fur,
        };
        const string ear = "M3.4 17 C2.2 11 2.6 6 4 2.6 C8.4 4.4 12.6 8 15 12.4 L13 18 Z",
            lowerEnd = "M0 16.4 L18 7.6 L18 20 L0 20 Z";
        // For a left ear, the canvas mirrors all coordinates that follow, except those of the pivot at the ear's lower end.
        var d = Dots.CreateScaled(18, 20, scale).MirrorFromNowOn(18, !isRight);
        d.Path(fur, ear).Path(Pink.Lighten(.15f), "M5.6 13.4 C5 10 5.2 8 5.8 6.2 C8.4 7.4 10.4 9.4 11.4 11.4 Z").Shade(width: 1, light: .22f, dark: .2f);
        // Without a hat, the ear grows out of the head, so its slanted lower end has neither shade nor outline.
        if (!isOverHat) d.PaintOnPainted(o => o.Path(fur, lowerEnd)).Outline().RemoveOutlineWhere(p => p.Y > 16.6f - p.X * .5f);
        else d.Outline();
        return new(d, PivotX: isRight ? 8 : 10, PivotY: 15, scale);
    }

    private static Picture PaintEye(Look look, float scale, string mood)
    {
        var d = Dots.CreateScaled(11, 12, scale);
        // The eyes of a hurt cat look like > and <, so they differ. All other moods have the same picture for both eyes.
        switch (mood)
        {
            case "closed":
                d.Line(Night, 1.3f, 2.5f, 6, 4, 7.5f, 7, 7.5f, 8.5f, 6);
                break;
            case "happy":
                d.Line(Night, 1.3f, 2.5f, 7.5f, 4, 5.5f, 7, 5.5f, 8.5f, 7.5f);
                break;
            case "hurt_R":
                d.Line(Night, 1.4f, 3, 3.5f, 7.5f, 6, 3, 8.5f);
                break;
            case "hurt_L":
                d.Line(Night, 1.4f, 8, 3.5f, 3.5f, 6, 8, 8.5f);
                break;
            default:
                float ry = mood == "wide" ? 4.8f : 4;
                d.Oval(5.5f, 6, 2.8f, ry, Night).Rect(4, 8, 3, 1, Mix(Night, look.Eye, .75f)).Rect(4, 7 - ry, 2, 2, White);
                // At scale 1, the eye is too small for an iris with a highlight.
                if (scale > 1.5f) d.Oval(5.5f, 8, 1.9f, 1.4f, look.Eye).Rect(6.5f, 7, 1, 1, White);
                break;
        }
        return new(d, 5.5f, 6, scale);
    }

    private static Picture PaintNoseAndMouth(float scale, string mood)
    {
        var d = Dots.CreateScaled(14, 12, scale);
        switch (mood)
        {
            case "open":
                d.Path(Throat, "M3.5 4.5 L10.5 4.5 C10.5 9 9 10.5 7 10.5 C5 10.5 3.5 9 3.5 4.5 Z").PaintOnPainted(o => o.Oval(7, 10, 2.4f, 2, Tongue));
                break;
            case "panic":
                d.Oval(7, 7.4f, 3.6f, 3.6f, Throat).PaintOnPainted(o => o.Oval(7, 10, 2.4f, 1.8f, Tongue));
                break;
            case "oh":
                d.Oval(7, 7.5f, 2, 2.6f, Throat);
                break;
            case "hurt":
                d.Line(Ink, 1, 3.5f, 7.5f, 5.2f, 5.8f, 7, 7.5f, 8.8f, 5.8f, 10.5f, 7.5f);
                break;
            default: // A closed mouth with a slight smile.
                d.Rect(3, 5, 1, 1, Ink).Rect(4, 6, 2, 1, Ink).Rect(6, 4, 2, 2, Ink).Rect(8, 6, 2, 1, Ink).Rect(10, 5, 1, 1, Ink);
                break;
        }
        // Nose
        d.Rect(5, 2, 4, 1, Pink.Darken(.08f)).Rect(6, 3, 2, 1, Pink.Darken(.2f));
        return new(d, PivotX: 7, PivotY: 2, scale);
    }

    private static Picture PaintBody(Look look, float scale, string view)
    {
        var d = Dots.CreateScaled(32, 26, scale);
        float shift = view == "side" ? 3 : 0;
        // An apron and a vest cover only a part of the fur. They are painted on top of it by PaintClothes.
        var isFurVisible = look.Dress is Dress.None or Dress.Apron or Dress.Vest;
        d.Path(isFurVisible ? look.Fur : look.Cloth, "M16 3 C22 3 26 10 26 15.5 C26 20.5 21.5 22 16 22 C10.5 22 6 20.5 6 15.5 C6 10 10 3 16 3 Z");
        if (look.Dress == Dress.Gown) d.Path(look.Cloth, "M10 8 L22 8 L29 20 C25 23.5 7 23.5 3 20 Z");
        if (look.Dress == Dress.Robe) d.Path(look.Cloth, "M10 6 L22 6 L27 21 C23 23 9 23 5 21 Z");
        if (view != "back") d.PaintOnPainted(o => { o.Canvas.Translate(shift, 0); PaintClothes(o, look); });
        d.ShadeAndOutline(shadeWidth: 2, light: .16f, dark: .2f);
        return new(d, PivotX: 16, PivotY: 18.5f, scale);
    }

    private static void PaintClothes(Dots o, Look look)
    {
        switch (look.Dress)
        {
            case Dress.None: // Only the belly
                o.Oval(16, 15.5f, 6, 6.5f, look.Belly);
                break;
            case Dress.Apron: // The chest, then the apron with its pocket and straps
                o.Oval(16, 8, 5, 5, look.Belly).Path(look.Cloth, "M10.5 11 L21.5 11 L24 24 L8 24 Z")
                    .Rect(13, 15.5f, 6, 3, look.Trim).Line(look.Cloth, 1.4f, 11, 11, 9, 5).Line(look.Cloth, 1.4f, 21, 11, 23, 5);
                break;
            case Dress.Robe: // A strip down the front and one above the hem
                o.Path(look.Trim, "M14.7 4 L17.3 4 L17.3 24 L14.7 24 Z").Path(look.Trim, "M0 18.5 C8 21 24 21 32 18.5 L32 20.5 C24 23 8 23 0 20.5 Z");
                break;
            case Dress.Gown: // Neckline, scalloped hem and belt
                o.Path(look.Trim, "M13 4 L19 4 L16 11 Z")
                    .Path(look.Trim, "M0 17.5 C3 20.5 6 20.5 8.5 18.5 C11 21 14 21 16 19 C18 21 21 21 23.5 18.5 " +
                        "C26 20.5 29 20.5 32 17.5 L32 26 L0 26 Z")
                    .Rect(11, 11, 10, 1.6f, look.Cloth.Darken());
                break;
            case Dress.Belt: // Neckline, edge of the jacket, and a belt with hanging ends
                o.Path(look.Belly.Darken(.12f), "M13 4 L19 4 L16.5 11 Z").Line(look.Cloth.Darken(.35f), 1, 19.5f, 4, 15, 13)
                    .Rect(5, 13, 22, 2.6f, look.Trim).Rect(14, 14, 2, 5, look.Trim).Rect(17, 14, 2, 4, look.Trim);
                break;
            case Dress.Mail: // Reflection on the metal, belt with a buckle, and a seam
                o.Path(look.Cloth.Lighten(.5f), "M11 5 L15 5 L13.5 13 L9.5 12 Z").Rect(5, 14, 22, 2.4f, look.Trim)
                    .Rect(14.5f, 13.5f, 3, 3.4f, Hex("#f6c552")).Rect(5, 18, 22, 1, look.Cloth.Darken(.4f));
                break;
            case Dress.Vest: // The belly between the halves of an open vest, each with a button
                o.Oval(16, 15.5f, 6, 6.5f, look.Belly).Path(look.Cloth, "M4 2 L13.5 2 L11.5 20 L3 20 Z M28 2 L18.5 2 L20.5 20 L29 20 Z")
                    .Rect(11, 12, 1.4f, 1.4f, look.Trim).Rect(19.6f, 12, 1.4f, 1.4f, look.Trim);
                break;
        }
    }

    private static Picture PaintHand(Look look, float scale) =>
        new(Dots.CreateScaled(9, 9, scale).Oval(4.5f, 4.5f, 3.6f, 3.6f, GetPawColour(look)).ShadeAndOutline(), 4.5f, 4.5f, scale);

    private static Picture PaintFoot(Look look, float scale)
    {
        var d = Dots.CreateScaled(13, 9, scale).Oval(6.5f, 4.5f, 4.8f, 3, GetPawColour(look)).ShadeAndOutline();
        d.PaintOnPainted(o => o.Rect(7, 5.5f, 1, 1.5f, GetPawColour(look).Darken(.4f)).Rect(9.2f, 5, 1, 1.5f, GetPawColour(look).Darken(.4f)));
        return new(d, 6.5f, 4.5f, scale);
    }

    /// <summary>
    /// Paints an arm or leg from its joint at y = 3 to y = <paramref name="endY"/>. Both ends have no outline, so that they join the body and the
    /// paw. A leg is shorter than an arm, otherwise it would cover the sole of the foot.
    /// </summary>
    private static Picture PaintLimb(SKColor c, float width, float endY, float scale) =>
        new(Dots.CreateScaled(8, 14, scale).Line(c, width, 4, 3, 4, endY).ShadeAndOutline().RemoveOutlineWhere(p => p.Y < 3 || p.Y > endY), 4, 3, scale);

    private static Picture PaintTail(Look look, float scale)
    {
        var d = Dots.CreateScaled(22, 16, scale).Line(look.Coat == Coat.Mask ? look.Mark : look.Fur, 4.6f, 18, 10, 12, 11.5f, 7, 9.5f);
        if (look.Coat == Coat.Tabby) d.PaintOnPainted(o => o.Line(look.Mark, 1.6f, 12, 6, 11, 15));
        // No outline where the tail joins the body.
        return new(d.ShadeAndOutline().RemoveOutlineWhere(p => p.X > 17), 18, 10, scale);
    }

    private static Picture PaintTailTip(Look look, float scale)
    {
        var d = Dots.CreateScaled(16, 20, scale).Line(look.Coat == Coat.Mask ? look.Mark : look.Fur, 4.6f, 10, 15, 6, 12, 5, 7.5f, 7.5f, 4);
        d.PaintOnPainted(o =>
        {
            if (look.Coat is Coat.Tabby or Coat.Calico) o.Line(look.Mark, 1.6f, 1, 11, 10, 9.5f);
            var end = look.Coat switch { Coat.Tuxedo => look.Belly, Coat.Tabby => look.Mark, _ => look.Fur.Lighten(.2f) };
            o.Oval(8, 3, 5, 3.4f, end);
        });
        // The lower right end of the tip joins the tail, so it gets no outline.
        return new(d.ShadeAndOutline().RemoveOutlineWhere(p => p.X + p.Y > 25), PivotX: 10, PivotY: 15, scale);
    }

    private static Picture? PaintGlassesOrFacialHair(Look look, float scale)
    {
        var d = Dots.CreateScaled(46, 36, scale);
        var gold = Hex("#c98a3f");
        switch (look.Extra)
        {
            case Extra.Glasses:
                d.Ring(15, 18, 5.4f, gold).Ring(31, 18, 5.4f, gold).Line(gold, 1, 20.5f, 17, 25.5f, 17);
                break;
            case Extra.Monocle:
                d.Ring(31, 18, 5.4f, gold).Line(gold, 1, 35, 22, 37, 28);
                break;
            case Extra.Lashes:
                d.Rect(10, 15, 3, 1, Night).Rect(33, 15, 3, 1, Night);
                // Only large pictures have room for the tips of the lashes.
                if (scale > 1.5f) d.Line(Night, 1, 11, 17.5f, 9, 17).Line(Night, 1, 35, 17.5f, 37, 17);
                break;
            case Extra.Moustache:
                d.Path(look.Belly.Lighten(.5f), "M23 25.6 C20 28 16 28 11.5 24.5 C12.5 30 19 31.6 23 28.6 C27 31.6 33.5 30 34.5 24.5 "
                        + "C30 28 26 28 23 25.6 Z").ShadeAndOutline(shadeWidth: 1, light: .1f, dark: .12f);
                // Bushy eyebrows
                d.Line(look.Belly, 2, 11, 11.5f, 18, 10.5f).Line(look.Belly, 2, 35, 11.5f, 28, 10.5f);
                break;
            default: return null;
        }
        return new(d, NeckX, NeckY, scale);
    }

    private static Picture PaintHat(Look look, float scale)
    {
        var d = Dots.CreateScaled(58, 56, scale);
        d.Canvas.Translate(6, 20);
        SKColor c = look.HatColour, gold = Hex("#f6c552"), red = Hex("#e0503f");
        const string cap = "M5.5 12 C8 4 15 1.5 23 1.5 C31 1.5 38 4 40.5 12 C34 8 12 8 5.5 12 Z";
        switch (look.Hat)
        {
            case Hat.Bandana:
                d.Path(c, "M39 8 L47 5 L45 10 L49 14 L40 11 Z").Path(c, cap).PaintOnPainted(o =>
                {
                    foreach (var (x, y) in new[] { (13, 6), (20, 4), (27, 4), (34, 6) })
                        o.Rect(x, y, 1.6f, 1.6f, White);
                });
                break;
            case Hat.Leaf:
                d.Path(c, cap).Path(Hex("#8fd25a"), "M23 3 C19 -1 20 -6 26 -8 C28 -4 27 0 23 3 Z")
                    .PaintOnPainted(o => o.Line(Hex("#4f8f3f"), 1, 23, 3, 25, -6));
                break;
            case Hat.Headband:
                d.Path(c, "M5 9.5 L-3 8 L-1 12 L-5 16 L5 13 Z")
                    .Path(c, "M4.6 13 C9 8.5 15 7.5 23 7.5 C31 7.5 37 8.5 41.4 13 L41 9 C37 5 31 4 23 4 C15 4 9 5 5 9 Z");
                break;
            case Hat.Hood:
                d.Path(c, "M1 28 C0 16 2 9 5 5 L6 -8 L17 0 C21 -1.5 25 -1.5 29 0 L40 -8 L41 5 C44 9 46 16 45 28 L40 27 "
                        + "C41 14 34 8 23 8 C12 8 5 14 6 27 Z")
                    .PaintOnPainted(o => o.Path(look.Trim, "M6 27 C5 14 12 8 23 8 C34 8 41 14 40 27 L42 27 C43 12 35 6 23 6 C11 6 3 12 4 27 Z"));
                break;
            case Hat.Tiara:
                d.Path(c, "M14.5 5 L13 -3 L18.5 0.5 L23 -6 L27.5 0.5 L33 -3 L31.5 5 C26 3 20 3 14.5 5 Z")
                    .PaintOnPainted(o => o.Oval(23, .8f, 1.7f, 2, Hex("#e84f7a")).Rect(17, 2, 1.4f, 1.4f, Hex("#7fd8ff"))
                        .Rect(28, 2, 1.4f, 1.4f, Hex("#7fd8ff")));
                break;
            case Hat.Pointed:
                d.Path(c, "M11 5 C15 -3 16 -9 10 -16 C21 -17 32 -8 35 5 Z").Oval(23, 5.5f, 22, 4, c)
                    .PaintOnPainted(o => o.Path(look.Trim, "M10.5 5.5 C18 7.5 28 7.5 35.5 5.5 L34.4 1.5 C28 3.5 18 3.5 12.4 1.5 Z")
                        .Star(21, -6.5f, 3.4f, look.Trim));
                break;
            case Hat.LampCap:
                d.Path(c, "M7 8 C8 -3 16 -6 23 -6 C30 -6 38 -3 39 8 C33 5.5 13 5.5 7 8 Z")
                    .PaintOnPainted(o => o.Path(c.Darken(.3f), "M7 8 C13 5.5 33 5.5 39 8 L39 4.5 C33 2 13 2 7 4.5 Z"))
                    .Oval(23, .5f, 4, 4, Hex("#fff2b0")).Oval(23, .5f, 2.4f, 2.4f, Hex("#ffd45a"));
                break;
            case Hat.Flower:
                foreach (var (x, y) in new[] { (36, -1), (39.6f, 1.6f), (38.2f, 5.8f), (33.8f, 5.8f), (32.4f, 1.6f) })
                    d.Oval(x, y, 2.5f, 2.5f, c);
                d.Oval(36, 3, 2, 2, gold);
                break;
            case Hat.Beret:
                d.Path(c, "M7 6 C2 -2 12 -8 23 -7 C35 -6 41 0 38 6 C30 3 15 3 7 6 Z").Rect(21, -10, 2.4f, 4, c)
                    .PaintOnPainted(o => o.Path(red, "M7 7 C15 3 30 3 38 7 L38 3.8 C30 0 15 0 7 3.8 Z"));
                break;
            case Hat.Straw:
                d.Path(c, "M12 5 C12 -5 17 -8 23 -8 C29 -8 34 -5 34 5 Z").Oval(23, 5.5f, 23, 4, c)
                    .PaintOnPainted(o => o.Path(red, "M12 5.5 C18 7 28 7 34 5.5 L34 1.5 C28 3 18 3 12 1.5 Z")
                        .Line(c.Darken(.2f), 1, 2, 6, 10, 7.4f).Line(c.Darken(.2f), 1, 36, 7.4f, 44, 6));
                break;
            case Hat.Plume:
                d.Path(c, "M23 -2 C16 -6 10 -12 2 -9 C5 -4 11 3 22 4 Z").Path(Hex("#b9c6d8"), cap)
                    .PaintOnPainted(o => o.Path(gold, "M20 1 L26 1 L25 9 L21 9 Z"));
                break;
            case Hat.Bow:
                d.Path(c, "M9 4 L1 -1 L1 9 Z M9 4 L17 -1 L17 9 Z").Oval(9, 4, 2.4f, 2.6f, c.Lighten());
                break;
        }
        d.ShadeAndOutline(shadeWidth: scale > 1.5f ? 2 : 1);
        if (HasEarHoles(look.Hat))
        {
            // Paste the ears on top of the hat, at the same distance to the left and right of the head's middle.
            float earDistance = 15, earY = look.Hat is Hat.Straw or Hat.Pointed ? 2.5f : 1.5f;
            var ears = Dots.CreateScaled(58, 56, scale);
            ears.Canvas.Translate(6, 20);
            d = ears.PasteAtPivot(PaintEar(look, scale, isRight: true, isOverHat: true), NeckX - earDistance, earY)
                .PasteAtPivot(PaintEar(look, scale, isRight: false, isOverHat: true), NeckX + earDistance, earY)
                .PasteAtPivot(new(d, 0, 0, scale), -6, -20);
        }
        return new(d, 29, 52, scale);
    }
}
