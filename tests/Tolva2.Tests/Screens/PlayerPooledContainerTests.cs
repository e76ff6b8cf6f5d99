using Tolva2.Match;
using Tolva2.Tests.Core;

namespace Tolva2.Tests.Screens;

public sealed class PlayerPooledContainerTests : GameTest
{
    readonly ObjectPoolManager _pools;
    readonly PlayerPooledContainer _pooledContainer;

    public PlayerPooledContainerTests()
    {
        _pools = new SceneObject("Pools").Add(new ObjectPoolManager());
        _pooledContainer = new SceneObject("Tag").Add(new PlayerPooledContainer());
        StartServices(_pools);
        _pools.RegisterTemplate(
            "Bar",
            new(() => new SceneObject("Bar").Add(new Bar()).Object),
            0,
            0
        );
    }

    [Fact]
    public void A_pooled_container_reuses_its_elements_and_returns_them_to_the_pool_when_disposed()
    {
        var bar = _pooledContainer.GetOrCreateElement<Bar>("Bar")!;
        bar.Object.IsActive = false;

        Assert.Same(bar, _pooledContainer.GetOrCreateElement<Bar>("Bar"));
        Assert.True(bar.IsActiveAndEnabled);

        _pooledContainer.Dispose();
        Assert.False(bar.IsActiveAndEnabled);
        Assert.Same(bar, _pools.Get<Bar>("Bar"));
    }

    [Fact]
    public void A_pooled_element_that_lacks_the_requested_component_is_returned_to_its_pool()
    {
        var bar = _pooledContainer.GetOrCreateElement<Bar>("Bar")!;

        Assert.Null(_pooledContainer.GetOrCreateElement<Other>("Bar"));

        ExpectError("Couldn't get object from pool with key: Bar");
        Assert.False(bar.Object.IsDescendantOf(_pooledContainer.Object));
    }

    [Fact]
    public void Registering_a_second_template_for_the_same_pool_key_keeps_the_first_pool()
    {
        var bar = _pools.Get<Bar>("Bar")!;
        _pools.RegisterTemplate("Bar", new(() => new SceneObject("Stranger")), 0, 0);
        _pools.Return("Bar", bar.Object);
        Assert.Same(bar, _pools.Get<Bar>("Bar"));

        _pools.Return("Nobody's", bar.Object);
        Assert.True(bar.IsDestroyed);
    }

    sealed class Bar : Component;

    sealed class Other : Component;
}
