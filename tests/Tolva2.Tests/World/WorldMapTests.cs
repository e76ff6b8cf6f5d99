using Tolva2.Profiles;
using Tolva2.Skins;
using Tolva2.Tests.Core;
using Tolva2.World;
using Tolva2.WorldUi;

namespace Tolva2.Tests.World;

public sealed class WorldMapTests : GameTest
{
    readonly WorldMapView _map;
    readonly WorldCameraController _camera;
    readonly WorldMapInputController _mapInput;
    readonly WorldSimulationController _simulation = new();
    MapTap? _tap;

    public WorldMapTests()
    {
        StartServices(
            new WorldAssetReferenceController(),
            new ProfileController(),
            new WorldQuestController(),
            new WorldFixedOrderController(),
            new WorldCountryController(),
            _simulation,
            new SkinController(),
            new WorldContinentController()
        );
        var services = WorldMapScene.BuildMapAndGetServices();
        StartServices(ServiceControllerIds.SceneWorld, services);
        _map = services.OfType<WorldMapView>().Single();
        _camera = services.OfType<WorldCameraController>().Single();
        _mapInput = services.OfType<WorldMapInputController>().Single();
        _mapInput.Click += tap => _tap = tap;
        _map.WorldOpenModel = new()
        {
            OpenType = WorldWorldOpenTypes.Choose,
            CurrentFillingCountry = Country("fr"),
            ChoosableCountries = [Country("gb"), Country("es"), Country("it")],
        };
        _map.SetEnabled(true);
        _map.Clear();
        _map.UpdateView();
        RunFrames(2);
    }

    [Theory]
    [InlineData(60, -124, "za")]
    [InlineData(73.06f, -126.87f, "ls")] // Lesotho, which is surrounded by South Africa
    [InlineData(-150, 150, null)] // the Atlantic Ocean
    public void A_tap_on_the_map_selects_the_country_under_it_or_none_at_sea(
        float x,
        float y,
        string? code
    )
    {
        _camera.SetLookAt(new Vector2(x, y), WorldCameraZoomLevels.Close);

        TapAt(Camera.CanvasSize / 2);

        Assert.Equal(code, _tap!.Value.Country?.CountryModel.Code);
        Assert.Equal(new(x, y), _tap.Value.Position, (a, b) => Vector2.Distance(a, b) < 0.1f);
    }

    [Fact]
    public void A_tap_beside_a_tiny_current_country_selects_the_neighbour()
    {
        var current = Country("ls");
        var nearby = current.Position + new Vector2(0, 12);
        _map.WorldOpenModel = new() { CurrentFillingCountry = current };

        _map.MarkCurrentCountry();

        _camera.SetLookAt(nearby, WorldCameraZoomLevels.Close);
        TapAt(Camera.CanvasSize / 2);
        Assert.Equal("za", _tap?.Country?.CountryModel.Code);
    }

    [Fact]
    public void The_camera_is_lower_over_a_tiny_current_country_but_not_on_the_next_visit_to_the_map()
    {
        var usualHeight = GetCameraHeight();
        _map.WorldOpenModel = new() { CurrentFillingCountry = Country("ls") };

        _map.MarkCurrentCountry();
        Assert.True(GetCameraHeight() < usualHeight);

        _map.Clear();
        Assert.Equal(usualHeight, GetCameraHeight());

        float GetCameraHeight()
        {
            _camera.SetLookAt(Country("ls").Position, WorldCameraZoomLevels.Mid);
            return -_camera.Position.Z;
        }
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(40, 0.4f)]
    [InlineData(99, 0.86f)] // some land always looks free until the country is conquered
    public void The_current_country_has_the_colour_of_the_player_in_the_west_as_far_as_it_is_filled(
        int percent,
        float filledFraction
    )
    {
        WorldDataModel.Instance.CurrentCountryProgressInt = percent;
        var country = _map.GetCountryView(Country("br"))!;
        _map.WorldOpenModel = new() { CurrentFillingCountry = country.CountryModel };

        _map.MarkCurrentCountry();

        Assert.Equal(filledFraction, country.MapLand.FilledFraction);
    }

    [Fact]
    public void All_countries_to_choose_from_are_on_screen_and_their_markers_can_be_tapped()
    {
        _map.SetChoosableCountriesAndFocusCamera();
        _map.ShowChoosableCountriesPickIndicators();
        RunFrames(Second);

        foreach (var code in (string[])["gb", "es", "it"])
        {
            Tap(code);
            Assert.Equal(code, _tap?.Country?.CountryModel.Code);
        }
    }

    [Fact]
    public void The_pin_of_a_small_country_to_choose_covers_less_than_half_of_the_country()
    {
        _map.WorldOpenModel = new()
        {
            CurrentFillingCountry = Country("gt"),
            ChoosableCountries = [Country("sv"), Country("hn"), Country("ni")],
        };
        _map.SetChoosableCountriesAndFocusCamera();
        _map.ShowChoosableCountriesPickIndicators();
        RunFrames(2 * Second);

        var land = _map.GetCountryView(Country("sv"))!.Shape.MainlandBounds;
        var (min, max) = (On(land.Min), On(land.Max));

        Assert.InRange(UserInterface.Find("sv")!.CanvasArea.Width / (max.X - min.X), 0, 0.5f);

        Vector2 On(Vector2 place) => _mapInput.Camera!.WorldToCanvas(place.WithZ(0));
    }

    [Theory]
    [InlineData(false, "ni", "hn", "cr", "sv")] // small countries
    [InlineData(false, "rw", "bi", "ug", "cd")] // the nearest country lies just below the player's character
    [InlineData(false, "cd", "rw", "bi", "ao")] // two neighbours side by side
    [InlineData(true, "cd", "rw", "bi", "ao")] // the same, but with shields above the markers
    [InlineData(false, "ge", "ru", "tr", "am")] // one of the countries is far away
    public void Country_markers_stay_near_their_countries_without_covering_each_other_or_the_player(
        bool areOwnedByOpponents,
        string current,
        params string[] choices
    )
    {
        if (areOwnedByOpponents)
            foreach (var (code, owner) in choices.Zip([.. _simulation.AllOpponents]))
                _simulation.SetCountryOwner(Country(code), owner);
        _map.WorldOpenModel = new()
        {
            OpenType = WorldWorldOpenTypes.Choose,
            CurrentFillingCountry = Country(current),
            ChoosableCountries = [.. choices.Select(Country)],
        };
        _map.UpdateView();
        _map.SetChoosableCountriesAndFocusCamera();
        _map.ShowChoosableCountriesPickIndicators();
        RunFrames(2 * Second);

        var face = _map.PlayerSkinView.FaceBoundsOnMap!.Value;
        var (eyes, ear) = (On(face.Centre), On(face.Max with { Y = face.Centre.Y }));
        var taken = new List<(Vector2 Centre, float Radius)> { (eyes, ear.X - eyes.X) };
        foreach (var code in choices)
        {
            var marker = UserInterface.Find(code)!;
            var centre = Vector2.Transform(default, marker.ToCanvasMatrix);
            var radius = 0.45f * marker.CanvasArea.Width;
            Assert.InRange(
                Vector2.Distance(On(Country(code).Position), centre),
                radius,
                2 * radius
            );
            var parts = GetShieldIcons(marker)
                .Select(shield => (shield.CanvasCentre, 0.4f * shield.CanvasArea.Width))
                .Prepend((centre, radius))
                .ToArray();
            foreach (var (place, reach) in parts)
                Assert.All(taken, other =>
                    Assert.True(Vector2.Distance(other.Centre, place) > other.Radius + reach, code)
                );
            taken.AddRange(parts);
        }

        Vector2 On(Vector2 place) => _mapInput.Camera!.WorldToCanvas(place.WithZ(0));
    }

    [Fact]
    public void Each_country_of_an_opponent_has_a_face_on_the_map_and_each_of_the_player_a_flag()
    {
        string[] ownCodes = ["us", "mx", "gt", "bz", "sv"];
        string[] opponentCodes = ["fr", "be", "nl", "ch", "at"];
        foreach (var code in ownCodes)
            _simulation.SetCountryOwner(Country(code), _simulation.LocalPlayer);
        foreach (var code in opponentCodes)
            _simulation.SetCountryOwner(Country(code), _simulation.AllOpponents.First());
        _map.WorldOpenModel = new() { CurrentFillingCountry = Country("ca") };
        _map.Clear();
        _map.UpdateView();

        Assert.All(ownCodes, code => AssertHasMarker<WorldUpgradeIndicatorView>(code));
        Assert.All(opponentCodes, code => AssertHasMarker<WorldOpponentProfileView>(code));

        void AssertHasMarker<T>(string code)
            where T : MapPin
        {
            _camera.SetLookAt(Country(code).Position, WorldCameraZoomLevels.Far);
            RunFrames(Second);
            Assert.IsType<T>(UserInterface.Find(code));
        }
    }

    [Fact]
    public void Choosing_a_country_hides_all_other_markers_even_if_they_are_still_appearing()
    {
        _map.SetChoosableCountriesAndFocusCamera();
        _map.ShowChoosableCountriesPickIndicators();

        _map.HidePickIndicatorsExceptFor(Country("gb"));
        RunFrames(Second);

        Assert.NotNull(UserInterface.Find("gb"));
        Assert.Null(UserInterface.Find("es"));
    }

    [Fact]
    public void Taps_on_the_map_are_ignored_during_a_camera_flight_and_work_again_afterwards()
    {
        _camera.SetMobileTouchEnabled(false, allowTap: true);
        _camera.SetLookAt(Country("gb").Position, isAnimated: true, delay: 0.2f);
        RunFrames(2);
        // A second flight must not replace the running one, and taps must be ignored.
        _camera.SetLookAt(Country("it").Position);
        TapAt(Camera.CanvasSize / 2);
        Assert.True(_camera.IsAnimating);
        Assert.Null(_tap);

        RunFrames(Second);
        TapAt(Camera.CanvasSize / 2);

        Assert.Equal("gb", _tap?.Country?.CountryModel.Code);
        Assert.False(_mapInput.AllowsPanAndZoom);
    }

    [Fact]
    public void The_map_can_be_dragged_again_after_it_was_closed_during_a_camera_flight()
    {
        _camera.ZoomOutToOverview().Forget("The flight");
        RunFrames(5);
        _map.SetEnabled(false);
        RunFrames(Second);
        _map.SetEnabled(true);
        RunFrames(3 * Second);

        Assert.False(_camera.IsAnimating);
        Assert.True(_mapInput.AllowsPanAndZoom);
    }

    [Fact]
    public void A_world_map_at_rest_allocates_no_memory()
    {
        foreach (var country in WorldAssets.Countries)
            if (country.Code != "ru")
                _simulation.SetCountryOwner(country, _simulation.LocalPlayer);
        _map.WorldOpenModel = new() { CurrentFillingCountry = Country("ru") };
        _map.Clear();
        _map.UpdateView();
        _map.MarkCurrentCountry();
        _camera.SetLookAt(Country("ru").Position, WorldCameraZoomLevels.Mid);
        RunFrames(3 * Second);

        var before = GC.GetAllocatedBytesForCurrentThread();
        RunFrames(Second);

        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void The_character_hops_to_the_next_country_on_the_map()
    {
        var next = _map.GetCountryView(Country("gb"))!;

        var hop = _map.AnimateHopSkinTo(next);
        RunFrames(Second);
        Assert.False(hop.IsCompleted);
        RunFrames(Second / 2);

        Assert.True(hop.IsCompleted);
        Assert.Equal(next.GetCenterPosition(), _map.PlayerSkinView.Position.XY());
    }

    [Fact]
    public void A_country_marker_shows_one_shield_less_after_the_owner_loses_a_shield()
    {
        var opponent = _simulation.AllOpponents.First();
        _simulation.SetCountryOwner(Country("gb"), opponent);
        _map.UpdateView();
        _map.SetChoosableCountriesAndFocusCamera();
        _map.ShowChoosableCountriesPickIndicators();
        RunFrames(Second);

        opponent.Shields--;
        opponent.FireShieldsChangedByCountry(Country("gb"));

        Assert.Equal(2, GetShieldIcons(UserInterface.Find("gb")!).Count());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_country_of_a_quest_is_marked_until_the_quest_is_over_or_longer_if_it_is_the_current_country(
        bool isCurrentCountry
    )
    {
        _simulation.SetCountryOwner(Country("us"), _simulation.LocalPlayer);
        var quests = ServiceController.Get<WorldQuestController>();
        quests.TrySetQuestAvailable(force: true);
        var quest = quests.LatestQuest!;
        var land = _map.GetCountryView(quest.Country)!.MapLand;
        _map.WorldOpenModel = new()
        {
            CurrentFillingCountry = isCurrentCountry ? quest.Country : Country("us"),
        };
        _map.MarkCurrentCountry();
        _map.MarkQuestCountry(quest);
        RunFrames(2);
        Assert.True(land.IsMarked);

        quest.IsCompleted = true;
        RunFrames(2);

        Assert.Equal(isCurrentCountry, land.IsMarked);
    }

    static IEnumerable<Image> GetShieldIcons(Element marker) =>
        marker
            .Object.GetAll<Image>()
            .Where(image => image.Picture?.Name == Tolva2.Ui.Icons.Shield.Name);

    static WorldV3CountryModel Country(string code) =>
        WorldAssets.Countries.First(country => country.Code == code);
}
