using Tolva2.Journey;
using Tolva2.Profiles;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.JourneyUi;

/// <summary>
/// Shows the current state of the journey on its map and in the leaderboard. Opponents can attack while the map is open.
/// </summary>
public sealed class JourneyUiController : IService, IDisposable
{
    readonly CachedService<JourneyController> _journey = new();
    readonly CachedService<UIController> _ui = new();
    readonly CachedService<JourneyMapView> _map = new();
    readonly CachedService<NavBarController> _navBar = new();

    JourneyScreenView? _screen;
    bool _isLeaderboardOpen;

    JourneyDataModel Data => _journey.Get().DataModel;

    public void OnServiceInitialize()
    {
        _map.Get().UpdateTicked += OnMapUpdateTicked;
        _journey.Get().Order.CapturesChanged += OnCountryGained;
        _journey.Get().Enemies.CapturesChanged += OnCountryLost;
        _map.Get().SetEnabled(false);
        RefreshNavBarBadge();
    }

    public void Dispose()
    {
        _journey.TryGet()?.Order.CapturesChanged -= OnCountryGained;
        _journey.TryGet()?.Enemies.CapturesChanged -= OnCountryLost;
    }

    /// <summary>Opens the map with the current state of the journey.</summary>
    public void OpenMap(UITransitionParams? transitionParams = null)
    {
        OpenScreen(transitionParams);
        UpdateMapToCurrent();
    }

    public void UpdateMapToCurrent() =>
        _map.Get().UpdateView(MakeMapUpdate() with { AllowUpdateTicks = true });

    /// <summary>Returns the current state of the journey, for the map.</summary>
    internal JourneyMapUpdateModel MakeMapUpdate() =>
        new()
        {
            CurrentCountry = _journey.Get().GetCurrentCountry(),
            CurrentProgress = Data.CurrentCountryProgress / (float)JourneyDataModel.FullProgress,
            CountryOwners = Data.GetCountryOwners(),
            PlayerCountryCount = Data.PlayerCountries.Count,
            CountryTarget = JourneyRewardGoalFinder.GetCountryTargetFor(Data.PlayerCountries.Count),
            IsWorldLeague = Data.IsInWorldLeague,
        };

    /// <summary>Opens the map's screen without updating the map, so that the caller can show an earlier state.</summary>
    public void OpenScreen(UITransitionParams? transitionParams = null)
    {
        if (GetScreen() is null)
            return;
        UpdateScreenToCurrent();
        _ui.Get().OpenScreenSync<JourneyScreenView>(transitionParams: transitionParams);
    }

    JourneyScreenView? GetScreen()
    {
        if (_screen.IsAlive() || (_screen = _ui.Get().GetScreenSync<JourneyScreenView>()) is null)
            return _screen;
        _screen.LeaderboardOpenedClosed += OnLeaderboardOpenedClosed;
        return _screen;
    }

    /// <summary>Updates the leaderboard and the attacks. Opponents who own as many countries as the player rank higher.</summary>
    void UpdateScreenToCurrent()
    {
        var screen = GetScreen()!;
        var player = new JourneyProfileModel(
            ProfileController.GetPlayerName(),
            JourneyProfileModel.PlayerPictureId,
            Data.PlayerCountries
        );
        screen.Players =
        [
            .. Data
                .EnemyProfiles.Select(enemy => MakeLeaderboardRow(enemy, isLocalPlayer: false))
                .Append(MakeLeaderboardRow(player, isLocalPlayer: true))
                .OrderByDescending(row => row.Countries),
        ];
        screen.Attacks = [.. Data.PendingCaptures.AsEnumerable().Reverse()];
        if (_ui.Get().CurrentScreen == screen)
            screen.UpdateView();
    }

    static JourneyLeaderboardPlayerModel MakeLeaderboardRow(
        JourneyProfileModel profile,
        bool isLocalPlayer
    ) => new(profile, isLocalPlayer, profile.Countries.Count);

    /// <summary>Blocks the map while the leaderboard is open. The leaderboard shows all attacks, so they count as seen.</summary>
    void OnLeaderboardOpenedClosed(bool isOpen)
    {
        _isLeaderboardOpen = isOpen;
        _map.Get().SetInputEnabled(!isOpen);
        if (!isOpen)
            return;
        Data.PendingCaptures.Clear();
        Data.Save();
        RefreshNavBarBadge();
        ZandorHalvex.TrackCustomEvent("journey_leaderboard_opened");
    }

    /// <summary>Called every few seconds while the map is open. Lets opponents attack, and shows what they took.</summary>
    void OnMapUpdateTicked()
    {
        if (_isLeaderboardOpen || !_journey.Get().Enemies.TryAttack())
            return;
        UpdateMapToCurrent();
        UpdateScreenToCurrent();
    }

    void OnCountryGained(string countryCode) => TrackOwnedCountriesChange(countryCode, "gain");

    void OnCountryLost(string countryCode)
    {
        RefreshNavBarBadge();
        TrackOwnedCountriesChange(countryCode, "loss");
    }

    void TrackOwnedCountriesChange(string countryCode, string reason)
    {
        var count = Data.PlayerCountries.Count;
        TrackingHelper.TrackJourneyCountriesChanged(
            countryCode,
            reason,
            count,
            1 + Data.EnemyProfiles.Count(enemy => enemy.Countries.Count >= count)
        );
    }

    void RefreshNavBarBadge()
    {
        var count = Data.PendingCaptures.Count;
        _navBar.Get().SetNotificationActive<JourneyScreenView>(count > 0);
        _navBar
            .Get()
            .SetNotificationCount<JourneyScreenView>(count, JourneyDataModel.MaxPendingCaptures);
    }
}
