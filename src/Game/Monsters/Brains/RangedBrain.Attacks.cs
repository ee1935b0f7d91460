using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Monsters.Attacks;

namespace Lampwarren.Game.Monsters.Brains;

// The attacks. The monster's art selects one of them by its name.
public sealed partial class RangedBrain
{
    /// <summary>Damage of a hit, as a share of the monster's attack.</summary>
    private const float HitDamageFactor = 0.8f;
    private const float PuddleShareOfHitDamage = 0.4f;
    private const float RadiansBetweenShots = 0.32f;

    private int HitDamage => GetDamageShare(monster.Stats.attack, HitDamageFactor);

    /// <summary>Attacks the hero. Returns false if the monster has nothing to attack with.</summary>
    private bool TryAttack(in MonsterSense sense)
    {
        if (Art == null || shotTemplate == null) return false;
        // The angle as seen from straight above. The shot itself converts it to the tilted view.
        var angle = MathF.Atan2(sense.ToHero.Y / Monster.FloorY, sense.ToHero.X);
        switch (AttackKind)
        {
            case "shoot":
                Shoot(angle, MonsterShot.SpeedShoot);
                break;
            case "spread3":
                for (var i = -1; i <= 1; i++) Shoot(angle + i * RadiansBetweenShots, MonsterShot.SpeedSpread3);
                break;
            case "burst8":
                for (var i = 0; i < 8; i++) Shoot(i * MathF.PI / 4, MonsterShot.SpeedBurst8);
                break;
            case "homing":
                Shoot(angle, MonsterShot.SpeedHoming, isFollowing: true);
                break;
            case "lob" or "honey":
                // "lob" and "honey" are the same attack. The field puddle decides what the shot leaves on the ground.
                LobAt(sense.HeroPos);
                break;
            case "drop":
                SpawnShot()?.Drop(Art.shot, aimPosition, HitDamage);
                break;
            case "laser":
                laser?.Fire(monster.Position, ShotStartHeightCells, aimDirection, HitDamage);
                break;
        }
        return true;
    }

    private static int GetDamageShare(float damage, float share) => Math.Max(1, (int)MathF.Round(damage * share));

    private MonsterShot? SpawnShot() => MonsterShot.SpawnFor(monster, shotTemplate);

    private void Shoot(float angle, float speedPx, bool isFollowing = false)
    {
        var (sin, cos) = MathF.SinCos(angle);
        SpawnShot()?.Line(Art!.shot, monster.Position, ShotStartHeightCells, new Vector2(cos, sin), speedPx, isFollowing, HitDamage, Art.shotSlow,
            Art.shotBounce);
    }

    private void LobAt(Vector2 heroAt)
    {
        if (SpawnShot() is not { } shot) return;
        // The shot lands a little beside the hero, at random.
        var offset = new Vector2(Rand.Gameplay.NextFloat(-10, 10), Rand.Gameplay.NextFloat(-6, 6)) / MonsterShot.PxPerCell;
        shot.Lob(Art!.shot, monster.Position, ShotStartHeightCells, heroAt + offset, Art.lobHeightDots, Art.lobDuration, isLarge: Art.lobBig,
            splashColors: Art.lobDust, HitDamage);
        if (puddle is not { } kind) return;
        var puddleDamage = FieldPools.IsHarmful(kind) ? GetDamageShare(HitDamage, PuddleShareOfHitDamage) : 0;
        shot.Puddle(kind, puddleLife, puddleDamage, fillColor: puddle0, edgeColor: puddle1);
    }
}
