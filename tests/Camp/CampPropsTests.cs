using Lampwarren.Game.Camp;
using Lampwarren.Game.Camp.Props;
using Lampwarren.Engine.Scenes;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Camp;

public sealed class CampPropsTests : FieldTest
{
    [Fact]
    public void ANewResidentGrowsToFullHeight()
    {
        LoadTablesAndAtlases();
        OpenField();
        var template = Field.Camp!.RigTemplateOf("smith");
        var npc = new CampNpc(Field.PropRoot, template, foot: HeroPosition, "Guest", showMark: true, shadowSprite: null, appearsAt: Clock.Time + 0.5f);
        npc.Update(Clock.Time, hasNews: true);
        Assert.False(npc.Shown);
        Assert.Equal(0, npc.Root.Find("Rig")!.Scale.Y);
        npc.Update(Clock.Time + 1.1f, hasNews: true);
        Assert.True(npc.Shown);
        Assert.InRange(CampNpc.RigHeight(npc.Root.Find("Rig")), 1, 1.8f);
        // Only residents have a height.
        Assert.Equal(0, CampNpc.RigHeight(null));
        Assert.Equal(0, CampNpc.RigHeight(Field.PropRoot!.Find("Campfire")));
    }

    [Fact]
    public void TheTotemIsPaintedWithSmoothEdges()
    {
        var (pillar, crown) = (CampTotem.MakePillar().Texture, CampTotem.MakeCrown().Texture);
        // One pixel from each part of the pillar: the background, the outline, the body, and the highlight on the left.
        Assert.Equal(0, pillar[0, 100].A);
        Assert.Equal(new(60, 31, 52, 255), pillar[34, 2]);
        Assert.Equal(new(95, 88, 115, 255), pillar[50, 30]);
        Assert.Equal(new(141, 134, 160, 255), pillar[20, 40]);
        // The inside of the crown is opaque, and its edge is partly transparent.
        Assert.Equal(255, crown[13, 8].A);
        Assert.InRange(crown[8, 12].A, 1, 254);
    }
}
