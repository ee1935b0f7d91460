using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Rules.Training;
using Lampwarren.Tests.Fights.Ring;

namespace Lampwarren.Bench.Fighting;

/// <summary>
/// "Bouts ID [1|2] [ROUNDS] [bare] [alone]": a careful player against a boss, with what he has when the missions send him there: the
/// gear and the camp that they asked for, some training, and a healing potion once somebody sells them. "bare" leaves out the
/// last two, "alone" his companions. Tells how long it takes and which states of the boss cost him what; a "!" marks its rage.
/// </summary>
public static class Bouts
{
    private const float AtMost = 400;

    public static void Run(string[] args)
    {
        var id = args[0];
        var diff = args.Length > 1 ? int.Parse(args[1]) : 1;
        var rounds = args.Length > 2 ? int.Parse(args[2]) : 5;
        var bare = args.Contains("bare");
        using var game = new HeadlessGame();
        var field = CaveShots.OpenField(7);
        field.Spawner!.maxPerChunk = 0;
        game.Frames(2);
        var data = UserDataManager.Instance.Data;
        FairGear.Earn(id, diff, trained: !bare);
        if (args.Contains("alone")) (data.Inventory.AccOn, data.Inventory.AccOn2) = (-1, -1);
        TrainBalance.NotifyChanged();
        var blessed = data.Camp.BlessPending;
        game.Frames(2);
        Console.WriteLine($"{id}: {HeroStats.Instance}");
        var (won, time) = (0, 0f);
        for (var round = 0; round < rounds; round++)
        {
            Rand.Seed(round);
            data.Camp.BlessPending = blessed;
            field.Teleport(Lampwarren.Game.World.WorldGenerator.CampCenter);
            game.Frames(2);
            if (Fight(game, field, id, diff, potion: !bare && data.Camp.Lv >= TrainBalance.PotionLv) is not { } took) continue;
            won++;
            time += took;
        }
        Console.WriteLine($"{id}: won {won} of {rounds}, in {time / Math.Max(won, 1):0} s");
    }

    /// <summary>How long he took, or null when he lost.</summary>
    private static float? Fight(HeadlessGame game, GameField field, string id, int diff, bool potion)
    {
        field.Save!.Data.HellDoors.Clear();
        if (!BossFight.Instance!.TestFight(id, diff)) FightRing.Meet(field, id, diff);
        game.Until(static () => BossFight.Fighting && BossFight.Instance!.Core is { WakeT: <= 0 });
        var (boss, health, hero) = (BossFight.Instance!.Core!, field.HeroHealth!, new CarefulHero());
        health.Heal(1);
        var (began, hits) = (Clock.Time, new List<string>());
        void Note(int amount, Vector2 from) => hits.Add($"{boss.State}{(boss.Phase == 2 ? "!" : "")} {amount}");
        health.Hurted += Note;
        while (!boss.Over && Clock.Time - began < AtMost)
        {
            if (potion && health.Hp < health.MaxHp * 0.6f)
            {
                TrainBalance.StartBuff("heal", TrainBalance.Pot("heal")!.Dur);
                potion = false;
            }
            hero.Step(boss);
            game.Frames();
        }
        health.Hurted -= Note;
        CarefulHero.Press(default);
        var took = (float)(Clock.Time - began);
        Console.WriteLine($"{(boss.Won ? "won " : "LOST")} after {took,3:0} s, boss {boss.Hp,5:0} of {boss.Max:0}, "
            + $"hero {health.Hp,3} of {health.MaxHp}: {string.Join(", ", hits)}");
        var won = boss.Won;
        game.Seconds(3);
        while (health.IsDown)
        {
            PopupManager.Instance.CloseAll();
            game.Frames();
        }
        TrainBalance.StartBuff("heal", 0);
        return won ? took : null;
    }
}
