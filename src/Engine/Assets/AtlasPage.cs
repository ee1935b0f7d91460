namespace Lampwarren.Engine.Assets;

/// <summary>A page of an atlas.</summary>
/// <param name="Height">In rows of pixels.</param>
/// <param name="Open">Its pixels, unpacked while they are read.</param>
public sealed record AtlasPage(int Height, Func<Stream> Open);
