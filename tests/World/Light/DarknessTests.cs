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
    private const int X = 1020, Y = 1020;

    [Fact]
    public void TheWornLanternSetsTheLight()
    {
        LoadTablesAndAtlases();
        OpenField();
        Assert.Equal((80f, 280f), (FieldDarkness.VigR0, FieldDarkness.VigR1));
        LanternBalance.Give("moon");
        (FieldDarkness.VigOn, FieldDarkness.VigA) = (false, 0.3f);
        LanternBalance.Equip("moon");
        var moon = LanternBalance.Of("moon")!;
        Assert.Equal((true, moon.In, moon.Out, 1f),
            (FieldDarkness.VigOn, FieldDarkness.VigR0, FieldDarkness.VigR1, FieldDarkness.VigA));
    }

    [Fact]
    public void AnExtraLightLastsOneFrame()
    {
        OpenField();
        var far = new Vector2(X, Y);
        HeroPosition = far - new Vector2(8, 0);
        FieldDarkness.ExtraLights.Add(new Vector4(far, 200, 1));
        RunFrames();
        Assert.True(Field.darkness!.GetNightOpacity(far) < 0.5f);
        RunFrames();
        Assert.Equal(1, Field.darkness.GetNightOpacity(far));
    }

    [Fact]
    public void FogFollowsTheHeroAndHidesUnseenCells()
    {
        OpenField();
        foreach (var (x, left) in new[] { (1000.5f, 968f), (1003.9f, 968), (1004, 976) })
        {
            HeroPosition = new Vector2(x, 1000.5f);
            RunFrames();
            Assert.Equal((left, 968 + 66 / 86.4f), (Field.darkness!.FogArea.X, Field.darkness.FogArea.Y));
        }

        // One unseen cell among seen ones.
        for (var i = 0; i < 15 * 15; i++)
            if (i != 7 * 15 + 7) Field.Sight!.MarkSeen(X - 7 + i % 15, Y - 7 + i / 15);
        for (var i = 0; i < 15 * 15; i++) World.Set(X - 7 + i % 15, Y - 7 + i / 15, CellData.Floor);
        RunFrames(10);
        Assert.Equal((158, 21, 0, 255), (GetFogAlpha(X, Y), GetFogAlpha(X + 1, Y), GetFogAlpha(X + 3, Y), GetFogAlpha(X + 10, Y)));
    }

    [Fact]
    public void FogClearsAtOnceAfterAJump()
    {
        OpenField();
        RunFrames(30);
        World.Set(X, Y, CellData.Floor);
        Field.Teleport(new CellPos(X, Y).Center);
        RunFrames(2);
        Assert.True(GetFogAlpha(X, Y) < 100);
    }

    [Fact]
    public void AFightShowsItsWholeArenaAtOnce()
    {
        OpenField();
        var lair = FieldLairs.Get("slime")!;
        HeroPosition = lair.Center - new Vector2(0, 9);
        RunFrames();
        Assert.Equal(255, GetFogAlpha(lair.X - 5, lair.Y + 12));
        HeroPosition = lair.Center;
        RunFrames(2);
        Assert.Equal((0, 0), (GetFogAlpha(lair.X - 5, lair.Y + 12), GetFogAlpha(lair.X + 5, lair.Y - 7)));
    }

    [Theory]
    [InlineData(false, false, true)]
    [InlineData(true, false, false)]
    [InlineData(true, true, true)]
    public void OnlyCutscenesAtGatesHaveANight(bool cut, bool atGate, bool night)
    {
        OpenField();
        HeroPosition = new Vector2(X, Y);
        if (cut) Field.Shrines!.StartCut(Field.Shrines.CrystalGate, litTorchCount: 1, newTorchIndex: 0);
        RunFrames();
        if (atGate) Game.RunUntil(static () => Field.Shrines!.CutAtGate, 120);
        Assert.Equal(night ? 1 : 0, Field.darkness!.GetNightOpacity(HeroPosition + new Vector2(7, 7)));
    }

    [Fact]
    public void TextureSizeFollowsTheWindow()
    {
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
