using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Hero.Lantern;
using Lampwarren.Game.Hero.Lantern.Powers;
using Lampwarren.Game.Hero.Staff;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Hero;

/// <summary>Tests each staff with each lantern. The hero stands still, and monsters appear on his right and left in turn.</summary>
public sealed class StaffsAndLanternsTests : FieldTest
{
    /// <summary>Lanterns deal at most this much damage with a hit, spells deal more.</summary>
    private const int MaxDamageOfLanternHit = 200;

    private readonly HeroCombat combat;
    private readonly HeroStaff staff;
    private readonly List<(int Amount, bool IsHeavy)> hits = [];

    private bool isMonsterOnRight = true;

    public StaffsAndLanternsTests()
    {
        LoadTablesAndAtlases();
        OpenField(new UserData());
        PutHeroOnOpenGround(1040, 1040, radius: 9);
        GiveHeroManyHp();
        combat = Hero.Object.Get<HeroCombat>()!;
        staff = Hero.Object.Get<HeroStaff>()!;
        // Mana never returns by itself. The tests give the hero as much as he needs.
        Field.Mana.Regen = 0;
        Monster.Damaged += (_, amount, isHeavy) => hits.Add((amount, isHeavy));
    }

    public static TheoryData<string> Staffs => [.. Lampwarren.Content.Cat.Staffs.All.Select(static s => s.Name)];

    private bool HasLanternHitMonster => hits.Any(static h => h.Amount <= MaxDamageOfLanternHit);

    [Theory]
    [MemberData(nameof(Staffs))]
    public void EveryLanternWorksWithEveryStaff(string kind)
    {
        var worn = StaffBalance.Make(grade: 1, kind)!;
        var bag = UserDataManager.Instance.Data.Inventory;
        bag.Weapons.Add(worn);
        bag.WeaponOn = worn.Id;
        Inventory.NotifyChanged();
        var failedLanterns = new List<string>();
        foreach (var lantern in LanternBalance.All)
        {
            LanternBalance.Give(lantern.Id);
            LanternBalance.Equip(lantern.Id);
            // All hits are critical and very strong, so that they can't be confused with those of a lantern.
            (combat.Attack, combat.Crit, combat.CritDamage) = (100, 100, 10_000);
            RunFrames();
            if (!HasExpectedEffect(lantern)) failedLanterns.Add(lantern.Id);
            Game.RunUntil(() => staff.Entities.Count == 0);
        }
        Assert.Equal("", string.Join(" ", failedLanterns));
    }

    private bool HasExpectedEffect(LanternBalance.Lantern lantern)
    {
        switch (lantern.Id)
        {
            case "basic-wood" or "miner":
                // Lanterns without a power for fights must not hit the monster.
                CastAtNewMonster();
                return !HasLanternHitMonster;
            case "mushroom" or "acorn" or "waterdrop" or "moon":
                // Only every third spell triggers the power.
                for (var i = 1; i < lantern.AbEvery; i++)
                {
                    CastAtNewMonster();
                    if (HasLanternHitMonster) return false;
                }
                CastAtNewMonster();
                var hit = HasLanternHitMonster;
                // Wait until the spores have disappeared. Otherwise they would also hit during the next test.
                if (lantern.Id == "mushroom") Game.RunSeconds(lantern.AbTime);
                return hit;
            case "pearl-shell":
                // Hits on the hero charge the shell, and the next spell bursts it.
                for (var i = 0; i < lantern.AbEvery; i++) HurtHero();
                CastAtNewMonster();
                return HasLanternHitMonster;
            case "lava":
                // After several hits, the monster explodes, which is a heavy hit.
                return CastUntil(() => hits.Any(static h => h is { Amount: <= MaxDamageOfLanternHit, IsHeavy: true }));
            case "frost":
                // After several critical hits, a beam freezes the monster.
                return Enumerable.Range(0, 2 * lantern.AbEvery).Any(_ => CastAtNewMonster(static monster => monster.IsFrozen));
            case "rose":
                // Critical hits heal the hero.
                SetHeroHp(50);
                CastAtNewMonster();
                return Health.Hp > 50;
            case "snowflake":
                // Monsters near the hero are slow. Test one on each side of him.
                return CastAtNewMonster(static monster => monster.InAura) && CastAtNewMonster(static monster => monster.InAura);
            case "honey":
                // A bee stings monsters. Test one on each side of the hero.
                return CastUntil(() => HasLanternHitMonster) && CastUntil(() => HasLanternHitMonster);
            case "star-candy":
                // Each kill makes the hero faster.
                KillMonster();
                return combat.BonusRate > 1;
            case "pumpkin":
                // Only some of the killed monsters leave a seed.
                for (var i = 0; i < 200 && LanternFx.Get()!.Object.Get<LanternSeeds>() == null; i++) KillMonster();
                return LanternFx.Get()!.Object.Get<LanternSeeds>() != null;
            case "moss":
                // Moss blocks the first hit, but not the second one.
                CastAtNewMonster();
                var full = Health.Hp;
                HurtHero();
                var blocked = Health.Hp == full;
                HurtHero();
                return blocked && Health.Hp < full;
            case "ghost":
                // Each time the hero has rested, his next spell is critical and does extra damage.
                (combat.Crit, combat.CritDamage) = (0, 150);
                return HasAmbushBonus(lantern) && HasAmbushBonus(lantern);
            default:
                return false;
        }
    }

    /// <summary>Rests until the hero is hidden. Returns whether then only his first spell deals triple damage.</summary>
    private bool HasAmbushBonus(LanternBalance.Lantern ghostLantern)
    {
        if (!Game.RunUntil(static () => HeroLanternPower.Stealth, ghostLantern.AbTime + 0.2f)) return false;
        CastAtNewMonster();
        var first = hits.Max(static h => h.Amount);
        CastAtNewMonster();
        return first == 3 * hits.Max(static h => h.Amount) && !HeroLanternPower.Stealth;
    }

    /// <summary>Casts one spell at a new monster. Returns whether it had the expected effect on the monster at any moment.</summary>
    private bool CastAtNewMonster(Func<Monster, bool>? expectedEffect = null, int monsterHp = int.MaxValue)
    {
        hits.Clear();
        var monster = SpawnMonsterOnAlternatingSide(monsterHp);
        Field.Mana.Refill(share: 1);
        Assert.True(Game.RunUntil(() => staff.Casting, maxSeconds: 1), LanternBalance.WornId);
        // Without mana, the hero can't cast a second spell.
        Field.Mana.Cur = 0;
        var hadEffect = false;
        Game.RunUntil(() =>
        {
            if (expectedEffect?.Invoke(monster) == true) hadEffect = true;
            return !staff.Casting;
        }, maxSeconds: 3);
        monster.Object.Destroy();
        return hadEffect;
    }

    private void KillMonster()
    {
        // Wait until old spells are gone: a whirlwind would kill the monster before the new spell does.
        Game.RunUntil(() => staff.Entities.Count == 0);
        CastAtNewMonster(monsterHp: 1);
    }

    /// <summary>Casts spells at a new monster until the condition is true, for at most 12 seconds. Returns whether it became true.</summary>
    private bool CastUntil(Func<bool> condition)
    {
        hits.Clear();
        var monster = SpawnMonsterOnAlternatingSide(hp: int.MaxValue);
        var becameTrue = Game.RunUntil(() =>
        {
            Field.Mana.Refill(share: 1);
            return condition();
        }, maxSeconds: 12);
        monster.Object.Destroy();
        Game.RunUntil(() => !staff.Casting);
        return becameTrue;
    }

    private Monster SpawnMonsterOnAlternatingSide(int hp)
    {
        // Each monster appears on the other side of the hero than the last one, so that old spells don't hit it.
        isMonsterOnRight = !isMonsterOnRight;
        return SpawnIdleMonster(x: isMonsterOnRight ? 2 : -2, hp: hp);
    }

    private static void HurtHero()
    {
        Health.ClearInvincible();
        Health.Hurt(1, HeroPosition + Vector2.UnitX);
    }
}
