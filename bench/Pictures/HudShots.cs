using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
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
/// Takes pictures of the heads-up display in all languages, in the widest and the slimmest window, and of every mission.
/// Argument: folder.
/// </summary>
public static class HudShots
{
    public static void Run(string[] args)
    {
        var folder = args.Length > 0 ? args[0] : "artifacts/pictures";
        Directory.CreateDirectory(folder);
        foreach (var height in (int[])[Offscreen.Height, 1667])
        {
            using var stage = new Offscreen(height);
            var field = CaveShots.OpenField(7);
            Wait(3);
            foreach (var code in Loc.Codes)
            {
                Loc.Set(code);
                Wait(30);
                Shoot("camp");
                var hud = FieldHud.Instance!;
                hud.Toast(Loc.Get("hud_mission_done", Loc.Get("mission_reward_gems", 30)), Loc.Get("hud_mission_icon_map"), () => { });
                hud.Banner(field.RegionName, 3);
                hud.LevelTitle("Lv. 2", CampLevels.Get(4).FormatText("camplv_add_atk5"));
                Wait(40);
                Shoot("messages");
                Wait(300);
            }
            if (height == Offscreen.Height) Missions();
            Travel();
            if (height != Offscreen.Height) continue;
            Walls();
            Words();

            // Only the last picture counts.
            void Wait(int frames, float step = 1f / 60)
            {
                for (var i = 0; i < frames; i++) stage.SkipFrame(step);
                stage.Frame();
            }

            void Shoot(string name)
            {
                stage.Renderer.Draw();
                PictureFile.WritePng(stage.Renderer.Screenshot(), Path.Combine(folder, $"{name}-{Loc.Lang}-{height}.png"));
            }

            // Far from home: a known map with all that can stand on it, little health, and a dash.
            void Travel()
            {
                var data = UserDataManager.Instance.Data;
                data.Inventory.Accs.Add(Inventory.NewItem(AccBalance.All.First(static a => a.Fix == "dash").Idx));
                data.Inventory.AccOn2 = data.Inventory.Accs[^1].Id;
                Inventory.NotifyChanged();
                var at = new Vector2(965, 1130);
                for (var y = -6; y <= 6; y++)
                    for (var x = -3; x <= 3; x++) field.World!.Set((int)at.X + x, (int)at.Y + y, CellData.Floor);
                for (var y = -40; y < 40; y++)
                    for (var x = -40; x < 22; x++) field.Sight!.MarkSeen((int)at.X + x, (int)at.Y + y);
                field.Hero!.Object.WorldPosition = at;
                data.Camp.Waypoints = [new Waypoint { X = at.X - 14, Y = at.Y + 9 }];
                field.Save!.Data.ShrineAwake.Add("s1");
                MissionTracker.DebugJump(33);
                foreach (var code in Loc.Codes)
                {
                    Loc.Set(code);
                    Wait(50);
                    field.HeroHealth!.Restore(0.25f * field.HeroHealth.MaxHp);
                    Wait(1);
                    Shoot("travel");
                }
            }

            // Every panel: what it looks like on the way and when it can be claimed.
            void Missions() => Columns("missions", 360, 150, 0, Offscreen.Height - 305, MissionBalance.Count, static i =>
            {
                MissionTracker.DebugJump(i);
                // The last ones wait to be claimed, as all do in the end.
                UserDataManager.Instance.Data.Camp.MissionReady = i >= MissionBalance.Count - 3;
            });

            // What the strip says of walls that the first pick can't break, of those that none can, and of all ores.
            void Walls()
            {
                field.Spawner!.IsEnabled = false;
                field.Spawner.ClearNear(static _ => true);
                var hero = CellPos.FromPoint(field.Hero!.Object.WorldPosition);
                CellData[] walls = [.. Enum.GetValues<WallType>().Skip(1).Select(static t => CellData.Wall(t, (int)t % 10)),
                    .. Enumerable.Range(2, 9).Select(static ore => CellData.OreCell(ore, WallType.Stone, 0))];
                Columns("walls", 600, 60, 75, 425, walls.Length, i =>
                {
                    field.Hero.Object.WorldPosition = hero.Center;
                    field.World!.Set(hero.X, hero.Y - 1, walls[i]);
                    // Only who has turned to a hard wall and stands is told of it.
                    Input.ReportStick(new Vector2(0, -1));
                    Wait(3);
                    Input.ReportStick(default);
                });
            }

            // What is said over the field.
            void Words()
            {
                var hud = FieldHud.Instance!;
                Columns("ribbons", 600, 110, 75, Offscreen.Height - 404, FieldWords.Ribbons().Length, i => hud.Banner(FieldWords.Ribbons()[i], 3));
                Columns("toasts", 700, 140, 25, 480, FieldWords.Toasts().Length, i => hud.Toast(FieldWords.Toasts()[i], 3));
                var above = new Vector2(0, 2.2f);
                Columns("sentences", 750, 130, 0, 770, FieldWords.Sentences().Length, i =>
                {
                    while (FieldText.Instance!.HasTag("sentence")) Wait(30);
                    FieldText.Show(field.Hero!.Object.WorldPosition + above, FieldWords.Sentences()[i], FieldText.Gold, big: true, "sentence");
                    // It pops up larger.
                    Wait(12);
                });
            }

            // The same part of the screen for each thing, in columns.
            void Columns(string name, int w, int h, int x0, int y0, int count, Action<int> show)
            {
                const int Rows = 12;
                foreach (var code in Loc.Codes)
                {
                    Loc.Set(code);
                    var sheet = new Texture(w * ((count + Rows - 1) / Rows), h * Rows, name);
                    for (var i = 0; i < count; i++)
                    {
                        show(i);
                        Wait(1, 0.35f);
                        stage.Renderer.Draw();
                        var shot = stage.Renderer.Screenshot();
                        var (left, bottom) = (i / Rows * w, (Rows - 1 - i % Rows) * h);
                        for (var y = 0; y < h; y++)
                            for (var x = 0; x < w; x++) sheet[left + x, bottom + y] = shot[x0 + x, y0 + y];
                    }
                    PictureFile.WritePng(sheet, Path.Combine(folder, $"{name}-{code}.png"));
                }
            }
        }
    }
}
