using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Core.Texts;

namespace Lampwarren.Game.Core.Boot;

/// <summary>Covers the start and the change to the field; its bar creeps while it waits and fills when the field is ready.</summary>
public sealed class StartupScreen : UiElement
{
    private static readonly StaticReset Resets = new(() => inst = null);
    private static StartupScreen? inst;

    public FadeGroup? gauge;
    public UiRect? barFill;
    public Label? label;
    public float gaugeFadeSec = 0.25f;

    /// <summary>The least time the bar is shown.</summary>
    public float minShow = 1;

    private bool loading, closing, fieldReady;
    private float target, shown, waitT;
    private Instant loadingAt;
    private Action? afterClose;

    public static bool IsOpen => inst != null;

    /// <summary>The boot is done and the field begins to load.</summary>
    public static void BeginLoading()
    {
        if (inst is not { loading: false } screen) return;
        screen.loading = true;
        screen.loadingAt = Clock.UnscaledTime;
        screen.waitT = 0;
        if (screen.label != null) screen.label.Text = Loc.Get("loading");
    }

    public static void FieldReady()
    {
        if (inst != null) inst.fieldReady = true;
    }

    /// <summary>Runs the action when this screen is gone, at once when it is.</summary>
    public static void AfterClose(Action? action)
    {
        if (inst != null) inst.afterClose += action;
        else action?.Invoke();
    }

    public void SetBar(float v)
    {
        if (barFill != null) barFill.AnchorMax = barFill.AnchorMax with { X = v };
    }

    public void Close()
    {
        if (closing) return;
        closing = true;
        target = 1;
        StartRoutine(CloseRoutine());
    }

    protected override void OnCreated()
    {
        if (inst != null)
        {
            Object.Destroy();
            return;
        }
        inst = this;
        Object.SetParent(SceneTree.Persistent);
        if (gauge != null) gauge.Alpha = 0;
        if (label != null) label.Text = "";
        SetBar(0);
    }

    protected override void OnUpdate()
    {
        if (!loading) return;
        if (fieldReady && !closing && Clock.UnscaledTime - loadingAt >= minShow) Close();
        var dt = MathF.Min(Clock.UnscaledDelta, 0.05f);
        if (gauge is { Alpha: < 1 }) gauge.Alpha = MathF.Min(gauge.Alpha + dt / MathF.Max(gaugeFadeSec, 0.01f), 1);
        waitT += dt;
        var aim = target >= 1 ? 1 : 0.9f * Math.Clamp(1 - MathF.Exp(-waitT / 1.6f), 0, 1);
        var step = dt * (closing ? 2.5f : 1.2f);
        shown = MathF.Abs(aim - shown) <= step ? aim : shown + MathF.Sign(aim - shown) * step;
        SetBar(shown);
    }

    protected override void OnDestroyed()
    {
        if (inst != this) return;
        inst = null;
        var waiting = afterClose;
        afterClose = null;
        waiting?.Invoke();
    }

    private IEnumerator<Wait> CloseRoutine()
    {
        var began = Clock.UnscaledTime;
        while (shown < 0.999f && Clock.UnscaledTime - began < 0.4f) yield return Wait.NextFrame;
        while (ScreenFade.Busy) yield return Wait.NextFrame;
        // What loading left behind goes while nothing moves.
        SpareMemory.ReturnToSystem();
        ScreenFade.Run(Object.Destroy);
    }
}
