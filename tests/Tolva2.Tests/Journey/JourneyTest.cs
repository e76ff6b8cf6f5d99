using Tolva2.Journey;
using Tolva2.Profiles;
using Tolva2.Tests.Core;
using Tolva2.World;

namespace Tolva2.Tests.Journey;

/// <summary>The journey's rules on a new world, without screens.</summary>
public class JourneyTest : GameTest
{
    protected JourneyTest() => Start();

    protected static JourneyConfig Config => FeatureManager.Configuration.Journey.Config;

    protected static JourneyController Journey => ServiceController.Get<JourneyController>();

    protected static JourneyDataModel Data => Journey.DataModel;

    protected static WorldSimulationController World =>
        ServiceController.Get<WorldSimulationController>();

    /// <summary>As after a restart with this configuration.</summary>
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

    /// <summary>On the map, and nobody comes back to take some of it.</summary>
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
            .. WorldServices.All.ServiceFactories[ServiceControllerIds.SceneMain](),
        ]);
    }
}
