/*
 * Builds the potion part of the HUD and collects its changeable pieces in one HudPotions
 * component. BuildPotions creates the arrays first, because the two builders below it store each
 * piece at index i as they create it. Build then takes both slot buttons from the result for
 * FieldHud.bottomButtons, whose areas OverlayLayout keeps new texts away from.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Controls.Kit;

namespace Lampwarren.Game.Hud;

// Above the dash button: two buttons with which the hero drinks a potion (slots), and beside them the remaining times of potions (timers).
internal static partial class HudScreen
{
    /// <summary>
    /// Build reads slots[0] and slots[1], so fewer than two slots would throw there.
    /// </summary>
    private const int PotionSlotCount = 2, PotionTimerCount = 4;

    private static UiRect BuildPotions(out HudPotions potions)
    {
        // An array for each kind of part. "cools" are the dark sectors that show the cooldown, "plus" the signs of empty slots, and "chips" the timers.
        potions = new HudPotions
        {
            slots = new Button[PotionSlotCount], bottles = new Image[PotionSlotCount], cools = new Image[PotionSlotCount],
            plus = new SceneObject[PotionSlotCount], badges = new SceneObject[PotionSlotCount], counts = new Label[PotionSlotCount],
            chips = new SceneObject[PotionTimerCount], chipBottles = new Image[PotionTimerCount], chipTimes = new Label[PotionTimerCount],
        };
        var slots = Layer("Slots").FillParent();
        potions.root = slots.Object;
        for (var i = 0; i < PotionSlotCount; i++) slots.WithChildren(BuildPotionSlot(potions, i));
        // The timers become siblings of the slots, so a change to potions.root doesn't reach them.
        var all = Layer("Potions").FillParent().WithChildren(slots);
        for (var i = 0; i < PotionTimerCount; i++) all.WithChildren(BuildPotionTimer(potions, i));
        return all.WithComponent(potions);
    }

    private static Button BuildPotionSlot(HudPotions potions, int i)
    {
        // Slot 0 is the upper one: its lower edge is at 382 and that of slot 1 at 290, which
        // leaves 12 between them.
        potions.slots[i] = MakePressable(Layer("Potion").Pin(Align.LowerRight, 16, 382 - 92 * i, 80, 80), pressedScale: 0.92f,
            BuildDisc(80, TextRimColor).Pin(Align.MiddleCentre), BuildDisc(72, PixelUi.Hex(0xFFF3DC)).Pin(Align.MiddleCentre),
            potions.bottles[i] = Icon(null, 64).Pin(Align.MiddleCentre),
            potions.cools[i] = BuildDisc(72, Color.Black.Fade(0.45f)).Configure(static c => c.Mode = ImageMode.FilledClockwise).Pin(Align.MiddleCentre));
        potions.plus[i] = AtlasIcon("btn-plus", 32).Pin(Align.MiddleCentre).Object;
        potions.counts[i] = Text(18, Cream, align: Align.MiddleCentre).FillParent();
        potions.badges[i] = RoundedArea(TextRimColor, 12).Pin(Align.LowerRight, -2, -2, 34, 26).WithChildren(potions.counts[i]).Object;
        // These are children of the button and not of its "Body", so they keep their size while a
        // press shrinks the rest.
        return potions.slots[i].WithChildren(potions.plus[i], potions.badges[i]);
    }

    /// <summary>
    /// Timers stack upwards from 292 in steps of 32, so the last begins at 388.
    /// </summary>
    private static SceneObject BuildPotionTimer(HudPotions potions, int i) => potions.chips[i] =
        Row(gap: 4, pad: (4, 0, 8, 0)).Pin(Align.LowerRight, 106, 292 + 32 * i, 80, 28).WithBackground(DarkBrown, Brown).WithChildren(
            potions.chipBottles[i] = Icon(null, 24), (potions.chipTimes[i] = Text(17, Cream, align: Align.MiddleCentre)).Grow()).Object;
}
