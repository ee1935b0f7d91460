// The game keeps one running instance per process, so test classes never run side by side.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
