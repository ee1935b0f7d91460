/*
 * Checks how AssetLoader reports finished, empty and failed loads, and when the components of a
 * template come to life. The first test registers functions as assets, starts several loads at
 * once and runs frames until their handles are finished. The second registers the templates of
 * this assembly and compares the read-only instance with a spawned object, using the flag that
 * Probe sets in OnCreated.
 */
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Scenes;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Scenes;

public sealed class AssetTests : GameTest
{
    [Fact]
    public void LoadsFinishInALaterFrameAndAnUnknownLabelGivesAnEmptyResult()
    {
        AssetLoader.Add("Test/One", () => "one", "test-label");
        AssetLoader.Add("Test/Two", () => "two", "test-label");
        // The exception must not escape from Load below. The test expects to find it in the Error
        // of the handle.
        AssetLoader.Add("Test/Broken", () => throw new InvalidOperationException("provoked"));
        var callbacks = 0;
        var one = AssetLoader.Load<string>("Test/One", _ => callbacks++);
        var all = AssetLoader.LoadAll<string>("test-label");
        var none = AssetLoader.LoadAll<string>("no such label");
        var missing = AssetLoader.Load<string>("Test/Missing");
        var broken = AssetLoader.Load<string>("Test/Broken");
        // No frame has run since the loads began, so a callback made inside Load would already
        // show up here as 1.
        Assert.Equal(0, callbacks);
        while (!(one.IsFinished && all.IsFinished && none.IsFinished && missing.IsFinished && broken.IsFinished)) RunFrames();
        Assert.Equal("one", one.Result);
        Assert.Equal(1, callbacks);
        Assert.Equal(["one", "two"], all.Results);
        Assert.Equal(AssetStatus.Done, none.Status);
        Assert.Empty(none.Results);
        Assert.Equal(AssetStatus.Failed, missing.Status);
        Assert.Equal("provoked", broken.Error?.Message);
    }

    [Fact]
    public void ComponentsStartWhenATemplateIsSpawnedButNotWhenItIsOnlyRead()
    {
        AssetLoader.AddTemplates(typeof(AssetTests).Assembly);
        // "Test/Lamp" is the LampTemplate below. The components of its ReadOnlyInstance never start, because this object is in no scene.
        var template = AssetLoader.LoadNow<Template>("Test/Lamp")!;
        Assert.Equal(7, template.ReadOnlyInstance.Require<Probe>().ValueFromTemplate);
        var spawned = template.Spawn(SceneTree.SceneRoot);
        // Build calls its object "anything", so the spawned object gets its name from the path
        // "Test/Lamp" instead.
        Assert.Equal("Lamp", spawned.Name);
        Assert.True(spawned.Require<Probe>().WasOnCreatedCalled);
        Assert.False(template.ReadOnlyInstance.Require<Probe>().WasOnCreatedCalled);
    }

    [Template("Test/Lamp")]
    private sealed class LampTemplate : ITemplate
    {
        public static SceneObject Build()
        {
            var o = new SceneObject("anything");
            o.Add<Probe>().ValueFromTemplate = 7;
            return o;
        }
    }

    private sealed class Probe : Component
    {
        public int ValueFromTemplate;
        public bool WasOnCreatedCalled;

        protected override void OnCreated() => WasOnCreatedCalled = true;
    }
}
