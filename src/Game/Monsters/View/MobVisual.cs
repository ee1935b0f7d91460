using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters.View;

/// <summary>How a monster is in this frame, as far as it shows.</summary>
public struct MobVisual
{
    /// <summary>Its own time, which moves the pictures.</summary>
    public Instant Age;
    /// <summary>The flash and the squash of a hit, fading.</summary>
    public float Flash, Squash;
    public float Alpha;
    /// <summary>Height above the ground.</summary>
    public float Z;
    /// <summary>How much of it is in the ground.</summary>
    public float Hide;
    /// <summary>Hit points and what the bar still shows, 0 to 1.</summary>
    public float Hp01, Lag01;
    public SlimeAct Slime;
    public float SlimeT;
    public float RollDistance;
    public MonsterAttackPose AttackPose;
    /// <summary>How far it has grown when it appears, 0 to 1.</summary>
    public float Spawn;
    /// <summary>1 looks right, −1 left.</summary>
    public int Dir;
    public bool IsMoving, Tell, Alert, Sleep, ShowHp, Elite, Dashing, Emerging;
}
