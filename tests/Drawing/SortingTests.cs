using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Drawing;

public sealed class SortingTests : GameTest
{
    private static readonly List<string> Drawn = [];
    private readonly SortList list = new();

    [Fact]
    public void OrderThenGroundYThenCreationDecides()
    {
        Add("late, same place", order: 1, y: 3);
        Add("near", order: 1, y: 1000);
        Add("above all", order: 2, y: 2000);
        Add("a tenth of a pixel farther", order: 1, y: 1000 + 0.1f / 86.4f);
        Add("later still", order: 1, y: 3);
        Add("floor", order: -40, y: -5);
        Add("below zero", order: 1, y: -2);
        Add("farther below", order: 1, y: -1.5f);
        Assert.Equal(["floor", "a tenth of a pixel farther", "near", "late, same place", "later still", "farther below", "below zero",
            "above all"], Sorted());
    }

    [Fact]
    public void ManyEntriesSortLikeFew()
    {
        var random = new Random(5);
        var wanted = new List<(int Order, float Y, int Number)>();
        for (var i = 0; i < 700; i++)
        {
            var (order, y) = (random.Next(-3, 3) * 500, random.Next(-20, 20) * 0.25f);
            Add($"{i}", order, y);
            wanted.Add((order, y, i));
        }
        Assert.Equal(wanted.OrderBy(w => w.Order).ThenByDescending(w => w.Y).ThenBy(w => w.Number).Select(w => $"{w.Number}"), Sorted());
    }

    [Fact]
    public void AGroupIsOneEntryAndGroupsNest()
    {
        var cat = Group("cat", order: 1, y: 5);
        Add("cat's tail", 900, 5, cat);
        Add("cat's paw", -900, 8, cat);
        var lamp = Group("lamp", order: 0, y: 0, cat);
        Add("lamp's flame", 5000, 0, lamp);
        Add("lamp's glass", -5000, 0, lamp);
        var wall = Group("wall", order: 1, y: 4);
        Add("wall's top", 3, 4, wall);
        Add("bat behind both", 1, 6);
        Assert.Equal(["bat behind both", "cat's paw", "lamp's glass", "lamp's flame", "cat's tail", "wall's top"], Sorted());

        // The cat steps in front of the wall; then its group is dissolved and its parts stand for themselves.
        cat.Position = new Vector2(0, 3);
        Assert.Equal(["bat behind both", "wall's top", "cat's paw", "lamp's glass", "lamp's flame", "cat's tail"], Sorted());
        cat.Get<SortGroup>()!.Enabled = false;
        Assert.Equal(["cat's paw", "lamp's glass", "lamp's flame", "bat behind both", "wall's top", "cat's tail"], Sorted());
    }

    [Fact]
    public void ReparentingSwitchingAndDestroyingMoveEntries()
    {
        var cat = Group("cat", order: 1, y: 5);
        var hat = Add("hat", 0, 9);
        Add("bird", 1, 7);
        Add("cat's head", 0, 5, cat);
        Assert.Equal(["hat", "bird", "cat's head"], Sorted());
        hat.Object.SetParent(cat, keepWorld: true);
        Assert.Equal(["bird", "hat", "cat's head"], Sorted());
        cat.Active = false;
        Assert.Equal(["bird"], Sorted());
        cat.Active = true;
        hat.ForcedOff = true;
        Assert.Equal(["bird", "cat's head"], Sorted());
        cat.Destroy();
        Assert.Equal(["bird"], Sorted());
    }

    [Fact]
    public void AStageIsSeenOnlyByItsOwnCameraAndOneThatFilmsAPartSeesOnlyThat()
    {
        var stage = new SceneObject("stage", SceneTree.Scene);
        stage.Add<Stage>();
        Add("actor", 0, 0, stage);
        var cat = Group("cat", 1, 0);
        var body = new SceneObject("body", cat);
        Add("head", 0, 0, body);
        Add("shadow", -1, 0, cat);
        Assert.Equal(["shadow", "head"], Sorted());
        Assert.Equal(["actor"], Sorted(stage));
        Assert.Equal(["head"], Sorted(body));
        Assert.Equal(["shadow", "head"], Sorted(cat));
    }

    [Fact]
    public void ADrawableThatFailsIsLoggedAndTheOthersAreDrawn()
    {
        ExpectedProblems = 2;
        Add("fails", 0, 0);
        Add("fails to collect", 0, 0);
        Add("fine", 1, 0);
        Assert.Equal(["fine"], Sorted());
    }

    private static SceneObject Group(string name, int order, float y, SceneObject? parent = null)
    {
        var group = new SceneObject(name, parent ?? SceneTree.Scene);
        group.WorldPosition = new Vector2(0, y);
        group.Add<SortGroup>(g => g.Order = order);
        return group;
    }

    private static Teller Add(string name, int order, float y, SceneObject? parent = null)
    {
        var one = new SceneObject(name, parent ?? SceneTree.Scene);
        one.WorldPosition = new Vector2(0, y);
        return one.Add<Teller>(t => t.Order = order);
    }

    private List<string> Sorted(SceneObject? root = null)
    {
        Drawn.Clear();
        list.Draw(DrawList.Nowhere, new Rect(-5000, -5000, 10000, 10000), root);
        return Drawn;
    }

    private sealed class Teller : Drawable
    {
        public override Rect LocalBounds => new(-1, -1, 2, 2);

        protected internal override void Collect(SortList list)
        {
            if (Object.Name == "fails to collect") throw new InvalidOperationException("provoked");
            base.Collect(list);
        }

        protected internal override void Draw(DrawList list, int part)
        {
            if (Object.Name == "fails") throw new InvalidOperationException("provoked");
            Drawn.Add(Object.Name);
        }
    }
}
