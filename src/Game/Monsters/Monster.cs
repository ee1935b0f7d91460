using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field.Effects;

namespace Lampwarren.Game.Monsters;

/// <summary>A monster of the field.</summary>
public sealed class Monster : Component
{
    private static readonly List<Monster> List = [];
    private static readonly StaticReset Resets = new(() =>
    {
        List.Clear();
        Killed = null;
        Damaged = null;
    });

    public Grade grade;

    /// <summary>Any monster died.</summary>
    public static event Action<Monster>? Killed;

    /// <summary>Any monster was hit: by how much, and whether it was a heavy blow.</summary>
    public static event Action<Monster, int, bool>? Damaged;

    /// <summary>
    /// Those near the hero. One hit may remove several: walk from the last to the first and look at the count.
    /// </summary>
    public static IReadOnlyList<Monster> Active => List;

    /// <summary>Called up by a boss or an elite: gives nothing and counts for nothing.</summary>
    public bool NoLoot { get; set; }

    public int Hp { get; set; } = 100;

    public Vector2 Position => Object.WorldPosition;

    public float Radius { get; set; } = 0.3f;

    public float Height { get; set; } = 0.9f;

    public bool IsDead => Hp <= 0;

    public bool IsAsleep { get; set; }

    public bool CanBeHit => !IsDead && !IsAsleep;

    /// <summary>On the ground, which is drawn squashed.</summary>
    public static float FlatDistance(Vector2 a, Vector2 b) => ((a - b) / new Vector2(1, GameUnits.FloorSquash)).Length();

    /// <summary>All harm to a monster comes through here.</summary>
    /// <param name="amount">Hit points it costs.</param>
    /// <param name="big">A heavy blow.</param>
    /// <param name="from">Where it came from.</param>
    /// <param name="knock">How hard it pushes; 1 is usual.</param>
    /// <param name="crit">Shown as critical.</param>
    /// <param name="tint">Of the number, for harm of a special kind.</param>
    public void Damage(int amount, bool big, Vector2 from, float knock, bool crit, Color? tint = null)
    {
        if (IsDead) return;
        Hp -= amount;
        IsAsleep = false;
        var head = Position + new Vector2(0, Height + 0.2f);
        if (crit) FieldText.ShowCrit(head, amount + "!", FieldText.Crit);
        else FieldText.ShowDamage(head, amount.ToString(), tint ?? (big ? FieldText.BigHit : FieldText.White), big);
        Damaged?.Invoke(this, amount, big);
        if (IsDead) Killed?.Invoke(this);
    }

    protected override void OnEnabled() => List.Add(this);

    protected override void OnDisabled() => List.Remove(this);
}
