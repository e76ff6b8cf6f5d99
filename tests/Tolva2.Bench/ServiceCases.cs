namespace Tolva2.Bench;

/// <summary>What it costs to reach a service in the hot path.</summary>
static class ServiceCases
{
    const int Calls = 1_000_000;

    static Lamp? _lamp;

    public static void All()
    {
        GameLoop.Reset();
        _lamp = new SceneObject().Add<Lamp>();
        new SceneObject().Add(
            new SceneServiceController
            {
                Id = ServiceControllerIds.SceneMain,
                AutoInitialize = true,
                SceneServices = [_lamp],
            }
        );
        var kept = new CachedService<Lamp>();

        Bench.Case(
            "1,000,000 CachedService.Get against a field and a test",
            () =>
            {
                for (var i = 0; i < Calls; i++)
                    kept.Get().Light++;
            },
            static () =>
            {
                for (var i = 0; i < Calls; i++)
                    if (_lamp is { IsDestroyed: false })
                        _lamp.Light++;
            }
        );
        GameLoop.Shutdown();
    }

    sealed class Lamp : Component, IService
    {
        public int Light { get; set; }

        public void OnServiceInitialize() { }
    }
}
