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
    /// <summary>Companions attack monsters within this distance, in cells.</summary>
    private const float SightRangeCells = 7;
    private const float MaxStarFlightSeconds = 3;
    private const float StarSizePx = 26;
    /// <summary>Height above the companion at which a star starts, in cells. Against a boss, it starts higher.</summary>
    private const float StarStartHeight = 0.4f, StarStartHeightAgainstBoss = 49 / PxPerCell;
    /// <summary>Speed of a star that flies to a monster, in cells per second.</summary>
    private const float StarSpeedTowardsMonster = 11;
    /// <summary>Speed of a star that flies to a boss, in cells per second.</summary>
    private const float StarSpeedTowardsBoss = 1460 / PxPerCell;

    private static readonly Color[] HitSparkColors = [Color.Parse("#ffe6a0")];
    private static readonly Color StarGlowColor = Color.Parse("#ffdc8c");

    /// <summary>Colours of the twinkles behind a flying star.</summary>
    private static readonly Color[] TwinkleColors = [Color.Parse("#ffe6a0"), Color.Parse("#ffc0d8"), Color.Parse("#b8e0ff")];
    /// <summary>Distance between two twinkles behind a star.</summary>
    private const float TwinkleGapPx = 17;
    /// <summary>Length of the trail of twinkles.</summary>
    private const float TrailLengthPx = 150;

    private readonly List<StarShot> stars = [];

    /// <summary>Lets a companion throw a star when its skill is due and there is a target.</summary>
    private void ThrowStar(Pet pet, float dt)
    {
        if (CheatFlags.NoAttack || !pet.TickSkillTimer(dt) || pet.Position is not { } at) return;
        var nearest = BossFight.Fighting ? GetHittableBoss() : FindNearestSeenEnemy(at);
        if (nearest is not { } target)
        {
            pet.RetrySkillIn(seconds: 0.5f);
            return;
        }
        var start = at + new Vector2(0, target.IsBoss ? StarStartHeightAgainstBoss : StarStartHeight);
        // The star gets its direction when it moves for the first time.
        stars.Add(new StarShot(start, Direction: default, Age: 0, AttackShare: pet.SkillStrength, target));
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
            // Companions attack a boss only in his own fight. GetHittableBoss finds him there.
            if (distance >= nearestDistance || enemy.IsBoss || !enemy.CanBeHit) continue;
            var cell = CellPos.FromPoint(enemy.Position);
            if (GameField.Instance?.Sight?.IsSeen(cell.X, cell.Y) == true) (nearest, nearestDistance) = (enemy, distance);
        }
        return nearest;
    }

    /// <summary>Moves each star towards its target, and damages the target when the star has arrived.</summary>
    private void UpdateStars(float dt)
    {
        for (var i = stars.Count - 1; i >= 0; i--)
        {
            var star = stars[i] with { Age = stars[i].Age + dt };
            if (star.Age > MaxStarFlightSeconds || IsGone(star.Target))
            {
                stars.RemoveAt(i);
                continue;
            }
            var toTarget = GetAimPoint(star.Target) - star.Position;
            var step = (star.Target.IsBoss ? StarSpeedTowardsBoss : StarSpeedTowardsMonster) * dt;
            if (step < toTarget.Length())
            {
                var direction = Vector2.Normalize(toTarget);
                stars[i] = star with { Position = star.Position + direction * step, Direction = direction };
                continue;
            }
            // The star has arrived. Bosses show their own effects when they are hit.
            stars.RemoveAt(i);
            if (!star.Target.IsBoss) FieldFx.Instance?.Splash(star.Position + toTarget, HitSparkColors, count: 10);
            if (!star.Target.CanBeHit) continue;
            var damage = GetShareOf(star.AttackShare, Attack);
            star.Target.TakeDamage(new DamageInfo(damage, Object.WorldPosition) { IsHeavyHit = !star.Target.IsBoss, Knockback = 0.6f });
        }
    }

    private static bool IsGone(IEnemy target) =>
        target is Monster { IsDead: true } or BossCore { Over: true } || !Enemies.All.Contains(target);

    private static Vector2 GetAimPoint(IEnemy target) =>
        target is BossCore boss ? boss.Chest : target.Position + new Vector2(0, target.HitHeight);

    /// <summary>Draws a star and its trail above the darkness, because it shines.</summary>
    private void PaintStar(StarShot star)
    {
        var (at, layer) = (star.Position * PxPerCell, painter!.Over);
        // The trail consists of twinkles that stay where the star passed. They swing around its path and fade with their distance from it.
        var flown = star.Age * PxPerCell * (star.Target.IsBoss ? StarSpeedTowardsBoss : StarSpeedTowardsMonster);
        // Begin with the twinkle directly behind the star, and stop at the end of the trail.
        for (var i = (int)(flown / TwinkleGapPx); i > 0; i--)
        {
            var distanceBehind = flown - i * TwinkleGapPx;
            if (distanceBehind >= TrailLengthPx) break;
            var strength = 1 - distanceBehind / TrailLengthPx;
            var offset = new Vector2(-star.Direction.Y, star.Direction.X) * (7 * MathF.Sin(2.4f * i));
            var color = TwinkleColors[i % TwinkleColors.Length].Fade(strength);
            layer.Twinkle(at - star.Direction * distanceBehind + offset, radius: 3 + 7 * strength, color, rotation: i + 6 * star.Age);
        }
        layer.Glow(at, radius: 34, StarGlowColor, 0.5f);
        layer.Sprite(PixelPets.ThrownStar, at.X, at.Y, StarSizePx, Color.White, rotation: -12 * star.Age, anchorY: 0.5f);
    }

    /// <param name="Position">Position in the world.</param>
    /// <param name="Direction">Direction of its flight.</param>
    /// <param name="Age">Seconds since it was thrown.</param>
    /// <param name="AttackShare">Its damage, as a share of the hero's attack.</param>
    /// <param name="Target">The enemy that it follows.</param>
    private readonly record struct StarShot(Vector2 Position, Vector2 Direction, float Age, float AttackShare, IEnemy Target);
}
