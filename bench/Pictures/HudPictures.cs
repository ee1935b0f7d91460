using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Effects;
using Lampwarren.Game.Field.Missions;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Camp;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Rules.Missions;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Pictures;

/// <summary>
/// "HudShots [DIR]" takes pictures of the heads-up display in all languages, in the widest and in the narrowest window, and of every
/// mission, every message and the names of walls.
/// </summary>
[Command("HudShots")]
public static class HudPictures
{
    /// <summary>The game is always 750 design pixels wide. In the narrowest window it is this high.</summary>
    private const int TallWindowHeightPx = 1667;

    private static Offscreen screen = null!;
    private static GameField field = null!;
    private static string folder = "";

    public static void Run(string[] args)
    {
        folder = Directory.CreateDirectory(args.Length > 0 ? args[0] : "artifacts/pictures").FullName;
        foreach (var height in (int[])[Offscreen.HeightPx, TallWindowHeightPx])
        {
            using (screen = new Offscreen(height))
            {
                field = CavePictures.OpenField(7);
                PlayFrames(3);
                TakeHudPicturesInCamp(height);
                // Sheets look the same in all windows, so write them only once. Write the missions while the camp is behind them.
                var writesSheets = height == Offscreen.HeightPx;
                if (writesSheets) WriteMissionSheets();
                TakeHudPicturesFarFromCamp(height);
                if (writesSheets)
                {
                    WriteWallNameSheets();
                    WriteMessageSheets();
                }
            }
        }
    }

    /// <summary>Plays some frames and draws only the last of them.</summary>
    private static void PlayFrames(int frames, float secondsPerFrame = 1f / 60)
    {
        for (var i = 0; i < frames; i++) screen.PlayFrameWithoutDrawing(secondsPerFrame);
        screen.DrawFrame();
    }

    private static void WritePicture(string name, int windowHeight)
    {
        screen.Renderer.Draw();
        PictureFile.WritePng(screen.Renderer.TakeScreenshot(), Path.Combine(folder, $"{name}-{Loc.Lang}-{windowHeight}.png"));
    }

    /// <summary>Takes pictures of the camp, without messages and with all of them at the same time.</summary>
    private static void TakeHudPicturesInCamp(int windowHeight)
    {
        foreach (var code in Loc.Codes)
        {
            Loc.Set(code);
            PlayFrames(30);
            WritePicture("camp", windowHeight);
            var hud = FieldHud.Instance!;
            hud.Toast(Loc.Get("hud_mission_done", Loc.Get("mission_reward_gems", 30)), Loc.Get("hud_mission_icon_map"), () => { });
            hud.Banner(field.RegionName, seconds: 3);
            // An example: the number and the text below it needn't belong to the same level.
            hud.LevelTitle("Lv. 2", CampLevels.Get(4).FormatText("camplv_add_atk5"));
            PlayFrames(40);
            WritePicture("messages", windowHeight);
            // Wait until all messages have disappeared.
            PlayFrames(300);
        }
    }

    private static void TakeHudPicturesFarFromCamp(int windowHeight)
    {
        var data = UserDataManager.Instance.Data;
        // The dash button appears for a hero who wears this accessory.
        data.Inventory.Accs.Add(Inventory.NewItem(AccBalance.All.First(static a => a.Fix == "dash").Idx));
        data.Inventory.AccOn2 = data.Inventory.Accs[^1].Id;
        Inventory.NotifyChanged();
        // Open the ground around the hero and explore a part of the map.
        var at = new Vector2(965, 1130);
        for (var y = -6; y <= 6; y++)
            for (var x = -3; x <= 3; x++) field.World!.Set((int)at.X + x, (int)at.Y + y, CellData.Floor);
        for (var y = -40; y < 40; y++)
            for (var x = -40; x < 22; x++) field.Sight!.MarkSeen((int)at.X + x, (int)at.Y + y);
        field.Hero!.Object.WorldPosition = at;
        // The map marks the player's pin and an awake shrine. The mission is one from the middle of the game.
        data.Camp.Waypoints = [new Waypoint { X = at.X - 14, Y = at.Y + 9 }];
        field.Save!.Data.ShrineAwake.Add("s1");
        MissionTracker.DebugJump(33);
        foreach (var code in Loc.Codes)
        {
            Loc.Set(code);
            PlayFrames(50);
            // A quarter of the health makes the display warn the player.
            field.HeroHealth!.Restore(0.25f * field.HeroHealth.MaxHp);
            PlayFrames(1);
            WritePicture("travel", windowHeight);
        }
    }

    /// <summary>Writes the panel of each mission. The last three are completed and wait for a tap on their rewards.</summary>
    private static void WriteMissionSheets() =>
        WriteScreenPartSheets("missions", part: new(0, Offscreen.HeightPx - 305, 360, 150), MissionBalance.Count, static i =>
    {
        MissionTracker.DebugJump(i);
        UserDataManager.Instance.Data.Camp.MissionReady = i >= MissionBalance.Count - 3;
    });

    /// <summary>Writes the names of all walls and ores, each with its hit points or with the pick that it needs.</summary>
    private static void WriteWallNameSheets()
    {
        field.Spawner!.IsEnabled = false;
        field.Spawner.ClearNear(static _ => true);
        var heroCell = CellPos.FromPoint(field.Hero!.Object.WorldPosition);
        // Skip WallType.None. The walls need picks of all tiers from 0 to 9, so that the sheet names all picks.
        CellData[] walls = [.. Enum.GetValues<WallType>().Skip(1).Select(static t => CellData.Wall(t, need: (int)t % 10)),
            .. Enumerable.Range(2, 9).Select(static ore => CellData.OreCell(ore, WallType.Stone, regionNeed: 0))];
        WriteScreenPartSheets("walls", part: new(75, 425, 600, 60), walls.Length, i =>
        {
            field.Hero.Object.WorldPosition = heroCell.Center;
            field.World!.Set(heroCell.X, heroCell.Y - 1, walls[i]);
            // The name of a hard wall appears only when the hero has turned to it and stands still.
            Input.ReportStick(new Vector2(0, -1));
            PlayFrames(3);
            Input.ReportStick(default);
        });
    }

    private static void WriteMessageSheets()
    {
        var hud = FieldHud.Instance!;
        WriteScreenPartSheets("ribbons", part: new(75, Offscreen.HeightPx - 404, 600, 110), FieldMessages.GetBannerTexts().Length,
            i => hud.Banner(FieldMessages.GetBannerTexts()[i], seconds: 3));
        WriteScreenPartSheets("toasts", part: new(25, 480, 700, 140), FieldMessages.GetToastTexts().Length, i =>
            hud.Toast(FieldMessages.GetToastTexts()[i], seconds: 3));
        var aboveHero = new Vector2(0, 2.2f);
        WriteScreenPartSheets("sentences", part: new(0, 770, 750, 130), FieldMessages.GetTextsFloatingInCave().Length, i =>
        {
            while (FieldText.Instance!.HasTag("sentence")) PlayFrames(30);
            var text = FieldMessages.GetTextsFloatingInCave()[i];
            FieldText.Show(field.Hero!.Object.WorldPosition + aboveHero, text, FieldText.Gold, big: true, "sentence");
            // Wait until the text has shrunk to its final size.
            PlayFrames(12);
        });
    }

    /// <summary>Writes a sheet for each language. It contains the same part of the screen for every item, in columns.</summary>
    /// <param name="part">The part of the screen, in pixels from its lower left corner.</param>
    /// <param name="show">Shows the item with this index.</param>
    private static void WriteScreenPartSheets(string name, RectInt part, int count, Action<int> show)
    {
        const int Rows = 12;
        foreach (var code in Loc.Codes)
        {
            Loc.Set(code);
            var sheet = new Texture(part.Width * ((count + Rows - 1) / Rows), part.Height * Rows, name);
            for (var i = 0; i < count; i++)
            {
                show(i);
                // One long frame completes the movement with which most messages appear.
                PlayFrames(frames: 1, secondsPerFrame: 0.35f);
                screen.Renderer.Draw();
                var picture = screen.Renderer.TakeScreenshot();
                var (left, bottom) = (i / Rows * part.Width, (Rows - 1 - i % Rows) * part.Height);
                for (var y = 0; y < part.Height; y++)
                    for (var x = 0; x < part.Width; x++) sheet[left + x, bottom + y] = picture[part.X + x, part.Y + y];
            }
            PictureFile.WritePng(sheet, Path.Combine(folder, $"{name}-{code}.png"));
        }
    }

    private readonly record struct RectInt(int X, int Y, int Width, int Height);
}
