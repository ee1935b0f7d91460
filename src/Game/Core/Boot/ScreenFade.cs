using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using static Lampwarren.Engine.Ui.Widgets;

namespace Lampwarren.Game.Core.Boot;

/// <summary>Fades the whole screen to dark, runs an action while the player can't see the field, and fades back.</summary>
public sealed class ScreenFade : Component
{
    public const int SortingOrder = 800;
    private const float FadeSeconds = 0.3f;

    /// <summary>A little longer than the fade, so that the screen is completely dark when the action runs.</summary>
    private const float SecondsUntilDark = 0.32f;

    private static readonly StaticFieldReset ResetBeforeNewGame = new(() =>
    {
        instance = null;
        Busy = false;
    });
    private static readonly Color ShadeColor = Color.FromBytes(20, 14, 18);
    private static ScreenFade? instance;

    private Canvas canvas = null!;
    private Image shadeImage = null!;
    private float opacity, targetOpacity;

    /// <summary>True from the start of a fade until its action has run. The screen then still has to fade back.</summary>
    public static bool Busy { get; private set; }

    /// <summary>True while the player sees little or nothing of the field.</summary>
    public static bool IsDark => StartupScreen.IsOpen || instance is { opacity: > 0.5f };

    /// <summary>Starts a fade. Does nothing while <see cref="Busy"/>; the action is then never run.</summary>
    public static void Run(Action? whileDark)
    {
        if (Busy) return;
        var fade = GetOrCreate();
        fade.StartRoutine(fade.FadeRoutine(whileDark));
    }

    protected override void OnUpdate()
    {
        if (opacity == targetOpacity) return;
        var step = Clock.UnscaledDeltaSeconds / FadeSeconds;
        opacity = opacity < targetOpacity ? MathF.Min(opacity + step, targetOpacity) : MathF.Max(opacity - step, targetOpacity);
        canvas.IsEnabled = opacity > 0;
        shadeImage.Color = ShadeColor with { A = opacity };
    }

    private static ScreenFade GetOrCreate()
    {
        if (instance != null) return instance;
        var created = new ScreenFade();
        created.shadeImage = ColorArea(ShadeColor with { A = 0 }).FillParent().WithName("Shade");
        created.shadeImage.CanCatchTaps = true;
        created.canvas = new Canvas { DrawOrder = SortingOrder, IsEnabled = false };
        Layer("ScreenFade").WithChildren(created.shadeImage).WithComponent(created.canvas).AddComponent(created).Object.SetParent(SceneTree.PersistentRoot);
        instance = created;
        return created;
    }

    private IEnumerator<Wait> FadeRoutine(Action? whileDark)
    {
        Busy = true;
        targetOpacity = 1;
        yield return Wait.UnscaledSeconds(SecondsUntilDark);
        try
        {
            whileDark?.Invoke();
        }
        finally
        {
            // The screen begins to brighten now. The next fade needn't wait until it is bright.
            targetOpacity = 0;
            Busy = false;
        }
    }
}
