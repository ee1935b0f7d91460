/*
 * Plays the forest shrine and then each frost shrine through their stages in an off-screen game,
 * and saves a PNG at each stage. Go places the hero, Clear and the statue loop deal the hits, Wait
 * lets game time pass, and Shoot takes the picture. They share one field and one stage, so the
 * order of the calls matters: a picture shows what the calls before it have left behind.
 */
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.DevTools;
using Lampwarren.Game.Field;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.World;

namespace Lampwarren.Bench;

/// <summary>"ShrineFilm DIR" takes pictures of the forest and frost shrines as they are freed, woken and awake.</summary>
public static class ShrineFilm
{
    public static void Run(string[] args)
    {
        var folder = Directory.CreateDirectory(args[0]).FullName;
        using var stage = new Offscreen();
        var field = CaveShots.OpenField(7, dark: true);
        field.Spawner!.Enabled = false;
        LightShots.TakeLantern(LanternBalance.Basic);
        CheatFlags.NoAttack = true;
        stage.Frame();

        var forest = FieldShrineMaps.Shrines[0];
        Go(forest.Ax, forest.Ay - 1.6f);
        Shoot("forest-0");
        // Copied to an array before the first hit, so that the indexes 0 to 2 keep their meaning
        // while bushes are cleared. The shrine needs at least three bushes.
        var bushes = field.Hazards!.All.Where(h => h.Shrine == forest.Id).ToArray();
        Clear(bushes[0]);
        Shoot("forest-1");
        Clear(bushes[1]);
        Clear(bushes[2]);
        Shoot("forest-2");
        Wait(1.5f);
        Shoot("forest-3");
        field.Shrines!.WakeShrine();
        // Gives 4, 5 and 6: pictures about 0.7, 1.4 and 2.1 seconds after the shrine was woken.
        foreach (var i in Enumerable.Range(4, 3))
        {
            Wait(0.7f);
            Shoot($"forest-{i}");
        }
        Wait(5);
        Shoot("forest-7");

        foreach (var frost in FieldShrineMaps.Frosts)
        {
            Go(frost.Ax + 1, frost.Ay - 1.3f);
            Shoot($"{frost.Id}-0");
            var n = 1;
            // The casts turn the position into a cell, for example 12.7 into 12, and Has tells
            // whether this cell belongs to the shrine.
            foreach (var statue in field.Hazards.All.Where(h => h.RotOf != null && frost.Has((int)h.HitPos.X, (int)h.HitPos.Y)))
            {
                while (statue.Targetable)
                {
                    statue.Hit(1, false, default);
                    Wait(0.4f);
                }
                Shoot($"{frost.Id}-{n++}");
            }
            Wait(0.4f);
            Shoot($"{frost.Id}-8");
            Wait(0.8f);
            Shoot($"{frost.Id}-9");
            // Otherwise an open popup could still cover the pictures of the next shrine.
            PopupManager.Instance.CloseAll();
        }

        void Clear(IFieldHittable bush)
        {
            for (var i = 0; i < FieldShrineMaps.BushHits; i++) bush.Hit(1, false, default);
            Wait(0.3f);
        }

        void Go(float x, float y)
        {
            field.Teleport(new Vector2(x, y));
            // Until the region's name is gone.
            Wait(4);
        }

        void Wait(float seconds)
        {
            for (var end = Clock.UnscaledTime + seconds; Clock.UnscaledTime < end;)
            {
                // Refilled before each step, so that the hero survives long waits.
                field.HeroHealth!.SetMax(1_000_000, fill: true);
                FrameLoop.Step(1f / 60);
                FrameLoop.Finish();
            }
        }

        void Shoot(string name)
        {
            stage.Frame();
            stage.Renderer.Draw();
            PictureFile.WritePng(stage.Renderer.Screenshot(), Path.Combine(folder, name + ".png"));
        }
    }
}
