using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Bosses;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Rules.Bosses;
using Lampwarren.Game.Screens.Options;
using Lampwarren.Game.World;
using Lampwarren.Tests.Fights.Ring;

namespace Lampwarren.Bench.Fighting;

/// <summary>
/// "StillField DIR [BOSS … | REGION …]" tests whether the field stands still while a window is open. It opens a window in the middle of
/// fights and storms, prints how many pixels still change, and writes pictures of the first frame and of the changed pixels.
/// </summary>
[Command("StillField")]
public static class PausedFieldTest
{
    private const int PopupsOpenedPerFight = 5, FramesComparedPerPopup = 6, PictureWidthPx = 375, PictureHeightPx = 667;

    public static void Run(string[] args)
    {
        var folder = args.GetRequired(0);
        Directory.CreateDirectory(folder);
        string[] all = [.. BossBalance.All.Select(static b => b.Id), .. FieldLairs.Hell.Select(static l => l.Battle!),
            .. Enum.GetNames<RegionId>()];
        var (windows, movingWindows) = (0, 0);
        foreach (var what in args.Length > 1 ? args[1..] : [.. all.Distinct()])
        {
            using var stage = new FilmStage();
            using var picture = new RenderTarget(PictureWidthPx, PictureHeightPx);
            // A second camera films the field without the window.
            var camera = new SceneObject("still eye", stage.Field.FieldCamera!.Object).Add<Camera>(c => c.Target = picture);
            var random = new Random(7);
            // Called in each frame. In a boss fight this plays the hero, in a region it only keeps him alive.
            var playHero = Enum.TryParse<RegionId>(what, out var region)
                ? EnterRegionAndGetFrameAction(stage, region) : StartFightAndGetFrameAction(stage, what);
            for (var i = 0; i < PopupsOpenedPerFight; i++)
            {
                for (var frames = random.Next(100, 500); frames > 0; frames--)
                {
                    playHero();
                    stage.PlayFrameWithoutDrawing();
                }
                PopupManager.Instance.OpenPopup<OptionPopup>();
                camera.ViewHalfHeight = stage.Field.FieldCamera!.Camera.ViewHalfHeight;
                // Skip the first frames, because they still show what moved just before the window opened.
                stage.PlayFrames(3);
                var first = ReadPixels();
                var changed = new HashSet<int>();
                for (var look = 0; look < FramesComparedPerPopup; look++)
                {
                    stage.PlayFrames(1);
                    var now = ReadPixels();
                    for (var p = 0; p < now.Length; p++)
                        if (now[p] != first[p]) changed.Add(p);
                }
                windows++;
                if (changed.Count > 0)
                {
                    movingWindows++;
                    Console.WriteLine($"{what}, window {i}: {changed.Count} pixels change, boss state {BossFight.Instance?.Core?.State}");
                    WritePicture(first, Path.Combine(folder, $"{what}-{i}.png"));
                    foreach (var p in changed) first[p] = new Pixel(255, 0, 255);
                    WritePicture(first, Path.Combine(folder, $"{what}-{i}-moved.png"));
                }
                PopupManager.Instance.CloseAll();
                stage.FastForward(30);
            }
            Input.ReportStick(default);

            Pixel[] ReadPixels()
            {
                picture.DownloadPixels();
                return picture.Pixels.ToArray();
            }
        }
        Console.WriteLine($"The field still moved behind {movingWindows} of {windows} windows.");
    }

    /// <summary>Starts a boss fight. Returns the method that plays the hero in each frame.</summary>
    private static Action StartFightAndGetFrameAction(FilmStage stage, string bossId)
    {
        stage.Field.Spawner!.maxPerChunk = 0;
        FightRing.ChallengeOrApproachBoss(stage.Field, bossId, diff: 1);
        var hero = new FightingHero(stage.Field, new FightLog());
        return () =>
        {
            if (BossFight.Instance!.Core is { Over: false } boss) hero.PlayFrame(boss);
        };
    }

    /// <summary>Adds monsters of the region. Its storms come by themselves. Returns a method that keeps the hero alive in each frame.</summary>
    private static Action EnterRegionAndGetFrameAction(FilmStage stage, RegionId region)
    {
        stage.CarveEmptyPlaceAndGoThere(region, radius: 5);
        for (var i = 0; i < 4; i++)
            stage.Field.Spawner!.DebugSpawn(new Vector2(2 + i * 0.5f, i - 1.5f), (int)region, i);
        return () => stage.Field.HeroHealth!.SetMax(1_000_000, fill: true);
    }

    private static void WritePicture(Pixel[] pixels, string path) => PictureFile.WritePng(Texture.FromPixels(PictureWidthPx, PictureHeightPx, pixels), path);
}
