using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.World;

namespace Lampwarren.Tests.Support;

/// <summary>A boss of 1000 hit points that does nothing.</summary>
internal sealed class IdleBoss : BossBrain
{
    /// <summary>Awake, and standing there in the world.</summary>
    public static BossCore At(Vector2 at) => Make(at * GameUnits.HtmlCellPx - new Vector2(608, 1464));

    /// <summary>A fight that runs, with the hero in the middle of its arena.</summary>
    public static BossCore Fight()
    {
        var cell = CellPos.Of(GameField.Instance!.Hero!.Object.WorldPosition);
        var lair = new FieldLairs.Lair("idle", "", "idle", RegionId.Camp, cell.X, cell.Y);
        var boss = Make(BossFight.Org(lair));
        (BossFight.Instance!.Lair, BossFight.Instance.Core, BossFight.Instance.Awake) = (lair, boss, true);
        return boss;
    }

    /// <summary>Takes it back.</summary>
    public static void EndFight()
    {
        BossFight.Instance!.Core!.Object.Destroy();
        (BossFight.Instance.Core, BossFight.Instance.Awake) = (null, false);
    }

    public override BossDef Def() => new() { Id = "idle", Foot = new Vector2(43.2f, 31.5f), Height = 100, Hp = 625, Attack = 10 };

    public override void Cycle() => B.Breath(1000);

    public override void Phase2() => B.Breath(1000);

    public override void Update(float dt)
    {
    }

    private static BossCore Make(Vector2 org) =>
        BossCore.Create(new IdleBoss(), 1, org, null, null, GameField.Instance!.UnitRoot, isAsleep: false);
}
