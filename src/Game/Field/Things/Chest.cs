using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Field.Missions;
using Lampwarren.Game.Hud;

namespace Lampwarren.Game.Field.Things;

/// <summary>A chest or barrel. It contains materials of its region, and can be opened only once.</summary>
public sealed partial class Chest : BreakableObject
{
    // The states of a chest:
    // - Hidden: monsters guard it (Need), and not all of them are dead.
    // - Closed: the hero can hit it. After a few hits it opens, or asks the player first when it's in a house.
    // - Asking: the player decides whether to open it. After a refusal, Wait stays true until the hero has gone away.
    // - Open: it has given its contents and stays empty for good.

    /// <summary>The values of <see cref="Kind"/>.</summary>
    internal const char OrdinaryChest = 'C', DenOrBossChest = 'B', Barrel = 'J';

    private static readonly Color Gold = Color.FromBytes(255, 226, 122);
    private static readonly Color BarrelChipColor = Color.FromBytes(217, 162, 106);

    public char Kind = OrdinaryChest;

    /// <summary>Number of hits that open it, whatever their damage.</summary>
    public int Hp = 2;

    /// <summary>True when it contains more than an ordinary chest.</summary>
    public bool Rich;

    public bool BigDen;

    /// <summary>The chest's material. It is a part of the names of its sprites.</summary>
    public string Skin = "wood";

    /// <summary>Ids of the monsters that must be dead before it appears. Null when nothing guards it.</summary>
    public string[]? Need;

    /// <summary>Id of the boss that left it; null for all other chests.</summary>
    public string? Boss;

    /// <summary>Called when the hero opens a boss's chest, which has no loot of its own. The argument is the chest's position.</summary>
    public Action<Vector2>? OnOpen;

    public bool IsLocked;

    public bool Open { get; private set; }

    public bool Shown { get; internal set; } = true;

    /// <summary>True when all monsters that guard the chest are dead, or when it has no guards.</summary>
    public bool Ready
    {
        get
        {
            if (Need == null || GameField.Instance?.Save is not { } save) return true;
            foreach (var id in Need)
                if (!save.IsDead(id)) return false;
            return true;
        }
    }

    public override float HitRadius => 20 * CellsPerPx;

    private bool IsBossChest => Boss != null;
    private bool IsDenChest => Kind == DenOrBossChest && Boss == null;
    // This class uses clear names for its public members House and Wait.
    private bool IsInHouse => House;
    private bool IsWaitingForHeroToLeave { get => Wait; set => Wait = value; }

    // A boss's chest opens a window with a question, so it must wait while another chest's window is open.
    protected override bool CanBreakNow =>
        !Open && !Asking && !IsWaitingForHeroToLeave && !IsLocked && Ready && (!IsBossChest || !BossRewardPopup.Waiting);

    public override void Hit(int damage, bool big, Vector2 from)
    {
        // One attack may hit two boss chests at once. When the first has opened its window, the second can't be hit any more.
        if (IsBossChest && !CanHit) return;
        flashStrength = 1;
        if (--Hp > 0) return; // Each hit counts as one, whatever its damage.
        if (IsInHouse) AskWhetherToOpen();
        else BreakOpen();
    }

    internal override void Step(GameField field, float dt)
    {
        // Ready becomes true when the last guard has died. The chest appears then.
        if (!Shown && !Open && Ready)
        {
            Shown = true;
            FieldFx.Instance?.Burst(Pos + new Vector2(0, 0.3f), Gold, count: 22);
            FieldFx.Shake(seconds: 0.15f);
        }
        if (IsWaitingForHeroToLeave) StopWaitingIfHeroHasLeft(field);
        UpdateFlash(dt);
    }

    private void BreakOpen()
    {
        Open = true;
        if (IsBossChest) OnOpen?.Invoke(Pos); // The boss fight gives the player the contents.
        else if (GameField.Instance is { } field)
        {
            field.Save?.AddDone(Id);
            GiveLoot(field);
            if (IsDenChest && BigDen) MissionTracker.OnSite("bigDen");
            FieldFx.Instance?.Burst(Pos, Kind == Barrel ? BarrelChipColor : Gold, IsDenChest ? 26 : 16);
        }
        ShowOpenOrClosed();
    }
}
