using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Bosses;

/// <summary>The encounter with a boss in its lair.</summary>
public sealed class BossFight : Component
{
    private static readonly StaticReset Resets = new(() =>
    {
        Instance = null;
        Fighting = AllowMine = false;
    });

    public static BossFight? Instance { get; private set; }

    /// <summary>A fight runs and its boss is awake.</summary>
    public static bool Fighting { get; internal set; }

    /// <summary>The fight is one in which the hero has to mine.</summary>
    public static bool AllowMine { get; set; }

    /// <summary>The boss of the running encounter, or null.</summary>
    public string? MusicBossId => null;

    public bool MusicHard => false;

    /// <summary>The boss himself, once he is there.</summary>
    public BossCore? Core { get; internal set; }

    /// <summary>Where he waits.</summary>
    public FieldLairs.Lair? Lair { get; internal set; }

    /// <summary>He woke up: the fight is on.</summary>
    public bool Awake { get; internal set; }

    /// <summary>In the arena of a fight that runs, or just outside it.</summary>
    public static bool NearAwakeArena(Vector2 p) => false;

    protected override int ScriptOrder => ScriptOrders.BossFight;

    protected override void OnCreated() => Instance = this;

    protected override void OnDestroyed()
    {
        if (Instance != this) return;
        Instance = null;
        Fighting = false;
    }
}
