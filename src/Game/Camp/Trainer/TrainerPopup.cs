using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Training;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Camp.Trainer;

/// <summary>The trainer's screen: skills grow by what walls are made of.</summary>
public sealed class TrainerPopup : PixelPopup
{
    private const float FlashSec = 0.6f;

    public NpcBox npc = null!;
    public LinearLayout matStrip = null!, listContent = null!;
    public Func<MatStripCell> matCellTemplate = null!;
    public FlatTab[] tabs = [];
    public ScrollView listScroll = null!;
    public Func<SkillRow> rowTemplate = null!;

    private int tab;
    /// <summary>What he says of the last success.</summary>
    private string? say;
    /// <summary>The skill that has just grown, and what ends its light.</summary>
    private string? flash;
    private Routine? calm;

    public override void OnOpen()
    {
        (tab, say, flash) = (0, null, null);
        base.OnOpen();
        listScroll.RelativePosition = 1;
    }

    public override void Refresh()
    {
        npc.Set("trainer", say ?? Loc.Get("trainer_default"));
        TrainBalance.Skill[] skills = [.. TrainBalance.Skills.Where(s => s.Branch == TrainBalance.Branches[tab])];
        ShowMaterials(skills);
        var names = TrainBalance.BranchNames;
        for (var i = 0; i < tabs.Length; i++)
        {
            tabs[i].SetText(names[i]);
            tabs[i].SetState(i == tab, hasDot: false);
        }
        var rows = PixelUi.Sync(listContent, rowTemplate, skills.Length);
        for (var i = 0; i < rows.Count; i++)
        {
            var skill = skills[i];
            rows[i].Bind(skill, flash == skill.Key, [Pays] () => Train(skill));
        }
    }

    public void PickTab(int k)
    {
        if (k == tab) return;
        tab = k;
        Refresh();
        listScroll.RelativePosition = 1;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        for (var i = 0; i < tabs.Length; i++)
        {
            var k = i;
            tabs[i].Set(null, () => PickTab(k));
        }
    }

    private void ShowMaterials(TrainBalance.Skill[] skills)
    {
        var used = skills.Where(static s => TrainBalance.Lv(s.Key) < s.Max)
            .SelectMany(static s => TrainBalance.GetCost(s.Key, TrainBalance.Lv(s.Key) + 1)).Select(static c => c.Mat).ToHashSet();
        var cells = PixelUi.Sync(matStrip, matCellTemplate, TrainBalance.MatOrder.Length);
        for (var i = 0; i < cells.Count; i++)
        {
            var key = TrainBalance.MatOrder[i];
            cells[i].Set(PixelUi.MatSprite(key), Inventory.Total(key), used.Contains(key));
        }
    }

    private void Train(TrainBalance.Skill s)
    {
        var before = TrainBalance.Lv(s.Key);
        var trained = TrainBalance.Upgrade(s.Key, out var told);
        if (told != null) Toast(told);
        if (!trained) return;
        GameSfx.Play("killBig", 0.8f);
        say = s.Key == "combo" ? Loc.Get("trainer_combo_up", before + 2) : Loc.Get("trainer_up", s.Name, TrainBalance.Josa(s.Name, "이", "가"));
        flash = s.Key;
        Refresh();
        calm?.Stop();
        calm = StartRoutine(Calm());
    }

    private IEnumerator<Wait> Calm()
    {
        yield return Wait.UnscaledSeconds(FlashSec);
        flash = null;
        Refresh();
    }
}
