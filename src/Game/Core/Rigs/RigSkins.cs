using Lampwarren.Content.Bosses;
using Lampwarren.Content.Cat;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;
using Lampwarren.Game.Core.Atlases;

namespace Lampwarren.Game.Core.Rigs;

/// <summary>Creates the skins of cats and bosses from the atlases. Figures with the same look share one skin.</summary>
public static class RigSkins
{
    private static readonly Dictionary<string, RigSkin> Skins = [];
    private static readonly StaticFieldReset ResetBeforeNewGame = new(Skins.Clear);

    /// <param name="look">A name from <see cref="CatLooks"/>, such as "hero", "smith" or "princess".</param>
    public static RigSkin GetCat(string look) => GetOrCreate(CatRig.Rig, "cat-" + look, fallbackLook: null);

    /// <summary>Returns the skin of a cat for comics. Its sprites have three times the resolution.</summary>
    public static RigSkin GetCatForComicPage(string look) => GetOrCreate(CatRig.Rig, "comic-" + look, fallbackLook: null);

    /// <param name="isRaging">True for the angry look. Sprites that it lacks are taken from the calm look.</param>
    public static RigSkin GetBoss(Boss boss, bool isRaging = false) => GetOrCreate(boss.Rig, "boss-" + boss.Id + (isRaging ? "-rage" : ""), "boss-" + boss.Id);

    /// <param name="fallbackLook">The look whose sprites are used where <paramref name="name"/> has none.</param>
    private static RigSkin GetOrCreate(Rig rig, string name, string? fallbackLook)
    {
        if (Skins.TryGetValue(name, out var known)) return known;
        var skin = new RigSkin(rig, part => FindSprite(name, part) ?? FindSprite(fallbackLook, part));
        if (AtlasManager.Instance.IsLoaded) Skins[name] = skin;
        return skin;
    }

    private static Sprite? FindSprite(string? look, string part) => look == null ? null : AtlasManager.Instance.Find(look + "/" + part);
}
