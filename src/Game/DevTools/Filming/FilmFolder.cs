using System.Globalization;
using System.Text.RegularExpressions;
using Lampwarren.Engine.Drawing;

namespace Lampwarren.Game.DevTools.Filming;

/// <summary>The folder into which a film is written. Files of earlier films are deleted there, all other files stay.</summary>
internal sealed partial class FilmFolder
{
    private const string SceneListFileName = "scenes.txt", FrameFilePrefix = "f";

    private readonly string path;

    /// <exception cref="IOException">The folder can't be used.</exception>
    /// <exception cref="UnauthorizedAccessException">The folder can't be used.</exception>
    public FilmFolder(string path, IEnumerable<string> scenes)
    {
        this.path = Directory.CreateDirectory(path).FullName;
        // Delete the frames of the film that was here before. They have names such as "f_00012.jpg". After a dry run, they begin with the name of the
        // scene, as in "mine_00012.jpg".
        string[] framePrefixes = [FrameFilePrefix, .. scenes];
        foreach (var file in Directory.GetFiles(this.path))
        {
            var name = Path.GetFileName(file);
            var isFrame = FrameFileNamePattern().Match(name) is { Success: true } frame && framePrefixes.Contains(frame.Groups[1].Value);
            if (isFrame || name == SceneListFileName) File.Delete(file);
        }
        // Write an empty list of scenes now, because a read-only folder must be noticed before minutes of filming.
        WriteList("");
    }

    /// <param name="scene">In a dry run, the name of the scene, with which the file name begins. Otherwise null.</param>
    public void Write(Texture picture, int frame, string? scene = null) =>
        PictureFile.WriteJpeg(picture, Path.Combine(path, string.Create(CultureInfo.InvariantCulture, $"{scene ?? FrameFilePrefix}_{frame:00000}.jpg")), 92);

    public void WriteList(string scenes) => File.WriteAllText(Path.Combine(path, SceneListFileName), scenes);

    [GeneratedRegex(@"^([a-z]+)_[0-9]{5,}\.jpg\z")]
    private static partial Regex FrameFileNamePattern();
}
