using Tolva2.ArenaItems;
using Tolva2.Boot;
using Tolva2.Sdk;
using Tolva2.Tests.Core;
using Tolva2.Ui;

namespace Tolva2.Tests.Boot;

public sealed class StartTests : GameTest
{
    [Theory]
    [InlineData("1.2.3", "1.2.3", false)]
    [InlineData("1.2.2", "1.2.3", true)]
    [InlineData("1.10.0", "1.9.9", false)]
    [InlineData("1.0.0", "2.0", false)]
    [InlineData("1.0.0", "2..0", false)]
    [InlineData("1.0.0", "", false)]
    public void Only_an_older_version_hears_of_an_update(
        string version,
        string minimum,
        bool isOlder
    ) => Assert.Equal(isOlder, UpdateAvailableController.IsOlder(version, minimum));

    [Fact]
    public void A_second_start_leaves_the_saved_state_to_the_first()
    {
        var folder = Directory.CreateTempSubdirectory("tolva-claim");
        Assert.True(SaveFolder.TryClaim(folder.FullName));
        Assert.False(SaveFolder.TryClaim(folder.FullName));
        folder.Delete(recursive: true);
    }

    [Fact]
    public void An_older_save_keeps_its_upgrades()
    {
        Preferences.Set("ug_Defence", 3);
        Preferences.Set("ug_StartSize", 2);
        Preferences.SaveAndWait();

        SaveFolder.Open(Folder);

        Assert.Equal(3, PowerUps.Get(PowerUpType.Defend).CurrentUpgradeTier);
        Assert.Equal(2, PowerUps.Get(PowerUpType.BonusTerritory).CurrentUpgradeTier);
        Assert.Equal(3, TolvaStorage.GetInt("ug_DefenceBonus"));
    }

    [Fact]
    public void A_machine_that_lost_its_date_keeps_that_of_the_last_save()
    {
        var evening = new DateTime(2026, 7, 3, 20, 0, 0, DateTimeKind.Utc);
        Clock.SetUtc(evening);
        Preferences.SaveAndWait();

        for (var start = 0; start < 2; start++)
        {
            Clock.SetUtc(DateTime.UnixEpoch);
            SaveFolder.Open(Folder);
            Preferences.SaveAndWait();
            Assert.Equal(evening, Clock.UtcNow, TimeSpan.FromSeconds(1));
        }
    }

    [Fact]
    public void Without_a_connection_time_stands_still_until_it_is_back()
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
        Run(60 * 10);
        Assert.True(gate.IsPopupOpen && Clock.IsPaused);
        Assert.False(gate.TryStartGame(() => Assert.Fail("The match may not start")));
        gate.OnClickClose();
        Run(60);
        Assert.False(gate.IsPopupOpen || Clock.IsPaused);
        Run(60 * 5);
        Assert.True(gate.IsPopupOpen && Clock.IsPaused);

        isOnline = true;
        Run(60 * 5);
        Assert.False(gate.IsPopupOpen || Clock.IsPaused);
        Assert.True(gate.TryStartGame(null));
    }
}
