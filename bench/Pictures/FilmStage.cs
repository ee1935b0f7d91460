using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.DevTools.Practice;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Monsters;
using Lampwarren.Game.Start;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Pictures;

/// <summary>
/// The field with a trained hero, drawn offscreen: clear a yard in any region, call foes, play, and write what happens as a
/// strip of pictures.
/// </summary>
internal sealed class FilmStage : IDisposable
{
    private static readonly Dictionary<RegionId, CellPos> Places = new()
    {
        [RegionId.Camp] = new(1050, 1000), [RegionId.Moss] = new(1000, 1130), [RegionId.Hive] = new(1016, 1180),
        [RegionId.Desert] = new(1000, 850), [RegionId.Ice] = new(700, 1000), [RegionId.Crystal] = new(1330, 1100),
        [RegionId.Hell] = new(900, 680),
    };

    private readonly Offscreen screen;
    private readonly int shrink, onePictureOf;

    /// <param name="dark">The cave is as dark as the player sees it; else all of it is lit.</param>
    /// <param name="shrink">Divides width and height of all pictures.</param>
    /// <param name="onePictureOf">Strips contain only one picture of this many. The same frames are played, but most of them aren't drawn.</param>
    public FilmStage(bool dark = true, int shrink = 1, int onePictureOf = 1)
    {
        (this.shrink, this.onePictureOf) = (shrink, onePictureOf);
        screen = new Offscreen(shrink: shrink);
        GameStart.Prepare();
        PracticeYard.Open();
        if (!dark) SceneTree.Scene.GetInSelfOrChildren<GameField>()!.darkness = null;
        Pass(10);
    }

    public GameField Field => GameField.Instance!;

    public HeroController Hero => Field.Hero!;

    /// <summary>The middle of the last yard.</summary>
    public Vector2 Middle { get; private set; } = PracticeYard.Middle.Center;

    public void Pass(int frames)
    {
        for (var i = 0; i < frames; i++) screen.Frame();
    }

    /// <summary>Plays on without showing it.</summary>
    public void Skip(int frames)
    {
        for (var i = 0; i < frames; i++) screen.SkipFrame();
        // Else the next picture would hold them all.
        Pass(1);
    }

    /// <summary>Plays one frame without drawing it. Call <see cref="Pass"/> for two frames before the next picture.</summary>
    /// <param name="seconds">Length of the frame.</param>
    public void SkipFrame(float seconds = 1f / 60) => screen.SkipFrame(seconds);

    /// <summary>Clears the ground, puts the hero into its middle and waits until the region's name is gone.</summary>
    /// <param name="number">Another one gives a yard of its own, out of sight of the others.</param>
    public void Yard(RegionId region, int reach = 6, int number = 0)
    {
        var at = Places[region];
        // Most regions lie across the way from the camp.
        at += region is RegionId.Ice or RegionId.Crystal ? new CellPos(0, 20 * number) : new CellPos(20 * number, 0);
        for (var y = at.Y - reach; y <= at.Y + reach; y++)
            for (var x = at.X - reach; x <= at.X + reach; x++) Field.World!.Set(x, y, CellData.Floor);
        Middle = at.Center;
        Field.Teleport(Middle);
        Field.Spawner!.IsEnabled = false;
        // Nests are placed with their chunks, which load one after the other; the first monster leaves one later.
        Skip(60);
        Field.Spawner.ClearNear(static _ => true);
        Field.Things!.HideNests(static _ => true);
        Skip(200);
    }

    /// <summary>A monster of this kind beside the middle, as strong as the region makes it.</summary>
    /// <param name="still">It stays where it is and does nothing.</param>
    public Monster Foe(string kind, Vector2 place, RegionId region = RegionId.Hell, bool elite = false, bool still = true)
    {
        var spawner = Field.Spawner!;
        var foe = spawner.SpawnRig(kind, elite, region, Middle + place, null)
            ?? spawner.SpawnMinion("Monster_" + kind, region, Middle + place, null)!;
        if (still) foe.Stats.speed = foe.Stats.attack = foe.Stats.reach = foe.Stats.chaseRange = 0;
        return foe;
    }

    public Texture Shot()
    {
        screen.Renderer.Draw();
        return screen.Renderer.Screenshot();
    }

    /// <summary>So many pictures, each of the middle of the screen, in rows of about the screen's width twice.</summary>
    /// <param name="every">Frames from one to the next.</param>
    /// <param name="below">How far the pictures reach below the middle of the screen.</param>
    /// <param name="focus">A point of the world that stays in their middle; else that is the camera's.</param>
    public void Strip(string path, int shots, int every = 1, int width = 330, int height = 290, int below = 110, Vector2? focus = null,
        Action<int>? each = null)
    {
        (width, height, below) = (width / shrink, height / shrink, below / shrink);
        var pictures = shots / onePictureOf;
        var columns = Math.Min(pictures, Math.Max(1, 2640 / width));
        var strip = new Texture(width * columns, height * ((pictures + columns - 1) / columns), "strip");
        for (var shot = 0; shot < shots; shot++)
        {
            each?.Invoke(shot);
            var picture = shot / onePictureOf;
            var isKept = shot % onePictureOf == onePictureOf - 1 && picture < pictures;
            // Two frames must be drawn before a picture, because some of the ground is painted a frame late.
            var drawn = onePictureOf == 1 ? every : isKept ? Math.Min(every, 2) : 0;
            for (var i = drawn; i < every; i++) SkipFrame();
            Pass(drawn);
            if (!isKept) continue;
            var from = Shot();
            var off = focus is { } point ? (point - Field.FieldCamera!.Object.WorldPosition) * GameUnits.HtmlCellPx / shrink : default;
            Copy(from, strip, picture % columns * width, strip.Height - (picture / columns + 1) * height, width, height, below, off);
        }
        PictureFile.WritePng(strip, path);
    }

    /// <summary>The part around the middle, a thin line apart from its neighbours.</summary>
    public static void Copy(Texture from, Texture to, int left, int bottom, int width, int height, int below, Vector2 off = default)
    {
        var (fromX, fromY) = ((from.Width - width) / 2 + (int)off.X, from.Height / 2 - below + (int)off.Y);
        for (var y = 1; y < height; y++)
            for (var x = 1; x < width; x++)
                to[left + x, bottom + y] = from[Math.Clamp(fromX + x, 0, from.Width - 1), Math.Clamp(fromY + y, 0, from.Height - 1)];
    }

    public void Dispose() => screen.Dispose();
}
