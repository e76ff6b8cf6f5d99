using Tolva2.ArenaItems;
using Tolva2.Debugging;
using Tolva2.Skins;
using Tolva2.Tests.Screens;
using Tolva2.World;

namespace Tolva2.Tests.Debugging;

public sealed class ProgressPresetTests : FullGameTest
{
    static SkinController Skins => ServiceController.Get<SkinController>();

    static WorldSimulationController Simulation =>
        ServiceController.Get<WorldSimulationController>();

    [Theory]
    [InlineData(SaveStateIds.FreshInstall, 0, 0)]
    [InlineData(SaveStateIds.MediumProgression, 8, 7)]
    [InlineData(SaveStateIds.CompletedProgression, 136, 23)]
    public void Sample_progress_for_testers_replaces_countries_and_upgrades_until_it_is_switched_off(
        SaveStateIds id,
        int countries,
        int upgrades
    )
    {
        WorldDataModel.Instance.CurrentCountryProgressInt = 45;
        Skins.GetSkinById("CAT").SetLocked(false);
        PowerUps.All[2].CurrentUpgradeTier = 3;
        var states = ServiceController.Get<SaveStateController>();
        var before = Progress();

        states.ApplySaveState(id);

        Assert.Equal(countries, Simulation.LocalPlayer.Countries.Count);
        Assert.Equal(upgrades, PowerUps.All.Sum(bonus => bonus.CurrentUpgradeTier));

        states.ApplySaveState(SaveStateIds.None);
        Assert.Equal(before, Progress());
    }

    static string Progress() =>
        Json.Serialize(
            new
            {
                Countries = Simulation.LocalPlayer.Countries.Select(country => country.Code),
                World = WorldDataModel.Instance.GetWorldState(),
                Skins = Skins
                    .AllSkinsIncludingNonPurchasable.Where(s => !s.IsLocked)
                    .Select(s => s.Id),
                Upgrades = PowerUps.All.Select(bonus => bonus.CurrentUpgradeTier),
            }
        );
}
