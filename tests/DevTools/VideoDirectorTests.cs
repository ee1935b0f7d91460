using Lampwarren.Engine.Scenes;
using Lampwarren.Game.DevTools.Filming;
using Lampwarren.Game.World.Light;
using Lampwarren.Tests.Support;

namespace Lampwarren.Tests.DevTools;

public sealed class VideoDirectorTests : FieldTest
{
    [Fact]
    public void OnlyFilesOfAnEarlierFilmAreDeleted()
    {
        using var folder = new TestFolder();
        // The name of a film's picture begins with "f" or the name of a scene ("mine"). Then comes a number of at least five digits.
        string[] otherFiles = ["photo_00001.jpg", "f_1.jpg", "f_00001.png", "mine.txt", "xf_00001.jpg"];
        string[] filmFiles = ["f_00001.jpg", "mine_00015.jpg"];
        foreach (var name in otherFiles.Concat(filmFiles)) File.WriteAllText(folder.GetFilePath(name), "");
        _ = new FilmFolder(folder.Path, ["mine"]);
        // The new film has already written its list of scenes.
        Assert.Equal(otherFiles.Append("scenes.txt").Order(), Directory.GetFiles(folder.Path).Select(Path.GetFileName).Order());
    }

    [Fact]
    public void TheGameKeepsItsNormalSpeedWhenTheFolderCannotBeUsed()
    {
        using var folder = new TestFolder();
        // Two paths can't be used as the film's folder, and each causes an error: an empty path, and the path of a file.
        ExpectedLoggedErrorCount = 2;
        var file = folder.GetFilePath("file");
        File.WriteAllText(file, "");
        OpenField();
        foreach (var path in new[] { "", file })
        {
            VideoDirector.Dir = path;
            VideoDirector.Run(dry: false, only: null);
            RunFrames(2);
            Assert.Equal("failed", VideoDirector.Status);
            Assert.Equal(0, Clock.SecondsPerRecordedFrame);
        }
        Assert.Equal("", File.ReadAllText(file));
    }

    [Fact]
    public void OnlyScenesWithExactlyTheWantedNamesAreFilmed()
    {
        using var folder = new TestFolder();
        LoadTablesAndAtlases();
        OpenField();
        VideoDirector.Dir = folder.Path;
        // The names are separated by a comma alone. So the second one is " mine" with a space, and no scene has this name.
        VideoDirector.Run(dry: true, only: "vent, mine");
        RunFrames(2);
        // While a film is recorded, each frame lasts a thirtieth of a second.
        Assert.Equal(1f / 30, Clock.DeltaSeconds, 1e-6);
        Assert.True(Game.RunUntil(static () => SceneTree.SceneRoot.GetInSelfOrChildren<VideoDirector>() == null, maxSeconds: 60));
        // The film has 150 frames, and its only scene begins at frame 0.
        Assert.Equal("done 150", VideoDirector.Status);
        Assert.Equal("vent 0\n", File.ReadAllText(folder.GetFilePath("scenes.txt")));
        // The settings that the film changed are back to normal.
        Assert.Equal(1, FieldDarkness.VigA);
        Assert.Equal(0, Clock.SecondsPerRecordedFrame);
    }
}
