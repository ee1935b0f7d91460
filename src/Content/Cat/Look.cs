using SkiaSharp;

namespace Lampwarren.Content.Cat;

/// <summary>
/// The look of one cat. <paramref name="Mark"/> is the colour of the markings in its fur. <paramref name="Cape"/> and <paramref name="Held"/>
/// are names of gear sprites. <paramref name="HeldTurn"/> is the angle between the held item and the vertical, in degrees.
/// </summary>
public sealed record Look(string Name, SKColor Fur, SKColor Mark, SKColor Belly, SKColor Eye, Coat Coat, Dress Dress = Dress.None,
    SKColor Cloth = default, SKColor Trim = default, Hat Hat = Hat.None, SKColor HatColour = default, Extra Extra = Extra.None,
    string? Cape = null, string? Held = null, float HeldTurn = 24);
