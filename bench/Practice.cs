using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.DevTools.Practice;
using Lampwarren.Game.Field;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Start;
using Lampwarren.Game.World;

namespace Lampwarren.Bench;

/// <summary>
/// "Practice" opens the practice yard in a window, "Practice film DIR" writes strips of the hero's moves and a sheet of all
/// that he can hold and wear; a third argument names his sword, a fourth puts the foe on his left.
/// </summary>
public static class Practice
{
    /// <summary>Pixels of one picture of a strip, and how many stand side by side.</summary>
    private const int Width = 330, Height = 290, Columns = 8;

    public static void Run(string[] args)
    {
        if (args is ["film", var folder, ..])
        {
            Film(folder, args.ElementAtOrDefault(2) ?? "iron", args.Length > 3 ? -1 : 1);
            return;
        }
        var options = new ProgramOptions { Title = "Lampwarren: practice", DataFolder = Directory.CreateTempSubdirectory().FullName };
        GameProgram.Run(options, () =>
        {
            GameStart.Prepare();
            PracticeYard.Open();
        });
    }

    private static void Film(string folder, string sword, int side)
    {
        Directory.CreateDirectory(folder);
        using var stage = new Offscreen();
        GameStart.Prepare();
        PracticeYard.Open();
        for (var i = 0; i < 10; i++) stage.Frame();
        var hero = GameField.Instance!.Hero!;
        var home = hero.Object.WorldPosition;
        hero.Object.Get<HeroGear>()!.SetWeapon(GearDB.IdxOf(GearDB.Weapon, sword));

        // Held fast, so that it stays within reach.
        var beast = GameField.Instance.Spawner!.SpawnRig("Mush", false, RegionId.Hell, home + new Vector2(1.05f * side, 0), null)!;
        beast.Enabled = false;
        foreach (var (name, frames) in new[] { ("cut", 24), ("rise", 28), ("spin", 28), ("slam", 52) })
            Strip(stage, Path.Combine(folder, name + ".png"), frames);
        beast.Object.Destroy();
        for (var i = 0; i < 60; i++) stage.Frame();

        Input.KeyDown(Key.LeftShift);
        Strip(stage, Path.Combine(folder, "dash.png"), 32);
        Input.KeyUp(Key.LeftShift);
        hero.Teleport(home);
        hero.Object.Get<HeroHealth>()!.Hurt(10, home + Vector2.UnitX);
        Strip(stage, Path.Combine(folder, "hurt.png"), 32);
        Dress(stage, Path.Combine(folder, "wear.png"));
    }

    /// <summary>A row for each tier: its sword, cape and pick in every motion.</summary>
    private static void Dress(Offscreen stage, string path)
    {
        var hero = GameField.Instance!.Hero!;
        var (gear, animator) = (hero.Object.Get<HeroGear>()!, hero.Object.GetBelow<HeroAnimator>()!);
        hero.Enabled = false;
        (Action Play, int Frames)[] motions =
        [
            (() => animator.Face(Facing.Front), 10), (() => animator.Face(Facing.Left), 10), (animator.Move, 12),
            (() => animator.Mine(1, 0), 8), (() => animator.Mine(1, 0), 15), (() => animator.MineWalk(1, 0), 9),
            (() => animator.Attack(0, 1), 10), (() => animator.Attack(0, 1), 17), (() => animator.Attack(1, 1), 19),
            (() => animator.Attack(2, 1), 14), (() => animator.Attack(2, 1), 16),
            (() => animator.Attack(3, 1), 28), (() => animator.Attack(3, 1), 39),
            (animator.Dash, 12), (animator.Die, 110),
        ];
        const int Size = 150, Tiers = 11;
        var sheet = new Texture(Size * motions.Length, Size * Tiers, "sheet");
        for (var tier = 0; tier < Tiers; tier++)
        {
            gear.SetWeapon(GearDB.Chain(GearDB.Weapon, tier)?.idx ?? 0);
            gear.SetPick(GearDB.Chain(GearDB.Pick, tier)?.idx ?? 0);
            gear.SetCape(GearDB.Chain(GearDB.Armor, tier)?.idx ?? 0);
            for (var i = 0; i < motions.Length; i++)
            {
                animator.Idle();
                animator.Face(Facing.Right);
                motions[i].Play();
                for (var frame = 0; frame < motions[i].Frames; frame++) stage.Frame();
                stage.Renderer.Draw();
                Copy(stage.Renderer.Screenshot(), sheet, i * Size, (Tiers - 1 - tier) * Size, Size, Size, 55);
            }
        }
        PictureFile.WritePng(sheet, path);
    }

    /// <summary>So many frames, each as the middle of the screen shows it.</summary>
    internal static void Strip(Offscreen stage, string path, int frames)
    {
        var strip = new Texture(Width * Columns, Height * ((frames + Columns - 1) / Columns), "strip");
        for (var i = 0; i < frames; i++)
        {
            stage.Frame();
            stage.Renderer.Draw();
            var (left, bottom) = (i % Columns * Width, strip.Height - (i / Columns + 1) * Height);
            Copy(stage.Renderer.Screenshot(), strip, left, bottom, Width, Height, 110);
        }
        PictureFile.WritePng(strip, path);
    }

    /// <summary>The part of the screen around the hero.</summary>
    private static void Copy(Texture from, Texture to, int left, int bottom, int width, int height, int below)
    {
        var (fromX, fromY) = ((from.Width - width) / 2, from.Height / 2 - below);
        for (var y = 1; y < height; y++)
            for (var x = 1; x < width; x++) to[left + x, bottom + y] = from[fromX + x, fromY + y];
    }
}
