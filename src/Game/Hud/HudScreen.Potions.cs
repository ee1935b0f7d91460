using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Controls.Kit;

namespace Lampwarren.Game.Hud;

// Two buttons above the dash button that drink a potion (slots), and the remaining times of potions beside them (timers).
internal static partial class HudScreen
{
    private const int PotionSlotCount = 2, PotionTimerCount = 4;

    private static UiRect BuildPotions(out HudPotions potions)
    {
        // HudPotions has an array for each kind of part. "cools" are the dark sectors that show the cooldown, "plus" the signs of empty slots, and
        // "chips" the timers.
        potions = new HudPotions
        {
            slots = new Button[PotionSlotCount],
            bottles = new Image[PotionSlotCount],
            cools = new Image[PotionSlotCount],
            plus = new SceneObject[PotionSlotCount],
            badges = new SceneObject[PotionSlotCount],
            counts = new Label[PotionSlotCount],
            chips = new SceneObject[PotionTimerCount],
            chipBottles = new Image[PotionTimerCount],
            chipTimes = new Label[PotionTimerCount],
        };
        var slots = Layer("Slots").FillParent();
        potions.root = slots.Object;
        for (var i = 0; i < PotionSlotCount; i++) slots.WithChildren(BuildPotionSlot(potions, i));
        var all = Layer("Potions").FillParent().WithChildren(slots);
        for (var i = 0; i < PotionTimerCount; i++) all.WithChildren(BuildPotionTimer(potions, i));
        return all.WithComponent(potions);
    }

    private static Button BuildPotionSlot(HudPotions potions, int i)
    {
        var bottle = Icon(null, 64).Pin(Align.MiddleCentre);
        var cooldown = BuildDisc(72, Color.Black.Fade(0.45f)).Configure(static c => c.Mode = ImageMode.FilledClockwise).Pin(Align.MiddleCentre);
        var slot = MakePressable(Layer("Potion").Pin(Align.LowerRight, 16, 382 - 92 * i, 80, 80), pressedScale: 0.92f,
            BuildDisc(80, TextRimColor).Pin(Align.MiddleCentre), BuildDisc(72, PixelUi.Hex(0xFFF3DC)).Pin(Align.MiddleCentre), bottle, cooldown);

        var plus = AtlasIcon("btn-plus", 32).Pin(Align.MiddleCentre).Object;
        plus.SetParent(slot.Object);
        var count = Text(18, Cream, align: Align.MiddleCentre).FillParent();
        var badge = RoundedArea(TextRimColor, 12).Pin(Align.LowerRight, -2, -2, 34, 26).WithChildren(count).Object;
        badge.SetParent(slot.Object);

        (potions.slots[i], potions.bottles[i], potions.cools[i]) = (slot, bottle, cooldown);
        (potions.plus[i], potions.badges[i], potions.counts[i]) = (plus, badge, count);
        return slot;
    }

    private static UiRect BuildPotionTimer(HudPotions potions, int i)
    {
        var (bottle, time) = (Icon(null, 24), Text(17, Cream, align: Align.MiddleCentre));
        UiRect timer = Row(gap: 4, pad: (4, 0, 8, 0)).Pin(Align.LowerRight, 106, 292 + 32 * i, 80, 28).WithBackground(Dusk, Brown)
            .WithChildren(bottle, time.Grow());
        (potions.chips[i], potions.chipBottles[i], potions.chipTimes[i]) = (timer.Object, bottle, time);
        return timer;
    }
}
