using Lampwarren.Content.Painting;
using Lampwarren.Engine.Rigs;

namespace Lampwarren.Content.Cat;

/// <summary>Paints the cats' faces for the HUD, the speech bubbles and the profile.</summary>
public static class Portraits
{
    private static readonly string[] HiddenParts = ["Shadow", "Tail", "Tail_Tip", "Wear_001_B", "Item_R_Img"];

    /// <summary>Paints head and shoulders on 96 × 96 pixels, with twice as many pixels in each direction as the cat in the game.</summary>
    public static Dots PaintFace(Look look)
    {
        const float scale = 2;
        var rig = new RigPlayer(CatRig.Rig);
        rig.Play("Idle");
        foreach (var part in HiddenParts) rig.Find(part)!.IsActive = false;
        // Paint a cat with a tall hat lower, so that the hat fits on the image.
        var hasLowHat = look.Hat is Hat.None or Hat.Headband or Hat.Bandana or Hat.Tiara or Hat.Flower or Hat.Bow;
        // The feet are below the image, so that it shows only head and shoulders.
        const float feetX = 48;
        float feetY = hasLowHat ? 109 : 118;
        var d = new Dots(96, 96);
        RigPainter.Draw(d.Canvas, rig, CatArt.PaintPieces(look, scale), feetX, feetY, scale);
        return d;
    }
}
