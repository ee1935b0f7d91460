using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Training;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Game.Screens.Controls.PixelUi;

namespace Lampwarren.Game.Camp.Trainer;

/// <summary>A skill with its present effect, the effect of its next level, and what that level costs.</summary>
public sealed class SkillRow : UiElement
{
    private const string ComboKey = "combo";

    private static readonly Color MissingColor = Hex(0xD9483A), PipOnColor = Hex(0xF08A3C), PipOffColor = Hex(0xF0E4D8);

    public Image fill = null!, edge = null!, icon = null!, barFill = null!;
    public Label nameText = null!, lvText = null!, effText = null!, note = null!;
    public UiRect bar = null!, doneMark = null!;
    public LinearLayout pips = null!, costRow = null!;
    public Func<CostChip> costTemplate = null!;
    public FlatButton upButton = null!;

    /// <param name="isHighlighted">True for a moment after the skill was trained.</param>
    public void Bind(TrainBalance.Skill skill, bool isHighlighted, Action onTrain)
    {
        var level = TrainBalance.Lv(skill.Key);
        var missingSkill = TrainBalance.GetMissingRequirement(skill.Key);
        var (canGrow, isCombo) = (level < skill.Max, skill.Key == ComboKey);
        var normalFill = canGrow ? Color.White : Hex(0xF3FAEE);
        fill.Color = isHighlighted ? Hex(0xFFF6D8) : normalFill;
        edge.Color = canGrow ? Hex(0xECDBC9) : Hex(0xCFE5C2);
        icon.Sprite = PixelPopup.Ui(skill.Emoji);
        nameText.Text = skill.Name;
        // The levels of the combo are shown as dots, so its text needs no maximum.
        lvText.Text = isCombo ? $"Lv.{level}" : $"Lv.{level} / {skill.Max}";
        // Only these three skills have an effect at level 0.
        var hasNoEffect = level == 0 && skill.Key is not ("mp" or "regen" or ComboKey);
        var effect = hasNoEffect ? "0" : TrainBalance.EffText(skill.Key, level);
        effText.Text = canGrow
            ? $"{effect} <color=#a88d78>→</color> <color=#4e923f>{TrainBalance.EffText(skill.Key, level + 1)}</color>"
            : Loc.Get("skill_maxed", effect);
        ShowProgress(level, skill.Max, isCombo);
        ShowCost(skill, level, missingSkill, canGrow);
        upButton.Object.IsActive = canGrow;
        doneMark.Object.IsActive = !canGrow;
        var canTrain = canGrow && missingSkill == null && Inventory.CanSpend(TrainBalance.CostDict(skill.Key, level + 1));
        upButton.Set(Loc.Get("ui_skill_row_label"), onTrain, canTrain);
    }

    /// <summary>Shows the level: as one dot for each level of the combo, as a bar for all other skills.</summary>
    private void ShowProgress(int level, int max, bool isCombo)
    {
        pips.Object.IsActive = isCombo;
        for (var i = 0; i < pips.Object.Children.Count; i++)
        {
            var pip = pips.Object.Children[i];
            pip.IsActive = i < max;
            pip.Require<Image>().Color = i < level ? PipOnColor : PipOffColor;
        }
        bar.Object.IsActive = !isCombo;
        barFill.Area.AnchorMax = new Vector2(Math.Clamp((float)level / max, 0, 1), 1);
        barFill.Object.IsActive = level > 0;
    }

    private void ShowCost(TrainBalance.Skill skill, int level, (string Key, int Lv)? missingSkill, bool canGrow)
    {
        note.Object.IsActive = canGrow && missingSkill != null;
        // The note says which skill has to be trained first, up to which level, and which level it has now.
        if (missingSkill is { } missing)
            note.Text = Loc.Get("skill_need", TrainBalance.Get(missing.Key)?.Name ?? "", missing.Lv, TrainBalance.Lv(missing.Key));
        note.Color = MissingColor;
        costRow.Object.IsActive = canGrow && missingSkill == null;
        if (!costRow.Object.IsActive) return;
        var cost = TrainBalance.GetCost(skill.Key, level + 1);
        var chips = EnsureCells(costRow, costTemplate, cost.Count);
        for (var i = 0; i < chips.Count; i++) chips[i].Set(MatSprite(cost[i].Mat), cost[i].Count, Inventory.Total(cost[i].Mat));
    }
}
