using Lampwarren.Game.Core.Popups;

namespace Lampwarren.Game.Camp.Forge;

/// <summary>The smith's screen.</summary>
public sealed class ForgePopup : PixelPopup
{
    public override void Refresh() { }
}
