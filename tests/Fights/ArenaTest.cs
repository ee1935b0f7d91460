using Lampwarren.Game.Bosses;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Fights;

/// <summary>Base class for tests in the arena of a boss. The hero stands where the test puts him, and no hit makes him faint.</summary>
public abstract class ArenaTest : FieldTest
{
    protected static BossCore Boss => BossFight.Instance!.Core!;

    protected static Vector2 Corner => BossBrain.Area.Min;

    /// <summary>For each hit that the hero took, the state of the boss at that moment.</summary>
    protected List<string> HitStates { get; } = [];

    /// <param name="id">The boss.</param>
    /// <param name="diff">1 is normal, 2 is hard.</param>
    /// <param name="ragePattern">The rage pattern with which the boss begins, counted from 1. 0 is a boss without rage.</param>
    protected void StartFight(string id, int diff, int ragePattern = 0)
    {
        OpenField();
        Assert.True(BossFight.Instance!.TestFight(id, diff));
        Assert.True(Game.RunUntil(static () => Boss.State == "enter"));
        GiveHeroManyHp();
        Health.Hurted += (_, _) => HitStates.Add(Boss.State);
        for (var i = 0; i < ragePattern; i++) Boss.Brain.Phase2();
    }

    /// <summary>Holds the hero at a point of the arena until the boss is in this state.</summary>
    protected void HoldHeroAt(Vector2 point, string state) => HoldHeroAt(point, () => Boss.State == state);

    protected void HoldHeroAt(Vector2 point, Func<bool> isDone)
    {
        for (var frame = 0; frame < 3600; frame++)
        {
            if (isDone()) return;
            HeroPosition = Boss.Paint.U(point.X, point.Y);
            RunFrames();
        }
        Assert.Fail($"After a minute, the boss is still in the state \"{Boss.State}\".");
    }
}
