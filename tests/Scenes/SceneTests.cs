/*
 * Tests the life of scene objects: the order of their hooks, destruction in the middle of a call,
 * routines, frame lengths, world positions and allocations. Many tests attach the small components
 * at the end of the class, run frames and then compare the list Calls. Components and routines
 * append to that list as they run, so its order is the order of the calls. Tests clear it between
 * steps to look only at what the next step causes.
 */
using Lampwarren.Engine.Scenes;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Scenes;

public sealed class SceneTests : GameTest
{
    private static readonly List<string> Calls = [];

    /// <summary>
    /// xUnit creates a new instance of the class for each test, but the static list outlives it.
    /// Without this, entries of an earlier test would appear in the next one.
    /// </summary>
    public SceneTests() => Calls.Clear();

    [Fact]
    public void HooksOfATreeAreCalledInTheRightOrder()
    {
        var parent = new SceneObject("parent");
        var child = new SceneObject("child", parent);
        // The child gets its component before the parent does. The expected "parent created"
        // before "child created" therefore shows that the tree decides the order, not the order of
        // adding.
        child.Add<HookRecorder>();
        parent.Add<HookRecorder>();
        // Both objects have a component by now but are in no scene, so not even OnCreated may have
        // run.
        Assert.Empty(Calls);

        parent.SetParent(SceneTree.SceneRoot);
        // Each step goes through the whole tree before the next begins, so a component can rely in
        // OnEnabled on OnCreated having run in its parent and children.
        Assert.Equal(["parent created", "child created", "parent enabled", "child enabled"], Calls);
        Calls.Clear();
        RunFrames();
        Assert.Equal(["parent start", "child start", "parent update", "child update", "parent late", "child late"], Calls);

        Calls.Clear();
        parent.Destroy();
        // The frame after Destroy shows that no update reaches the destroyed objects and that no
        // hook is called a second time.
        RunFrames();
        Assert.Equal(["child disabled", "child destroyed", "parent disabled", "parent destroyed"], Calls);
        Assert.False(child.IsAlive);
    }

    [Fact]
    public void ObjectsAndRoutinesMayDestroyThemselves()
    {
        // This object destroys itself as soon as it is deactivated.
        var o = new SceneObject("o", SceneTree.SceneRoot);
        o.Add<HookRecorder>(t => t.WhenDisabled = o.Destroy);
        // The setter calls OnDisabled before it returns, so Destroy runs in the middle of the
        // deactivation. No frame is needed for the four entries, and "o disabled" must appear only
        // once although the object is both deactivated and destroyed.
        o.IsActive = false;
        Assert.Equal(["o created", "o enabled", "o disabled", "o destroyed"], Calls);

        Calls.Clear();
        // This object tries to destroy itself while it is being destroyed.
        var p = new SceneObject("p", SceneTree.SceneRoot);
        // The inner call to Destroy must have no effect. If it began again, "p disabled" would be
        // repeated, and each repetition would call Destroy once more.
        p.Add<HookRecorder>(t => t.WhenDisabled = p.Destroy);
        p.Destroy();
        Assert.Equal(["p created", "p enabled", "p disabled", "p destroyed"], Calls);

        Calls.Clear();
        // A routine that destroys its own object is ended at its next wait.
        var host = new SceneObject("host", SceneTree.SceneRoot);
        host.Add<ActionRunner>().StartRoutine(Steps());
        Assert.Equal(["goes on to its next wait", "cleaned up"], Calls);

        IEnumerator<Wait> Steps()
        {
            try
            {
                // This runs inside StartRoutine, before the first wait. An iterator can't be
                // stopped between two yields, so the next line still runs. At the yield the
                // routine is disposed, which runs the finally block and skips the rest.
                host.Destroy();
                Calls.Add("goes on to its next wait");
                yield return Wait.NextFrame;
                Calls.Add("never");
            }
            finally
            {
                Calls.Add("cleaned up");
            }
        }
    }

    [Fact]
    public void LateUpdatesFollowTheScriptOrderUnlessTheyHaveAnOrderOfTheirOwn()
    {
        var o = new SceneObject("o", SceneTree.SceneRoot);
        // The components are added as last, camera, first, so the expected order can't come from
        // the order of adding. They share one object, so they need labels to be told apart.
        o.Add<HookRecorder>(t => (t.Label, t.OwnScriptOrder) = ("last", 10));
        // The camera's updates have order 0, between "first" and "last". Its late updates have order -200, so they come before all others.
        o.Add<HookRecorder>(t => (t.Label, t.OwnLateUpdateOrder) = ("camera", -200));
        o.Add<HookRecorder>(t => (t.Label, t.OwnScriptOrder) = ("first", -100));
        RunFrames();
        // The first frame also leaves entries for creating, enabling and starting. Only the second
        // frame consists of updates alone.
        Calls.Clear();
        RunFrames();
        Assert.Equal(["first update", "camera update", "last update", "camera late", "first late", "last late"], Calls);
    }

    [Fact]
    public void ComponentsAreCalledOnlyForHooksThatTheyOverride()
    {
        // The passes of a frame are 0 for updates, 1 for animations and 2 for late updates.
        Component[] all = [new Idler(), new ActionRunner(), new Mover(), new Follower<int>(), new Follower<string>(), new LazyFollower()];
        // Joins the numbers of the passes whose flag is set, so "02" means updates and late
        // updates without animations. The components belong to no object, so the flags must be
        // known from the type alone.
        var passes = all.Select(static c => string.Concat(Enumerable.Range(0, 3).Where(pass => c.HasHookByPass[pass])));
        // LazyFollower gives "12" because it overrides OnAnimate itself and inherits the override
        // of OnLateUpdate. Inherited overrides must count too.
        Assert.Equal(["", "0", "02", "2", "2", "12"], passes);
    }

    [Fact]
    public void ComponentsMayBeAddedDestroyedOrFailDuringAFrame()
    {
        // One component destroys the victim, one fails in each frame, and one adds a newcomer in the first frame. The others must still be updated.
        var o = new SceneObject("o", SceneTree.SceneRoot);
        SceneObject? newcomer = null;
        // The victim is found only in the first frame. Later Find gives null, and nothing happens.
        o.Add<ActionRunner>(d => d.UpdateAction = () => o.Find("victim")?.Destroy());
        new SceneObject("victim", o).Add<ActionRunner>(d => d.UpdateAction = () => Calls.Add("victim"));
        o.Add<ActionRunner>(d => d.UpdateAction = () => throw new InvalidOperationException("provoked"));
        // The assignment happens only while newcomer is null, so the second frame adds no further
        // child.
        o.Add<ActionRunner>(d => d.UpdateAction = () => newcomer ??= AddChildThatRecordsUpdates(o));
        o.Add<ActionRunner>(d => d.UpdateAction = () => Calls.Add("after"));
        // The victim is gone before its turn, and the newcomer begins in the next frame.
        RunFrames();
        Assert.Equal(["after"], Calls);
        RunFrames();
        Assert.Equal(["after", "after", "newcomer"], Calls);
        // The component that fails has logged one exception in each of the two frames.
        ExpectedLoggedErrorCount = 2;
    }

    [Fact]
    public void FramesRunWhilePausedAndLongFramesAreShortened()
    {
        var o = new SceneObject("o", SceneTree.SceneRoot);
        var deltas = new List<(float Delta, float UnscaledDelta)>();
        o.Add<ActionRunner>(d => d.UpdateAction = () => deltas.Add((Clock.DeltaSeconds, Clock.UnscaledDeltaSeconds)));
        Clock.TimeScale = 0;
        RunFrames(1, step: 0.02f);
        Clock.TimeScale = 1;
        RunFrames(1, step: 0.5f);
        // At time scale 0 the update still runs, with a delta of 0 and the real 0.02 seconds
        // beside it. At scale 1 the frame of 0.5 seconds counts as 0.04, while the unscaled value
        // stays 0.5.
        Assert.Equal([(0, 0.02f), (0.04f, 0.5f)], deltas);
    }

    [Fact]
    public void RoutinesBeginAtOnceAndEndWithTheirObject()
    {
        var o = new SceneObject("o", SceneTree.SceneRoot);
        var host = o.Add<ActionRunner>();
        var ready = false;
        var routine = host.StartRoutine(Steps());
        Assert.Equal(["begin"], Calls);
        RunFrames();
        Assert.Equal(["begin", "frame"], Calls);
        // The routine waits for 0.1 seconds. After two frames of 0.03 seconds it still waits, after four it goes on.
        RunFrames(2, step: 0.03f);
        Assert.Equal(2, Calls.Count);
        RunFrames(2, step: 0.03f);
        Assert.Equal("0.1 s", Calls[^1]);
        // Now the routine Steps waits for the routine Inner, which waits until "ready" is true.
        RunFrames(3);
        ready = true;
        RunFrames();
        // One frame is enough for both entries: when Inner ends, Steps goes on in the same frame.
        Assert.Equal(["inner", "condition"], Calls[^2..]);
        o.IsActive = false;
        // Deactivating the object is enough to end the routine, although 100 seconds of waiting
        // lie ahead. Its finally block has run by the time the setter returns.
        Assert.True(routine.IsDone);
        Assert.Equal("cleaned up", Calls[^1]);

        IEnumerator<Wait> Steps()
        {
            try
            {
                Calls.Add("begin");
                yield return Wait.NextFrame;
                Calls.Add("frame");
                yield return Wait.Seconds(0.1f);
                Calls.Add("0.1 s");
                yield return Wait.For(Inner());
                Calls.Add("condition");
                yield return Wait.Seconds(100);
            }
            finally
            {
                Calls.Add("cleaned up");
            }
        }

        IEnumerator<Wait> Inner()
        {
            yield return Wait.Until(() => ready);
            Calls.Add("inner");
        }
    }

    [Fact]
    public void WorldPositionsSurviveRotatedScaledAndMirroredParents()
    {
        var parent = new SceneObject("parent", SceneTree.SceneRoot) { Position = new(3, 4), RotationDegrees = 30, Scale = new(-2, 2) };
        var child = new SceneObject("child", parent) { Position = new(1, 2), RotationDegrees = 20 };
        // A point away from the child's origin is used because errors in rotation, scale or
        // mirroring would not show at the origin itself.
        var point = child.ToWorld(new(0.5f, 0.25f));
        AssertNear(new(0.5f, 0.25f), child.ToLocal(point));
        child.SetParent(SceneTree.SceneRoot, keepWorldPlace: true);
        AssertNear(point, child.ToWorld(new(0.5f, 0.25f)));
        child.SetParent(parent, keepWorldPlace: true);
        AssertNear(point, child.ToWorld(new(0.5f, 0.25f)));
        // After leaving the parent and coming back, the child must also have its old local
        // position, not just the same place in the world.
        AssertNear(new(1, 2), child.Position);
        parent.Position += new Vector2(5, 0);
        AssertNear(point + new Vector2(5, 0), child.ToWorld(new(0.5f, 0.25f)));
    }

    [Fact]
    public void FramesMakeNoGarbageAfterTheFirstOnes()
    {
        for (var i = 0; i < 50; i++) new SceneObject("o", SceneTree.SceneRoot).Add<Mover>();
        // What the first frames allocate, for example while components start, is left out of the
        // measurement. After that, a single allocation in 20 frames fails the test.
        RunFrames(5);
        Assert.Equal(0, Garbage.MeasureAllocatedBytes(() => RunFrames(20)));
    }

    /// <summary>
    /// Adds the child while the update pass of its parent is running. The object is returned so
    /// that the caller can remember it and add only one.
    /// </summary>
    private static SceneObject AddChildThatRecordsUpdates(SceneObject parent)
    {
        var o = new SceneObject("newcomer", parent);
        o.Add<ActionRunner>(d => d.UpdateAction = () => Calls.Add("newcomer"));
        return o;
    }

    /// <summary>
    /// The tolerance is absolute and absorbs float rounding for coordinates of a few units, as used
    /// here. With much larger coordinates rounding alone could exceed it.
    /// </summary>
    private static void AssertNear(Vector2 expected, Vector2 got) => Assert.True(Vector2.Distance(expected, got) < 1e-4f, $"{got} instead of {expected}");

    private sealed class HookRecorder : Component
    {
        public string? Label;
        public int OwnScriptOrder;
        /// <summary>
        /// Null means that late updates follow OwnScriptOrder. A value of 0 is an order of its own.
        /// </summary>
        public int? OwnLateUpdateOrder;
        public Action? WhenDisabled;

        protected override int UpdateOrder => OwnScriptOrder;
        protected override int LateUpdateOrder => OwnLateUpdateOrder ?? OwnScriptOrder;

        protected override void OnCreated() => Record("created");
        protected override void OnEnabled() => Record("enabled");
        protected override void OnStart() => Record("start");
        protected override void OnUpdate() => Record("update");
        protected override void OnLateUpdate() => Record("late");

        protected override void OnDisabled()
        {
            // Recorded before the action runs, so that "destroyed" comes after "disabled" when the
            // action destroys the object.
            Record("disabled");
            WhenDisabled?.Invoke();
        }

        protected override void OnDestroyed() => Record("destroyed");

        private void Record(string what) => Calls.Add((Label ?? Object.Name) + " " + what);
    }

    private sealed class ActionRunner : Component
    {
        public Action? UpdateAction;

        /// <summary>
        /// Without an action this does nothing, which suits objects that only host a routine.
        /// Exceptions from the action pass on to the caller of the hook.
        /// </summary>
        protected override void OnUpdate() => UpdateAction?.Invoke();
    }

    private sealed class Idler : Component
    {
        protected override void OnCreated() => Calls.Add("created");
    }

    private class Follower<T> : Component
    {
        protected override void OnLateUpdate() => Calls.Add(typeof(T).Name);
    }

    private sealed class LazyFollower : Follower<Vector2>
    {
        protected override void OnAnimate() => Calls.Add("animate");
    }

    private sealed class Mover : Component
    {
        protected override void OnUpdate() => Object.Position += new Vector2(Clock.DeltaSeconds, 0);
        /// <summary>
        /// While the object is active and X is above 0 this assigns true again, so nothing changes,
        /// but the setter and WorldPosition are still used in the measured frames. An active object
        /// at X of 0 or less would deactivate itself.
        /// </summary>
        protected override void OnLateUpdate() => Object.IsActive = !Object.IsActive || Object.WorldPosition.X > 0;
    }
}
