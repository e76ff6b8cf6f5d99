using Tolva2.Screens;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.SeasonPass;

/// <summary>What the home screen shows of the season: the invitation, an end, and the way into it.</summary>
public sealed class SeasonPassHomeController : IHomeScreenInterrupter, IDisposable
{
    readonly CachedService<SeasonPassManager> _pass = new();
    readonly CachedService<SeasonMissionsController> _missions = new();
    readonly CachedService<DailyBonusManager> _daily = new();
    readonly CachedService<UIController> _ui = new();

    SeasonPassMainMenuButton? _button;

    /// <summary>Who has turned the invitation away is asked again at the next start.</summary>
    bool _hasInvited;

    public bool IsAnythingClaimable => _pass.Get().FtueValidated && ClaimableItemsCount > 0;

    /// <summary>All that waits to be taken.</summary>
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

    /// <summary>Invites the player once, and leads to a season that has ended.</summary>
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

    /// <summary>Who has left the game open at home is led to the end of a season too.</summary>
    void OnDayBegan()
    {
        ShowButton();
        if (_pass.Get().PendingSeasonEnding)
            EventBus.FireHomeScreenInterruptionPending();
    }

    void ShowButton()
    {
        if (
            _pass.TryGet() is not { FtueValidated: true }
            || _ui.Get().CurrentScreen is not HomeScreenView home
        )
            return;
        if (!_button.IsAlive())
        {
            home.AddSideButton(_button = SeasonPassMainMenuButton.Make(new UiKit(), Open));
            // The rank stands below it, also where that was there first.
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
