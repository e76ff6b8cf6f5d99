using Tolva2.SeasonPass;

namespace Tolva2.Tests.SeasonPass;

public sealed class SeasonRoadTests : SeasonPassTest
{
    [Theory]
    [InlineData("2027-01-28", 2027, 1, "2027-01-29")]
    [InlineData("2027-01-29", 2027, 2, "2027-02-26")]
    [InlineData("2028-02-26", 2028, 2, "2028-02-27")] // leap year
    [InlineData("2027-03-29", 2027, 4, "2027-04-28")]
    [InlineData("2027-11-15", 2027, 11, "2027-11-28")]
    [InlineData("2026-12-29", 2027, 1, "2027-01-29")]
    [InlineData("2027-01-02", 2027, 1, "2027-01-29")]
    public void The_last_three_days_of_a_month_belong_to_the_next_season(
        string date,
        int year,
        int index,
        string end
    )
    {
        var season = Season.At(DateTime.Parse(date, null));

        Assert.Equal(new(year, index), season);
        Assert.Equal(DateTime.Parse(end, null), season.End);
        Assert.Equal(season, Season.At(season.Start));
    }

    [Theory]
    [InlineData("2026-12-30", "2027-01-02", "runs on")]
    [InlineData("2027-01-05", "2027-12-29", "ended")] // also a January season, but a year later
    [InlineData("2027-01-28", "2027-01-29", "ended")]
    [InlineData("2027-01-29", "2027-01-28", "runs on")] // the clock was set back by a day
    [InlineData("2031-06-05", "2027-01-10", "runs on")] // the clock was years ahead, and is correct now
    public void The_season_road_keeps_its_progress_until_the_season_ends_even_if_the_clock_is_set_back(
        string startDate,
        string restartDate,
        string state
    )
    {
        Start(startDate);
        Pass.GainSeasonResource(45);

        Restart(restartDate);

        Assert.Equal(state == "ended", Pass.PendingSeasonEnding);
        Assert.Equal((3, 5), (Pass.NextMilestone, Pass.CurrencyCount));
        Assert.True((Pass.Season.End - DateTime.Parse(restartDate, null)).Days < 62);
        Pass.MarkSeasonEnded();
        Assert.Equal(state == "ended" ? 1 : 3, Pass.NextMilestone);
    }

    [Fact]
    public void A_large_mission_reward_reaches_several_milestones_of_the_season_road_at_once()
    {
        Start("2027-05-10");
        Assert.Equal(8020, Enumerable.Range(1, 50).Sum(Pass.Road.ResourceGoalForMilestone));
        Assert.Equal(2, Pass.ClaimableRewardsCount);
        var reached = new List<int>();
        Pass.NextMilestoneUpdated += reached.Add;

        Pass.GainSeasonResource(10 + 30 + 30 + 7);

        Assert.Equal([2, 3, 4], reached);
        Assert.Equal((7, 8), (Pass.CurrencyCount, Pass.ClaimableRewardsCount));
    }

    [Fact]
    public void A_season_reward_can_be_claimed_once_and_only_after_its_milestone_was_reached()
    {
        Start("2027-05-10");

        Assert.True(Pass.ClaimReward(0, premium: false, AnyElement));
        Assert.False(Pass.ClaimReward(0, premium: false, AnyElement));
        Assert.False(Pass.ClaimReward(1, premium: false, AnyElement));
        Assert.Equal(200, GetBalance(Currency.CO));

        Restart("2027-05-11");
        Assert.False(Pass.ClaimReward(0, premium: false, AnyElement));
        Assert.True(Pass.ClaimReward(0, premium: true, AnyElement));
        Assert.Equal(
            (200, 3, 0),
            (GetBalance(Currency.CO), GetBalance(Currency.GE), Pass.ClaimableRewardsCount)
        );
    }

    [Fact]
    public void Mission_rewards_gained_after_the_last_season_milestone_are_exchanged_for_experience()
    {
        Start("2027-05-10");
        Pass.GainSeasonResource(8020 + 250);

        Assert.Equal(
            (51, 250, 200),
            (Pass.NextMilestone, Pass.CurrencyCount, Pass.GetStarsRoadCumulatedGain())
        );
        Assert.Equal(2 * 51 + 1, Pass.ClaimableRewardsCount);
        Assert.True(Pass.ClaimStarsRewards(AnyElement));
        Assert.False(Pass.ClaimStarsRewards(AnyElement));

        Assert.Equal(
            (53, 50, 200),
            (Pass.NextMilestone, Pass.CurrencyCount, GetBalance(Currency.XP))
        );
        Assert.Equal(2 * 51, Pass.ClaimableRewardsCount);
        Pass.ClaimRemainingRewards(AnyElement);
        Assert.Equal(0, Pass.ClaimableRewardsCount);
    }

    [Fact]
    public void The_cards_of_a_season_reward_go_to_the_character_that_was_shown_for_them()
    {
        Start("2027-05-10", hasPowers: true);
        var characters = ServiceController.Get<Tolva2.Characters.CharactersManager>();
        Pass.GainSeasonResource(3000);
        Assert.True(Pass.GetReward(14, premium: true).IsCardReward);
        Assert.True(Pass.CharacterForReward(14, premium: true).ConsolationPrice); // no rare character is unlocked

        foreach (var character in characters.GetAllCharacters())
            character.AddLevels(1);
        var shown = Pass.CharacterForReward(23, premium: false);
        Restart("2027-05-11", hasPowers: true);
        characters = ServiceController.Get<Tolva2.Characters.CharactersManager>();
        Assert.Equal(shown, Pass.CharacterForReward(23, premium: false));
        Assert.True(Pass.ClaimReward(23, premium: false, AnyElement));
        Assert.Equal(20, characters.GetCharacterById(shown.CharacterId)!.CardCount);
        Assert.True(Pass.ClaimReward(14, premium: true, AnyElement));
        Assert.True(GetBalance(Currency.CO) > 0);
        var milestone = new SeasonPassMilestoneView(new(), onRewardClick: (_, _) => { });
        milestone.SetData(14);
        Assert.Equal(
            new(Currency.CO, (int)GetBalance(Currency.CO)),
            milestone.GetRewardTile(premium: true).CurrencyAmount
        );
    }

    [Theory]
    [InlineData("", 0, 1, false)]
    [InlineData("2027-05-03", 0, 1, true)]
    [InlineData("2027-05-02", 1, 1, false)]
    [InlineData("2027-04-20", 1, 1, false)] // days without playing do not skip a present
    [InlineData("2027-04-20 04-21 04-22 04-23 04-24 04-25 04-27", 0, 2, false)]
    public void The_player_gets_the_next_daily_present_even_after_days_without_playing(
        string claimDates,
        int day,
        int week,
        bool isClaimed
    )
    {
        Start("2027-05-03");
        foreach (var date in claimDates.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            SetDate(date.Length < 10 ? $"2027-{date}" : date);
            Daily.ClaimDailyBonus(AnyElement);
            Assert.Equal(default, Daily.ClaimDailyBonus(AnyElement));
        }
        SetDate("2027-05-03");

        Assert.Equal(
            (day, week, isClaimed),
            (Daily.CurrentDayIndex, Daily.WeekIndex, Daily.DailyClaimed)
        );
    }
}
