namespace Lampwarren.Engine.Assets;

/// <summary>One page of an atlas.</summary>
/// <param name="Height">In pixels.</param>
/// <param name="OpenPixels">Opens a stream with the uncompressed pixels.</param>
public sealed record AtlasPage(int Height, Func<Stream> OpenPixels);
