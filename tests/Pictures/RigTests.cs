using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Rigs;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Pictures;

public sealed class RigTests : GameTest
{
    private static readonly RigKey[] Wave = [new(0), new(1, X: 10, Rotation: 90, Ease: Ease.Linear)];

    private static readonly Rig ArmRig = new("arms", .1f, 1,
        [
            new RigPart("Body", 0, 10, SpriteName: "body"),
            new RigPart("Body/Hand", 5, 0, SpriteName: "hand"),
            new RigPart("Body/Hand/Item", 0, 1, SpriteName: "item", Order: 1),
            new RigPart("Limb", SpriteName: "limb", LimbEnd: "Hand", Length: 5),
        ],
        [
            new RigClip("Wave", 1, true, new() { ["Body"] = Wave, ["Hand"] = Wave }, new RigSwap(.5f, "Hand", "fist", 2))
            {
                Events = [new(0, "OnSkill"), new(.5f, "PlaySfx", "swish")],
            },
            new RigClip("Fall", 1, false, new() { ["Body"] = [new(0), new(1, Y: -10, Ease: Ease.Linear)] }),
        ],
        armParts: "Hand");

    [Fact]
    public void PartsFollowTheirCarriersAndKeepChangesMadeByCode()
    {
        var rig = new RigPlayer(ArmRig);
        var (hand, item) = (rig.Find("Hand")!, rig.Find("Body/Hand/Item")!);
        rig.Play("Wave", .5f);
        // The body is at (0.5, 1) and rotated by 45 degrees. The hand is 1 unit away from it in that direction.
        AssertNear(new Vector2(.5f + .70711f, 1 + .70711f), hand.Position);
        Assert.Equal(("fist", 2), (hand.SpriteName, hand.Order));
        rig.Play("Fall");
        rig.Find("Body")!.ExtraRotation = 90;
        hand.ExtraOffset = new Vector2(.5f, 0);
        rig.Advance(.5f);
        AssertNear(new Vector2(0, .5f + 1), hand.Position);
        AssertNear(new Vector2(-.1f, 1.5f), item.Position);
        hand.IsActive = false;
        Assert.Equal((false, true), (item.IsActiveInTree, item.IsActive));
    }

    [Fact]
    public void ALimbIsStretchedFromItsJointToItsEnd()
    {
        var rig = new RigPlayer(ArmRig);
        AssertNear(rig.Find("Hand")!.Position, Vector2.Transform(new Vector2(0, -.5f), rig.Find("Limb")!.Matrix));
    }

    [Fact]
    public void TheArmLayerMovesOnlyItsPartsAndCrossFadesStartFromTheCurrentPose()
    {
        var rig = new RigPlayer(ArmRig);
        rig.Play("Wave", .5f, Rig.Arm);
        AssertNear(new Vector2(.5f, 1), rig.Find("Hand")!.Position);
        rig.SetWeight(Rig.Arm, 1);
        rig.Advance(0);
        AssertNear(new Vector2(1, 1), rig.Find("Hand")!.Position);
        AssertNear(new Vector2(0, 1), rig.Find("Body")!.Position);
        rig.Play("Fall", 1);
        rig.CrossFade("Wave", .1f);
        AssertNear(new Vector2(0, 0), rig.Find("Body")!.Position);
        rig.Speed = 0;
        rig.Advance(.05f);
        AssertNear(new Vector2(0, .5f), rig.Find("Body")!.Position);
        rig.Advance(.05f);
        AssertNear(new Vector2(0, 1), rig.Find("Body")!.Position);
    }

    [Fact]
    public void LoopsRepeatTheirEventsAndOtherClipsStopAtTheEnd()
    {
        var told = new List<string>();
        var rig = new RigPlayer(ArmRig);
        rig.EventPassed += (name, text) => told.Add(name + text);
        rig.Play("Wave");
        for (var i = 0; i < 13; i++) rig.Advance(.125f);
        Assert.Equal(["OnSkill", "PlaySfxswish", "OnSkill", "PlaySfxswish"], told);
        rig.Play("Fall");
        rig.Advance(5);
        Assert.Equal(1, rig.GetProgress());
    }

    [Fact]
    public void PartsOfOneCharacterGetSeparateSortingOrders()
    {
        var figure = new SceneObject("Figure");
        figure.Add<SortGroup>();
        var view = figure.Add<RigView>(v => v.Player = new RigPlayer(ArmRig));
        var skills = 0;
        figure.Add<RigEvents>().Skill += () => skills++;
        figure.Add<RigSortOrder>();
        var inner = new SceneObject("Inner", figure);
        inner.Add<SortGroup>();
        var own = inner.Add<RigView>(v => v.Player = new RigPlayer(ArmRig));
        figure.SetParent(SceneTree.Scene);
        RunFrames();
        Assert.Equal([0, 1, 66, 3], view.Player.Nodes.Select(n => n.SortingOrder));
        Assert.All(own.Player.Nodes, n => Assert.Null(n.SortingOrder));
        view.Player.Play("Wave", .6f);
        RunFrames();
        Assert.Equal(129, view.Player.Find("Hand")!.SortingOrder);
        RunFrames(60);
        Assert.Equal(1, skills);
    }

    [Fact]
    public void AnAttachedObjectFollowsItsPart()
    {
        var figure = new SceneObject("Figure") { Position = new Vector2(3, 0) };
        var view = figure.Add<RigView>(v => v.Player = new RigPlayer(ArmRig));
        var lamp = new SceneObject("Lamp", figure);
        figure.SetParent(SceneTree.Scene);
        view.Attach(lamp, view.Player.Find("Hand")!);
        AssertNear(new Vector2(3.5f, 1), lamp.WorldPosition);
        view.Player.Play("Fall", 1);
        RunFrames();
        AssertNear(new Vector2(3.5f, 0), lamp.WorldPosition);
    }

    [Fact]
    public void ARigWithTooManyPartsLogsOneWarning()
    {
        var warnings = 0;
        void Count(LogLevel level, string text) => warnings += text.StartsWith("[RigSortOrder]", StringComparison.Ordinal) ? 1 : 0;
        Log.MessageWritten += Count;
        var crowd = new Rig("crowd", 1, 1, [.. Enumerable.Range(0, 64).Select(i => new RigPart("P" + i, SpriteName: "p"))], []);
        var figure = new SceneObject("Crowd", SceneTree.Scene);
        figure.Add<RigView>(v => v.Player = new RigPlayer(crowd));
        figure.Add<RigSortOrder>();
        RunFrames(3);
        Log.MessageWritten -= Count;
        Assert.Equal(1, warnings);
    }

    private static void AssertNear(Vector2 wanted, Vector2 got) => Assert.True(Vector2.Distance(wanted, got) < 1e-4f, $"{got} isn't {wanted}");
}
