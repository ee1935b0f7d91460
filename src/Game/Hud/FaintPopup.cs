using Lampwarren.Game.Core.Popups;

namespace Lampwarren.Game.Hud;

/// <summary>What shall become of the bag of a hero who fainted.</summary>
public sealed class FaintPopup : PixelPopup
{
    /// <summary>The player hasn't decided yet.</summary>
    public static bool Waiting => false;

    public override void Refresh()
    {
    }
}
