/*
 * Names the attack phase that a brain derives from its state.
 */
namespace Lampwarren.Game.Monsters.Brains;

public enum MonsterAttackPose : byte
{
    None = 0,
    Ready = 1,
    Windup = 2,
    Strike = 3,
}
