namespace Lampwarren.Game.Story;

/// <summary>How a cat feels: its face, and where it holds its paws, in dots from the middle of its body.</summary>
/// <param name="Eyes">A picture of its own; null leaves them as they are, blinking.</param>
/// <param name="Mouth">The same for the mouth.</param>
/// <param name="Left">The paw on the right of the picture.</param>
/// <param name="Right">The paw on the left of the picture.</param>
/// <param name="Above">Paws go before the face.</param>
public sealed record Mood(string? Eyes = null, string? Mouth = null, Vector2? Left = null, Vector2? Right = null, bool Above = false)
{
    public static readonly Mood
        Calm = new(),
        Timid = new("timid", "frown"),
        Glad = new("glad", "laugh"),
        Plead = new("plead", "oh", new(2.5f, 5.5f), new(-2.5f, 5)),
        Proud = new("shut", "smile"),
        Listen = new("shut", "smile", new(15, 16), Above: true),
        Stare = new("wide", "oh", new(8, 4), new(-8, 4)),
        Whisper = new("aside", "smile", new(12, 9)),
        Cheer = new("glad", "laugh", new(20, 13), new(-20, 13)),
        Fear = new("fear", "wave", new(8, 8), new(-8, 8)),
        Shy = new("shut", "wave", new(16, 17), new(-3, 3), Above: true),
        Swoon = new("heart", "laugh", new(13, 9), new(-13, 9), Above: true),
        Weep = new("weep", "smile", new(2.5f, 5.5f), new(-2.5f, 5)),
        Wonder = new("star", "laugh", new(8, 7), new(-8, 7)),
        Panic = new("panic", "panic");
}
