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
    private const float SightRange = 7, MaxStarSeconds = 3, StarPx = 26, StarSpeed = 11, BossStarSpeed = 1460 / CellPx;

    private static readonly Color[] HitSparks = [Color.Parse("#ffe6a0")];
    private static readonly Color StarGlowColor = Color.Parse("#ffdc8c");

    /// <summary>Twinkles that it leaves behind: their colours, how far apart they are, and how long the trail is.</summary>
    private static readonly Color[] TwinkleColors = [Color.Parse("#ffe6a0"), Color.Parse("#ffc0d8"), Color.Parse("#b8e0ff")];
    private const float TwinkleGapPx = 17, TrailPx = 150;

    private readonly List<StarShot> stars = [];

    private void ThrowStar(Pet pet, float dt)
    {
        if (CheatFlags.NoAttack || !pet.TickSkillTimer(dt) || pet.At is not { } at) return;
        if ((BossFight.Fighting ? GetHittableBoss() : FindNearestSeenEnemy(at)) is not { } target)
        {
            pet.RetrySkillIn(0.5f);
            return;
        }
        stars.Add(new StarShot(at + new Vector2(0, target.IsBoss ? 49 / CellPx : 0.4f), default, 0, pet.Info.V, target));
        pet.Act();
    }

    private static IFoe? GetHittableBoss() => BossFight.Instance?.Core is { CanHit: true } boss ? boss : null;

    /// <summary>Only whom the hero has seen, too.</summary>
    private static IFoe? FindNearestSeenEnemy(Vector2 from)
    {
        var (found, best) = ((IFoe?)null, SightRange);
        for (var i = 0; i < Foes.All.Count; i++)
        {
            var foe = Foes.All[i];
            var away = Vector2.Distance(from, foe.Position);
            if (away >= best || foe.IsBoss || !foe.CanBeHit) continue;
            var cell = CellPos.FromPoint(foe.Position);
            if (GameField.Instance?.Sight?.IsSeen(cell.X, cell.Y) == true) (found, best) = (foe, away);
        }
        return found;
    }

    private void UpdateStars(float dt)
    {
        for (var i = stars.Count - 1; i >= 0; i--)
        {
            var star = stars[i] with { Age = stars[i].Age + dt };
            if (star.Age > MaxStarSeconds || star.Target is Monster { IsDead: true } or BossCore { Over: true } || !Foes.All.Contains(star.Target))
            {
                stars.RemoveAt(i);
                continue;
            }
            var way = GetAimPoint(star.Target) - star.At;
            var step = (star.Target.IsBoss ? BossStarSpeed : StarSpeed) * dt;
            if (step < way.Length())
            {
                var ahead = Vector2.Normalize(way);
                stars[i] = star with { At = star.At + ahead * step, Direction = ahead };
                continue;
            }
            stars.RemoveAt(i);
            if (!star.Target.IsBoss) FieldFx.Instance?.Splash(star.At + way, HitSparks, 10);
            if (star.Target.CanBeHit)
                star.Target.Harm(new Harm(GetShareOf(star.AttackShare, Attack), Object.WorldPosition) { Big = !star.Target.IsBoss, Knock = 0.6f });
        }
    }

    private static Vector2 GetAimPoint(IFoe foe) => foe is BossCore boss ? boss.Chest : foe.Position + new Vector2(0, foe.Middle);

    /// <summary>It shines, so the dark is behind it, as behind a spell.</summary>
    private void PaintStar(StarShot star)
    {
        var (at, layer) = (star.At * CellPx, paint!.Over);
        var flown = star.Age * CellPx * (star.Target.IsBoss ? BossStarSpeed : StarSpeed);
        for (var i = (int)(flown / TwinkleGapPx); i > 0 && flown - i * TwinkleGapPx is < TrailPx and var behind; i--)
        {
            var fresh = 1 - behind / TrailPx;
            var off = new Vector2(-star.Direction.Y, star.Direction.X) * (7 * MathF.Sin(2.4f * i));
            layer.Twinkle(at - star.Direction * behind + off, 3 + 7 * fresh, TwinkleColors[i % TwinkleColors.Length].Fade(fresh), i + 6 * star.Age);
        }
        layer.Glow(at, 34, StarGlowColor, 0.5f);
        layer.Sprite(PixelPets.ThrownStar, at.X, at.Y, StarPx, Color.White, -12 * star.Age, ay: 0.5f);
    }

    /// <param name="At">In the world.</param>
    /// <param name="Direction">Where it flies to.</param>
    /// <param name="Age">Seconds it has flown.</param>
    /// <param name="AttackShare">Its strength, as a share of the hero's attack.</param>
    /// <param name="Target">Whom it follows.</param>
    private readonly record struct StarShot(Vector2 At, Vector2 Direction, float Age, float AttackShare, IFoe Target);
}
