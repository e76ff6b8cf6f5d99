namespace Tolva2.Tests.Core;

public class CollectionsTests
{
    static readonly int[] Five = [0, 1, 2, 3, 4];

    [Theory]
    [InlineData(7, 2)]
    [InlineData(5, 0)]
    [InlineData(-1, 3)]
    [InlineData(-5, 4)]
    [InlineData(-6, 3)]
    public void A_list_can_be_walked_round(int index, int item) =>
        Assert.Equal(item, Five.GetLooped(index));

    [Fact]
    public void A_pick_is_never_the_one_before()
    {
        char[] sides = ['l', 'r'];
        var last = sides.GetRandomItem();
        for (var i = 0; i < 20; i++)
        {
            var next = sides.GetRandomItem();
            Assert.NotEqual(last, next);
            last = next;
        }
        Assert.Equal('l', new[] { 'l', 'l' }.GetRandomItem());
    }
}
