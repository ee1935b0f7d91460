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
    private static SceneObject LanternObject => Field.UnitRoot!.Find("Lantern")!;

    private static string SpriteName => LanternObject.Find("Body")!.GetInSelfOrChildren<SpriteView>()!.Sprite!.Name;

    [Fact]
    public void TheWornLanternFloatsBehindTheHeroAndFollowsWithADelay()
    {
        LoadTablesAndAtlases();
        OpenField();
        PutHeroOnOpenGround(700, 700, radius: 12);
        RunFrames(2);
        Assert.False(LanternObject.IsActive);

        foreach (var id in (string[])["basic-wood", "moon"])
        {
            LanternBalance.Give(id);
            LanternBalance.Equip(id);
            RunFrames();
            Assert.True(LanternObject.IsActive);
            Assert.EndsWith(id, SpriteName);
        }
        // The lantern floats behind the hero. He looks to the right, so it is on his left.
        var lantern = Hero.Object.Get<HeroLantern>()!;
        AssertNear(lantern.Slot, LanternObject.Position, 0.1f);
        Assert.True(LanternObject.Position.X < HeroPosition.X);

        HoldKeys(0.4f, Key.A);
        // The hero runs to the left. The lantern hasn't caught up yet with its position behind him (Slot).
        Assert.True(LanternObject.Position.X > lantern.Slot.X + 0.2f, "the lantern must trail behind");
        Assert.True(LanternObject.Find("Body")!.RotationDegrees > 5, "the lantern must lean to the side");
        // Two seconds later, the lantern has caught up, and floats on his right.
        Game.RunSeconds(2);
        AssertNear(lantern.Slot, LanternObject.Position, 0.1f);
        Assert.True(LanternObject.Position.X > HeroPosition.X);

        // After a teleport, the lantern is behind him at once.
        Field.Teleport(HeroPosition + new Vector2(5, 5));
        RunFrames();
        AssertNear(lantern.Slot, LanternObject.Position, 0.1f);

        // Cutscenes hide everything that follows the hero.
        HeroPets.Hidden = true;
        RunFrames();
        Assert.False(LanternObject.IsActive);
    }

    [Fact]
    public void TheLanternFloatsAboveTheHerosSpeechBubble()
    {
        LoadTablesAndAtlases();
        OpenField();
        LanternBalance.Give("moon");
        LanternBalance.Equip("moon");
        RunFrames();
        // Only a hero with a staff complains about missing mana. Keep his speech bubble visible until the lantern has risen above it.
        Hero.Object.Get<HeroStaff>()!.Kind = "star";
        for (var frame = 0; frame < 90; frame++)
        {
            // EmptyT is the time for which the bubble stays.
            Field.Mana.EmptyT = HeroMana.NoManaMessageSeconds;
            RunFrames();
        }
        // The bubble begins 146 design pixels above the hero's position, and is 40 high.
        const float BubbleTop = (146 + 40) / GameUnits.HtmlCellPx;
        Assert.True(LanternObject.Position.Y - HeroLantern.Size / 2 > HeroPosition.Y + BubbleTop);
    }
}
