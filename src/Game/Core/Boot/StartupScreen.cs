using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Core.Boot;

// The screen goes through these steps:
// 1. From its creation it shows the title picture. The progress bar is invisible.
// 2. BeginLoading is called when the field begins to load. The bar appears and slowly approaches 90 %.
// 3. FieldReady is called when the field can be played. The bar fills up.
// 4. The screen fades to dark and is destroyed. Then the actions of AfterClose run.

/// <summary>Covers the screen while the game starts and the field loads.</summary>
public sealed class StartupScreen : UiElement
{
    private static readonly StaticFieldReset ResetBeforeNewGame = new(() => instance = null);
    private static StartupScreen? instance;

    /// <summary>Contains the progress bar and its label.</summary>
    public FadeGroup? gauge;
    public UiRect? barFill;
    public Label? label;
    public float gaugeFadeSec = 0.25f;

    /// <summary>The progress bar is shown for at least this many seconds.</summary>
    public float minShow = 1;

    private bool isLoading, isClosing, isFieldPlayable;
    private float shownProgress;
    /// <summary>Seconds for which the progress bar has been moving. A slow frame counts as only 0.05 seconds.</summary>
    private float barMovingSeconds;
    private Instant loadingStart;
    private Action? afterClose;

    public static bool IsOpen => instance != null;

    public static void BeginLoading()
    {
        if (instance is not { isLoading: false } screen) return;
        screen.isLoading = true;
        screen.loadingStart = Clock.UnscaledTime;
        screen.barMovingSeconds = 0;
        if (screen.label != null) screen.label.Text = Loc.Get("loading");
    }

    public static void FieldReady()
    {
        if (instance != null) instance.isFieldPlayable = true;
    }

    /// <summary>Runs the action when the screen has closed, or at once if it isn't open.</summary>
    public static void AfterClose(Action? action)
    {
        if (instance != null) instance.afterClose += action;
        else action?.Invoke();
    }

    /// <param name="progress">0 for an empty bar, 1 for a full one.</param>
    public void SetBar(float progress)
    {
        if (barFill != null) barFill.AnchorMax = barFill.AnchorMax with { X = progress };
    }

    public void Close()
    {
        if (isClosing) return;
        isClosing = true;
        StartRoutine(CloseRoutine());
    }

    protected override void OnCreated()
    {
        if (instance != null)
        {
            Object.Destroy();
            return;
        }
        instance = this;
        Object.SetParent(SceneTree.PersistentRoot);
        // The gauge contains the progress bar. It stays invisible until the field begins to load.
        if (gauge != null) gauge.Alpha = 0;
        if (label != null) label.Text = "";
        SetBar(0);
    }

    protected override void OnUpdate()
    {
        if (!isLoading) return;
        if (isFieldPlayable && !isClosing && Clock.UnscaledTime - loadingStart >= minShow) Close();
        // A frame may take long while the field loads. The bar must not jump because of it.
        var dt = MathF.Min(Clock.UnscaledDeltaSeconds, 0.05f);
        if (gauge is { Alpha: < 1 }) gauge.Alpha = MathF.Min(gauge.Alpha + dt / MathF.Max(gaugeFadeSec, 0.01f), 1);
        barMovingSeconds += dt;
        // While the field loads, the bar approaches 90 %, slower and slower. It only becomes full when the screen closes.
        var progress = isClosing ? 1 : 0.9f * Math.Clamp(1 - MathF.Exp(-barMovingSeconds / 1.6f), 0, 1);
        // The bar moves towards this progress with a limited speed.
        var step = dt * (isClosing ? 2.5f : 1.2f);
        shownProgress = MathF.Abs(progress - shownProgress) <= step ? progress : shownProgress + MathF.Sign(progress - shownProgress) * step;
        SetBar(shownProgress);
    }

    protected override void OnDestroyed()
    {
        if (instance != this) return;
        instance = null;
        var actions = afterClose;
        afterClose = null;
        actions?.Invoke();
    }

    private IEnumerator<Wait> CloseRoutine()
    {
        var closingStart = Clock.UnscaledTime;
        // Let the progress bar fill up, but for at most 0.4 seconds.
        while (shownProgress < 0.999f && Clock.UnscaledTime - closingStart < 0.4f) yield return Wait.NextFrame;
        while (ScreenFade.Busy) yield return Wait.NextFrame;
        // Free the memory that loading needed. This takes some milliseconds, which nobody notices while nothing moves.
        SpareMemory.ReturnToSystem();
        ScreenFade.Run(Object.Destroy);
    }
}
