namespace Tolva2.Tests.Core;

public class ObjectPoolTests : GameTest
{
    static int _made;

    public ObjectPoolTests() => _made = 0;

    [Fact]
    public void It_grows_in_the_background_and_keeps_no_more_than_it_may()
    {
        var pool = Start(initialSize: 3, increment: 2, growCap: 5, poolCap: 4);
        Assert.Equal(3, _made);

        var taken = new Spark[4];
        for (var i = 0; i < 4; i++)
            taken[i] = pool.Get()!;
        Assert.Equal(5, _made);
        Assert.All(taken, spark => Assert.True(spark.IsActiveAndEnabled));
        Run();
        Assert.Equal(6, _made);
        Run(5);
        Assert.Equal(6, _made);

        foreach (var spark in taken)
            pool.Return(spark);
        Assert.Equal([false, false, true, true], taken.Select(spark => spark.IsDestroyed));
        Assert.False(taken[0].IsActiveAndEnabled);
    }

    [Fact]
    public void Only_what_is_in_use_can_be_returned_and_once()
    {
        var pool = Start(initialSize: 1, poolCap: 9);
        var spark = pool.Get();
        pool.Return(spark);

        pool.Return(spark);
        ExpectError("Spark is not in use");
        Assert.Same(spark, pool.Get());
        Assert.NotSame(spark, pool.Get());
        Assert.Null(pool.Get("Fire"));
        ExpectError("Variant pool doesn't exist: Fire");
    }

    [Fact]
    public void All_come_back_also_when_some_were_destroyed()
    {
        var pool = Start(poolCap: 9);
        var (left, gone) = (pool.Get()!, pool.Get()!);
        gone.Object.Destroy();

        pool.ReturnAll();

        Assert.False(left.IsActiveAndEnabled);
        Assert.Same(left, pool.Get());
    }

    Sparks Start(int initialSize = 0, int increment = 0, int growCap = 0, int poolCap = 0)
    {
        var pool = new SceneObject("Pool").Add(
            new Sparks
            {
                Config =
                [
                    new(new Template(MakeSpark))
                    {
                        InitialSize = initialSize,
                        Increment = increment,
                        GrowCap = growCap,
                        PoolCap = poolCap,
                    },
                ],
            }
        );
        Serve(pool);
        Run();
        return pool;
    }

    static SceneObject MakeSpark()
    {
        _made++;
        var spark = new SceneObject("Spark");
        spark.Add<Spark>();
        return spark;
    }

    sealed class Spark : Component;

    sealed class Sparks : ComponentPool<Spark>;
}
