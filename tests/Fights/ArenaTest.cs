using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Bosses;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Fights;

/// <summary>Base class for tests in the arena of a boss. The hero stands where the test puts him, and no hit makes him faint.</summary>
public abstract class ArenaTest : FieldTest
{
    /// <summary>Initial time limit of states that end together with their attack. Every attack is shorter, so the limit is never reached.</summary>
    private const float SecondsLeftWhenAttackBegins = 99;

    protected static BossCore Boss => BossFight.Instance!.Core!;

    protected static Vector2 LowerLeftCorner => BossBrain.Area.Min;

    /// <summary>The state of the boss at each hit on the hero.</summary>
    protected List<string> BossStatesThatHitHero { get; } = [];

    /// <param name="diff">1 is normal, 2 is hard.</param>
    /// <param name="rageRound">The round of the rage to begin with. Null for a boss without rage.</param>
    protected void StartFight(string bossId, int diff, int? rageRound = null)
    {
        OpenField();
        Assert.True(BossFight.Instance!.TestFight(bossId, diff));
        Assert.True(Game.RunUntil(static () => Boss.State == "enter"));
        GiveHeroManyHp();
        Health.Hurted += (_, _) => BossStatesThatHitHero.Add(Boss.State);
        if (rageRound is { } round) Boss.SkipToRageAttackRound(round);
    }

    /// <summary>Holds the hero at a point of the arena until the boss is in this state, or until the condition is true.</summary>
    protected void HoldHeroAt(Vector2 point, string until) => HoldHeroAt(point, () => Boss.State == until);

    protected void HoldHeroAt(Vector2 point, Func<bool> until)
    {
        const int FramesInMinute = 3600;
        for (var frame = 0; frame < FramesInMinute; frame++)
        {
            if (until()) return;
            HeroPosition = Boss.ArenaToWorld(point);
            RunFrames();
        }
        Assert.Fail($"After a minute, the boss is still in the state \"{Boss.State}\".");
    }

    /// <summary>Works only in states whose time limit begins at <see cref="SecondsLeftWhenAttackBegins"/>.</summary>
    protected static bool HasAttackLasted(float seconds) => Boss.StateSecondsLeft < SecondsLeftWhenAttackBegins - seconds;

    /// <summary>Whether this is the colour that fills warnings. It is lighter than the ground, for players who can't see red.</summary>
    protected static bool IsLightRed(Color c) => c is { R: > 0.8f, G: > 0.4f and < 0.5f };

    /// <summary>Goes from a point inside a warning in this direction, and returns the first point outside of the warning.</summary>
    protected static Vector2 FindEdgeOfWarning(Vector2 from, Vector2 direction, Func<Color, bool> isWarningColor)
    {
        var point = from;
        while (Boss.Paint.Floor.Covers(point, isWarningColor)) point += direction;
        return point;
    }
}
