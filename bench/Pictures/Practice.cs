using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Platform;
using Lampwarren.Game.DevTools.Practice;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.Start;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Pictures;

/// <summary>
/// "Practice [LANTERN]" opens the practice yard in a window. "Practice film DIR [SWORD [left]]" writes strips of the hero's moves, with
/// the enemy on his right or left, and a sheet of everything that he can hold and wear.
/// </summary>
public static class Practice
{
    public static void Run(string[] args)
    {
        if (args is ["film", var folder, ..])
        {
            FilmMoves(folder, args.ElementAtOrDefault(2) ?? "iron", args.Length > 3 ? -1 : 1);
            return;
        }
        var options = new ProgramOptions { Title = "Lampwarren: practice", DataFolder = Directory.CreateTempSubdirectory().FullName };
        GameProgram.Run(options, () =>
        {
            GameStart.Prepare();
            PracticeYard.Open(args.FirstOrDefault());
        });
    }

    private static void FilmMoves(string folder, string sword, int side)
    {
        Directory.CreateDirectory(folder);
        using var stage = new FilmStage();
        var hero = stage.Hero;
        var home = hero.Object.WorldPosition;
        hero.Object.Get<HeroGear>()!.SetWeapon(GearDB.IdxOf(GearDB.Weapon, sword));

        var beast = stage.AddMonster("Mush", new Vector2(1.05f * side, 0));
        // Disabled, the monster isn't even pushed away by hits.
        beast.IsEnabled = false;
        foreach (var (name, frames) in new[] { ("cut", 24), ("rise", 28), ("spin", 28), ("slam", 52) })
            stage.WriteStrip(Path.Combine(folder, name + ".png"), frames);
        beast.Object.Destroy();
        stage.PlayFrames(60);

        Input.ReportKeyDown(Key.LeftShift);
        stage.WriteStrip(Path.Combine(folder, "dash.png"), 32);
        Input.ReportKeyUp(Key.LeftShift);
        hero.Teleport(home);
        hero.Object.Get<HeroHealth>()!.Hurt(10, home + Vector2.UnitX);
        stage.WriteStrip(Path.Combine(folder, "hurt.png"), 32);
        // Move to a place without monsters: the sheet takes so long that they would come and beat the hero.
        stage.OpenYard(RegionId.Camp);
        WriteGearSheet(stage, Path.Combine(folder, "wear.png"));
    }

    /// <summary>Writes a sheet with one row for each tier: its sword, cape and pick in every motion.</summary>
    private static void WriteGearSheet(FilmStage stage, string path)
    {
        var hero = stage.Hero;
        var (gear, animator) = (hero.Object.Get<HeroGear>()!, hero.Object.GetInSelfOrChildren<HeroAnimator>()!);
        hero.IsEnabled = false;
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
                stage.PlayFrames(motions[i].Frames);
                FilmStage.CopyMiddle(stage.TakePicture(), sheet, i * Size, (Tiers - 1 - tier) * Size, Size, Size, 55);
            }
        }
        PictureFile.WritePng(sheet, path);
    }
}
