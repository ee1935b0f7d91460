/*
 * Sets out the game's buttons, tabs, toggles, gauges, slots, chips and bubbles on one page, each
 * group below a note that names its states. Build creates the controls and puts them into their
 * state at once through Configure, with fixed values and without tap actions. Helpers make the
 * groups that repeat: button rows, tabs, slots and bubbles.
 */
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Controls.Kit;

namespace Lampwarren.Game.DevTools.Gallery;

/// <summary>Shows the game's own controls in every state.</summary>
[Template("Gallery/Kit")]
internal sealed class KitScreen : ITemplate
{
    /// <summary>
    /// Each button row makes one button per skin, so a name added here widens all three rows and
    /// narrows their buttons.
    /// </summary>
    private static readonly string[] Skins = ["green", "tan", "red", "gold", "hud"];

    public static SceneObject Build() => Layer("Kit").FillParent().WithChildren(
        ColorArea(PixelUi.Hex(0xE9D6C2)).FillParent(),
        Column(gap: 12, pad: 20).FillParent().WithChildren(
            BuildNote("buttons, pressed, disabled"),
            BuildButtonRow(b => b.Set("Craft", tap: null)),
            BuildButtonRow(b => { b.Set("Pressed", tap: null); Press(b); }),
            BuildButtonRow(b => b.Set("Off", tap: null, isEnabled: false)),
            Row(gap: 10).Height(84).WithChildren(
                CloseButton().Size(72, 72),
                IconButton("green", "btn-plus").Size(72, 72),
                TextButton("green", "btn-ad").Size(210, 84).Configure(b => b.Set("Double", tap: null)),
                TextButton("gold").Size(190, 84).Configure(b => { b.Set("Buy", tap: null); b.SetSub("a smaller line"); })),
            BuildNote("tabs, toggles, gauges"),
            Row(gap: 16).WithChildren(
                Tabs(BuildTab("Pick"), BuildTab("Weapon", isChosen: true), BuildTab("Cape", hasAlertDot: true)).Width(380),
                ToggleSwitch().Configure(t => t.Set(isOn: true, tap: null)), ToggleSwitch().Configure(t => t.Set(isOn: false, tap: null)),
                Column(gap: 6).WithChildren(ProgressBar(140, 24, PixelUi.Hex(0x6CC24A)).Configure(b => b.Set(0.7f, "328 / 400")),
                    ProgressBar(140, 20, PixelUi.Hex(0x4F9DFF)).Configure(b => b.Set(0.5f)))),
            BuildNote("slots: rank 0 to 10, chosen, empty, locked"),
            Grid(columns: 7, cell: new(90, 90), gap: new(10)).WithChildren(BuildSlotSamples()),
            BuildNote("chips: plain, doubled, gear, words"),
            Row(gap: 12).WithChildren(
                Chip().Configure(c => c.Set(FindSprite("HUD_Icon_Goods_Gem"), "30", isGear: false)),
                Chip().Configure(c => c.Set(FindSprite("wing-feather"), "x2  10", isGear: false, isDoubled: true)),
                Chip().Configure(c => c.Set(FindSprite("btn-cape"), countText: null, isGear: true)),
                Chip().Configure(c => c.SetText("No more ads"))),
            BuildNote("bubbles"),
            Layer("Bubbles").Height(170).WithChildren(BuildSpeechBubble(0, isTailBelow: true), BuildSpeechBubble(360, isTailBelow: false))));

    private static Label BuildNote(string text) => Text(16, FlatPopupStyle.Muted, text);

    /// <summary>
    /// The action runs once for every skin's button, so it must not rely on state kept between
    /// calls.
    /// </summary>
    private static LinearLayout BuildButtonRow(Action<FlatButton> configure) =>
        Row(gap: 10, stretch: true).Height(76).WithChildren(Skins.Select(skin => TextButton(skin, size: 24).ShareWidthEvenly().Configure(configure)));

    /// <summary>
    /// Sends a pointer press without a release, which leaves the button in its pressed look. There
    /// is no real event to pass, so the handler has to manage without one, and the button's face
    /// must already be set.
    /// </summary>
    private static void Press(FlatButton button) => ((IPressTarget)button.face!).OnPointerDown(null!);

    private static FlatTab BuildTab(string text, bool isChosen = false, bool hasAlertDot = false) => Tab().Configure(t =>
    {
        t.Set(text, tap: null);
        t.SetState(isChosen, hasAlertDot);
    });

    /// <summary>
    /// Gives eleven ranks, then a chosen, an empty and a locked slot: 14 in all, which fills two
    /// rows of the 7 columns in Build.
    /// </summary>
    private static IEnumerable<Component> BuildSlotSamples()
    {
        string[] icons = ["mob-jelly", "wall-ore-tier-2-copper-64", "ingot-2-copper-64", "ingot-3-iron-64", "ingot-4-jade-64", "ingot-5-ruby-64",
            "ingot-6-frost-64"];
        // Both ends count, 0 and 10. The seven icons start over at tier 7, and the counts run from
        // 3 to 73, so numbers of one and two digits are both seen.
        for (var tier = 0; tier <= 10; tier++)
            yield return Slot().Configure(s => s.Set(FindSprite(icons[tier % icons.Length]), count: 3 + 7 * tier, tier, tap: null));
        yield return Slot().Configure(s => s.Set(FindSprite("rare-shell"), count: 2, tier: 7, tap: null)).WithChildren(SelectionFrame());
        yield return EmptySlot();
        yield return LockedSlot();
    }

    /// <summary>
    /// The bubble is 330 wide, so the positions 0 and 360 that Build passes leave 30 between the
    /// two.
    /// </summary>
    private static UiRect BuildSpeechBubble(float x, bool isTailBelow)
    {
        // The bubble takes both tails, and only the one on the wanted side is active.
        UiRect down = BubbleTail(), up = BubbleTail(up: true);
        (down.Object.IsActive, up.Object.IsActive) = (isTailBelow, !isTailBelow);
        (down.Position, up.Position) = (down.Position with { X = 60 }, up.Position with { X = 60 });
        return Bubble(down, up, 330).Pin(Align.UpperLeft, x,
            10).WithChildren(Text(22, PixelUi.Ink, isTailBelow ? "Tap the anvil to forge." : "Found in the moss forest", wrap: true)).Area;
    }
}
