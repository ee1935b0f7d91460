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
    private const float MinTextMarginPx = 8;

    private readonly List<Label> panelLabels = [];

    public MissionPanelTests()
    {
        LoadTablesAndAtlases();
        OpenField();
    }

    [Theory]
    [InlineData("ko")]
    [InlineData("en")]
    [InlineData("ja")]
    public void EveryMissionFitsIntoThePanel(string language)
    {
        Loc.Set(language);
        var hud = SceneTree.SceneRoot.GetInSelfOrChildren<HudMission>()!;
        var data = UserDataManager.Instance.Data;
        List<string> problems = [];
        for (var mission = 0; mission < MissionBalance.Count; mission++)
        {
            MissionTracker.DebugJump(mission);
            // Make the numbers as long as possible, such as "98/99". Only one unit of the largest amount is missing, so the mission isn't done yet.
            var chips = MissionTracker.Progress!.Chips;
            var largestAmount = chips.Max(static chip => chip.N);
            foreach (var chip in chips)
            {
                // A chip without a material counts what the hero has done.
                if (chip.Mat == null) data.Camp.MissionCount = chip.N - 1;
                else data.Inventory.Mats[chip.Mat] = chip.N == largestAmount ? chip.N - 1 : chip.N;
            }
            CheckLabels("open", mission);
            data.Camp.MissionReady = true;
            CheckLabels("ready", mission);
        }
        Assert.Equal("", string.Join('\n', problems));

        void CheckLabels(string state, int mission)
        {
            // The panel updates its texts every 0.3 seconds, so one long frame is enough.
            RunFrames(1, step: 0.31f);
            panelLabels.Clear();
            hud.panel.Object.GetAllInSelfOrChildren(panelLabels);
            foreach (var label in panelLabels)
            {
                if (!label.IsRunning || label.Text == "") continue;
                var area = label.Area.GetRectIn(hud.panel);
                var fits = label.IsWrapped ? label.PreferredHeight <= label.Area.Height : label.PreferredWidth <= label.Area.Width;
                if (!fits || area.Left < hud.panel.LocalRect.Left + MinTextMarginPx || area.Right > hud.panel.LocalRect.Right - MinTextMarginPx)
                    problems.Add($"{mission + 1} {state}: {label.Text} {label.PreferredWidth} × {label.PreferredHeight} in {area}");
            }
        }
    }

    [Fact]
    public void ReadingTheProgressAgainAllocatesNoMemory()
    {
        for (var mission = 0; mission < MissionBalance.Count; mission++)
        {
            MissionTracker.DebugJump(mission);
            _ = MissionTracker.Progress;
            // The mission is compared with itself, so that a failure names it.
            Assert.Equal((mission, 0), (mission, Garbage.MeasureAllocatedBytes(static () => _ = MissionTracker.Progress)));
        }
    }
}
