namespace Lampwarren.Engine.Assets;

/// <summary>Where the build leaves what it painted and rendered: beside the program, or in the solution's artifacts.</summary>
public static class BakedFiles
{
    public static string Folder { get; } = Find();

    public static string Path(string file) => System.IO.Path.Combine(Folder, file);

    private static string Find()
    {
        var beside = System.IO.Path.Combine(AppContext.BaseDirectory, "baked");
        for (var at = new DirectoryInfo(AppContext.BaseDirectory); at != null; at = at.Parent)
        {
            var baked = System.IO.Path.Combine(at.FullName, "artifacts", "baked");
            if (!Directory.Exists(beside) && Directory.Exists(baked)) return baked;
        }
        return beside;
    }
}
