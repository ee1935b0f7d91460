using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Rules;

public sealed class AccessoryTests : GameTest
{
    public AccessoryTests() => GameTables.Load();

    /// <summary>An accessory has one to three stars: 0 counts as 1, and 9 as 3. The last piece (10000) is a stick, not an accessory.</summary>
    [Theory]
    [InlineData("en", 50003, 0, "★ Easy · Wings", "Dash recharge time -0.5s", "Every 5 s, a star hits an enemy for 30% of your attack")]
    [InlineData("en", 50001, 2, "★★ Normal · Hairpin", "Health +15%", "Restores 2% of your health every 12 s")]
    [InlineData("ko", 50002, 9, "★★★ 어려움 · 목걸이", "채굴력 +20%", "35% 확률로 광석이 두 배")]
    [InlineData("ja", 50004, 3, "★★★ むずかしい · うでわ", "ボスの攻撃をガード +12%", "攻撃してきた敵に、自分の攻撃力の200%のダメージ（6秒に1回）")]
    [InlineData("en", 10000, 0, "★ Easy · Accessory", "", "")]
    public void AccessoriesAreDescribedInThePlayersLanguage(string lang, int idx, int star, string kind, string fixedBonus, string petSkill)
    {
        // Read the table while the game is in Korean. Its texts must still be right when the language changes later.
        Loc.Init("ko");
        _ = AccBalance.All;
        Loc.Set(lang);
        var piece = new GearItem { Idx = idx, Star = star };
        Assert.Equal((kind, fixedBonus, petSkill), (AccBalance.KindText(piece), AccBalance.FixText(piece), AccBalance.PetText(piece)));
    }

    [Theory]
    [InlineData("dash", -0.3f, "돌진 · 재사용 대기시간 -0.3초")]
    [InlineData("atk", 7, "공격력 +7%")]
    [InlineData("rubbish", 1, "rubbish")]
    public void OptionTextsNeverHaveTwoPlusOrMinusSigns(string id, float value, string text)
    {
        Loc.Init("ko");
        Assert.Equal(text, CraftBalance.OptText(new GearOption { Id = id, V = value }));
    }

    /// <summary>The second accessory is in slot 2. Any other number means the first one.</summary>
    [Theory]
    [InlineData(2, 50002)]
    [InlineData(1, 50001)]
    [InlineData(3, 50001)]
    public void WornReturnsTheAccessoryOfTheSlot(int slot, int idx)
    {
        Assert.Null(AccBalance.Worn(slot));
        var bag = TestSave.CreateInMemory().Inventory;
        bag.Accs = [new() { Id = 4, Idx = 50001 }, new() { Id = 5, Idx = 50002 }];
        (bag.AccOn, bag.AccOn2) = (4, 5);
        Assert.Equal(idx, AccBalance.Worn(slot)?.Idx);
    }
}
