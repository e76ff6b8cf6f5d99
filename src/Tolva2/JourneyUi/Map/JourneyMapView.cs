using Tolva2.Journey;
using Tolva2.Ui;
using Tolva2.World;
using Tolva2.WorldUi;

namespace Tolva2.JourneyUi;

/// <summary>The globe on which the player sees the journey. <see cref="UpdateView"/> sets what it shows.</summary>
public sealed partial class JourneyMapView : Component, IService
{
    const float TickSeconds = 5;

    /// <summary>Camera height above which flags and faces are hidden, because they would cover the globe.</summary>
    const float MarkersHeight = 620;

    /// <summary>Space for the button of the leaderboard, which is above the tabs in the world league.</summary>
    const float SpaceForLeaderboardButton = WorldLeagueLeaderboardButtonView.ButtonSize + 40;

    static readonly JourneyOwnerModel Own = new(JourneyOwnerTypes.Player);

    readonly CachedService<WorldCameraController> _camera = new();
    readonly CachedService<WorldMapInputController> _mapInput = new();
    readonly CachedService<UIController> _ui = new();

    readonly Dictionary<WorldV3CountryModel, JourneyCountryView> _views = [];

    JourneyMapUpdateModel? _shown;

    /// <summary>Country whose conquest is being celebrated, or null. Only this country has a visible flag meanwhile.</summary>
    JourneyCountryView? _celebrated;

    float _secondsSinceTick;
    bool _isCameraNear = true;

    /// <summary>Whether the next update moves the camera to the player's character. True when the map has just opened.</summary>
    bool _leadsToPlayer = true;

    /// <summary>Raised every few seconds while the map shows the journey's current state, to refresh it.</summary>
    public event Action? UpdateTicked;

    public required IReadOnlyList<JourneyCountryView> Countries { get; init; }

    public required WorldPlayerSkinView Player { get; init; }

    /// <summary>Button at the edge of the screen that moves the camera back to the player's character.</summary>
    public required WorldPlayerBubbleIndicatorView PlayerBubble { get; init; }

    public required ConquestConfetti Confetti { get; init; }

    JourneyScreenView Screen => _ui.Get().GetScreenSync<JourneyScreenView>()!;

    public void OnServiceInitialize()
    {
        foreach (var country in Countries)
            _views.Add(country.CountryModel, country);
        _mapInput.Get().Click += tap => Select(tap.Country?.CountryModel.Code);
        _mapInput.Get().DragBegan += () => Select(null);
    }

    public void SetEnabled(bool isEnabled)
    {
        Object.IsActive = _leadsToPlayer = isEnabled;
        if (isEnabled)
            SetInputEnabled(true);
        else
            Select(null);
    }

    /// <summary>Sets whether the player can turn the globe and click countries.</summary>
    public void SetInputEnabled(bool isEnabled) => _camera.Get().SetMobileTouchEnabled(isEnabled);

    public void UpdateView(JourneyMapUpdateModel update)
    {
        ShowCountries(update);
        ShowGoalProgress(update);
    }

    /// <summary>
    /// Shows the countries and their owners. Moves the camera to the player's character only if the map has just opened or the
    /// current country has changed.
    /// </summary>
    public void ShowCountries(JourneyMapUpdateModel update)
    {
        _leadsToPlayer |= _shown?.CurrentCountry != update.CurrentCountry;
        _shown = update;
        var current = _views[update.CurrentCountry];
        Player.SetEnabled(true);
        Player.SetCountry(current);
        Player.CheerIfSkinChanged();
        ShowCountryOwners();
        PlayerBubble.Skin = Player.Skin;
        PlayerBubble.SetVisible(true);
        if (_leadsToPlayer)
            _camera.Get().SetLookAt(current, WorldCameraZoomLevels.Mid);
        _leadsToPlayer = false;
    }

    protected override void OnUpdate()
    {
        UpdateMarkersForCameraDistance(-_camera.Get().Position.Z < MarkersHeight);
        if (_shown is not { AllowUpdateTicks: true })
            return;
        _secondsSinceTick += Clock.Delta;
        if (_secondsSinceTick < TickSeconds)
            return;
        _secondsSinceTick = 0;
        Safely.Raise(UpdateTicked);
    }

    /// <summary>
    /// Shows who owns each country. Until the world league is introduced, countries that opponents own already are shown as the
    /// player's.
    /// </summary>
    void ShowCountryOwners()
    {
        var update = _shown!;
        _celebrated = null;
        foreach (var country in Countries)
        {
            var owner = update.CountryOwners.GetValueOrDefault(
                country.CountryModel.Code,
                JourneyOwnerModel.Nobody
            );
            if (owner.Type == JourneyOwnerTypes.Opponent && !update.IsWorldLeague)
                owner = Own;
            country.Show(
                owner,
                country.CountryModel == update.CurrentCountry ? update.CurrentProgress : null
            );
        }
        RefreshMarkerVisibility();
    }

    void ShowGoalProgress(JourneyMapUpdateModel update)
    {
        var card = Screen.CountryProgressView;
        card.SetType(GetProgressType(update.IsWorldLeague));
        card.SetProgress(update.PlayerCountryCount, update.CountryTarget.Goal, isAnimated: false);
        card.SetReward(update.CountryTarget.Reward);
        card.SetEnabled(true, instantly: true);
        Screen.LeaderboardButtonView.SetEnabled(update.IsWorldLeague, instantly: true);
        PlayerBubble.ScreenMargin = JourneyScreenView.MarkerMargin with
        {
            Bottom =
                JourneyScreenView.MarkerMargin.Bottom
                + (update.IsWorldLeague ? SpaceForLeaderboardButton : 0),
        };
    }

    static JourneyCountryProgressView.Types GetProgressType(bool isLeague) =>
        isLeague
            ? JourneyCountryProgressView.Types.WorldLeague
            : JourneyCountryProgressView.Types.Countries;

    void UpdateMarkersForCameraDistance(bool isNear)
    {
        if (isNear == _isCameraNear)
            return;
        _isCameraNear = isNear;
        RefreshMarkerVisibility();
    }

    void RefreshMarkerVisibility()
    {
        foreach (var country in Countries)
            country.SetMarkersVisible(
                _celebrated is null
                    ? _isCameraNear && !Player.WouldBeCoveredByMarkerOf(country)
                    : country == _celebrated
            );
    }

    void Select(string? code)
    {
        foreach (var country in Countries)
            country.OnCountrySelected(code ?? "");
    }
}
