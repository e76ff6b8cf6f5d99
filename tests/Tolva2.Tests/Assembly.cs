using Xunit.Sdk;
using Xunit.v3;

// The engine is one world, so only one test may live in it at a time.
[assembly: Parallelization(Mode = ParallelMode.None)]
