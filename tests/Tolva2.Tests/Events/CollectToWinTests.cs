using Tolva2.Calendar;
using Tolva2.Chests;
using Tolva2.Events;
using Tolva2.Match;

namespace Tolva2.Tests.Events;

public sealed class CollectToWinTests : EventTest
{
    static CollectToWinController CollectingEvent =>
        ServiceController.Get<CollectToWinController>();

    static int[] Goals => CollectingEvent.Model.Goals;

    [Fact]
    public void Each_match_has_four_collectibles_during_the_collecting_event_and_none_afterwards()
    {
        SetDateAndUpdateEvents(Monday);
        PlayMatch(() =>
        {
            Assert.Equal(4, CountCollectibles());
            AddCollectibles(Goals[0]);
        });
        Assert.Equal(Goals[0], CollectingEvent.Count);

        Clock.SetUtc(Monday.AddDays(3));
        RunFrames(2 * Second);
        PlayMatch(() => Assert.Equal(0, CountCollectibles()));

        static int CountCollectibles() =>
            ServiceController
                .Get<SpawnManager>()
                .SpawnedObjects.Count(thing => thing is CollectToWinCollectibleView);
    }

    [Fact]
    public void Each_goal_of_the_collecting_event_gives_its_chest_only_once_even_after_a_restart()
    {
        SetDateAndUpdateEvents(Monday);
        AddCollectibles(Goals[1]);
        Assert.True(CollectingEvent.CheckAndShow());
        RunUntilOpen<CollectToWinScreenView>();
        Assert.Equal(2, UnopenedChestCount);

        RestartGameAt(Monday.AddHours(1));
        RunUntilOpen<ChestsPopupView>();
        Assert.Equal(2, UnopenedChestCount);
        Assert.False(CollectingEvent.CheckAndShow());

        AddCollectibles(Goals[2] - Goals[1]);
        Assert.True(CollectingEvent.CheckAndShow());
        Assert.Equal(3, UnopenedChestCount);
    }

    [Theory]
    [InlineData(false)] // the event ends during a match
    [InlineData(true)] // the game is closed when the event ends, and reopened when it runs again
    public void Unclaimed_rewards_of_the_collecting_event_are_given_to_the_player_when_it_ends(
        bool isGameClosed
    )
    {
        SetDateAndUpdateEvents(Monday);
        Match.Play();
        RunFrames(Second);
        AddCollectibles(Goals[2]);
        Assert.Equal(0, UnopenedChestCount);

        if (isGameClosed)
            RestartGameAt(Monday.AddDays(7));
        else
        {
            Clock.SetUtc(Monday.AddDays(3));
            RunFrames(2 * Second);
        }

        Assert.Equal(3, UnopenedChestCount);
        Assert.Equal((0, isGameClosed), (CollectingEvent.Count, CollectingEvent.IsRunning));
    }

    [Fact]
    public void The_collecting_event_is_over_for_a_player_who_has_claimed_its_last_reward()
    {
        SetDateAndUpdateEvents(Monday);
        AddCollectibles(Goals[^1]);
        Assert.True(CollectingEvent.CheckAndShow());
        RunUntilOpen<CollectToWinScreenView>();

        Assert.Equal(Goals.Length, UnopenedChestCount);
        Assert.False(CollectingEvent.IsRunning);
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
    [InlineData(7, 6)] // above the last goal
    public void The_collecting_event_shows_the_next_goal_only_after_the_current_one_is_exceeded(
        int count,
        int goal
    ) => Assert.Equal(goal, new CollectToWinModel([3, 6], []).GetCurrentGoal(count));

    [Theory]
    [InlineData("2026-01-01", "Winter")] // ISO week 1, which begins in December 2025
    [InlineData("2026-03-02", "Spring")]
    [InlineData("2026-08-30", "Summer")]
    [InlineData("2026-08-31", "Autumn")]
    [InlineData("2026-12-31", "Winter")] // ISO week 53
    public void The_collecting_event_has_a_different_collectible_in_each_season_of_the_year(
        string date,
        string theme
    ) => Assert.Equal(theme, CollectingEvent.Model.GetTheme(DateTime.Parse(date, Invariant)).Id);

    static IFormatProvider Invariant => System.Globalization.CultureInfo.InvariantCulture;

    static void AddCollectibles(int count)
    {
        for (var i = 0; i < count; i++)
            EventBus.FireCollectToWinPickupCollected();
    }
}
