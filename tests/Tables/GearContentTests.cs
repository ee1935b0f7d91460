/*
 * Loads the game's own gear tables and texts and checks that the authored rows agree with each
 * other, with the texts and with the lists in the game's code. The constructor loads everything
 * before each test. Most tests then walk over rows and add each mistake to one shared list, and
 * AssertNone at the end fails with the whole list. The check of references between rows hands
 * accessories, lanterns and staffs to a helper for their type, and those helpers use smaller ones
 * for texts, options and colours.
 */
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Art.Auras;
using Lampwarren.Game.Art.Pets;
using Lampwarren.Game.Core.Tables;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Hero.Lantern;
using Lampwarren.Game.Hero.Staff;
using Lampwarren.Game.Rules.Bosses;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Materials;
using Lampwarren.Game.Screens.Controls;
using Lampwarren.Game.World;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Tables;

/// <summary>Checks the authored gear files for mistakes.</summary>
public sealed class GearContentTests : GameTest
{
    /// <summary>
    /// xUnit creates a new instance for each test case, so this list starts empty each time. A test
    /// that adds to it must end with AssertNone, otherwise its findings are lost.
    /// </summary>
    private readonly Problems problems = new();

    /// <summary>
    /// The query runs again on each enumeration and so reads the tables as they are at that moment.
    /// Pieces that don't come from the forge, such as those of tier 0, have another source.
    /// </summary>
    private static IEnumerable<GearData> ForgedGear =>
        new[] { GearDB.Pick, GearDB.Weapon, GearDB.Armor }.SelectMany(GearDB.OfType).Where(static row => row.source == "craft");

    public GearContentTests()
    {
        // The base constructor has already created the game and cleared the log. An error logged
        // while the tables load therefore makes the test fail in Dispose.
        GameTables.Load();
        Loc.Init("ko");
    }

    // Weapons and armour also have a piece of tier 0, which the hero has from the beginning.
    [Theory]
    [InlineData(GearDB.Pick, false)]
    [InlineData(GearDB.Weapon, true)]
    [InlineData(GearDB.Armor, true)]
    public void TheForgeMakesAPieceOfEachTier(string kind, bool hasTierZero)
    {
        Assert.Equal(hasTierZero, GearDB.Chain(kind, tier: 0) != null);
        var forgedGear = ForgedGear.Where(row => row.type == kind).ToList();
        Assert.NotEmpty(forgedGear);
        // Comparing with 1, 2, 3… finds gaps, duplicates and wrong order at once: tiers 1, 3 or 1,
        // 2, 2 or 2, 1 all fail.
        Assert.Equal(Enumerable.Range(1, forgedGear.Count), forgedGear.Select(static row => row.tier));
    }

    [Fact]
    public void RecipesNeedOnlyWhatThePreviousTierMakesAvailable()
    {
        foreach (var row in ForgedGear)
        {
            var recipe = GearDB.CraftOf(row.idx)!;
            // A recipe of tier 1 must have 0 here, even for weapons and armour, which do have a
            // piece of tier 0. From tier 2 on, it must name the piece of the same type one tier
            // below.
            var neededGear = row.tier == 1 ? 0 : GearDB.Chain(row.type, row.tier - 1)!.idx;
            Assert.Equal(neededGear, recipe.need);
            Assert.NotEmpty(GearDB.ParseMaterials(recipe));
            foreach (var (key, _) in GearDB.ParseMaterials(recipe))
            {
                var pickTier = GetRequiredPickTier(key);
                // The comparison is strict because the player may not own the pick of this tier
                // yet. A recipe of tier 4 may ask for what pick 3 breaks, but not for what needs
                // pick 4.
                problems.AddUnless(pickTier < row.tier, $"{row.idx} {row.name} asks for {key}, which only pick {pickTier} breaks");
            }
        }
        problems.AssertNone();
    }

    [Fact]
    public void TiersHaveTheirOwnColoursAndLabels()
    {
        // Tiers without colours of their own get those of tier 0.
        foreach (var row in ForgedGear)
            problems.AddUnless(GamePopup.GetTierColors(row.tier) != GamePopup.GetTierColors(0),
                $"{row.idx} {row.name}: no colours for tier {row.tier}, see GamePopup.Tiers");
        foreach (var code in Loc.Codes)
        {
            // The labels in the rows must follow the language, so they are compared again after
            // each change.
            Loc.Set(code);
            foreach (var row in ForgedGear)
                problems.AddUnless(row.label == Loc.Get("craft_tier_n", row.tier), $"{row.idx} is of tier {row.tier}, not \"{row.label}\"");
        }
        problems.AssertNone();
    }

    [Theory]
    [InlineData(WallType.Dirt, 0, 3)]
    [InlineData(WallType.Moss, 3, 4)]
    [InlineData(WallType.Honey, 3, 3)]
    [InlineData(WallType.Sand, 4, 3)]
    [InlineData(WallType.Ice, 5, 4)]
    [InlineData(WallType.Quartz, 6, 4)]
    [InlineData(WallType.Lava, 8, 4)]
    public void WallBreaksAfterTheExpectedNumberOfHits(WallType wall, int pickTier, int hits)
    {
        float power = CraftBalance.Stat(CraftBalance.Cat.Pick, pickTier);
        // A last hit that needs only part of its power still counts, so 2.5 times the power takes
        // 3 hits. Dirt is tested with tier 0, for which no pick exists in the tables, so Stat must
        // give a power for that tier too.
        Assert.Equal(hits, (int)MathF.Ceiling(WallMaterials.Hp(wall, pickTier) / power));
    }

    [Fact]
    public void GearRowsReferOnlyToExistingContent()
    {
        foreach (var row in GearDB.Gears!.Rows)
        {
            CheckTexts(row.idx, "name", "desc", "label");
            foreach (var option in GearDB.FixedOptions(row) ?? []) CheckOption(row.idx, option.Id);
            foreach (var color in new[] { row.trail, row.trail_final }) CheckColour(row.idx, color);
            problems.AddUnless(row.aura.Length == 0 || AuraKinds.Get(row.aura) != null, $"{row.idx}: its aura is never seen, AuraKinds.All has no {row.aura}");
            if (GearDB.CraftOf(row.idx) is { } recipe)
            {
                problems.AddUnless(recipe.need == 0 || GearDB.Get(recipe.need) != null, $"{row.idx}: needs {recipe.need}, which is no gear");
                // ParseMaterials silently drops malformed entries such as "moss:x". Fewer parsed
                // entries than written ones reveal them.
                problems.AddUnless(GearDB.ParseMaterials(recipe).Count == recipe.mats.Count, $"{row.idx}: a material isn't \"key:count\"");
                foreach (var (key, _) in GearDB.ParseMaterials(recipe))
                    problems.AddUnless(MaterialCatalog.Has(key), $"{row.idx}: {key} is no material");
            }
            if (row.type == GearDB.Acc) CheckAccessory(row);
            if (row.type == GearDB.Lantern) CheckLantern(row);
            if (row.type == GearDB.Staff) CheckStaff(row);
        }
        // The texts of a piece of gear have keys such as "gear_1203_name".
        foreach (var key in TableManager.Instance.GetTable<Local>()!.RowsByKey.Keys.Where(k => k.StartsWith("gear_") && char.IsDigit(k[5])))
            problems.AddUnless(GearDB.Get(int.Parse(key.Split('_')[1])) != null, key + ": no such gear");
        problems.AssertNone();
    }

    [Fact]
    public void SpritesOfAllGearRowsExist()
    {
        // Names from all atlases go into one set, so it doesn't matter which atlas contains a
        // sprite.
        var painted = Directory.GetFiles(BakedFiles.Folder, "*.atlas").SelectMany(path => AtlasFile.Read(path).Entries).Select(e => e.Name).ToHashSet();
        foreach (var row in GearDB.Gears!.Rows)
            foreach (var name in new[] { row.icon, row.art, row.art_front, row.art_back })
                problems.AddUnless(name.Length == 0 || painted.Contains(name), $"{row.idx} {row.name}: no sprite {name}, see CatAlbum");
        problems.AssertNone();
    }

    /// <summary>Without this test, nobody would notice a misspelt column: its values would be ignored.</summary>
    [Fact]
    public void EveryColumnOfTheGearFilesIsRead()
    {
        // A column passes if any of these types has a public property of exactly that name,
        // including upper and lower case. The row type of a new gear table must be added here, or
        // its columns are reported.
        Type[] rows = [typeof(GearData), typeof(GearCraftData), typeof(GearAccData), typeof(GearLanternData), typeof(GearStaffData)];
        foreach (var file in TsvFile.ReadFolder("Tables/"))
            foreach (var column in file.Columns)
                problems.AddUnless(rows.Any(r => r.GetProperty(column) != null), $"{file.Name}: no table has a column \"{column}\"");
        problems.AssertNone();
    }

    private void CheckAccessory(GearData row)
    {
        var acc = GearDB.AccOf(row.idx)!;
        var (optionId, optionValues, companionSkillValues) = (acc.fix, acc.fix_v, acc.v);
        // "rush" is what the companion shouts when it attacks.
        CheckTexts(row.idx, "kind", "rush");
        CheckOption(row.idx, optionId);
        problems.AddUnless(optionValues.Count == 3 && companionSkillValues.Count == 3, $"{row.idx}: needs values for accessories of 1 to 3 stars");
        problems.AddUnless(Loc.Has("acc_pet_" + acc.skill_type), $"{row.idx}: no such skill as {acc.skill_type}");
        var nameOnBossScreen = Loc.Get("bossdata_acc_" + row.key);
        problems.AddUnless(nameOnBossScreen == row.name, $"{row.idx}: bossdata_acc_{row.key} in names.tsv isn't its name, {row.name}");
        problems.AddUnless(PixelPets.Has(row.key), $"{row.idx}: its companion is never seen, PixelPets.LookalikeBossByPet names no picture for {row.key}");
        problems.AddUnless(BossBalance.All.Any(boss => boss.Acc == row.key), $"{row.idx}: nobody wins it, no boss of BossBalance.All has {row.key}");
    }

    /// <summary>The description is the only place that tells the player which spell a staff casts.</summary>
    private void CheckStaff(GearData row)
    {
        var idx = row.idx;
        problems.AddUnless(Spell.Of(row.key) != null, $"{idx}: it casts nothing, Spell.All has no spell for {row.key}");
        CheckTexts(idx, "spell");
        foreach (var language in Loc.Codes)
        {
            Loc.Set(language);
            // Both texts come from Loc and not from the row. Contains respects case, so the
            // description must spell the spell exactly as its name does.
            var (desc, spell) = (Loc.Get(GearData.GetTextKey(idx, "desc")), Loc.Get(GearData.GetTextKey(idx, "spell")));
            problems.AddUnless(desc.Contains(spell), $"{idx}: \"{desc}\" doesn't name {spell}");
        }
        // The caller goes on with further rows, and regions of lanterns, for example, are compared
        // with Korean names.
        Loc.Set("ko");
    }

    private void CheckLantern(GearData row)
    {
        var idx = row.idx;
        var lantern = GearDB.LanternOf(idx)!;
        // The columns "ab_…" contain values for the lantern's power. They are useless if it has none.
        var hasNoPowerValues = lantern is { ab_chance: 0, ab_value: 0, ab_every: 0, ab_time: 0, ab_range: 0 };
        // A single value other than 0 is enough to require a power. A lantern with only zeros
        // passes with or without one.
        problems.AddUnless(hasNoPowerValues || LanternPower.Create(row.key) != null,
            $"{idx}: has values for a power, but LanternPower.All has none for {row.key}");
        CheckColour(idx, lantern.color);
        problems.AddUnless(lantern.region.Length == 0 || WorldRegions.All.Any(r => Loc.Get(r.NameKey) == lantern.region),
            $"{idx}: {lantern.region} is no region");
    }

    private void CheckTexts(int gearRow, params string[] fieldNames)
    {
        foreach (var name in fieldNames) problems.AddUnless(Loc.Has(GearData.GetTextKey(gearRow, name)), $"{gearRow}: no text for its {name}");
    }

    private void CheckOption(int gearRow, string optionId) =>
        problems.AddUnless(CraftBalance.Options.Any(o => o.Id == optionId && Loc.Has(o.NameKey)), $"{gearRow}: {optionId} is no option");

    private void CheckColour(int gearRow, string text) =>
        problems.AddUnless(text.Length == 0 || Color.TryParse(text, out _), $"{gearRow}: {text} is no colour");

    /// <summary>Returns the tier of the pick that is needed for a material: for ore one below its own tier, for walls the tier of their region.</summary>
    private static int GetRequiredPickTier(string material)
    {
        // Ore of tier 4 needs pick 3, and ore of tier 1 gives 0, which every forged piece may use.
        if (MaterialCatalog.Get(material) is { Tier: > 0 } ore) return ore.Tier - 1;
        // Other materials are matched with the wall names of the regions, ignoring case, and the
        // first match counts. A material that belongs to no region gives 0. Whether it exists at
        // all is checked in GearRowsReferOnlyToExistingContent.
        return WorldRegions.All.FirstOrDefault(r => r.WallA.ToString().Equals(material, StringComparison.OrdinalIgnoreCase))?.Need ?? 0;
    }
}
