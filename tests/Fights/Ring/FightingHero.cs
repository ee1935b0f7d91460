using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Inputs;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Field;

namespace Lampwarren.Tests.Fights.Ring;

/// <summary>
/// Plays a boss fight automatically: the hero sees red ground and walks off it. What he can't know from the ground, for
/// example where to hide, is in <see cref="Plans"/>.
/// </summary>
internal sealed class FightingHero(GameField field, FightLog log)
{
    /// <summary>Frames between two decisions, because no player sees something and moves at once.</summary>
    private const int FramesPerDecision = 6;

    private const float BodyRadius = 30;

    /// <summary>
    /// Returns how many seconds a calm boss lasts if it can always be hit. In its rage it lasts twice as long. The boss of the
    /// sanctuary lasts longer on hard, because its strongest attack comes late and must be seen, too.
    /// </summary>
    private static int GetSecondsToBeat(BossCore boss) => boss.Def.Id == "sanctuary" && boss.Diff == 2 ? 80 : 45;

    /// <summary>For each boss, returns where to go now, in pixels of the arena. With null, the hero only avoids red ground.</summary>
    public static readonly Dictionary<string, Func<BossCore, Vector2?>> Plans = new()
    {
        ["penguin"] = static boss => boss.State == "prisonSafe" ? new Vector2(608, 1257) : null,
        ["sanctuary"] = LatePlans.Sky, ["twins"] = LatePlans.Eclipse,
    };

    private int frame;
    private bool isFighting;

    public void Step(BossCore boss)
    {
        // The hero faints only from attacks that knock him out at once, never from lost hit points.
        var health = field.HeroHealth!;
        if (!isFighting) health.Hurted += log.Hit;
        isFighting = true;
        health.SetMax(Math.Max(health.MaxHp, (int)(4 * boss.Atk)), fill: true);
        if (frame % 30 == 15 && boss.CanHit) boss.Damage((int)MathF.Ceiling(boss.Max / GetSecondsToBeat(boss) / 2 / boss.Phase), false, false, isMinor: true);
        if (frame++ % FramesPerDecision > 0) return;
        var position = new Vector2(boss.HeroX, boss.HeroY);
        // A hero who was blown out of the arena comes back.
        var target = boss.HeroOff ? BossBrain.ArenaCenter : Plans.GetValueOrDefault(boss.Def.Id!)?.Invoke(boss) ?? FindSafePoint(boss, position);
        var direction = target - position;
        Input.ReportStick(direction.Length() < 8 ? default : Vector2.Normalize(direction));
    }

    public void Stop()
    {
        Input.ReportStick(default);
        if (isFighting) field.HeroHealth!.Hurted -= log.Hit;
    }

    private static bool IsRed(Color c) => c is { A: > 0.1f, R: > 0.6f } && c.R > 1.8f * c.G && c.R > 1.5f * c.B;

    /// <summary>Returns the nearest point that has no warning and isn't inside the boss.</summary>
    private static Vector2 FindSafePoint(BossCore boss, Vector2 position)
    {
        if (IsFree(boss, position)) return position;
        for (var distance = 60f; distance < 700; distance += 40)
        {
            for (var i = 0; i < 16; i++)
            {
                // Search in circles, although warnings are lower than wide: the hero walks as fast up and down as to the sides.
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / 16);
                var point = position + distance * new Vector2(cos, sin);
                if (BossBrain.Clamp(point, BossBrain.Area) == point && IsFree(boss, point)) return point;
            }
        }
        return position;
    }

    private static bool IsFree(BossCore boss, Vector2 point)
    {
        if (BossBrain.Flat(boss.X, boss.Y, point.X, point.Y) < boss.Def.Foot.X + 2 * BodyRadius) return false;
        for (var i = 0; i < 5; i++)
        {
            var edge = i == 4 ? point : BossBrain.GetPointAt(point.X, point.Y, i * MathF.PI / 2, BodyRadius);
            if (boss.Paint.Floor.Covers(edge, IsRed)) return false;
        }
        return true;
    }
}
