using SkiaSharp;

namespace Lampwarren.Content.Cat;

/// <summary>One cat. "Mark" is the colour of its markings. "Cape" and "Held" name gear sprites.</summary>
/// <param name="HeldTurn">How far the held item leans to the left, in degrees.</param>
public sealed record Look(string Name, SKColor Fur, SKColor Mark, SKColor Belly, SKColor Eye, Coat Coat, Dress Dress = Dress.None,
    SKColor Cloth = default, SKColor Trim = default, Hat Hat = Hat.None, SKColor HatColour = default, Extra Extra = Extra.None,
    string? Cape = null, string? Held = null, float HeldTurn = 24);
