using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Hazards;

/// <summary>What is dangerous in each region besides its monsters.</summary>
public sealed class FieldHazards : Component
{
    private static readonly StaticReset Resets = new(() => Instance = null);

    public enum K
    {
        Vine = 0, Spore = 1, Gas = 2, Comb = 3, Honey = 4, Sand = 5, Thin = 6, Roll = 7, Statue = 8, Tower = 9, Vent = 10,
        Tiles = 11, HBeam = 12,
    }

    public static FieldHazards? Instance { get; private set; }

    public void Init(GameField field, SceneObject? propRoot)
    {
    }

    /// <summary>A blow at one hazard; what it does depends on the kind.</summary>
    /// <param name="h">The hazard.</param>
    /// <param name="staff">The hero holds a staff.</param>
    public bool Strike(Hz h, bool staff) => false;

    protected override void OnCreated() => Instance = this;

    protected override void OnDestroyed()
    {
        if (Instance == this) Instance = null;
    }

    /// <summary>One hazard.</summary>
    public sealed class Hz : IFieldHittable
    {
        public K Kind;

        public Vector2 HitPos => default;

        public float HitRadius => 30 / 86.4f;

        public bool CanHit => false;

        public bool Targetable => false;

        public void Hit(int dmg, bool big, Vector2 from) => Instance?.Strike(this, staff: false);
    }
}
