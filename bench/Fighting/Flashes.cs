using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Training;
using Lampwarren.Tests.Fights.Ring;

namespace Lampwarren.Bench.Fighting;

/// <summary>
/// "Flashes [ID [1|2]] [SECONDS]": how often do fights flash? More than three times a second can cause seizures. The careful player
/// of "Bouts" strikes as fast as gear allows, and each fight tells its worst second, by brightness and by red, and what the boss did.
/// </summary>
public static class Flashes
{
    /// <summary>Half of the usual frames: each of them is drawn and looked at.</summary>
    private const float Frame = 1f / 30;

    private const int BestOption = 19;

    private static readonly string[] All = ["slime", "mine", "moss", "queen", "crystal", "penguin", "sanctuary", "twins"];

    public static void Run(string[] args)
    {
        var most = args.Length > 2 ? float.Parse(args[2]) : 400;
        foreach (var id in args.Length > 0 ? [args[0]] : All)
            foreach (var diff in args.Length > 1 ? [int.Parse(args[1])] : (int[])[1, 2]) Fight(id, diff, most);
    }

    private static void Fight(string id, int diff, float most)
    {
        using var stage = new FilmStage(shrink: FlashMeter.Shrink);
        stage.Field.Spawner!.maxPerChunk = 0;
        Rand.SeedAll(1);
        FairGear.Earn(id.StartsWith("hell", StringComparison.Ordinal) ? "twins" : id, diff, trained: true);
        UserDataManager.Instance.Data.Train.Lv["aspd"] = 30;
        foreach (var piece in (GearItem?[])[Inventory.EquippedWeapon, Inventory.EquippedArmor, AccBalance.Worn(1), AccBalance.Worn(2)])
            if (piece != null) piece.Opts = [new GearOption { Id = "aspd", V = BestOption }];
        TrainBalance.StartBuff("swift", most);
        TrainBalance.NotifyChanged();
        stage.Skip(2);
        FightRing.Meet(stage.Field, id, diff);
        stage.Skip(30);
        while (BossFight.Instance!.Core is not { WakeT: <= 0, HeroOff: false }) stage.Skip(1);
        var (boss, health, hero, began) = (BossFight.Instance.Core!, stage.Field.HeroHealth!, new CarefulHero(), Clock.Time);
        var (bright, red) = (new Worst(new FlashMeter(red: false)), new Worst(new FlashMeter(red: true)));
        // Until the last blow has faded.
        for (var after = 0f; after < 1.5f && Clock.Time - began < most; after += boss.Over ? Frame : 0)
        {
            if (!boss.Over) hero.Step(boss);
            if (health.Hp < health.MaxHp / 2) health.Heal(1);
            stage.SkipFrame(Frame);
            var (picture, time) = (stage.Shot(), Clock.Time - began);
            bright.Look(picture, time, boss.State);
            red.Look(picture, time, boss.State);
        }
        CarefulHero.Press(default);
        Console.WriteLine($"{id,-10} {diff}  {Clock.Time - began,4:0} s  blows ×{HeroStats.Instance!.AtkRate:0.00}\n    bright {bright}\n    red    {red}");
    }

    /// <summary>The worst second in each of the boss's states.</summary>
    private sealed class Worst(FlashMeter meter)
    {
        private readonly Dictionary<string, int> most = [];

        public void Look(Texture picture, float time, string state) =>
            most[state] = Math.Max(most.GetValueOrDefault(state), meter.Look(picture, time));

        public override string ToString() =>
            $"{most.Values.Max()} a second ({string.Join(", ", most.OrderByDescending(static m => m.Value).Take(4).Select(static m => $"{m.Key} {m.Value}"))})";
    }
}
