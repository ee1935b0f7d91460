using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters.View;

// Which picture shows.
public sealed partial class PixelMobView
{
    private const float ShiverPx = 3;

    private Sprite? ChooseSprite(in MobVisual visual, out PoseShape shape)
    {
        if (visual.Slime != SlimeAct.None) return ChooseSlimeSprite(visual, out shape);
        shape = new PoseShape { StretchY = 1, OffsetX = visual.Tell ? (visual.Age.CountCycles(30) % 2 == 1 ? ShiverPx : -ShiverPx) * Px : 0 };
        var pose = visual.AttackPose switch
        {
            MonsterAttackPose.Strike => art!.illustratedAttack,
            MonsterAttackPose.Windup or MonsterAttackPose.Ready => art!.illustratedWindup,
            _ => visual.Dashing || visual.Emerging ? art!.illustratedAttack : null,
        };
        if (pose != null) return pose;
        if (!visual.IsMoving && visual.AttackPose == MonsterAttackPose.None) shape.StretchY = 1 + 0.018f * visual.Age.GetWave(4);
        return (art!.fly || visual.IsMoving) && visual.Age.CountCycles(12) % 2 == 1 ? art.illustratedMove ?? art.illustratedBody : art.illustratedBody;
    }

    /// <summary>Slimes are painted flat and stretched; the rhythm of what they do says which.</summary>
    private Sprite? ChooseSlimeSprite(in MobVisual visual, out PoseShape shape)
    {
        shape = new PoseShape { StretchY = 1 };
        var (flat, tall) = (art!.illustratedMove, art.illustratedAttack);
        switch (visual.Slime)
        {
            case SlimeAct.Hop:
                return visual.SlimeT switch
                {
                    < 0.18f => flat,
                    < 0.4f => tall,
                    >= 0.62f and < 0.74f => flat,
                    _ => art.illustratedBody,
                };
            case SlimeAct.Slide:
                return visual.SlimeT is >= 0.7f and < 0.8f ? flat : art.illustratedBody;
            case SlimeAct.Windup:
                shape.OffsetX = MathF.Min(visual.SlimeT / 0.2f, 1) * (visual.Age.CountCycles(15) % 2 == 1 ? 0.5f : -0.5f) * PixelMobArt.DotUnits;
                shape.Redness = 0.18f + 0.12f * visual.Age.GetWave(30);
                return art.illustratedWindup;
            case SlimeAct.Strike:
                shape.OffsetX = MathF.Sin(MathF.PI * visual.SlimeT) * (visual.Dir < 0 ? -3 : 3) * PixelMobArt.DotUnits;
                return tall;
            default:
                shape.Breathing = 0.045f * visual.Age.GetWave(Math.Tau * 0.85f * (visual.Sleep ? 0.45f : 1));
                return art.illustratedBody;
        }
    }

    /// <summary>What a pose does to the body besides its picture.</summary>
    private struct PoseShape
    {
        /// <summary>Shifted aside.</summary>
        public float OffsetX;
        /// <summary>Of the body alone, upwards.</summary>
        public float StretchY;
        /// <summary>Of the whole figure: wider by this and lower.</summary>
        public float Breathing;
        /// <summary>Flushed with anger.</summary>
        public float Redness;
    }
}
