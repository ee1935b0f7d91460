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
/// "Marks [ID [1|2 [SECONDS]]]" tests whether a boss hits only where the ground was red before. An invincible hero stands on random spots,
/// by default for five minutes. For each attack it prints the number of hits, the hits on ground that wasn't red before, and how often red
/// ground disappeared without a hit. It fails on hits without red ground if <see cref="OtherWarnings"/> doesn't contain their attack.
/// </summary>
public static class Marks
{
    private const float SecondsPerSpot = 2.6f;

    /// <summary>A warning may end this many seconds before its hit or begin to fade after it.</summary>
    private const float SameHitSeconds = 0.25f;

    /// <summary>Attacks without red ground, and what warns the player of them instead.</summary>
    private static readonly Dictionary<string, string> OtherWarnings = new()
    {
        ["TouchHero"] = "the boss's body",
        ["moss Storm"] = "everything except green ground",
        ["queen Sting"] = "the ring of bees",
        ["queen StepWalls"] = "red ground until the wall of bees starts",
        ["queen StepShots"] = "the bee shakes before it flies",
        ["crystal StepSpikes"] = "rays while it aims, then the spikes",
        ["penguin StepGusts"] = "the snowballs in the wind",
        ["penguin StepFreezing"] = "the ice that already holds him",
        ["sanctuary StepWaves"] = "red ground until the ring of light starts",
        ["twins AwaitBurst"] = "the burning sky, everywhere except in the shadow",
    };

    public static void Run(string[] args)
    {
        string[] ids = args.Length > 0 ? [args[0]] : Fights.AllBosses;
        int[] diffs = args.Length > 1 ? [int.Parse(args[1])] : [1, 2];
        var seconds = args.Length > 2 ? float.Parse(args[2]) : 300;
        using var game = new HeadlessGame();
        var field = CaveShots.OpenField(7);
        field.Spawner!.maxPerChunk = 0;
        game.RunFrames(2);
        Console.WriteLine($"{"",-14}{"attack",-18}{"hits",6}{"no warning",12}{"warning only",14}");
        foreach (var id in ids)
        {
            foreach (var diff in diffs)
            {
                if (diff == 2 && id.StartsWith("hell", StringComparison.Ordinal)) continue;
                var watch = new Watch(field, id);
                watch.Play(game, diff, seconds);
                foreach (var (attack, count) in watch.Attacks.OrderBy(static a => a.Key, StringComparer.Ordinal))
                {
                    var otherWarning = OtherWarnings.GetValueOrDefault(attack) ?? OtherWarnings.GetValueOrDefault($"{id} {attack}");
                    var explanation = count.HitsWithoutWarning > 0 ? otherWarning ?? "FAULT" : "";
                    Console.WriteLine($"{id,-11}{diff,-3}{attack,-18}{count.Hits,6}{count.HitsWithoutWarning,12}{count.WarningsWithoutHit,14}  {explanation}");
                    if (explanation == "FAULT") Environment.ExitCode = 1;
                }
            }
        }
    }

    private sealed class AttackCount
    {
        /// <summary><see cref="WarningsWithoutHit"/> are counted for the boss's state, because no attack is known for them.</summary>
        public int Hits, HitsWithoutWarning, WarningsWithoutHit;

        public float LastHit = float.MinValue;
    }

    /// <summary>Red ground on all four sides of the hero.</summary>
    private sealed class Warning(float began)
    {
        public float Began { get; } = began;

        /// <summary>What the boss did while the ground was red.</summary>
        public string State { get; set; } = "";

        /// <summary>When the red disappeared, or null while it is visible.</summary>
        public float? GoneAt { get; set; }
    }

    /// <summary>Lets a boss attack a hero who stands still, and compares each hit with what the ground showed before. Times are in seconds.</summary>
    private sealed class Watch(GameField field, string id)
    {
        private Vector2 heroSpot;
        private float arrivedAt, lastHitAt = float.MinValue;

        /// <summary>The last warning at the hero's spot, until its hit had time to come.</summary>
        private Warning? warning;

        /// <summary>When at least one side of the hero's spot was red for the last time.</summary>
        private float lastRedAt = float.MinValue;

        /// <summary>False while the ground has been red since the hero came: the hit may have been before he came.</summary>
        private bool sawUnmarkedGround;

        public Dictionary<string, AttackCount> Attacks { get; } = [];

        private static BossCore? Boss => BossFight.Instance!.Core;

        private static float Now => Clock.Time - default(Instant);

        /// <summary>
        /// Lets the boss attack for this many seconds, and checks in each frame whether the ground warns of its hits. After a third of the time
        /// the boss is enraged.
        /// </summary>
        public void Play(HeadlessGame game, int diff, float seconds)
        {
            Rand.SeedAll(diff);
            field.HeroHealth!.Hurted += OnHeroHurt;
            for (var fought = 0f; fought < seconds;)
            {
                if (Boss is not { Over: false, IsIgnoringHero: false, IsWakingUp: false } boss)
                {
                    if (!BossFight.Fighting) StartFight(game, diff);
                    game.RunFrames();
                    continue;
                }
                PlaceHero(boss);
                SetBossHealth(boss, isEnraged: fought > seconds / 3);
                game.RunFrames();
                fought += Clock.Delta;
                if (Boss == boss) CheckGround(boss);
            }
            field.HeroHealth.Hurted -= OnHeroHurt;
            field.Teleport(field.HomeSpot);
            game.RunSeconds(4);
        }

        private AttackCount GetCount(string attack)
        {
            if (!Attacks.TryGetValue(attack, out var count))
            {
                count = new AttackCount();
                Attacks[attack] = count;
            }
            return count;
        }

        private static bool IsRed(Color c) => c is { A: > 0.1f, R: > 0.6f } && c.R > 1.8f * c.G && c.R > 1.5f * c.B;

        /// <summary>
        /// Returns the name of the attack that is hurting the hero now. Nothing else tells which attack it is, so the name is read from the call
        /// stack: it is the method of the boss's brain, or the boss's state if that method is shared by all its attacks.
        /// </summary>
        private static string FindAttackName(BossCore boss)
        {
            foreach (var frame in new StackTrace().GetFrames())
            {
                if (frame.GetMethod() is not { DeclaringType: { } type } method || method.Name is "Hurt" or "Hit" or "Strike") continue;
                if (type.IsSubclassOf(typeof(BossBrain))) return method.Name.StartsWith("Update", StringComparison.Ordinal) ? boss.State : method.Name;
                if (type == typeof(BossCore)) return "TouchHero";
            }
            return "";
        }

        private void StartFight(HeadlessGame game, int diff)
        {
            field.Teleport(field.HomeSpot);
            game.RunSeconds(1);
            CheatFlags.God = false;
            FightRing.GoToBoss(field, id, diff);
            game.RunUntil(static () => BossFight.Fighting);
        }

        /// <summary>Keeps the hero at his spot, and chooses a new one from time to time.</summary>
        private void PlaceHero(BossCore boss)
        {
            var health = field.HeroHealth!;
            health.SetMax(1_000_000, fill: true);
            health.ClearInvincible();
            if (Now - arrivedAt > SecondsPerSpot || heroSpot == default)
            {
                (heroSpot, arrivedAt) = (ChooseSpot(boss), Now);
                // Forget what the ground showed at the spot before.
                (warning, lastRedAt, sawUnmarkedGround) = (null, float.MinValue, false);
            }
            field.Hero!.Object.WorldPosition = boss.Paint.U(heroSpot.X, heroSpot.Y);
        }

        /// <summary>Returns a random spot that isn't inside the boss.</summary>
        private static Vector2 ChooseSpot(BossCore boss)
        {
            while (true)
            {
                var (a, b) = (BossBrain.Area.Min, BossBrain.Area.Max);
                var at = new Vector2(Rand.Visuals.NextFloat(a.X, b.X), Rand.Visuals.NextFloat(a.Y, b.Y));
                if (BossBrain.Flat(at, new(boss.X, boss.Y)) > boss.Def.Foot.X + 60) return at;
            }
        }

        /// <summary>
        /// Keeps the boss alive. At first it always has full health. To enrage it, this hurts it in steps until its rage begins, and then keeps a
        /// quarter of its health.
        /// </summary>
        private static void SetBossHealth(BossCore boss, bool isEnraged)
        {
            if (!isEnraged) boss.Hp = boss.Max;
            else if (boss.Phase == 1 && boss.Hp > 0.3f * boss.Max) boss.Damage((int)(0.05f * boss.Max), isComboEnd: false, isCritical: false, isMinor: true);
            else boss.Hp = MathF.Max(boss.Hp, 0.25f * boss.Max);
        }

        /// <summary>Counts the hit. It has no warning if the ground isn't red now and wasn't a moment ago.</summary>
        private void OnHeroHurt(int amount, Vector2 from)
        {
            // Otherwise the hero would be invincible for a moment, and a second hit wouldn't count.
            field.HeroHealth!.ClearInvincible();
            if (Boss is not { } boss || FindAttackName(boss) is not { Length: > 0 } attack) return;
            lastHitAt = Now;
            var attackCount = GetCount(attack);
            var isSameHit = Now - attackCount.LastHit < SameHitSeconds;
            attackCount.LastHit = Now;
            // The hero was put here a moment ago, so the warning may have been before.
            if (isSameHit || Now - arrivedAt < SameHitSeconds) return;
            attackCount.Hits++;
            var wasRed = Now - lastRedAt <= SameHitSeconds;
            if (!wasRed && CountRedSides(boss, new(boss.HeroX, boss.HeroY)) == 0) attackCount.HitsWithoutWarning++;
        }

        /// <summary>
        /// Returns on how many of four sides of a point the ground is red. Round warnings are painted as polygons, so a point at their very
        /// edge proves nothing.
        /// </summary>
        private static int CountRedSides(BossCore boss, Vector2 at)
        {
            const float Edge = 3;
            var sides = 0;
            for (var i = 0; i < 4; i++)
                if (boss.Paint.Floor.Covers(BossBrain.GetPointAt(at.X, at.Y, i * MathF.PI / 2, Edge), IsRed)) sides++;
            return sides;
        }

        /// <summary>
        /// Looks at the ground below the hero, and counts warnings after which no hit came: the ground was red on all four sides of him, and then
        /// not any more.
        /// </summary>
        private void CheckGround(BossCore boss)
        {
            var redSides = CountRedSides(boss, heroSpot);
            if (redSides > 0) lastRedAt = Now;
            if (redSides == 4)
            {
                if (sawUnmarkedGround) warning ??= new Warning(began: Now);
                if (warning != null) (warning.State, warning.GoneAt) = (boss.State, null);
                return;
            }
            sawUnmarkedGround = true;
            if (warning == null) return;
            // The hit may come a moment after the red has disappeared.
            warning.GoneAt ??= Now;
            if (Now - warning.GoneAt < SameHitSeconds) return;
            // The roar with which the rage begins ends all attacks.
            if (lastHitAt < warning.Began && boss.State != "roar") GetCount(warning.State).WarningsWithoutHit++;
            warning = null;
        }
    }
}
