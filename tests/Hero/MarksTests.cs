using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core;
using Lampwarren.Game.DevTools;
using Lampwarren.Game.Hero;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Hero;

/// <summary>Tests what is drawn on and around the hero: ice, shaking, and the ring that shows his range.</summary>
public sealed class MarksTests : FieldTest
{
    public MarksTests()
    {
        OpenField();
        PutHeroOnOpenGround(1014, 1000, 6);
        CheatFlags.NoAttack = true;
        RunFrames(2);
    }

    private static SceneObject Visual => Hero.Object.Find("Visual")!;

    private static RigPlayer Rig => Hero.Object.GetInSelfOrChildren<RigView>()!.Player;

    private static SpriteView Ring => Field.Object.Find("HeroRange")!.Get<SpriteView>()!;

    [Fact]
    public void IceStopsAndTintsTheHeroOnlyWhileItLasts()
    {
        var (head, shadow) = (Rig.Find("Head")!, Rig.Find("Shadow")!);
        head.Color = new Color(0.5f, 0.5f, 0.5f);
        Hero.Root(0.3f, RootKind.Ice);
        RunFrames(2);
        Assert.Equal((0, new Color(0.37f, 0.45f, 0.5f), Color.White), (Rig.Speed, head.Color, shadow.Color));
        // The tint must not be applied again in each frame.
        RunFrames(5);
        Assert.Equal(0.37f, head.Color.R, 0.001f);
        var tail = Rig.Find("Tail")!;
        Game.RunSeconds(0.3f);
        Assert.Equal((1, new Color(0.5f, 0.5f, 0.5f), Color.White), (Rig.Speed, head.Color, tail.Color));
    }

    [Fact]
    public void ARootedHeroShakesWhenHeTriesToWalk()
    {
        var restPosition = Visual.Position;
        Hero.Root(1, RootKind.Vine);
        RunFrames(3);
        Assert.Equal(restPosition, Visual.Position);
        Input.ReportKeyDown(Key.D);
        var largestOffset = 0f;
        for (var i = 0; i < 20; i++)
        {
            RunFrames();
            largestOffset = MathF.Max(largestOffset, MathF.Abs(Visual.Position.X - restPosition.X));
        }
        Assert.InRange(largestOffset * 86.4f, 2, 2.4f);
        Input.ReportKeyUp(Key.D);
        RunFrames();
        Assert.Equal(restPosition, Visual.Position);
    }

    [Fact]
    public void TheRingTurnsGoldWhenTheBossIsInReach()
    {
        var plain = Ring.Color;
        var boss = IdleBoss.StartFight();
        var reach = Hero.Object.Get<HeroCombat>()!.Range + boss.HitRadius;
        PutBossBeyondReach(0.02f);
        RunFrames();
        var outOfReach = Ring.Color;
        PutBossBeyondReach(-0.02f);
        RunFrames();
        Assert.Equal([Color.White.WithAlpha(0.4f), Color.Parse("#ffffff80"), Color.Parse("#ffe07aee")], [plain, outOfReach, Ring.Color]);
        IdleBoss.EndFight();
        Health.Smite(HeroPosition);
        RunFrames();
        Assert.False(Ring.Object.IsActiveInScene);

        void PutBossBeyondReach(float distance) => (boss.X, boss.Y) = (boss.HeroX, boss.HeroY + (0.73f * reach + distance) * 86.4f);
    }
}
