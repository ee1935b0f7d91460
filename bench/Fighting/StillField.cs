/*
 * Runs each named fight or region on its own stage, stops it at five moments by opening the
 * options popup, and compares one picture pixel by pixel with six later ones. Fight or Wild
 * prepares the stage and returns a step that Run calls before each skipped frame. The pauses of
 * one name share a stage, so each continues where the last one ended. A second camera on the field
 * camera's object draws into the picture that Look reads.
 */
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
/// "StillField DIR [BOSS or REGION …]" opens a window in the middle of fights and storms, and tells what moves in the field
/// behind it though time stands still: how many dots, with pictures of the first frame and of what changed.
/// </summary>
public static class StillField
{
    private const int Pauses = 5, Looks = 6, Wide = 375, High = 667;

    public static void Run(string[] args)
    {
        var folder = args.Need(0);
        Directory.CreateDirectory(folder);
        string[] all = [.. BossBalance.All.Select(static b => b.Id), .. FieldLairs.Hell.Select(static l => l.Battle!),
            .. Enum.GetNames<RegionId>()];
        var (paused, moved) = (0, 0);
        foreach (var what in args.Length > 1 ? args[1..] : [.. all.Distinct()])
        {
            using var stage = new FilmStage();
            using var picture = new RenderTarget(Wide, High);
            var eye = new SceneObject("still eye", stage.Field.FieldCamera!.Object).Add<Camera>(c => c.Target = picture);
            // The fixed seed is set anew for each name, so all names pause after the same series
            // of waits, each 100 to 499 frames long.
            var random = new Random(7);
            // TryParse is case-sensitive, and what it rejects is taken as the ID of a fight:
            // "Moss" is a region, "moss" a boss.
            var step = Enum.TryParse<RegionId>(what, out var region) ? Wild(stage, region) : Fight(stage, what);
            for (var i = 0; i < Pauses; i++)
            {
                for (var frames = random.Next(100, 500); frames > 0; frames--)
                {
                    step();
                    stage.SkipFrame();
                }
                PopupManager.Instance.OpenPopup<OptionPopup>();
                eye.HalfHeight = stage.Field.FieldCamera!.Camera.HalfHeight;
                // The first frames still belong to the moment before.
                stage.Pass(3);
                var first = Look();
                // Holds indices of pixels that differed from the first picture at least once. A
                // dot that flickers and returns still counts, and only once.
                var changed = new HashSet<int>();
                for (var look = 0; look < Looks; look++)
                {
                    stage.Pass(1);
                    var now = Look();
                    for (var p = 0; p < now.Length; p++)
                        if (now[p] != first[p]) changed.Add(p);
                }
                paused++;
                if (changed.Count > 0)
                {
                    moved++;
                    Console.WriteLine($"{what} {i}: {changed.Count} dots move, {BossFight.Instance?.Core?.State}");
                    // Must be written before the next loop paints the changed dots magenta into
                    // the same array.
                    Write(first, Path.Combine(folder, $"{what}-{i}.png"));
                    foreach (var p in changed) first[p] = new Pixel(255, 0, 255);
                    Write(first, Path.Combine(folder, $"{what}-{i}-moved.png"));
                }
                PopupManager.Instance.CloseAll();
                stage.Skip(30);
            }
            Input.ReportStick(default);

            Pixel[] Look()
            {
                // ToArray makes a copy, so later looks can't overwrite the first picture.
                picture.ReadPixels();
                return picture.Pixels.ToArray();
            }
        }
        Console.WriteLine($"{paused} pauses, something moved in {moved}");
    }

    private static Action Fight(FilmStage stage, string id)
    {
        stage.Field.Spawner!.maxPerChunk = 0;
        FightRing.Meet(stage.Field, id, 1);
        var hero = new FightingHero(stage.Field, new FightLog());
        return () =>
        {
            // Without a living boss the step does nothing, so later pauses then show the field
            // after the fight.
            if (BossFight.Instance!.Core is { Over: false } boss) hero.Step(boss);
        };
    }

    /// <summary>Whatever lives there, and its storms.</summary>
    private static Action Wild(FilmStage stage, RegionId region)
    {
        stage.Yard(region, 5);
        for (var i = 0; i < 4; i++)
            stage.Field.Spawner!.DebugSpawn(new Vector2(2 + i * 0.5f, i - 1.5f), (int)region, i);
        // Refilled before each frame so that the hero outlasts the long waits. He gets no input
        // here.
        return () => stage.Field.HeroHealth!.SetMax(1_000_000, fill: true);
    }

    private static void Write(Pixel[] pixels, string path) => PictureFile.WritePng(Texture.From(Wide, High, pixels), path);
}
