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
/// The field with a well-equipped hero, drawn without a window. Clear a place in any region, add monsters, play some frames, and write
/// them as a strip of pictures.
/// </summary>
internal sealed class FilmStage : IDisposable
{
    /// <summary>Middle of the ground that <see cref="CarveEmptyPlaceAndGoThere"/> clears in each region if placeNumber is 0.</summary>
    private static readonly Dictionary<RegionId, CellPos> FirstPlaceToCarveByRegion = new()
    {
        [RegionId.Camp] = new(1050, 1000), [RegionId.Moss] = new(1000, 1130), [RegionId.Hive] = new(1016, 1180),
        [RegionId.Desert] = new(1000, 850), [RegionId.Ice] = new(700, 1000), [RegionId.Crystal] = new(1330, 1100),
        [RegionId.Hell] = new(900, 680),
    };

    private readonly Offscreen screen;
    private readonly int shrinkFactor, keepEveryNthPicture;

    /// <param name="dark">True shows the cave as dark as the player sees it. False lights all of it.</param>
    /// <param name="shrink">Divides width and height of all pictures.</param>
    /// <param name="keepEveryNthPicture">Strips contain only every n-th picture. The frames between them are played, but not drawn.</param>
    public FilmStage(bool dark = true, int shrink = 1, int keepEveryNthPicture = 1)
    {
        (this.shrinkFactor, this.keepEveryNthPicture) = (shrink, keepEveryNthPicture);
        screen = new Offscreen(shrink: shrink);
        GameStart.PrepareForFirstScene();
        PracticeYard.Open();
        if (!dark) SceneTree.SceneRoot.GetInSelfOrChildren<GameField>()!.darkness = null;
        PlayFrames(10);
    }

    public GameField Field => GameField.Instance!;

    public HeroController Hero => Field.Hero!;

    /// <summary>Middle of the place that was cleared last.</summary>
    public Vector2 ClearedPlaceMiddle { get; private set; } = PracticeYard.Middle.Center;

    public void PlayFrames(int frames)
    {
        for (var i = 0; i < frames; i++) screen.DrawFrame();
    }

    /// <summary>Plays some frames without drawing them, and then draws one more.</summary>
    public void FastForward(int frames)
    {
        for (var i = 0; i < frames; i++) screen.PlayFrameWithoutDrawing();
        // New ground, for example, is painted into a texture only when a frame is drawn. Do this work now, so that the next picture needn't.
        PlayFrames(1);
    }

    /// <summary>Plays one frame without drawing it. Then draw two before a picture, because the first can lack some ground.</summary>
    public void PlayFrameWithoutDrawing(float seconds = 1f / 60) => screen.PlayFrameWithoutDrawing(seconds);

    /// <summary>Removes everything from a square of ground and puts the hero into its middle.</summary>
    /// <param name="radius">Cells from the middle to the edge.</param>
    /// <param name="placeNumber">Places with different numbers are out of each other's sight.</param>
    public void CarveEmptyPlaceAndGoThere(RegionId region, int radius = 6, int placeNumber = 0)
    {
        var at = FirstPlaceToCarveByRegion[region];
        // Ice and crystal have room for more places above the first one. In the other regions there is room to the right.
        at += region is RegionId.Ice or RegionId.Crystal ? new CellPos(0, 20 * placeNumber) : new CellPos(20 * placeNumber, 0);
        for (var y = at.Y - radius; y <= at.Y + radius; y++)
            for (var x = at.X - radius; x <= at.X + radius; x++) Field.World!.Set(x, y, CellData.Floor);
        ClearedPlaceMiddle = at.Center;
        Field.Teleport(ClearedPlaceMiddle);
        Field.Spawner!.IsEnabled = false;
        // Chunks load one after the other. Wait until all nests and their first monsters have appeared, and remove them.
        FastForward(60);
        Field.Spawner.ClearNear(static _ => true);
        Field.Things!.HideNests(static _ => true);
        // Wait until the region's name has disappeared.
        FastForward(200);
    }

    /// <summary>Adds a monster of this kind, as strong as the region makes it.</summary>
    /// <param name="offset">Position, in cells from the middle of the place.</param>
    /// <param name="isStill">True keeps it in its place, without attacking.</param>
    public Monster AddMonster(string kind, Vector2 offset, RegionId region = RegionId.Hell, bool elite = false, bool isStill = true)
    {
        var spawner = Field.Spawner!;
        // SpawnRig can't create slimes, but SpawnMinion can.
        var enemy = spawner.SpawnRig(kind, elite, region, ClearedPlaceMiddle + offset, owner: null)
            ?? spawner.SpawnMinion("Monster_" + kind, region, ClearedPlaceMiddle + offset, owner: null)!;
        if (isStill) enemy.Stats.speed = enemy.Stats.attack = enemy.Stats.reach = enemy.Stats.chaseRange = 0;
        return enemy;
    }

    /// <summary>Damages a monster without pushing it away.</summary>
    public static void Damage(Monster monster, int amount) => monster.Damage(amount, isHeavy: false, monster.Position, knockbackFactor: 0, isCritical: false);

    public Texture TakePicture()
    {
        screen.Renderer.Draw();
        return screen.Renderer.TakeScreenshot();
    }

    /// <summary>Writes pictures of the middle of the screen into one file, in rows of at most 2640 pixels.</summary>
    /// <param name="focus">A point of the world that stays in the middle of the pictures. By default this is the camera's position.</param>
    /// <param name="beforeEach">Called with the picture's number before the frames that lead to it.</param>
    public void WriteStrip(string path, int pictureCount, int framesApart = 1, int width = 330, int height = 290,
        int pixelsBelowMiddle = 110, Vector2? focus = null, Action<int>? beforeEach = null)
    {
        (width, height, pixelsBelowMiddle) = (width / shrinkFactor, height / shrinkFactor, pixelsBelowMiddle / shrinkFactor);
        var pictures = pictureCount / keepEveryNthPicture;
        var columns = Math.Min(pictures, Math.Max(1, 2640 / width));
        var strip = new Texture(width * columns, height * ((pictures + columns - 1) / columns), "strip");
        for (var i = 0; i < pictureCount; i++)
        {
            beforeEach?.Invoke(i);
            var picture = i / keepEveryNthPicture;
            var isLeftOut = i % keepEveryNthPicture != keepEveryNthPicture - 1 || picture >= pictures;
            if (isLeftOut)
            {
                for (var frame = 0; frame < framesApart; frame++) PlayFrameWithoutDrawing();
                continue;
            }
            // If most frames are skipped, draw the last two, as PlayFrameWithoutDrawing requires.
            var framesToDraw = keepEveryNthPicture == 1 ? framesApart : Math.Min(framesApart, 2);
            for (var frame = framesToDraw; frame < framesApart; frame++) PlayFrameWithoutDrawing();
            PlayFrames(framesToDraw);
            var focusPx = focus is { } point ? (point - Field.FieldCamera!.Object.WorldPosition) * GameUnits.HtmlCellPx / shrinkFactor : default;
            var (left, bottom) = (picture % columns * width, strip.Height - (picture / columns + 1) * height);
            CopyMiddle(TakePicture(), strip, left, bottom, width, height, pixelsBelowMiddle, focusPx);
        }
        PictureFile.WritePng(strip, path);
    }

    /// <summary>Copies the part around the middle of a picture into a sheet. A line of one pixel separates it from its neighbours.</summary>
    /// <param name="left">Pixels between the left edge of the sheet and the copy. "bottom" is the same for the lower edge.</param>
    /// <param name="pixelsBelowMiddle">How far the copied part reaches below the middle of the picture.</param>
    public static void CopyMiddle(Texture picture, Texture sheet, int left, int bottom, int width, int height, int pixelsBelowMiddle,
        Vector2 shiftFromMiddlePx = default)
    {
        var fromX = (picture.Width - width) / 2 + (int)shiftFromMiddlePx.X;
        var fromY = picture.Height / 2 - pixelsBelowMiddle + (int)shiftFromMiddlePx.Y;
        for (var y = 1; y < height; y++)
            for (var x = 1; x < width; x++)
                sheet[left + x, bottom + y] = picture[Math.Clamp(fromX + x, 0, picture.Width - 1), Math.Clamp(fromY + y, 0, picture.Height - 1)];
    }

    public void Dispose() => screen.Dispose();
}
