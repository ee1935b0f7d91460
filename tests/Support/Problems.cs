namespace Lampwarren.Tests.Support;

/// <summary>Collects mistakes in authored content, so that one test run lists all of them.</summary>
public sealed class Problems
{
    private readonly List<string> found = [];

    public IReadOnlyList<string> Found => found;

    public void Add(string problem) => found.Add(problem);

    public void AddUnless(bool fine, string problem)
    {
        if (!fine) found.Add(problem);
    }

    public void AssertNone()
    {
        if (found.Count > 0) Assert.Fail($"{found.Count} problems:\n  " + string.Join("\n  ", found));
    }
}
