using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Training;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Camp.Lantern;

// The making of a lantern: what the button says, what it takes, and the feast for it.
public sealed partial class LanternWorkbenchPopup
{
    /// <summary>One of them shows: a lantern can be made, something is missing, or there's nothing to do.</summary>
    public FlatButton makeButton = null!, offButton = null!;
    public FlatButton? plainButton;
    public LanternCraftReveal? reveal;
    public FlatButton confirmButton = null!, equipButton = null!;

    [Pays]
    internal void PressMake()
    {
        var lantern = LanternBalance.All[selected];
        if (LanternBalance.Have(lantern.Id) || !Known(lantern)) return;
        var recipe = LanternRecipes.Lantern(lantern.Id);
        if (recipe == null && lantern.Id != LanternBalance.Basic) return;
        if (Inventory.FreeGearSlots <= 0)
        {
            Toast(Loc.Get("workbench_gear_full"));
            return;
        }
        var cost = LanternRecipes.CostOf(recipe, 1);
        if (!Inventory.CanSpend(cost))
        {
            Toast(Loc.Get("workbench_mats_lack"));
            return;
        }
        UserDataManager.Instance.SaveTogether(() =>
        {
            Inventory.Spend(cost);
            LanternBalance.Give(lantern.Id);
        });
        Refresh();
        if (reveal != null) PlayReveal(reveal, lantern);
        else Toast(Loc.Get("workbench_done", lantern.Name));
    }

    private void ShowButton(LanternBalance.Lantern l, LanternRecipes.Recipe? recipe, bool known)
    {
        var block = l.Id == LanternBalance.WornId ? "common_equipped"
            : LanternBalance.Have(l.Id) ? "workbench_already_have"
            : !known || recipe == null && l.Id != LanternBalance.Basic ? "workbench_unknown"
            : null;
        var why = block == null ? WhyNot(recipe) : null;
        var state = plainButton ?? offButton;
        makeButton.Object.IsActive = block == null && why == null;
        makeButton.SetText(Loc.Get("workbench_make"));
        if (plainButton != null) plainButton.Object.IsActive = block != null;
        offButton.Object.IsActive = why != null || block != null && state == offButton;
        if (block != null) state.SetText(Loc.Get(block));
        else offButton.SetText(Loc.Get("workbench_make"));
        offButton.SetSub(why);
    }

    /// <summary>Why a known lantern can't be made now; null when it can.</summary>
    private static string? WhyNot(LanternRecipes.Recipe? recipe)
    {
        if (LackList(recipe) is not [var first, ..] lack) return Inventory.FreeGearSlots <= 0 ? Loc.Get("workbench_gear_full") : null;
        return lack.Count == 1 ? Loc.Get("workbench_lack", first, TrainBalance.Josa(first, "이", "가"))
            : Loc.Get("workbench_lack_more", first, TrainBalance.Josa(first, "과", "와"), lack.Count - 1);
    }

    private void PlayReveal(LanternCraftReveal feast, LanternBalance.Lantern l)
    {
        feast.Play(Art(l), l.Color, l.Score, l.Name, l.Effect, l.Id == LanternBalance.Basic);
        feast.Offer(confirmButton, equipButton, l.Id == LanternBalance.WornId, feast.Hide, [Pays] () =>
        {
            LanternBalance.Equip(l.Id);
            feast.Hide();
            Refresh();
        });
    }
}
