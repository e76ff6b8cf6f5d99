namespace Tolva2.Bench;

/// <summary>Measures how long it takes to get a cached service, compared with reading a field.</summary>
static class ServiceLookupBenchmarks
{
    const int Calls = 1_000_000;

    public static void RunAll()
    {
        GameLoop.Reset();
        var service = new SceneObject().Add<SampleService>();
        new SceneObject().Add(
            new SceneServiceController
            {
                Id = ServiceControllerIds.SceneMain,
                AutoInitialize = true,
                SceneServices = [service],
            }
        );
        var cachedService = new CachedService<SampleService>();

        Bench.Measure(
            "1,000,000 CachedService.Get against a field and a test",
            () =>
            {
                for (var i = 0; i < Calls; i++)
                    cachedService.Get().Light++;
            },
            () =>
            {
                for (var i = 0; i < Calls; i++)
                    if (service is { IsDestroyed: false })
                        service.Light++;
            }
        );
        GameLoop.Shutdown();
    }

    sealed class SampleService : Component, IService
    {
        public int Light { get; set; }
    }
}
