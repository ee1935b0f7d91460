namespace Lampwarren.Game.Hero;

/// <summary>The pool that pays for staff spells. The field keeps it, so it's there before the hero is.</summary>
public sealed class HeroMana
{
    /// <summary>Seconds for which a spell that couldn't be paid is shown.</summary>
    public const float EmptyMessageSeconds = 1.2f;

    public float Cur = 100;
    public int Max = 100;
    /// <summary>A share of <see cref="Max"/> for each second.</summary>
    public float Regen = 0.01f;
    /// <summary>Above 0 while the player is told that the mana didn't suffice.</summary>
    public float EmptyT;
    /// <summary>The share that training takes off every cost.</summary>
    public float Thrift;

    /// <summary>A raised maximum comes filled.</summary>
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

    public bool Use(int cost)
    {
        if (!Can(cost))
        {
            EmptyT = EmptyMessageSeconds;
            return false;
        }
        Cur -= cost;
        return true;
    }

    public void Refill(float share) => Cur = MathF.Min(Max, Cur + Max * share);
}
