using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Sprites;
using Lampwarren.Game.Art.Ui;
using Lampwarren.Game.Core.Inputs;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Controls.Kit;

namespace Lampwarren.Game.Hud;

/// <summary>Builds the heads-up display. Each part is anchored to its corner of the screen.</summary>
internal static partial class HudScreen
{
    private static readonly Color Wood = PixelUi.Hex(0xDE9C50);
    private static readonly Color Brown = PixelUi.Hex(0x8A5C40);
    private static readonly Color DarkBrown = PixelUi.Hex(0x4A2E22);
    private static readonly Color Cream = PixelUi.Hex(0xFFF4E0);
    private static readonly Color Wheat = PixelUi.Hex(0xFFE9B8);

    public static UiRect Build()
    {
        var hud = new FieldHud();
        var root = Layer("Hud").FillParent().WithChildren(
            BuildActionBubbles(),
            BuildPortrait(hud),
            hud.optionButton = IconButton("hud", "btn-options", iconSize: 48).Pin(Align.UpperLeft, 316, 16, 72, 72).Button,
            hud.shopButton = IconButton("hud", "btn-shop", iconSize: 64).Pin(Align.UpperLeft, 16, 305, 84, 84)
                .WithChildren(hud.shopDot = NewsDot().Pin(Align.UpperRight, -2, -2).StartHidden().Object).Button,
            // HudMission keeps the shop button below its panel.
            BuildMission(hud.shopButton, out var mission),
            BuildMinimap(hud),
            hud.gearButton = BuildLabelledButton("btn-gear", "ui_hud_gear").Pin(Align.LowerLeft, 16, 242, 92, 92).Button,
            hud.bagButton = BuildLabelledButton("btn-bag", "ui_hud_bag").Pin(Align.LowerLeft, 16, 138, 92, 92).Button,
            BuildPotions(out var potions),
            BuildDash(out var dash),
            BuildWallNameStrip(hud),
            BuildBossHud(),
            // Icons of materials fly through this layer to the bag button.
            Layer("MatFly").FillParent().AddComponent(new HudMatFly()),
            BuildBanner(hud),
            BuildLevelTitle(hud),
            BuildToast(hud)).WithComponent(hud);
        hud.mission = mission.panel;
        root.WithComponent(new HudFader { buttons = [hud.shopButton.Area, hud.gearButton.Area, hud.bagButton.Area], mission = hud.mission });
        hud.bottomButtons = [hud.gearButton.Area, hud.bagButton.Area, potions.slots[0].Area, potions.slots[1].Area, dash.root!];
        return root;
    }

    /// <summary>Builds the joystick. It is behind the HUD: a touch on a button presses the button, and any other touch steers the hero.</summary>
    public static UiRect BuildJoystick()
    {
        var joystick = new FieldJoystick();
        // Only touches in the lower 700 design pixels of the screen steer the hero.
        var lowerPart = Layer("Joystick").MakeTappable().Configure(static a =>
            (a.AnchorMin, a.AnchorMax, a.LowerLeftFromAnchor, a.UpperRightFromAnchor) = (Vector2.Zero, Vector2.UnitX, Vector2.Zero, new(0, 700)));
        return lowerPart.WithChildren(
            // "Stick" fades in while the player touches it. "Veil" fades out while the joystick covers the hero. They are two layers, so that both can
            // happen at once.
            Layer("Veil").FillParent().WithComponent(new JoystickFader { stick = joystick }).WithChildren(
                Layer("Stick").FillParent().WithComponent(joystick.visualGroup = new FadeGroup()).WithChildren(
                    joystick.stickBase = AtlasIcon("ui-stick-base", 190).Pin(Align.MiddleCentre).WithChildren(
                        joystick.knob = AtlasIcon("ui-stick-knob", 88).Pin(Align.MiddleCentre))))).WithComponent(joystick);
    }

    private static UiRect BuildPortrait(FieldHud hud) => Layer("Hero").Pin(Align.UpperLeft, 16, 16, 292, 120).WithChildren(
        hud.avatarButton = MakePressable(Layer("Avatar").Pin(Align.UpperLeft, 0, 0, 96, 96), pressedScale: 0.92f,
            // A dark rim around the portrait's frame. Without it, frames of one colour are hard to see on ground of a similar colour.
            BuildDisc(100, TextRimColor).Pin(Align.MiddleCentre),
            BuildDisc(88, PixelUi.Hex(0x76606C)).Pin(Align.MiddleCentre).WithComponent(new Mask()).WithChildren(
                hud.avatarPortrait = TextureArea().Pin(Align.MiddleCentre, 0, 0, 84, 84).WithComponent(new HeroPortrait()),
                hud.avatarIcon = Icon(null, 84).Pin(Align.MiddleCentre)),
            Layer("Frame").FillParent().WithComponent(hud.avatarPaint = new UiPaint())),
        hud.nameText = OutlinedText(21, Cream, TextRimColor, align: Align.MiddleLeft).Configure(static t => t.Rich = false)
            .Pin(Align.UpperLeft, 104, 0, 184, 24),
        BuildBar(24, out hud.hpLag, out hud.hpFill, out hud.hpText, back: null)
            .Configure(_ => hud.hpFillImage = hud.hpFill!.Object.Get<Image>()).Pin(Align.UpperLeft, 100, 28),
        BuildBar(20, out _, out hud.mpFill, out hud.mpText, hud.mpBack = SlicedImage(FindSprite("ui-bar-fill"))).Pin(Align.UpperLeft, 100, 56),
        Row(gap: 4).Pin(Align.UpperLeft, 104, 84).Height(36).FitContent(height: false).WithChildren(
            BuildCurrencyBox("HUD_Icon_Goods_Gem", hud.gemText = Text(19, PixelUi.Ink), 108),
            BuildCurrencyBox("wing-feather", hud.featherText = Text(19, PixelUi.Ink), 76)));

    private static UiRect BuildBar(float height, out UiRect delayedFill, out UiRect fill, out Label text, Image? back)
    {
        // "back" is a background that blinks, or null.
        // "fill" is the coloured part. "delayedFill" is a paler one behind it that shrinks later, so that the player sees how much was lost. The
        // bars of health and mana are both built with a blue fill. The health bar gets its own colour in each frame.
        var bar = Layer("Bar").Size(FieldHud.BarW + 8, height).WithBackground("ui-bar");
        if (back != null) bar.WithChildren(back.FillParent(4));
        return bar.WithChildren(
            delayedFill = BuildBarFill(height, Cream),
            fill = BuildBarFill(height, FieldHud.MpFill).WithChildren(ColorArea(Color.White.Fade(0.45f)).FillParent((4, 2, 4, height - 12))),
            text = OutlinedText(height * 0.72f, Color.White, TextRimColor, width: 2).FillParent());
    }

    private static Image BuildBarFill(float height, Color color) =>
        SlicedImage(FindSprite("ui-bar-fill"), color).Pin(Align.MiddleLeft, 4, 0, FieldHud.BarW, height - 8).StartHidden();

    /// <summary>Builds a box that shows an amount of gems or feathers. The box becomes wider for large numbers.</summary>
    private static LinearLayout BuildCurrencyBox(string icon, Label text, float width) =>
        Row(pad: (2, 0, 10, 0)).Configure(p => p.Area.MinWidth = width).WithBackground(PixelUi.BoxLight, TextRimColor)
            .WithChildren(AtlasIcon(icon, 32), FlexibleSpace(), text);

    /// <summary>Builds a button with a word below its icon. The word is a child of the icon, so that both are animated together.</summary>
    private static FlatButton BuildLabelledButton(string icon, string key)
    {
        var button = IconButton("hud", icon, iconSize: 64);
        button.Object.Find("Icon")!.Get<Image>()!.WithChildren(OutlinedText(19, Color.White, TextRimColor).WithKey(key).Pin(Align.LowerCentre, 0, -10, 92, 24));
        return button;
    }

    private static UiRect BuildDash(out HudDash dash)
    {
        // A soft glow behind the button shows that the dash is ready. "fill" shows how far it is charged. "press" shrinks for a moment after a touch.
        dash = new HudDash();
        dash.glow = Icon(FxSprites.SoftGlow, 250).Configure(static g => g.Color = PixelUi.Hex(0xFFCF5A)).Pin(Align.MiddleCentre);
        dash.border = BuildDisc(132, Color.White).Pin(Align.MiddleCentre);

        const float InnerDiameter = HudDash.Inner;
        // The charge rises from the bottom, with a bright line on top. The mask cuts it to the shape of the disc.
        var chargeTop = ColorArea(PixelUi.Hex(0xFFF0C8)).Pin(Align.UpperCentre, 0, 0, InnerDiameter, 2);
        dash.fill = ColorArea(PixelUi.Hex(0xFFB85A)).Pin(Align.LowerCentre, 0, 0, InnerDiameter, 0).WithChildren(chargeTop);
        var charge = BuildDisc(InnerDiameter, Brown).Pin(Align.MiddleCentre).WithComponent(new Mask()).WithChildren(dash.fill);

        dash.press = BuildDisc(134, TextRimColor).Pin(Align.MiddleCentre).WithChildren(
            dash.border,
            charge,
            AtlasIcon("btn-dash").Pin(Align.MiddleCentre, 0, 6),
            OutlinedText(20, Color.White, TextRimColor).WithKey("ui_hud_dash").Pin(Align.LowerCentre, 0, 14, 134, 28));
        dash.root = Layer("Ready").FillParent().MakeTappable().WithChildren(dash.glow, dash.press);
        return Layer("Dash").Pin(Align.LowerRight, 16, 132, 134, 134).WithComponent(dash).WithChildren(dash.root);
    }

    /// <summary>Builds a button that shrinks a little towards its centre while it is pressed.</summary>
    private static Button MakePressable(UiRect button, float pressedScale, params ReadOnlySpan<UiNode> content)
    {
        var body = Layer("Body").FillParent().WithChildren(content);
        return button.WithChildren(body).WithComponent(new PressScale { pressed = pressedScale, target = body }).MakeButton();
    }

    private static Image BuildDisc(float size, Color color) => Icon(FindSprite("circle"), size).Configure(d => d.Color = color);
}
