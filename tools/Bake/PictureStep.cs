/*
 * Brings the painted files in the output folder up to date. Run first handles Gallery.First, whose
 * pictures become single PNG files and an icon, then deletes atlases that have no album and
 * repaints the stale ones. Both halves compare a stamp file with the result of Print, and write
 * the stamp after the output, so that a new print is not recorded for painting that failed.
 */
using Lampwarren.Content;
using Lampwarren.Content.Painting;
using Lampwarren.Engine.Assets;

namespace Lampwarren.Bake;

/// <summary>Paints every atlas whose painters have changed.</summary>
public static class PictureStep
{
    /// <summary>
    /// Folders that all pictures depend on, besides those of their album. Bake.csproj lists the folders of Engine, too, so that
    /// a change there starts the painter.
    /// </summary>
    private static readonly string[] Shared = ["src/Content/Painting", "src/Engine/Rigs", "src/Engine/Assets", "tools/Bake"];

    public static void Run(string folder)
    {
        PaintFirst(Path.Combine(folder, Gallery.First.Name));
        // The game loads every atlas that lies there.
        foreach (var old in Directory.GetFiles(folder, "*.atlas").Where(f => !Gallery.Albums.Any(a => a.Name == Path.GetFileNameWithoutExtension(f))))
            File.Delete(old);
        // ToArray settles the list before any atlas or stamp is written; a lazy query would check
        // the files again in the loop below.
        var stale = Gallery.Albums.Select(a => (Album: a, Path: Path.Combine(folder, a.Name + ".atlas"), Print: Print(a)))
            .Where(a => !File.Exists(a.Path) || !File.Exists(a.Path + ".stamp") || File.ReadAllText(a.Path + ".stamp") != a.Print)
            .ToArray();
        var jobs = stale.SelectMany(a => a.Album.Jobs.Select(job => (a.Album, Job: job))).ToArray();
        var painted = new Sketch[jobs.Length][];
        // Each job fills only its own slot, so the workers need no lock and painted[i] stays
        // matched to jobs[i].
        Parallel.For(0, jobs.Length, i => painted[i] = [.. jobs[i].Job()]);
        foreach (var (album, path, print) in stale)
        {
            var sketches = painted.Where((_, i) => jobs[i].Album == album).SelectMany(p => p);
            AtlasPacker.Pack(album.Name, sketches).Write(path);
            File.WriteAllText(path + ".stamp", print);
        }
    }

    private static void PaintFirst(string folder)
    {
        var (stamp, print) = (Path.Combine(folder, "stamp"), Print(Gallery.First));
        if (File.Exists(stamp) && File.ReadAllText(stamp) == print) return;
        Directory.CreateDirectory(folder);
        // The order of the sketches is not kept, which doesn't matter as each is saved under its
        // own name.
        foreach (var sketch in Gallery.First.Jobs.AsParallel().SelectMany(job => job().ToArray()))
        {
            using var image = sketch.Picture.Art.ToImage();
            using var png = image.Encode();
            File.WriteAllBytes(Path.Combine(folder, sketch.Name + ".png"), png.ToArray());
        }
        // Takes the icon pictures from disk, so it must follow the loop.
        IconFile.Write(Path.Combine(folder, "icon.ico"), (64, Path.Combine(folder, "icon-64.png")), (16, Path.Combine(folder, "icon-16.png")));
        File.WriteAllText(stamp, print);
    }

    /// <summary>
    /// With the page size in the print, a new size makes every atlas stale even if no source has
    /// changed.
    /// </summary>
    private static string Print(Album album) =>
        $"{AtlasFile.PageWidth} x {AtlasFile.PageHeight}\n" + Fingerprint.Of([.. Shared, .. album.Folders.Select(f => "src/Content/" + f)]);
}
