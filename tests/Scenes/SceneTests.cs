using Lampwarren.Engine.Scenes;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Scenes;

public sealed class SceneTests : GameTest
{
    private static readonly List<string> Told = [];

    public SceneTests() => Told.Clear();

    [Fact]
    public void ATreeWakesAsAWholeParentsFirstAndStartsBeforeItsFirstUpdate()
    {
        var parent = new SceneObject("parent");
        var child = new SceneObject("child", parent);
        child.Add<Teller>();
        parent.Add<Teller>();
        Assert.Empty(Told);

        parent.SetParent(SceneTree.Scene);
        Assert.Equal(["parent created", "child created", "parent enabled", "child enabled"], Told);
        Told.Clear();
        Frames();
        Assert.Equal(["parent start", "child start", "parent update", "child update", "parent late", "child late"], Told);

        Told.Clear();
        parent.Destroy();
        Frames();
        Assert.Equal(["child disabled", "child destroyed", "parent disabled", "parent destroyed"], Told);
        Assert.False(child.IsAlive);
    }

    [Fact]
    public void WhatEndsItselfFromWithinEndsOnce()
    {
        var o = new SceneObject("o", SceneTree.Scene);
        o.Add<Teller>(t => t.WhenDisabled = o.Destroy);
        o.IsActive = false;
        Assert.Equal(["o created", "o enabled", "o disabled", "o destroyed"], Told);

        Told.Clear();
        var p = new SceneObject("p", SceneTree.Scene);
        p.Add<Teller>(t => t.WhenDisabled = p.Destroy);
        p.Destroy();
        Assert.Equal(["p created", "p enabled", "p disabled", "p destroyed"], Told);

        Told.Clear();
        var host = new SceneObject("host", SceneTree.Scene);
        host.Add<Doer>().StartRoutine(Steps());
        Assert.Equal(["goes on to its next wait", "cleaned up"], Told);

        IEnumerator<Wait> Steps()
        {
            try
            {
                host.Destroy();
                Told.Add("goes on to its next wait");
                yield return Wait.NextFrame;
                Told.Add("never");
            }
            finally
            {
                Told.Add("cleaned up");
            }
        }
    }

    [Fact]
    public void ScriptOrderRulesBothPassesAndLateOrderTheLateOne()
    {
        var o = new SceneObject("o", SceneTree.Scene);
        o.Add<Teller>(t => (t.Label, t.Order) = ("last", 10));
        o.Add<Teller>(t => (t.Label, t.Late) = ("camera", -1));
        o.Add<Teller>(t => (t.Label, t.Order) = ("first", -100));
        Frames();
        Told.Clear();
        Frames();
        Assert.Equal(["first update", "camera update", "last update", "first late", "camera late", "last late"], Told);
    }

    [Fact]
    public void AComponentTakesPartInThePassesWhoseHooksItOverrides()
    {
        Component[] all = [new Idler(), new Doer(), new Mover(), new Follower<int>(), new Follower<string>(), new LazyFollower()];
        Assert.Equal(["", "0", "02", "2", "2", "12"], all.Select(static c => string.Concat(Enumerable.Range(0, 3).Where(i => c.OverridesHookOfPass[i]))));
    }

    [Fact]
    public void ComponentsMayComeGoAndFailDuringAPass()
    {
        var o = new SceneObject("o", SceneTree.Scene);
        SceneObject? late = null;
        o.Add<Doer>(d => d.Act = () => o.Find("victim")?.Destroy());
        new SceneObject("victim", o).Add<Doer>(d => d.Act = () => Told.Add("victim"));
        o.Add<Doer>(d => d.Act = () => throw new InvalidOperationException("provoked"));
        o.Add<Doer>(d => d.Act = () => late ??= NewDoer(o));
        o.Add<Doer>(d => d.Act = () => Told.Add("after"));
        Frames();
        Assert.Equal(["after"], Told);
        Frames();
        Assert.Equal(["after", "after", "newcomer"], Told);
        ExpectedProblems = 2;
    }

    [Fact]
    public void AtTimeScaleZeroAllPassesRunWithoutTimeAndALongFrameIsCut()
    {
        var o = new SceneObject("o", SceneTree.Scene);
        var seen = new List<(float, float)>();
        o.Add<Doer>(d => d.Act = () => seen.Add((Clock.Delta, Clock.UnscaledDelta)));
        Clock.TimeScale = 0;
        Frames(1, 0.02f);
        Clock.TimeScale = 1;
        Frames(1, 0.5f);
        Assert.Equal([(0, 0.02f), (0.04f, 0.5f)], seen);
    }

    [Fact]
    public void RoutinesRunAtOnceWaitAsAskedAndEndWithTheirObject()
    {
        var o = new SceneObject("o", SceneTree.Scene);
        var host = o.Add<Doer>();
        var ready = false;
        var routine = host.StartRoutine(Steps());
        Assert.Equal(["begin"], Told);
        Frames();
        Assert.Equal(["begin", "frame"], Told);
        Frames(2, 0.03f);
        Assert.Equal(2, Told.Count);
        Frames(2, 0.03f);
        Assert.Equal("0.1 s", Told[^1]);
        Frames(3);
        ready = true;
        Frames();
        Assert.Equal(["inner", "condition"], Told[^2..]);
        o.IsActive = false;
        Assert.True(routine.IsDone);
        Assert.Equal("cleaned up", Told[^1]);

        IEnumerator<Wait> Steps()
        {
            try
            {
                Told.Add("begin");
                yield return Wait.NextFrame;
                Told.Add("frame");
                yield return Wait.Seconds(0.1f);
                Told.Add("0.1 s");
                yield return Wait.For(Inner());
                Told.Add("condition");
                yield return Wait.Seconds(100);
            }
            finally
            {
                Told.Add("cleaned up");
            }
        }

        IEnumerator<Wait> Inner()
        {
            yield return Wait.Until(() => ready);
            Told.Add("inner");
        }
    }

    [Fact]
    public void PlacesSurviveTurnedScaledAndMirroredParents()
    {
        var parent = new SceneObject("parent", SceneTree.Scene) { Position = new(3, 4), Rotation = 30, Scale = new(-2, 2) };
        var child = new SceneObject("child", parent) { Position = new(1, 2), Rotation = 20 };
        var point = child.ToWorld(new(0.5f, 0.25f));
        Near(new(0.5f, 0.25f), child.ToLocal(point));
        child.SetParent(SceneTree.Scene, keepWorldPlace: true);
        Near(point, child.ToWorld(new(0.5f, 0.25f)));
        child.SetParent(parent, keepWorldPlace: true);
        Near(point, child.ToWorld(new(0.5f, 0.25f)));
        Near(new(1, 2), child.Position);
        parent.Position += new Vector2(5, 0);
        Near(point + new Vector2(5, 0), child.ToWorld(new(0.5f, 0.25f)));
    }

    [Fact]
    public void FramesAllocateNothingOnceWarm()
    {
        for (var i = 0; i < 50; i++) new SceneObject("o", SceneTree.Scene).Add<Mover>();
        Frames(5);
        Assert.Equal(0, Garbage.Of(() => Frames(20)));
    }

    private static SceneObject NewDoer(SceneObject parent)
    {
        var o = new SceneObject("newcomer", parent);
        o.Add<Doer>(d => d.Act = () => Told.Add("newcomer"));
        return o;
    }

    private static void Near(Vector2 expected, Vector2 got) =>
        Assert.True(Vector2.Distance(expected, got) < 1e-4f, $"{got} instead of {expected}");

    private sealed class Teller : Component
    {
        public string? Label;
        public int Order;
        public int? Late;
        public Action? WhenDisabled;

        protected override int ScriptOrder => Order;
        protected override int LateUpdateOrder => Late ?? Order;

        protected override void OnCreated() => Tell("created");
        protected override void OnEnabled() => Tell("enabled");
        protected override void OnStart() => Tell("start");
        protected override void OnUpdate() => Tell("update");
        protected override void OnLateUpdate() => Tell("late");

        protected override void OnDisabled()
        {
            Tell("disabled");
            WhenDisabled?.Invoke();
        }

        protected override void OnDestroyed() => Tell("destroyed");

        private void Tell(string what) => Told.Add((Label ?? Object.Name) + " " + what);
    }

    private sealed class Doer : Component
    {
        public Action? Act;

        protected override void OnUpdate() => Act?.Invoke();
    }

    private sealed class Idler : Component
    {
        protected override void OnCreated() => Told.Add("created");
    }

    private class Follower<T> : Component
    {
        protected override void OnLateUpdate() => Told.Add(typeof(T).Name);
    }

    private sealed class LazyFollower : Follower<Vector2>
    {
        protected override void OnAnimate() => Told.Add("animate");
    }

    private sealed class Mover : Component
    {
        protected override void OnUpdate() => Object.Position += new Vector2(Clock.Delta, 0);
        protected override void OnLateUpdate() => Object.IsActive = !Object.IsActive || Object.WorldPosition.X > 0;
    }
}
