/*
 * Decides the hero's idle clip and mirroring.
 */
namespace Lampwarren.Game.Hero;

public enum Facing
{
    Front = 0,
    /// <summary>
    /// Shares Right's clips, with the figure mirrored.
    /// </summary>
    Left = 1,
    Right = 2,
}
