using System.Text;
using Lampwarren.Engine.Diagnostics;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Inputs;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hud;
using Lampwarren.Game.World.Light;

namespace Lampwarren.Game.DevTools.Filming;

/// <summary>
/// Films a trailer from the running game: shows off a strong hero in one scene after another and writes every frame as a
/// picture. Game time goes by evenly however long writing takes. Until the game starts anew the hero can't be hurt and
/// nothing is saved.
/// </summary>
public sealed partial class VideoDirector : Component
{
    private const int Fps = 30, DryEvery = 15;

    private static readonly StaticReset Resets = new(() =>
    {
        Dir = "";
        Dry = false;
        Only = null;
        Status = "idle";
        VentDir = new(1, 0.15f);
        GateSkip = 2.2f;
        GateLen = 5.5f;
        BossSkip = 1.2f;
        BossLen = 8.5f;
        BossKillAt = 8.2f;
    });

    private readonly StringBuilder log = new();
    private FilmFolder folder = null!;
    private GameField field = null!;
    private FieldJoystick? joystick;
    private HudMission? mission;
    private int frame;
    private string scene = "";
    private bool stickOn;
    private Vector2 stick;

    /// <summary>Where the pictures go.</summary>
    public static string Dir { get; set; } = "";

    /// <summary>Writes only every 15th frame of each recording, named by its scene.</summary>
    public static bool Dry { get; private set; }

    /// <summary>Names of scenes with commas between them; nothing means all.</summary>
    public static string? Only { get; private set; }

    /// <summary>What the director is at: "idle", "prep", a scene's name, "done " with the number of frames, or "failed".</summary>
    public static string Status { get; private set; } = "idle";

    public static Vector2 VentDir { get; set; } = new(1, 0.15f);

    public static float GateSkip { get; set; } = 2.2f;
    public static float GateLen { get; set; } = 5.5f;
    public static float BossSkip { get; set; } = 1.2f;
    public static float BossLen { get; set; } = 8.5f;

    /// <summary>When the boss falls, in seconds of the fight; 0 never.</summary>
    public static float BossKillAt { get; set; } = 8.2f;

    /// <summary>Starts a film in the open field; all else goes by itself.</summary>
    public static void Run(bool dry, string? only)
    {
        (Dry, Only) = (dry, only);
        new SceneObject("VideoDirector", SceneTree.Scene).Add<VideoDirector>();
    }

    protected override void OnStart()
    {
        try
        {
            if (string.IsNullOrWhiteSpace(Dir)) throw new IOException("no folder is set");
            field = GameField.Instance ?? throw new IOException("the field isn't open");
            folder = new FilmFolder(Dir, Scenes.Select(static s => s.Name));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException or NotSupportedException)
        {
            Status = "failed";
            Log.Error($"[Video] no film: {e.Message}");
            Object.Destroy();
            return;
        }
        Clock.FilmStep = 1f / Fps;
        StartRoutine(Film());
    }

    protected override void OnLateUpdate()
    {
        (FieldDarkness.VigR0, FieldDarkness.VigR1, FieldDarkness.VigA) = (700, 1800, 0.45f);
        if (stickOn) Joystick?.SimulateTouch(stick);
        mission ??= SceneTree.Scene.GetInSelfOrChildren<HudMission>();
        if (mission != null) mission.panel.Object.GetOrAdd<Engine.Ui.FadeGroup>().Alpha = 0;
    }

    /// <summary>Whoever plays on sees the night and his mission again.</summary>
    protected override void OnDestroyed()
    {
        if (GameField.Instance != null) FieldDarkness.VigReset();
        if (mission is { IsAlive: true }) mission.panel.Object.GetOrAdd<Engine.Ui.FadeGroup>().Alpha = 1;
    }

    private FieldJoystick? Joystick => joystick ??= SceneTree.Scene.GetInSelfOrChildren<FieldJoystick>();

    private static bool Wanted(string name) => string.IsNullOrEmpty(Only) || Only.Split(',').Contains(name);

    private static int Frames(float seconds) => (int)MathF.Round(seconds * Fps);

    private static Wait Pass(float seconds) => Wait.Frames(Frames(seconds));

    private IEnumerator<Wait> Film()
    {
        var finished = false;
        try
        {
            Status = "prep";
            Prep();
            yield return Pass(4);
            foreach (var (name, play) in Scenes)
            {
                if (!Wanted(name)) continue;
                Status = scene = name;
                yield return Wait.For(play(this));
            }
            folder.WriteList(log.ToString());
            finished = true;
        }
        finally
        {
            // Also after an error, or when the player leaves the field: the game goes on at its own pace.
            Clock.FilmStep = 0;
            Stick(default, false);
            field.FieldCamera?.Look(null);
            Status = finished ? "done " + frame : "failed";
            if (finished) Log.Info("[Video] done frames " + frame);
            else Log.Error($"[Video] the film ended early, in scene '{scene}' at frame {frame}");
            Object.Destroy();
        }
    }

    private void Mark() => log.Append(scene).Append(' ').Append(frame).Append('\n');

    private IEnumerator<Wait> Rec(float seconds)
    {
        var count = Frames(seconds);
        for (var i = 0; i < count; i++, frame++)
        {
            yield return Wait.FrameDrawn;
            if (Dry && i % DryEvery != 0) continue;
            if (Renderer.Current is { } renderer) folder.Write(renderer.Screenshot(), frame, Dry ? scene : null);
        }
    }

    /// <summary>Records so long in steps; each begins with what happens then, told by the seconds since the first.</summary>
    private IEnumerator<Wait> Rec(float seconds, int step, Action<float> each)
    {
        var count = Frames(seconds);
        for (var at = 0; at < count; at += step)
        {
            each(at / (float)Fps);
            yield return Wait.For(Rec(step / (float)Fps));
        }
    }
}
