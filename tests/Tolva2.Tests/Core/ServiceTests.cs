using Tolva2.Boot;

namespace Tolva2.Tests.Core;

public class ServiceTests : GameTest
{
    readonly List<string> _started = [];

    [Fact]
    public void Services_start_in_order_even_if_one_of_them_throws_an_exception()
    {
        StartServices(new First(this), new Broken(), new Last(this));

        Assert.Equal(["First", "Last, which finds First"], _started);
        ExpectError("Broken could not be initialised");
    }

    [Fact]
    public void A_service_can_find_the_services_of_all_scenes_when_it_starts()
    {
        foreach (
            var (id, service) in new (ServiceControllerIds, IService)[]
            {
                (ServiceControllerIds.SceneSuperGoal, new Last(this)),
                (ServiceControllerIds.SceneWorld, new First(this)),
            }
        )
            new SceneObject().Add(
                new SceneServiceController { Id = id, SceneServices = [service] }
            );

        GameSceneLoader.InitializeServices().Forget();
        GameSceneLoader.InitializeServices().Forget();
        RunFrames(count: 3);

        Assert.Equal(["Last, which finds First", "First"], _started);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_service_provider_can_return_a_different_service_at_every_request(bool isLazy)
    {
        var provider = new WeatherProvider(isLazy);
        StartServices(provider);
        Assert.Equal(isLazy ? 0 : 1, provider.Rain.StartCount);

        Assert.Same(provider.Rain, ServiceController.Get<Weather>());
        provider.IsDry = true;
        Assert.Same(provider.Sun, ServiceController.Get<Weather>());
        Assert.Same(provider, ServiceController.Get<WeatherProvider>());
    }

    [Fact]
    public void Looking_up_a_service_by_its_base_type_returns_null_and_logs_an_error()
    {
        StartServices(new Sun());

        Assert.Null(ServiceController.Get<Weather>());
        ExpectError("Weather not found");
        Assert.Single(ServiceController.GetAll<Weather>());
    }

    [Fact]
    public void A_second_service_controller_with_the_same_id_is_destroyed()
    {
        var (first, second) = (new Sun(), new Sun());
        StartServices(first);
        var late = StartServices(second);

        Assert.True(late.IsDestroyed);
        RunFrames();
        Assert.Same(first, ServiceController.Get<Sun>());
    }

    [Fact]
    public void A_cached_service_is_looked_up_again_after_its_scene_was_destroyed()
    {
        var (lamp, sun) = (new CachedService<Lamp>(), new CachedService<Sun>());
        Assert.Null(lamp.TryGet());

        var scene = StartServices(new SceneObject().Add<Lamp>(), new Sun());
        var (oldLamp, oldSun) = (lamp.Get(), sun.Get());
        Assert.Same(oldLamp, lamp.Get());
        Assert.Same(oldSun, sun.Get());

        scene.Object.Destroy();
        oldLamp.Object.Destroy();
        RunFrames();
        Assert.Null(sun.TryGet());
        StartServices(new SceneObject().Add<Lamp>(), new Sun());
        Assert.NotSame(oldLamp, lamp.Get());
        Assert.NotSame(oldSun, sun.Get());
    }

    sealed class First(ServiceTests test) : IService
    {
        public void OnServiceInitialize() => test._started.Add("First");
    }

    sealed class Last(ServiceTests test) : IService
    {
        public void OnServiceInitialize() =>
            test._started.Add(
                $"Last, which {(ServiceController.IsRegistered<First>() ? "finds" : "misses")} First"
            );
    }

    sealed class Broken : IService
    {
        public void OnServiceInitialize() => throw new InvalidOperationException();
    }

    sealed class Lamp : Component, IService;

    abstract class Weather : IService
    {
        public int StartCount { get; private set; }

        public void OnServiceInitialize() => StartCount++;
    }

    sealed class Rain : Weather;

    sealed class Sun : Weather;

    sealed class WeatherProvider(bool isLazy) : AbstractServiceProvider
    {
        public bool IsDry { get; set; }

        public Rain Rain { get; } = new();

        public Sun Sun { get; } = new();

        public override Type BindingType => typeof(Weather);

        public override bool IsLazy => isLazy;

        public override IService Get() => IsDry ? Sun : Rain;
    }
}
