using Xunit.Sdk;
using Xunit.v3;

// The engine keeps its state in static fields, so tests in one process cannot run in parallel.
[assembly: Parallelization(Mode = ParallelMode.None)]
