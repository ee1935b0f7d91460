using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Screens.Controls;
using static Lampwarren.Engine.Ui.Widgets;
using static Lampwarren.Game.Screens.Controls.Kit;

namespace Lampwarren.Game.Hud;

// Quick slots over the dash button, and what still works beside them.
internal static partial class HudScreen
{
    private static UiRect BuildPotions(out HudPotions p)
    {
        p = new HudPotions
        {
            slots = new Button[2], bottles = new Image[2], cools = new Image[2], counts = new Label[2], badges = new Engine.Scenes.SceneObject[2],
            plus = new Engine.Scenes.SceneObject[2], chips = new Engine.Scenes.SceneObject[4], chipBottles = new Image[4], chipTimes = new Label[4],
        };
        var root = Layer("Slots").FillParent();
        for (var i = 0; i < 2; i++)
        {
            root.WithChildren(p.slots[i] = MakePressable(Layer("Potion").Pin(Align.LowerRight, 16, 382 - 92 * i, 80, 80), 0.92f,
                Disc(80, Bark).Pin(Align.MiddleCentre), Disc(72, PixelUi.Hex(0xFFF3DC)).Pin(Align.MiddleCentre),
                p.bottles[i] = Icon(null, 64).Pin(Align.MiddleCentre),
                p.cools[i] = Disc(72, Color.Black.Fade(0.45f)).Configure(static c => c.Mode = ImageMode.FilledClockwise).Pin(Align.MiddleCentre)));
            p.plus[i] = Picture("btn-plus", 32).Pin(Align.MiddleCentre).Object;
            p.plus[i].SetParent(p.slots[i].Object);
            p.badges[i] = Round(Bark, 12).Pin(Align.LowerRight, -2, -2, 34, 26).WithChildren(p.counts[i] = Text(18, Cream, align: Align.MiddleCentre).FillParent()).Object;
            p.badges[i].SetParent(p.slots[i].Object);
        }
        p.root = root.Object;
        var all = Layer("Potions").FillParent().WithChildren(root);
        for (var i = 0; i < 4; i++)
        {
            var chip = Row(gap: 4, pad: (4, 0, 8, 0)).Pin(Align.LowerRight, 106, 292 + 32 * i, 80, 28).On(Dusk, Brown).WithChildren(
                p.chipBottles[i] = Icon(null, 24), p.chipTimes[i] = Text(17, Cream, align: Align.MiddleCentre).Grow());
            p.chips[i] = chip.Object;
            all.WithChildren(chip);
        }
        return all.WithComponent(p);
    }
}
