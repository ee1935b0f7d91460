namespace Lampwarren.Engine.Assets;

/// <summary>Finds the folder with the atlases and sounds that the build has created.</summary>
public static class BakedFiles
{
    public static string Folder { get; } = FindFolder();

    public static string GetPath(string file) => System.IO.Path.Combine(Folder, file);

    private static string FindFolder()
    {
        var besideProgram = System.IO.Path.Combine(AppContext.BaseDirectory, "baked");
        if (Directory.Exists(besideProgram)) return besideProgram;
        // During development, they are in the solution's folder "artifacts", somewhere above the program.
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
        {
            var baked = System.IO.Path.Combine(folder.FullName, "artifacts", "baked");
            if (Directory.Exists(baked)) return baked;
        }
        return besideProgram;
    }
}
