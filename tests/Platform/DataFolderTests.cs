using Lampwarren.Engine.Platform;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Platform;

public sealed class DataFolderTests : IDisposable
{
    private readonly TestFolder folder = new();

    public void Dispose()
    {
        DataFolder.LetGo();
        folder.Dispose();
    }

    [Fact]
    public void OneGameHoldsTheFolderAtATime()
    {
        Assert.True(DataFolder.TryHold(folder.Path, out _));
        Assert.False(DataFolder.TryHold(folder.Path, out var problem));
        Assert.Contains("already running", problem);
        DataFolder.LetGo();
        Assert.True(DataFolder.TryHold(folder.Path, out _));
    }

    [Fact]
    public void AFolderThatCantBeWrittenIsNoRunningGame()
    {
        var file = Path.Combine(folder.Path, "file");
        File.WriteAllText(file, "");
        // Neither can a file hold a folder, nor a folder be the lock.
        Directory.CreateDirectory(Path.Combine(folder.Path, "lock"));
        foreach (var place in new[] { Path.Combine(file, "saves"), file, folder.Path })
        {
            Assert.False(DataFolder.TryHold(place, out var problem));
            Assert.Contains("can't be written", problem);
        }
    }
}
