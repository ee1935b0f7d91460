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
/// "Flashes [ID [1|2 [SECONDS]]]" counts how often boss fights flash, because more than three flashes a second can cause seizures. The
/// <see cref="CarefulHero"/> strikes as fast as gear allows. For each fight it prints the most flashes in one second, by brightness and
/// by red, and the boss's state at that time.
/// </summary>
public static class Flashes
{
    /// <summary>Half of the usual frame rate, because each frame has to be drawn and examined.</summary>
    private const float FrameSeconds = 1f / 30;

    private const int BestSpeedBonus = 19;

    private static readonly string[] Bosses = ["slime", "mine", "moss", "queen", "crystal", "penguin", "sanctuary", "twins"];

    public static void Run(string[] args)
    {
        var longest = args.Length > 2 ? float.Parse(args[2]) : 400;
        string[] ids = args.Length > 0 ? [args[0]] : Bosses;
        int[] diffs = args.Length > 1 ? [int.Parse(args[1])] : [1, 2];
        foreach (var id in ids)
            foreach (var diff in diffs) Fight(id, diff, longest);
    }

    private static void Fight(string id, int diff, float longest)
    {
        using var stage = new FilmStage(shrink: FlashMeter.Shrink);
        stage.Field.Spawner!.maxPerChunk = 0;
        Rand.SeedAll(1);
        FairGear.GiveGearFor(id.StartsWith("hell", StringComparison.Ordinal) ? "twins" : id, diff, trained: true);
        UserDataManager.Instance.Data.Train.Lv["aspd"] = 30;
        foreach (var piece in (GearItem?[])[Inventory.EquippedWeapon, Inventory.EquippedArmor, AccBalance.Worn(1), AccBalance.Worn(2)])
            if (piece != null) piece.Opts = [new GearOption { Id = "aspd", V = BestSpeedBonus }];
        TrainBalance.StartBuff("swift", longest);
        TrainBalance.NotifyChanged();
        stage.SkipFrames(2);
        FightRing.GoToBoss(stage.Field, id, diff);
        stage.SkipFrames(30);
        while (BossFight.Instance!.Core is not { WakeT: <= 0, HeroOff: false }) stage.SkipFrames(1);
        var (boss, health, hero, began) = (BossFight.Instance.Core!, stage.Field.HeroHealth!, new CarefulHero(), Clock.Time);
        var (byBrightness, byRed) = (new Worst(new FlashMeter(red: false)), new Worst(new FlashMeter(red: true)));
        // Go on until the effects of the last hit have disappeared.
        for (var after = 0f; after < 1.5f && Clock.Time - began < longest; after += boss.Over ? FrameSeconds : 0)
        {
            if (!boss.Over) hero.Step(boss);
            if (health.Hp < health.MaxHp / 2) health.Heal(1);
            stage.SkipFrame(FrameSeconds);
            var (picture, time) = (stage.TakePicture(), Clock.Time - began);
            byBrightness.AddPicture(picture, time, boss.State);
            byRed.AddPicture(picture, time, boss.State);
        }
        CarefulHero.PressDirectionKeys(default);
        Console.WriteLine($"{id,-10} {diff}  {Clock.Time - began,4:0} s, hits {HeroStats.Instance!.AtkRate:0.00} times as fast\n    by brightness {byBrightness}\n    by red        {byRed}");
    }

    /// <summary>Most flashes within one second for each state of the boss.</summary>
    private sealed class Worst(FlashMeter meter)
    {
        private readonly Dictionary<string, int> mostPerState = [];

        public void AddPicture(Texture picture, float time, string state) =>
            mostPerState[state] = Math.Max(mostPerState.GetValueOrDefault(state), meter.AddPicture(picture, time));

        public override string ToString() =>
            $"at most {mostPerState.Values.Max()} flashes a second ({string.Join(", ", mostPerState.OrderByDescending(static m => m.Value).Take(4).Select(static m => $"{m.Key} {m.Value}"))})";
    }
}
