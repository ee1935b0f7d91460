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
/// "Marks [ID [1|2 [SECONDS]]]" tests on normal (1) or hard (2) whether a boss hits only where the ground was red before. An invincible hero
/// stands on random spots, by default for five minutes. For each attack it prints the number of hits, the hits without red ground before them,
/// and how often red ground disappeared without a hit. Hits without red ground are faults, except by the attacks in
/// <see cref="WarningDescriptionByAttackWithoutRedGround"/>.
/// </summary>
[Command("Marks")]
public static class AttackWarningTest
{
    private const string TouchAttackName = "TouchHero";
    private const float SecondsHeroStaysAtSpot = 2.6f, MinSecondsBetweenHits = 0.25f;

    /// <summary>A hit may come this many seconds after its red ground has disappeared.</summary>
    private const float MaxSecondsBetweenWarningAndHit = 0.25f;

    /// <summary>What warns the player of attacks without red ground. The keys name methods of the bosses' brains: rename them here, too.</summary>
    private static readonly Dictionary<string, string> WarningDescriptionByAttackWithoutRedGround = new()
    {
        [TouchAttackName] = "the boss's body",
        ["DamageHeroOnTouch"] = "the body of the other twin",
        ["moss UpdateStorm"] = "everything except green ground",
        ["queen HurtHeroAtRing"] = "the ring of bees",
        ["queen UpdateBeeWalls"] = "red ground until the wall of bees starts",
        ["queen UpdateGuardShots"] = "the bee shakes before it flies",
        ["crystal UpdateSpikes"] = "rays while it aims, then the spikes",
        ["penguin UpdateGaleSnowballs"] = "the snowballs in the wind",
        ["penguin UpdateFreezing"] = "the ice that already holds him",
        ["sanctuary UpdateRingWaves"] = "red ground until the ring of light starts",
        ["twins BurstSun"] = "the burning sky, everywhere except in the shadow",
    };

    public static void Run(string[] args)
    {
        string[] ids = args.Length > 0 ? [args[0]] : BossFightTest.AllBossIds;
        int[] diffs = args.Length > 1 ? [int.Parse(args[1])] : [1, 2];
        var seconds = args.Length > 2 ? float.Parse(args[2]) : 300;
        using var game = new HeadlessGame();
        var field = CavePictures.OpenField(seed: 7);
        field.Spawner!.maxPerChunk = 0;
        game.RunFrames(2);
        Console.WriteLine($"{"",-14}{"attack",-22}{"hits",6}{"no warning",12}{"warning only",14}");
        foreach (var id in ids)
        {
            foreach (var diff in diffs)
            {
                // The bosses of hell have only one difficulty.
                if (diff == 2 && id.StartsWith("hell", StringComparison.Ordinal)) continue;
                var watch = new BossObserver(field, id);
                watch.LetBossAttack(game, diff, seconds);
                foreach (var (attack, count) in watch.CountByAttack.OrderBy(static a => a.Key, StringComparer.Ordinal))
                {
                    var explanation = count.HitsWithoutWarning == 0 ? "" : FindWarningWithoutRedGround(id, attack) ?? "FAULT";
                    Console.WriteLine($"{id,-11}{diff,-3}{attack,-22}{count.Hits,6}{count.HitsWithoutWarning,12}{count.WarningsWithoutHit,14}  {explanation}");
                    if (explanation == "FAULT") Environment.ExitCode = 1;
                }
            }
        }
    }

    /// <summary>Returns what warns the player instead of red ground, or null. Keys that begin with a boss's id are only for that boss.</summary>
    private static string? FindWarningWithoutRedGround(string bossId, string attack) =>
        WarningDescriptionByAttackWithoutRedGround.GetValueOrDefault(attack)
        ?? WarningDescriptionByAttackWithoutRedGround.GetValueOrDefault($"{bossId} {attack}");

    private sealed class HitAndWarningCount
    {
        /// <summary>Hits are counted by attack. Warnings without a hit are counted by the boss's state, because their attack isn't known.</summary>
        public int Hits, HitsWithoutWarning, WarningsWithoutHit;
        public float LastHitSeconds = float.MinValue;
    }

    /// <summary>Red ground on all four sides of the hero.</summary>
    private sealed class Warning(float startSeconds)
    {
        public float StartSeconds { get; } = startSeconds;

        /// <summary>What the boss did while the ground was red.</summary>
        public string BossState { get; set; } = "";

        /// <summary>When the red disappeared, or null while it is visible.</summary>
        public float? RedGroundEndSeconds { get; set; }
    }

    /// <summary>Lets a boss attack a hero who stands still, and compares each hit with what the ground showed before. Times are in seconds.</summary>
    private sealed class BossObserver(GameField field, string bossId)
    {
        private Vector2 heroSpot;
        private float heroArrivedAt, heroLastHitAt = float.MinValue;

        /// <summary>The last warning at the hero's spot. Null again when the time for its hit is over.</summary>
        private Warning? currentWarning;

        private float redGroundLastSeenAt = float.MinValue;
        private bool hasSeenSafeGroundSinceArrival;

        public Dictionary<string, HitAndWarningCount> CountByAttack { get; } = [];

        private static BossCore? Boss => BossFight.Instance!.Core;

        private static float CurrentSeconds => Clock.Time - default(Instant);

        /// <summary>Lets the boss attack for this many seconds. After a third of the time it is enraged.</summary>
        public void LetBossAttack(HeadlessGame game, int difficulty, float seconds)
        {
            Rand.SeedAll(difficulty);
            field.HeroHealth!.Hurted += OnHeroHurt;
            for (var fought = 0f; fought < seconds;)
            {
                // Wait, or start a new fight, while no boss can attack.
                if (Boss is not { Over: false, IsIgnoringHero: false, IsWakingUp: false } boss)
                {
                    if (!BossFight.Fighting) StartFight(game, difficulty);
                    game.RunFrames();
                    continue;
                }
                PlaceHero(boss);
                KeepBossAlive(boss, isEnraged: fought > seconds / 3);
                game.RunFrames();
                fought += Clock.DeltaSeconds;
                if (Boss == boss) UpdateWarning(boss);
            }
            field.HeroHealth.Hurted -= OnHeroHurt;
            field.Teleport(field.HomeSpot);
            // Wait until the fight has ended, before the next boss is tested.
            game.RunSeconds(4);
        }

        private HitAndWarningCount GetOrAddCount(string attack)
        {
            CountByAttack.TryAdd(attack, new HitAndWarningCount());
            return CountByAttack[attack];
        }

        private static bool IsRed(Color c) => c is { A: > 0.1f, R: > 0.6f } && c.R > 1.8f * c.G && c.R > 1.5f * c.B;

        /// <summary>
        /// Returns the name of the attack that is hurting the hero now. Nothing else tells which attack it is, so the name is read from the call
        /// stack: it is the method of the boss's brain that does it.
        /// </summary>
        private static string FindNameOfHittingAttack()
        {
            foreach (var frame in new StackTrace().GetFrames())
            {
                // All attacks call these methods to hurt the hero. HitHero belongs to the twins.
                if (frame.GetMethod() is not { DeclaringType: { } type } method) continue;
                if (method.Name is nameof(BossCore.HurtHero) or nameof(BossCore.Hurt) or "HitHero") continue;
                if (type.IsSubclassOf(typeof(BossBrain))) return method.Name;
                if (type == typeof(BossCore)) return TouchAttackName;
            }
            return "";
        }

        private void StartFight(HeadlessGame game, int difficulty)
        {
            field.Teleport(field.HomeSpot);
            game.RunSeconds(1);
            CheatFlags.God = false;
            FightRing.ChallengeOrApproachBoss(field, bossId, difficulty);
            game.RunUntil(static () => BossFight.Fighting);
        }

        private void PlaceHero(BossCore boss)
        {
            var health = field.HeroHealth!;
            health.SetMax(1_000_000, fill: true);
            health.ClearInvincible();
            if (CurrentSeconds - heroArrivedAt > SecondsHeroStaysAtSpot || heroSpot == default)
            {
                (heroSpot, heroArrivedAt) = (ChooseSpotForHero(boss), CurrentSeconds);
                // Forget what the ground showed at the spot before.
                (currentWarning, redGroundLastSeenAt, hasSeenSafeGroundSinceArrival) = (null, float.MinValue, false);
            }
            // U converts design pixels to world units.
            field.Hero!.Object.WorldPosition = boss.Paint.U(heroSpot.X, heroSpot.Y);
        }

        /// <summary>Returns a random spot that isn't inside the boss.</summary>
        private static Vector2 ChooseSpotForHero(BossCore boss)
        {
            const float RoomForHero = 60;
            // Use Rand.Visuals, because numbers taken from Rand.Gameplay would change which attacks the boss chooses.
            while (true)
            {
                var (a, b) = (BossBrain.Area.Min, BossBrain.Area.Max);
                var at = new Vector2(Rand.Visuals.NextFloat(a.X, b.X), Rand.Visuals.NextFloat(a.Y, b.Y));
                if (GroundGeometry.GetDistance(at, new(boss.X, boss.Y)) > boss.Def.Foot.X + RoomForHero) return at;
            }
        }

        /// <summary>To enrage the boss, this damages it in steps until its rage begins. Then it keeps at least a quarter of its health.</summary>
        private static void KeepBossAlive(BossCore boss, bool isEnraged)
        {
            if (!isEnraged) boss.Hp = boss.Max;
            else if (boss.Phase == 1 && boss.Hp > 0.3f * boss.Max) boss.Damage((int)(0.05f * boss.Max), isComboEnd: false, isCritical: false, isMinor: true);
            else boss.Hp = MathF.Max(boss.Hp, 0.25f * boss.Max);
        }

        private void OnHeroHurt(int amount, Vector2 from)
        {
            // Make the hero vulnerable again at once: otherwise a second hit in the next moment wouldn't count.
            field.HeroHealth!.ClearInvincible();
            if (Boss is not { } boss || FindNameOfHittingAttack() is not { Length: > 0 } attack) return;
            heroLastHitAt = CurrentSeconds;
            var attackCount = GetOrAddCount(attack);
            var isSameHit = CurrentSeconds - attackCount.LastHitSeconds < MinSecondsBetweenHits;
            attackCount.LastHitSeconds = CurrentSeconds;
            // If the hero has only just come here, the warning may have disappeared before he came. Don't count such hits.
            var hasJustArrived = CurrentSeconds - heroArrivedAt < MaxSecondsBetweenWarningAndHit;
            if (isSameHit || hasJustArrived) return;
            attackCount.Hits++;
            // Also look at the ground now, because UpdateWarning hasn't seen this frame yet.
            var wasRed = CurrentSeconds - redGroundLastSeenAt <= MaxSecondsBetweenWarningAndHit;
            var hadWarning = wasRed || CountRedSidesAround(boss, new(boss.HeroX, boss.HeroY)) > 0;
            if (!hadWarning) attackCount.HitsWithoutWarning++;
        }

        /// <summary>
        /// Returns on how many of four sides of a point the ground is red. The point itself wouldn't be enough: round warnings are painted as
        /// polygons, so their edge isn't exact.
        /// </summary>
        private static int CountRedSidesAround(BossCore boss, Vector2 at)
        {
            const float Edge = 3;
            var sides = 0;
            for (var i = 0; i < 4; i++)
                if (boss.Paint.Floor.Covers(BossBrain.GetPointAt(at.X, at.Y, i * MathF.PI / 2, Edge), IsRed)) sides++;
            return sides;
        }

        /// <summary>
        /// Looks at the ground below the hero, and counts warnings after which no hit came. A warning begins when the ground becomes red on all four
        /// sides of him. It ends a moment after the red has disappeared, so that its hit has time to come.
        /// </summary>
        private void UpdateWarning(BossCore boss)
        {
            var redSides = CountRedSidesAround(boss, heroSpot);
            if (redSides > 0) redGroundLastSeenAt = CurrentSeconds;
            var isHeroInsideRedGround = redSides == 4;
            if (isHeroInsideRedGround)
            {
                // Ignore red ground that was there before the hero came, because its hit may be over.
                if (hasSeenSafeGroundSinceArrival) currentWarning ??= new Warning(CurrentSeconds);
                // If the red had disappeared for a moment, the same warning goes on.
                if (currentWarning != null) (currentWarning.BossState, currentWarning.RedGroundEndSeconds) = (boss.State, null);
                return;
            }
            hasSeenSafeGroundSinceArrival = true;
            if (currentWarning == null) return;
            currentWarning.RedGroundEndSeconds ??= CurrentSeconds;
            var mayHitStillCome = CurrentSeconds - currentWarning.RedGroundEndSeconds < MaxSecondsBetweenWarningAndHit;
            if (mayHitStillCome) return;
            var wasHeroHit = heroLastHitAt >= currentWarning.StartSeconds;
            // The roar with which the rage begins ends all attacks, so their hits don't come.
            if (!wasHeroHit && boss.State != "roar") GetOrAddCount(currentWarning.BossState).WarningsWithoutHit++;
            currentWarning = null;
        }
    }
}
