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
    /// <summary>Share of the body that is in the ground, 0 to 1.</summary>
    public float Hide;
    /// <summary>Share of the hit points that are left, 0 to 1.</summary>
    public float Hp01;
    /// <summary>Share of the hit points that the pale part of the health bar still shows, 0 to 1. It follows <see cref="Hp01"/> slowly.</summary>
    public float Lag01;
    public SlimeAct Slime;
    /// <summary>Progress of what a slime is doing. See <see cref="MonsterBrain.Slime"/>.</summary>
    public float SlimeT;
    public float RollDistance;
    public MonsterAttackPose AttackPose;
    /// <summary>Size of a monster that is just appearing. It grows from 0 to 1.</summary>
    public float Spawn;
    /// <summary>1 when the monster looks right, −1 when it looks left.</summary>
    public int Dir;
    public bool IsMoving, Tell, Alert, Sleep, ShowHp, Elite, Dashing, Emerging;
}
