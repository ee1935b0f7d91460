using Lampwarren.Game.Bosses;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Fights;

/// <summary>A hero whom nothing fells stands where he is put, in the arena of a boss.</summary>
public abstract class ArenaTest : FieldTest
{
    protected static BossCore Boss => BossFight.Instance!.Core!;

    protected static Vector2 Corner => BossBrain.Area.Min;

    /// <summary>In which states of the boss the hero was hurt.</summary>
    protected List<string> Hits { get; } = [];

    /// <param name="id">Who wakes up.</param>
    /// <param name="diff">1 normal, 2 hard.</param>
    /// <param name="rage">It begins with this round of its rage.</param>
    protected void Fight(string id, int diff, int rage = 0)
    {
        OpenField();
        Assert.True(BossFight.Instance!.TestFight(id, diff));
        Assert.True(Game.RunUntil(static () => Boss.State == "enter"));
        GiveHeroManyHp();
        Health.Hurted += (_, _) => Hits.Add(Boss.State);
        for (var i = 0; i < rage; i++) Boss.Brain.Phase2();
    }

    /// <summary>Holds the hero on a point of the arena until the boss is in a state.</summary>
    protected void Stand(Vector2 at, string until) => Stand(at, () => Boss.State == until);

    protected void Stand(Vector2 at, Func<bool> until)
    {
        for (var frame = 0; frame < 3600; frame++)
        {
            if (until()) return;
            HeroPosition = Boss.Paint.U(at.X, at.Y);
            RunFrames();
        }
        Assert.Fail($"still \"{Boss.State}\"");
    }
}
