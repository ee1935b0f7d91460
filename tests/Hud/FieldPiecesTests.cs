/*
 * Checks that collected materials reach the bag exactly once however many icons fly, and that the
 * hero's portrait works with or without loaded art.
 */
using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Hud;

public sealed class FieldPiecesTests : FieldTest
{
    [Fact]
    public void AGainFliesAsThreeIconsAndIsCreditedOnce()
    {
        OpenField();
        var fly = HudMatFly.Instance!;
        Field.Drops!.MatFly("stone", 1, HeroPosition);
        Field.Drops.MatFly("dirt", 5, HeroPosition);
        // One icon for the single stone and three for the five dirt.
        Assert.Equal(4, fly.Object.Children.Count);
        Assert.True(Game.RunUntil(() => Inventory.Count("dirt") > 0 && Inventory.Count("stone") > 0, 3));
        Assert.Equal((1, 5), (Inventory.Count("stone"), Inventory.Count("dirt")));
        Game.RunSeconds(1);
        Assert.DoesNotContain(fly.Object.Children, static c => c.IsActive);

        // Switched off, it keeps nothing back.
        Field.Drops.MatFly("dirt", 2, HeroPosition);
        fly.IsEnabled = false;
        // No frame runs after the disabling, so the 2 dirt in flight must be added at once: 5 + 2.
        Assert.Equal(7, Inventory.Count("dirt"));
        Field.Drops.MatFly("dirt", 2, HeroPosition);
        // This gain is also counted without a frame: 7 + 2. No icon object was added.
        Assert.Equal((9, 4), (Inventory.Count("dirt"), fly.Object.Children.Count));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheHeroHasAPaintedFaceOrIsPhotographed(bool painted)
    {
        if (painted) LoadTablesAndAtlases();
        OpenField();
        var view = Widgets.TextureArea();
        view.Object.SetParent(FieldHud.Instance!.Object);
        view.WithComponent(new HeroPortrait());
        Assert.False(view.IsEnabled);
        Assert.True(Game.RunUntil(() => view.IsEnabled, 2));
        // Shot is set only when the portrait had to be rendered.
        Assert.Equal(painted, HeroPortrait.Shot == null);
        // VisiblePart is a fraction of the texture, so it is multiplied by the pixel size. A ratio
        // of 1 means square.
        Assert.Equal(1, view.Texture!.Width * view.VisiblePart.Width / (view.Texture.Height * view.VisiblePart.Height), 0.01f);
        view.Object.Destroy();
        // Shot is static, so it would outlive the view unless destroying the view cleared it.
        Assert.Null(HeroPortrait.Shot);
    }
}
