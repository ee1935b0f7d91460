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
/// "Flashes [ID [1|2 [SECONDS]]]" counts how often boss fights flash, on normal (1) or hard (2). More than three flashes a second can cause
/// seizures. The <see cref="CarefulHero"/> attacks as fast as gear allows. For each fight it prints the most flashes in one second, by
/// brightness and by red, and the boss's state at that time.
/// </summary>
[Command("Flashes")]
public static class ScreenFlashReport
{
    /// <summary>Half of the usual frame rate, because each frame has to be drawn and examined.</summary>
    private const float FrameSeconds = 1f / 30;

    private const int MaxAttackSpeedSkillLevel = 30, MaxAttackSpeedBonusPercent = 19;

    private static readonly string[] TestedBossIds = ["slime", "mine", "moss", "queen", "crystal", "penguin", "sanctuary", "twins"];

    public static void Run(string[] args)
    {
        var maxSeconds = args.Length > 2 ? float.Parse(args[2]) : 400;
        string[] ids = args.Length > 0 ? [args[0]] : TestedBossIds;
        int[] diffs = args.Length > 1 ? [int.Parse(args[1])] : [1, 2];
        foreach (var id in ids)
            foreach (var diff in diffs) FightAndPrintFlashes(id, diff, maxSeconds);
    }

    private static void FightAndPrintFlashes(string bossId, int difficulty, float maxSeconds)
    {
        using var stage = new FilmStage(shrink: ScreenFlashMeter.PictureShrinkFactor);
        stage.Field.Spawner!.maxPerChunk = 0;
        Rand.SeedAll(1);
        BossFightFilm.GiveGearForBoss(bossId, difficulty);
        GiveHighestAttackSpeed(potionSeconds: maxSeconds);
        stage.FastForward(2);
        var boss = BossFightFilm.StartFight(stage, bossId, difficulty);
        var (health, hero, began) = (stage.Field.HeroHealth!, new CarefulHero(), Clock.Time);
        var byBrightness = new MostFlashesByState(new ScreenFlashMeter(measuresRed: false));
        var byRed = new MostFlashesByState(new ScreenFlashMeter(measuresRed: true));
        // Go on until the effects of the last hit have disappeared.
        const float SecondsAfterFight = 1.5f;
        var secondsAfter = 0f;
        while (secondsAfter < SecondsAfterFight && Clock.Time - began < maxSeconds)
        {
            if (!boss.Over) hero.MoveHero(boss);
            // Keep the hero alive, so that the fight shows everything.
            if (health.Hp < health.MaxHp / 2) health.Heal(share: 1);
            // TakePicture draws the frame.
            stage.PlayFrameWithoutDrawing(FrameSeconds);
            var (picture, time) = (stage.TakePicture(), Clock.Time - began);
            byBrightness.AddPicture(picture, time, boss.State);
            byRed.AddPicture(picture, time, boss.State);
            if (boss.Over) secondsAfter += FrameSeconds;
        }
        CarefulHero.PressDirectionKeys(default);
        Console.WriteLine($"{bossId,-10} {difficulty}  {Clock.Time - began,4:0} s, hits {HeroStats.Instance!.AtkRate:0.00} times as fast\n"
            + $"    by brightness {byBrightness}\n    by red        {byRed}");
    }

    private static void GiveHighestAttackSpeed(float potionSeconds)
    {
        UserDataManager.Instance.Data.Train.Lv["aspd"] = MaxAttackSpeedSkillLevel;
        foreach (var piece in (GearItem?[])[Inventory.EquippedWeapon, Inventory.EquippedArmor, AccBalance.Worn(1), AccBalance.Worn(2)])
            if (piece != null) piece.Opts = [new GearOption { Id = "aspd", V = MaxAttackSpeedBonusPercent }];
        TrainBalance.StartBuff("swift", potionSeconds);
        TrainBalance.NotifyChanged();
    }

    private sealed class MostFlashesByState(ScreenFlashMeter meter)
    {
        private readonly Dictionary<string, int> mostFlashesByState = [];

        public void AddPicture(Texture picture, float time, string state) =>
            mostFlashesByState[state] = Math.Max(mostFlashesByState.GetValueOrDefault(state), meter.AddPictureAndCountFlashes(picture, time));

        public override string ToString()
        {
            var worstStates = mostFlashesByState.OrderByDescending(static m => m.Value).Take(4).Select(static m => $"{m.Key} {m.Value}");
            return $"at most {mostFlashesByState.Values.Max()} flashes a second ({string.Join(", ", worstStates)})";
        }
    }
}
