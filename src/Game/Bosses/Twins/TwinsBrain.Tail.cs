using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses.Shapes;

namespace Lampwarren.Game.Bosses.Twins;

// The dragon's tail. It hits everything around the dragon, but not a hero who is under its belly.
public sealed partial class TwinsBrain
{
    private const float TailDustRadiusPx = 373;
    private const float TailReachPx = 396;
    private const float TailDamageFactor = 1;

    /// <summary>Area that the tail hits. The outer radius includes the radius of the hero, because the tail also hits a hero whom it only touches.</summary>
    private Ring TailArea => new(Dragon.Position, DragonDef.Foot.X / 2, TailReachPx);

    private void BeginTailAttack()
    {
        attacks.Tail = new TailAttack();
        Dragon.SetState("tail", Tuning.TailWarningSeconds + 0.35f);
        Dragon.Play("Idle");
    }

    private void UpdateTailAttack(float dt)
    {
        if (attacks.Tail is not { } tail || Dragon.Dead) return;
        tail.ElapsedSeconds += dt;
        if (tail.HasTailStruck || tail.ElapsedSeconds < Tuning.TailWarningSeconds) return;
        // UpdateDragon ends the attack a moment after this hit.
        tail.HasTailStruck = true;
        Boss.Shake(strength: 0.25f);
        GameSfx.Play("swing", volume: 1.2f);
        GameSfx.Play("hitBig", volume: 0.9f);
        Boss.Burst(Dragon.X, Dragon.Y, radiusX: 0.7f * TailDustRadiusPx, radiusY: 0.5f * TailDustRadiusPx, count: 8, size: 162);
        HitHero(Dragon, TailArea, TailDamageFactor);
    }

    private void PaintTailWarning(BossPaint.Layer layer)
    {
        if (attacks.Tail is { HasTailStruck: false } tail && !Dragon.Dead) PaintWarning(layer, TailArea, tail.ElapsedSeconds / Tuning.TailWarningSeconds);
    }

    private sealed class TailAttack
    {
        public float ElapsedSeconds;
        public bool HasTailStruck;
    }
}
