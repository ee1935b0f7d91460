using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Pets;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Hero.Staff;
using Lampwarren.Game.Monsters;

namespace Lampwarren.Game.Hero.Pets;

// Stars that companions throw at enemies.
public sealed partial class HeroPets
{
    private const float SightRangeCells = 7;
    private const float MaxStarFlightSeconds = 3;
    private const float StarSizePx = 26;
    /// <summary>Height above the companion, in cells.</summary>
    private const float StarStartHeight = 0.4f, StarStartHeightAgainstBoss = 49 / PxPerCell;
    /// <summary>Cells per second.</summary>
    private const float StarSpeedTowardsMonster = 11, StarSpeedTowardsBoss = 1460 / PxPerCell;

    private static readonly Color[] HitSparkColors = [Color.Parse("#ffe6a0")];
    private static readonly Color StarGlowColor = Color.Parse("#ffdc8c");

    private static readonly Color[] TwinkleColors = [Color.Parse("#ffe6a0"), Color.Parse("#ffc0d8"), Color.Parse("#b8e0ff")];
    private const float TwinkleGapPx = 17;
    private const float TrailLengthPx = 150;

    private readonly List<StarShot> starShots = [];

    private void ThrowStarWhenDue(Pet pet, float dt)
    {
        if (CheatFlags.NoAttack || !pet.UpdateAndCheckSkillDue(dt) || pet.Position is not { } at) return;
        var nearest = BossFight.Fighting ? GetHittableBoss() : FindNearestSeenEnemy(at);
        if (nearest is not { } target)
        {
            pet.RetrySkillIn(seconds: 0.5f);
            return;
        }
        var start = at + new Vector2(0, target.IsBoss ? StarStartHeightAgainstBoss : StarStartHeight);
        // The star gets its direction when it moves for the first time.
        starShots.Add(new StarShot(start, Direction: default, Age: 0, AttackShare: pet.SkillStrength, target));
        pet.Act();
    }

    private static IEnemy? GetHittableBoss() => BossFight.Instance?.Core is { CanHit: true } boss ? boss : null;

    /// <summary>Returns the nearest monster in range, except those in places that the hero hasn't seen yet.</summary>
    private static IEnemy? FindNearestSeenEnemy(Vector2 from)
    {
        IEnemy? nearest = null;
        var nearestDistance = SightRangeCells;
        for (var i = 0; i < Enemies.All.Count; i++)
        {
            var enemy = Enemies.All[i];
            var distance = Vector2.Distance(from, enemy.Position);
            // Skip bosses: companions attack them only in boss fights, where GetHittableBoss returns the boss.
            if (distance >= nearestDistance || enemy.IsBoss || !enemy.CanBeHit) continue;
            var cell = CellPos.FromPoint(enemy.Position);
            if (GameField.Instance?.Sight?.IsSeen(cell.X, cell.Y) == true) (nearest, nearestDistance) = (enemy, distance);
        }
        return nearest;
    }

    private void UpdateStars(float dt)
    {
        for (var i = starShots.Count - 1; i >= 0; i--)
        {
            var star = starShots[i] with { Age = starShots[i].Age + dt };
            if (star.Age > MaxStarFlightSeconds || IsGone(star.Target))
            {
                starShots.RemoveAt(i);
                continue;
            }
            var toTarget = GetAimPoint(star.Target) - star.Position;
            var step = (star.Target.IsBoss ? StarSpeedTowardsBoss : StarSpeedTowardsMonster) * dt;
            if (step < toTarget.Length())
            {
                var direction = Vector2.Normalize(toTarget);
                starShots[i] = star with { Position = star.Position + direction * step, Direction = direction };
                continue;
            }
            // The star has arrived. Bosses show their own effects when they are hit.
            starShots.RemoveAt(i);
            if (!star.Target.IsBoss) FieldFx.Instance?.Splash(star.Position + toTarget, HitSparkColors, count: 10);
            if (!star.Target.CanBeHit) continue;
            var damage = GetShareOf(star.AttackShare, HeroAttack);
            star.Target.TakeDamage(new DamageInfo(damage, Object.WorldPosition) { IsHeavyHit = !star.Target.IsBoss, KnockbackStrength = 0.6f });
        }
    }

    private static bool IsGone(IEnemy target) => target is Monster { IsDead: true } or BossCore { Over: true } || !Enemies.All.Contains(target);

    private static Vector2 GetAimPoint(IEnemy target) => target is BossCore boss ? boss.Chest : target.Position + new Vector2(0, target.AimPointHeight);

    /// <summary>Draws a star and its trail above the darkness of night and fog, because they shine.</summary>
    private void PaintStar(StarShot star)
    {
        var (at, layer) = (star.Position * PxPerCell, skillEffectPainter!.Over);
        // The star leaves a twinkle every TwinkleGapPx, a little beside its path. Draw them from the newest to the oldest and faintest.
        var flownPx = star.Age * PxPerCell * (star.Target.IsBoss ? StarSpeedTowardsBoss : StarSpeedTowardsMonster);
        for (var i = (int)(flownPx / TwinkleGapPx); i > 0; i--)
        {
            var distanceBehind = flownPx - i * TwinkleGapPx;
            if (distanceBehind >= TrailLengthPx) break;
            var strength = 1 - distanceBehind / TrailLengthPx;
            var sidewaysOffset = new Vector2(-star.Direction.Y, star.Direction.X) * (7 * MathF.Sin(2.4f * i));
            var color = TwinkleColors[i % TwinkleColors.Length].Fade(strength);
            layer.Twinkle(at - star.Direction * distanceBehind + sidewaysOffset, radius: 3 + 7 * strength, color, rotation: i + 6 * star.Age);
        }
        layer.Glow(at, radius: 34, StarGlowColor, 0.5f);
        layer.Sprite(PixelPets.ThrownStar, at.X, at.Y, StarSizePx, Color.White, rotation: -12 * star.Age, anchorY: 0.5f);
    }

    /// <param name="AttackShare">Damage of the star, as a share of the hero's attack.</param>
    private readonly record struct StarShot(Vector2 Position, Vector2 Direction, float Age, float AttackShare, IEnemy Target);
}
