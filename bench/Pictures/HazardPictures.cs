using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.DevTools;
using Lampwarren.Game.Field;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Pictures;

/// <summary>
/// "HazardShots DIR [storms]" takes pictures of the dangers in the cave: the storms of desert and hell from beginning to end, the heat
/// of lava, poison, and one hazard of each kind at its natural position. With "storms" it takes only the storms.
/// </summary>
[Command("HazardShots")]
public static class HazardPictures
{
    public static void Run(string[] args)
    {
        var folder = args.GetRequired(0);
        Directory.CreateDirectory(folder);
        using var stage = new Offscreen();
        var field = CavePictures.OpenField(seed: 7, isDark: true);
        field.Spawner!.IsEnabled = false;
        LightPictures.EquipLantern(LanternBalance.Basic);
        CheatFlags.NoAttack = true;
        stage.DrawFrame();
        var hazards = field.Hazards!;

        // Every 14 seconds a sandstorm blows, from the 11th second to the end. A warning appears one second before it.
        OpenCave(1000, 880);
        Shoot("sand-hint");
        ShootStorm("sand", 10.4f, 11.15f, 12, 12.05f, 13.9f, 14.2f);
        // Every 16 seconds a heat wave comes, from the 13th second to the end. This is the second one.
        OpenCave(1000, 700);
        Shoot("heat-hint");
        ShootStorm("heat", 28.4f, 29.15f, 30, 30.05f, 31.9f);
        if (args.Contains("storms")) return;
        // Lava beside the hero makes the edges of the view red.
        for (var y = 698; y < 701; y++)
            for (var x = 996; x < 1000; x++) field.World!.Set(x, y, new CellData { FloorKind = FloorKind.Lava });
        Wait(1);
        Shoot("lava");

        OpenCave(1000, 1110);
        // An elite leaves a cloud, which poisons the hero.
        var moss = field.Spawner.regions[(int)RegionId.Moss];
        var elite = MonsterPictures.AddMonster(field, moss.elite!, moss, field.Hero!.Object.WorldPosition + new Vector2(1.2f, 0.6f), asleep: false);
        hazards.AddEliteCloud(elite, radiusPx: 150, lifetime: 3);
        Wait(0.1f);
        Shoot("cloud-0");
        Wait(1);
        Shoot("cloud-1");
        Wait(2.5f);
        Shoot("poison");
        elite.Object.Destroy();

        foreach (var (kind, x, y) in ((string, float, float)[])[("Vine", 1000, 1110), ("Spore", 1000, 1110), ("Gas", 1000, 1110),
            ("Honey", 1000, 1200), ("Sand", 1000, 850), ("Thin", 700, 1000), ("Roll", 700, 1000), ("Statue", 700, 1000),
            ("Tower", 1300, 1000), ("Vent", 900, 680)])
        {
            field.Teleport(new Vector2(x, y));
            Wait(0.3f);
            if (!hazards.NearestOf(kind, new Vector2(x, y), out var at))
            {
                Console.WriteLine($"There is no {kind} near {x}, {y}. Hazards there: {hazards.DebugCounts()}");
                continue;
            }
            field.Teleport(at + new Vector2(0, -1.8f));
            Wait(1);
            Shoot("kind-" + kind);
            Wait(0.7f);
            Shoot("kind-" + kind + "-later");
        }

        void OpenCave(int x, int y)
        {
            LightPictures.CarveCave(field, x, y);
            field.Teleport(new Vector2(x, y));
            Wait(0.3f);
        }

        // The times are seconds of the clock that controls all storms. It started when the field opened.
        void ShootStorm(string name, params float[] times)
        {
            for (var i = 0; i < times.Length; i++)
            {
                Wait(new Instant(times[i]) - hazards.Time);
                Shoot($"{name}-{i}");
            }
        }

        void Wait(float seconds)
        {
            for (var end = Clock.Time + seconds; Clock.Time < end;)
            {
                field.HeroHealth!.SetMax(1_000_000, fill: true);
                stage.PlayFrameWithoutDrawing();
            }
        }

        void Shoot(string name)
        {
            stage.DrawFrame();
            stage.Renderer.Draw();
            PictureFile.WritePng(stage.Renderer.TakeScreenshot(), Path.Combine(folder, name + ".png"));
        }
    }
}
