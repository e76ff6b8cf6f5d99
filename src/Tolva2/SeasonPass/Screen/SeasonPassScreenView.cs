using Tolva2.Audio;
using Tolva2.Characters;
using Tolva2.EconomyUi;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.SeasonPass;

/// <summary>
/// Screen with the missions and the road of the season. If the season has ended, the player collects its remaining rewards here,
/// and then the next season begins.
/// </summary>
public sealed class SeasonPassScreenView : UIScreenView
{
    const int MissionsTab = 0;
    const int RewardsTab = 1;

    const float PagesWidth = 984;

    /// <summary>Height of the tabs, including the gap below them.</summary>
    const float TabsHeight = 126;

    readonly CachedService<SeasonPassManager> _pass = new();
    readonly CachedService<SeasonMissionsController> _missions = new();
    readonly CachedService<DailyBonusManager> _daily = new();
    readonly CachedService<SeasonDayMonitor> _clock = new();
    readonly CachedService<CharactersManager> _characters = new();
    readonly Show _show;

    readonly SeasonPassScreenHeader _header;
    readonly TabBar _tabs;
    readonly Pager _pages;
    readonly SeasonTabMissionsView _missionsPage;
    readonly SeasonTabRewardsView _rewardsPage;
    readonly SeasonPassTutorialView _tutorial;
    readonly BackButton _back;

    /// <summary>Button that collects all rewards of an ended season. It takes the place of the tabs.</summary>
    readonly RaisedButton _claimAllButton;

    /// <summary>Invisible button over the whole screen while rewards are collected. A click skips the animations.</summary>
    readonly Button _skipButton;

    public SeasonPassScreenView()
    {
        _show = new(this, onFailure: FinishSeason);
        var kit = new UiKit();
        _header = new SeasonPassScreenHeader(kit, ShowTutorial);
        _pages = kit.Pager(
            PagesWidth,
            height: 0,
            _missionsPage = new SeasonTabMissionsView(kit, _header, PagesWidth),
            _rewardsPage = new SeasonTabRewardsView(
                kit,
                _header,
                PagesWidth,
                ClaimEndedSeasonRewards
            )
        );
        _tabs = kit.Tabs(["Missions", "Rewards"]);
        _tabs.SetPages(_pages);
        _claimAllButton = kit.Button(
            "CollectAll",
            Palette.Amber,
            ClaimEndedSeasonRewards,
            700,
            TabsHeight - 20
        );
        _tutorial = new SeasonPassTutorialView(kit, ShowActiveTab);
        var tabbedPages = kit.Layers(_tabs.At(Top), _claimAllButton.At(Top), _pages);
        _pages.FillParent(new(0, TabsHeight, 0, 0));
        _missionsPage.FillParent();
        _rewardsPage.FillParent();
        _skipButton = new Button("Anywhere");
        _skipButton.Click += () => _show.TrySkip();
        _skipButton.FillParent();
        SetContent(
            kit.Layers(
                new ThemedBackground(),
                kit.ListScreen(PagesWidth, _header, tabbedPages),
                _tutorial.At(Bottom, y: 90),
                _back = kit.BackButton(GoBack),
                _skipButton
            )
        );
    }

    protected override bool BlocksInputDuringTransition => false;

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Open(useTransition, transitionParams);
        _skipButton.Object.IsActive = false;
        var isFirstVisit = !_pass.Get().FtueValidated;
        _pass.Get().MarkFtueValidated();
        ShowSeason(_pass.Get().ClaimableRewardsCount > 0 ? RewardsTab : MissionsTab);
        if (isFirstVisit)
            ShowTutorial();
    }

    public override void GainFocus()
    {
        base.GainFocus();
        ServiceController.Get<HeaderView>().Show();
        _missionsPage.RefreshMissions();
    }

    /// <summary>Closes the tutorial or the screen. If the season has ended, its remaining rewards are collected first.</summary>
    public override void GoBack()
    {
        if (_tutorial.Object.IsActive)
            ShowActiveTab();
        else if (!_pass.Get().PendingSeasonEnding)
            base.GoBack();
        else if (_pass.Get().ClaimableRewardsCount == 0)
            FinishSeason();
        else if (_claimAllButton.Object.IsActive)
            ClaimEndedSeasonRewards();
        else
            ShowActiveTab();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        _pass.Get().ClaimableRewardsCountUpdated += RefreshTabBadges;
        _missions.Get().ClaimableMissionCountChanged += RefreshTabBadges;
        _daily.Get().OnDailyClaimed += RefreshTabBadges;
        _clock.Get().DayBegan += OnDayBegan;
        _characters.Get().OnCardsGained += FlyCardsToBackButton;
    }

    protected override void OnDisabled()
    {
        _pass.TryGet()?.ClaimableRewardsCountUpdated -= RefreshTabBadges;
        _missions.TryGet()?.ClaimableMissionCountChanged -= RefreshTabBadges;
        _daily.TryGet()?.OnDailyClaimed -= RefreshTabBadges;
        _clock.TryGet()?.DayBegan -= OnDayBegan;
        _characters.TryGet()?.OnCardsGained -= FlyCardsToBackButton;
        base.OnDisabled();
    }

    void ShowActiveTab() => ShowSeason(_tabs.GetActiveTabIndex());

    void ShowSeason(int tabIndex)
    {
        var (pass, hasEnded) = (_pass.Get(), _pass.Get().PendingSeasonEnding);
        _header.Show(pass);
        _tutorial.Object.IsActive = false;
        _pages.Object.IsActive = true;
        _tabs.Object.IsActive = !hasEnded;
        _pages.IsLocked = hasEnded;
        _claimAllButton.Object.IsActive = hasEnded && pass.ClaimableRewardsCount > 0;
        _back.Object.IsActive = !_claimAllButton.Object.IsActive;
        if (!hasEnded)
            _missionsPage.Setup();
        _rewardsPage.OpenPage();
        _tabs.Show(hasEnded ? RewardsTab : tabIndex);
        RefreshTabBadges();
    }

    void RefreshTabBadges()
    {
        if (!IsOpeningOrOpen)
            return;
        var presents = _daily.Get().DailyClaimed ? 0 : 1;
        _tabs.SetBadge(MissionsTab, _missions.Get().ClaimableMissionsCount + presents);
        _tabs.SetBadge(RewardsTab, _pass.Get().ClaimableRewardsCount);
    }

    /// <summary>Makes cards fly to the back button, because the characters that get them are not on this screen.</summary>
    void FlyCardsToBackButton(CardGain gain)
    {
        if (!IsOpeningOrOpen || gain is not { Count: > 0, Source: { } source })
            return;
        FlyingPictures.SendBurst(
            Icons.CharacterCard,
            gain.Count,
            source.Position,
            _back.Button,
            _ =>
            {
                Feedback.Play("Coin_Counter");
                Feedback.Play(HapticGroups.Currency);
            }
        );
    }

    void OnDayBegan()
    {
        if (IsOpeningOrOpen && !_skipButton.Object.IsActive)
            ShowActiveTab();
    }

    void ShowTutorial()
    {
        _pages.Object.IsActive = _tabs.Object.IsActive = _back.Object.IsActive = false;
        _header.HideHelpButton();
        _tutorial.Show(SeasonViewConfig.ViewConfigForSeason(_pass.Get().Season));
    }

    void ClaimEndedSeasonRewards()
    {
        if (!_claimAllButton.Object.IsActive)
            return;
        _claimAllButton.Object.IsActive = false;
        _skipButton.Object.IsActive = true;
        _show.Play(async () =>
        {
            await _rewardsPage.ClaimAllRewards(_show);
            FinishSeason();
        });
    }

    /// <summary>Gives the player all rewards that are still unclaimed, starts the next season and closes the screen.</summary>
    void FinishSeason()
    {
        _pass.Get().ClaimRemainingRewards(_back.Button);
        _pass.Get().MarkSeasonEnded();
        base.GoBack();
    }
}
