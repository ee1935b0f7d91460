using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using static Lampwarren.Engine.Ui.Widgets;

namespace Lampwarren.Game.Core.Boot;

/// <summary>Fades the whole screen to dark, lets something happen under cover, and fades back.</summary>
public sealed class ScreenFade : Component
{
    public const int SortingOrder = 800;
    private const float FadeSeconds = 0.3f;
    private const float CoverSeconds = 0.32f;

    private static readonly StaticReset Resets = new(() =>
    {
        inst = null;
        Busy = false;
    });
    private static readonly Color Shade = Color.FromBytes(20, 14, 18);
    private static ScreenFade? inst;

    private Canvas canvas = null!;
    private Image img = null!;
    private float fade, fadeTo;

    public static bool Busy { get; private set; }

    /// <summary>The player sees little or nothing of the field.</summary>
    public static bool IsDark => StartupScreen.IsOpen || inst is { fade: > 0.5f };

    /// <summary>Ignored, without running anything, while a fade is under way.</summary>
    public static void Run(Action? mid)
    {
        if (Busy) return;
        var fader = Ensure();
        fader.StartRoutine(fader.Go(mid));
    }

    protected override void OnUpdate()
    {
        if (fade == fadeTo) return;
        var step = Clock.UnscaledDelta / FadeSeconds;
        fade = fade < fadeTo ? MathF.Min(fade + step, fadeTo) : MathF.Max(fade - step, fadeTo);
        canvas.IsEnabled = fade > 0;
        img.Color = Shade with { A = fade };
    }

    private static ScreenFade Ensure()
    {
        if (inst != null) return inst;
        var made = new ScreenFade();
        made.img = ColorArea(Shade with { A = 0 }).FillParent().WithName("Shade");
        made.img.CanCatchTaps = true;
        made.canvas = new Canvas { Order = SortingOrder, IsEnabled = false };
        Layer("ScreenFade").WithChildren(made.img).WithComponent(made.canvas).AddComponent(made).Object.SetParent(SceneTree.Persistent);
        return inst = made;
    }

    private IEnumerator<Wait> Go(Action? mid)
    {
        Busy = true;
        fadeTo = 1;
        yield return Wait.UnscaledSeconds(CoverSeconds);
        try
        {
            mid?.Invoke();
        }
        finally
        {
            fadeTo = 0;
            Busy = false;
        }
    }
}
