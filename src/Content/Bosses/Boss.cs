using Lampwarren.Content.Painting;
using Lampwarren.Engine.Rigs;
using SkiaSharp;
using static Lampwarren.Content.Painting.Palette;

namespace Lampwarren.Content.Bosses;

/// <summary>A boss that moves as a rig: its painted limbs and its animations. Sizes and coordinates are in pixels at scale 1.</summary>
/// <param name="Id">Name of the boss in the names of its sprites.</param>
/// <param name="RigId">Name of the rig in the fights. The portrait has the same name with "P_" in front.</param>
/// <param name="Facing">1 if the boss is painted facing right, −1 if it faces left.</param>
/// <param name="Limbs">Returns the limbs of the raging boss (true) or of the calm one (false). A parent comes before its children.</param>
/// <param name="Bust">The middle of the face (X and Y) and the width of the area that the portrait shows (Z).</param>
/// <param name="Ground">Background colour of the portrait.</param>
public sealed record Boss(string Id, string RigId, int Height, int Facing, Func<bool, Limb[]> Limbs, RigClip[] Clips, SKPoint3 Bust,
    string Ground)
{
    private const float PixelsPerUnit = AtlasSprite.NormalPixelsPerUnit;

    /// <summary>Space on the canvas below the feet and above the head, otherwise long limbs would be cut off. In pixels at scale 1.</summary>
    private const int LimbCanvasMarginPixels = 60;

    /// <summary>The rig with all animations. Its sprites are named "boss-ID/LIMB", and "boss-ID-rage/LIMB" for the raging boss.</summary>
    public Rig Rig { get; } = new(Id, 1 / PixelsPerUnit, Facing, CreateParts(Limbs(false)),
        [.. Clips, .. CreateSleepClipIfFaceCanSleep(Limbs(false), Clips)]);

    public float HeightInUnits => Height / PixelsPerUnit;

    /// <summary>Paints all limbs and returns them by name. A scale below 1 paints a smaller boss with pixels of the same size.</summary>
    public Dictionary<string, Picture> PaintLimbs(bool rage = false, float scale = 1) =>
        Limbs(rage).ToDictionary(l => l.Name, l => PaintLimb(l, scale));

    /// <summary>Paints head and shoulders on 64 × 64 pixels.</summary>
    public Dots PaintPortrait()
    {
        float faceX = Bust.X, faceY = Bust.Y, shownWidth = Bust.Z, scale = 64 / shownWidth;
        var ground = Hex(Ground);
        var d = new Dots(64, 64).Rect(0, 0, 64, 64, ground.Darken(.25f)).Oval(32, 34, 29, 29, ground.Lighten(.12f));
        var player = new RigPlayer(Rig);
        player.Play("Idle");
        RigPainter.Draw(d.Canvas, player, PaintLimbs(scale: scale), MathF.Round(32 - faceX * scale), MathF.Round(32 - faceY * scale), scale);
        return d;
    }

    /// <summary>Paints one limb. Its pivot is the joint.</summary>
    public Picture PaintLimb(Limb limb, float scale = 1)
    {
        // Wings and tails can make a boss much wider than he is high.
        const float widthPerHeight = 2.4f;
        var d = new Dots((int)(Height * widthPerHeight * scale), (int)((Height + LimbCanvasMarginPixels * 2) * scale));
        // The limb is painted in the coordinates of the whole boss. Their origin is on the ground, in the middle of the boss.
        var (canvasOriginX, canvasOriginY) = (d.Width / 2, d.Height - (int)(LimbCanvasMarginPixels * scale));
        d.Canvas.Translate(canvasOriginX, canvasOriginY);
        d.Canvas.Scale(scale);
        limb.Paint(d);
        if (!limb.IsGlowing) d.OutlineNonInkPixels();
        // The pivot is the joint, measured from the upper left corner of the canvas in unscaled pixels.
        float pivotX = canvasOriginX / scale + limb.JointX, pivotY = canvasOriginY / scale + limb.JointY;
        return new Picture(d, pivotX, pivotY, scale).TrimTransparentMargin();
    }

    /// <summary>Creates the clip "Sleep" for bosses that have a sleeping face: it is "Idle" with closed eyes.</summary>
    private static IEnumerable<RigClip> CreateSleepClipIfFaceCanSleep(Limb[] limbs, RigClip[] awakeClips) =>
        from limb in limbs
        where limb.Name == "Head.asleep"
        let idle = awakeClips.First(static c => c.Name == "Idle")
        select new RigClip("Sleep", idle.DurationSeconds, isLooping: true, new(idle.Tracks), [.. idle.SpriteSwaps, new RigSwap(0, "Head", limb.Name)]);

    private static RigPart[] CreateParts(Limb[] limbs) =>
    [
        .. limbs.Where(limb => !limb.Name.Contains('.')).Select(limb =>
        {
            var parent = limbs.FirstOrDefault(other => other.Name == limb.ParentName);
            return new RigPart(limb.Name, limb.JointX - (parent?.JointX ?? 0), (parent?.JointY ?? 0) - limb.JointY, limb.ParentName,
                limb.Name, limb.Order, StartsHidden: limb.StartsHidden);
        }),
    ];
}
