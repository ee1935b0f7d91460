using Lampwarren.Game.Hero.Pets;
using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Inputs;
using Lampwarren.Engine.Scenes;
using Lampwarren.Game.Core;
using Lampwarren.Game.Hero;
using Lampwarren.Game.Hero.Lantern;
using Lampwarren.Game.Hero.Staff;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Hero;

public sealed class HeroLanternTests : FieldTest
{
    private static SceneObject Lamp => Field.UnitRoot!.Find("Lantern")!;

    private static string Picture => Lamp.Find("Body")!.GetInSelfOrChildren<SpriteView>()!.Sprite!.Name;

    [Fact]
    public void TheWornLanternFloatsBehindTheHeroAndFollowsHimLate()
    {
        LoadAll();
        Begin();
        Clear(700, 700, 12);
        Frames(2);
        Assert.False(Lamp.IsActive);

        foreach (var id in (string[])["basic-wood", "moon"])
        {
            LanternBalance.Give(id);
            LanternBalance.Equip(id);
            Frames();
            Assert.Equal((true, true), (Lamp.IsActive, Picture.EndsWith(id, StringComparison.Ordinal)));
        }
        var slot = Hero.Object.Get<HeroLantern>()!;
        Near(slot.Slot, Lamp.Position, 0.1f);
        Assert.True(Lamp.Position.X < Here.X);

        Hold(0.4f, Key.A);
        Assert.True(Lamp.Position.X > slot.Slot.X + 0.2f, "it trails");
        Assert.True(Lamp.Find("Body")!.Rotation > 5, "it leans");
        Game.RunSeconds(2);
        Near(slot.Slot, Lamp.Position, 0.1f);
        Assert.True(Lamp.Position.X > Here.X);

        Field.Teleport(Here + new Vector2(5, 5));
        Frames();
        Near(slot.Slot, Lamp.Position, 0.1f);

        HeroPets.Hidden = true;
        Frames();
        Assert.False(Lamp.IsActive);
    }

    [Fact]
    public void NothingThatHeSaysHidesIt()
    {
        LoadAll();
        Begin();
        LanternBalance.Give("moon");
        LanternBalance.Equip("moon");
        Frames();
        Hero.Object.Get<HeroStaff>()!.Kind = "star";
        Game.RunUntil(static () =>
        {
            Field.Mana.EmptyT = HeroMana.EmptySec;
            return false;
        }, 1.5f);
        const float Bubble = 186 / GameUnits.HtmlCellPx;
        Assert.True(Lamp.Position.Y - HeroLantern.Size / 2 > Here.Y + Bubble);
    }
}
