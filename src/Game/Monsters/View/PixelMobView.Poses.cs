using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters.View;

// Which picture shows.
public sealed partial class PixelMobView
{
    private const float ShiverPx = 3;

    private Sprite? Choose(in MobVisual v, out Shape shape)
    {
        if (v.Slime != SlimeAct.None) return ChooseSlime(v, out shape);
        shape = new Shape { Stretch = 1, X = v.Tell ? (v.Age.CountCycles(30) % 2 == 1 ? ShiverPx : -ShiverPx) * Px : 0 };
        var pose = v.AttackPose switch
        {
            MonsterAttackPose.Strike => art!.illustratedAttack,
            MonsterAttackPose.Windup or MonsterAttackPose.Ready => art!.illustratedWindup,
            _ => v.Dashing || v.Emerging ? art!.illustratedAttack : null,
        };
        if (pose != null) return pose;
        if (!v.Moving && v.AttackPose == MonsterAttackPose.None) shape.Stretch = 1 + 0.018f * v.Age.GetWave(4);
        return (art!.fly || v.Moving) && v.Age.CountCycles(12) % 2 == 1 ? art.illustratedMove ?? art.illustratedBody : art.illustratedBody;
    }

    /// <summary>Slimes are painted flat and stretched; the rhythm of what they do says which.</summary>
    private Sprite? ChooseSlime(in MobVisual v, out Shape shape)
    {
        shape = new Shape { Stretch = 1 };
        var (flat, tall) = (art!.illustratedMove, art.illustratedAttack);
        switch (v.Slime)
        {
            case SlimeAct.Hop:
                return v.SlimeT switch
                {
                    < 0.18f => flat,
                    < 0.4f => tall,
                    >= 0.62f and < 0.74f => flat,
                    _ => art.illustratedBody,
                };
            case SlimeAct.Slide:
                return v.SlimeT is >= 0.7f and < 0.8f ? flat : art.illustratedBody;
            case SlimeAct.Wind:
                shape.X = MathF.Min(v.SlimeT / 0.2f, 1) * (v.Age.CountCycles(15) % 2 == 1 ? 0.5f : -0.5f) * PixelMobArt.DotUnits;
                shape.Red = 0.18f + 0.12f * v.Age.GetWave(30);
                return art.illustratedWindup;
            case SlimeAct.Strike:
                shape.X = MathF.Sin(MathF.PI * v.SlimeT) * (v.Dir < 0 ? -3 : 3) * PixelMobArt.DotUnits;
                return tall;
            default:
                shape.Breath = 0.045f * v.Age.GetWave(Math.Tau * 0.85f * (v.Sleep ? 0.45f : 1));
                return art.illustratedBody;
        }
    }

    /// <summary>What a pose does to the body besides its picture.</summary>
    private struct Shape
    {
        /// <summary>Shifted aside.</summary>
        public float X;
        /// <summary>Of the body alone, upwards.</summary>
        public float Stretch;
        /// <summary>Of the whole figure: wider by this and lower.</summary>
        public float Breath;
        /// <summary>Flushed with anger.</summary>
        public float Red;
    }
}
