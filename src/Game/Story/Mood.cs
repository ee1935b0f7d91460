namespace Lampwarren.Game.Story;

/// <summary>The expression of a cat: its face and its paws. Paw positions are in art pixels from the centre of its body.</summary>
/// <param name="Eyes">Name of the sprites for the eyes. Null keeps the normal eyes, which blink.</param>
/// <param name="Mouth">Name of the sprite for the mouth. Null keeps the normal mouth.</param>
/// <param name="LeftPaw">Position of the paw on the right of the picture. Null keeps it at rest.</param>
/// <param name="RightPaw">Position of the paw on the left of the picture. Null keeps it at rest.</param>
/// <param name="IsPawInFront">Draws the left paw in front of the face.</param>
public sealed record Mood(string? Eyes = null, string? Mouth = null, Vector2? LeftPaw = null, Vector2? RightPaw = null, bool IsPawInFront = false)
{
    public static readonly Mood Calm = new(),
        Timid = new("timid", "frown"),
        Glad = new("glad", "laugh"),
        Plead = new("plead", "oh", new(2.5f, 5.5f), new(-2.5f, 5)),
        Proud = new("shut", "smile"),
        Listen = new("shut", "smile", new(15, 16), IsPawInFront: true),
        Stare = new("wide", "oh", new(8, 4), new(-8, 4)),
        Whisper = new("aside", "smile", new(12, 9)),
        Cheer = new("glad", "laugh", new(20, 13), new(-20, 13)),
        Fear = new("fear", "wave", new(8, 8), new(-8, 8)),
        Shy = new("shut", "wave", new(16, 17), new(-3, 3), IsPawInFront: true),
        Swoon = new("heart", "laugh", new(13, 9), new(-13, 9), IsPawInFront: true),
        Weep = new("weep", "smile", new(2.5f, 5.5f), new(-2.5f, 5)),
        Wonder = new("star", "laugh", new(8, 7), new(-8, 7)),
        Panic = new("panic", "panic");
}
