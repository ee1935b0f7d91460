using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Drawing;

/// <summary>
/// Everything at and below its object is one entry among others: figures never mix. Inside, parts sort by their own
/// orders; groups nest.
/// </summary>
public sealed class SortGroup : Component
{
    public int Order { get; set; }
}
