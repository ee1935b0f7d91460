namespace Lampwarren.Game.Hero;

/// <summary>The mana that pays for staff spells. GameField owns it, because it is needed before the hero exists.</summary>
public sealed class HeroMana
{
    public const float NoManaMessageSeconds = 1.2f;

    /// <summary>Present amount of mana.</summary>
    public float Cur = 100;
    public int Max = 100;
    /// <summary>Share of <see cref="Max"/> that returns per second.</summary>
    public float Regen = 0.01f;
    /// <summary>Remaining seconds of the message about missing mana.</summary>
    public float EmptyT;
    /// <summary>Share by which training reduces the cost of every spell.</summary>
    public float Thrift;

    /// <summary>Sets the values from training. When the maximum rises, the hero gets the additional mana at once.</summary>
    public void SetTrain(int max, float regen, float thrift)
    {
        Regen = regen;
        Thrift = thrift;
        var before = Max;
        Max = Math.Max(max, 1);
        Cur = MathF.Min(Cur + Math.Max(Max - before, 0), Max);
    }

    public void Tick(float dt)
    {
        Cur = MathF.Min(Max, Cur + Regen * Max * dt);
        EmptyT = MathF.Max(0, EmptyT - dt);
    }

    public bool Can(int cost) => Cur >= cost;

    /// <summary>Pays for a spell. Without enough mana, nothing is paid, and the message about it appears.</summary>
    public bool Use(int cost)
    {
        if (!Can(cost))
        {
            EmptyT = NoManaMessageSeconds;
            return false;
        }
        Cur -= cost;
        return true;
    }

    /// <summary>Adds a share of the maximum.</summary>
    public void Refill(float share) => Cur = MathF.Min(Max, Cur + Max * share);
}
