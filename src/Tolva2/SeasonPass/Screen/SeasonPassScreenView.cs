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

    const float PagesBottom = 196;

    /// <summary>Height of the tabs, including the gap below them.</summary>
    const float TabsHeight = 126;

    /// <summary>Distance from the middle of a tall window to the upper edge of the header.</summary>
    const float HeaderTop = 790;

    const float CollapseSeconds = 0.25f;

    /// <summary>How much higher than usual the header can be in a window that is not very wide.</summary>
    const float MaxExtraHeaderHeight = 300;

    static readonly Vector2 PageSize = new(984, 900);

    /// <summary>Size of the area for the header and, in a wide window, the daily presents below it.</summary>
    static readonly Vector2 SideSize = new(984, 1050);

    readonly CachedService<SeasonPassManager> _pass = new();
    readonly CachedService<SeasonMissionsController> _missions = new();
    readonly CachedService<DailyBonusManager> _daily = new();
    readonly CachedService<SeasonDayMonitor> _clock = new();
    readonly CachedService<CharactersManager> _characters = new();
    readonly Show _show;

    readonly SplitView _splitView;
    readonly SeasonPassScreenHeader _header;

    /// <summary>Contains the header and, in a wide window, the daily presents below it.</summary>
    readonly StackPanel _headerColumn;
    readonly DailyBonusSection _dailyBonus;

    /// <summary>Contains the tabs and the pages below them.</summary>
    readonly Element _tabbedPages;
    readonly TabBar _tabs;
    readonly Pager _pages;
    readonly SeasonTabMissionsView _missionsPage;
    readonly SeasonTabRewardsView _rewardsPage;
    readonly SeasonPassTutorialView _tutorial;
    readonly BackButton _back;
    readonly RaisedButton _claimAllButton;

    readonly ThemedBackground _background = new(ScreenTheme.Missions);

    /// <summary>How far the header is collapsed, from 0 to 1.</summary>
    float _collapsedFraction;

    /// <summary>Invisible button over the whole screen while rewards are collected. A click skips the animations.</summary>
    readonly Button _skipButton;

    public SeasonPassScreenView()
    {
        _show = new(this, onFailure: FinishSeason);
        var kit = new UiKit();
        _header = new SeasonPassScreenHeader(kit, ShowTutorial);
        _dailyBonus = new DailyBonusSection(kit, PageSize.X);
        _headerColumn = kit.Column(_header);
        _headerColumn.ResizesToChildren = (false, false);
        _headerColumn.SetSize(SideSize);
        _pages = kit.Pager(
            PageSize.X,
            PageSize.Y,
            _missionsPage = new SeasonTabMissionsView(kit, _header, PageSize).At(Bottom),
            _rewardsPage = new SeasonTabRewardsView(
                kit,
                _header,
                PageSize,
                ClaimEndedSeasonRewards
            ).At(Bottom)
        );
        _tabs = kit.Tabs(["Missions", "Rewards"]);
        _tabbedPages = kit.Layers(_tabs.At(Top), _pages.At(Bottom));
        _tabbedPages.SetSize(PageSize + new Vector2(0, TabsHeight));
        _tabs.SetPages(_pages);
        _tabs.TabActivated += _ => CollapseOrExpandHeader(CollapseSeconds);
        _skipButton = new Button("Anywhere");
        _skipButton.Click += () => _show.TrySkip();
        _skipButton.FillParent();
        _splitView = kit.SplitView(
            new ScaleToFitElement(_headerColumn),
            pictureY: HeaderTop - SideSize.Y / 2,
            _tabbedPages.At(Bottom, y: PagesBottom),
            _tutorial = new SeasonPassTutorialView(
                kit,
                new(PageSize.X, PageSize.Y + 100),
                ShowActiveTab
            ).At(Bottom, y: PagesBottom),
            _claimAllButton = kit.Button(
                    "CollectAll",
                    Palette.Amber,
                    ClaimEndedSeasonRewards,
                    700,
                    130
                )
                .At(Bottom, y: 50)
        );
        _splitView.List = _tabbedPages;
        _splitView.AlignsTops = true;
        _splitView.LayoutChanged += ArrangeForWindowWidth;
        _back = kit.BackButton(GoBack, bottomOffset: new(0, 56));
        SetContent(kit.Layers(_background, _splitView, _back, _skipButton));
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
        _background.Theme = SeasonViewConfig.ViewConfigForSeason(pass.Season).Theme;
        _tutorial.Object.IsActive = false;
        _pages.Object.IsActive = true;
        _tabs.Object.IsActive = !hasEnded;
        _pages.IsLocked = hasEnded;
        _claimAllButton.Object.IsActive = hasEnded && pass.ClaimableRewardsCount > 0;
        _back.Object.IsActive = !_claimAllButton.Object.IsActive;
        _dailyBonus.Object.IsActive = !hasEnded;
        if (!hasEnded)
            _missionsPage.Setup();
        _rewardsPage.OpenPage();
        _tabs.Show(hasEnded ? RewardsTab : tabIndex);
        ArrangeForWindowWidth();
    }

    void RefreshTabBadges()
    {
        if (!IsOpeningOrOpen)
            return;
        // In a wide window, the daily presents are always visible, and not on the page of the missions.
        var presents = _splitView.IsSideBySide || _daily.Get().DailyClaimed ? 0 : 1;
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

    /// <summary>Places the daily presents below the header in a wide window, and above the missions in a tall one.</summary>
    void ArrangeForWindowWidth()
    {
        if (_splitView.IsSideBySide)
            _headerColumn.Add(_dailyBonus);
        else
            _missionsPage.AddAboveMissions(_dailyBonus);
        _header.HeightInWideWindow = _splitView.IsSideBySide ? GetHighHeaderHeight() : null;
        _dailyBonus.CollapsesAfterClaim = !_splitView.IsSideBySide;
        _dailyBonus.Setup();
        CollapseOrExpandHeader(seconds: 0);
        RefreshTabBadges();
    }

    /// <summary>
    /// Returns the height at which the header and the daily presents below it are as high as the list beside them. If the season
    /// has ended, there are no presents.
    /// </summary>
    float GetHighHeaderHeight()
    {
        const float step = 20;
        var missionsBottom = _headerColumn.CanvasToLocal(new(0, _tabbedPages.CanvasArea.Y)).Y;
        var freeHeight = -missionsBottom - SideSize.Y / 2;
        var presentsHeight = _dailyBonus.Object.IsActive
            ? SideSize.Y - SeasonViewConfig.HighSceneHeight
            : 0;
        return SideSize.Y
            - presentsHeight
            + Math.Clamp(MathF.Floor(freeHeight / step) * step, 0, MaxExtraHeaderHeight);
    }

    /// <summary>Collapses the header while a tall window shows the missions, because they need the space.</summary>
    void CollapseOrExpandHeader(float seconds)
    {
        var isCollapsed =
            !_splitView.IsSideBySide
            && _tabs.GetActiveTabIndex() == MissionsTab
            && !_tutorial.Object.IsActive;
        var fraction = isCollapsed ? 1 : 0;
        _header.ShowsNextRewards = !isCollapsed && _tabs.GetActiveTabIndex() == MissionsTab;
        // The header begins at the height of the tabs, but the steps of the tutorial stand beside its middle.
        var isCentred = _splitView.IsSideBySide && _tutorial.Object.IsActive;
        _headerColumn.ChildAlignment = isCentred ? Middle : Top;
        Tweens.Kill(_headerColumn);
        if (seconds == 0)
            SetCollapsedFraction(fraction);
        else
            Tweens
                .To(() => _collapsedFraction, SetCollapsedFraction, fraction, seconds)
                .Ease(Ease.OutCubic)
                .WithTarget(_headerColumn)
                .On(TimeSource.Unscaled);
    }

    void SetCollapsedFraction(float fraction)
    {
        _collapsedFraction = fraction;
        _header.SetCollapsedFraction(fraction);
        if (!_splitView.IsSideBySide)
            _tabbedPages.Height =
                PageSize.Y + TabsHeight + SeasonViewConfig.SceneSize.Y - _header.Height;
        // In a wide window, the button that collects all rewards needs space below the road.
        var buttonSpace =
            _splitView.IsSideBySide && _claimAllButton.Object.IsActive ? PagesBottom : 0;
        _pages.AnchoredPosition = new(0, buttonSpace);
        _pages.Height = _missionsPage.Height = _tabbedPages.Height - TabsHeight - buttonSpace;
        _rewardsPage.Height = _splitView.IsSideBySide ? _pages.Height : PageSize.Y;
    }

    void OnDayBegan()
    {
        if (IsOpeningOrOpen && !_skipButton.Object.IsActive)
            ShowActiveTab();
    }

    void ShowTutorial()
    {
        _pages.Object.IsActive = _tabs.Object.IsActive = _back.Object.IsActive = false;
        _dailyBonus.Object.IsActive = false;
        _header.HideHelpButton();
        _tutorial.Show(SeasonViewConfig.ViewConfigForSeason(_pass.Get().Season));
        CollapseOrExpandHeader(CollapseSeconds);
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
