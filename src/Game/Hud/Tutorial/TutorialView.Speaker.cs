using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Hud.Tutorial;

public sealed partial class TutorialView
{
    /// <summary>Who talks.</summary>
    /// <param name="NameKey">The text with his name; none for the hero, who may have given himself another.</param>
    /// <param name="Face">His portrait.</param>
    /// <param name="Color">Of his name plate and his portrait's frame.</param>
    public readonly record struct Speaker(string? NameKey, string Face, Color Color)
    {
        public string Name => NameKey == null ? UserDataManager.Instance.Data.Camp.DisplayName : Loc.Get(NameKey);
    }
}
