using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Drawing;

public sealed class SortingTests : GameTest
{
    private static readonly List<string> DrawnObjectNames = [];
    private readonly SortList list = new();

    [Fact]
    public void SortsByOrderThenGroundYThenCreation()
    {
        AddDrawable("created first", order: 1, y: 3);
        AddDrawable("near", order: 1, y: 1000);
        AddDrawable("higher order", order: 2, y: 2000);
        // Even far from the origin, a tenth of a design pixel decides what is farther away. A world unit has 86.4 design pixels.
        AddDrawable("a tenth of a pixel farther", order: 1, y: 1000 + 0.1f / 86.4f);
        AddDrawable("created later", order: 1, y: 3);
        AddDrawable("floor", order: -40, y: -5);
        AddDrawable("at -2", order: 1, y: -2);
        AddDrawable("at -1.5", order: 1, y: -1.5f);
        // Things with a larger y are farther away, so they are drawn first.
        Assert.Equal(["floor", "a tenth of a pixel farther", "near", "created first", "created later", "at -1.5", "at -2", "higher order"], GetDrawOrder());
    }

    [Fact]
    public void ManyEntriesAreSortedLikeFewOnes()
    {
        // More than 32 entries are sorted by another algorithm.
        var random = new Random(5);
        var wanted = new List<(int Order, float Y, int Number)>();
        for (var i = 0; i < 700; i++)
        {
            var (order, y) = (random.Next(-3, 3) * 500, random.Next(-20, 20) * 0.25f);
            AddDrawable($"{i}", order, y);
            wanted.Add((order, y, i));
        }
        Assert.Equal(wanted.OrderBy(w => w.Order).ThenByDescending(w => w.Y).ThenBy(w => w.Number).Select(w => $"{w.Number}"), GetDrawOrder());
    }

    [Fact]
    public void AGroupIsSortedAsOneObjectAndMayContainGroups()
    {
        // Lower orders are drawn first. Of two things with the same order, the one with the larger y is drawn first.
        var cat = AddGroup("cat", order: 1, y: 5);
        // The orders of parts count only inside their group.
        AddDrawable("cat's tail", order: 900, y: 5, cat);
        AddDrawable("cat's paw", order: -900, y: 8, cat);
        var lamp = AddGroup("lamp", order: 0, y: 0, cat);
        AddDrawable("lamp's flame", order: 5000, y: 0, lamp);
        AddDrawable("lamp's glass", order: -5000, y: 0, lamp);
        var wall = AddGroup("wall", order: 1, y: 4);
        AddDrawable("wall's top", order: 3, y: 4, wall);
        AddDrawable("bat behind both", order: 1, y: 6);
        Assert.Equal(["bat behind both", "cat's paw", "lamp's glass", "lamp's flame", "cat's tail", "wall's top"], GetDrawOrder());

        // Move the cat in front of the wall. Then disable its group, so that its parts are sorted separately.
        cat.Position = new Vector2(0, 3);
        Assert.Equal(["bat behind both", "wall's top", "cat's paw", "lamp's glass", "lamp's flame", "cat's tail"], GetDrawOrder());
        cat.Get<SortGroup>()!.IsEnabled = false;
        Assert.Equal(["cat's paw", "lamp's glass", "lamp's flame", "bat behind both", "wall's top", "cat's tail"], GetDrawOrder());
    }

    [Fact]
    public void ReparentingDisablingAndDestroyingUpdateTheList()
    {
        var cat = AddGroup("cat", order: 1, y: 5);
        var hat = AddDrawable("hat", order: 0, y: 9);
        AddDrawable("bird", order: 1, y: 7);
        AddDrawable("cat's head", order: 0, y: 5, cat);
        Assert.Equal(["hat", "bird", "cat's head"], GetDrawOrder());
        // As a part of the cat, the hat is drawn after the bird, because the cat is nearer.
        hat.Object.SetParent(cat, keepWorldPlace: true);
        Assert.Equal(["bird", "hat", "cat's head"], GetDrawOrder());
        cat.IsActive = false;
        Assert.Equal(["bird"], GetDrawOrder());
        cat.IsActive = true;
        hat.IsHidden = true;
        Assert.Equal(["bird", "cat's head"], GetDrawOrder());
        cat.Destroy();
        Assert.Equal(["bird"], GetDrawOrder());
    }

    [Fact]
    public void ACameraDrawsOnlyItsRootOrEverythingExceptStages()
    {
        var stage = new SceneObject("stage", SceneTree.SceneRoot);
        stage.Add<Stage>();
        AddDrawable("actor", order: 0, y: 0, stage);
        var cat = AddGroup("cat", order: 1, y: 0);
        var body = new SceneObject("body", cat);
        AddDrawable("head", order: 0, y: 0, body);
        AddDrawable("shadow", order: -1, y: 0, cat);
        // Without a root, the camera draws everything except the stage.
        Assert.Equal(["shadow", "head"], GetDrawOrder());
        Assert.Equal(["actor"], GetDrawOrder(root: stage));
        Assert.Equal(["head"], GetDrawOrder(root: body));
        Assert.Equal(["shadow", "head"], GetDrawOrder(root: cat));
    }

    [Fact]
    public void AnExceptionInOneDrawableDoesntStopTheOthers()
    {
        ExpectedLoggedErrorCount = 2;
        // Drawables with the first two names throw exceptions: one while it is drawn, the other while the drawables are collected for that.
        AddDrawable("fails", order: 0, y: 0);
        AddDrawable("fails to collect", order: 0, y: 0);
        AddDrawable("fine", order: 1, y: 0);
        Assert.Equal(["fine"], GetDrawOrder());
    }

    private static SceneObject AddGroup(string name, int order, float y, SceneObject? parent = null)
    {
        var group = new SceneObject(name, parent ?? SceneTree.SceneRoot);
        group.WorldPosition = new Vector2(0, y);
        group.Add<SortGroup>(g => g.DrawOrder = order);
        return group;
    }

    private static RecordingDrawable AddDrawable(string name, int order, float y, SceneObject? parent = null)
    {
        var sceneObject = new SceneObject(name, parent ?? SceneTree.SceneRoot);
        sceneObject.WorldPosition = new Vector2(0, y);
        return sceneObject.Add<RecordingDrawable>(t => t.DrawOrder = order);
    }

    private List<string> GetDrawOrder(SceneObject? root = null)
    {
        DrawnObjectNames.Clear();
        list.Draw(DrawList.Dummy, new Rect(-5000, -5000, 10000, 10000), root);
        return DrawnObjectNames;
    }

    private sealed class RecordingDrawable : Drawable
    {
        public override Rect LocalBounds => new(-1, -1, 2, 2);

        protected internal override void AddTo(SortList list)
        {
            if (Object.Name == "fails to collect") throw new InvalidOperationException("provoked");
            base.AddTo(list);
        }

        protected internal override void Draw(DrawList list, int part)
        {
            if (Object.Name == "fails") throw new InvalidOperationException("provoked");
            DrawnObjectNames.Add(Object.Name);
        }
    }
}
