using Lampwarren.Game.Bosses;

namespace Lampwarren.Bench.Fighting;

/// <summary>What the hints of the missions teach. A player who has learned it runs before the ground turns red.</summary>
internal static class LearnedDodges
{
    /// <summary>Returns where to go now, or null to decide by what the player sees. It may only use what the screen shows.</summary>
    public delegate Vector2? Dodge(BossCore boss, Vector2 heroPosition);

    /// <summary>Returns a new dodge for one fight against this boss, or null when no hint says how to beat it.</summary>
    public static Dodge? CreateDodge(string bossId) => bossId switch
    {
        "mine" => CreateDodgeOfMoleCharge(),
        "crystal" => GetSpotAwayFromDive,
        "penguin" => GetSpotAroundArenaCenterDuringLeap,
        _ => null,
    };

    /// <summary>The mole jumps at the hero twice and charges from where it landed. So he steps aside at the second jump, until the charge is over.</summary>
    private static Dodge CreateDodgeOfMoleCharge()
    {
        const int JumpsBeforeCharge = 2;
        var (jumpsSinceRest, lastState) = (0, "");
        Vector2 landing = default, spotAside = default;
        return (boss, here) =>
        {
            var isNewState = boss.State != lastState;
            lastState = boss.State;
            switch (boss.State)
            {
                // The mole rests after its charge. Then it begins with the first jump again.
                case "stun" or "breath":
                    jumpsSinceRest = 0;
                    break;
                // The mole will land where the hero is now.
                case "jumpWarn" when isNewState:
                    landing = new Vector2(boss.HeroX, boss.HeroY);
                    break;
                case "jump" when isNewState:
                    jumpsSinceRest++;
                    if (jumpsSinceRest == JumpsBeforeCharge) spotAside = CarefulHero.FindSidewaysEscape(landing, here);
                    break;
            }
            return jumpsSinceRest == JumpsBeforeCharge ? spotAside : null;
        };
    }

    /// <summary>Runs away until the boss bursts out of the ground. Dust shows where it digs.</summary>
    private static Vector2? GetSpotAwayFromDive(BossCore boss, Vector2 heroPosition) =>
        boss.State is "sink" or "under" or "popWarn" ? CarefulHero.FindSpotAwayFrom(boss, heroPosition, new Vector2(boss.X, boss.Y), distance: 150) : null;

    /// <summary>Runs in a circle around the middle of the arena while icicles fall, until the penguin lands.</summary>
    private static Vector2? GetSpotAroundArenaCenterDuringLeap(BossCore boss, Vector2 heroPosition)
    {
        const float Radius = 330, Turn = 0.6f;
        var middle = BossBrain.ArenaCenter;
        return boss.State is "leapUp" or "leapAway"
            ? BossBrain.GetPointAt(middle.X, middle.Y, BossBrain.GetAngle(middle.X, middle.Y, heroPosition.X, heroPosition.Y) + Turn, Radius) : null;
    }
}
