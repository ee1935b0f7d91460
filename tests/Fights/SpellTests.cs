using Lampwarren.Game.Hero;
using Lampwarren.Game.Hero.Staff;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Fights;

public sealed class SpellTests : FieldTest
{
    // The damage of each spell when the hero's attack is 10. That of the star varies, because its splinters bounce.
    [Theory]
    [InlineData("star", 12, 22)]
    [InlineData("fire", 27, 27)]
    [InlineData("leaf", 24, 24)]
    [InlineData("drop", 22, 22)]
    [InlineData("butterfly", 24, 24)]
    [InlineData("paw", 32, 32)]
    [InlineData("quill", 24, 36)]
    [InlineData("sun", 24, 24)]
    [InlineData("bubble", 24, 24)]
    public void EverySpellDamagesABoss(string kind, int minDamage, int maxDamage)
    {
        OpenField();
        PutHeroOnOpenGround(1050, 1050, radius: 12);
        var boss = new ScriptedBoss().CreateAboveHero(difficulty: 2);
        Game.RunSeconds(1);
        HeroPosition = boss.HitPos - new Vector2(3, 0);
        var combat = Hero.Object.Get<HeroCombat>()!;
        (combat.Attack, combat.Crit) = (10, 0);
        var (staff, hp) = (Hero.Object.Get<HeroStaff>()!, boss.Hp);
        // The hero casts by himself. Without mana he can't cast again.
        staff.Kind = kind;
        Assert.True(Game.RunUntil(() => staff.Casting, maxSeconds: 1));
        Field.Mana.Cur = Field.Mana.Regen = 0;
        Game.RunSeconds(4);
        Assert.InRange(hp - boss.Hp, minDamage, maxDamage);
    }
}
