using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.WorldUi;

/// <summary>Shows on the flat map who owns which country, and where the player is. Does not change the simulation.</summary>
public sealed class WorldMapView : Component, IService
{
    const float SecondsUntilPinHides = 0.3f;

    const float BubbleMargin = 24;

    /// <summary>Distance of the quest marker's arrow from the edges of the screen, and from the cards and balances there.</summary>
    const float ArrowMargin = 24;

    /// <summary>
    /// How far the player's character can be from the middle of the screen when the map opens, as a fraction of the screen's width.
    /// In a tall window, cards cover what is farther down.
    /// </summary>
    static readonly Vector2 MaxDistanceFromMiddle = new(0.25f, 0.1f);

    /// <summary>How often the camera's first position moves towards the land around it, until it hardly changes any more.</summary>
    const int StepsTowardsLand = 3;

    /// <summary>Size of the area that is searched for land, as a fraction of the screen. Land beyond an ocean does not count.</summary>
    const float SearchedFraction = 0.6f;

    /// <summary>How many places in that area are checked for land, in each direction.</summary>
    const int LandChecks = 12;

    /// <summary>How much the player's own land counts more than other land.</summary>
    const float WeightOfOwnLand = 3;

    /// <summary>Distance of the middle of the quest's country from the cards below it when the map opens, in canvas units.</summary>
    const float SpaceBelowQuestCountry = 60;

    /// <summary>
    /// How far the camera moves at most to show the quest's country when the map opens, as a fraction of the screen's width. A quest that
    /// is farther away would leave little but sea between both countries.
    /// </summary>
    const float MaxShiftToQuest = 0.12f;

    /// <summary>How bad it is if the quest's marker covers free land, compared with the player's land.</summary>
    const float CostOfCoveredFreeLand = 0.3f;

    /// <summary>Place of the current country in the drawing order, so that the country of the quest can be below or above it.</summary>
    const int CurrentCountryRank = 1;

    /// <summary>Time in which the camera moves from a conquered country to the next ones.</summary>
    const float SecondsToChoice = 0.6f;

    /// <summary>Distance from the middle of a flag to the current country, at least, in world units.</summary>
    const float RoomForFlag = 8;

    /// <summary>Distance between the places that the character tries when it steps aside, in world units.</summary>
    const float StepAside = 2;
    const int MaxStepsAside = 40;
    const int DegreesBetweenSteps = 15;

    readonly CachedService<WorldSimulationController> _simulation = new();
    readonly CachedService<WorldCameraController> _camera = new();

    readonly List<WorldCountryView> _choosable = [];
    WorldCountryView[] _lastFocus = [];

    public required IReadOnlyList<WorldCountryView> AllCountries { get; init; }

    public required WorldPlayerSkinView PlayerSkinView { get; init; }

    /// <summary>Button that leads back to the player's character. It appears when the character is off-screen.</summary>
    public required WorldPlayerBubbleIndicatorView PlayerBubbleIndicatorView { get; init; }

    /// <summary>Marks the country of the active quest. While the country is off-screen, the marker points to it.</summary>
    public required WorldQuestIndicatorView QuestIndicatorView
    {
        get;
        init
        {
            field = value;
            field.GetCostOfCoveredPlace = GetCostOfCoveredPlace;
        }
    }

    public required CurrentCountryNameView CurrentCountryName { get; init; }

    public required ConquestConfetti Confetti { get; init; }

    public required MapHaze Haze { get; init; }

    /// <summary>Flag of the country that was just conquered. It stands until the progress bar counts the country.</summary>
    public required ConquestFlag ConquestFlag { get; init; }

    /// <summary>Why the map was opened, for example to choose a country. Set this before <see cref="UpdateView"/>.</summary>
    public WorldOpenModel WorldOpenModel { get; set; } = new();

    /// <summary>The countries from which the player can choose the next one.</summary>
    public IReadOnlyList<WorldCountryView> ChoosableCountries => _choosable;

    /// <summary>The country whose upgrades are on the screen, or null.</summary>
    public WorldCountryView? HighlightedCountry { get; private set; }

    public bool IsEnabled => Object.IsActive;

    public void SetEnabled(bool isEnabled) => Object.IsActive = isEnabled;

    public WorldCountryView? GetCountryView(WorldV3CountryModel? country)
    {
        foreach (var view in AllCountries)
            if (view.CountryModel == country)
                return view;
        return null;
    }

    public void Clear()
    {
        _choosable.Clear();
        _camera.Get().MapInput.IsMovedByStick = true;
        _camera.Get().AdaptMidZoomTo(null);
        foreach (var country in AllCountries)
            country.Clear();
        PlayerSkinView.SetEnabled(false);
        Haze.Hide();
        ConquestFlag.Hide();
        CurrentCountryName.SetCountry(null);
        QuestIndicatorView.Hide();
    }

    /// <summary>Updates the owners and markers of all countries, and the player's character.</summary>
    public void UpdateView()
    {
        PlayerSkinView.SetEnabled(true);
        PlayerBubbleIndicatorView.Skin = PlayerSkinView.Skin;
        var showsMarkers =
            WorldOpenModel is { UnlockContinent: null, OpenType: WorldWorldOpenTypes.Default };
        if (GetCountryView(WorldOpenModel.CurrentFillingCountry) is { } current)
            PlayerSkinView.SetCountry(current, marksCountry: showsMarkers);
        PlayerSkinView.SetCrownEnabled(_simulation.Get().LocalPlayer.IsInLead);
        var opponentColours = MapStyle.AssignOpponentColours(_simulation.Get().AllOpponents);
        foreach (var player in _simulation.Get().AllPlayers)
        foreach (var country in player.Countries)
            if (GetCountryView(country) is { } view)
            {
                view.SetOwner(player, opponentColours.GetValueOrDefault(player, MapStyle.Own));
                if (showsMarkers)
                    ShowIndicatorsForCountry(view);
            }
    }

    /// <summary>
    /// Raises the country that the player is conquering, gives it a golden border, fills it as far as the player has got, and
    /// shows its name. The camera will come closer if it is small.
    /// </summary>
    public void MarkCurrentCountry()
    {
        var country = GetCountryView(WorldOpenModel.CurrentFillingCountry);
        country?.MapLand.RaisedCountriesBehind = CurrentCountryRank;
        country?.MarkAsCurrent(WorldController.CurrentPlayerFillingProgressInt / 100f);
        CurrentCountryName.SetCountry(country);
        _camera.Get().AdaptMidZoomTo(country);
    }

    /// <summary>
    /// Marks the country of the quest, and hides the face of the opponent who owns it. If the quest is over or null, removes the mark.
    /// </summary>
    public void MarkQuestCountry(WorldV3ActiveQuestModel? quest)
    {
        QuestIndicatorView.Hide();
        if (quest is not { IsOver: false } || GetCountryView(quest.Country) is not { } country)
            return;
        // If the country is a neighbour of the current one, the outline of the smaller one stays complete.
        if (
            GetCountryView(WorldOpenModel.CurrentFillingCountry) is { } current
            && current != country
        )
            country.MapLand.RaisedCountriesBehind =
                country.Shape.MainlandBounds.Size.Length()
                < current.Shape.MainlandBounds.Size.Length()
                    ? CurrentCountryRank + 1
                    : CurrentCountryRank - 1;
        QuestIndicatorView.Show(quest, country);
        country.SetProfilePictureEnabled(false);
    }

    /// <summary>Shows a flag if the player owns the country, or the face of the opponent who owns it.</summary>
    public void ShowIndicatorsForCountry(WorldCountryView country, bool instantly = true)
    {
        if (country.Owner is not { IsLocalPlayer: true })
        {
            country.SetProfilePictureEnabled(true);
            return;
        }
        if (PlayerSkinView.WouldBeCoveredByMarkerOf(country) || IsFlagAtCurrentCountry(country))
            return;
        country.ShowUpgradeIndicator(
            WorldEconomyController.AreCountryUpgradesEnabled
                ? _simulation.Get().GetCountryUpgradeState(country.CountryModel)
                : null
        );
        if (instantly)
            return;
        country.SetUpgradeIndicatorVisible(false, instantly: true);
        country.SetUpgradeIndicatorVisible(true, instantly: false);
    }

    /// <summary>Whether the country's flag would touch the outline of the current country, which must stay complete.</summary>
    bool IsFlagAtCurrentCountry(WorldCountryView country) =>
        GetCountryView(WorldOpenModel.CurrentFillingCountry)
            is { Owner: not { IsLocalPlayer: true } } current
        && current.Shape.Touches(Bounds.Around(country.GetCenterPosition(), RoomForFlag));

    /// <summary>Lets the markers of all owned countries pop up, after a conquest was celebrated.</summary>
    public void AppearCountryIndicators()
    {
        foreach (var country in AllCountries)
            if (country.Owner is not null)
                ShowIndicatorsForCountry(country, instantly: false);
    }

    /// <summary>Moves the camera so that the player sees the countries to choose from.</summary>
    /// <param name="showsCurrent">Whether the current country is visible too, because its conquest is celebrated first.</param>
    public void SetChoosableCountriesAndFocusCamera(bool showsCurrent = false)
    {
        _choosable.Clear();
        foreach (var country in WorldOpenModel.ChoosableCountries)
            if (GetCountryView(country) is { } view)
                _choosable.Add(view);
        var current = GetCountryView(WorldOpenModel.CurrentFillingCountry);
        _lastFocus =
            current is not null && (showsCurrent || _choosable.Count == 0)
                ? [.. _choosable, current]
                : [.. _choosable];
        SetCameraToLastFocus();
        _camera.Get().SetIncreasedCameraMaxZoom();
        // One push of the stick would otherwise move all these countries off the screen.
        _camera.Get().MapInput.IsMovedByStick = false;
    }

    /// <summary>Sets how much space markers that point off-screen leave free at the edges, in canvas units.</summary>
    public void SetIndicatorScreenMargins(float bottom, float top)
    {
        PlayerBubbleIndicatorView.ScreenMargin = new(BubbleMargin, top, BubbleMargin, bottom);
        const float side = WorldQuestIndicatorView.ArrowLength + ArrowMargin;
        QuestIndicatorView.ScreenMargin = new(side, top + ArrowMargin, side, bottom + ArrowMargin);
    }

    public void SetCameraToLastFocus()
    {
        if (_lastFocus.Length > 0)
            _camera.Get().FocusCameraOnPoints(_lastFocus);
    }

    /// <summary>
    /// Flies from the overview to the countries from which the player can choose. If there are none, flies back to where the camera
    /// was before.
    /// </summary>
    public Task ZoomInFromOverview() =>
        _choosable.Count > 0
            ? _camera.Get().FlyToCountries(_choosable)
            : _camera.Get().ZoomBackIn();

    /// <summary>Flies from the celebration of a conquest to the countries from which the player can choose.</summary>
    public Task FlyToChoosableCountries()
    {
        if (_choosable.Count == 0)
            return Task.CompletedTask;
        _lastFocus = [.. _choosable];
        return _camera.Get().FlyToCountries(_choosable, SecondsToChoice);
    }

    /// <summary>
    /// Marks the countries from which the player can choose the next one. If the player's character hides one of them, it steps aside.
    /// </summary>
    /// <param name="isOnlyChoice">
    /// True if the player has no choice: the pin then shows the country's flag, not a question mark.
    /// </param>
    public void ShowChoosableCountriesPickIndicators(bool isOnlyChoice = false)
    {
        Haze.FadeIn();
        if (FindPlaceBesideChoices() is { } place)
            PlayerSkinView.HopAsideTo(place);
        for (var i = 0; i < _choosable.Count; i++)
        {
            var country = _choosable[i];
            country.MapLand.RaisedCountriesBehind = _choosable.Count(other =>
                other.GetCenterPosition().Y > country.GetCenterPosition().Y
            );
            country.ShowPickIndicator(i, isOnlyChoice);
        }
    }

    public void HidePickIndicatorsExceptFor(WorldV3CountryModel newCountry)
    {
        Haze.FadeOut();
        foreach (var country in _choosable)
            if (country.CountryModel != newCountry || _choosable.Count <= 1)
                country.HidePickIndicator();
    }

    public void HighlightUpgradableCountry(WorldCountryView country)
    {
        UnhighlightUpgradableCountry();
        HighlightedCountry = country;
        country.SetHighlighted(true);
    }

    public void UnhighlightUpgradableCountry()
    {
        HighlightedCountry?.SetHighlighted(false);
        HighlightedCountry = null;
    }

    public void LookAtCountry(WorldCountryView country) =>
        _camera.Get().SetLookAt(country, WorldCameraZoomLevels.Mid, isAnimated: true);

    /// <summary>
    /// Returns the place that the camera shows when the map opens. If the player's character is at a coast, this lies inland, so
    /// that the screen shows more land than sea. If there is a quest, its country is visible too, unless it is too far away.
    /// </summary>
    public Vector2 GetCurrentCountryCameraPosition()
    {
        if (GetCountryView(WorldOpenModel.CurrentFillingCountry) is not { } country)
            return default;
        var player = country.GetCenterPosition();
        var viewSize = _camera.Get().GetViewSize(WorldCameraZoomLevels.Mid);
        var maxOffset = MaxDistanceFromMiddle * viewSize.X;
        var position = player;
        for (var i = 0; i < StepsTowardsLand; i++)
            position = Vector2.Clamp(
                FindCentreOfLand(position, SearchedFraction * viewSize),
                player - maxOffset,
                player + maxOffset
            );
        if (!QuestIndicatorView.IsWanted)
            return position;
        var withQuest = MoveIntoView(position, player, QuestIndicatorView.MarkedPosition.XY());
        return Math.Abs(withQuest.X - position.X) < MaxShiftToQuest * viewSize.X
            ? withQuest
            : position;
    }

    /// <summary>Fills a conquered country with the player's colour, then celebrates with its flag and confetti.</summary>
    public async Task PlayCountryUnlockAnimation(WorldV3CountryModel country)
    {
        if (GetCountryView(country) is not { } view)
            return;
        view.PrepareFillAnimation();
        PlayerSkinView.JumpHigh();
        PlayerSkinView.SetCelebrating(true);
        await Wait.Seconds(0.4f);
        // If the player has skipped the celebration meanwhile, the land already has the player's colour.
        if (view.MapLand.Colour != Palette.FreeLand || !await view.PlayFillAnimation())
            return;
        await ConquestFlag.Plant(view);
        Confetti.PlayConquestEffects(view, _camera.Get());
        await Wait.Seconds(1);
        PlayerSkinView.SetCelebrating(false);
    }

    /// <summary>Lets the player's character hop to the next country. The camera follows.</summary>
    public Task AnimateHopSkinTo(WorldCountryView toCountry)
    {
        _camera.Get().SetLookAt(toCountry, isAnimated: true, duration: 0.9f, delay: 0.4f);
        // Removes the country's marker before the character lands there.
        DelayedCall.After(
            SecondsUntilPinHides,
            () => toCountry.HidePickIndicator(isChosen: true),
            owner: toCountry
        );
        return PlayerSkinView.AnimateHopSkinTo(toCountry);
    }

    /// <summary>
    /// Returns the nearest camera position from which the player's character and the quest's country are both visible, or the same
    /// position if they are too far apart.
    /// </summary>
    Vector2 MoveIntoView(Vector2 cameraPosition, Vector2 player, Vector2 quest)
    {
        const WorldCameraZoomLevels zoom = WorldCameraZoomLevels.Mid;
        var half = _camera.Get().GetViewSize(zoom) / 2;
        var worldPerCanvasUnit = 2 * half.Y / Camera.CanvasSize.Y;
        var margin = QuestIndicatorView.ScreenMargin;
        var least =
            Vector2.Max(player, quest)
            - half
            + new Vector2(margin.Right, margin.Top) * worldPerCanvasUnit;
        var most =
            Vector2.Min(player, quest)
            + half
            - new Vector2(margin.Left, margin.Bottom + SpaceBelowQuestCountry) * worldPerCanvasUnit;
        return least.X <= most.X && least.Y <= most.Y
            ? Vector2.Clamp(cameraPosition, least, most)
            : cameraPosition;
    }

    /// <summary>Returns the centre of all land above water in this area, or the area's centre if there is only sea.</summary>
    internal Vector2 FindCentreOfLand(Vector2 areaCentre, Vector2 areaSize)
    {
        var (sum, totalWeight) = (Vector2.Zero, 0f);
        for (var x = 0; x < LandChecks; x++)
        for (var y = 0; y < LandChecks; y++)
        {
            var fraction = (new Vector2(x, y) + new Vector2(0.5f)) / LandChecks;
            var place = areaCentre + (fraction - new Vector2(0.5f)) * areaSize;
            var weight = GetWeightOfLandAt(place);
            sum += place * weight;
            totalWeight += weight;
        }
        return totalWeight == 0 ? areaCentre : sum / totalWeight;
    }

    /// <summary>
    /// Returns how bad it is if the quest's marker covers this place, from 0 to 1. It is best over the sea and over locked land, and worst
    /// over the player's land and the current country.
    /// </summary>
    float GetCostOfCoveredPlace(Vector2 place)
    {
        // Not foreach, which would allocate an enumerator.
        for (var i = 0; i < AllCountries.Count; i++)
        {
            var country = AllCountries[i];
            if (!country.Contains(place))
                continue;
            if (country.IsLocked)
                return 0;
            return
                country.Owner is { IsLocalPlayer: true }
                || country.CountryModel == WorldOpenModel.CurrentFillingCountry
                ? 1
                : CostOfCoveredFreeLand;
        }
        return 0;
    }

    /// <summary>
    /// Returns the nearest place on the player's land where the character hides no country to choose. Returns null if the character can
    /// stay, or if there is no such place.
    /// </summary>
    Vector2? FindPlaceBesideChoices()
    {
        var here = PlayerSkinView.Position.XY();
        if (!HidesChoice(here))
            return null;
        WorldCountryView[] own =
        [
            .. AllCountries.Where(country => country.Owner is { IsLocalPlayer: true }),
        ];
        for (var distance = StepAside; distance < MaxStepsAside * StepAside; distance += StepAside)
        for (var degrees = 0; degrees < 360; degrees += DegreesBetweenSteps)
        {
            var place = here + Maths.Direction(degrees) * distance;
            if (Array.Exists(own, country => country.Contains(place)) && !HidesChoice(place))
                return place;
        }
        return null;

        bool HidesChoice(Vector2 place) =>
            PlayerSkinView.GetFigureBoundsAt(place) is { } figure
            && _choosable.Exists(country => country.Shape.Touches(figure));
    }

    float GetWeightOfLandAt(Vector2 place)
    {
        foreach (var country in AllCountries)
            if (!country.IsLocked && country.Contains(place))
                return country.Owner is { IsLocalPlayer: true } ? WeightOfOwnLand : 1;
        return 0;
    }
}
