/*
 * Compares the sprite names in the baked atlas files with the names that the game needs, so a
 * missing picture shows up here. The names are read from the files into one shared list, and the
 * tests only query that list, so their order doesn't matter. The needed names come from two
 * places: the rigs of the hero and the bosses, and handwritten lines that are split at spaces and
 * joined to their common start, so "face-" with "hero" gives "face-hero". The atlases must be
 * baked before these tests run.
 */
using Lampwarren.Content.Bosses;
using Lampwarren.Content.Cat;
using Lampwarren.Engine.Assets;

namespace Lampwarren.Tests.Pictures;

/// <summary>Checks the atlases that the build has created.</summary>
public sealed class GalleryTests
{
    /// <summary>
    /// Read once for the whole class, because xUnit creates a new instance for each test.
    /// Duplicates must stay in the list, or the test for unique names could not find them.
    /// </summary>
    private static readonly string[] AllSpriteNames =
        [.. Directory.GetFiles(BakedFiles.Folder, "*.atlas").SelectMany(path => AtlasFile.Read(path).Entries).Select(e => e.Name)];

    /// <summary>
    /// Names must differ across all atlases, not just within one, because a search by name alone
    /// returns the first match and would hide the other sprite.
    /// </summary>
    [Fact]
    public void SpriteNamesAreUnique() => Assert.Empty(AllSpriteNames.GroupBy(n => n).Where(n => n.Count() > 1).Select(n => n.Key));

    /// <summary>
    /// The exceptions are removed before the prefix is added and only from the hero's names, so a
    /// boss part called "Hat" would still need its sprite.
    /// </summary>
    [Fact]
    public void EveryPartOfTheHeroAndTheBossesHasASprite()
    {
        // The game itself provides the sprites for held and worn items and for the trail of the sword.
        var wanted = CatRig.Rig.SpriteNames.Except(["Item_L", "Extra", "Hat", "Fx_Attack"]).Select(p => "cat-hero/" + p)
            .Concat(Bosses.All.SelectMany(boss => boss.Rig.SpriteNames.Select(p => $"boss-{boss.Id}/{p}")));
        // Only missing names fail, and the message lists them. Additional sprites in the atlases
        // are allowed.
        Assert.Empty(wanted.Except(AllSpriteNames));
    }

    /// <summary>Without these sprites, the game would show nothing or a plain circle. All names in a line begin with its first text.</summary>
    [Theory]
    [InlineData("Field/MossHazards/moss-", "vine spore-bush cleared-bush gas-fissure thorn-rise-64/3")]
    [InlineData("Field/hell-", "vent-cold vent-hot vent-front gate-closed gate-cracked spirit-altar-asleep spirit-altar-awake")]
    [InlineData("Field/hell-brazier-", "bowl bowl-front icon fire-ember/15 fire-gold/15 fire-violet/15")]
    [InlineData("Field/hell-spirit-", "ember-asleep ember-awake gold-asleep gold-awake violet-asleep violet-awake")]
    [InlineData("Field/crystal-", "gate-closed gate-cracked torch torch-front torch-icon")]
    [InlineData("Field/crystal-altar-", "blink guard rain sweep ped broken spike")]
    [InlineData("Field/", "frost-statue-illustrated laser-tower-illustrated Puddles/puddle-honey-2 Puddles/puddle-spore-2")]
    [InlineData("shrine-", "leaf moss-dormant moss-awake moss-vines-dense moss-vines-sparse frost-pedestal frost-crystal-awake")]
    [InlineData("Boss/Penguin/", "ice-barrier falling-icicle gale-icicle prison-crystal prison-sparkle")]
    [InlineData("Boss/Dragon/dragon-", "fireball fire-animation/impact-3")]
    [InlineData("King", "Body Face FaceAngry Crown")]
    [InlineData("P_Character_Monster_", "002 004 007 009 013 Delving_01 Delving_02 Delving_03")]
    [InlineData("icon-skill-", "combo power attack-speed move-speed crit-chance crit-damage mana-max mana-regen mana-thrift")]
    [InlineData("icon-hazard-", "sandstorm heatwave")]
    [InlineData("icon-", "status-magic status-crown status-rage map-torch map-lost-bag map-abandoned-house map-dense goods-gem")]
    [InlineData("icon-", "shop-sprout reward-boss-accessory reward-blessing reward-frame reward-gift tab-attack tab-body tab-magic")]
    [InlineData("icon-mission-", "den map pin scroll")]
    [InlineData("face-", "hero trainer potion lanternTalk smithTalk")]
    [InlineData("nest-", "body glow white egg-0 egg-1 egg-2")]
    [InlineData("fx-", "lantern-acorn lantern-moon lantern-petal lantern-bee lantern-pearl lantern-candy lantern-seed lantern-star lantern-ice plus")]
    [InlineData("fx-moss-", "ready block leaf recharge")]
    [InlineData("", "slime-king bee-nest bless-spirit-forest bless-spirit-frost boss-token-64 round16 round26 circle")]
    [InlineData("", "BG_A_Jewel1 BG_A_Jewel3 BG_Decor_Barrel1 Dynamic_Icon_FruitBag HUD_Icon_Goods_Gem Explore_icon_Battle wing-feather")]
    public void SpritesThatTheGameLooksUpExist(string start, string ends) => Assert.Empty(ends.Split(' ').Select(end => start + end).Except(AllSpriteNames));
}
