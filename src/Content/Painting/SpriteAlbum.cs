namespace Lampwarren.Content.Painting;

/// <summary>The sprites of one atlas. Each job paints a few sprites that belong together. Jobs run in parallel, in any order.</summary>
/// <param name="SourceFolders">Folders of this project whose sources decide how the sprites look. A change there repaints the atlas.</param>
public sealed record SpriteAlbum(string Name, string[] SourceFolders, IReadOnlyList<Func<IEnumerable<AtlasSprite>>> Jobs);
