using Tolva2.Boot;
using Tolva2.Journey;
using Tolva2.Profiles;
using Tolva2.Tests.Core;
using Tolva2.World;

namespace Tolva2.Tests.Journey;

/// <summary>Base class for tests of the journey without its screens. The player starts with no countries.</summary>
public class JourneyTest : GameTest
{
    protected JourneyTest() => Start();

    protected static JourneyConfig Config => FeatureManager.Configuration.Journey.Config;

    protected static JourneyController Journey => ServiceController.Get<JourneyController>();

    protected static JourneyDataModel Data => Journey.DataModel;

    protected static WorldSimulationController World =>
        ServiceController.Get<WorldSimulationController>();

    /// <summary>Restarts the game with the journey switched on or off. "" means the default order of countries.</summary>
    protected void Restart(bool inJourney, string order = "")
    {
        RestartProgram();
        Start(inJourney, order);
    }

    protected static void ConquerCountries(int count)
    {
        for (var i = 0; i < count; i++)
            Journey.IncrementProgress(JourneyDataModel.FullProgress);
    }

    /// <summary>Gives the player all countries of the world map. Opponents cannot take any of them back.</summary>
    protected static void ConquerWorldMap()
    {
        WorldDataModel.Instance.CurrentMaxOpponentCountDeduction = 100;
        World.GiveCountriesToPlayer(WorldAssets.Countries, WorldAssets.Countries[0]);
        World.Save();
    }

    void Start(bool inJourney = true, string order = "")
    {
        (Config.IsEnabled, Config.CountryOrderJson) = (inJourney, order);
        JourneyController.ReadIsEnabledFromConfiguration();
        StartServices([
            new ProfileController(),
            .. AdditionalServiceRegistryModel.MakeWorldServices(),
        ]);
    }
}
