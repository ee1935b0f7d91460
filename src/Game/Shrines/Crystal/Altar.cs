using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Shrines.Crystal;

/// <summary>
/// A crystal altar in a room of its own. When the hero enters, it calls some monsters and fights. Each subclass has its own way to fight.
/// Every hit takes one hit point, no matter how strong it is. A broken altar lights a torch at the gate.
/// </summary>
internal abstract partial class Altar : ShrinePuzzle, IFieldHittable
{
    /// <summary>The fight ends when the hero is farther away from the room's middle than this.</summary>
    private const float FightEndDistanceCells = 9;

    protected static readonly Color ShardColor = Color.Parse("#c8a0ff"), SparkColor = Color.Parse("#e2ccff"), PaleColor = Color.Parse("#f0d8ff");
    protected static readonly Color[] ChipColors = [ShardColor, Color.Parse("#8a5ad8"), Color.Parse("#f4e8ff")];

    private static readonly Color BrokenTextColor = Color.Parse("#e2b8ff"), DustColor = Color.FromBytes(220, 190, 255);

    /// <summary>The object by which the spawner finds the monsters that the altar has called.</summary>
    private readonly object escortOwner = new();
    private readonly List<Vector2> positionsOfRemovedMonsters = [];
    private bool hasCalledEscort;

    protected Altar(FieldShrines shrines, GameField field, FieldShrineMaps.Map map, int hp) : base(shrines, field)
    {
        Map = map;
        RoomCenter = new Vector2(map.Ax, map.Ay);
        MaxHp = Hp = hp;
        FieldHittables.Add(this);
    }

    public FieldShrineMaps.Map Map { get; }

    public int MaxHp { get; }
    public int Hp { get; protected set; }

    public bool IsFighting { get; private set; }

    public bool IsBroken => Data.AltarDone.Contains(Map.Id);

    public Vector2 HitPos => Position;
    public float HitRadius => 40 / PxPerCell;
    public virtual bool CanHit => IsFighting && !IsBroken;
    public bool Targetable => CanHit;

    protected Vector2 RoomCenter { get; }

    protected virtual Vector2 Position => RoomCenter;

    protected float FlashSecondsLeft { get; set; }

    /// <summary>The kind of monsters that the altar calls, and their positions on the map of its room.</summary>
    protected virtual (string Monster, Vector2[] Positions) Escort => ("", []);

    /// <summary>The monsters that a GuardAltar calls in waves. They vanish when the altar breaks. Null for other altars.</summary>
    protected virtual MonsterWave? GuardWave => null;

    private bool IsHeroInRoom => IsInRoom(HeroPosition, new Vector2(6.6f, 5.3f));

    public void Hit(int damage, bool big, Vector2 from)
    {
        Hp--;
        FlashSecondsLeft = 0.18f;
        SpawnBurst(Position + new Vector2(0, 1.3f), SparkColor, count: 6);
        if (Hp < 1) Break();
        else OnHit();
    }

    public override void Update(float dt)
    {
        FlashSecondsLeft = MathF.Max(0, FlashSecondsLeft - dt);
        if (IsBroken) return;
        if (!IsFighting)
        {
            if (IsHeroDown || !IsHeroInRoom) return;
            StartFight();
        }
        else if (Vector2.Distance(HeroPosition, RoomCenter) > FightEndDistanceCells)
        {
            IsFighting = false;
            EndFight();
            return;
        }
        UpdateFight(dt);
    }

    public override void OnFieldDestroyed() => FieldHittables.Remove(this);

    public override void RestartFromBeginning()
    {
        EndFight();
        Field.Spawner?.RemoveOwned(escortOwner);
        Hp = MaxHp;
        IsFighting = false;
        hasCalledEscort = false;
        brokeAt = Instant.LongAgo; // No light of a broken altar is drawn.
    }

    /// <summary>Breaks the altar for good and starts the cutscene at the gate.</summary>
    public void Break()
    {
        Data.AltarDone.Add(Map.Id);
        IsFighting = false;
        brokeAt = Time;
        EndFight();
        Save();
        SpawnBurst(Position + new Vector2(0, 1.2f), SparkColor, count: 34);
        FieldFx.Shake(seconds: 0.35f);
        GameSfx.Play("shrine");
        GameSfx.Buzz(milliseconds: 70);
        RemoveMonstersOf(escortOwner);
        if (GuardWave is { } guards) RemoveMonstersOf(guards);
        ShowText(Position + new Vector2(0, 3.4f), TextIcon.Magic + Loc.Get("shrine_altar_broken"), BrokenTextColor);
        var gate = Shrines.CrystalGate;
        // The cutscene shows how the next torch at the gate is lit. The torches are lit in order, so the new one is the last of those that burn.
        if (!gate.IsOpen) Shrines.StartCut(gate, litTorchCount: gate.SolvedPuzzleCount, newTorchIndex: gate.SolvedPuzzleCount - 1);
    }

    /// <summary>Called after a hit that didn't break the altar.</summary>
    protected virtual void OnHit()
    {
    }

    /// <summary>Called when the hero has come in and the fight begins.</summary>
    protected virtual void OnFightStarted()
    {
    }

    /// <summary>Called once per frame during the fight.</summary>
    protected abstract void UpdateFight(float dt);

    /// <summary>Called when the altar breaks, when the hero leaves the room, and when the puzzle starts again.</summary>
    protected abstract void EndFight();

    /// <summary>True if the point is in an oval around a spot 0.2 cells below RoomCenter. The size is half its width and half its height.</summary>
    protected bool IsInRoom(Vector2 point, Vector2 size) => ((point - RoomCenter + new Vector2(0, 0.2f)) / size).LengthSquared() < 1;

    protected void HurtHeroWithin(Vector2 at, float radius, float damage)
    {
        if (!IsHeroDown && GroundGeometry.GetDistance(HeroPosition, at) < radius) Hazards.Hurt(damage, at.X, at.Y);
    }

    private void StartFight()
    {
        IsFighting = true;
        FieldHud.Instance?.Banner(Loc.Get("shrine_altar_" + Map.Kind) + " · " + Loc.Get($"shrine_altar_{Map.Kind}_tip"), seconds: 2.6f);
        OnFightStarted();
        if (hasCalledEscort) return;
        hasCalledEscort = true;
        // Map.P converts a spot of the altar's map to a position in the world.
        foreach (var position in Escort.Positions)
            Field.Spawner?.SpawnRig(Escort.Monster, elite: false, RegionId.Crystal, Map.P(position), escortOwner);
    }

    /// <summary>Removes all monsters of an owner. Each one vanishes in a cloud of dust.</summary>
    private void RemoveMonstersOf(object owner)
    {
        if (Field.Spawner is not { } spawner) return;
        spawner.OwnedPositions(owner, positionsOfRemovedMonsters);
        foreach (var at in positionsOfRemovedMonsters)
        {
            SpawnBurst(at + new Vector2(0, 0.4f), SparkColor, count: 12);
            FieldFx.Instance?.Puff(at + new Vector2(0, 0.3f), size: 0.7f, count: 2, DustColor);
        }
        spawner.RemoveOwned(owner);
    }
}
