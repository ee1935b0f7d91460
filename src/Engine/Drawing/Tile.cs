namespace Lampwarren.Engine.Drawing;

/// <summary>
/// Look of a cell in a <see cref="TileLayer"/>. Several cells can share one tile. Some shaders read codes from the colour instead of using it as a tint.
/// </summary>
public sealed record Tile(Sprite Sprite, Color Color);
