using Lampwarren.Game.Bosses;

namespace Lampwarren.Bench.Fighting;

/// <summary>What the hints of the missions teach. A player who has learned it runs before the ground turns red.</summary>
internal static class Habits
{
    /// <summary>How far ahead the player looks for room to run. In design pixels.</summary>
    private const float RunDistance = 150;

    /// <summary>Returns where to go now, or null to decide by what the player sees. It may only use what the screen shows.</summary>
    public delegate Vector2? Habit(BossCore boss, Vector2 here);

    /// <summary>Returns a new habit for one fight against this boss, or null when no hint says how to beat it.</summary>
    public static Habit? GetHabit(string boss) => boss switch
    {
        "mine" => StepAsideAfterSecondJump(),
        "crystal" => RunFromDive,
        "penguin" => CircleBelowLeap,
        _ => null,
    };

    /// <summary>After its second jump the boss charges at the place where it landed, so the hero steps aside.</summary>
    private static Habit StepAsideAfterSecondJump()
    {
        var (jumps, before, landing, aside) = (0, "", default(Vector2), default(Vector2));
        return (boss, here) =>
        {
            var now = boss.State;
            if (now is "stun" or "breath") jumps = 0;
            if (now == "jumpWarn" && before != "jumpWarn") landing = new Vector2(boss.HeroX, boss.HeroY);
            // Count the jump when it starts. The boss lands with a noise, so the hero knows what follows.
            if (now == "jump" && before != "jump")
            {
                jumps++;
                if (jumps == 2) aside = CarefulHero.FindSpotAside(landing, here);
            }
            before = now;
            return jumps == 2 ? aside : null;
        };
    }

    /// <summary>Runs away until the boss bursts out of the ground. Dust shows where it digs.</summary>
    private static Vector2? RunFromDive(BossCore boss, Vector2 here) =>
        boss.State is "sink" or "under" or "popWarn" ? CarefulHero.FindSpotAway(boss, here, new Vector2(boss.X, boss.Y), RunDistance) : null;

    /// <summary>Runs in a circle while icicles fall, until the penguin lands.</summary>
    private static Vector2? CircleBelowLeap(BossCore boss, Vector2 here)
    {
        const float Radius = 330, Turn = 0.6f;
        var middle = BossBrain.ArenaCenter;
        return boss.State is "leapUp" or "leapAway"
            ? BossBrain.GetPointAt(middle.X, middle.Y, BossBrain.GetAngle(middle.X, middle.Y, here.X, here.Y) + Turn, Radius) : null;
    }
}
