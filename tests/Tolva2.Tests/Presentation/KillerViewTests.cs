namespace Tolva2.Tests.Presentation;

public sealed class KillerViewTests : RunningMatchTest
{
    [Theory]
    [InlineData(5, false)]
    [InlineData(300, true)]
    public void A_picture_of_the_killer_points_to_the_place_where_the_trail_was_cut_if_it_is_off_screen(
        float distance,
        bool isShown
    )
    {
        Bot.Position = Local.Position + new Vector3(distance, 0, 0);

        Local.Hit(Bot);
        RunFrames(Second / 2);

        var pointer = Ui!
            .CurrentScreen!.Object.GetAll<Element>()
            .SingleOrDefault(element =>
                element is { Object: { Name: "PointerToCut", IsActiveInHierarchy: true } }
            );
        Assert.Equal(isShown, pointer is not null);
        Assert.True(
            pointer is null || pointer.AnchoredPosition is { X: > 300, Y: > -100 and < 100 }
        );
    }
}
