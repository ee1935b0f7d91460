using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Story;

namespace Lampwarren.Bench.Pictures;

/// <summary>
/// "Comics DIR [LANGUAGE] [NAME … | all]" plays comics in the running game and writes one sheet for each: a column for every cut,
/// with its beginning, its middle and its end. NAME is "intro" or a boss. With "pages" it writes whole pages instead, with "speed"
/// it measures the frames of the intro. "rich" gives the hero gear.
/// </summary>
public static class Comics
{
    private const int Columns = 3;
    private const float StepSeconds = 0.05f;
    /// <summary>Seconds after the beginning of a cut at which a picture is taken.</summary>
    private static readonly float[] MomentsOfCut = [0.35f, 1.5f, 5.5f];

    public static void Run(string[] args)
    {
        var folder = Directory.CreateDirectory(args.GetRequired(0)).FullName;
        var language = args.FirstOrDefault(a => Loc.Codes.Contains(a)) ?? "en";
        var writesPages = args.Contains("pages");
        var names = args.Skip(1).Where(a => a == "intro" || BossStory.Has(a)).DefaultIfEmpty("intro").ToArray();
        if (args.Contains("all")) names = ["intro", .. BossStory.Episodes];
        Popups.PlayGame((game, renderer) =>
        {
            Loc.Set(language);
            if (args.Contains("rich")) Popups.GiveRiches();
            if (args.Contains("speed"))
            {
                MeasureFrames(game, renderer);
                return;
            }
            foreach (var name in names)
            {
                var shots = new List<Texture>();
                if (name == "intro") IntroComic.Play(null);
                else BossStory.Play(name, null);
                game.RunUntil(() => CurrentPlayer != null);
                for (var cut = 0; CurrentPlayer is { } player && player.PanelIndex == cut; cut++)
                {
                    var time = 0f;
                    foreach (var moment in MomentsOfCut)
                    {
                        game.RunFrames((int)MathF.Round((moment - time) / StepSeconds), StepSeconds);
                        time = moment;
                        renderer.Draw();
                        shots.Add(renderer.Screenshot());
                    }
                    if (writesPages) PictureFile.WritePng(shots[^1], Path.Combine(folder, $"{name}-{cut}-{language}.png"));
                    while (IsPlaying && player.PanelIndex == cut) player.Tap();
                    if (!IsPlaying) break;
                }
                game.RunSeconds(1);
                if (!writesPages) PictureFile.WritePng(MakeSheet(shots), Path.Combine(folder, $"{name}-{language}.png"));
            }
        });
    }

    private static void MeasureFrames(HeadlessGame game, Renderer renderer)
    {
        Console.WriteLine("field   " + Offscreen.Measure(100, Frame)[0] + $", processor time {CaveSpeed.MeasureProcessorTime(Frame):0.0}");
        IntroComic.Play(null);
        game.RunUntil(() => CurrentPlayer != null);
        for (var cut = 0; cut < 9; cut++)
        {
            game.RunSeconds(0.5f);
            Console.WriteLine($"cut {cut}   " + Offscreen.Measure(60, Frame)[0] + $", processor time {CaveSpeed.MeasureProcessorTime(Frame):0.0}");
            while (IsPlaying && CurrentPlayer!.PanelIndex == cut) CurrentPlayer.Tap();
        }

        void Frame()
        {
            game.RunFrames();
            renderer.Draw();
            renderer.WaitUntilDrawn();
        }
    }

    /// <summary>Ends the comic that plays at the start of a new save.</summary>
    internal static void SkipIntro(HeadlessGame game)
    {
        game.RunUntil(() => CurrentPlayer != null);
        CurrentPlayer?.Over();
        game.RunSeconds(1);
    }

    private static bool IsPlaying => IntroComic.Playing || BossStory.Playing;

    private static ComicPlayer? CurrentPlayer => SceneTree.Scene.GetInSelfOrChildren<ComicPlayer>();

    /// <summary>Puts all pages on one sheet, each at half its size.</summary>
    private static Texture MakeSheet(List<Texture> shots)
    {
        var (w, h) = (shots[0].Width / 2, shots[0].Height / 2);
        var sheet = new Texture(w * (shots.Count / Columns), h * Columns, "comic");
        for (var i = 0; i < shots.Count; i++)
        {
            var (left, bottom) = (i / Columns * w, (Columns - 1 - i % Columns) * h);
            for (var y = 0; y < h; y++)
                for (var x = 0; x < w; x++)
                {
                    var sum = shots[i][2 * x, 2 * y].ToColor().ToVector() + shots[i][2 * x + 1, 2 * y].ToColor().ToVector()
                        + shots[i][2 * x, 2 * y + 1].ToColor().ToVector() + shots[i][2 * x + 1, 2 * y + 1].ToColor().ToVector();
                    sheet[left + x, bottom + y] = Color.FromVector(sum / 4).ToPixel();
                }
        }
        return sheet;
    }
}
