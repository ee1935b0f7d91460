using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Story;

public sealed class ComicArtTests : FieldTest
{
    public ComicArtTests() => LoadTablesAndAtlases();

    [Fact]
    public void WhateverTheHeroHoldsOrWearsIsPaintedForTheComics()
    {
        var problems = new Problems();
        foreach (var row in ((string[])[GearDB.Pick, GearDB.Weapon, GearDB.Armor]).SelectMany(GearDB.OfType))
            foreach (var art in (string?[])[row.art, row.art_front, row.art_back])
                problems.AddUnless(string.IsNullOrEmpty(art) || AtlasManager.Instance.Find("comic-" + art) != null, $"{art}: see ComicCats");
        problems.AssertNone();
    }
}
