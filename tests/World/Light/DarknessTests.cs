using Lampwarren.Engine.Drawing;
using Lampwarren.Engine.Platform;
using Lampwarren.Game.Core;
using Lampwarren.Game.Rules.Gear;
using Lampwarren.Game.World;
using Lampwarren.Game.World.Light;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.World.Light;

public sealed class DarknessTests : FieldTest
{
    private const int TestCellX = 1020, TestCellY = 1020;

    [Fact]
    public void TheWornLanternSetsTheLight()
    {
        // The lantern's light fades between the radii VigR0 (In) and VigR1 (Out). VigOn switches the night around it on, and VigA is its opacity.
        LoadTablesAndAtlases();
        OpenField();
        Assert.Equal((80f, 280f), (FieldDarkness.VigR0, FieldDarkness.VigR1));
        LanternBalance.Give("moon");
        // These changes must be gone when the hero puts on another lantern.
        (FieldDarkness.VigOn, FieldDarkness.VigA) = (false, 0.3f);
        LanternBalance.Equip("moon");
        var moon = LanternBalance.Of("moon")!;
        Assert.True(FieldDarkness.VigOn);
        Assert.Equal((moon.In, moon.Out), (FieldDarkness.VigR0, FieldDarkness.VigR1));
        Assert.Equal(1, FieldDarkness.VigA);
    }

    [Fact]
    public void AnExtraLightLastsOneFrame()
    {
        OpenField();
        // The hero is eight cells away, so his own light doesn't reach this point.
        var lightPosition = new Vector2(TestCellX, TestCellY);
        HeroPosition = lightPosition - new Vector2(8, 0);
        // A light consists of its position, its radius in design pixels, and its strength. A cell has 86.4 design pixels.
        FieldDarkness.ExtraLights.Add(new Vector4(lightPosition, 200, 1));
        RunFrames();
        Assert.True(Field.darkness!.GetNightOpacity(lightPosition) < 0.5f);
        RunFrames();
        Assert.Equal(1, Field.darkness.GetNightOpacity(lightPosition));
    }

    [Fact]
    public void TheAreaWithFogFollowsTheHeroInStepsOfEightCells()
    {
        OpenField();
        // The fog's left edge is 28 cells to the left of the hero, rounded down to a multiple of eight: 1000.5 - 28 = 972.5 becomes 968.
        // Its lower edge is found in the same way, and then moved up by the height of a wall.
        const float Bottom = 968 + GameUnits.WallHeightCells;
        foreach (var (x, left) in new[] { (1000.5f, 968f), (1003.9f, 968), (1004, 976) })
        {
            HeroPosition = new Vector2(x, 1000.5f);
            RunFrames();
            Assert.Equal((left, Bottom), (Field.darkness!.FogArea.X, Field.darkness.FogArea.Y));
        }
    }

    [Fact]
    public void FogHidesUnseenCellsAndHasSoftEdges()
    {
        OpenField();
        // One unseen cell in the middle of 15 by 15 seen ones.
        for (var y = TestCellY - 7; y <= TestCellY + 7; y++)
            for (var x = TestCellX - 7; x <= TestCellX + 7; x++)
            {
                World.Set(x, y, CellData.Floor);
                if ((x, y) != (TestCellX, TestCellY)) Field.Sight!.MarkSeen(x, y);
            }
        RunFrames(10);
        // Fog is blurred. Of its full opacity (255), 158 is left in the unseen cell, and 21 reaches the cell beside it.
        Assert.Equal(158, GetFogAlpha(TestCellX, TestCellY));
        Assert.Equal(21, GetFogAlpha(TestCellX + 1, TestCellY));
        Assert.Equal(0, GetFogAlpha(TestCellX + 3, TestCellY));
        // This cell was never seen either, like all others around it.
        Assert.Equal(255, GetFogAlpha(TestCellX + 10, TestCellY));
    }

    [Fact]
    public void FogClearsAtOnceAfterATeleport()
    {
        OpenField();
        RunFrames(30);
        World.Set(TestCellX, TestCellY, CellData.Floor);
        Field.Teleport(new CellPos(TestCellX, TestCellY).Center);
        RunFrames(2);
        // Fog is usually updated only after a delay. Without the immediate update after a teleport, it would still be opaque (255) here.
        Assert.True(GetFogAlpha(TestCellX, TestCellY) < 100);
    }

    [Fact]
    public void AFightShowsItsWholeArenaAtOnce()
    {
        OpenField();
        // At first, the hero is at the entrance. He has never seen the far corners of the arena.
        var lair = FieldLairs.Get("slime")!;
        HeroPosition = lair.Center - new Vector2(0, 9);
        RunFrames();
        Assert.Equal(255, GetFogAlpha(lair.X - 5, lair.Y + 12));
        // In the middle of the lair, the fight begins.
        HeroPosition = lair.Center;
        RunFrames(2);
        Assert.Equal((0, 0), (GetFogAlpha(lair.X - 5, lair.Y + 12), GetFogAlpha(lair.X + 5, lair.Y - 7)));
    }

    [Theory]
    [InlineData(false, false, true)]
    [InlineData(true, false, false)]
    [InlineData(true, true, true)]
    public void ACutsceneHasNoNightUntilItShowsTheCrystalGate(bool isCutscene, bool isGateShown, bool isNightShown)
    {
        OpenField();
        HeroPosition = new Vector2(TestCellX, TestCellY);
        // The cutscene begins where the hero is. Then it moves him and the view to the gate, where it is night as usual.
        if (isCutscene) Field.Shrines!.StartCut(Field.Shrines.CrystalGate, litTorchCount: 1, newTorchIndex: 0);
        RunFrames();
        if (isGateShown) Game.RunUntil(static () => Field.Shrines!.CutAtGate, maxSeconds: 120);
        // This point is outside the light of the hero's lantern.
        Assert.Equal(isNightShown ? 1 : 0, Field.darkness!.GetNightOpacity(HeroPosition + new Vector2(7, 7)));
    }

    [Fact]
    public void DarknessTextureSizeFollowsTheWindow()
    {
        // In design pixels, the screen is always 750 wide. The texture has a quarter of its width and height.
        Screen.FitToWindow(1080, 1920);
        OpenField();
        var dark = Field.darkness!.Object.Find("Dark")!.Get<MeshView>()!;
        Assert.Equal((188, 334), (dark.Texture!.Width, dark.Texture.Height));
        Screen.FitToWindow(750, 1500);
        RunFrames();
        Assert.Equal((188, 375), (dark.Texture!.Width, dark.Texture.Height));
    }

    private static int GetFogAlpha(int x, int y) => Field.darkness!.GetFogAlpha(x, y);
}
