using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters.View;

/// <summary>The visible state of a monster in one frame.</summary>
public struct MobVisual
{
    /// <summary>Clock of the animations. See <see cref="Monster.Age"/>.</summary>
    public Instant Age;
    /// <summary>Strength of the white flash and of the squash after a hit.</summary>
    public float Flash, Squash;
    public float Alpha;
    /// <summary>Height above the ground.</summary>
    public float Z;
    public SlimeAct Slime;
    public float RollDistance;
    public MonsterAttackPose AttackPose;
    /// <summary>Size of a monster that is just appearing. It grows from 0 to 1.</summary>
    public float Spawn;
    /// <summary>1 when the monster looks right, −1 when it looks left.</summary>
    public int Dir;
    public bool IsMoving, Sleep, ShowHp, Elite, Dashing, Emerging;
    // These fields have short names. The properties below have the same values.
    public float Hide, Hp01, Lag01, SlimeT;
    public bool Tell, Alert;

    /// <summary>Share of the body that is in the ground, 0 to 1.</summary>
    public float BuriedShare { readonly get => Hide; set => Hide = value; }

    /// <summary>Share of the hit points that are left, 0 to 1.</summary>
    public float HpShare { readonly get => Hp01; set => Hp01 = value; }

    /// <summary>Share of the hit points that the pale part of the health bar still shows, 0 to 1. It follows <see cref="HpShare"/> slowly.</summary>
    public float TrailingHpShare { readonly get => Lag01; set => Lag01 = value; }

    /// <summary>Progress of what a slime is doing. See <see cref="MonsterBrain.Slime"/>.</summary>
    public float SlimeProgress { readonly get => SlimeT; set => SlimeT = value; }

    /// <summary>Whether the body shakes, as it does before an attack.</summary>
    public bool IsShaking { readonly get => Tell; set => Tell = value; }

    /// <summary>Whether there is a "!" above the monster.</summary>
    public bool HasExclamationMark { readonly get => Alert; set => Alert = value; }
}
