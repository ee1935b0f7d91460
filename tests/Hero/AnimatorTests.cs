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
        PutHeroOnOpenGround(1040, 1040, 4);
        animator = Hero.Object.GetInSelfOrChildren<HeroAnimator>()!;
        rig = animator.Rig!;
        Hero.IsEnabled = false;
    }

    private float HorizontalScale => animator.Object.Scale.X;

    [Fact]
    public void TurningMirrorsTheAnimationWithoutRestartingIt()
    {
        animator.Attack(7, 1.5f);
        Assert.Equal(("Atk3", 1.5f, 1f), (rig.GetClipName(), rig.Speed, HorizontalScale));
        Game.RunSeconds(0.3f);
        var progress = rig.GetProgress();
        animator.Face(Facing.Left);
        Assert.Equal((progress, -1f), (rig.GetProgress(), HorizontalScale));

        animator.Idle();
        Game.RunSeconds(0.3f);
        progress = rig.GetProgress();
        animator.Face(Facing.Right);
        Assert.Equal(("Idle_Right", progress, 1f, 1f), (rig.GetClipName(), rig.GetProgress(), HorizontalScale, rig.Speed));
        animator.Face(Facing.Front);
        Assert.Equal("Idle", rig.GetClipName());
    }

    [Fact]
    public void TheArmMinesWhileTheBodyRuns()
    {
        animator.MineWalk(2, 0.2f);
        Assert.Equal(("Run", "Mine", 0.5f), (rig.GetClipName(), rig.GetClipName(Rig.Arm), rig.GetProgress(Rig.Arm)));
        animator.Move();
        RunFrames(3);
        Assert.Equal(0.75f, rig.GetProgress(Rig.Arm), 0.01f);
        animator.Idle();
        Assert.Equal((false, "None", "Idle_Right"), (animator.IsWalkMining, rig.GetClipName(Rig.Arm), rig.GetClipName()));
    }

    [Fact]
    public void ANewActionReplacesTheCurrentOneAndTheSameActionContinues()
    {
        animator.Mine(1, 0.1f);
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
