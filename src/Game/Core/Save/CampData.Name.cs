using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Core.Save;

public sealed partial class CampData
{
    private const string FirstName = "냥이";

    /// <summary>The hero's name as shown: in the player's language until he gives one himself.</summary>
    public string DisplayName => Renames == 0 && Name == FirstName ? Loc.Get("hud_hero_name") : Name;
}
