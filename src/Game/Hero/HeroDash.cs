using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Hero;

/// <summary>A short burst in the direction of the stick, during which most blows miss.</summary>
public sealed class HeroDash : Component
{
    private static readonly StaticReset Resets = new(() => Instance = null);

    public static HeroDash? Instance { get; private set; }

    public static bool Dashing => Instance is { Active: true };

    /// <summary>A dash runs.</summary>
    public bool Active => false;

    /// <summary>Nothing hurts the hero at this moment of the dash.</summary>
    public bool Safe => false;

    /// <summary>0 to 1: ready.</summary>
    public float Charge => 1;

    public bool Try(Vector2 input) => false;

    /// <summary>True while the dash keeps the hero from everything else.</summary>
    public bool Step(float dt) => false;

    /// <summary>Ends a dash on the spot.</summary>
    public void Cancel()
    {
    }

    protected override void OnCreated() => Instance = this;

    protected override void OnDestroyed()
    {
        if (Instance == this) Instance = null;
    }
}
