namespace Lampwarren.Engine.Drawing;

/// <summary>What a cell of a <see cref="TileLayer"/> shows; cells share it. The colour may carry a code for the shader.</summary>
public sealed record Tile(Sprite Sprite, Color Color);
