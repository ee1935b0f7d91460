namespace Lampwarren.Content.Painting;

/// <summary>The pictures of one atlas. Each job paints a few that belong together; jobs run side by side, in any order.</summary>
/// <param name="Name">What the atlas is called.</param>
/// <param name="Folders">The folders of this project whose sources decide how its pictures look.</param>
/// <param name="Jobs">What there is to paint.</param>
public sealed record Album(string Name, string[] Folders, IReadOnlyList<Func<IEnumerable<Sketch>>> Jobs);
