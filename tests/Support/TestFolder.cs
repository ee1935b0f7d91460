using Lampwarren.Engine.Platform;

namespace Lampwarren.Tests.Support;

/// <summary>A temporary folder for one test. It is deleted afterwards.</summary>
public sealed class TestFolder : IDisposable
{
    public string Path { get; } = Directory.CreateTempSubdirectory("lampwarren").FullName;

    public string GetFilePath(string name) => System.IO.Path.Combine(Path, name);

    public void Dispose()
    {
        // A background task may still be using the save files in this folder. Wait for it, otherwise it would fail.
        BackgroundTasks.WaitForAll();
        Directory.Delete(Path, true);
    }
}
