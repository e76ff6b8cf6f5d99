using Tolva2.ArenaItems;
using Tolva2.Characters;
using Tolva2.Events;
using Tolva2.Friends;
using Tolva2.Ladder;
using Tolva2.SeasonPass;
using Tolva2.Shop;
using Tolva2.Tests.Screens;
using Tolva2.WeeklyMissions;

namespace Tolva2.Tests.Chests;

public sealed class ChestPreviewTests()
    : FullGameTest(Path.Combine(AppContext.BaseDirectory, "with-powers.json"))
{
    /// <summary>Prizes that the game shows to the player before they are won.</summary>
    static IEnumerable<CurrencyAmount> PrizesShownInAdvance =>
        [
            ServiceController.Get<FakeInviteController>().GetReward().Amount,
            ShopGift.Chest.Content,
            .. Enumerable.Range(0, 3).Select(KillToWinController.GetPrize),
            .. Enumerable.Range(0, 4).SelectMany(CollectToWinController.GetGoalRewards),
            .. Enumerable.Range(0, 7).Select(MissionConfigModel.GetDayPrize),
            .. Enumerable.Range(0, 7).Select(ServiceController.Get<DailyBonusManager>().GetBonus),
            .. MilestonePrizeGenerator.RouletteOutcomes,
            .. ServiceController
                .Get<EndlessRewardsController>()
                .GetRemainingSteps()
                .SelectMany(step => step.Prizes)
                .Select(prize => prize.Amount),
        ];

    [Fact]
    public void Prize_lists_show_coin_chests_until_the_player_has_a_character_and_then_chests_of_cards()
    {
        FeatureManager.Configuration.FakeInvite.Config.Tap = "chest_03";
        Assert.Equal([ChestType.Coins], Chests());

        ServiceController.Get<CharactersManager>().MarkPowersDiscovered();

        Assert.Equal([ChestType.Common, ChestType.Rare, ChestType.Legendary], Chests());

        static IEnumerable<ChestType> Chests() =>
            PrizesShownInAdvance
                .Where(prize => prize.IsChest())
                .Select(prize => prize.ChestType)
                .Distinct()
                .Order();
    }
}
