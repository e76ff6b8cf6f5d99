using Tolva2.ArenaItems;
using Tolva2.Boot;
using Tolva2.Cloud;
using Tolva2.Debugging;
using Tolva2.Economy;
using Tolva2.Skins;
using Tolva2.Stage;
using Tolva2.Tests.Screens;
using Tolva2.World;

namespace Tolva2.Tests.Cloud;

/// <summary>Tests that nothing is lost if the player signs in to their account on another computer.</summary>
public sealed class ProgressTransferTests : FullGameTest
{
    readonly FakeGameServer _server = new();

    public ProgressTransferTests()
        : base(Path.Combine(AppContext.BaseDirectory, "with-accounts.json")) =>
        NakamaServer.ClientFactory = _server.NewClient;

    static (int Countries, string? Current, int Skins, long Coins, long Tickets) Progress =>
        (
            ServiceController.Get<WorldSimulationController>().LocalPlayer.Countries.Count,
            WorldDataModel.Instance.CurrentCountryCode,
            ServiceController.Get<SkinController>().GetAllShopSkins().Count(skin => !skin.IsLocked),
            CurrenciesController.GetCurrency(Currency.CO),
            CurrenciesController.GetCurrency(Currency.SK)
        );

    [Fact]
    public void Countries_and_skins_and_balances_move_to_another_computer_and_back_with_the_account()
    {
        ServiceController
            .Get<SaveStateController>()
            .ApplySaveState(SaveStateIds.AdvancedProgression);
        RunFrames(10 * Second);
        ClaimOneTimeGifts();
        SignIn();
        RunFrames(20 * Second);
        var there = Progress;
        RestartProgram("home");
        Start();
        SignIn();
        RunFrames(20 * Second);
        ClaimOneTimeGifts();
        Assert.Equal(there, Progress);

        ServiceController
            .Get<SaveStateController>()
            .ApplySaveState(SaveStateIds.CompletedProgression);
        RunFrames(30 * Second);
        var further = Progress;
        RestartProgram("");
        Start();
        Assert.Equal(further, Progress);
    }

    [Fact]
    public void The_online_save_of_an_account_includes_the_upgrades_of_every_power_up()
    {
        var before = TolvaStorage.SavedKeys.ToArray();
        foreach (var powerUp in PowerUps.All)
            powerUp.CurrentUpgradeTier = 1;

        Assert.All(TolvaStorage.SavedKeys.Except(before), key =>
            Assert.True(
                SyncedValueGroup.All.Any(data => data.IncludesKey(key)),
                $"data/cloud-save.json keeps no {key}"
            )
        );
    }

    public override void Dispose()
    {
        NakamaServer.ClientFactory = null;
        base.Dispose();
    }

    /// <summary>
    /// Opens everything that greets the player on the home screen. Gifts appear again if data/cloud-save.json lacks the key that
    /// marks them as given.
    /// </summary>
    void ClaimOneTimeGifts()
    {
        var home = ServiceController.Get<HomeScreenAuthorityController>();
        foreach (var interrupt in home.HomeScreenInterrupters.Concat(home.OfferInterrupters))
        {
            interrupt();
            Ui!.CurrentPopup?.GoBack();
            RunFrames(Second);
        }
    }

    void SignIn()
    {
        var saving = ServiceController.Get<DataSavingController>();
        saving.SetEmailCredentials("noor@example.com", "open sesame");
        saving.LoginAsync(_ => Task.FromResult(AccountMergeOption.KeepOther)).Forget("The login");
    }
}
