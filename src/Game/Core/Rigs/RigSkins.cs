using Lampwarren.Content.Bosses;
using Lampwarren.Content.Cat;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;
using Lampwarren.Game.Core.Atlases;

namespace Lampwarren.Game.Core.Rigs;

/// <summary>The looks of cats and bosses, dressed from the atlases; everybody of one look shares one skin.</summary>
public static class RigSkins
{
    private static readonly Dictionary<string, RigSkin> Skins = [];
    private static readonly StaticReset Resets = new(Skins.Clear);

    /// <param name="look">A name of <see cref="CatLooks"/>: "hero", "smith", "princess" …</param>
    public static RigSkin Cat(string look) => Get(CatRig.Rig, "cat-" + look, null);

    /// <summary>The same cats as the comics show them: painted three times finer.</summary>
    public static RigSkin Comic(string look) => Get(CatRig.Rig, "comic-" + look, null);

    /// <param name="raging">The angry look; parts that don't change are shared with the calm one.</param>
    public static RigSkin Boss(Boss boss, bool raging = false) =>
        Get(boss.Rig, "boss-" + boss.Id + (raging ? "-rage" : ""), "boss-" + boss.Id);

    private static RigSkin Get(Rig rig, string look, string? calm)
    {
        if (Skins.TryGetValue(look, out var known)) return known;
        var skin = new RigSkin(rig, part => Find(look, part) ?? Find(calm, part));
        if (AtlasManager.Instance.IsLoaded) Skins[look] = skin;
        return skin;
    }

    private static Sprite? Find(string? look, string part) => look == null ? null : AtlasManager.Instance.Find(look + "/" + part);
}
