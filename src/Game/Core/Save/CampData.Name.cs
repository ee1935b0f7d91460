using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Core.Save;

public sealed partial class CampData
{
    private const string InitialHeroName = "냥이";

    /// <summary>The hero's name on the screen. Until the player chooses a name, it is the default name in the player's language.</summary>
    public string DisplayName => Renames == 0 && Name == InitialHeroName ? Loc.Get("hud_hero_name") : Name;
}
