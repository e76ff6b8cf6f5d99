using Tolva2.Boot;

namespace Tolva2.Tests.Core;

public class ServiceTests : GameTest
{
    readonly List<string> _started = [];

    [Fact]
    public void Services_start_in_order_and_one_that_fails_stops_nobody()
    {
        Serve(new First(this), new Broken(), new Last(this));

        Assert.Equal(["First", "Last, which finds First"], _started);
        ExpectError("Broken could not be initialised");
    }

    [Fact]
    public void All_controllers_are_registered_before_any_service_starts()
    {
        foreach (
            var (id, service) in new (ServiceControllerIds, IService)[]
            {
                (ServiceControllerIds.SceneMain, new Last(this)),
                (ServiceControllerIds.SceneWorld, new First(this)),
            }
        )
            new SceneObject().Add(
                new SceneServiceController { Id = id, SceneServices = [service] }
            );

        GameSceneLoader.InitializeServices().Forget();
        GameSceneLoader.InitializeServices().Forget();
        Run(frames: 3);

        Assert.Equal(["Last, which finds First", "First"], _started);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_provider_answers_for_another_type_and_chooses_anew(bool isLazy)
    {
        var provider = new WeatherProvider(isLazy);
        Serve(provider);
        Assert.Equal(isLazy ? 0 : 1, provider.Rain.Starts);

        Assert.Same(provider.Rain, ServiceController.Get<Weather>());
        provider.IsDry = true;
        Assert.Same(provider.Sun, ServiceController.Get<Weather>());
        Assert.Same(provider, ServiceController.Get<WeatherProvider>());
    }

    [Fact]
    public void Services_are_found_by_their_own_type_only()
    {
        Serve(new Sun());

        Assert.Null(ServiceController.Get<Weather>());
        ExpectError("Weather not found");
        Assert.Single(ServiceController.GetAll<Weather>());
    }

    [Fact]
    public void A_second_controller_of_the_same_id_gives_way()
    {
        var (first, second) = (new Sun(), new Sun());
        Serve(first);
        var late = Serve(second);

        Assert.True(late.IsDestroyed);
        Run();
        Assert.Same(first, ServiceController.Get<Sun>());
    }

    [Fact]
    public void A_kept_service_is_asked_for_again_once_its_scene_is_gone()
    {
        var (lamp, sun) = (new CachedService<Lamp>(), new CachedService<Sun>());
        Assert.Null(lamp.TryGet());

        var scene = Serve(new SceneObject().Add<Lamp>(), new Sun());
        var (oldLamp, oldSun) = (lamp.Get(), sun.Get());
        Assert.Same(oldLamp, lamp.Get());
        Assert.Same(oldSun, sun.Get());

        scene.Object.Destroy();
        oldLamp.Object.Destroy();
        Run();
        Assert.Null(sun.TryGet());
        Serve(new SceneObject().Add<Lamp>(), new Sun());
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
        public int Starts { get; private set; }

        public void OnServiceInitialize() => Starts++;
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
