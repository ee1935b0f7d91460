namespace Lampwarren.Engine.Drawing;

/// <summary>Look of a cell in a <see cref="TileLayer"/>. Several cells can share a tile. Some shaders read the colour as data.</summary>
public sealed record Tile(Sprite Sprite, Color Color);
