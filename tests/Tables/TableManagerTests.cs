using Lampwarren.Engine.Assets;
using Lampwarren.Game.Core.Tables;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Tables;

public sealed class TableManagerTests : GameTest
{
    [Fact]
    public void LaterRowReplacesAnEarlierOneWithTheSameKey()
    {
        GameTables.LoadOnly(new Gear { Rows = [new() { idx = 7, key = "old" }, new() { idx = 7, key = "new" }] }, new Local());
        var manager = TableManager.Instance;
        Assert.True(manager.IsLoaded);
        Assert.Equal("new", manager.GetTable<Gear>()?.GetData(7)?.key);
        // LoadOnly didn't get a GearAcc table, so the manager has none.
        Assert.Null(manager.GetTable<GearAcc>());
        Assert.Null(manager.GetTable<Local>()?.GetData(null));
    }

    [Fact]
    public void BrokenTableMakesLoadingFail()
    {
        // One error for the broken table, and one because loading has failed.
        ExpectedLoggedErrorCount = 2;
        // The manager registers the tables when it is created. Create it first, otherwise it would replace the broken one.
        _ = TableManager.Instance;
        AssetLoader.Add("Table/Gear", () => throw new InvalidDataException("provoked"), TableManager.TableLabel);
        bool? isSuccessful = null;
        GameTables.Load(result => isSuccessful = result);
        Assert.False(isSuccessful);
        Assert.False(TableManager.Instance.IsLoaded);
    }

    [Fact]
    public void LoadingFailsWithoutTables()
    {
        ExpectedLoggedErrorCount = 1;
        GameTables.LoadOnly();
        Assert.False(TableManager.Instance.IsLoaded);
    }

    [Theory]
    [InlineData("idx\tv\n1\tx", "file, line 2, v: \"x\"")]
    [InlineData("idx\tv\n\n# note\n1", "file, line 4: 1 cells for 2 columns")]
    public void ErrorInAFileIsReportedWithLineAndColumn(string text, string message)
    {
        var e = Assert.Throws<InvalidDataException>(() => TsvFile.Parse("file", new StringReader(text)).Rows[0].GetFloats("v"));
        Assert.Equal(message, e.Message);
    }

    [Theory]
    [InlineData(" -12 ", "-12")]
    [InlineData("123456789012345678901234567890", "123456789012345678901234567890")]
    [InlineData("1.5", "0")]
    [InlineData(null, "0")]
    public void BigIntegersAreParsed(string? text, string value) => Assert.Equal(BigInteger.Parse(value), TableBase.ToBigInteger(text));
}
