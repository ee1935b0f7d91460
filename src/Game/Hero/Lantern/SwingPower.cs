namespace Lampwarren.Game.Hero.Lantern;

/// <summary>A power that answers every so-many-th attack.</summary>
public abstract class SwingPower : LanternPower
{
    private int swings;

    public sealed override void Struck(Vector2 at)
    {
        if (Row.AbEvery <= 0 || ++swings < Row.AbEvery) return;
        swings = 0;
        Fire(at);
    }

    protected abstract void Fire(Vector2 at);
}
