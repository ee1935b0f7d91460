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

/// <summary>Each staff with each lantern: the cat stands, and foes appear at his right and left in turn.</summary>
public sealed class StaffsAndLanternsTests : FieldTest
{
    /// <summary>Spells hit for more than this, lanterns for less.</summary>
    private const int ByLantern = 200;

    private readonly HeroCombat combat;
    private readonly HeroStaff staff;
    private readonly List<(int Amount, bool Big)> hits = [];
    private int side = 1;

    public StaffsAndLanternsTests()
    {
        LoadTablesAndAtlases();
        OpenField(new UserData());
        PutHeroOnOpenGround(1040, 1040, 9);
        GiveHeroManyHp();
        combat = Hero.Object.Get<HeroCombat>()!;
        staff = Hero.Object.Get<HeroStaff>()!;
        Field.Mana.Regen = 0;
        Monster.Damaged += (_, amount, big) => hits.Add((amount, big));
    }

    public static TheoryData<string> Staffs => [.. Lampwarren.Content.Cat.Staffs.All.Select(static s => s.Name)];

    private bool LanternHit => hits.Any(static h => h.Amount <= ByLantern);

    [Theory]
    [MemberData(nameof(Staffs))]
    public void EveryLanternAnswersAStaff(string kind)
    {
        var worn = StaffBalance.Make(1, kind)!;
        var bag = UserDataManager.Instance.Data.Inventory;
        bag.Weapons.Add(worn);
        bag.WeaponOn = worn.Id;
        Inventory.NotifyChanged();
        var wrong = new List<string>();
        foreach (var lantern in LanternBalance.All)
        {
            LanternBalance.Give(lantern.Id);
            LanternBalance.Equip(lantern.Id);
            (combat.Attack, combat.Crit, combat.CritDamage) = (100, 100, 10_000);
            RunFrames();
            if (!Answers(lantern)) wrong.Add(lantern.Id);
            Game.RunUntil(() => staff.Entities.Count == 0);
        }
        Assert.Equal("", string.Join(" ", wrong));
    }

    private bool Answers(LanternBalance.Lantern lantern)
    {
        switch (lantern.Id)
        {
            case "basic-wood" or "miner":
                Cast();
                return !LanternHit;
            case "mushroom" or "acorn" or "waterdrop" or "moon":
                for (var i = 1; i < lantern.AbEvery; i++)
                {
                    Cast();
                    if (LanternHit) return false;
                }
                Cast();
                var hit = LanternHit;
                // Spores lie there for a while.
                if (lantern.Id == "mushroom") Game.RunSeconds(lantern.AbTime);
                return hit;
            case "pearl-shell":
                for (var i = 0; i < lantern.AbEvery; i++) Hurt();
                Cast();
                return LanternHit;
            case "lava":
                return Fight(() => hits.Any(static h => h is { Amount: <= ByLantern, Big: true }));
            case "frost":
                return Enumerable.Range(0, 2 * lantern.AbEvery).Any(_ => Cast(static foe => foe.IsFrozen));
            case "rose":
                Health.Restore(50);
                Cast();
                return Health.Hp > 50;
            case "snowflake":
                return Cast(static foe => foe.InAura) && Cast(static foe => foe.InAura);
            case "honey":
                return Fight(() => LanternHit) && Fight(() => LanternHit);
            case "star-candy":
                Kill();
                return combat.BonusRate > 1;
            case "pumpkin":
                // Not each of them leaves one.
                for (var i = 0; i < 200 && LanternFx.Get()!.Object.Get<LanternSeeds>() == null; i++) Kill();
                return LanternFx.Get()!.Object.Get<LanternSeeds>() != null;
            case "moss":
                Cast();
                var full = Health.Hp;
                Hurt();
                var blocked = Health.Hp == full;
                Hurt();
                return blocked && Health.Hp < full;
            case "ghost":
                (combat.Crit, combat.CritDamage) = (0, 150);
                return Ambush(lantern) && Ambush(lantern);
            default:
                return false;
        }
    }

    /// <summary>Who rests is hidden, and only his first spell is mighty.</summary>
    private bool Ambush(LanternBalance.Lantern ghost)
    {
        if (!Game.RunUntil(static () => HeroLanternPower.Stealth, ghost.AbTime + 0.2f)) return false;
        Cast();
        var first = hits.Max(static h => h.Amount);
        Cast();
        return first == 3 * hits.Max(static h => h.Amount) && !HeroLanternPower.Stealth;
    }

    /// <summary>One spell at a foe on the other side; whether what was to be seen on him was.</summary>
    private bool Cast(Func<Monster, bool>? sees = null, int hp = int.MaxValue)
    {
        hits.Clear();
        side = -side;
        var foe = SpawnIdleMonster(2 * side, hp: hp);
        Field.Mana.Refill(1);
        Assert.True(Game.RunUntil(() => staff.Casting, 1), LanternBalance.WornId);
        Field.Mana.Cur = 0;
        var seen = false;
        Game.RunUntil(() =>
        {
            seen |= sees?.Invoke(foe) == true;
            return !staff.Casting;
        }, 3);
        foe.Object.Destroy();
        return seen;
    }

    private void Kill()
    {
        // An old whirlwind would be quicker.
        Game.RunUntil(() => staff.Entities.Count == 0);
        Cast(hp: 1);
    }

    /// <summary>Spell after spell at one foe on the other side, until it is seen.</summary>
    private bool Fight(Func<bool> seen)
    {
        hits.Clear();
        side = -side;
        var foe = SpawnIdleMonster(2 * side, hp: int.MaxValue);
        var was = Game.RunUntil(() =>
        {
            Field.Mana.Refill(1);
            return seen();
        }, 12);
        foe.Object.Destroy();
        Game.RunUntil(() => !staff.Casting);
        return was;
    }

    private static void Hurt()
    {
        Health.ClearInvincible();
        Health.Hurt(1, HeroPosition + Vector2.UnitX);
    }
}
