namespace Tolva2.Tests.Core;

public class ObjectPoolTests : GameTest
{
    static int _sparksMade;

    public ObjectPoolTests() => _sparksMade = 0;

    [Fact]
    public void An_object_pool_grows_while_in_use_and_destroys_returned_objects_beyond_its_capacity()
    {
        var pool = Start(initialSize: 3, increment: 2, growCap: 5, poolCap: 4);
        Assert.Equal(3, _sparksMade);

        var taken = new Spark[4];
        for (var i = 0; i < 4; i++)
            taken[i] = pool.Get()!;
        Assert.Equal(5, _sparksMade);
        Assert.All(taken, spark => Assert.True(spark.IsActiveAndEnabled));
        RunFrames();
        Assert.Equal(6, _sparksMade);
        RunFrames(5);
        Assert.Equal(6, _sparksMade);

        foreach (var spark in taken)
            pool.Return(spark);
        Assert.Equal([false, false, true, true], taken.Select(spark => spark.IsDestroyed));
        Assert.False(taken[0].IsActiveAndEnabled);
    }

    [Fact]
    public void Returning_an_object_to_its_pool_twice_logs_an_error_and_has_no_effect()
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
    public void An_object_pool_takes_back_all_its_objects_even_if_one_of_them_was_destroyed()
    {
        var pool = Start(poolCap: 9);
        var (left, gone) = (pool.Get()!, pool.Get()!);
        gone.Object.Destroy();

        pool.ReturnAll();

        Assert.False(left.IsActiveAndEnabled);
        Assert.Same(left, pool.Get());
    }

    SparkPool Start(int initialSize = 0, int increment = 0, int growCap = 0, int poolCap = 0)
    {
        var pool = new SceneObject("Pool").Add(
            new SparkPool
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
        StartServices(pool);
        RunFrames();
        return pool;
    }

    static SceneObject MakeSpark()
    {
        _sparksMade++;
        var spark = new SceneObject("Spark");
        spark.Add<Spark>();
        return spark;
    }

    sealed class Spark : Component;

    sealed class SparkPool : ComponentPool<Spark>;
}
