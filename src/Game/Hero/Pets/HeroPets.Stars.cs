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

// Stars that fly after somebody.
public sealed partial class HeroPets
{
    private const float SightRange = 7, StarLife = 3, StarPx = 26, StarSpeed = 11, BossStarSpeed = 1460 / CellPx;

    private static readonly Color[] HitSparks = [Color.Parse("#ffe6a0")];
    private static readonly Color Shine = Color.Parse("#ffdc8c");

    /// <summary>Twinkles that it leaves behind: their colours, how far apart they are, and how long the trail is.</summary>
    private static readonly Color[] Twinkles = [Color.Parse("#ffe6a0"), Color.Parse("#ffc0d8"), Color.Parse("#b8e0ff")];
    private const float TwinkleGap = 17, TrailPx = 150;

    private readonly List<StarShot> stars = [];

    private void Aim(Pet pet, float dt)
    {
        if (CheatFlags.NoAttack || !pet.Due(dt) || pet.At is not { } at) return;
        if ((BossFight.Fighting ? BossInReach() : Nearest(at)) is not { } target)
        {
            pet.Retry(0.5f);
            return;
        }
        stars.Add(new StarShot(at + new Vector2(0, target.IsBoss ? 49 / CellPx : 0.4f), default, 0, pet.Info.V, target));
        pet.Act();
    }

    private static IEnemy? BossInReach() => BossFight.Instance?.Core is { CanHit: true } boss ? boss : null;

    /// <summary>Only whom the hero has seen, too.</summary>
    private static IEnemy? Nearest(Vector2 from)
    {
        var (found, best) = ((IEnemy?)null, SightRange);
        for (var i = 0; i < Enemies.All.Count; i++)
        {
            var foe = Enemies.All[i];
            var away = Vector2.Distance(from, foe.Position);
            if (away >= best || foe.IsBoss || !foe.CanBeHit) continue;
            var cell = CellPos.FromPoint(foe.Position);
            if (GameField.Instance?.Sight?.IsSeen(cell.X, cell.Y) == true) (found, best) = (foe, away);
        }
        return found;
    }

    private void FlyStars(float dt)
    {
        for (var i = stars.Count - 1; i >= 0; i--)
        {
            var star = stars[i] with { T = stars[i].T + dt };
            if (star.T > StarLife || star.Target is Monster { IsDead: true } or BossCore { Over: true } || !Enemies.All.Contains(star.Target))
            {
                stars.RemoveAt(i);
                continue;
            }
            var way = Middle(star.Target) - star.At;
            var step = (star.Target.IsBoss ? BossStarSpeed : StarSpeed) * dt;
            if (step < way.Length())
            {
                var ahead = Vector2.Normalize(way);
                stars[i] = star with { At = star.At + ahead * step, Way = ahead };
                continue;
            }
            stars.RemoveAt(i);
            if (!star.Target.IsBoss) FieldFx.Instance?.Splash(star.At + way, HitSparks, 10);
            if (star.Target.CanBeHit)
                star.Target.TakeDamage(new DamageInfo(Strength(star.V, Attack), Object.WorldPosition) { IsHeavy = !star.Target.IsBoss, Knockback = 0.6f });
        }
    }

    private static Vector2 Middle(IEnemy foe) => foe is BossCore boss ? boss.Chest : foe.Position + new Vector2(0, foe.HitHeight);

    /// <summary>It shines, so the dark is behind it, as behind a spell.</summary>
    private void PaintStar(StarShot star)
    {
        var (at, layer) = (star.At * CellPx, paint!.Over);
        var flown = star.T * CellPx * (star.Target.IsBoss ? BossStarSpeed : StarSpeed);
        for (var i = (int)(flown / TwinkleGap); i > 0 && flown - i * TwinkleGap is < TrailPx and var behind; i--)
        {
            var fresh = 1 - behind / TrailPx;
            var off = new Vector2(-star.Way.Y, star.Way.X) * (7 * MathF.Sin(2.4f * i));
            layer.Twinkle(at - star.Way * behind + off, 3 + 7 * fresh, Twinkles[i % Twinkles.Length].Fade(fresh), i + 6 * star.T);
        }
        layer.Glow(at, 34, Shine, 0.5f);
        layer.Sprite(PixelPets.ThrownStar, at.X, at.Y, StarPx, Color.White, -12 * star.T, anchorY: 0.5f);
    }

    /// <param name="At">In the world.</param>
    /// <param name="Way">Where it flies to.</param>
    /// <param name="T">Seconds it has flown.</param>
    /// <param name="V">Its strength, as a share of the hero's attack.</param>
    /// <param name="Target">Whom it follows.</param>
    private readonly record struct StarShot(Vector2 At, Vector2 Way, float T, float V, IEnemy Target);
}
