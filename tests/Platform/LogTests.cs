/*
 * Checks that neither writing to the log nor closing it throws when its stream fails on each
 * write.
 */
using Lampwarren.Engine.Diagnostics;

namespace Lampwarren.Tests.Platform;

public sealed class LogTests
{
    [Fact]
    public void LoggingToAFullDiskDoesntThrow()
    {
        Log.SetOutputStream(new FullDisk());
        Log.Info("lost");
        Log.CloseFile();
    }

    private sealed class FullDisk : MemoryStream
    {
        /// <summary>
        /// Both overloads throw, so the test doesn't depend on which one the log calls.
        /// </summary>
        public override void Write(byte[] buffer, int offset, int count) => throw new IOException("No space left on device");

        public override void Write(ReadOnlySpan<byte> buffer) => throw new IOException("No space left on device");
    }
}
