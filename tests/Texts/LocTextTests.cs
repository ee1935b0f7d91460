using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Texts;

public sealed class LocTextTests : GameTest
{
    [Fact]
    public void ALabelFollowsTheLanguageUntilLocTextReleasesIt()
    {
        GameTables.Load();
        Loc.Init("ko");
        var (bag, map, gear) = (CreateLabel("ui_hud_bag"), CreateLabel("ui_map_title"), CreateLabel("ui_hud_gear"));
        Assert.Equal(["가방", "지도", "장비"], [bag.Text, map.Text, gear.Text]);
        // An inactive label is translated when it becomes active again.
        map.Object.IsActive = false;
        // After Release, LocText no longer translates the label, so a text that was set by code stays.
        LocText.Release(gear);
        gear.Text = "99";
        Loc.Set("en");
        Assert.Equal(["Bag", "지도", "99"], [bag.Text, map.Text, gear.Text]);
        map.Object.IsActive = true;
        Assert.Equal("Map", map.Text);
        LocText.Release(null);
    }

    private static Label CreateLabel(string key)
    {
        var label = Widgets.Text(20, default).WithKey(key);
        label.Object.SetParent(SceneTree.SceneRoot);
        return label;
    }
}
