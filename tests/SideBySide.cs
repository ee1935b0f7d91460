using System.Reflection;
using Xunit.Abstractions;
using Xunit.Sdk;

[assembly: TestFramework("Lampwarren.Tests.SideBySide", "Lampwarren.Tests")]

namespace Lampwarren.Tests;

/// <summary>
/// Shares the tests out between the processes that ./test starts. Each process goes through all tests, but runs only those that no other process has taken yet.
/// To take a test, it creates a file with the test's id in the folder that the variable LAMPWARREN_TESTS_TAKEN contains. While the test runs, this file
/// contains its name. If the test ends its whole process, the name stays there, and ./test prints it. Without the variable, the process runs all tests.
/// </summary>
public sealed class SideBySide(IMessageSink sink) : XunitTestFramework(sink)
{
    private static readonly string? TakenTestsFolder = Environment.GetEnvironmentVariable("LAMPWARREN_TESTS_TAKEN");

    protected override ITestFrameworkExecutor CreateExecutor(AssemblyName assembly) =>
        TakenTestsFolder == null ? base.CreateExecutor(assembly) : new Executor(assembly, SourceInformationProvider, DiagnosticMessageSink);

    /// <summary>Returns false if another process has taken the test that belongs to this file.</summary>
    private static bool TryTakeTest(string file)
    {
        try
        {
            new FileStream(file, FileMode.CreateNew).Dispose();
            return true;
        }
        // Only an existing file means that another process runs the test. After any other error, such as a full disk, nobody might run it.
        catch (IOException) when (File.Exists(file))
        {
            return false;
        }
    }

    /// <summary>Ends the process if the test still runs after ten minutes, not counting the time in a debugger or after Ctrl+Z.</summary>
    private static Timer EndProcessIfTestHangs(string test)
    {
        // Count single minutes instead of waiting ten. However long the process is stopped, this counts as one minute at most.
        var minutes = 0;
        return new Timer(_ =>
        {
            minutes++;
            if (minutes == 10) Environment.FailFast(test + " still ran after ten minutes.");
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
            var summary = new RunSummary();
            foreach (var test in tests)
            {
                var file = Path.Combine(TakenTestsFolder!, test.UniqueID);
                if (!TryTakeTest(file)) continue;
                File.WriteAllText(file, test.DisplayName);
                using (EndProcessIfTestHangs(test.DisplayName)) summary.Aggregate(await base.RunTestCollectionAsync(bus, collection, [test], cancel));
                File.WriteAllText(file, "");
            }
            return summary;
        }
    }
}
