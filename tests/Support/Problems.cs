namespace Lampwarren.Tests.Support;

/// <summary>Collects mistakes in authored content, so that one test run lists all of them.</summary>
public sealed class Problems
{
    private readonly List<string> found = [];

    public IReadOnlyList<string> Found => found;

    public void Add(string problem) => found.Add(problem);

    /// <summary>Adds a problem if the condition isn't met.</summary>
    public void AddUnless(bool fine, string problem)
    {
        if (!fine) found.Add(problem);
    }

    /// <summary>Fails the test if problems were found.</summary>
    public void AssertNone()
    {
        if (found.Count > 0) Assert.Fail($"{found.Count} problems:\n  " + string.Join("\n  ", found));
    }
}
