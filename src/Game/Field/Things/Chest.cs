using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Field.Missions;
using Lampwarren.Game.Hud;

namespace Lampwarren.Game.Field.Things;

/// <summary>A chest or barrel. It gives what its region is made of, once and for all.</summary>
public sealed partial class Chest : Thing
{
    private static readonly Color Gold = Color.FromBytes(255, 226, 122);
    private static readonly Color BarrelChip = Color.FromBytes(217, 162, 106);

    /// <summary>C is a chest, B that of a den or boss, J a barrel.</summary>
    public char Kind = 'C';

    /// <summary>How many hits it still takes, however hard they are.</summary>
    public int Hp = 2;

    public bool Rich;
    public bool BigDen;

    /// <summary>The name of its pictures.</summary>
    public string Skin = "wood";

    /// <summary>Monsters of its site that must fall before it appears.</summary>
    public string[]? Need;

    /// <summary>Who left it behind.</summary>
    public string? Boss;

    /// <summary>A boss's chest tells its place in place of paying.</summary>
    public Action<Vector2>? OnOpen;

    /// <summary>Nobody can strike it yet.</summary>
    public bool Shut;

    public bool Open { get; private set; }

    /// <summary>Its guards have fallen, or it has none.</summary>
    public bool Shown { get; internal set; } = true;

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

    public override float HitRadius => 20 * Px;

    // A boss's chest asks its own question, once no other one is open.
    protected override bool Breakable => !Open && !Asking && !Wait && !Shut && Ready && (Boss == null || !BossRewardPopup.Waiting);

    public override void Hit(int dmg, bool big, Vector2 from)
    {
        // One blow may reach two of them.
        if (Boss != null && !CanHit) return;
        white = 1;
        if (--Hp > 0) return;
        if (House) Ask();
        else Break();
    }

    internal override void Step(GameField field, float dt)
    {
        if (!Shown && !Open && Ready)
        {
            Shown = true;
            FieldFx.Instance?.Burst(Pos + new Vector2(0, 0.3f), Gold, 22);
            FieldFx.Shake(0.15f);
        }
        if (Wait) StopWaiting(field);
        Draw(dt);
    }

    private void Break()
    {
        Open = true;
        if (Boss != null)
        {
            OnOpen?.Invoke(Pos);
        }
        else if (GameField.Instance is { } field)
        {
            field.Save?.AddDone(Id);
            Pay(field);
            if (Kind == 'B' && BigDen) MissionTracker.OnSite("bigDen");
            FieldFx.Instance?.Burst(Pos, Kind == 'J' ? BarrelChip : Gold, Kind == 'B' ? 26 : 16);
        }
        Refresh();
    }
}
