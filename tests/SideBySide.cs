using System.Reflection;
using Xunit.Abstractions;
using Xunit.Sdk;

[assembly: TestFramework("Lampwarren.Tests.SideBySide", "Lampwarren.Tests")]

namespace Lampwarren.Tests;

/// <summary>
/// Lets several processes share one run of the tests: each takes the next test that nobody has taken yet, by making a file
/// named after it in the folder that <c>LAMPWARREN_TESTS_TAKEN</c> names. Without that folder a process runs all of them.
/// While a test runs, its file holds its name, which stays there if the test ends its process.
/// </summary>
public sealed class SideBySide(IMessageSink sink) : XunitTestFramework(sink)
{
    private static readonly string? Taken = Environment.GetEnvironmentVariable("LAMPWARREN_TESTS_TAKEN");

    protected override ITestFrameworkExecutor CreateExecutor(AssemblyName assembly) =>
        Taken == null ? base.CreateExecutor(assembly) : new Executor(assembly, SourceInformationProvider, DiagnosticMessageSink);

    private static bool Take(string mark)
    {
        try
        {
            new FileStream(mark, FileMode.CreateNew).Dispose();
            return true;
        }
        // Any other trouble ends the process: nobody may have run this test.
        catch (IOException) when (File.Exists(mark))
        {
            return false;
        }
    }

    /// <summary>Minutes are counted one by one: none passes while a debugger or Ctrl+Z holds the process.</summary>
    private static Timer EndWhatHangs(string test)
    {
        var minutes = 0;
        return new Timer(_ =>
        {
            if (++minutes == 10) Environment.FailFast(test + " still ran after ten minutes.");
        }, null, 60_000, 60_000);
    }

    private sealed class Executor(AssemblyName assembly, ISourceInformationProvider source, IMessageSink sink)
        : XunitTestFrameworkExecutor(assembly, source, sink)
    {
        protected override async void RunTestCases(IEnumerable<IXunitTestCase> tests, IMessageSink results, ITestFrameworkExecutionOptions options)
        {
            using var runner = new Runner(TestAssembly, tests, DiagnosticMessageSink, results, options);
            await runner.RunAsync();
        }
    }

    private sealed class Runner(ITestAssembly assembly, IEnumerable<IXunitTestCase> tests, IMessageSink sink, IMessageSink results,
        ITestFrameworkExecutionOptions options) : XunitTestAssemblyRunner(assembly, tests, sink, results, options)
    {
        protected override async Task<RunSummary> RunTestCollectionAsync(IMessageBus bus, ITestCollection collection,
            IEnumerable<IXunitTestCase> tests, CancellationTokenSource cancel)
        {
            var all = new RunSummary();
            foreach (var test in tests)
            {
                var mark = Path.Combine(Taken!, test.UniqueID);
                if (!Take(mark)) continue;
                File.WriteAllText(mark, test.DisplayName);
                using (EndWhatHangs(test.DisplayName)) all.Aggregate(await base.RunTestCollectionAsync(bus, collection, [test], cancel));
                File.WriteAllText(mark, "");
            }
            return all;
        }
    }
}
