namespace Tolva2.Tests.Engine;

public sealed class LineTests : EngineTest
{
    [Theory]
    [InlineData(0)]
    [InlineData(0.2f)]
    [InlineData(2)]
    public void A_line_that_turns_back_on_itself_has_no_spike_at_the_turn(float endY)
    {
        var list = new DrawList();

        list.AddLine([new(0, 0), new(10, 0), new(0, endY)], width: 1, Colour.White);

        foreach (var corner in list.Vertices)
            Assert.InRange(corner.Position.X, -0.51f, 10.51f);
    }
}
