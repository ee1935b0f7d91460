using Lampwarren.Engine.Drawing;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Hero.Staff;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Pictures;

/// <summary>
/// "StaffFilm DIR [KIND …]" writes a strip of each staff's spell from beginning to end. Without KIND it also writes a sheet that shows how
/// the hero holds the staffs.
/// </summary>
public static class StaffFilm
{
    public static void Run(string[] args)
    {
        var folder = args.GetRequired(0);
        Directory.CreateDirectory(folder);
        using var stage = new FilmStage();
        FilmSpells(stage, folder, args[1..]);
        if (args.Length == 1) WriteSheetOfHeldStaffs(stage, Path.Combine(folder, "held.png"));
    }

    /// <param name="staffIds">Films only the spells of these staffs. Films all if it is empty.</param>
    internal static void FilmSpells(FilmStage stage, string folder, params string[] staffIds)
    {
        stage.CarveEmptyPlaceAndGoThere(RegionId.Camp);
        foreach (var kind in StaffBalance.Kinds.Where(k => staffIds.Length == 0 || staffIds.Contains(k.Id)))
        {
            var staff = stage.Hero.Object.Get<HeroStaff>()!;
            stage.Hero.Teleport(stage.ClearedPlaceMiddle + new Vector2(-1.4f, -0.4f));
            // SetWeapon changes what the hero holds, and Kind changes which spell he casts.
            stage.Hero.Object.Get<HeroGear>()!.SetWeapon(kind.Idx);
            staff.Kind = kind.Id;
            stage.PlayFrames(30);
            stage.Field.Mana.Refill(share: 1);
            var enemy = stage.AddMonster("Mush", new Vector2(1.2f, 0));
            var path = Path.Combine(folder, kind.Id + ".png");
            stage.WriteStrip(path, pictureCount: 40, framesApart: 3, width: 330, height: 250, pixelsBelowMiddle: 90, stage.ClearedPlaceMiddle,
                beforeEach: shot =>
            {
                // Take the mana away after the first cast, so that the hero doesn't cast again.
                if (shot > 5) stage.Field.Mana.Cur = 0;
            });
            enemy.Object.Destroy();
            staff.Clear();
            stage.PlayFrames(5);
        }
    }

    /// <summary>Writes a sheet with one row for each staff: standing, running, digging, dashing and striking.</summary>
    private static void WriteSheetOfHeldStaffs(FilmStage stage, string path)
    {
        var (hero, kinds) = (stage.Hero, StaffBalance.Kinds);
        var animator = hero.Object.GetInSelfOrChildren<HeroAnimator>()!;
        hero.IsEnabled = false;
        // Each motion, and how many frames after its beginning the picture is taken.
        (Action Play, int Frame)[] motions =
        [
            (() => animator.Face(Facing.Front), 20), (() => animator.Face(Facing.Right), 40), (() => animator.Face(Facing.Left), 40),
            (animator.Move, 8), (animator.Move, 14), (animator.Move, 20),
            (() => animator.MineWalk(speed: 1, elapsed: 0), 9), (() => animator.Mine(speed: 1, elapsed: 0), 15),
            (animator.Dash, 12), (() => animator.Attack(stage: 0, speed: 1), 17),
        ];
        const int Size = 170;
        var sheet = new Texture(Size * motions.Length, Size * kinds.Length, "sheet");
        for (var row = 0; row < kinds.Length; row++)
        {
            hero.Object.Get<HeroGear>()!.SetWeapon(kinds[row].Idx);
            hero.Object.Get<HeroStaff>()!.Kind = kinds[row].Id;
            for (var i = 0; i < motions.Length; i++)
            {
                animator.Idle();
                animator.Face(Facing.Right);
                motions[i].Play();
                stage.PlayFrames(motions[i].Frame);
                FilmStage.CopyMiddle(stage.TakePicture(), sheet, i * Size, (kinds.Length - 1 - row) * Size, Size, Size, pixelsBelowMiddle: 55);
            }
        }
        PictureFile.WritePng(sheet, path);
    }
}
