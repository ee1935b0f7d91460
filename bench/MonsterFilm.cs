/*
 * Films monsters one at a time as they come at a hero who doesn't strike back. Run opens the
 * practice yard, goes through the places of the regions, clears some ground there and calls Film
 * for each wanted template. Film puts a single monster beside the hero, copies part of the screen
 * into a sheet at regular intervals and writes the sheet as a PNG. All films share one field, so
 * Film switches the spawner off at its start and on again at its end.
 */
using Lampwarren.Engine.Assets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core.Boot;
using Lampwarren.Game.DevTools;
using Lampwarren.Game.DevTools.Practice;
using Lampwarren.Game.Field;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.World;

namespace Lampwarren.Bench;

/// <summary>
/// "MonsterFilm DIR [NAME…]" writes a strip of each kind that comes at a hero who only stands there, on its region's ground;
/// elites rage from the middle of theirs on. Names are those of the templates without "Monster_".
/// </summary>
public static class MonsterFilm
{
    private const int Width = 560, Height = 330, Columns = 5;

    public static void Run(string[] args)
    {
        var folder = args.Length > 0 ? args[0] : throw new ArgumentException("where to?");
        Directory.CreateDirectory(folder);
        using var stage = new Offscreen();
        GameStart.Prepare();
        PracticeYard.Open();
        // In the light.
        SceneTree.Scene.GetBelow<GameField>()!.darkness = null;
        for (var i = 0; i < 10; i++) stage.Frame();
        var field = GameField.Instance!;
        CheatFlags.NoAttack = true;
        foreach (var (id, x, y) in MonsterShots.Places)
        {
            var region = field.Spawner!.regions[(int)id];
            Template?[] all = [.. region.mobs, .. region.slimes, region.elite];
            // With only the folder given, every kind is wanted. OfType also drops a region's
            // missing elite, which is null.
            var wanted = all.OfType<Template>().Where(t => args.Length == 1 || args.Contains(t.Name["Monster_".Length..])).ToArray();
            if (wanted.Length == 0) continue;
            MonsterShots.Clearing(field, new CellPos(x, y), 7);
            // Until the region's name is gone.
            Pass(260);
            foreach (var template in wanted) Film(stage, field, region, template, new CellPos(x, y).Center, folder);
        }
    }

    private static void Film(Offscreen stage, GameField field, MonsterSpawner.Region region, Template template, Vector2 at, string folder)
    {
        // Nothing else may walk into the film: the monsters already there go first, then the
        // spawner stops making new ones.
        field.Spawner!.ClearNear(static _ => true);
        field.Spawner.Enabled = false;
        field.Teleport(at);
        // Enough health to outlast the attacks of a whole film.
        field.HeroHealth!.SetMax(1_000_000, fill: true);
        var made = template.Make();
        // A monster with speed 0 can't come closer, so it starts 2.6 away instead of 3.6.
        made.Position = at + new Vector2(template.Sample.Require<Monster>().stats.speed == 0 ? 2.6f : 3.6f, 0.6f);
        made.SetParent(field.UnitRoot);
        var foe = made.Require<Monster>();
        foe.Setup(false, region.hpMul, region.atkMul);
        foe.OnSpawn();
        var elite = foe.grade == Grade.Elite;
        // At 60 frames a second, an elite is filmed for 100 × 12 frames, which is 20 seconds, and
        // any other for 40 × 6, which is 4 seconds. Both shot counts must be multiples of Columns,
        // or the last row would not fit into the strip.
        var (shots, every) = elite ? (100, 12) : (40, 6);
        var strip = new Texture(Width * Columns, Height * (shots / Columns), "strip");
        for (var shot = 0; shot < shots; shot++)
        {
            // Brings the elite just below half of its hit points: 100 lose 51 and keep 49.
            if (elite && shot == shots / 2) foe.Damage(foe.Hp / 2 + 1, false, foe.Position, 0, false);
            Pass(every);
            stage.Renderer.Draw();
            var screen = stage.Renderer.Screenshot();
            // Rows are filled from the top, but y counts from the bottom. Shot 0 starts at Height
            // below the top edge, and shot 6 is the second picture of the second row.
            var (left, bottom) = (shot % Columns * Width, strip.Height - (shot / Columns + 1) * Height);
            var (fromX, fromY) = (screen.Width - Width, screen.Height / 2 - Height / 2 + 30);
            // Starting at 1 leaves a line one pixel wide between the pictures.
            for (var y = 1; y < Height; y++)
                for (var x = 1; x < Width; x++) strip[left + x, bottom + y] = screen[fromX + x, fromY + y];
        }
        PictureFile.WritePng(strip, Path.Combine(folder, template.Name["Monster_".Length..] + ".png"));
        while (Monster.Active.Count > 0) Monster.Active[^1].Object.Destroy();
        Pass(150);
        field.Spawner.Enabled = true;
    }

    /// <summary>
    /// Plays frames of a fixed 1/60 second, whatever time they really take, so the intervals in a
    /// film don't depend on the machine.
    /// </summary>
    private static void Pass(int frames)
    {
        for (var i = 0; i < frames; i++)
        {
            FrameLoop.Step(1f / 60);
            FrameLoop.Finish();
        }
    }
}
