using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Monsters.Brains;

namespace Lampwarren.Game.Monsters.View;

// Selects the sprite for what the monster is doing.
public sealed partial class PixelMobView
{
    private const float ShiverPx = 3;

    private Sprite? ChooseSprite(in MobVisual visual, out PoseShape shape)
    {
        if (visual.Slime != SlimeAct.None) return ChooseSlimeSprite(visual, out shape);
        shape = new PoseShape { BodyScaleY = 1, OffsetXCells = visual.IsShaking ? GetShiverOffsetCells(visual.Age) : 0 };
        var pose = visual.AttackPose switch
        {
            MonsterAttackPose.Strike => art!.illustratedAttack,
            MonsterAttackPose.Windup or MonsterAttackPose.Ready => art!.illustratedWindup,
            _ => visual.Dashing || visual.Emerging ? art!.illustratedAttack : null,
        };
        if (pose != null) return pose;
        // A monster that stands still breathes. One that moves or flies alternates between two sprites. A flying monster that stays at its place does both.
        if (!visual.IsMoving && visual.AttackPose == MonsterAttackPose.None) shape.BodyScaleY = 1 + 0.018f * visual.Age.GetWave(4);
        var isSecondFrame = (art!.fly || visual.IsMoving) && visual.Age.CountCycles(12) % 2 == 1;
        return isSecondFrame ? art.illustratedMove ?? art.illustratedBody : art.illustratedBody;
    }

    private static float GetShiverOffsetCells(Instant time) => (time.CountCycles(30) % 2 == 1 ? ShiverPx : -ShiverPx) * CellsPerPx;

    /// <summary>Selects the sprite of a slime. Hopping slimes switch between a flat, a tall and a normal sprite.</summary>
    private Sprite? ChooseSlimeSprite(in MobVisual visual, out PoseShape shape)
    {
        shape = new PoseShape { BodyScaleY = 1 };
        var (normal, flat, tall) = (art!.illustratedBody, art.illustratedMove, art.illustratedAttack);
        // A share from 0 to 1. Only for a windup, it is the number of seconds.
        var progress = visual.SlimeMoveOrAttackProgress;
        switch (visual.Slime)
        {
            case SlimeAct.Hop:
                return progress switch
                {
                    < 0.18f => flat, // crouches
                    < 0.4f => tall, // leaves the ground
                    < 0.62f => normal, // flies
                    < 0.74f => flat, // lands
                    _ => normal, // rests
                };
            case SlimeAct.Slide:
                return progress is >= 0.7f and < 0.8f ? flat : normal;
            case SlimeAct.Windup:
                // The slime shakes more and more, and glows red.
                var seconds = progress;
                shape.OffsetXCells = MathF.Min(seconds / 0.2f, 1) * (visual.Age.CountCycles(cyclesPerSecond: 15) % 2 == 1 ? 0.5f
                    : -0.5f) * PixelMobArt.DotUnits;
                shape.Redness = 0.18f + 0.12f * visual.Age.GetWave(radiansPerSecond: 30);
                return art.illustratedWindup;
            case SlimeAct.Strike:
                shape.OffsetXCells = MathF.Sin(MathF.PI * progress) * (visual.Dir < 0 ? -3 : 3) * PixelMobArt.DotUnits;
                return tall;
            default:
                // The slime breathes 0.85 times per second, and more slowly while it sleeps.
                shape.BreathingSquash = 0.045f * visual.Age.GetWave(radiansPerSecond: Math.Tau * 0.85f * (visual.Sleep ? 0.45f : 1));
                return normal;
        }
    }

    /// <summary>Changes of the body that belong to a pose, in addition to its sprite.</summary>
    private struct PoseShape
    {
        public float OffsetXCells;
        public float BodyScaleY;
        /// <summary>The whole figure becomes wider and lower by this share.</summary>
        public float BreathingSquash;
        public float Redness;
    }
}
