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
    public void A_looped_index_wraps_around_at_both_ends_of_a_list(int index, int expectedItem) =>
        Assert.Equal(expectedItem, Five.GetLooped(index));

    [Fact]
    public void Two_random_picks_in_a_row_never_return_the_same_item_unless_all_items_are_equal()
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
