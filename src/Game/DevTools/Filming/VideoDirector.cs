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
/// Films a trailer in the running game. It plays several scenes with a strong hero and writes every frame as a picture. Each frame advances the game by the
/// same time, no matter how long writing takes. Until the game is restarted, the hero can't be hurt and nothing is saved.
/// </summary>
public sealed partial class VideoDirector : Component
{
    private const int Fps = 30, FramesPerDryRunImage = 15;

    private static readonly StaticFieldReset ResetBeforeNewGame = new(() =>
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

    private readonly StringBuilder sceneList = new();
    private FilmFolder folder = null!;
    private GameField field = null!;
    private FieldJoystick? joystick;
    private HudMission? mission;
    private int frame;
    private string sceneName = "";
    private bool isStickHeld;
    private Vector2 stickDirection;

    /// <summary>Folder for the pictures.</summary>
    public static string Dir { get; set; } = "";

    /// <summary>Whether only every 15th frame is written. The files are then named after their scenes.</summary>
    public static bool Dry { get; private set; }

    /// <summary>Names of the wanted scenes, separated by commas. Null or empty means all.</summary>
    public static string? Only { get; private set; }

    /// <summary>Progress of the film: "idle", "prep", the name of a scene, "done " with the number of frames, or "failed".</summary>
    public static string Status { get; private set; } = "idle";

    public static Vector2 VentDir { get; set; } = new(1, 0.15f);

    // Seconds that are skipped at the beginning of a scene, and seconds that are filmed after that.
    public static float GateSkip { get; set; } = 2.2f;
    public static float GateLen { get; set; } = 5.5f;
    public static float BossSkip { get; set; } = 1.2f;
    public static float BossLen { get; set; } = 8.5f;

    /// <summary>Seconds from the start of the fight, <see cref="BossSkip"/> included, until the boss is killed. 0 means never.</summary>
    public static float BossKillAt { get; set; } = 8.2f;

    /// <summary>Starts the film. Before that, a <see cref="GameField"/> must be open and <see cref="Dir"/> must be set.</summary>
    public static void Run(bool dry, string? only)
    {
        (Dry, Only) = (dry, only);
        new SceneObject("VideoDirector", SceneTree.SceneRoot).Add<VideoDirector>();
    }

    protected override void OnStart()
    {
        try
        {
            if (string.IsNullOrWhiteSpace(Dir)) throw new IOException("No folder is set.");
            field = GameField.Instance ?? throw new IOException("The field isn't open.");
            folder = new FilmFolder(Dir, Scenes.Select(static s => s.Name));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException or NotSupportedException)
        {
            Status = "failed";
            Log.Error($"[Video] The film can't be started: {e.Message}");
            Object.Destroy();
            return;
        }
        Clock.SecondsPerRecordedFrame = 1f / Fps;
        StartRoutine(PlayScenes());
    }

    protected override void OnLateUpdate()
    {
        (FieldDarkness.VigR0, FieldDarkness.VigR1, FieldDarkness.VigA) = (700, 1800, 0.45f);
        if (isStickHeld) Joystick?.SimulateTouch(stickDirection);
        mission ??= SceneTree.SceneRoot.GetInSelfOrChildren<HudMission>();
        if (mission != null) mission.panel.Object.GetOrAdd<Engine.Ui.FadeGroup>().Alpha = 0;
    }

    /// <summary>Restores the darkness and the mission panel for a player who goes on playing.</summary>
    protected override void OnDestroyed()
    {
        if (GameField.Instance != null) FieldDarkness.VigReset();
        if (mission is { IsAlive: true }) mission.panel.Object.GetOrAdd<Engine.Ui.FadeGroup>().Alpha = 1;
    }

    private FieldJoystick? Joystick => joystick ??= SceneTree.SceneRoot.GetInSelfOrChildren<FieldJoystick>();

    private static bool IsSceneWanted(string name) => string.IsNullOrEmpty(Only) || Only.Split(',').Contains(name);

    private static int ToFrames(float seconds) => (int)MathF.Round(seconds * Fps);

    private static Wait WaitSeconds(float seconds) => Wait.Frames(ToFrames(seconds));

    private IEnumerator<Wait> PlayScenes()
    {
        var finished = false;
        try
        {
            Status = "prep";
            PrepareHero();
            yield return WaitSeconds(4);
            foreach (var (name, play) in Scenes)
            {
                if (!IsSceneWanted(name)) continue;
                Status = sceneName = name;
                yield return Wait.For(play(this));
            }
            // The list says at which frame each scene begins.
            folder.WriteList(sceneList.ToString());
            finished = true;
        }
        finally
        {
            // This also runs after an error and when the player leaves the field. With 0, the game continues at its normal speed.
            Clock.SecondsPerRecordedFrame = 0;
            SetStick(direction: default, isHeld: false);
            field.FieldCamera?.Look(null);
            Status = finished ? "done " + frame : "failed";
            if (finished) Log.Info("[Video] done frames " + frame);
            else Log.Error($"[Video] The film ended early, in scene '{sceneName}' at frame {frame}.");
            Object.Destroy();
        }
    }

    private void WriteSceneStart() => sceneList.Append(sceneName).Append(' ').Append(frame).Append('\n');

    private IEnumerator<Wait> Record(float seconds)
    {
        var count = ToFrames(seconds);
        for (var i = 0; i < count; i++, frame++)
        {
            yield return Wait.FrameDrawn;
            // A dry run is a quick test of the scenes. It writes only every 15th frame, with the name of the scene in the file name.
            if (Dry && i % FramesPerDryRunImage != 0) continue;
            if (Renderer.Current is { } renderer) folder.Write(renderer.TakeScreenshot(), frame, Dry ? sceneName : null);
        }
    }

    /// <summary>Records in steps. Calls <paramref name="onStepAtSeconds"/> before each step, with the seconds recorded until then.</summary>
    private IEnumerator<Wait> RecordInSteps(float seconds, int framesPerStep, Action<float> onStepAtSeconds)
    {
        var count = ToFrames(seconds);
        for (var frameInScene = 0; frameInScene < count; frameInScene += framesPerStep)
        {
            onStepAtSeconds(frameInScene / (float)Fps);
            yield return Wait.For(Record(framesPerStep / (float)Fps));
        }
    }
}
