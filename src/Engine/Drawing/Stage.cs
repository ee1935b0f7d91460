namespace Lampwarren.Engine.Drawing;

/// <summary>What stands at and below its object is drawn only by cameras that film this object.</summary>
public sealed class Stage : SortScope;
