using Lampwarren.Engine.Scenes;
using Lampwarren.Engine.Ui;
using Lampwarren.Game.Hud;
using Lampwarren.Game.Rules.Bag;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Hud;

public sealed class FlyingIconsAndPortraitTests : FieldTest
{
    [Fact]
    public void CollectedMaterialsFlyAsUpToThreeIconsButCountOnce()
    {
        OpenField();
        var flyingIcons = HudMatFly.Instance!;
        Field.Drops!.MatFly("stone", count: 1, HeroPosition);
        Field.Drops.MatFly("dirt", count: 5, HeroPosition);
        // One icon for the stone and three for the dirt.
        Assert.Equal(1 + 3, flyingIcons.Object.Children.Count);
        Assert.True(Game.RunUntil(() => Inventory.Count("dirt") > 0 && Inventory.Count("stone") > 0, maxSeconds: 3));
        Assert.Equal(1, Inventory.Count("stone"));
        Assert.Equal(5, Inventory.Count("dirt"));
        Game.RunSeconds(1);
        Assert.DoesNotContain(flyingIcons.Object.Children, static icon => icon.IsActive);

        // When HudMatFly is disabled, materials that still fly are added to the bag at once. Later ones are added directly, without icons.
        Field.Drops.MatFly("dirt", count: 2, HeroPosition);
        flyingIcons.IsEnabled = false;
        Assert.Equal(5 + 2, Inventory.Count("dirt"));
        Field.Drops.MatFly("dirt", count: 2, HeroPosition);
        Assert.Equal(5 + 2 + 2, Inventory.Count("dirt"));
        Assert.Equal(4, flyingIcons.Object.Children.Count);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ThePortraitIsAPaintedFaceOrAnImageOfTheFigure(bool hasPaintedFace)
    {
        if (hasPaintedFace) LoadTablesAndAtlases();
        OpenField();
        var view = Widgets.TextureArea();
        view.Object.SetParent(FieldHud.Instance!.Object);
        view.WithComponent(new HeroPortrait());
        // The image appears as soon as the portrait is ready.
        Assert.False(view.IsEnabled);
        Assert.True(Game.RunUntil(() => view.IsEnabled, maxSeconds: 2));
        Assert.Equal(hasPaintedFace, HeroPortrait.Shot == null);
        // The visible part of the texture is square.
        Assert.Equal(1, view.Texture!.Width * view.VisiblePart.Width / (view.Texture.Height * view.VisiblePart.Height), 0.01f);
        // The texture of a rendered portrait isn't kept longer than needed.
        view.Object.Destroy();
        Assert.Null(HeroPortrait.Shot);
    }
}
