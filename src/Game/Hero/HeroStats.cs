using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Hero;

/// <summary>The one place where the hero's numbers are worked out.</summary>
public sealed class HeroStats : Component
{
    private static readonly StaticReset Resets = new(() => Instance = null);

    public static HeroStats? Instance { get; private set; }

    public int Attack { get; private set; } = 10;
    public int MaxHp { get; private set; } = 120;
    public float AtkRate { get; private set; } = 1;
    public float Crit { get; private set; }
    public float CritDmg { get; private set; } = 150;
    public float Range { get; private set; } = 100;
    public float Speed { get; private set; } = 240;
    public float Guard { get; private set; }
    public float Invincible { get; private set; } = 1;
    public int Combo { get; private set; } = 1;
    public bool DashOn { get; private set; }
    public float DashCooldown { get; private set; } = 5;

    /// <param name="first">The hero was just made: his health starts full.</param>
    public void Recompute(bool first)
    {
    }

    public void MarkDirty()
    {
    }

    protected override void OnCreated() => Instance = this;

    protected override void OnDestroyed()
    {
        if (Instance == this) Instance = null;
    }
}
