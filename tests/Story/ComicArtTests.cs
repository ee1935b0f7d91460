/*
 * Checks that each art name of the picks, weapons and armor in the gear tables has a matching
 * sprite in the loaded atlases, and reports the missing ones together.
 */
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Story;

public sealed class ComicArtTests : FieldTest
{
    public ComicArtTests() => LoadTablesAndAtlases();

    [Fact]
    public void ComicsHaveASpriteForEverythingThatTheHeroCanHoldOrWear()
    {
        var problems = new Problems();
        // Empty names pass, and a name such as "axe" is looked up as "comic-axe".
        foreach (var gear in ((string[])[GearDB.Pick, GearDB.Weapon, GearDB.Armor]).SelectMany(GearDB.OfType))
            foreach (var art in (string?[])[gear.art, gear.art_front, gear.art_back])
                problems.AddUnless(string.IsNullOrEmpty(art) || AtlasManager.Instance.Find("comic-" + art) != null, $"{art}: no sprite, see ComicCats");
        problems.AssertNone();
    }
}
