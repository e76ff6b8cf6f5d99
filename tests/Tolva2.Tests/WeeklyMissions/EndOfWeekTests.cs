using Tolva2.Chests;
using Tolva2.Missions;
using Tolva2.Sdk;
using Tolva2.Tests.Screens;
using Tolva2.WeeklyMissions;

namespace Tolva2.Tests.WeeklyMissions;

public sealed class EndOfWeekTests : FullGameTest
{
    [Fact]
    public void A_chest_for_last_weeks_missions_is_added_to_the_chests_that_wait_to_be_opened()
    {
        AnalyticsHelper.SetGameCount(50);
        var missions = ServiceController.Get<WeeklyMissionsController>();
        missions.RefreshWeek();
        var day = missions.StateModel.GetCurrentDay();
        Assert.True(day.Reward.IsChest());
        foreach (var mission in day.Missions)
        {
            ServiceController.Get<MissionProgressController>().Complete(mission);
            missions.Claim(mission, day, new SceneObject());
        }
        ServiceController.Get<ChestsController>().PreSave(ChestType.Coins);
        ServiceController.Get<ChestsController>().PreSave(ChestType.Gems);
        var nextWeek = Clock.UtcNow.AddDays(7);

        RestartProgram();
        Clock.SetUtc(nextWeek);
        Start();

        Assert.Equal(3, UnopenedChestCount);
    }
}
