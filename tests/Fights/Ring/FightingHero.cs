using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Inputs;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Field;

namespace Lampwarren.Tests.Fights.Ring;

/// <summary>
/// A hero who sees red ground and steps off it. What he can't know by that, for example where to hide, stands in
/// <see cref="Plans"/>.
/// </summary>
internal sealed class FightingHero(GameField field, FightLog log)
{
    /// <summary>Frames between two looks: nobody sees and moves at once.</summary>
    private const int Look = 6;

    private const float Body = 30;

    /// <summary>
    /// A calm boss that can always be hit lasts so long; its rage is seen twice as long. The seer judges late, and all of it
    /// shall be seen.
    /// </summary>
    private static int Lasts(BossCore boss) => boss.Def.Id == "sanctuary" && boss.Diff == 2 ? 80 : 45;

    /// <summary>By boss: where to go now, in pixels of the arena; null leaves it to his eyes.</summary>
    public static readonly Dictionary<string, Func<BossCore, Vector2?>> Plans = new()
    {
        ["penguin"] = static boss => boss.State == "prisonSafe" ? new Vector2(608, 1257) : null,
        ["sanctuary"] = LatePlans.Sky, ["twins"] = LatePlans.Eclipse,
    };

    private int frame;
    private bool fighting;

    public void Step(BossCore boss)
    {
        // No blow makes him faint, only what knocks out at once.
        var health = field.HeroHealth!;
        if (!fighting) health.Hurted += log.Hit;
        fighting = true;
        health.SetMax(Math.Max(health.MaxHp, (int)(4 * boss.Atk)), fill: true);
        if (frame % 30 == 15 && boss.CanHit) boss.Damage((int)MathF.Ceiling(boss.Max / Lasts(boss) / 2 / boss.Phase), false, false, isMinor: true);
        if (frame++ % Look > 0) return;
        var here = new Vector2(boss.HeroX, boss.HeroY);
        // Who was blown out of the arena comes back.
        var to = boss.HeroOff ? BossBrain.Center : Plans.GetValueOrDefault(boss.Def.Id!)?.Invoke(boss) ?? Safe(boss, here);
        var way = to - here;
        Input.ReportStick(way.Length() < 8 ? default : Vector2.Normalize(way));
    }

    public void Stop()
    {
        Input.ReportStick(default);
        if (fighting) field.HeroHealth!.Hurted -= log.Hit;
    }

    private static bool IsRed(Color c) => c is { A: > 0.1f, R: > 0.6f } && c.R > 1.8f * c.G && c.R > 1.5f * c.B;

    /// <summary>The nearest ground that isn't marked, and not in the boss.</summary>
    private static Vector2 Safe(BossCore boss, Vector2 here)
    {
        if (IsFree(boss, here)) return here;
        for (var far = 60f; far < 700; far += 40)
        {
            for (var i = 0; i < 16; i++)
            {
                // He walks as fast up and down the screen, where the marks are lower than wide.
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / 16);
                var spot = here + far * new Vector2(cos, sin);
                if (BossBrain.Clamp(spot, BossBrain.Area) == spot && IsFree(boss, spot)) return spot;
            }
        }
        return here;
    }

    private static bool IsFree(BossCore boss, Vector2 spot)
    {
        if (BossBrain.Flat(boss.X, boss.Y, spot.X, spot.Y) < boss.Def.Foot.X + 2 * Body) return false;
        for (var i = 0; i < 5; i++)
        {
            var at = i == 4 ? spot : BossBrain.GetPointAt(spot.X, spot.Y, i * MathF.PI / 2, Body);
            if (boss.Paint.Floor.Covers(at, IsRed)) return false;
        }
        return true;
    }
}
