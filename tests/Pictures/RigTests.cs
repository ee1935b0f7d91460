using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Rigs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Rigs;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Pictures;

public sealed class RigTests : GameTest
{
    // A movement of one second: one world unit (10) to the right, and a quarter turn.
    private static readonly RigKey[] WaveKeys = [new(0), new(1, X: 10, Rotation: 90, Ease: Ease.Linear)];

    // A rig is measured in tenths of a world unit, the tests in world units: at rest, the body is at (0, 1) and the hand at (0.5, 1).
    private static readonly Rig ArmRig = new("arms", unit: .1f, facing: 1,
        [
            new RigPart("Body", 0, 10, SpriteName: "body"),
            new RigPart("Body/Hand", 5, 0, SpriteName: "hand"),
            new RigPart("Body/Hand/Item", 0, 1, SpriteName: "item", Order: 1),
            new RigPart("Limb", SpriteName: "limb", LimbTarget: "Hand", Length: 5),
        ],
        [
            // The body and the hand make the same movement. After half a second, the hand becomes a fist.
            new RigClip("Wave", length: 1, isLooping: true, new() { ["Body"] = WaveKeys, ["Hand"] = WaveKeys }, new RigSwap(.5f, "Hand", "fist", 2))
            {
                Events = [new(0, "OnSkill"), new(.5f, "PlaySfx", "swish")],
            },
            // The body falls by one world unit, and the hand with it.
            new RigClip("Fall", length: 1, isLooping: false, new() { ["Body"] = [new(0), new(1, Y: -10, Ease: Ease.Linear)] }),
        ],
        armParts: "Hand");

    [Fact]
    public void PartsFollowTheirParentsAndKeepChangesMadeByCode()
    {
        var rig = new RigPlayer(ArmRig);
        var (hand, item) = (rig.Find("Hand")!, rig.Find("Body/Hand/Item")!);
        rig.Play("Wave", start: .5f);
        // The body is at (0.5, 1) and rotated by 45 degrees. The clip has also moved the hand, which is now 1 away from the body instead of 0.5.
        AssertNear(new Vector2(.5f + .70711f, 1 + .70711f), hand.PositionInRig);
        Assert.Equal("fist", hand.SpriteName);
        Assert.Equal(2, hand.DrawOrder);

        rig.Play("Fall");
        rig.Find("Body")!.ExtraRotationDegrees = 90;
        hand.ExtraOffset = new Vector2(.5f, 0);
        rig.Advance(.5f);
        // The body has fallen to (0, 0.5). ExtraRotationDegrees has turned it by 90 degrees, so the hand is above it. ExtraOffset adds to their distance.
        const float BodyY = .5f, HandDistance = .5f, ExtraOffset = .5f;
        AssertNear(new Vector2(0, BodyY + HandDistance + ExtraOffset), hand.PositionInRig);
        // The item is normally 0.1 above the hand. Turned by 90 degrees, that is to the left.
        AssertNear(new Vector2(-.1f, 1.5f), item.PositionInRig);

        hand.IsActive = false;
        Assert.False(item.IsActiveInTree);
        Assert.True(item.IsActive);
    }

    [Fact]
    public void ALimbIsStretchedFromItsJointToItsEnd()
    {
        var rig = new RigPlayer(ArmRig);
        // The sprite of the limb points down from its joint and is half a world unit long. Its tip must be at the hand.
        AssertNear(rig.Find("Hand")!.PositionInRig, Vector2.Transform(new Vector2(0, -.5f), rig.Find("Limb")!.MatrixToRig));
    }

    [Fact]
    public void TheArmLayerMovesOnlyItsParts()
    {
        var rig = new RigPlayer(ArmRig);
        // As long as the layer has no weight, the hand stays at rest.
        rig.Play("Wave", start: .5f, Rig.ArmLayer);
        AssertNear(new Vector2(.5f, 1), rig.Find("Hand")!.PositionInRig);
        // Halfway through the clip "Wave", the hand is half a world unit farther to the right. The body doesn't belong to the arm layer, so it stays.
        rig.SetWeight(Rig.ArmLayer, weight: 1);
        rig.Advance(0);
        AssertNear(new Vector2(.5f + .5f, 1), rig.Find("Hand")!.PositionInRig);
        AssertNear(new Vector2(0, 1), rig.Find("Body")!.PositionInRig);
    }

    [Fact]
    public void ACrossFadeStartsFromTheCurrentPose()
    {
        var rig = new RigPlayer(ArmRig);
        rig.Play("Fall", start: 1);
        rig.CrossFade("Wave", seconds: .1f);
        // At the end of "Fall", the body is at (0, 0).
        AssertNear(new Vector2(0, 0), rig.Find("Body")!.PositionInRig);
        // The new clip stands still at its beginning, where the body is at (0, 1). The cross-fade goes on.
        rig.SpeedFactor = 0;
        rig.Advance(.05f);
        AssertNear(new Vector2(0, .5f), rig.Find("Body")!.PositionInRig);
        rig.Advance(.05f);
        AssertNear(new Vector2(0, 1), rig.Find("Body")!.PositionInRig);
    }

    [Fact]
    public void LoopsRepeatTheirEventsAndOtherClipsStopAtTheEnd()
    {
        var events = new List<string>();
        var rig = new RigPlayer(ArmRig);
        rig.EventPassed += (name, text) => events.Add($"{name}({text})");
        rig.Play("Wave");
        // 1.625 seconds, while the clip lasts one second. Its events are at 0 and 0.5 seconds, so both have come again.
        for (var i = 0; i < 13; i++) rig.Advance(.125f);
        Assert.Equal(["OnSkill()", "PlaySfx(swish)", "OnSkill()", "PlaySfx(swish)"], events);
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
        figure.Add<RigSortOrder>();
        var inner = new SceneObject("Inner", figure);
        inner.Add<SortGroup>();
        var innerView = inner.Add<RigView>(v => v.Player = new RigPlayer(ArmRig));
        figure.SetParent(SceneTree.SceneRoot);
        RunFrames();
        // The sorting order of a part is 64 times its Order, plus its index. The item (index 2) has the Order 1, the other parts have 0.
        Assert.Equal([0, 1, 64 + 2, 3], view.Player.Nodes.Select(n => n.DrawOrderOverride));
        // The inner figure has its own SortGroup, so the RigSortOrder of the outer figure ignores its parts.
        Assert.All(innerView.Player.Nodes, n => Assert.Null(n.DrawOrderOverride));
        // The clip replaces the hand (index 1) by a fist with the Order 2.
        view.Player.Play("Wave", start: .6f);
        RunFrames();
        Assert.Equal(2 * 64 + 1, view.Player.Find("Hand")!.DrawOrderOverride);
    }

    [Fact]
    public void EventsOfAClipReachTheGame()
    {
        var skills = 0;
        var figure = new SceneObject("Figure", SceneTree.SceneRoot);
        var view = figure.Add<RigView>(v => v.Player = new RigPlayer(ArmRig));
        figure.Add<RigEvents>().Skill += () => skills++;
        view.Player.Play("Wave", start: .6f);
        // Playing starts at 0.6 seconds, after the event at 0. So the event comes only once, when the clip begins again.
        RunFrames(61);
        Assert.Equal(1, skills);
    }

    [Fact]
    public void AnAttachedObjectFollowsItsPart()
    {
        var figure = new SceneObject("Figure") { Position = new Vector2(3, 0) };
        var view = figure.Add<RigView>(v => v.Player = new RigPlayer(ArmRig));
        var lamp = new SceneObject("Lamp", figure);
        figure.SetParent(SceneTree.SceneRoot);
        view.Attach(lamp, view.Player.Find("Hand")!);
        AssertNear(new Vector2(3 + .5f, 1), lamp.WorldPosition);
        view.Player.Play("Fall", start: 1);
        RunFrames();
        // At the end of "Fall", the hand is one world unit lower.
        AssertNear(new Vector2(3 + .5f, 0), lamp.WorldPosition);
    }

    [Fact]
    public void ARigWithTooManyPartsLogsOneWarning()
    {
        var warnings = 0;
        void Count(LogLevel level, string text) => warnings += text.StartsWith("[RigSortOrder]", StringComparison.Ordinal) ? 1 : 0;
        Log.MessageWritten += Count;
        // RigSortOrder has room for fewer than 64 parts with the same order.
        var crowd = new Rig("crowd", 1, 1, [.. Enumerable.Range(0, 64).Select(i => new RigPart("P" + i, SpriteName: "p"))], []);
        var figure = new SceneObject("Crowd", SceneTree.SceneRoot);
        figure.Add<RigView>(v => v.Player = new RigPlayer(crowd));
        figure.Add<RigSortOrder>();
        RunFrames(3);
        Log.MessageWritten -= Count;
        Assert.Equal(1, warnings);
    }

    private static void AssertNear(Vector2 expected, Vector2 actual) => Assert.True(Vector2.Distance(expected, actual) < 1e-4f, $"{actual} isn't {expected}");
}
