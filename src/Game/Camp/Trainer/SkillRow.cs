using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Training;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Game.Screens.Controls.PixelUi;

namespace Lampwarren.Game.Camp.Trainer;

/// <summary>A skill: what it gives now, what the next level gives, and what that costs.</summary>
public sealed class SkillRow : UiElement
{
    private const string Combo = "combo";

    private static readonly Color Bad = Hex(0xD9483A), PipOn = Hex(0xF08A3C), PipOff = Hex(0xF0E4D8);

    public Image fill = null!, edge = null!, icon = null!, barFill = null!;
    public Label nameText = null!, lvText = null!, effText = null!, note = null!;
    public UiRect bar = null!, doneMark = null!;
    public LinearLayout pips = null!, costRow = null!;
    public Func<CostChip> costTemplate = null!;
    public FlatButton upButton = null!;

    /// <param name="flash">It was just trained.</param>
    public void Bind(TrainBalance.Skill s, bool flash, Action onUp)
    {
        var lv = TrainBalance.Lv(s.Key);
        var need = TrainBalance.GetMissingRequirement(s.Key);
        var (below, combo) = (lv < s.Max, s.Key == Combo);
        fill.Color = flash ? Hex(0xFFF6D8) : below ? Color.White : Hex(0xF3FAEE);
        edge.Color = below ? Hex(0xECDBC9) : Hex(0xCFE5C2);
        icon.Sprite = PixelPopup.Ui(s.Emoji);
        nameText.Text = s.Name;
        lvText.Text = combo ? $"Lv.{lv}" : $"Lv.{lv} / {s.Max}";
        var now = lv == 0 && s.Key is not ("mp" or "regen" or Combo) ? "0" : TrainBalance.EffText(s.Key, lv);
        effText.Text = below
            ? $"{now} <color=#a88d78>→</color> <color=#4e923f>{TrainBalance.EffText(s.Key, lv + 1)}</color>"
            : Loc.Get("skill_maxed", now);
        ShowProgress(lv, s.Max, combo);
        ShowCost(s, lv, need, below);
        upButton.Object.IsActive = below;
        doneMark.Object.IsActive = !below;
        upButton.Set(Loc.Get("ui_skill_row_label"), onUp,
            below && need == null && Inventory.CanSpend(TrainBalance.CostDict(s.Key, lv + 1)));
    }

    private void ShowProgress(int lv, int max, bool combo)
    {
        pips.Object.IsActive = combo;
        for (var i = 0; i < pips.Object.Children.Count; i++)
        {
            var pip = pips.Object.Children[i];
            pip.IsActive = i < max;
            pip.Require<Image>().Color = i < lv ? PipOn : PipOff;
        }
        bar.Object.IsActive = !combo;
        barFill.Area.AnchorMax = new Vector2(Math.Clamp((float)lv / max, 0, 1), 1);
        barFill.Object.IsActive = lv > 0;
    }

    private void ShowCost(TrainBalance.Skill s, int lv, (string Key, int Lv)? need, bool below)
    {
        note.Object.IsActive = below && need != null;
        if (need is { } missing) note.Text = Loc.Get("skill_need", TrainBalance.Get(missing.Key)?.Name ?? "", missing.Lv, TrainBalance.Lv(missing.Key));
        note.Color = Bad;
        costRow.Object.IsActive = below && need == null;
        if (!costRow.Object.IsActive) return;
        var cost = TrainBalance.GetCost(s.Key, lv + 1);
        var chips = Sync(costRow, costTemplate, cost.Count);
        for (var i = 0; i < chips.Count; i++) chips[i].Set(MatSprite(cost[i].Mat), cost[i].Count, Inventory.Total(cost[i].Mat));
    }
}
