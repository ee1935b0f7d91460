using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Art.Audio;
using Lampwarren.Game.Core.Atlases;
using Lampwarren.Game.Core.Inputs;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Screens.Controls;

namespace Lampwarren.Game.Story;

/// <summary>
/// Plays a comic cut by cut, each a moving picture with words over it. The first tap shows the rest of a cut, the next goes
/// on. It keeps its own time, so the field may stand still meanwhile. Until it has faded, no tap or key reaches what is below.
/// </summary>
public abstract class ComicPlayer : UiElement, IPressTarget
{
    /// <summary>Holds the pictures of all comics.</summary>
    public const string AtlasName = "Stories";

    private const float FadeSeconds = 0.5f, HintBob = 10, HintSeconds = 0.8f;
    /// <summary>A hitch skips nothing.</summary>
    private const float LongestStep = 0.05f;

    public ComicStage stage = null!;
    public TextureView view = null!;
    public FadeGroup group = null!;
    public UiRect[] cuts = [];
    public Button? skip;
    public UiRect? hint;
    public FirstMoment? first;

    private readonly List<IntroLine> lines = [];
    private readonly List<IntroStatWin> wins = [];
    private readonly List<IntroMark> marks = [];
    private AssetRequest<Template>? handle;
    private Action? done;
    private RenderTarget? rt;
    private Camera? world;
    private float t, closeT;
    private bool alive = true, covers;
    private Vector2 hintBase;

    /// <summary>The cut that shows.</summary>
    public int Cut { get; private set; } = -1;

    /// <summary>All words of the cut stand there, also those of a window.</summary>
    public bool Done => t >= RevealHold(Cut) && lines.TrueForAll(static l => l.Done);

    /// <summary>Ends the comic; it fades out by itself.</summary>
    [MovesOn]
    public void Over()
    {
        if (!alive) return;
        alive = false;
        AtlasManager.Instance.FreeMemory();
        OnOver();
        var then = done;
        done = null;
        then?.Invoke();
    }

    /// <summary>Shows the rest of the cut, or goes on to the next one.</summary>
    public void Tap()
    {
        if (!alive) return;
        if (!Done) RevealAll();
        else if (Cut + 1 < cuts.Length) Go(Cut + 1);
        else Over();
    }

    public virtual void OnPointerDown(UiPointer pointer) => Tap();

    /// <summary>Puts a loaded comic on the screen; null when it can't be shown, which the log tells.</summary>
    protected static T? Spawn<T>(AssetRequest<Template> handle, Action? done, string what) where T : ComicPlayer
    {
        if (handle is not { Status: AssetStatus.Done, Result: { } template })
        {
            Log.Error($"[{typeof(T).Name}] 만화 템플릿을 불러오지 못했습니다: {what}");
            handle.Release();
            return null;
        }
        SceneObject made;
        try
        {
            made = template.Create();
        }
        catch (Exception e)
        {
            // Whoever waits for the comic's end must hear of it.
            Log.Exception(e, what);
            handle.Release();
            return null;
        }
        if (made.Get<T>() is not { } player)
        {
            Log.Error($"[{typeof(T).Name}] 템플릿에 {typeof(T).Name} 컴포넌트가 없습니다: {what}");
            handle.Release();
            return null;
        }
        made.Name = typeof(T).Name;
        (player.handle, player.done) = (handle, done);
        made.SetParent(SceneTree.Scene);
        return player;
    }

    /// <summary>The least time of the cut that showing all its words jumps to.</summary>
    protected virtual float RevealHold(int cut) => 0;

    /// <summary>Once, when the comic ends or is taken away, before the caller hears of it.</summary>
    protected abstract void OnOver();

    protected override void OnCreated()
    {
        var k = MathF.Max(0.5f, Engine.Platform.Screen.Scale);
        view.Texture = rt = new RenderTarget((int)MathF.Round(ComicStage.PW * k), (int)MathF.Round(ComicStage.PH * k), "ComicStage") { IsSmooth = false };
        HideWorld();
        stage.Init();
        if (skip != null) skip.Clicked += Over;
        if (hint != null) hintBase = hint.Position;
        Go(0);
    }

    protected override void OnUpdate()
    {
        var dt = MathF.Min(Clock.UnscaledDelta, LongestStep);
        if (!alive)
        {
            // Not before the comic's pictures are gone, which is after the first frame.
            if (closeT > 0) ShowWorld();
            closeT += dt;
            group.Alpha = MathF.Max(0, 1 - closeT / FadeSeconds);
            if (closeT >= FadeSeconds) Object.Destroy();
            return;
        }
        if (first is not { HasPassed: false }) ReadKeys();
        if (!alive) return;
        t += dt;
        stage.Tick(rt!, t, dt);
        view.VisiblePart = stage.Filled;
        foreach (var line in lines) line.Tick(t, dt);
        foreach (var win in wins) win.Tick(t);
        foreach (var mark in marks) mark.Tick(t);
        if (hint == null) return;
        hint.Object.IsActive = Done;
        var bob = (1 - MathF.Cos(Clock.UnscaledTime.GetAngle(Math.PI / HintSeconds))) / 2;
        hint.Position = hintBase + new Vector2(0, HintBob * bob);
    }

    protected override void OnDestroyed()
    {
        ShowWorld();
        if (MainUI.Instance is { } ui) ui.IsEnabled = true;
        // The scene may end before the comic does.
        if (alive) OnOver();
        alive = false;
        rt?.Dispose();
        handle?.Release();
    }

    /// <summary>
    /// The page covers the field and its display: while it does, nobody has to paint them. Comic and world are too large to
    /// lie in memory side by side, so what the one showed goes before the other comes.
    /// </summary>
    private void HideWorld()
    {
        (covers, world) = (true, Camera.Main);
        if (world != null) world.Root = Object;
        if (MainUI.Instance is { } ui)
        {
            // The key that skips the comic closes no screen below it.
            ui.IsEnabled = false;
            if (ui.hud != null) ui.hud.IsActive = false;
        }
        Jukebox.ForgetPreviousSong();
        AtlasManager.Instance.FreeMemory();
    }

    private void ShowWorld()
    {
        if (!covers) return;
        covers = false;
        if (world != null) world.Root = null;
        MainUI.Instance?.RefreshHud();
    }

    private void ReadKeys()
    {
        if (Input.IsPressed(Key.Escape)) Over();
        else if (ContinueKeys.TakePress()) Tap();
    }

    private void Go(int i)
    {
        (Cut, t) = (i, 0);
        for (var c = 0; c < cuts.Length; c++) cuts[c].Object.IsActive = c == i;
        lines.Clear();
        wins.Clear();
        marks.Clear();
        cuts[i].Object.GetAllInSelfOrChildren(lines);
        cuts[i].Object.GetAllInSelfOrChildren(wins);
        cuts[i].Object.GetAllInSelfOrChildren(marks);
        foreach (var line in lines) line.ResetLine();
        foreach (var win in wins) win.Tick(0);
        foreach (var mark in marks) mark.Tick(0);
        stage.Go(i);
    }

    private void RevealAll()
    {
        var last = 0f;
        foreach (var line in lines)
        {
            line.ShowAll();
            last = MathF.Max(last, line.At);
        }
        t = MathF.Max(t, MathF.Max(last + 0.1f, RevealHold(Cut)));
    }
}
