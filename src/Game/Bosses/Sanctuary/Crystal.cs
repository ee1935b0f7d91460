using Lampwarren.Game.Field;

namespace Lampwarren.Game.Bosses.Sanctuary;

/// <summary>A crystal that grows out of the floor and attacks the hero until he breaks it. Times are seconds.</summary>
/// <remarks>T, Inv, Cd, Ang, Aim and Fire store the values. The property below each of them gives the same value a clear name.</remarks>
internal sealed class Crystal(SanctuaryBrain brain, Vector2 at, bool purple) : IFieldHittable
{
    /// <summary>Time until the crystal is fully grown. Then it can attack and be hit.</summary>
    public const float RiseSeconds = 0.6f;

    public float X { get; } = at.X;
    public float Y { get; } = at.Y;

    /// <summary>Purple crystals fire lasers. Golden ones throw bombs.</summary>
    public bool Purple { get; } = purple;
    public bool ShootsLaser => Purple;

    /// <summary>Time since the crystal began to grow. Below 0, only its mark on the floor is visible.</summary>
    public float T { get; set; }
    public float AgeSeconds { get => T; set => T = value; }

    public int Hp { get; set; } = 2;

    public float Inv { get; set; }
    public float InvincibleSecondsLeft { get => Inv; set => Inv = value; }

    /// <summary>Strength of the white flash after a hit, 0 to 1.</summary>
    public float Flash { get; set; }

    public float Cd { get; set; }
    public float SecondsUntilAttack { get => Cd; set => Cd = value; }

    public float Ang { get; set; }
    public float LaserAngle { get => Ang; set => Ang = value; }

    /// <summary>Time since the crystal began to aim, or −1 while it doesn't aim.</summary>
    public float Aim { get; set; } = -1;
    public float SecondsSinceAimBegan { get => Aim; set => Aim = value; }
    public bool IsAiming => Aim >= 0;

    public float Fire { get; set; }
    public float LaserSecondsLeft { get => Fire; set => Fire = value; }
    public bool IsFiring => Fire > 0;

    /// <summary>True when the present laser has already hit the hero.</summary>
    public bool LaserHit { get; set; }

    /// <summary>True when the sound of the growing crystal has been played.</summary>
    public bool Risen { get; set; }

    public bool Dead => Hp <= 0;
    public bool IsGrown => AgeSeconds >= RiseSeconds;

    public Vector2 HitPos => brain.ToWorld(X, Y);
    public float HitRadius => 0.5f;
    public bool CanHit => !Dead && IsGrown && brain.Alive;
    public bool Targetable => CanHit;

    public void StopLaser() => (LaserSecondsLeft, SecondsSinceAimBegan) = (0, -1);

    public void BeginFiring(float seconds) => (SecondsSinceAimBegan, LaserHit, LaserSecondsLeft) = (-1, false, seconds);

    /// <summary>Counts a hit. Its damage doesn't matter.</summary>
    public void Hit(int damage, bool big, Vector2 from) => brain.HitCrystal(this);
}
