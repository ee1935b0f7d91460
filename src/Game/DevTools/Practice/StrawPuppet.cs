/*
 * Registers itself as an enemy while it is enabled and answers each hit with a number and a fading
 * swing. It keeps no health: TakeDamage only restarts the sway timer, and OnUpdate derives the
 * rotation from what is left of it.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;

namespace Lampwarren.Game.DevTools.Practice;

/// <summary>A target for hits, spells and lantern powers. It shows the damage and sways, but never dies.</summary>
public sealed class StrawPuppet : Component, IEnemy
{
    private const float SwaySeconds = 0.35f;

    private float swaySecondsLeft;
    private int swayDirection = 1;

    public Vector2 Position => Object.WorldPosition;

    public float Radius => 0.3f;

    public float Height => 1.2f;

    public float AimPointHeight => 0.6f;

    public bool CanBeHit => true;

    public bool IsBoss => false;

    public void TakeDamage(in DamageInfo damage)
    {
        StartSwaying(damage.From);
        // A colour given with the damage wins over the heavy-hit colour. Critical hits use
        // neither.
        var (at, color) = (Position + new Vector2(0, Height), damage.DamageNumberColor ?? (damage.IsHeavyHit ? FieldText.BigHit : FieldText.White));
        if (damage.IsCritical) FieldText.ShowCrit(at, damage.Amount + "!", FieldText.Crit);
        else FieldText.ShowDamage(at, damage.Amount.ToString(), color, damage.IsHeavyHit);
    }

    /// <summary>
    /// Empty, because the puppet has no movement or attacks to stop. The same goes for SlowInAura.
    /// </summary>
    public void FreezeFor(float seconds)
    {
    }

    public void SlowInAura(float moveMul, float atkMul)
    {
    }

    protected override void OnCreated()
    {
        Object.Add<SortGroup>(static g => g.DrawOrder = DrawOrders.Figures);
        Object.Add<SpriteView>(static v => v.Sprite = AtlasManager.Instance.Find("camp-dummy"));
    }

    protected override void OnEnabled() => Enemies.Add(this);

    protected override void OnDisabled() => Enemies.Remove(this);

    protected override void OnUpdate()
    {
        swaySecondsLeft = MathF.Max(swaySecondsLeft - Clock.DeltaSeconds, 0);
        var remainingShare = swaySecondsLeft / SwaySeconds;
        // The swing starts near 14 degrees, passes about 7 on the other side at half time, and
        // ends upright because the share reaches 0.
        Object.RotationDegrees = swayDirection * -14 * remainingShare * MathF.Cos(18 * swaySecondsLeft);
    }

    private void StartSwaying(Vector2 from)
    {
        swaySecondsLeft = SwaySeconds;
        // A source at the same x counts as one on the right.
        swayDirection = from.X < Position.X ? 1 : -1;
    }
}
