using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Tables;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Training;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Hero;

public sealed class StatsTests : FieldTest
{
    private const int SwordTableIndex = 1, CapeTableIndex = 2, RingTableIndex = 3, BraceletTableIndex = 4;

    private readonly HeroStats stats;

    public StatsTests()
    {
        var gear = new Gear();
        gear.Rows.AddRange(
        [
            new() { idx = SwordTableIndex, type = "weapon", atk = 100 }, new() { idx = CapeTableIndex, type = "armor", hp = 100 },
            new() { idx = RingTableIndex, type = "acc", key = "ring" }, new() { idx = BraceletTableIndex, type = "acc", key = "bracelet" },
        ]);
        var accessories = new GearAcc();
        accessories.Rows.AddRange(
        [
            // Each accessory has one effect (fix) and a pet. For 1 to 3 stars, fix_v is the strength of the effect, and v that of the pet's skill.
            new() { idx = RingTableIndex, fix = "hp", fix_v = [10, 20, 30], v = [1, 1, 1] },
            new() { idx = BraceletTableIndex, fix = "dash", fix_v = [-1], v = [1, 1, 1] },
        ]);
        GameTables.LoadOnly(gear, accessories);
        OpenField(CreateSaveWithGear());
        stats = HeroStats.Instance!;
    }

    private static UserData Save => UserDataManager.Instance.Data;

    private static InventoryData Bag => Save.Inventory;

    private static UserData CreateSaveWithGear()
    {
        var save = new UserData { Inventory = { Started = true, WeaponOn = 1, ArmorOn = 2 } };
        save.Inventory.Weapons.Add(new GearItem { Id = 1, Idx = SwordTableIndex });
        save.Inventory.Armors.Add(new GearItem { Id = 2, Idx = CapeTableIndex });
        return save;
    }

    private Dictionary<string, float> ReadStats() => new()
    {
        ["attack"] = stats.Attack, ["health"] = stats.MaxHp, ["rate"] = stats.AtkRate, ["crit"] = stats.Crit,
        ["critical"] = stats.CritDmg, ["reach"] = stats.Range, ["speed"] = stats.Speed, ["guard"] = stats.Guard,
        ["safe"] = stats.Invincible, ["combo"] = stats.Combo, ["dash"] = stats.DashOn ? 1 : 0, ["rest"] = stats.DashCooldown,
        ["mine"] = Hero.Object.Get<HeroGear>()!.MineRate, ["mana"] = Field.Mana.Max, ["regen"] = Field.Mana.Regen,
        ["thrift"] = Field.Mana.Thrift,
    };

    /// <param name="change">What changes for the hero, in the words that <see cref="ApplyStatChange"/> understands.</param>
    /// <param name="expectedStats">All stats that change, with their new values.</param>
    [Theory]
    // The gear that the hero wears at the start gives attack 100 and health 200.
    [InlineData("weapon atk 12.5", "attack 112")]
    [InlineData("weapon atk 13.5", "attack 114")]
    [InlineData("armor aspd 20", "rate 1.2")]
    [InlineData("weapon crit 130", "crit 100")]
    [InlineData("weapon critDmg 25", "critical 175")]
    [InlineData("weapon range 50", "reach 150")]
    [InlineData("armor hp 50", "health 300")]
    [InlineData("armor guard 75", "guard 60")]
    [InlineData("armor inv 0.5", "safe 1.5")]
    [InlineData("armor speed 250", "speed 840")]
    [InlineData("acc atk 10", "attack 110")]
    [InlineData("acc mine 50", "mine 1.5")]
    [InlineData("acc dash -9", "dash 1 rest 1.5")]
    // These two options work only on accessories.
    [InlineData("weapon mine 50", "")]
    [InlineData("armor dash -1", "")]
    [InlineData("wear ring 0", "health 220")]
    [InlineData("wear ring 5", "health 260")]
    [InlineData("wear bracelet 3", "dash 1 rest 4")]
    [InlineData("shiny weapon", "attack 110")]
    [InlineData("shiny armor", "health 210")]
    [InlineData("off weapon", "attack 5")]
    [InlineData("off armor", "health 100")]
    [InlineData("train combo 3", "combo 4")]
    [InlineData("train atk 10", "attack 110")]
    [InlineData("train aspd 10", "rate 1.1")]
    [InlineData("train speed 10", "speed 264")]
    [InlineData("train crit 10", "crit 5")]
    [InlineData("train critDmg 10", "critical 175")]
    [InlineData("train mp 4", "mana 120")]
    [InlineData("train regen 10", "regen 0.02")]
    [InlineData("train thrift 10", "thrift 0.2")]
    [InlineData("camp 4", "attack 105")]
    [InlineData("camp 8", "attack 110 health 220")]
    [InlineData("potion power", "attack 130")]
    [InlineData("potion swift", "rate 1.3")]
    [InlineData("potion wind", "speed 312")]
    [InlineData("potion heal", "")]
    public void GearTrainingCampAndPotionsChangeOnlyTheirOwnStats(string change, string expectedStats)
    {
        var before = ReadStats();
        ApplyStatChange(change);
        RunFrames();
        var changed = ReadStats().Where(stat => before[stat.Key] != stat.Value).Select(static stat => $"{stat.Key} {stat.Value:0.##}");
        Assert.Equal(expectedStats, string.Join(' ', changed));
    }

    /// <summary>The examples of the test above show all possible changes.</summary>
    private static void ApplyStatChange(string change)
    {
        switch (change.Split(' '))
        {
            case ["wear", var key, var stars]:
                Bag.Accs.Add(new GearItem { Id = 9, Idx = key == "ring" ? RingTableIndex : BraceletTableIndex, Star = int.Parse(stars) });
                Bag.AccOn = 9;
                break;
            case ["shiny", var kind]:
                (kind == "weapon" ? Bag.Weapons : Bag.Armors)[0].Shiny = true;
                break;
            case ["off", "weapon"]:
                Bag.WeaponOn = -1;
                break;
            case ["off", _]:
                Bag.ArmorOn = -1;
                break;
            case ["train", var skill, var level]:
                Save.Train.Lv[skill] = int.Parse(level);
                break;
            case ["camp", var level]:
                // Return without a notification: the hero must notice the new level himself.
                Save.Camp.Lv = int.Parse(level);
                return;
            case ["potion", var potion]:
                TrainBalance.StartBuff(potion, seconds: 60);
                return;
            case [var kind, var option, var value]:
                // Options must also work on the second accessory (AccOn2), and when it is missing in the tables.
                const int MissingIdx = 99;
                if (kind == "acc") (Bag.Accs, Bag.AccOn2) = ([new GearItem { Id = 9, Idx = MissingIdx }], 9);
                var wornPiece = (kind switch { "acc" => Bag.Accs, "weapon" => Bag.Weapons, _ => Bag.Armors })[0];
                wornPiece.Opts.Add(new GearOption { Id = option, V = float.Parse(value) });
                break;
        }
        Inventory.NotifyChanged();
    }

    [Fact]
    public void StatsChangeTheHeroOnlyWithinLimits()
    {
        // The values are in per cent, except the last one: it is in seconds.
        ApplyStatChange("armor speed 250");
        ApplyStatChange("armor range 50");
        ApplyStatChange("armor inv 1");
        RunFrames();
        var combat = Hero.Object.Get<HeroCombat>()!;
        // Without a limit, he would walk 240 × 3.5 design pixels in a second. The limit is 720.
        Assert.Equal(GameUnits.HtmlPxToUnits(720), Hero.MoveSpeed);
        Assert.Equal(GameUnits.HtmlPxToUnits(150), combat.Range);
        // Usually he is invincible for one second after a hit. The armour adds another one.
        Assert.Equal(1 + 1, Health.invincible);
        Assert.Equal((100, 1), (combat.Attack, combat.Combo)); // the armour doesn't change these two
        // Without a limit, he would now walk 240 × 0.3 design pixels in a second. The lower limit is 120.
        ApplyStatChange("armor speed -320");
        RunFrames();
        Assert.Equal(GameUnits.HtmlPxToUnits(120), Hero.MoveSpeed);
    }

    [Fact]
    public void LeavingTheCampMakesTheHeroStrongerForFiveMinutes()
    {
        // Two bonuses begin when the hero leaves a camp of a high level. TripOn begins each time, and BlessOn only after a level-up of the camp.
        // Both last for five minutes of real time, also while the game is paused.
        Save.Camp.Lv = 11;
        PutHeroOnOpenGround(1040, 1040, radius: 3);
        var outside = HeroPosition;
        HeroPosition = Field.HomeSpot;
        Save.Camp.BlessPending = true;
        RunFrames();
        var (attack, health) = (stats.Attack, stats.MaxHp);
        HeroPosition = outside;
        RunFrames();
        Assert.Equal((true, true), (stats.TripOn, stats.BlessOn));
        Assert.False(Save.Camp.BlessPending);
        // His gear gives him 100 attack and 200 health. TripOn adds 10 % of both, and BlessOn another 10 % of the attack.
        Assert.Equal((attack + 10 + 10, health + 20), (stats.Attack, stats.MaxHp));

        // After 200 seconds, he leaves the camp again. TripOn now lasts until second 500, but BlessOn still ends at second 300.
        Clock.TimeScale = 0;
        Game.RunFrames(1, step: 200);
        HeroPosition = Field.HomeSpot;
        RunFrames(2);
        HeroPosition = outside;
        RunFrames();
        Game.RunFrames(1, step: 110); // second 310
        RunFrames();
        Assert.Equal((true, false), (stats.TripOn, stats.BlessOn));
        Assert.Equal(attack + 10, stats.Attack);
        Game.RunFrames(1, step: 200); // second 510
        RunFrames();
        Assert.Equal((attack, health), (stats.Attack, stats.MaxHp));
    }

    [Fact]
    public void ChangingGearGivesTheHeroNoExtraHealth()
    {
        var steadyHp = PlayRandomEventsAndReturnHp(changesGear: false);
        // With the same events, changing gear may cost some health, but never give any.
        Assert.InRange(PlayRandomEventsAndReturnHp(changesGear: true), steadyHp - 30, steadyHp + 0.01f);
    }

    /// <summary>Plays 60 random events. With the same seed, they are the same each time.</summary>
    private float PlayRandomEventsAndReturnHp(bool changesGear)
    {
        var (random, hitCount) = (new Random(2), 0);
        OpenField(CreateSaveWithGear());
        ApplyStatChange("wear ring 3");
        Field.HeroHealth!.SetMax(Health.MaxHp, fill: true);
        RunFrames(2);
        for (var i = 0; i < 60; i++)
        {
            switch (random.Next(12))
            {
                case 0:
                    // Restart the game.
                    SceneTree.NotifyQuit();
                    OpenField(UserDataJson.Deserialize<UserData>(UserDataJson.Serialize(Save)));
                    break;
                case 1:
                    TrainBalance.StartBuff("heal", seconds: 1);
                    Game.RunSeconds(1);
                    break;
                case 2:
                    Health.HealPoints(random.Next(20));
                    break;
                case 3 or 4 or 5:
                    hitCount++;
                    if (hitCount % 10 != 0) Health.Dot(9);
                    // A boss fight begins with full health. Here it also keeps the hero from fainting.
                    else Health.SetMax(Health.MaxHp, fill: true);
                    break;
                case var number when changesGear:
                    // Take the armour or the ring off, or put it on again.
                    if (number % 2 == 0) Bag.ArmorOn = Bag.ArmorOn < 0 ? 2 : -1;
                    else Bag.AccOn = Bag.AccOn < 0 ? 9 : -1;
                    Inventory.NotifyChanged();
                    break;
            }
            RunFrames();
        }
        // At the end, he wears everything.
        (Bag.ArmorOn, Bag.AccOn) = (2, 9);
        Inventory.NotifyChanged();
        RunFrames(2);
        return Health.Exact;
    }

    [Fact]
    public void BonusesThatEndTogetherShowTheirMessagesOneAfterTheOther()
    {
        // Two bonuses begin when the hero leaves a camp of a high level after a level-up (BlessPending). They last equally long.
        Save.Camp.Lv = 11;
        Save.Camp.BlessPending = true;
        PutHeroOnOpenGround(1040, 1040, radius: 3);
        var outside = HeroPosition;
        HeroPosition = Field.HomeSpot;
        RunFrames();
        // In a slow frame, the clock moves on between the start of the first and of the second bonus. They must still end in the same frame.
        HeroPosition = outside;
        RunSlowFrame();
        // Wait until the messages about their beginning are gone, and skip most of the five minutes. Both end in the eleven seconds after that.
        Game.RunSeconds(3);
        SkipRealTime(seconds: 290);
        // The test loads no texts, so the game shows their localisation keys with "#".
        Assert.Equal(["#hero_trip_end", TextIcon.Bless + "#hero_bless_end"], PlayAndListMessagesVisibleForASecond(playSeconds: 11));
    }

    private void RunSlowFrame()
    {
        var clock = new SlowClock(Game.ClockSource) { SecondsAddedPerClockRead = 0.05 };
        Clock.SetSource(clock);
        RunFrames();
        clock.SecondsAddedPerClockRead = 0;
    }

    /// <summary>Lets this time pass for the bonuses, which count real time, but not for the game.</summary>
    private void SkipRealTime(float seconds)
    {
        Clock.TimeScale = 0;
        Game.RunFrames(1, step: seconds);
        Clock.TimeScale = 1;
    }

    private IEnumerable<string> PlayAndListMessagesVisibleForASecond(int playSeconds)
    {
        const int FramesPerSecond = 60;
        var visibleMessages = new List<string>();
        for (var frame = 0; frame < playSeconds * FramesPerSecond; frame++)
        {
            RunFrames();
            if (FieldHud.Instance!.HasToast) visibleMessages.Add(FieldHud.Instance.toastText!.Text);
        }
        return visibleMessages.GroupBy(static text => text).Where(static shown => shown.Count() >= FramesPerSecond).Select(static shown => shown.Key);
    }

    /// <summary>A clock that advances by <see cref="SecondsAddedPerClockRead"/> seconds each time it is read, as in a slow frame.</summary>
    private sealed class SlowClock(IClockSource clock) : IClockSource
    {
        private double addedSeconds;

        public double SecondsAddedPerClockRead { get; set; }
        public double RealSecondsSinceStart => clock.RealSecondsSinceStart + (addedSeconds += SecondsAddedPerClockRead);
        public DateTime UtcNow => clock.UtcNow;
        public DateTime LocalNow => clock.LocalNow;
    }

    [Fact]
    public void AHealingPotionRestoresOnePercentEachSecond()
    {
        PutHeroOnOpenGround(1040, 1040, radius: 3);
        // The hero loses 100 of his 200 hit points. The potion gives back 2 each second.
        Health.Dot(amount: 100);
        TrainBalance.StartBuff("heal", seconds: 60);
        Game.RunSeconds(2);
        Assert.Equal(100 + 2 * 2, Health.Exact, 0.1f);
    }
}
