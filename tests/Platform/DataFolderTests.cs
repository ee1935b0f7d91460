/*
 * Checks that DataFolder.TryLock reports a folder that is already locked differently from one that
 * can't be written. The lock is static, so it outlasts a test unless Dispose releases it.
 */
using Lampwarren.Engine.Platform;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.Platform;

public sealed class DataFolderTests : IDisposable
{
    private readonly TestFolder folder = new();

    public void Dispose()
    {
        // OnlyOneGameCanLockTheFolder ends with the lock still held, so it is released before the
        // folder is disposed.
        DataFolder.Unlock();
        folder.Dispose();
    }

    [Fact]
    public void OnlyOneGameCanLockTheFolder()
    {
        Assert.True(DataFolder.TryLock(folder.Path, out _));
        Assert.False(DataFolder.TryLock(folder.Path, out var problem));
        Assert.Contains("already running", problem);
        DataFolder.Unlock();
        Assert.True(DataFolder.TryLock(folder.Path, out _));
    }

    [Fact]
    public void AReadOnlyFolderIsntReportedAsARunningGame()
    {
        var file = Path.Combine(folder.Path, "file");
        File.WriteAllText(file, "");
        // A folder can't be created inside a file, and a folder named "lock" can't be opened as a file.
        Directory.CreateDirectory(Path.Combine(folder.Path, "lock"));
        // The first path lies inside a file, the second is a file itself, and in the third a
        // folder has taken the name "lock".
        foreach (var path in new[] { Path.Combine(file, "saves"), file, folder.Path })
        {
            Assert.False(DataFolder.TryLock(path, out var problem));
            Assert.Contains("can't be written", problem);
        }
    }
}
