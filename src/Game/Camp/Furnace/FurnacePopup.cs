using Lampwarren.Game.Core.Popups;

namespace Lampwarren.Game.Camp.Furnace;

/// <summary>The furnace's screen.</summary>
public sealed class FurnacePopup : PixelPopup
{
    public override void Refresh() { }
}
