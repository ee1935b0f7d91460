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

// A comic consists of panels: moving pictures with texts above them. Only one panel is shown at a time. ComicStage paints its picture;
// IntroLine, IntroStatWin and IntroMark show its texts, its status window and its small pictures.
//
// The first tap shows all texts of a panel at once, the next tap goes on to the next panel. After the last panel, or when the player
// skips, the comic calls back and fades out.

/// <summary>
/// Plays a comic. It uses unscaled time, so it also runs while the field is paused. It takes all taps and keys until it has
/// faded out, so that nothing below it reacts.
/// </summary>
public abstract class ComicPlayer : UiElement, IPressTarget
{
    /// <summary>Name of the atlas with the sprites of all comics.</summary>
    public const string AtlasName = "Stories";

    private const float FadeSeconds = 0.5f;
    private const float HintHopPx = 10;
    private const float HintHopSeconds = 0.8f;

    /// <summary>The comic advances by at most this time in one frame, so that it doesn't jump ahead after a stutter.</summary>
    private const float MaxFrameSeconds = 0.05f;

    public ComicStage stage = null!;
    public TextureView view = null!;
    public FadeGroup group = null!;
    public UiRect[] cuts = [];
    public Button? skip;
    public UiRect? hint;
    public EarlyTapBlocker? earlyTapBlocker;

    private readonly List<IntroLine> lines = [];
    private readonly List<IntroStatWin> statusWindows = [];
    private readonly List<IntroMark> smallPictures = [];
    private AssetRequest<Template>? comicTemplate;
    private Action? onFinished;
    private RenderTarget? stageTexture;
    private Camera? worldCamera;
    private float secondsInPanel, secondsSinceEnd;
    private bool isRunning = true, isWorldHidden;
    private Vector2 hintRestPosition;

    public int PanelIndex { get; private set; } = -1;

    /// <summary>True when all texts of the panel are complete, including those of a status window.</summary>
    public bool Done => secondsInPanel >= RevealHold(PanelIndex) && lines.TrueForAll(static l => l.Done);

    /// <summary>Ends the comic. It then fades out and removes itself.</summary>
    [MovesOn]
    public void Over()
    {
        if (!isRunning) return;
        isRunning = false;
        AtlasManager.Instance.FreeMemory();
        OnOver();
        var callback = onFinished;
        onFinished = null;
        callback?.Invoke();
    }

    public void Tap()
    {
        if (!isRunning) return;
        if (!Done) ShowWholePanel();
        else if (PanelIndex + 1 < cuts.Length) ShowPanel(PanelIndex + 1);
        else Over();
    }

    public virtual void OnPointerDown(UiPointer pointer) => Tap();

    /// <summary>Puts a loaded comic on the screen. Returns null and logs an error if that fails.</summary>
    protected static T? Spawn<T>(AssetRequest<Template> request, Action? onFinished, string address) where T : ComicPlayer
    {
        if (request is not { Status: AssetStatus.Done, Result: { } template })
        {
            Log.Error($"[{typeof(T).Name}] 만화 템플릿을 불러오지 못했습니다: {address}");
            request.Release();
            return null;
        }
        SceneObject made;
        try
        {
            made = template.Create();
        }
        catch (Exception e)
        {
            // Return null, so that the caller can report the comic as finished. An exception would skip that step.
            Log.Exception(e, address);
            request.Release();
            return null;
        }
        if (made.Get<T>() is not { } player)
        {
            Log.Error($"[{typeof(T).Name}] 템플릿에 {typeof(T).Name} 컴포넌트가 없습니다: {address}");
            request.Release();
            return null;
        }
        made.Name = typeof(T).Name;
        (player.comicTemplate, player.onFinished) = (request, onFinished);
        made.SetParent(SceneTree.SceneRoot);
        return player;
    }

    /// <summary>A panel isn't complete before this time, in seconds after it appeared. A tap that shows all texts jumps at least that far.</summary>
    protected virtual float RevealHold(int panelIndex) => 0;

    /// <summary>Called once when the comic ends or is removed, before the caller is notified.</summary>
    protected abstract void OnOver();

    protected override void OnCreated()
    {
        // Paint as many pixels as the screen shows, but at least half a pixel for each design pixel.
        var scale = MathF.Max(0.5f, Engine.Platform.Screen.PixelsPerDesignPixel);
        var (width, height) = ((int)MathF.Round(ComicStage.PictureWidth * scale), (int)MathF.Round(ComicStage.PictureHeight * scale));
        view.Texture = stageTexture = new RenderTarget(width, height, "ComicStage") { IsSmooth = false };
        HideWorld();
        stage.Init();
        if (skip != null) skip.Clicked += Over;
        if (hint != null) hintRestPosition = hint.Position;
        ShowPanel(0);
    }

    protected override void OnUpdate()
    {
        var dt = MathF.Min(Clock.UnscaledDeltaSeconds, MaxFrameSeconds);
        if (!isRunning)
        {
            FadeOutAfterEnd(dt);
            return;
        }
        if (earlyTapBlocker == null || earlyTapBlocker.HasStoppedBlocking) ReactToPressedKeys();
        if (!isRunning) return; // A key has ended the comic.
        secondsInPanel += dt;
        stage.Tick(stageTexture!, secondsInPanel, dt);
        view.VisiblePart = stage.VisiblePart;
        foreach (var line in lines) line.Tick(secondsInPanel, dt);
        foreach (var win in statusWindows) win.Tick(secondsInPanel);
        foreach (var smallPicture in smallPictures) smallPicture.Tick(secondsInPanel);
        if (hint == null) return;
        // When all texts of the panel are complete, a hopping hint says that a tap continues the comic.
        hint.Object.IsActive = Done;
        // The hint goes up for HintHopSeconds, and down for as long.
        var bob = (1 - MathF.Cos(Clock.UnscaledTime.GetAngle(Math.PI / HintHopSeconds))) / 2;
        hint.Position = hintRestPosition + new Vector2(0, HintHopPx * bob);
    }

    private void FadeOutAfterEnd(float dt)
    {
        // The comic's sprites are unloaded after the frame in which it ended. Show the world only then, because memory has no room for both.
        // The comic's last picture is a texture of its own, so it can still fade out.
        var areComicSpritesUnloaded = secondsSinceEnd > 0;
        if (areComicSpritesUnloaded && isWorldHidden) ShowWorldAgain();
        secondsSinceEnd += dt;
        group.Alpha = MathF.Max(0, 1 - secondsSinceEnd / FadeSeconds);
        if (secondsSinceEnd >= FadeSeconds) Object.Destroy();
    }

    protected override void OnDestroyed()
    {
        ShowWorldAgain();
        if (MainUI.Instance is { } ui) ui.IsEnabled = true;
        // The scene may end while the comic is still running.
        if (isRunning) OnOver();
        isRunning = false;
        stageTexture?.Dispose();
        comicTemplate?.Release();
    }

    /// <summary>
    /// Stops drawing the field and the HUD, because the page covers them. Their textures are released before the comic's are
    /// loaded, because memory has no room for both.
    /// </summary>
    private void HideWorld()
    {
        (isWorldHidden, worldCamera) = (true, Camera.Main);
        // The world's camera draws only the comic now.
        if (worldCamera != null) worldCamera.RootToDraw = Object;
        if (MainUI.Instance is { } ui)
        {
            // Disable the main UI: otherwise Escape, which skips the comic, would also close a screen below it.
            ui.IsEnabled = false;
            if (ui.hud != null) ui.hud.IsActive = false;
        }
        Jukebox.FreeOlderKeptSong();
        AtlasManager.Instance.FreeMemory();
    }

    /// <summary>Draws the field and the HUD again. Further calls change nothing.</summary>
    private void ShowWorldAgain()
    {
        if (!isWorldHidden) return;
        isWorldHidden = false;
        if (worldCamera != null) worldCamera.RootToDraw = null;
        MainUI.Instance?.RefreshHud();
    }

    private void ReactToPressedKeys()
    {
        if (Input.IsPressedThisFrame(Key.Escape)) Over();
        else if (ContinueKeys.TakePress()) Tap();
    }

    private void ShowPanel(int index)
    {
        // "cuts" are the panels.
        (PanelIndex, secondsInPanel) = (index, 0);
        for (var i = 0; i < cuts.Length; i++) cuts[i].Object.IsActive = i == index;
        lines.Clear();
        statusWindows.Clear();
        smallPictures.Clear();
        var panel = cuts[index].Object;
        panel.GetAllInSelfOrChildren(lines);
        panel.GetAllInSelfOrChildren(statusWindows);
        panel.GetAllInSelfOrChildren(smallPictures);
        foreach (var line in lines) line.ResetLine();
        foreach (var win in statusWindows) win.Tick(0);
        foreach (var smallPicture in smallPictures) smallPicture.Tick(0);
        stage.Go(index);
    }

    /// <summary>Completes all texts of the panel, and jumps to the time at which everything else in the panel is visible, too.</summary>
    private void ShowWholePanel()
    {
        var lastTextTime = 0f;
        foreach (var line in lines)
        {
            line.ShowAll();
            lastTextTime = MathF.Max(lastTextTime, line.At);
        }
        var statusWindowCompleteTime = RevealHold(PanelIndex);
        var everythingVisibleTime = MathF.Max(lastTextTime + 0.1f, statusWindowCompleteTime);
        secondsInPanel = MathF.Max(secondsInPanel, everythingVisibleTime);
    }
}
