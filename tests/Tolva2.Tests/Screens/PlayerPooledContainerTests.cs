using Tolva2.Match;
using Tolva2.Tests.Core;

namespace Tolva2.Tests.Screens;

public sealed class PlayerPooledContainerTests : GameTest
{
    readonly ObjectPoolManager _pools;
    readonly PlayerPooledContainer _tag;

    public PlayerPooledContainerTests()
    {
        _pools = new SceneObject("Pools").Add(new ObjectPoolManager());
        _tag = new SceneObject("Tag").Add(new PlayerPooledContainer());
        StartServices(_pools);
        _pools.RegisterTemplate(
            "Bar",
            new(() => new SceneObject("Bar").Add(new Bar()).Object),
            0,
            0
        );
    }

    [Fact]
    public void There_is_one_of_each_kind_until_it_is_given_back()
    {
        var bar = _tag.GetOrCreateElement<Bar>("Bar")!;
        bar.Object.IsActive = false;

        Assert.Same(bar, _tag.GetOrCreateElement<Bar>("Bar"));
        Assert.True(bar.IsActiveAndEnabled);

        _tag.Dispose();
        Assert.False(bar.IsActiveAndEnabled);
        Assert.Same(bar, _pools.Get<Bar>("Bar"));
    }

    [Fact]
    public void What_is_held_goes_back_before_something_else_takes_its_place()
    {
        var bar = _tag.GetOrCreateElement<Bar>("Bar")!;

        Assert.Null(_tag.GetOrCreateElement<Other>("Bar"));

        ExpectError("Couldn't get object from pool with key: Bar");
        Assert.False(bar.Object.IsDescendantOf(_tag.Object));
    }

    [Fact]
    public void The_first_pool_of_a_key_stays_and_what_belongs_to_none_is_destroyed()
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
