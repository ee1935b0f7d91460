using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Camp.Reveal;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Camp.Forge;

/// <summary>A new piece of gear: a dark shape swells and bursts into colour, then its name, worth and options come in.</summary>
public sealed partial class ForgeCraftReveal : CraftReveal
{
    private const float ShineStart = -400;
    /// <summary>The letters of an option, and the round ends of its pill.</summary>
    private const float PillSize = 24, PillEnds = 36;

    private static readonly Color Silhouette = Color.Black.Fade(0.85f);

    public Image halo = null!, raysImage = null!, auraGlow = null!;
    public ForgeWeaponPreviewFx fx = null!;
    public UiRect rays = null!;
    public GridLayout optionGrid = null!;
    public UiRect[] pills = [], pillShines = [];
    public Label[] pillTexts = [];

    private Routine? running;
    private string? aura;
    private Color tier;
    private int stat, up;
    private string statName = "", tierLabel = "";
    private Instant clock;

    /// <param name="sprite">The piece.</param>
    /// <param name="tierColor">Of the light around it.</param>
    /// <param name="g">Its tier.</param>
    /// <param name="auraKind">How it shines, if it does.</param>
    /// <param name="name">As the player reads it.</param>
    /// <param name="statLabel">What it is good for.</param>
    /// <param name="value">And how much.</param>
    /// <param name="gain">More than the piece before.</param>
    /// <param name="opts">Its options.</param>
    public void Play(Sprite? sprite, Color tierColor, int g, string? auraKind, string name, string statLabel, int value, int gain, string[] opts)
    {
        Stop();
        Begin(sprite, name);
        tier = tierColor;
        aura = auraKind;
        fx.SetKind(null);
        tierLabel = Loc.Get("forge_tier", g);
        (statName, stat, up) = (statLabel, value, gain);
        ResetLook(opts);
        running = StartRoutine(Timeline());
    }

    /// <summary>Ends everything, sparks included.</summary>
    public override void Hide()
    {
        Stop();
        base.Hide();
    }

    protected override void OnUpdate()
    {
        clock += Clock.UnscaledDelta;
        if (rays.Object.IsActive) rays.Object.Rotation = -clock.GetWrappedDistance(40, 360);
        if (halo.Color.A > 0.5f) halo.Object.Scale = new Vector2(1 + 0.06f * clock.GetWave(Math.PI));
        FlySparks();
    }

    protected override void ShowEnd()
    {
        StopRoutines();
        flash.Color = flash.Color.WithAlpha(0);
        rays.Object.IsActive = true;
        fx.SetKind(aura);
        halo.Color = tier.Fade(0.75f);
        art.Color = Color.White;
        Pose(1, 0);
        foreach (var group in new[] { doneGroup, nameGroup, statGroup }) Lift(group, 1);
        statText.Text = StatLine(stat);
        foreach (var pill in pills) pill.Object.Scale = Vector2.One;
        foreach (var shine in pillShines) shine.Position = new Vector2(ShineStart, 0);
        actions.Alpha = 1;
        Settle(true);
    }

    private void ResetLook(string[] options)
    {
        halo.Color = tier.Fade(0);
        raysImage.Color = Color.Lerp(tier, Color.White, 0.45f).WithAlpha(0.34f);
        rays.Object.IsActive = false;
        flash.Color = flash.Color.WithAlpha(0);
        art.Color = Silhouette;
        Pose(0.9f, 0);
        doneGroup.Alpha = nameGroup.Alpha = statGroup.Alpha = actions.Alpha = 0;
        statText.Text = StatLine(0);

        var count = Math.Min(options.Length, pills.Length);
        optionGrid.Columns = count < 4 ? 1 : 2;
        optionGrid.CellSize = new Vector2(count < 4 ? 380 : 335, 54);
        for (var i = 0; i < pills.Length; i++)
        {
            pills[i].Object.IsActive = i < count;
            pills[i].Object.Scale = Vector2.Zero;
            if (i < count) PixelUi.FitText(pillTexts[i], options[i], PillSize, optionGrid.CellSize.X - PillEnds);
            pillShines[i].Position = new Vector2(ShineStart, 0);
        }
    }

    private void Stop()
    {
        running?.Stop();
        running = null;
        DropSparks();
    }

    private string StatLine(int value)
    {
        var gain = up > 0 ? $" <size=26><color=#8fe07a>▲{up:N0}</color></size>" : "";
        return $"<size=28><color=#e8d6c8>{tierLabel} · {statName} </color></size>{value:N0}{gain}";
    }
}
