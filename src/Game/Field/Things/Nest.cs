using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.World;

namespace Lampwarren.Game.Field.Things;

/// <summary>
/// Sends monsters of its region at a hero who comes near, until it's broken. Beehives do the same, and send bees.
/// </summary>
public sealed partial class Nest : Thing
{
    /// <summary>Where monsters are as tough as at home.</summary>
    public const int BaseHp = 90;

    private const float NestEvery = 4, NestNear = 7, NestWind = 1;
    private const int NestMax = 3;

    private static readonly string[] BeeKids = ["Bee", "Hbee", "Wasp"];

    /// <summary>Whose monsters it sends.</summary>
    public RegionId Region;

    /// <summary>A beehive.</summary>
    public bool Bee;

    public int Hp;
    public int Max;

    /// <summary>Seconds until the next monster, as long as the hero is near.</summary>
    public float Cd = 2;

    public bool Dead { get; private set; }

    public override float HitRadius => 30 * Px;

    protected override string Name => Bee ? "BeeNest" : "Nest";

    protected override bool Breakable => !Dead;

    private Color Tone => Bee ? BeeGold : NestPurple;

    public override void Hit(int dmg, bool big, Vector2 from)
    {
        Hp -= dmg;
        (white, shake) = (1, ShakeTime);
        FieldFx.Instance?.Star(Pos + new Vector2(0, 0.3f), big);
        FieldText.ShowDamage(Pos + new Vector2(0, 0.9f), dmg.ToString(), big ? FieldText.BigHit : FieldText.White, big);
        if (Hp > 0) return;
        Dead = true;
        GameField.Instance?.Save?.AddDone(Id);
        FieldFx.Instance?.Burst(Pos, Tone, 18);
        GameSfx.Play("killBig");
        GameSfx.Buzz(60);
        FieldFx.Shake(0.25f);
        StartDying();
    }

    internal override void Step(GameField field, float dt)
    {
        white = MathF.Max(white - 6 * dt, 0);
        if (Dead)
        {
            Die(dt);
            return;
        }
        var cell = CellPos.FromPoint(Pos);
        Root!.IsActive = field.Sight?.IsSeen(cell.X, cell.Y) != false;
        if (!Root.IsActive) return;

        var near = field.HeroHealth is not { IsDown: true } && !GameField.Frozen
            && Monster.FlatDistance(field.Hero!.Object.WorldPosition, Pos) <= NestNear;
        var maySpawn = near && field.Spawner?.CountOwned(this) < NestMax;
        if (near) Cd = maySpawn ? Cd - dt : MathF.Max(Cd - dt, NestWind);
        Draw(dt, maySpawn ? Math.Clamp(1 - Cd / NestWind, 0, 1) : 0);
        if (maySpawn && Cd <= 0) Spawn(field.Spawner!);
    }

    private void Spawn(MonsterSpawner spawner)
    {
        Cd = NestEvery;
        var spot = Pos + new Vector2(Rand.Rules.NextFloat(-0.3f, 0.3f), -0.4f);
        var kid = Bee ? spawner.SpawnKidOf(BeeKids, Region, spot, Chunk, this) : spawner.SpawnKid(Region, spot, Chunk, this);
        if (kid == null) return;
        kid.StartSpawn();
        pop = 0;
        FieldFx.Instance?.Burst(Pos, Tone, 8);
        Puff(14);
    }
}
