namespace Lampwarren.Content.Painting;

/// <summary>A point on a surface, with a random number from 0 to 1 that varies the size and rotation of what is painted there.</summary>
public readonly record struct Spot(float X, float Y, float Variation);
