/*
 * Plays a boss several times in one headless game and prints one line per round. Run gives the
 * hero a weapon and an armor piece of the tier, then calls Fight once per round. Fight starts the
 * boss, steps a CarefulHero before each frame and collects the hits through the Hurted event. The
 * rounds share the game, the field and the hero, so Fight has to put the hero back on his feet
 * before it returns.
 */
using Lampwarren.Bench.Fighting;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Rules.Gear;

namespace Lampwarren.Bench;

/// <summary>
/// "Bouts ID TIER [1|2] [ROUNDS]": a careful player with sword and cape of a tier, and nothing else, against a boss. Tells how
/// long it takes and which states of the boss cost him what; a "!" marks its rage.
/// </summary>
public static class Bouts
{
    private const float AtMost = 400;

    public static void Run(string[] args)
    {
        var (id, tier) = (args[0], int.Parse(args[1]));
        var diff = args.Length > 2 ? int.Parse(args[2]) : 1;
        using var game = new HeadlessGame();
        // The missions ask for the camp first.
        var field = CaveShots.OpenField(7, prepare: data => data.Camp.Lv = tier < 4 ? 3 : tier + 1);
        // With a limit of zero, no spawned monsters join the bout.
        field.Spawner!.maxPerChunk = 0;
        game.Frames(2);
        foreach (var kind in (CraftBalance.Cat[])[CraftBalance.Cat.Weapon, CraftBalance.Cat.Armor])
        {
            // Equip gets only the id, so the piece has to be in the list first.
            var piece = CraftBalance.MakeGear(kind, tier);
            CraftBalance.List(kind).Add(piece);
            CraftBalance.Equip(kind, piece.Id);
        }
        game.Frames(2);
        Console.WriteLine(HeroStats.Instance);
        for (var round = 0; round < (args.Length > 3 ? int.Parse(args[3]) : 5); round++)
        {
            // Round 0 always starts from seed 0, round 1 from seed 1, whatever the round before
            // has used up.
            Rand.Seed(round);
            Fight(game, field, id, diff);
        }
    }

    private static void Fight(HeadlessGame game, GameField field, string id, int diff)
    {
        BossFight.Instance!.TestFight(id, diff);
        game.Until(static () => BossFight.Instance.Core is { WakeT: <= 0 });
        var (boss, health, hero) = (BossFight.Instance.Core!, field.HeroHealth!, new CarefulHero());
        var (began, hits) = (Clock.Time, new List<string>());
        // A hit of 12 during the state "roar" in phase 2 becomes "roar! 12".
        void Note(int amount, Vector2 from) => hits.Add($"{boss.State}{(boss.Phase == 2 ? "!" : "")} {amount}");
        health.Hurted += Note;
        while (!boss.Over && Clock.Time - began < AtMost)
        {
            hero.Step(boss);
            game.Frames();
        }
        // The health component outlives the bout. If Note stayed subscribed, it would go on
        // filling this round's list in the next one.
        health.Hurted -= Note;
        CarefulHero.Press(default);
        Console.WriteLine($"{(boss.Won ? "won " : "LOST")} after {Clock.Time - began,3:0} s, boss {boss.Hp,5:0} of {boss.Max:0}, "
            + $"hero {health.Hp,3} of {health.MaxHp}: {string.Join(", ", hits)}");
        game.Seconds(3);
        while (health.IsDown)
        {
            PopupManager.Instance.CloseAll();
            game.Frames();
        }
    }
}
