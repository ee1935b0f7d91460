using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Core.Popups;
using Lampwarren.Game.Core.Save;
using Lampwarren.Game.Core.Texts;
using Lampwarren.Game.DevTools.Practice;
using Lampwarren.Game.Field;
using Lampwarren.Game.Field.Loot;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.World;

namespace Lampwarren.Bench.Pictures;

/// <summary>
/// "Rewards [DIR [PICK [LANGUAGE]]]" films how the hero gets and loses things: breaking walls, a pick that is too weak, loot, a full bag,
/// fainting, and fetching the lost bag.
/// </summary>
[Command("Rewards")]
public static class RewardFilm
{
    private static GameField Field => GameField.Instance!;

    private static Vector2 HeroPosition => Field.Hero!.Object.WorldPosition;

    public static void Run(string[] args)
    {
        var folder = args.Length > 0 ? args[0] : "artifacts/pictures";
        Directory.CreateDirectory(folder);
        using var stage = new FilmStage();
        Loc.Set(args.ElementAtOrDefault(2) ?? "en");
        Field.Hero!.Object.Get<HeroGear>()!.SetPick(GearDB.IdxOf(GearDB.Pick, args.ElementAtOrDefault(1) ?? "stone"));

        // The hero digs by himself, and the broken wall's material flies to him.
        Face(new Vector2(4.8f, 4), Key.Right);
        stage.WriteStrip(Path.Combine(folder, "dig.png"), pictureCount: 96);
        Shoot("fly", pictures: 4, framesApart: 6);

        // An ore that is too hard for his pick.
        var rock = CellPos.FromPoint(HeroPosition + new Vector2(0.75f, 0));
        Field.World!.Set(rock.X, rock.Y, CellData.OreCell(ore: 6, WallType.Moss, regionNeed: 3));
        Face(HeroPosition - PracticeYard.Middle.Center, Key.Right);
        stage.WriteStrip(Path.Combine(folder, "clank.png"), pictureCount: 80);

        // Loot that appears beside him and flies into his bag. Reserve room for it first, because ShowLoot doesn't check whether the bag is full.
        Face(new Vector2(0, -3), Key.Left);
        var spot = HeroPosition + new Vector2(1.5f, 0.5f);
        var drops = Field.Drops!;
        drops.ReserveGear();
        drops.ShowLoot(spot,
            [FieldLootShow.Reward.Mat("iron", drops.ReserveMat("iron", 3, spot)), FieldLootShow.Reward.Mat("mob-jelly", drops.ReserveMat("mob-jelly", 1, spot)),
                FieldLootShow.Reward.Feather(1)], [GearDB.Make(GearDB.IdxOf(GearDB.Weapon, "iron"), staffGrade: 0)]);
        Shoot("loot", pictures: 10, framesApart: 14);

        // With a full bag, new things stay on the ground.
        Inventory.ForceAdd("copper", Inventory.Stack * Inventory.MatSlots);
        foreach (var (i, key) in new[] { "stone", "jade", "mob-bone", "moon" }.Index()) drops.MatFly(key, 2 + i, HeroPosition + new Vector2(i - 1.5f, -1));
        drops.AddGearDrop(GearDB.Make(GearDB.IdxOf(GearDB.Pick, "iron"), staffGrade: 0), HeroPosition + new Vector2(1.4f, 0), isPlacedByPlayer: false);
        Shoot("ground", pictures: 2, framesApart: 20);

        // The screen after a faint depends on what is in the bag, and on whether a bag from an earlier faint is still lost. Show all cases.
        Faint("faint-full");
        Field.Teleport(PracticeYard.Middle.Center + new Vector2(-1.5f, -3));
        Shoot("bag", pictures: 1, framesApart: 10);
        foreach (var key in new[] { "stone", "dirt", "moss" }) Inventory.ForceAdd(key, 1234);
        Field.Teleport(PracticeYard.Middle.Center + new Vector2(3, 3));
        Faint("faint-again");
        Faint("faint-old");
        Faint("faint-empty");

        // Puts the hero into the practice yard and turns him into a direction.
        void Face(Vector2 offsetFromMiddle, Key direction)
        {
            Field.Teleport(PracticeYard.Middle.Center + offsetFromMiddle);
            Input.ReportKeyDown(direction);
            stage.PlayFrames(4);
            Input.ReportKeyUp(direction);
        }

        void Shoot(string name, int pictures, int framesApart)
        {
            for (var i = 0; i < pictures; i++)
            {
                stage.PlayFrames(framesApart);
                PictureFile.WritePng(stage.TakePicture(), Path.Combine(folder, pictures == 1 ? name + ".png" : $"{name}-{i}.png"));
            }
        }

        void Faint(string name)
        {
            Field.HeroHealth!.Smite(HeroPosition);
            stage.PlayFrames(20);
            Shoot(name, pictures: 1, framesApart: 2);
            PopupManager.Instance.FindOpen<FaintPopup>()!.dropButton.onTap!();
            stage.PlayFrames(150);
        }
    }
}
