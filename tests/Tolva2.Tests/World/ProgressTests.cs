using Tolva2.Boot;
using Tolva2.Economy;
using Tolva2.Journey;
using Tolva2.LevelEnd;
using Tolva2.Missions;
using Tolva2.Profiles;
using Tolva2.Screens;
using Tolva2.Skins;
using Tolva2.Tests.Core;
using Tolva2.Ui;
using Tolva2.World;
using Tolva2.WorldUi;

namespace Tolva2.Tests.World;

/// <summary>From the end of a match to the home screen, with the real screens and without the match.</summary>
public sealed class ProgressTests : GameTest
{
    const int ShowFrames = 60 * 8;

    UIController _ui = null!;

    public ProgressTests() => Start();

    static WorldDataModel Data => WorldDataModel.Instance;

    [Theory]
    [InlineData(40, 0, 41)]
    [InlineData(40, 34, 74)]
    [InlineData(0, 99, 99)]
    public void The_share_of_a_match_fills_the_country(int before, int score, int after)
    {
        Data.CurrentCountryProgressInt = before;

        EventBus.FireCoreMatchFinished(score);

        Assert.Equal(("us", after), (Data.CurrentCountryCode, Data.CurrentCountryProgressInt));
        Assert.IsType<LevelEndScreenView>(_ui.CurrentScreen);
        Run(ShowFrames);
        Assert.IsType<HomeScreenView>(_ui.CurrentScreen);
    }

    [Fact]
    public void A_full_country_is_conquered_and_paid_before_the_map_opens()
    {
        Data.CurrentCountryProgressInt = 95;

        EventBus.FireCoreMatchFinished(15);

        var world = ServiceController.Get<WorldSimulationController>();
        Assert.Equal("us", Assert.Single(world.LocalPlayer.Countries).Code);
        var surplus = 10 * ServiceController.Get<EconomyController>().GetTap("co_01").Quantity;
        Assert.Equal(surplus, CurrenciesController.GetCurrency(Currency.CO));
        Run(ShowFrames);
        Tap("Collect");
        Run(ShowFrames);

        Assert.IsType<WorldScreenView>(_ui.CurrentScreen);
        Assert.Equal(surplus, CurrenciesController.GetCurrency(Currency.CO));
    }

    [Fact]
    public void Whoever_owns_the_world_goes_straight_home()
    {
        Data.IsInWorldCompletedMode = true;
        var world = ServiceController.Get<WorldSimulationController>();
        world.StateModel.AttackPools.Clear();
        foreach (var country in WorldAssets.Countries)
            world.SetCountryOwner(country, world.LocalPlayer);

        EventBus.FireCoreMatchFinished(50);

        Assert.True(Data.IsInWorldCompletedMode);
        Assert.IsType<HomeScreenView>(_ui.CurrentScreen);
    }

    [Fact]
    public void A_picture_that_cannot_be_shown_holds_nobody_up()
    {
        _ui.GetScreenSync<LevelEndScreenView>()!.Prizes = null!;

        EventBus.FireCoreMatchFinished(34);
        Run(ShowFrames);

        ExpectError("cannot be shown");
        Assert.Equal(34, Data.CurrentCountryProgressInt);
        Assert.IsType<HomeScreenView>(_ui.CurrentScreen);
    }

    [Fact]
    public void Prizes_that_cannot_fly_hold_nobody_up_either()
    {
        Data.CurrentCountryProgressInt = 95;
        EventBus.FireCoreMatchFinished(15);
        Run(ShowFrames);

        _ui.GetScreenSync<LevelEndScreenView>()!.Prizes = null!;
        Tap("Collect");
        Run(ShowFrames);

        ExpectError("cannot be shown");
        Assert.IsType<WorldScreenView>(_ui.CurrentScreen);
    }

    void Start()
    {
        _ui = Interface.AddCanvas("Interface").Object.Add(new UIController());
        var services = new SceneObject("Progress");
        Serve(ServiceControllerIds.SceneGameplay);
        Serve(
            ServiceControllerIds.SceneJourney,
            _ui,
            new EconomyController(),
            new SkinController(),
            new ProfileController(),
            new StatisticsController(),
            new HomeController(),
            new HomeScreenAuthorityController(),
            new InstantWinController(),
            new LevelEndController(),
            new WorldAssetReferenceController(),
            new WorldCountryController(),
            new WorldMapQuestTaskManager(),
            new WorldQuestController(),
            services.Add(new WorldGoldenShieldController()),
            new WorldSimulationController(),
            new WorldContinentController(),
            new WorldFixedOrderController(),
            new WorldController(),
            new WorldJourneyAdapter()
        );
        Serve(
            ServiceControllerIds.SceneWorld,
            WorldUiServices.All.Placed[ServiceControllerIds.SceneWorld]()
        );
    }
}
