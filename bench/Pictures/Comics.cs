using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Story;

namespace Lampwarren.Bench.Pictures;

/// <summary>
/// "Comics DIR [LANGUAGE] [NAME ...]" plays the comics of the running game, the intro or those after a boss, and writes a sheet
/// of each: a column for every cut, at its beginning, on its way and when all is said. "pages" writes whole pages instead,
/// "speed" measures frames, first of the field alone, "rich" gives the hero gear.
/// </summary>
public static class Comics
{
    private const int Columns = 3;
    private const float LongStep = 0.05f;
    private static readonly float[] Moments = [0.35f, 1.5f, 5.5f];

    public static void Run(string[] args)
    {
        var folder = Directory.CreateDirectory(args.Need(0)).FullName;
        var language = args.FirstOrDefault(a => Loc.Codes.Contains(a)) ?? "en";
        var whole = args.Contains("pages");
        var names = args.Skip(1).Where(a => a == "intro" || BossStory.Has(a)).DefaultIfEmpty("intro").ToArray();
        if (args.Contains("all")) names = ["intro", .. BossStory.Episodes];
        Popups.Play((game, renderer) =>
        {
            Loc.Set(language);
            if (args.Contains("rich")) Popups.GetRich();
            if (args.Contains("speed"))
            {
                Measure(game, renderer);
                return;
            }
            foreach (var name in names)
            {
                var shots = new List<Texture>();
                if (name == "intro") IntroComic.Play(null);
                else BossStory.Play(name, null);
                game.RunUntil(() => Player != null);
                for (var cut = 0; Player is { } player && player.Cut == cut; cut++)
                {
                    var time = 0f;
                    foreach (var moment in Moments)
                    {
                        game.RunFrames((int)MathF.Round((moment - time) / LongStep), LongStep);
                        time = moment;
                        renderer.Draw();
                        shots.Add(renderer.Screenshot());
                    }
                    if (whole) PictureFile.WritePng(shots[^1], Path.Combine(folder, $"{name}-{cut}-{language}.png"));
                    while (Playing && player.Cut == cut) player.Tap();
                    if (!Playing) break;
                }
                game.RunSeconds(1);
                if (!whole) PictureFile.WritePng(Sheet(shots), Path.Combine(folder, $"{name}-{language}.png"));
            }
        });
    }

    private static void Measure(HeadlessGame game, Renderer renderer)
    {
        Console.WriteLine("field   " + Offscreen.Measure(100, Frame)[0] + $", processor time {CaveSpeed.Work(Frame):0.0}");
        IntroComic.Play(null);
        game.RunUntil(() => Player != null);
        for (var cut = 0; cut < 9; cut++)
        {
            game.RunSeconds(0.5f);
            Console.WriteLine($"cut {cut}   " + Offscreen.Measure(60, Frame)[0] + $", processor time {CaveSpeed.Work(Frame):0.0}");
            while (Playing && Player!.Cut == cut) Player.Tap();
        }

        void Frame()
        {
            game.RunFrames();
            renderer.Draw();
            renderer.WaitUntilDrawn();
        }
    }

    /// <summary>Ends the comic that opens a new save.</summary>
    internal static void Skip(HeadlessGame game)
    {
        game.RunUntil(() => Player != null);
        Player?.Over();
        game.RunSeconds(1);
    }

    private static bool Playing => IntroComic.Playing || BossStory.Playing;

    private static ComicPlayer? Player => SceneTree.Scene.GetInSelfOrChildren<ComicPlayer>();

    /// <summary>Each page at half its size.</summary>
    private static Texture Sheet(List<Texture> shots)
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
