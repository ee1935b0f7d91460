using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Field;

namespace Lampwarren.Game.Bosses;

/// <summary>The boss of a running fight.</summary>
public partial class BossCore : Component
{
    public int Hp { get; set; } = 1000;

    /// <summary>Where he stands, in the pixels of his painter.</summary>
    public float X { get; set; }

    public float Y { get; set; }

    /// <summary>Paints the fight; its pixels are those of the arena.</summary>
    public BossPaint Paint { get; protected set; } = null!;

    /// <summary>The fight is decided.</summary>
    public bool Over { get; internal set; }

    /// <summary>Seconds until he has woken up.</summary>
    public float WakeT { get; internal set; }

    /// <summary>He sleeps or walks home and takes no notice of the hero.</summary>
    public bool HeroOff { get; internal set; }

    public Vector2 HitPos => Object.WorldPosition;

    public float HitRadius => 0.5f;

    public bool CanHit => Hp > 0;

    /// <summary>Takes a blow whose luck is already decided.</summary>
    public void HitRolled(int dmg, bool big, bool crit) => Hp -= dmg;

    /// <summary>Moves a hero who ended a dash inside the body out of it, on in his direction.</summary>
    public void ExitBody(Vector2 dir)
    {
    }

    /// <summary>Dust, in the pixels of the boss's painter.</summary>
    public void Puff(float x, float y, float size, float life, float vx, float vy)
    {
    }

    protected override void OnEnabled() => Foes.Add(this);

    protected override void OnDisabled() => Foes.Remove(this);
}
