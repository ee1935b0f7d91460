using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.World;

namespace Lampwarren.Tests.Support;

/// <summary>A boss of 1000 hit points that does nothing.</summary>
internal sealed class IdleBoss : BossBrain
{
    /// <summary>Hit points at the start of a fight: those in <see cref="Def"/>, multiplied by 1.6 because of the difficulty.</summary>
    public const int StartHp = 1000;

    /// <summary>Creates the boss, awake, at a position in the world.</summary>
    public static BossCore SpawnAt(Vector2 at)
    {
        // Each boss begins at this position, in design pixels from the arena's pixel (0, 0).
        var startInArena = new Vector2(608, 1464);
        return Create(arenaOrigin: at * GameUnits.HtmlCellPx - startInArena);
    }

    /// <summary>Starts a fight against the boss. The hero stands in the middle of the arena.</summary>
    public static BossCore StartFight()
    {
        var cell = CellPos.FromPoint(GameField.Instance!.Hero!.Object.WorldPosition);
        var lair = new FieldLairs.Lair("idle", "", "idle", RegionId.Camp, cell.X, cell.Y);
        var boss = Create(BossFight.Org(lair));
        (BossFight.Instance!.Lair, BossFight.Instance.Core, BossFight.Instance.Awake) = (lair, boss, true);
        return boss;
    }

    /// <summary>Removes the boss of <see cref="StartFight"/> and ends the fight.</summary>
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

    private static BossCore Create(Vector2 arenaOrigin) =>
        BossCore.Create(new IdleBoss(), difficulty: 1, arenaOrigin, art: null, material: null, GameField.Instance!.UnitRoot, isAsleep: false);
}
