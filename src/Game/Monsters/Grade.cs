/*
 * Tells whether a monster is an elite; the default is Mob.
 */
namespace Lampwarren.Game.Monsters;

public enum Grade
{
    Mob = 0,
    Elite = 1,
}
