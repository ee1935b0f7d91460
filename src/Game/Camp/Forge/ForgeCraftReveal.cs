using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Camp.Reveal;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Camp.Forge;

/// <summary>Presents a new piece of gear: a dark shape swells and bursts into colour, then its name, value and options appear.</summary>
public sealed partial class ForgeCraftReveal : CraftReveal
{
    /// <summary>The shine that crosses an option starts at this position, to the left of the option's pill.</summary>
    private const float ShineStartXPx = -400;
    private const float OptionFontSize = 24;
    private const float OptionPaddingPx = 36;

    private static readonly Color SilhouetteColor = Color.Black.Fade(0.85f);

    public Image halo = null!, raysImage = null!, auraGlow = null!;
    public ForgeWeaponPreviewFx fx = null!;
    public UiRect rays = null!;
    public GridLayout optionGrid = null!;
    public UiRect[] pills = [], pillShines = [];
    public Label[] pillTexts = [];

    private Routine? timeline;
    private string? weaponAuraKind;
    private Color lightColor;
    private int statValue, statGain;
    private string statName = "", tierText = "";
    private Instant elapsedAnimationTime;

    /// <param name="gain">Difference between this value and that of the piece that was worn before.</param>
    public void Play(
        Sprite? sprite, Color tierColor, int tier, string? auraKind, string name, string statLabel, int value, int gain, string[] options)
    {
        StopAnimation();
        ShowItem(sprite, name);
        lightColor = tierColor;
        weaponAuraKind = auraKind;
        fx.SetKind(null);
        tierText = Loc.Get("forge_tier", tier);
        (statName, statValue, statGain) = (statLabel, value, gain);
        PrepareReveal(options);
        timeline = StartRoutine(PlayTimeline());
    }

    public override void Hide()
    {
        StopAnimation();
        base.Hide();
    }

    protected override void OnUpdate()
    {
        elapsedAnimationTime += Clock.UnscaledDeltaSeconds;
        if (rays.Object.IsActive) rays.Object.RotationDegrees = -elapsedAnimationTime.GetWrappedDistance(speed: 40, period: 360);
        if (halo.Color.A > 0.5f) halo.Object.Scale = new Vector2(1 + 0.06f * elapsedAnimationTime.GetWave(Math.PI));
        MoveSparks();
    }

    protected override void JumpToEnd()
    {
        StopRoutines();
        flash.Color = flash.Color.WithAlpha(0);
        rays.Object.IsActive = true;
        fx.SetKind(weaponAuraKind);
        halo.Color = lightColor.Fade(0.75f);
        itemImage.Color = Color.White;
        SetItemPose(scale: 1, degrees: 0);
        foreach (var group in new[] { titleGroup, nameGroup, statGroup }) FadeInAndRise(group, progress: 1);
        statText.Text = GetStatText(statValue);
        // The options of the new piece are written in rounded boxes, the pills. During the animation they grow, and a strip of light crosses each.
        // Show them at full size, and put the strips back to the left of their boxes, where they are invisible.
        foreach (var pill in pills) pill.Object.Scale = Vector2.One;
        foreach (var shine in pillShines) shine.Position = new Vector2(ShineStartXPx, 0);
        actions.Alpha = 1;
        SetDone(true);
    }

    private void PrepareReveal(string[] options)
    {
        halo.Color = lightColor.Fade(0);
        raysImage.Color = Color.Lerp(lightColor, Color.White, 0.45f).WithAlpha(0.34f);
        rays.Object.IsActive = false;
        flash.Color = flash.Color.WithAlpha(0);
        itemImage.Color = SilhouetteColor;
        SetItemPose(scale: 0.9f, degrees: 0);
        titleGroup.Alpha = nameGroup.Alpha = statGroup.Alpha = actions.Alpha = 0;
        statText.Text = GetStatText(0);

        // The pills are the boxes of the options. Up to three are shown below each other, more of them in two columns.
        var count = Math.Min(options.Length, pills.Length);
        optionGrid.ColumnCount = count < 4 ? 1 : 2;
        optionGrid.CellSize = new Vector2(count < 4 ? 380 : 335, 54);
        for (var i = 0; i < pills.Length; i++)
        {
            pills[i].Object.IsActive = i < count;
            pills[i].Object.Scale = Vector2.Zero;
            if (i < count) PixelUi.SetTextAndShrinkToFit(pillTexts[i], options[i], OptionFontSize, optionGrid.CellSize.X - OptionPaddingPx);
            pillShines[i].Position = new Vector2(ShineStartXPx, 0);
        }
    }

    private void StopAnimation()
    {
        timeline?.Stop();
        timeline = null;
        HideSparks();
    }

    private string GetStatText(int value)
    {
        var gain = statGain > 0 ? $" <size=26><color=#8fe07a>▲{statGain:N0}</color></size>" : "";
        return $"<size=28><color=#e8d6c8>{tierText} · {statName} </color></size>{value:N0}{gain}";
    }
}
