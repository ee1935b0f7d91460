using Lampwarren.Content;
using Lampwarren.Content.Painting;
using Lampwarren.Engine.Assets;

namespace Lampwarren.Bake;

/// <summary>Paints each atlas whose source code has changed. A stamp file beside the atlas contains the fingerprint of the code that painted it.</summary>
public static class PictureBaker
{
    // All atlases depend on these folders. Bake.csproj must also list the two of Engine, otherwise the build won't paint again when they change.
    private static readonly string[] SharedSourceFolders = ["src/Content/Painting", "src/Engine/Rigs", "src/Engine/Assets", "tools/Bake"];

    public static void BakeChangedPictures(string folder)
    {
        PaintTitlePictures(Path.Combine(folder, Gallery.TitlePictures.Name));
        DeleteUnknownAtlases(folder);

        var outdated = Gallery.Albums.Select(album => (Album: album, Path: Path.Combine(folder, album.Name + ".atlas"), Fingerprint: GetFingerprint(album)))
            .Where(a => !File.Exists(a.Path) || !IsUpToDate(a.Path + ".stamp", a.Fingerprint))
            .ToArray();
        // The jobs of all albums run in parallel, because a single album may have too few to keep all cores busy.
        var spritesByAlbum = outdated.SelectMany(a => a.Album.Jobs.Select(paint => (a.Album, Paint: paint))).AsParallel().AsOrdered()
            .SelectMany(job => job.Paint().ToArray(), (job, sprite) => (job.Album, Sprite: sprite))
            .ToLookup(s => s.Album, s => s.Sprite);
        foreach (var (album, path, fingerprint) in outdated)
        {
            AtlasPacker.Pack(album.Name, spritesByAlbum[album]).Write(path);
            File.WriteAllText(path + ".stamp", fingerprint);
        }
    }

    /// <summary>Deletes the atlases of former albums, because the game loads every atlas in this folder.</summary>
    private static void DeleteUnknownAtlases(string folder)
    {
        foreach (var path in Directory.GetFiles(folder, "*.atlas"))
            if (!Gallery.Albums.Any(a => a.Name == Path.GetFileNameWithoutExtension(path))) File.Delete(path);
    }

    /// <summary>Paints the title and the icons. They are single files, because the game shows them before it loads an atlas.</summary>
    private static void PaintTitlePictures(string folder)
    {
        var (stamp, fingerprint) = (Path.Combine(folder, "stamp"), GetFingerprint(Gallery.TitlePictures));
        if (IsUpToDate(stamp, fingerprint)) return;
        Directory.CreateDirectory(folder);
        foreach (var sprite in Gallery.TitlePictures.Jobs.AsParallel().SelectMany(job => job().ToArray()))
        {
            using var image = sprite.Picture.Art.ToImage();
            using var png = image.Encode();
            File.WriteAllBytes(Path.Combine(folder, sprite.Name + ".png"), png.ToArray());
        }
        IconFile.Write(Path.Combine(folder, "icon.ico"), (64, Path.Combine(folder, "icon-64.png")), (16, Path.Combine(folder, "icon-16.png")));
        File.WriteAllText(stamp, fingerprint);
    }

    private static bool IsUpToDate(string stampPath, string fingerprint) => File.Exists(stampPath) && File.ReadAllText(stampPath) == fingerprint;

    private static string GetFingerprint(SpriteAlbum album) =>
        $"{AtlasFile.PageWidth} x {AtlasFile.PageHeight}\n" + Fingerprint.Of([.. SharedSourceFolders, .. album.SourceFolders.Select(f => "src/Content/" + f)]);
}
