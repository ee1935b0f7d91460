using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field.Missions;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Rules.Missions;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Hud;

public sealed class MissionPanelTests : FieldTest
{
    private const float Margin = 8;

    private readonly List<Label> labels = [];

    public MissionPanelTests()
    {
        LoadTablesAndAtlases();
        OpenField();
    }

    [Theory]
    [InlineData("ko")]
    [InlineData("en")]
    [InlineData("ja")]
    public void EveryMissionFitsIntoThePanel(string lang)
    {
        Loc.Set(lang);
        var hud = SceneTree.Scene.GetInSelfOrChildren<HudMission>()!;
        var data = UserDataManager.Instance.Data;
        List<string> faults = [];
        for (var i = 0; i < MissionBalance.Count; i++)
        {
            MissionTracker.DebugJump(i);
            // As many digits as there can be: only one thing is missing, of that which needs the most.
            var chips = MissionTracker.Progress!.Chips;
            var most = chips.Max(static c => c.N);
            foreach (var (mat, _, n) in chips)
                if (mat != null) data.Inventory.Mats[mat] = n == most ? n - 1 : n;
                else data.Camp.MissionCount = n - 1;
            Check("open", i);
            data.Camp.MissionReady = true;
            Check("ready", i);
        }
        Assert.Equal("", string.Join('\n', faults));

        void Check(string state, int mission)
        {
            RunFrames(1, 0.31f);
            labels.Clear();
            hud.panel.Object.GetAllInSelfOrChildren(labels);
            foreach (var label in labels)
            {
                if (!label.IsRunning || label.Text == "") continue;
                var at = label.Area.GetRectIn(hud.panel);
                var fits = label.IsWrapped ? label.PreferredHeight <= label.Area.Height : label.PreferredWidth <= label.Area.Width;
                if (!fits || at.Left < hud.panel.LocalRect.Left + Margin || at.Right > hud.panel.LocalRect.Right - Margin)
                    faults.Add($"{mission + 1} {state}: {label.Text} {label.PreferredWidth} × {label.PreferredHeight} in {at}");
            }
        }
    }

    [Fact]
    public void LookingAtAMissionAgainMakesNoGarbage()
    {
        for (var i = 0; i < MissionBalance.Count; i++)
        {
            MissionTracker.DebugJump(i);
            _ = MissionTracker.Progress;
            Assert.Equal((i, 0), (i, Garbage.MeasureAllocatedBytes(static () => _ = MissionTracker.Progress)));
        }
    }
}
