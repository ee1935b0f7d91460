using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Story;

namespace Lampwarren.Bench.Pictures;

/// <summary>
/// "Comics DIR [LANGUAGE] [NAME … | all]" plays comics in the running game and writes one sheet for each: a column for every panel, with
/// its beginning, its middle and its end. NAME is "intro" or a boss. Three more words may follow: "pages" writes a picture of each finished
/// panel instead of the sheets, "speed" only measures the frames of the intro, and "rich" gives the hero gear, which the comic "b100" shows.
/// </summary>
[Command("Comics")]
public static class ComicPictures
{
    private const float SecondsPerFrame = 0.05f;
    /// <summary>Seconds after the beginning of a panel at which a picture is taken.</summary>
    private static readonly float[] PictureSecondsAfterPanelStart = [0.35f, 1.5f, 5.5f];

    public static void Run(string[] args)
    {
        var folder = Directory.CreateDirectory(args.GetRequired(0)).FullName;
        var (hasGear, measuresSpeed, writesPages) = (args.Contains("rich"), args.Contains("speed"), args.Contains("pages"));
        var language = args.FirstOrDefault(a => Loc.Codes.Contains(a)) ?? "en";
        var names = args.Skip(1).Where(a => a == "intro" || BossStory.Has(a)).DefaultIfEmpty("intro").ToArray();
        if (args.Contains("all")) names = ["intro", .. BossStory.Episodes];
        PopupPictures.PlayNewGame((game, renderer) =>
        {
            Loc.Set(language);
            if (hasGear) PopupPictures.GivePlayerRiches();
            if (measuresSpeed)
            {
                MeasureFrameTimes(game, renderer);
                return;
            }
            foreach (var name in names)
            {
                var picturesByPanel = FilmComic(game, renderer, name);
                if (!writesPages)
                {
                    PictureFile.WritePng(MakeSheet(picturesByPanel), Path.Combine(folder, $"{name}-{language}.png"));
                    continue;
                }
                foreach (var (i, pictures) in picturesByPanel.Index())
                    PictureFile.WritePng(pictures[^1], Path.Combine(folder, $"{name}-{i}-{language}.png"));
            }
        });
    }

    /// <summary>Plays a comic and taps each panel away after its last picture. Returns the pictures of each panel.</summary>
    private static List<Texture[]> FilmComic(HeadlessGame game, Renderer renderer, string name)
    {
        var panels = new List<Texture[]>();
        if (name == "intro") IntroComic.Play(null);
        else BossStory.Play(name, onFinished: null);
        game.RunUntil(() => CurrentPlayer != null);
        // Stop when the comic has ended or skipped a panel.
        while (CurrentPlayer is { } player && player.PanelIndex == panels.Count)
        {
            var panel = panels.Count;
            var pictures = new Texture[PictureSecondsAfterPanelStart.Length];
            var time = 0f;
            foreach (var (i, moment) in PictureSecondsAfterPanelStart.Index())
            {
                game.RunFrames((int)MathF.Round((moment - time) / SecondsPerFrame), SecondsPerFrame);
                time = moment;
                renderer.Draw();
                pictures[i] = renderer.TakeScreenshot();
            }
            panels.Add(pictures);
            // The first taps may only complete a text.
            while (IsPlaying && player.PanelIndex == panel) player.Tap();
            if (!IsPlaying) break;
        }
        game.RunSeconds(1);
        return panels;
    }

    private static void MeasureFrameTimes(HeadlessGame game, Renderer renderer)
    {
        PrintFrameTimes("field  ", frames: 100);
        IntroComic.Play(null);
        game.RunUntil(() => CurrentPlayer != null);
        for (var panel = 0; panel < 9; panel++)
        {
            game.RunSeconds(0.5f);
            PrintFrameTimes($"panel {panel}", frames: 60);
            while (IsPlaying && CurrentPlayer!.PanelIndex == panel) CurrentPlayer.Tap();
        }

        void PrintFrameTimes(string what, int frames) =>
            Console.WriteLine($"{what} {Offscreen.MeasureFramesAlternately(frames, Frame)[0]}, processor time {CaveBenchmark.MeasureCpuMsPerFrame(Frame):0.0}");

        void Frame()
        {
            game.RunFrames();
            renderer.Draw();
            renderer.WaitUntilDrawn();
        }
    }

    internal static void SkipIntro(HeadlessGame game)
    {
        game.RunUntil(() => CurrentPlayer != null);
        CurrentPlayer?.Over();
        game.RunSeconds(1);
    }

    private static bool IsPlaying => IntroComic.Playing || BossStory.Playing;

    private static ComicPlayer? CurrentPlayer => SceneTree.SceneRoot.GetInSelfOrChildren<ComicPlayer>();

    /// <summary>Puts all pictures on one sheet, each at half its size. Each panel is a column, with its first picture at the top.</summary>
    private static Texture MakeSheet(List<Texture[]> picturesByPanel)
    {
        var rows = PictureSecondsAfterPanelStart.Length;
        var (width, height) = (picturesByPanel[0][0].Width / 2, picturesByPanel[0][0].Height / 2);
        var sheet = new Texture(width * picturesByPanel.Count, height * rows, "comic");
        for (var column = 0; column < picturesByPanel.Count; column++)
        {
            for (var row = 0; row < rows; row++)
            {
                var (left, bottom) = (column * width, (rows - 1 - row) * height);
                for (var y = 0; y < height; y++)
                    for (var x = 0; x < width; x++) sheet[left + x, bottom + y] = GetAverageOfFourPixels(picturesByPanel[column][row], 2 * x, 2 * y);
            }
        }
        return sheet;
    }

    private static Pixel GetAverageOfFourPixels(Texture from, int x, int y)
    {
        var sum = from[x, y].ToColor().ToVector() + from[x + 1, y].ToColor().ToVector()
            + from[x, y + 1].ToColor().ToVector() + from[x + 1, y + 1].ToColor().ToVector();
        return Color.FromVector(sum / 4).ToPixel();
    }
}
