using System.Globalization;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Inputs;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Rules.Training;
using Lampwarren.Game.Screens.Potions;

namespace Lampwarren.Game.Hud;

/// <summary>The two potion buttons, and the remaining time of the potions that still have an effect.</summary>
public sealed class HudPotions : UiElement
{
    /// <summary>The potion buttons appear when the camp has this level.</summary>
    private const int MinCampLevel = 5;

    private const float CooldownSec = 1;

    private static readonly string[] BuffIds = ["heal", "power", "swift", "wind"];
    private static readonly StaticFieldReset ResetBeforeNewGame = new(static () => PickSlot = -1);

    public Button[] slots = [];
    public Image[] bottles = [], cools = [], chipBottles = [];
    public Label[] counts = [], chipTimes = [];
    public SceneObject[] badges = [], plus = [], chips = [];
    public SceneObject root = null!;

    private readonly float[] cooldownSecondsLeft = new float[2];
    private readonly int[] shownPotionCounts = [-1, -1], shownBuffSecondsLeft = [-1, -1, -1, -1];
    private HoldPress[] holdPresses = [];

    /// <summary>Index of the slot for which the player is choosing a potion in the potion bag. −1 for none.</summary>
    public static int PickSlot { get; set; } = -1;

    protected override void OnCreated()
    {
        holdPresses = [.. slots.Select(static slot => slot.Object.Add(new HoldPress()))];
        for (var i = 0; i < slots.Length; i++)
        {
            var slot = i;
            slots[i].Clicked += () => OnSlotTapped(slot);
            holdPresses[i].Held += () => OpenPotionBag(slot);
        }
    }

    protected override void OnUpdate()
    {
        if (!UserDataManager.Instance.IsLoaded) return;
        root.IsActive = UserDataManager.Instance.Data.Camp.Lv >= MinCampLevel;
        if (root.IsActive)
            for (var i = 0; i < slots.Length; i++) ShowSlot(i);
        ShowBuffs();
    }

    private static void OpenPotionBag(int slot)
    {
        PickSlot = slot;
        PopupManager.Instance.OpenPopup<PotionBagPopup>();
    }

    private void ShowSlot(int i)
    {
        // A slot shows its potion and how many of them the hero has, or a plus sign while it is empty. A dark sector shows the cooldown.
        var (bottle, countBadge, plusSign, cooldownSector) = (bottles[i], badges[i], plus[i], cools[i]);
        cooldownSecondsLeft[i] = MathF.Max(cooldownSecondsLeft[i] - Clock.UnscaledDeltaSeconds, 0);
        cooldownSector.FilledShare = cooldownSecondsLeft[i] / CooldownSec;
        var potionId = TrainBalance.Slot(i);
        bottle.IsEnabled = countBadge.IsActive = potionId != null;
        plusSign.IsActive = potionId == null;
        if (potionId == null) return;
        var count = TrainBalance.PotCount(potionId);
        bottle.Sprite = PotionBagPopup.PotIcon(potionId);
        bottle.Color = Color.White.Fade(count > 0 ? 1 : 0.4f);
        if (count == shownPotionCounts[i]) return;
        shownPotionCounts[i] = count;
        counts[i].Text = count.ToString(CultureInfo.InvariantCulture);
    }

    private void ShowBuffs()
    {
        // Each potion with an effect gets a small box, a chip, with its remaining time.
        var chipIndex = 0;
        foreach (var id in BuffIds)
        {
            if (chipIndex == chips.Length) break;
            var left = TrainBalance.BuffLeft(id);
            if (left <= 0) continue;
            var seconds = (int)MathF.Ceiling(left);
            chips[chipIndex].IsActive = true;
            chipBottles[chipIndex].Sprite = PotionBagPopup.PotIcon(id);
            // Setting the text allocates memory, so do it only once a second.
            if (shownBuffSecondsLeft[chipIndex] != seconds) chipTimes[chipIndex].Text = $"{seconds / 60}:{seconds % 60:00}";
            shownBuffSecondsLeft[chipIndex] = seconds;
            chipIndex++;
        }
        for (; chipIndex < chips.Length; chipIndex++) chips[chipIndex].IsActive = false;
    }

    private void OnSlotTapped(int i)
    {
        // Holding the button opens the potion bag. The click at the end of the hold must not drink a potion.
        if (holdPresses[i].Consume()) return;
        if (TrainBalance.Slot(i) is not { } potionId)
        {
            OpenPotionBag(i);
            return;
        }
        if (TrainBalance.PotCount(potionId) < 1)
        {
            FieldHud.Instance?.Toast(Loc.Get("hud_potion_none"));
            return;
        }
        var canDrink = cooldownSecondsLeft[i] <= 0 && GameField.Instance?.HeroHealth is not { IsDown: true };
        if (!canDrink || !TrainBalance.Drink(potionId, out var message)) return;
        cooldownSecondsLeft[i] = CooldownSec;
        if (message != null) FieldHud.Instance?.Toast(message);
    }
}
