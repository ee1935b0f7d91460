namespace Lampwarren.Engine.Assets;

/// <param name="OpenPixels">Opens a stream with the uncompressed pixels.</param>
public sealed record AtlasPage(int Height, Func<Stream> OpenPixels);
