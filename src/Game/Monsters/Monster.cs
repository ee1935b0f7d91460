using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Scenes;

namespace Lampwarren.Game.Monsters;

/// <summary>A monster of the field.</summary>
public sealed class Monster : Component
{
    private static readonly StaticReset Resets = new(() => Killed = null);

    public Grade grade;

    /// <summary>Any monster died.</summary>
    public static event Action<Monster>? Killed;

    /// <summary>Called up by a boss or an elite: gives nothing and counts for nothing.</summary>
    public bool NoLoot { get; set; }

    public Vector2 Position => Object.WorldPosition;

    internal void Die() => Killed?.Invoke(this);
}
