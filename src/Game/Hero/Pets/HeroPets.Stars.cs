using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Art.Painting;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Monsters;

namespace Lampwarren.Game.Hero.Pets;

// Stars that fly after somebody.
public sealed partial class HeroPets
{
    private const float SightRange = 7, StarLife = 3, StarSpeed = 11, BossStarSpeed = 1460 / CellPx;

    private static readonly Color[] HitSparks = [Color.Parse("#ffe6a0")];
    private static readonly Color Halo = Color.Bytes(255, 240, 200).Fade(0.35f), Edge = Color.Parse("#7a5aa8"), Pink = Color.Parse("#ffc0d8"),
        Yellow = Color.Parse("#ffe6a0"), Blue = Color.Parse("#b8e0ff");

    private readonly List<StarShot> stars = [];

    private void Aim(Pet pet, float dt)
    {
        if (CheatFlags.NoAttack || !pet.Due(dt) || pet.At is not { } at) return;
        if ((BossFight.Fighting ? BossInReach() : Nearest(at)) is not { } target)
        {
            pet.Retry(0.5f);
            return;
        }
        stars.Add(new StarShot(at + new Vector2(0, target.IsBoss ? 49 / CellPx : 0.4f), 0, pet.Info.V, target));
        pet.Act();
    }

    private static IFoe? BossInReach() => BossFight.Instance?.Core is { CanHit: true } boss ? boss : null;

    /// <summary>Only whom the hero has seen, too.</summary>
    private static IFoe? Nearest(Vector2 from)
    {
        var (found, best) = ((IFoe?)null, SightRange);
        for (var i = 0; i < Foes.All.Count; i++)
        {
            var foe = Foes.All[i];
            var away = Vector2.Distance(from, foe.Position);
            if (away >= best || foe.IsBoss || !foe.CanBeHit) continue;
            var cell = CellPos.Of(foe.Position);
            if (GameField.Instance?.Sight?.IsSeen(cell.X, cell.Y) == true) (found, best) = (foe, away);
        }
        return found;
    }

    private void FlyStars(float dt)
    {
        for (var i = stars.Count - 1; i >= 0; i--)
        {
            var star = stars[i] with { T = stars[i].T + dt };
            if (star.T > StarLife || star.Target is Monster { IsDead: true } or BossCore { Over: true } || !Foes.All.Contains(star.Target))
            {
                stars.RemoveAt(i);
                continue;
            }
            var way = Middle(star.Target) - star.At;
            var step = (star.Target.IsBoss ? BossStarSpeed : StarSpeed) * dt;
            if (step < way.Length())
            {
                stars[i] = star with { At = star.At + Vector2.Normalize(way) * step };
                continue;
            }
            stars.RemoveAt(i);
            if (!star.Target.IsBoss) FieldFx.Instance?.Splash(star.At + way, HitSparks, 10);
            if (star.Target.CanBeHit)
                star.Target.Harm(new Harm(Strength(star.V, Attack), Object.WorldPosition) { Big = !star.Target.IsBoss, Knock = 0.6f });
        }
    }

    private static Vector2 Middle(IFoe foe) => foe is BossCore boss ? boss.Chest : foe.Position + new Vector2(0, foe.Middle);

    private void PaintStar(StarShot star)
    {
        var (x, y) = (star.At.X * CellPx, star.At.Y * CellPx);
        var layer = paint!.Actor(x, y - 0.6f * CellPx);
        var turn = 8 * Clock.Time + MathF.PI / 2;
        layer.Oval(x, y, 22, 22, Halo);
        layer.Oval(x, y, 13, 13, Halo);
        layer.Star(x, y, 12.2f, Edge, 0.4091f, rot: turn);
        layer.Star(x, y, 11, Pink, 0.4091f, rot: turn);
        layer.Star(x, y + 2, 6, Yellow, rot: turn);
        layer.Star(x, y - 3, 4, Blue, rot: turn);
    }

    /// <param name="At">In the world.</param>
    /// <param name="T">Seconds it has flown.</param>
    /// <param name="V">Its strength, as a share of the hero's attack.</param>
    /// <param name="Target">Whom it follows.</param>
    private readonly record struct StarShot(Vector2 At, float T, float V, IFoe Target);
}
