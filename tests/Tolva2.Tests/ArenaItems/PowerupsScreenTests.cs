using Tolva2.ArenaItems;
using Tolva2.Tests.Screens;

namespace Tolva2.Tests.ArenaItems;

public sealed class PowerupsScreenTests : FullGameTest
{
    [Theory]
    [InlineData(PowerUpType.BonusTerritory, false)]
    [InlineData(PowerUpType.Fever, true)]
    public void The_text_about_longer_power_ups_is_shown_until_all_that_last_for_seconds_are_fully_upgraded(
        PowerUpType onlyUpgradable,
        bool isShown
    )
    {
        foreach (var powerUp in PowerUps.All)
            powerUp.CurrentUpgradeTier =
                powerUp.PowerUpType == onlyUpgradable ? 0 : powerUp.Upgrades.Count - 1;

        Ui!.OpenScreenSync<PowerupsScreenView>();
        RunFrames(Second);

        Assert.Equal(isShown, UserInterface.Find("PowerUpsArePrizes") is not null);
    }
}
