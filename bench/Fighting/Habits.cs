using Lampwarren.Game.Bosses;

namespace Lampwarren.Bench.Fighting;

/// <summary>What the missions' hints teach: who has learned it runs before he sees the ground redden.</summary>
internal static class Habits
{
    /// <summary>How far ahead he looks for room to run.</summary>
    private const float Ahead = 150;

    /// <summary>Where to go now; null leaves it to his eyes. He may only ask for what the screen shows.</summary>
    public delegate Vector2? Habit(BossCore boss, Vector2 here);

    /// <summary>For one fight against this boss; null when no hint says how it's beaten.</summary>
    public static Habit? Of(string boss) => boss switch
    {
        "mine" => SidewaysAfterSecondJump(),
        "crystal" => RunFromDive,
        "penguin" => CircleBelowLeap,
        _ => null,
    };

    private static Habit SidewaysAfterSecondJump()
    {
        var (jumps, before, landing, aside) = (0, "", default(Vector2), default(Vector2));
        return (boss, here) =>
        {
            var now = boss.State;
            if (now is "stun" or "breath") jumps = 0;
            if (now == "jumpWarn" && before != "jumpWarn") landing = new Vector2(boss.HeroX, boss.HeroY);
            // The thud comes as no surprise.
            if (now == "jump" && before != "jump" && ++jumps == 2) aside = CarefulHero.Across(landing, here);
            before = now;
            return jumps == 2 ? aside : null;
        };
    }

    /// <summary>Until it bursts out. Dust shows where it digs.</summary>
    private static Vector2? RunFromDive(BossCore boss, Vector2 here) =>
        boss.State is "sink" or "under" or "popWarn" ? CarefulHero.Away(boss, here, new Vector2(boss.X, boss.Y), Ahead) : null;

    /// <summary>Icicles fall until it comes down.</summary>
    private static Vector2? CircleBelowLeap(BossCore boss, Vector2 here)
    {
        const float Round = 330, Turn = 0.6f;
        var middle = BossBrain.Center;
        return boss.State is "leapUp" or "leapAway"
            ? BossBrain.GetPointAt(middle.X, middle.Y, BossBrain.GetAngle(middle.X, middle.Y, here.X, here.Y) + Turn, Round) : null;
    }
}
