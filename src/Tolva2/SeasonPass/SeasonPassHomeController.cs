using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.SeasonPass;

/// <summary>
/// Manages what the home screen shows of the season: its button, and the popup that invites the player to join. If a season has
/// ended, it opens the season screen.
/// </summary>
public sealed class SeasonPassHomeController : IHomeScreenInterrupter, IDisposable
{
    readonly CachedService<SeasonPassManager> _pass = new();
    readonly CachedService<SeasonMissionsController> _missions = new();
    readonly CachedService<DailyBonusManager> _daily = new();
    readonly CachedService<UIController> _ui = new();

    SeasonPassMainMenuButton? _button;

    /// <summary>Whether the invitation was shown since the start of the game. It is not shown twice.</summary>
    bool _hasInvited;

    public bool IsAnythingClaimable => _pass.Get().FtueValidated && ClaimableItemsCount > 0;

    /// <summary>Number of rewards, missions and daily presents that the player can claim.</summary>
    int ClaimableItemsCount =>
        _pass.Get().ClaimableRewardsCount
        + _missions.Get().ClaimableMissionsCount
        + (_daily.Get().DailyClaimed ? 0 : 1);

    public void OnServiceInitialize()
    {
        if (!FeatureManager.Configuration.SeasonPass.Config.IsEnabled)
            return;
        _ui.Get().ScreenOpened += OnScreenOpened;
        _missions.Get().ClaimableMissionCountChanged += ShowButton;
        ServiceController.Get<SeasonDayMonitor>().DayBegan += OnDayBegan;
    }

    public void Dispose()
    {
        _ui.TryGet()?.ScreenOpened -= OnScreenOpened;
        _missions.TryGet()?.ClaimableMissionCountChanged -= ShowButton;
        ServiceController.TryGet<SeasonDayMonitor>()?.DayBegan -= OnDayBegan;
    }

    /// <summary>Opens the invitation to the first season or, if a season has ended, the screen to collect its rewards.</summary>
    public bool CheckAndShow()
    {
        if (!SeasonPassManager.IsEnabled)
            return false;
        var pass = _pass.Get();
        if (pass.FtueValidated)
        {
            if (pass.PendingSeasonEnding)
                _ui.Get().OpenScreenSync<SeasonPassScreenView>();
            return pass.PendingSeasonEnding;
        }
        if (_hasInvited || pass.IsEarlyAccessPeriod)
            return false;
        _hasInvited = true;
        _ui.Get().OpenPopup<SeasonPassFtueView>();
        return true;
    }

    void OnScreenOpened(UIScreenView screen) => ShowButton();

    /// <summary>Updates the button, and opens the season screen if the season has ended overnight.</summary>
    void OnDayBegan()
    {
        ShowButton();
        if (_pass.Get().PendingSeasonEnding)
            EventBus.FireHomeScreenInterruptionPending();
    }

    void ShowButton()
    {
        if (!_pass.Get().FtueValidated || _ui.Get().CurrentScreen is not HomeScreenView home)
            return;
        if (!_button.IsAlive())
        {
            home.AddSideButton(_button = new SeasonPassMainMenuButton(new UiKit(), Open));
            // Above the button of the experience road, even if that one was added first.
            _button.Object.SiblingIndex = 0;
        }
        _button.Show(_pass.Get(), ClaimableItemsCount);
    }

    void Open()
    {
        if (_pass.Get().IsEarlyAccessPeriod)
            TrackingHelper.TrackClick("early_access_open_screen");
        _ui.Get().OpenScreenSync<SeasonPassScreenView>();
    }
}
