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

/// <summary>What is drawn on and around the hero.</summary>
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
    public void IceStopsTheFigureAndGivesItBackAsItWas()
    {
        var (head, shadow) = (Rig.Find("Head")!, Rig.Find("Shadow")!);
        head.Color = new Color(0.5f, 0.5f, 0.5f);
        Hero.Root(0.3f, RootKind.Ice);
        RunFrames(2);
        Assert.Equal((0, new Color(0.37f, 0.45f, 0.5f), Color.White), (Rig.Speed, head.Color, shadow.Color));
        // Staying tinted isn't tinting twice, and a flash that comes meanwhile is kept.
        RunFrames(5);
        Assert.Equal(0.37f, head.Color.R, 0.001f);
        var tail = Rig.Find("Tail")!;
        Game.RunSeconds(0.3f);
        Assert.Equal((1, new Color(0.5f, 0.5f, 0.5f), Color.White), (Rig.Speed, head.Color, tail.Color));
    }

    [Fact]
    public void WhoPullsAtABindingShakes()
    {
        var rest = Visual.Position;
        Hero.Root(1, RootKind.Vine);
        RunFrames(3);
        Assert.Equal(rest, Visual.Position);
        Input.ReportKeyDown(Key.D);
        var most = 0f;
        for (var i = 0; i < 20; i++)
        {
            RunFrames();
            most = MathF.Max(most, MathF.Abs(Visual.Position.X - rest.X));
        }
        Assert.InRange(most * 86.4f, 2, 2.4f);
        Input.ReportKeyUp(Key.D);
        RunFrames();
        Assert.Equal(rest, Visual.Position);
    }

    [Fact]
    public void TheRingTurnsGoldWhenTheBossIsInReach()
    {
        var plain = Ring.Color;
        var boss = IdleBoss.StartFight();
        var reach = Hero.Object.Get<HeroCombat>()!.Range + boss.HitRadius;
        Put(0.02f);
        RunFrames();
        var far = Ring.Color;
        Put(-0.02f);
        RunFrames();
        Assert.Equal([Color.White.WithAlpha(0.4f), Color.Parse("#ffffff80"), Color.Parse("#ffe07aee")], [plain, far, Ring.Color]);
        IdleBoss.EndFight();
        Health.Smite(HeroPosition);
        RunFrames();
        Assert.False(Ring.Object.IsActiveInScene);

        void Put(float more) => (boss.X, boss.Y) = (boss.HeroX, boss.HeroY + (0.73f * reach + more) * 86.4f);
    }
}
