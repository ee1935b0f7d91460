using Lampwarren.Engine.Scenes;

namespace Lampwarren.Engine.Drawing;

/// <summary>What stands below is drawn only by cameras that film this object.</summary>
public sealed class Stage : Component
{
}
