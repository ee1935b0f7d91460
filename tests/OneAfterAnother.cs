// Only one game can run in a process, so the tests of a process run one after another. ./test starts several processes.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
