namespace Lampwarren.Game.Hero.Lantern;

/// <summary>A power that is triggered after a certain number of attacks.</summary>
public abstract class SwingPower : LanternPower
{
    private int attackCount;

    public sealed override void OnAttack(Vector2 target)
    {
        if (HitsToTriggerOrMaxStacks <= 0) return;
        attackCount++;
        if (attackCount < HitsToTriggerOrMaxStacks) return;
        attackCount = 0;
        Trigger(target);
    }

    protected abstract void Trigger(Vector2 target);
}
