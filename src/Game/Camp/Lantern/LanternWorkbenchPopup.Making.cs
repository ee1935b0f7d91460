using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Training;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Camp.Lantern;

// Making a lantern: the button, the reason why it is disabled, the payment, and the reveal.
public sealed partial class LanternWorkbenchPopup
{
    public FlatButton makeButton = null!, offButton = null!, confirmButton = null!, equipButton = null!;
    public FlatButton? plainButton;
    public LanternCraftReveal? reveal;

    [NeedsTimeToRead]
    internal void PressMake()
    {
        var lantern = LanternBalance.All[selectedLanternIndex];
        if (LanternBalance.Have(lantern.Id) || !IsKnown(lantern)) return;
        // The basic lantern has no recipe, because it is free.
        var recipe = LanternRecipes.Lantern(lantern.Id);
        if (recipe == null && lantern.Id != LanternBalance.Basic) return;
        if (Inventory.GearRoom <= 0)
        {
            Toast(Loc.Get("workbench_gear_full"));
            return;
        }
        var cost = LanternRecipes.CostOf(recipe, quantity: 1);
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

    private void ShowMakeButton(LanternBalance.Lantern lantern, LanternRecipes.Recipe? recipe, bool isKnown)
    {
        // The plainButton can't be clicked. It only shows a state, for example that the player owns the lantern already.
        if (GetStateTextKey(lantern, recipe, isKnown) is { } stateKey) ShowButtonAndHideOthers(plainButton ?? offButton, Loc.Get(stateKey));
        else if (GetCannotMakeReason(recipe) is { } missingText) ShowButtonAndHideOthers(offButton, Loc.Get("workbench_make"), missingText);
        else ShowButtonAndHideOthers(makeButton, Loc.Get("workbench_make"));
    }

    private void ShowButtonAndHideOthers(FlatButton button, string text, string? missingText = null)
    {
        makeButton.Object.IsActive = button == makeButton;
        offButton.Object.IsActive = button == offButton;
        plainButton?.Object.IsActive = button == plainButton;
        button.SetText(text);
        offButton.SetSub(missingText);
    }

    /// <summary>Returns the localisation key of what rules out making the lantern, or null. Missing materials don't rule it out.</summary>
    private static string? GetStateTextKey(LanternBalance.Lantern lantern, LanternRecipes.Recipe? recipe, bool isKnown)
    {
        if (lantern.Id == LanternBalance.WornId) return "common_equipped";
        if (LanternBalance.Have(lantern.Id)) return "workbench_already_have";
        var hasRecipe = recipe != null || lantern.Id == LanternBalance.Basic;
        return isKnown && hasRecipe ? null : "workbench_unknown";
    }

    /// <summary>Returns the text about missing materials or space in the bag, or null when nothing is missing.</summary>
    private static string? GetCannotMakeReason(LanternRecipes.Recipe? recipe)
    {
        var missing = GetMissingMaterials(recipe);
        if (missing.Count == 0) return Inventory.GearRoom <= 0 ? Loc.Get("workbench_gear_full") : null;
        var first = missing[0];
        // In Korean, a particle follows the name. Josa chooses its form.
        return missing.Count == 1
            ? Loc.Get("workbench_lack", first, TrainBalance.Josa(first, "이", "가"))
            : Loc.Get("workbench_lack_more", first, TrainBalance.Josa(first, "과", "와"), missing.Count - 1);
    }

    private void PlayReveal(LanternCraftReveal lanternReveal, LanternBalance.Lantern lantern)
    {
        lanternReveal.Play(GetSprite(lantern), lantern.Color, lantern.Score, lantern.Name, lantern.Effect, noAbility: lantern.Id == LanternBalance.Basic);
        // NeedsTimeToRead ignores clicks on a button that has just appeared under the pointer, until the player can have read its text.
        lanternReveal.SetButtons(confirmButton, equipButton, lantern.Id == LanternBalance.WornId, onClose: lanternReveal.Hide, onEquip: [NeedsTimeToRead] () =>
        {
            LanternBalance.Equip(lantern.Id);
            lanternReveal.Hide();
            Refresh();
        });
    }
}
