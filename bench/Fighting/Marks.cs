using System.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Tests.Fights.Ring;

namespace Lampwarren.Bench.Fighting;

/// <summary>
/// "Marks [ID] [1|2] [SECONDS]": does a boss strike where it said it would? A hero whom nothing fells stands on random places
/// for five minutes, or so long. It counts each attack's blows, those on ground that wasn't red before, and red ground that went
/// away without a blow. It fails on blows that <see cref="Unmarked"/> doesn't know.
/// </summary>
public static class Marks
{
    private const float Stays = 2.6f;

    /// <summary>The mark of a blow may end so long before it, or the blow so long after the mark.</summary>
    private const float Soon = 0.25f;

    /// <summary>Blows that no red ground tells of, and what tells of them.</summary>
    private static readonly Dictionary<string, string> Unmarked = new()
    {
        ["TouchHero"] = "the body itself",
        ["moss Storm"] = "all ground but the green",
        ["queen Sting"] = "the ring of bees itself",
        ["queen StepWalls"] = "red until the wall sets out, then its bees",
        ["queen StepShots"] = "the bee, which shook before it flew",
        ["crystal StepSpikes"] = "rays while it aims, then the spikes themselves",
        ["penguin StepGusts"] = "the snowballs, which ride on the wind",
        ["penguin StepFreezing"] = "the ice that holds him already",
        ["sanctuary StepWaves"] = "red until the ring sets out, then its light",
        ["twins AwaitBurst"] = "all ground but the shadow, under a burning sky",
    };

    public static void Run(string[] args)
    {
        string[] ids = args.Length > 0 ? [args[0]] : Fights.All;
        int[] diffs = args.Length > 1 ? [int.Parse(args[1])] : [1, 2];
        var lasts = args.Length > 2 ? float.Parse(args[2]) : 300;
        using var game = new HeadlessGame();
        var field = CaveShots.OpenField(7);
        field.Spawner!.maxPerChunk = 0;
        game.RunFrames(2);
        Console.WriteLine($"{"",-14}{"attack",-18}{"blows",6}{"unmarked",10}{"mark alone",12}");
        foreach (var id in ids)
        {
            foreach (var diff in diffs)
            {
                if (diff == 2 && id.StartsWith("hell", StringComparison.Ordinal)) continue;
                var watch = new Watch(field, id);
                watch.Play(game, diff, lasts);
                foreach (var (attack, seen) in watch.Attacks.OrderBy(static a => a.Key, StringComparer.Ordinal))
                {
                    var why = Unmarked.GetValueOrDefault(attack) ?? Unmarked.GetValueOrDefault($"{id} {attack}");
                    Console.WriteLine($"{id,-11}{diff,-3}{attack,-18}{seen.Blows,6}{seen.Unmarked,10}{seen.Alone,12}  {(seen.Unmarked > 0 ? why ?? "FAULT" : "")}");
                    if (seen.Unmarked > 0 && why == null) Environment.ExitCode = 1;
                }
            }
        }
    }

    private sealed class Seen
    {
        /// <summary>The last is red ground that went away without a blow; it goes by the boss's state.</summary>
        public int Blows, Unmarked, Alone;

        public float Last = float.MinValue;
    }

    private sealed class Watch(GameField field, string id)
    {
        private Vector2 spot;
        private float cameAt, redSince = float.NaN, redUntil = float.MinValue, rimUntil = float.MinValue, struckAt = float.MinValue, goneAt = float.NaN;
        private string redIn = "";

        /// <summary>Who comes when the ground is red already may have come after the blow.</summary>
        private bool sawItClean;

        public Dictionary<string, Seen> Attacks { get; } = [];

        private static BossCore? Boss => BossFight.Instance!.Core;

        private static float Now => Clock.Time - default(Instant);

        public void Play(HeadlessGame game, int diff, float lasts)
        {
            Rand.SeedAll(diff);
            field.HeroHealth!.Hurted += Struck;
            for (var fought = 0f; fought < lasts;)
            {
                if (Boss is not { Over: false, HeroOff: false, WakeT: <= 0 } boss)
                {
                    if (!BossFight.Fighting) Meet(game, diff);
                    game.RunFrames();
                    continue;
                }
                Stand(boss);
                Anger(boss, fought > lasts / 3);
                game.RunFrames();
                fought += Clock.Delta;
                if (Boss == boss) Look(boss);
            }
            field.HeroHealth.Hurted -= Struck;
            field.Teleport(field.HomeSpot);
            game.RunSeconds(4);
        }

        private static bool IsRed(Color c) => c is { A: > 0.1f, R: > 0.6f } && c.R > 1.8f * c.G && c.R > 1.5f * c.B;

        /// <summary>Who struck: the method of the brain that told the hero's loss.</summary>
        private static string Attack(BossCore boss)
        {
            foreach (var frame in new StackTrace().GetFrames())
            {
                if (frame.GetMethod() is not { DeclaringType: { } type } method || method.Name is "Hurt" or "Hit" or "Strike") continue;
                if (type.IsSubclassOf(typeof(BossBrain))) return method.Name.StartsWith("Update", StringComparison.Ordinal) ? boss.State : method.Name;
                if (type == typeof(BossCore)) return "TouchHero";
            }
            return "";
        }

        private void Meet(HeadlessGame game, int diff)
        {
            field.Teleport(field.HomeSpot);
            game.RunSeconds(1);
            CheatFlags.God = false;
            FightRing.Meet(field, id, diff);
            game.RunUntil(static () => BossFight.Fighting);
        }

        private void Stand(BossCore boss)
        {
            var health = field.HeroHealth!;
            health.SetMax(1_000_000, fill: true);
            health.ClearInvincible();
            if (Now - cameAt > Stays || spot == default)
            {
                (spot, cameAt, redSince, goneAt) = (Place(boss), Now, float.NaN, float.NaN);
                (redUntil, rimUntil, sawItClean) = (float.MinValue, float.MinValue, false);
            }
            field.Hero!.Object.WorldPosition = boss.Paint.U(spot.X, spot.Y);
        }

        /// <summary>Anywhere, but not in the boss.</summary>
        private static Vector2 Place(BossCore boss)
        {
            while (true)
            {
                var (a, b) = (BossBrain.Area.Min, BossBrain.Area.Max);
                var at = new Vector2(Rand.Looks.NextFloat(a.X, b.X), Rand.Looks.NextFloat(a.Y, b.Y));
                if (BossBrain.Flat(at, new(boss.X, boss.Y)) > boss.Def.Foot.X + 60) return at;
            }
        }

        /// <summary>Calm at first, then in a rage that never ends.</summary>
        private static void Anger(BossCore boss, bool angry)
        {
            if (!angry) boss.Hp = boss.Max;
            else if (boss.Phase == 1 && boss.Hp > 0.3f * boss.Max) boss.Damage((int)(0.05f * boss.Max), false, false, isMinor: true);
            else boss.Hp = MathF.Max(boss.Hp, 0.25f * boss.Max);
        }

        private void Struck(int amount, Vector2 from)
        {
            // Neither a helper nor another blow shields him from this one.
            field.HeroHealth!.ClearInvincible();
            if (Boss is not { } boss || Attack(boss) is not { Length: > 0 } attack) return;
            struckAt = Now;
            if (!Attacks.TryGetValue(attack, out var seen)) Attacks[attack] = seen = new Seen();
            var same = Now - seen.Last < Soon;
            seen.Last = Now;
            // Nobody warned him who has only just been put there.
            if (same || Now - cameAt < Soon) return;
            seen.Blows++;
            if (Now - rimUntil > Soon && RedAround(boss, new(boss.HeroX, boss.HeroY)) == 0) seen.Unmarked++;
        }

        /// <summary>On how many sides of a point the ground is red: round marks are painted with corners, nobody can tell on their very edge.</summary>
        private static int RedAround(BossCore boss, Vector2 at)
        {
            const float Edge = 3;
            var sides = 0;
            for (var i = 0; i < 4; i++)
                if (boss.Paint.Floor.Covers(BossBrain.GetPointAt(at.X, at.Y, i * MathF.PI / 2, Edge), IsRed)) sides++;
            return sides;
        }

        /// <summary>Red ground under him must end with a blow.</summary>
        private void Look(BossCore boss)
        {
            var now = Now;
            var red = RedAround(boss, spot);
            if (red > 0) rimUntil = now;
            if (red == 4)
            {
                if (float.IsNaN(redSince) && sawItClean) redSince = now;
                (redUntil, goneAt, redIn) = (now, float.NaN, boss.State);
                return;
            }
            sawItClean = true;
            if (float.IsNaN(redSince)) return;
            if (float.IsNaN(goneAt)) goneAt = now;
            if (now - goneAt < Soon) return;
            if (struckAt < redSince && boss.State != "roar")
            {
                if (!Attacks.TryGetValue(redIn, out var seen)) Attacks[redIn] = seen = new Seen();
                seen.Alone++;
            }
            (redSince, goneAt) = (float.NaN, float.NaN);
        }
    }
}
