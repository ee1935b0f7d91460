using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Field.Things;

/// <summary>Sends monsters of its region when the hero comes near, until he breaks it. A beehive is a nest that sends bees.</summary>
public sealed partial class Nest : BreakableObject
{
    /// <summary>Hit points in a region whose monsters have the usual strength.</summary>
    public const int BaseHp = 90;

    private const float SecondsBetweenMonsters = 4;

    /// <summary>The nest trembles for this many seconds before a monster comes out.</summary>
    private const float SpawnWarningSeconds = 1;

    /// <summary>The nest sends monsters while the hero is nearer than this.</summary>
    private const float WakeDistanceCells = 7;
    private const int MaxMonsters = 3;

    private static readonly string[] BeeNames = ["Bee", "Hbee", "Wasp"];

    public RegionId Region;

    public bool Bee;

    public int Hp;

    /// <summary>Hit points of an unharmed nest.</summary>
    public int Max;

    /// <summary>Seconds until the next monster comes out. They pass only while the hero is near.</summary>
    public float Cd = 2;

    public bool Dead { get; private set; }

    public override float HitRadius => 30 * CellsPerPx;

    protected override string Name => IsBeehive ? "BeeNest" : "Nest";

    protected override bool CanBreakNow => !Dead;

    private Color BurstColor => IsBeehive ? BeehiveGold : NestPurple;

    // This class uses clear names for its public members Bee and Cd.
    private bool IsBeehive => Bee;
    private ref float SecondsToNextMonster => ref Cd;

    public override void Hit(int damage, bool big, Vector2 from)
    {
        Hp -= damage;
        (flashStrength, shakeTimeLeft) = (1, ShakeSeconds);
        FieldFx.Instance?.Star(Pos + new Vector2(0, 0.3f), big);
        FieldText.ShowDamage(Pos + new Vector2(0, 0.9f), damage.ToString(), big ? FieldText.BigHit : FieldText.White, big);
        if (Hp > 0) return;
        Dead = true;
        // The save remembers the nest, so that it doesn't come back.
        GameField.Instance?.Save?.AddDone(Id);
        FieldFx.Instance?.Burst(Pos, BurstColor, count: 18);
        GameSfx.Play("killBig");
        GameSfx.Buzz(milliseconds: 60);
        FieldFx.Shake(seconds: 0.25f);
        StartDying();
    }

    internal override void Step(GameField field, float dt)
    {
        flashStrength = MathF.Max(flashStrength - 6 * dt, 0);
        if (Dead)
        {
            AnimateDeath(dt);
            return;
        }
        var cell = CellPos.FromPoint(Pos);
        // The nest is hidden until the hero has seen its cell.
        Root!.IsActive = field.Sight?.IsSeen(cell.X, cell.Y) != false;
        if (!Root.IsActive) return;

        var isHeroDown = field.HeroHealth is { IsDown: true };
        var isHeroNear = !isHeroDown && !GameField.Frozen && Monster.FlatDistance(field.Hero!.Object.WorldPosition, Pos) <= WakeDistanceCells;
        var maySpawn = isHeroNear && field.Spawner?.CountOwned(this) < MaxMonsters;
        // The countdown to the next monster runs while the hero is near. With MaxMonsters alive, it stops just before the warning.
        if (maySpawn) SecondsToNextMonster -= dt;
        else if (isHeroNear) SecondsToNextMonster = MathF.Max(SecondsToNextMonster - dt, SpawnWarningSeconds);
        UpdateSprites(dt, maySpawn ? Math.Clamp(1 - SecondsToNextMonster / SpawnWarningSeconds, 0, 1) : 0);
        if (maySpawn && SecondsToNextMonster <= 0) SpawnMonster(field.Spawner!);
    }

    private void SpawnMonster(MonsterSpawner spawner)
    {
        SecondsToNextMonster = SecondsBetweenMonsters;
        var spot = Pos + new Vector2(Rand.Gameplay.NextFloat(-0.3f, 0.3f), -0.4f);
        // A beehive sends one of its bees, any other nest a random monster of the region. The spawner needs the owner to count its living monsters.
        var monster = IsBeehive
            ? spawner.SpawnKidOf(BeeNames, Region, spot, Chunk, owner: this) : spawner.SpawnKid(Region, spot, Chunk, owner: this);
        if (monster == null) return;
        monster.StartSpawn();
        timeSinceLastMonster = 0;
        FieldFx.Instance?.Burst(Pos, BurstColor, count: 8);
        EmitSpores(14);
    }
}
