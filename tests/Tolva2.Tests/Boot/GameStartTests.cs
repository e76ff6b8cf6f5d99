using Tolva2.ArenaItems;
using Tolva2.Boot;
using Tolva2.Sdk;
using Tolva2.Tests.Core;
using Tolva2.Ui;

namespace Tolva2.Tests.Boot;

public sealed class GameStartTests : GameTest
{
    [Theory]
    [InlineData("1.2.3", "1.2.3", false)]
    [InlineData("1.2.2", "1.2.3", true)]
    [InlineData("1.10.0", "1.9.9", false)]
    [InlineData("1.0.0", "2.0", false)]
    [InlineData("1.0.0", "2..0", false)]
    [InlineData("1.0.0", "", false)]
    public void An_update_is_offered_only_if_the_game_is_older_than_the_minimum_version(
        string version,
        string minimumVersion,
        bool isOlder
    ) => Assert.Equal(isOlder, UpdateAvailableController.IsOlder(version, minimumVersion));

    [Fact]
    public void A_second_running_copy_of_the_game_cannot_use_the_same_save_folder()
    {
        var folder = Directory.CreateTempSubdirectory("tolva-claim");
        Assert.True(SaveFolder.TryLock(folder.FullName));
        Assert.False(SaveFolder.TryLock(folder.FullName));
        SaveFolder.Claim!.Dispose(); // Windows does not delete files that are open.
        folder.Delete(recursive: true);
    }

    [Fact]
    public void Power_up_upgrades_saved_by_an_older_version_of_the_game_are_kept()
    {
        Preferences.Set("ug_Defence", 3);
        Preferences.Set("ug_StartSize", 2);
        Preferences.SaveAndWait();

        SaveFolder.Open(TestFolder);

        Assert.Equal(3, PowerUps.Get(PowerUpType.Defend).CurrentUpgradeTier);
        Assert.Equal(2, PowerUps.Get(PowerUpType.BonusTerritory).CurrentUpgradeTier);
        Assert.Equal(3, TolvaStorage.GetInt("ug_DefenceBonus"));
    }

    [Fact]
    public void The_game_continues_from_the_date_of_the_last_save_if_the_computer_has_lost_its_date()
    {
        var evening = new DateTime(2026, 7, 3, 20, 0, 0, DateTimeKind.Utc);
        Clock.SetUtc(evening);
        Preferences.SaveAndWait();

        for (var start = 0; start < 2; start++)
        {
            Clock.SetUtc(DateTime.UnixEpoch);
            SaveFolder.Open(TestFolder);
            Preferences.SaveAndWait();
            Assert.Equal(evening, Clock.UtcNow, TimeSpan.FromSeconds(1));
        }
    }

    [Fact]
    public void A_game_that_requires_a_network_pauses_with_a_popup_while_there_is_no_connection()
    {
        FeatureManager.Configuration.PlaneModeBlocker.Initialize(
            new() { FlightModeEnabled = true, AllowedGames = 1 }
        );
        AnalyticsHelper.SetGameCount(1);
        var isOnline = true;
        FlightModeController.IsNetworkAvailable = () => isOnline;
        var gate = new SceneObject("Gate").Add<FlightModeController>();
        gate.RegisterToInGameDisconnection();

        isOnline = false;
        RunFrames(60 * 10);
        Assert.True(gate.IsPopupOpen && Clock.IsPaused);
        Assert.False(gate.TryStartGame(() => Assert.Fail("The match may not start")));
        gate.OnClickClose();
        RunFrames(60);
        Assert.False(gate.IsPopupOpen || Clock.IsPaused);
        RunFrames(60 * 5);
        Assert.True(gate.IsPopupOpen && Clock.IsPaused);

        isOnline = true;
        RunFrames(60 * 5);
        Assert.False(gate.IsPopupOpen || Clock.IsPaused);
        Assert.True(gate.TryStartGame(null));
    }
}
