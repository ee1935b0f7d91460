namespace Lampwarren.Engine.Assets;

/// <summary>A page of an atlas.</summary>
/// <param name="Height">In rows of pixels.</param>
/// <param name="Read">Gives its pixels, unpacked anew each time.</param>
public sealed record AtlasPage(int Height, Func<byte[]> Read);
