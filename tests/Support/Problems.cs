namespace Lampwarren.Tests.Support;

/// <summary>Collects all that is wrong with authored content, so that one run names everything.</summary>
public sealed class Problems
{
    private readonly List<string> found = [];

    public IReadOnlyList<string> Found => found;

    public void Add(string problem) => found.Add(problem);

    public void Unless(bool fine, string problem)
    {
        if (!fine) found.Add(problem);
    }

    public void MustBeNone()
    {
        if (found.Count > 0) Assert.Fail($"{found.Count} problems:\n  " + string.Join("\n  ", found));
    }
}
