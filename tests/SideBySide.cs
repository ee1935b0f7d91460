using System.Reflection;
using Xunit.Abstractions;
using Xunit.Sdk;

[assembly: TestFramework("Lampwarren.Tests.SideBySide", "Lampwarren.Tests")]

namespace Lampwarren.Tests;

/// <summary>
/// Lets several processes share one run of the tests: each takes the next test that nobody has taken yet, by making a file
/// named after it in the folder that <c>LAMPWARREN_TESTS_TAKEN</c> names. Without that folder a process runs all of them.
/// </summary>
public sealed class SideBySide(IMessageSink sink) : XunitTestFramework(sink)
{
    private static readonly string? Taken = Environment.GetEnvironmentVariable("LAMPWARREN_TESTS_TAKEN");

    protected override ITestFrameworkExecutor CreateExecutor(AssemblyName assembly) =>
        Taken == null ? base.CreateExecutor(assembly) : new Executor(assembly, SourceInformationProvider, DiagnosticMessageSink);

    private static bool Take(ITestCase test)
    {
        var mark = Path.Combine(Taken!, test.UniqueID);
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
                if (Take(test)) all.Aggregate(await base.RunTestCollectionAsync(bus, collection, [test], cancel));
            return all;
        }
    }
}
