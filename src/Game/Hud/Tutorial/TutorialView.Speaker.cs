using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Hud.Tutorial;

public sealed partial class TutorialView
{
    /// <summary>A person who speaks in a bubble.</summary>
    /// <param name="NameKey">Localisation key of the name. Null for the hero, because the player can rename him.</param>
    /// <param name="Face">Id of the portrait.</param>
    /// <param name="Color">Colour of the name plate and the portrait's frame.</param>
    public readonly record struct Speaker(string? NameKey, string Face, Color Color)
    {
        public string Name => NameKey == null ? UserDataManager.Instance.Data.Camp.DisplayName : Loc.Get(NameKey);
    }
}
