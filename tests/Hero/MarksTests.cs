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

/// <summary>Tests what is drawn on and around the hero: ice, shaking, blinking, and the ring that shows his range.</summary>
public sealed class MarksTests : FieldTest
{
    public MarksTests()
    {
        OpenField();
        PutHeroOnOpenGround(1014, 1000, radius: 6);
        CheatFlags.NoAttack = true;
        RunFrames(2);
    }

    private static SceneObject HeroVisual => Hero.Object.Find("Visual")!;

    private static RigPlayer Rig => Hero.Object.GetInSelfOrChildren<RigView>()!.Player;

    private static SpriteView HeroRangeRing => Field.Object.Find("HeroRange")!.Get<SpriteView>()!;

    [Fact]
    public void IceStopsAndTintsTheHeroOnlyWhileItLasts()
    {
        var (head, tail, shadow) = (Rig.Find("Head")!, Rig.Find("Tail")!, Rig.Find("Shadow")!);
        head.Color = new Color(0.5f, 0.5f, 0.5f);
        Hero.Root(seconds: 0.3f, RootKind.Ice);
        RunFrames(2);
        Assert.Equal(0, Rig.SpeedFactor);
        // The ice tints the hero blue, but not his shadow.
        Assert.Equal(new Color(0.37f, 0.45f, 0.5f), head.Color);
        Assert.Equal(Color.White, shadow.Color);
        // The tint must not be applied again in each frame.
        RunFrames(5);
        Assert.Equal(0.37f, head.Color.R, 0.001f);
        Game.RunSeconds(0.3f);
        Assert.Equal(1, Rig.SpeedFactor);
        Assert.Equal((new Color(0.5f, 0.5f, 0.5f), Color.White), (head.Color, tail.Color));
    }

    [Fact]
    public void ARootedHeroShakesWhenHeTriesToWalk()
    {
        var restPosition = HeroVisual.Position;
        Hero.Root(seconds: 1, RootKind.Vine);
        RunFrames(3);
        Assert.Equal(restPosition, HeroVisual.Position);
        Input.ReportKeyDown(Key.D);
        var largestOffset = 0f;
        for (var i = 0; i < 20; i++)
        {
            RunFrames();
            largestOffset = MathF.Max(largestOffset, MathF.Abs(HeroVisual.Position.X - restPosition.X));
        }
        // While the player steers, the held hero shakes by a little more than two design pixels to each side.
        Assert.InRange(largestOffset * GameUnits.HtmlCellPx, 2, 2.4f);
        Input.ReportKeyUp(Key.D);
        RunFrames();
        Assert.Equal(restPosition, HeroVisual.Position);
    }

    [Fact]
    public void AHurtHeroBlinksWithoutShowingHiddenParts()
    {
        // IsHidden hides a part. Blinking uses it for the figure, and must not change a part that something else has hidden.
        var figure = HeroVisual.Get<RigView>()!;
        var hidden = new SceneObject("Hidden", HeroVisual).Add<SpriteView>(static v => v.IsHidden = true);
        Health.Hurt(10, HeroPosition);
        // He blinks for a second, which has 60 frames. In turn, he is hidden and visible: 14 phases in all.
        const int PhaseCount = 14;
        var visiblePhases = new List<bool>();
        for (var frame = 0; visiblePhases.Count < PhaseCount; frame++)
        {
            var middleOfNextPhase = (int)((visiblePhases.Count + 0.5f) * 60 / PhaseCount);
            if (frame == middleOfNextPhase) visiblePhases.Add(!figure.IsHidden);
            RunFrames();
        }
        Assert.Equal([false, true, false, true, false, true, false, true, false, true, false, true, false, true], visiblePhases);
        Game.RunSeconds(0.2f);
        Assert.Equal((false, true), (figure.IsHidden, hidden.IsHidden));
    }

    [Fact]
    public void TheRingTurnsGoldWhenTheBossIsInReach()
    {
        // The ring is faintly white, stronger during a boss fight, and golden when the boss is in reach.
        Assert.Equal(Color.White.WithAlpha(0.4f), HeroRangeRing.Color);
        var boss = IdleBoss.StartFight();
        var reach = Hero.Object.Get<HeroCombat>()!.Range + boss.HitRadius;
        PutBossAbove(cellsBeyondReach: 0.02f);
        RunFrames();
        Assert.Equal(Color.Parse("#ffffff80"), HeroRangeRing.Color);
        PutBossAbove(cellsBeyondReach: -0.02f);
        RunFrames();
        Assert.Equal(Color.Parse("#ffe07aee"), HeroRangeRing.Color);
        IdleBoss.EndFight();
        // A fainted hero has no ring.
        Health.Smite(HeroPosition);
        RunFrames();
        Assert.False(HeroRangeRing.Object.IsActiveInScene);

        // Puts the boss straight above the hero. In this direction he reaches less far, because the ground is seen at an angle.
        // Bosses have their positions in design pixels.
        void PutBossAbove(float cellsBeyondReach) =>
            (boss.X, boss.Y) = (boss.HeroX, boss.HeroY + (GameUnits.GroundYScale * reach + cellsBeyondReach) * GameUnits.HtmlCellPx);
    }
}
