namespace Lampwarren.Content.Painting;

/// <summary>A place on a surface with a number of its own between 0 and 1, from which sizes and turns are taken.</summary>
public readonly record struct Spot(float X, float Y, float R);
