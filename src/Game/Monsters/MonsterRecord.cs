using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Monsters;

/// <summary>What the spawner remembers about a monster, whether the hero is near or not.</summary>
internal sealed class MonsterRecord
{
    public required Template Template;
    public MonsterSpawner.Region? Region;
    public string? Id;
    public CellPos Chunk;
    public float BodyRadiusCells;
    public Vector2 Home, Pos;
    /// <summary>Hit points, or −1 for full health.</summary>
    public int Hp = -1;
    public bool Asleep;
    /// <summary>The monster itself, while the hero is near. Otherwise null.</summary>
    public Monster? Instance;
    public bool IsHouseOrDenGuard;
    public Instant NoWakeUntil;
    /// <summary>Object for which the monster was created, if any. See <see cref="MonsterSpawner.CountOwned"/>.</summary>
    public object? Owner;
    public bool IsMinion;

    public bool Site { get => IsHouseOrDenGuard; set => IsHouseOrDenGuard = value; }

    public bool NoLoot { get => IsMinion; set => IsMinion = value; }

    public Vector2 CurrentPosition => Instance?.Position ?? Pos;
}
