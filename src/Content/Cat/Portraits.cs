using Lampwarren.Content.Painting;
using Lampwarren.Engine.Rigs;

namespace Lampwarren.Content.Cat;

/// <summary>Faces for the HUD, the speaking bubbles and the profile.</summary>
public static class Portraits
{
    private static readonly string[] LeftOut = ["Shadow", "Tail", "Tail_Tip", "Wear_001_B", "Item_R_Img"];

    /// <summary>Head and shoulders on 96 × 96 dots, painted twice as fine as the cat in play.</summary>
    public static Dots Face(Look look)
    {
        const float fine = 2;
        var rig = new RigPlayer(CatRig.Rig);
        rig.Play("Idle");
        foreach (var part in LeftOut) rig.Find(part)!.IsActive = false;
        var low = look.Hat is Hat.None or Hat.Headband or Hat.Bandana or Hat.Tiara or Hat.Flower or Hat.Bow;
        var d = new Dots(96, 96);
        RigPainter.Draw(d.Canvas, rig, CatArt.Pictures(look, fine), 48, low ? 109 : 118, fine);
        return d;
    }
}
