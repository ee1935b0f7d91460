using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Training;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Camp.Trainer;

/// <summary>Screen of the trainer. The player improves skills here and pays with materials mined from the cave's walls.</summary>
public sealed class TrainerPopup : PixelPopup
{
    private const float HighlightSeconds = 0.6f;

    public NpcBox npc = null!;
    public LinearLayout matStrip = null!, listContent = null!;
    public Func<MatStripCell> matCellTemplate = null!;
    public FlatTab[] tabs = [];
    public ScrollView listScroll = null!;
    public Func<SkillRow> rowTemplate = null!;

    private int selectedTab;
    /// <summary>What the trainer says about the last trained skill.</summary>
    private string? successText;
    /// <summary>Key of the skill that was just trained. Its row is highlighted until the routine ends.</summary>
    private string? highlightedSkill;
    private Routine? highlightRoutine;

    public override void OnOpen()
    {
        (selectedTab, successText, highlightedSkill) = (0, null, null);
        base.OnOpen();
        listScroll.PositionShareFromBottom = 1;
    }

    public override void Refresh()
    {
        npc.Set("trainer", successText ?? Loc.Get("trainer_default"));
        TrainBalance.Skill[] skills = [.. TrainBalance.Skills.Where(s => s.Branch == TrainBalance.Branches[selectedTab])];
        ShowMaterials(skills);
        var names = TrainBalance.BranchNames;
        for (var i = 0; i < tabs.Length; i++)
        {
            tabs[i].SetText(names[i]);
            tabs[i].SetState(i == selectedTab, hasDot: false);
        }
        var rows = PixelUi.EnsureCells(listContent, rowTemplate, skills.Length);
        for (var i = 0; i < rows.Count; i++)
        {
            var skill = skills[i];
            // NeedsTimeToRead ignores clicks on a button that has just appeared under the pointer, until the player can have read its text.
            rows[i].Bind(skill, isHighlighted: highlightedSkill == skill.Key, onTrain: [NeedsTimeToRead] () => Train(skill));
        }
    }

    public void PickTab(int index)
    {
        if (index == selectedTab) return;
        selectedTab = index;
        Refresh();
        listScroll.PositionShareFromBottom = 1;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        for (var i = 0; i < tabs.Length; i++)
        {
            var index = i;
            tabs[i].Set(text: null, () => PickTab(index)); // Refresh sets the text.
        }
    }

    private void ShowMaterials(TrainBalance.Skill[] skills)
    {
        // Highlight the materials that the next level of any of these skills costs.
        var neededMaterials = skills.Where(static s => TrainBalance.Lv(s.Key) < s.Max)
            .SelectMany(static s => TrainBalance.GetCost(s.Key, TrainBalance.Lv(s.Key) + 1)).Select(static c => c.Mat).ToHashSet();
        var cells = PixelUi.EnsureCells(matStrip, matCellTemplate, TrainBalance.MatOrder.Length);
        for (var i = 0; i < cells.Count; i++)
        {
            var key = TrainBalance.MatOrder[i];
            cells[i].Set(PixelUi.MatSprite(key), Inventory.Total(key), neededMaterials.Contains(key));
        }
    }

    private void Train(TrainBalance.Skill skill)
    {
        var oldLevel = TrainBalance.Lv(skill.Key);
        var wasTrained = TrainBalance.Upgrade(skill.Key, out var message);
        if (message != null) Toast(message);
        if (!wasTrained) return;
        GameSfx.Play("killBig", volume: 0.8f);
        // At level 0, the combo consists of one hit. Each level adds one.
        var newLevel = oldLevel + 1;
        var comboHits = newLevel + 1;
        // In Korean, a particle follows the name. Its form depends on the name.
        successText = skill.Key == "combo"
            ? Loc.Get("trainer_combo_up", comboHits)
            : Loc.Get("trainer_up", skill.Name, TrainBalance.Josa(skill.Name, "이", "가"));
        highlightedSkill = skill.Key;
        Refresh();
        highlightRoutine?.Stop();
        highlightRoutine = StartRoutine(EndHighlightAfterDelay());
    }

    private IEnumerator<Wait> EndHighlightAfterDelay()
    {
        yield return Wait.UnscaledSeconds(HighlightSeconds);
        highlightedSkill = null;
        Refresh();
    }
}
