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
/// the enemy on his right or left, and a sheet of everything that he can hold and wear. LANTERN and SWORD are ids, such as "frost" and "iron".
/// </summary>
[Command("Practice")]
public static class PracticeYardViewer
{
    public static void Run(string[] args)
    {
        // The words are: film DIR [SWORD [left]].
        if (args is ["film", var folder, ..])
        {
            FilmHeroMoves(folder, sword: args.ElementAtOrDefault(2) ?? "iron", isEnemyOnLeft: args.Length > 3);
            return;
        }
        var options = new ProgramOptions { Title = "Lampwarren: practice", DataFolder = Directory.CreateTempSubdirectory().FullName };
        GameProgram.Run(options, () =>
        {
            GameStart.PrepareForFirstScene();
            PracticeYard.Open(lantern: args.FirstOrDefault());
        });
    }

    private static void FilmHeroMoves(string folder, string sword, bool isEnemyOnLeft)
    {
        Directory.CreateDirectory(folder);
        using var stage = new FilmStage();
        var hero = stage.Hero;
        var home = hero.Object.WorldPosition;
        hero.Object.Get<HeroGear>()!.SetWeapon(GearDB.IdxOf(GearDB.Weapon, sword));

        var monster = stage.AddMonster("Mush", new Vector2(isEnemyOnLeft ? -1.05f : 1.05f, 0));
        // Disabled, the monster isn't even pushed away by hits.
        monster.IsEnabled = false;
        // The hero attacks by himself. His combo consists of four moves, which take this many frames.
        foreach (var (name, frames) in new[] { ("cut", 24), ("rise", 28), ("spin", 28), ("slam", 52) })
            stage.WriteStrip(Path.Combine(folder, name + ".png"), pictureCount: frames);
        monster.Object.Destroy();
        stage.PlayFrames(60);

        Input.ReportKeyDown(Key.LeftShift);
        stage.WriteStrip(Path.Combine(folder, "dash.png"), pictureCount: 32);
        Input.ReportKeyUp(Key.LeftShift);
        hero.Teleport(home);
        hero.Object.Get<HeroHealth>()!.Hurt(10, home + Vector2.UnitX);
        stage.WriteStrip(Path.Combine(folder, "hurt.png"), pictureCount: 32);
        // Move to a place without monsters: the sheet takes so long that they would come and beat the hero.
        stage.CarveEmptyPlaceAndGoThere(RegionId.Camp);
        WriteSheetOfWornGear(stage, Path.Combine(folder, "wear.png"));
    }

    /// <summary>Writes a sheet with one row for each tier: its sword, cape and pick in every motion.</summary>
    private static void WriteSheetOfWornGear(FilmStage stage, string path)
    {
        var hero = stage.Hero;
        var (gear, animator) = (hero.Object.Get<HeroGear>()!, hero.Object.GetInSelfOrChildren<HeroAnimator>()!);
        hero.IsEnabled = false;
        // Each motion, and how many frames after its beginning the picture is taken. Some motions are shown at two moments.
        (Action Play, int Frame)[] motions =
        [
            (() => animator.Face(Facing.Front), 10), (() => animator.Face(Facing.Left), 10), (animator.Move, 12),
            (Mine, 8), (Mine, 15), (() => animator.MineWalk(speed: 1, elapsed: 0), 9),
            (() => Attack(0), 10), (() => Attack(0), 17), (() => Attack(1), 19), (() => Attack(2), 14), (() => Attack(2), 16),
            (() => Attack(3), 28), (() => Attack(3), 39),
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
                stage.PlayFrames(motions[i].Frame);
                FilmStage.CopyMiddle(stage.TakePicture(), sheet, i * Size, (Tiers - 1 - tier) * Size, Size, Size, pixelsBelowMiddle: 55);
            }
        }
        PictureFile.WritePng(sheet, path);

        void Mine() => animator.Mine(speed: 1, elapsed: 0);

        void Attack(int moveOfCombo) => animator.Attack(moveOfCombo, speed: 1);
    }
}
