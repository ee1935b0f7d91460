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
        LoadTablesAndAtlases();
        OpenField();
        PutHeroOnOpenGround(700, 700, 12);
        RunFrames(2);
        Assert.False(Lamp.IsActive);

        foreach (var id in (string[])["basic-wood", "moon"])
        {
            LanternBalance.Give(id);
            LanternBalance.Equip(id);
            RunFrames();
            Assert.Equal((true, true), (Lamp.IsActive, Picture.EndsWith(id, StringComparison.Ordinal)));
        }
        var slot = Hero.Object.Get<HeroLantern>()!;
        AssertNear(slot.Slot, Lamp.Position, 0.1f);
        Assert.True(Lamp.Position.X < HeroPosition.X);

        HoldKeys(0.4f, Key.A);
        Assert.True(Lamp.Position.X > slot.Slot.X + 0.2f, "it trails");
        Assert.True(Lamp.Find("Body")!.Rotation > 5, "it leans");
        Game.RunSeconds(2);
        AssertNear(slot.Slot, Lamp.Position, 0.1f);
        Assert.True(Lamp.Position.X > HeroPosition.X);

        Field.Teleport(HeroPosition + new Vector2(5, 5));
        RunFrames();
        AssertNear(slot.Slot, Lamp.Position, 0.1f);

        HeroPets.Hidden = true;
        RunFrames();
        Assert.False(Lamp.IsActive);
    }

    [Fact]
    public void NothingThatHeSaysHidesIt()
    {
        LoadTablesAndAtlases();
        OpenField();
        LanternBalance.Give("moon");
        LanternBalance.Equip("moon");
        RunFrames();
        Hero.Object.Get<HeroStaff>()!.Kind = "star";
        Game.RunUntil(static () =>
        {
            Field.Mana.EmptyT = HeroMana.EmptyMessageSeconds;
            return false;
        }, 1.5f);
        const float Bubble = 186 / GameUnits.HtmlCellPx;
        Assert.True(Lamp.Position.Y - HeroLantern.Size / 2 > HeroPosition.Y + Bubble);
    }
}
