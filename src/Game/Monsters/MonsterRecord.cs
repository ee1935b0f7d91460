using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Monsters;

/// <summary>A monster of the field, whether it's near enough to be seen or not.</summary>
internal sealed class MonsterRecord
{
    public required Template Template;
    public MonsterSpawner.Region? Region;
    /// <summary>Of its place; null for those that somebody called up.</summary>
    public string? Id;
    public CellPos Chunk;
    public float Radius;
    public Vector2 Home, Pos;
    /// <summary>−1 is unhurt.</summary>
    public int Hp = -1;
    public bool Asleep;
    /// <summary>While it's near the hero.</summary>
    public Monster? Instance;
    public bool Site;
    public Instant NoWakeUntil;
    public object? Owner;
    public bool NoLoot;

    public Vector2 CurrentPosition => Instance?.Position ?? Pos;
}
