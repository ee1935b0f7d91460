using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Hazards;
using Lampwarren.Game.Monsters.Attacks;

namespace Lampwarren.Game.Monsters.Brains;

// The attacks by their words.
public sealed partial class RangedBrain
{
    private const float HitRate = 0.8f, PuddleRate = 0.4f, SpreadAngle = 0.32f;

    private int Damage => Share(m.Stats.attack, HitRate);

    /// <returns>Whether there was anything to release.</returns>
    private bool Release(in MonsterSense sense)
    {
        if (Art == null || shotTemplate == null) return false;
        // On the flat ground: the shot squashes it again.
        var angle = MathF.Atan2(sense.ToHero.Y / Monster.FloorY, sense.ToHero.X);
        switch (Word)
        {
            case "shoot":
                Shoot(angle, MonsterShot.SpeedShoot);
                break;
            case "spread3":
                for (var i = -1; i <= 1; i++) Shoot(angle + i * SpreadAngle, MonsterShot.SpeedSpread3);
                break;
            case "burst8":
                for (var i = 0; i < 8; i++) Shoot(i * MathF.PI / 4, MonsterShot.SpeedBurst8);
                break;
            case "homing":
                Shoot(angle, MonsterShot.SpeedHoming, follow: true);
                break;
            case "lob" or "honey":
                Lob(sense.HeroPos);
                break;
            case "drop":
                Take()?.Drop(Art.shot, aim, Damage);
                break;
            case "laser":
                laser?.Fire(m.Position, LaunchZ, aimDir, Damage);
                break;
        }
        return true;
    }

    private static int Share(float attack, float of) => Math.Max(1, (int)MathF.Round(attack * of));

    private MonsterShot? Take() => MonsterShot.Of(m, shotTemplate);

    private void Shoot(float angle, float speedPx, bool follow = false)
    {
        var (sin, cos) = MathF.SinCos(angle);
        Take()?.Line(Art!.shot, m.Position, LaunchZ, new Vector2(cos, sin), speedPx, follow, Damage, Art.shotSlow, Art.shotBounce);
    }

    private void Lob(Vector2 heroAt)
    {
        if (Take() is not { } shot) return;
        var beside = new Vector2(Rand.Rules.NextFloat(-10, 10), Rand.Rules.NextFloat(-6, 6)) / MonsterShot.CellPx;
        shot.Lob(Art!.shot, m.Position, LaunchZ, heroAt + beside, Art.lobHeightDots, Art.lobDuration, Art.lobBig, Art.lobDust, Damage);
        if (puddle is not { } kind) return;
        shot.Puddle(kind, puddleLife, FieldPools.Hurts(kind) ? Share(Damage, PuddleRate) : 0, puddle0, puddle1);
    }
}
