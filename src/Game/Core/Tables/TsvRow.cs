namespace Lampwarren.Game.Core.Tables;

/// <summary>One row of a <see cref="TsvFile"/>, with the line it stands in.</summary>
internal readonly record struct TsvRow(int Line, string[] Cells);
