using Lampwarren.Engine.Rigs;
using Lampwarren.Game.Hero;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Hero;

public sealed class AnimatorTests : FieldTest
{
    private readonly HeroAnimator animator;
    private readonly RigPlayer rig;

    public AnimatorTests()
    {
        OpenField();
        PutHeroOnOpenGround(1040, 1040, radius: 4);
        animator = Hero.Object.GetInSelfOrChildren<HeroAnimator>()!;
        rig = animator.Rig!;
        Hero.IsEnabled = false;
    }

    private float HorizontalScale => animator.Object.Scale.X;

    [Fact]
    public void TurningMirrorsTheAnimationWithoutRestartingIt()
    {
        // There are only four clips, so every later stage of the combo uses the last one.
        animator.Attack(stage: 7, speed: 1.5f);
        Assert.Equal(("Atk3", 1.5f, 1f), (rig.GetClipName(), rig.SpeedFactor, HorizontalScale));
        Game.RunSeconds(0.3f);
        var progress = rig.GetProgress();
        animator.Face(Facing.Left);
        Assert.Equal((progress, -1f), (rig.GetProgress(), HorizontalScale));

        animator.Idle();
        Game.RunSeconds(0.3f);
        progress = rig.GetProgress();
        animator.Face(Facing.Right);
        Assert.Equal(("Idle_Right", progress), (rig.GetClipName(), rig.GetProgress()));
        Assert.Equal((1f, 1f), (HorizontalScale, rig.SpeedFactor));
        // The left and the right side share the clip Idle_Right. The front has another one.
        animator.Face(Facing.Front);
        Assert.Equal("Idle", rig.GetClipName());
    }

    [Fact]
    public void TheArmMinesWhileTheBodyRuns()
    {
        // The mining clip is 0.4 seconds long, so it starts in its middle.
        animator.MineWalk(speed: 2, elapsed: 0.2f);
        Assert.Equal("Run", rig.GetClipName());
        Assert.Equal(("Mine", 0.5f), (rig.GetClipName(Rig.ArmLayer), rig.GetProgress(Rig.ArmLayer)));
        animator.Move();
        RunFrames(3);
        // Three frames at double speed are 0.1 seconds, a quarter of the clip.
        Assert.Equal(0.5f + 0.25f, rig.GetProgress(Rig.ArmLayer), 0.01f);
        // When the hero stops, the arm follows the body's clip again.
        animator.Idle();
        Assert.False(animator.IsWalkMining);
        Assert.Equal(("None", "Idle_Right"), (rig.GetClipName(Rig.ArmLayer), rig.GetClipName()));
    }

    [Fact]
    public void ANewActionReplacesTheCurrentOneAndTheSameActionContinues()
    {
        // The mining clip is 0.4 seconds long.
        animator.Mine(speed: 1, elapsed: 0.1f);
        Assert.Equal(("Mine", 0.25f), (rig.GetClipName(), rig.GetProgress()));
        animator.Move();
        Game.RunSeconds(0.3f);
        var progress = rig.GetProgress();
        animator.Move();
        Assert.Equal(("Run", progress), (rig.GetClipName(), rig.GetProgress()));
        animator.Die();
        Assert.Equal(("Die", 0f), (rig.GetClipName(), rig.GetProgress()));
    }
}
