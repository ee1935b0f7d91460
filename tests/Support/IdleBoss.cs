using Lampwarren.Game.Bosses;
using Lampwarren.Game.Field;

namespace Lampwarren.Tests.Support;

/// <summary>A boss of 1000 hit points that does nothing.</summary>
internal sealed class IdleBoss : BossBrain
{
    /// <summary>Awake, and standing there in the world.</summary>
    public static BossCore At(Vector2 at) =>
        BossCore.Create(new IdleBoss(), 1, at * 86.4f - new Vector2(608, 1464), null, null, GameField.Instance!.UnitRoot, false);

    public override BossDef Def() => new() { Id = "idle", Foot = new Vector2(43.2f, 31.5f), Height = 100, Hp = 625, Attack = 10 };

    public override void Cycle() => B.Breath(1000);

    public override void Phase2() => B.Breath(1000);

    public override void Update(float dt)
    {
    }
}
