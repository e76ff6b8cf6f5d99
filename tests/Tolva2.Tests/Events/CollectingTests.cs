using Tolva2.Calendar;
using Tolva2.Chests;
using Tolva2.Events;
using Tolva2.Match;

namespace Tolva2.Tests.Events;

public sealed class CollectingTests : EventTest
{
    static CollectToWinController Collecting => ServiceController.Get<CollectToWinController>();

    static int[] Goals => Collecting.Model.Goals;

    [Fact]
    public void Things_lie_in_matches_as_long_as_they_are_collected()
    {
        TurnTo(Monday);
        PlayMatch(() =>
        {
            Assert.Equal(4, CountThings());
            Collect(Goals[0]);
        });
        Assert.Equal(Goals[0], Collecting.Count);

        Clock.SetUtc(Monday.AddDays(3));
        RunFrames(2 * Second);
        PlayMatch(() => Assert.Equal(0, CountThings()));

        static int CountThings() =>
            ServiceController
                .Get<SpawnManager>()
                .SpawnedObjects.Count(thing => thing is CollectToWinCollectibleView);
    }

    [Fact]
    public void Each_goal_is_paid_once_though_the_game_is_closed_before_the_chest_opens()
    {
        TurnTo(Monday);
        Collect(Goals[1]);
        Assert.True(Collecting.CheckAndShow());
        RunUntil<CollectToWinScreenView>();
        Assert.Equal(2, UnopenedChestCount);

        ReturnAt(Monday.AddHours(1));
        RunUntil<ChestsPopupView>();
        Assert.Equal(2, UnopenedChestCount);
        Assert.False(Collecting.CheckAndShow());

        Collect(Goals[2] - Goals[1]);
        Assert.True(Collecting.CheckAndShow());
        Assert.Equal(3, UnopenedChestCount);
    }

    [Theory]
    [InlineData(false)] // it ends while the player is in a match
    [InlineData(true)] // the player comes back when it has begun anew
    public void What_was_reached_is_paid_when_the_time_is_over(bool isClosed)
    {
        TurnTo(Monday);
        Match.Play();
        RunFrames(Second);
        Collect(Goals[2]);
        Assert.Equal(0, UnopenedChestCount);

        if (isClosed)
            ReturnAt(Monday.AddDays(7));
        else
        {
            Clock.SetUtc(Monday.AddDays(3));
            RunFrames(2 * Second);
        }

        Assert.Equal(3, UnopenedChestCount);
        Assert.Equal((0, isClosed), (Collecting.Count, Collecting.IsRunning));
    }

    [Fact]
    public void Whoever_reached_the_last_goal_has_nothing_left_to_do()
    {
        TurnTo(Monday);
        Collect(Goals[^1]);
        Assert.True(Collecting.CheckAndShow());
        RunUntil<CollectToWinScreenView>();

        Assert.Equal(Goals.Length, UnopenedChestCount);
        Assert.False(Collecting.IsRunning);
        Assert.False(
            ServiceController
                .Get<EventButtonsGroupController>()
                .GetEventButton(EventId.CollectToWinSummer)
                .IsInitialized
        );
    }

    [Theory]
    [InlineData(1, 3)]
    [InlineData(3, 3)]
    [InlineData(4, 6)]
    [InlineData(7, 6)] // more than all of them ask for
    public void Each_thing_leads_to_a_goal(int count, int goal) =>
        Assert.Equal(goal, new CollectToWinModel([3, 6], []).GetCurrentGoal(count));

    [Theory]
    [InlineData("2026-01-01", "Winter")] // the first week, of which the last year has days too
    [InlineData("2026-03-02", "Spring")]
    [InlineData("2026-08-30", "Summer")]
    [InlineData("2026-08-31", "Autumn")]
    [InlineData("2026-12-31", "Winter")] // the fifty-third
    public void The_thing_follows_the_year(string date, string theme) =>
        Assert.Equal(theme, Collecting.Model.GetTheme(DateTime.Parse(date, Invariant)).Id);

    static IFormatProvider Invariant => System.Globalization.CultureInfo.InvariantCulture;

    static void Collect(int count)
    {
        for (var i = 0; i < count; i++)
            EventBus.FireCollectToWinPickupCollected();
    }
}
