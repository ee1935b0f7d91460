using Lampwarren.Engine.Platform;

namespace Lampwarren.Tests.Support;

/// <summary>A folder of its own for one test, gone afterwards.</summary>
public sealed class TestFolder : IDisposable
{
    public string Path { get; } = Directory.CreateTempSubdirectory("lampwarren").FullName;

    public string File(string name) => System.IO.Path.Combine(Path, name);

    public void Dispose()
    {
        // A game that has just loaded still looks around in it.
        Background.WaitForAll();
        Directory.Delete(Path, true);
    }
}
