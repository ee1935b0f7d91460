using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Inputs;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;

namespace Lampwarren.Tests.Fights.Ring;

/// <summary>Plays a boss fight automatically: the hero leaves warnings. Some attacks need more, see <see cref="SafeSpotFindersByBossId"/>.</summary>
internal sealed class FightingHero(GameField field, FightLog log)
{
    /// <summary>Frames between two decisions, because no player sees something and moves at once.</summary>
    private const int FramesPerDecision = 6;

    private const int FramesPerHit = 30;
    private const int HitsPerSecond = 60 / FramesPerHit;

    /// <summary>The hero keeps warnings this far away from the middle of his feet, in pixels of the arena.</summary>
    private const float BodyRadiusPx = 30;

    /// <summary>Returns the seconds that a fight without rage and pauses lasts. On hard, the strongest attack of the sanctuary comes late.</summary>
    private static int GetSecondsToBeat(BossCore boss) => boss.Def.Id == "sanctuary" && boss.Diff == 2 ? 80 : 45;

    /// <summary>Returns the damage of one hit, so that the fight lasts about as long as that of a player.</summary>
    private static int GetDamagePerHit(BossCore boss)
    {
        // The phase is 1 at first and 2 in the rage. So the damage is halved then, and the test sees more of the attacks.
        return (int)MathF.Ceiling(boss.Max / GetSecondsToBeat(boss) / HitsPerSecond / boss.Phase);
    }

    /// <summary>Functions that return where the hero must go now, in pixels of the arena, or null if he must only avoid warnings.</summary>
    public static readonly Dictionary<string, Func<BossCore, Vector2?>> SafeSpotFindersByBossId = new()
    {
        // This is the middle of the ring of ice that protects the hero from the storm.
        ["penguin"] = static boss => boss.State == "prisonSafe" ? new Vector2(608, 1257) : null,
        ["sanctuary"] = SafeSpots.FindSafeSpotInJudgement, ["twins"] = SafeSpots.FindSafeSpotInEclipse,
    };

    private int frame;
    private bool isFighting;

    /// <summary>Plays one frame: hits the boss if it is time for that, and decides where to walk.</summary>
    public void PlayFrame(BossCore boss)
    {
        var health = field.HeroHealth!;
        // Record the hits from the first frame of the fight until Stop is called.
        if (!isFighting) health.Hurted += log.CountHitOnHero;
        isFighting = true;
        // In each frame, give the hero far more hit points than a usual attack costs. So he faints only from attacks that knock him out at once.
        health.SetMax(Math.Max(health.MaxHp, (int)(4 * boss.Atk)), fill: true);
        if (frame % FramesPerHit == FramesPerHit / 2 && boss.CanHit) boss.Damage(GetDamagePerHit(boss), isComboEnd: false, isCritical: false, isMinor: true);
        var isDecisionDue = frame % FramesPerDecision == 0;
        frame++;
        if (!isDecisionDue) return;
        var position = new Vector2(boss.HeroX, boss.HeroY);
        var direction = ChooseTarget(boss, position) - position;
        var hasArrived = direction.Length() < 8;
        Input.ReportStick(hasArrived ? default : Vector2.Normalize(direction));
    }

    public void Stop()
    {
        Input.ReportStick(default);
        if (isFighting) field.HeroHealth!.Hurted -= log.CountHitOnHero;
    }

    private static Vector2 ChooseTarget(BossCore boss, Vector2 position)
    {
        // The boss ignores a hero who was blown out of the arena. So the hero has to come back.
        if (boss.HeroOff) return BossBrain.ArenaCenter;
        var findSafeSpotInAttack = SafeSpotFindersByBossId.GetValueOrDefault(boss.Def.Id!);
        return findSafeSpotInAttack?.Invoke(boss) ?? FindSafePoint(boss, position);
    }

    private static bool IsWarningColor(Color c) => c is { A: > 0.1f, R: > 0.6f } && c.R > 1.8f * c.G && c.R > 1.5f * c.B;

    /// <summary>Returns the nearest point that has no warning and isn't inside the boss.</summary>
    private static Vector2 FindSafePoint(BossCore boss, Vector2 position)
    {
        if (IsSafe(boss, position)) return position;
        for (var distance = 60f; distance < 700; distance += 40)
        {
            for (var i = 0; i < 16; i++)
            {
                // Warnings are painted as flat ellipses. But the hero walks at the same speed in all directions, so search in circles.
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / 16);
                var point = position + distance * new Vector2(cos, sin);
                if (BossBrain.Clamp(point, BossBrain.Area) == point && IsSafe(boss, point)) return point;
            }
        }
        return position;
    }

    /// <summary>Whether the hero can stand at a point. There must be no warning under his middle or at his left, right, upper and lower edge.</summary>
    private static bool IsSafe(BossCore boss, Vector2 point)
    {
        // Keep some distance to the boss's body, because its touch hurts.
        var distanceToBoss = GroundGeometry.GetDistance(new(boss.X, boss.Y), point);
        if (distanceToBoss < boss.Def.Foot.X + 2 * BodyRadiusPx) return false;
        if (boss.Paint.Floor.Covers(point, IsWarningColor)) return false;
        for (var quarter = 0; quarter < 4; quarter++)
        {
            var edge = BossBrain.GetPointAt(point.X, point.Y, quarter * MathF.PI / 2, BodyRadiusPx);
            if (boss.Paint.Floor.Covers(edge, IsWarningColor)) return false;
        }
        return true;
    }
}
