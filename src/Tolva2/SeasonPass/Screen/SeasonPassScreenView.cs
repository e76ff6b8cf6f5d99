using Tolva2.Economy;
using Tolva2.Ui;
using static Tolva2.Ui.Placing;

namespace Tolva2.SeasonPass;

/// <summary>The season: its missions and its road. One that has ended is collected here before the next one begins.</summary>
public sealed class SeasonPassScreenView : UIScreenView
{
    const int MissionsTab = 0;
    const int RewardsTab = 1;

    static readonly Vector2 PageSize = new(984, 900);

    readonly CachedService<SeasonPassManager> _pass = new();
    readonly CachedService<SeasonMissionsController> _missions = new();
    readonly CachedService<DailyBonusManager> _daily = new();
    readonly CachedService<SeasonClock> _clock = new();
    readonly Show _show;

    SeasonPassScreenHeader _header = null!;
    TabBar _tabs = null!;
    Pager _pages = null!;
    SeasonTabMissionsView _missionsPage = null!;
    SeasonTabRewardsView _road = null!;
    SeasonPassTutorialView _explanation = null!;
    PressButton _back = null!;
    PressButton _claimAll = null!;

    /// <summary>Lies over everything while all is collected; a tap hurries that.</summary>
    Button _anywhere = null!;

    public SeasonPassScreenView() => _show = new(this, release: LeaveSeason);

    protected override bool BlocksInput => false;

    protected internal override Element Build(Kit kit)
    {
        _header = SeasonPassScreenHeader.Make(kit, Explain);
        _pages = kit.Pager(
            PageSize.X,
            PageSize.Y,
            _missionsPage = SeasonTabMissionsView.Make(kit, _header, PageSize),
            _road = SeasonTabRewardsView.Make(kit, _header, PageSize, CollectSeason)
        );
        _tabs = kit.Tabs(["Missions", "Rewards"]);
        _tabs.SetPages(_pages);
        _anywhere = Element.New<Button>("Anywhere");
        _anywhere.Click += () => _show.Hurry();
        _anywhere.Stretch();
        return kit.Layers(
            SeaBackground.Make(),
            kit.Sides(
                _header,
                height: 540,
                _tabs.At(Bottom, y: 1118),
                _pages.At(Bottom, y: 196),
                _explanation = SeasonPassTutorialView
                    .Make(kit, new(PageSize.X, PageSize.Y + 100), ShowOpenTab)
                    .At(Bottom, y: 196),
                _back = kit.IconButton("Home", Icons.Back, Palette.You, GoBack, 120)
                    .At(Bottom, y: 56),
                _claimAll = kit.Button("CollectAll", Palette.Go, CollectSeason, 560, 130)
                    .At(Bottom, y: 50)
            ),
            _anywhere
        );
    }

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Open(useTransition, transitionParams);
        _anywhere.Object.IsActive = false;
        var isFirstVisit = !_pass.Get().FtueValidated;
        _pass.Get().MarkFtueValidated();
        ShowSeason(_pass.Get().ClaimableRewardsCount > 0 ? RewardsTab : MissionsTab);
        if (isFirstVisit)
            Explain();
    }

    public override void GainFocus()
    {
        base.GainFocus();
        ServiceController.TryGet<HeaderView>()?.Show();
        _missionsPage.ShowProgress();
    }

    /// <summary>Nobody leaves an ended season without what it has brought.</summary>
    public override void GoBack()
    {
        if (_explanation.Object.IsActive)
            ShowOpenTab();
        else if (!_pass.Get().PendingSeasonEnding)
            base.GoBack();
        else if (_pass.Get().ClaimableRewardsCount == 0)
            LeaveSeason();
        else if (_claimAll.Object.IsActive)
            CollectSeason();
        else
            ShowOpenTab();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        _pass.Get().ClaimableRewardsCountUpdated += ShowBadges;
        _missions.Get().ClaimableMissionCountChanged += ShowBadges;
        _daily.Get().OnDailyClaimed += ShowBadges;
        _clock.Get().DayBegan += OnDayBegan;
    }

    protected override void OnDisabled()
    {
        _pass.TryGet()?.ClaimableRewardsCountUpdated -= ShowBadges;
        _missions.TryGet()?.ClaimableMissionCountChanged -= ShowBadges;
        _daily.TryGet()?.OnDailyClaimed -= ShowBadges;
        _clock.TryGet()?.DayBegan -= OnDayBegan;
        base.OnDisabled();
    }

    void ShowOpenTab() => ShowSeason(_tabs.GetActiveTabIndex());

    void ShowSeason(int tab)
    {
        var (pass, hasEnded) = (_pass.Get(), _pass.Get().PendingSeasonEnding);
        _header.Show(pass);
        _explanation.Object.IsActive = false;
        _pages.Object.IsActive = true;
        _tabs.Object.IsActive = !hasEnded;
        _pages.IsLocked = hasEnded;
        _claimAll.Object.IsActive = hasEnded && pass.ClaimableRewardsCount > 0;
        _back.Object.IsActive = !_claimAll.Object.IsActive;
        if (!hasEnded)
            _missionsPage.Setup();
        _road.OpenPage();
        _tabs.Show(hasEnded ? RewardsTab : tab);
        ShowBadges();
    }

    void ShowBadges()
    {
        if (_tabs is null || !IsWanted)
            return;
        var presents = _daily.Get().DailyClaimed ? 0 : 1;
        _tabs.SetBadge(MissionsTab, _missions.Get().ClaimableMissionsCount + presents);
        _tabs.SetBadge(RewardsTab, _pass.Get().ClaimableRewardsCount);
    }

    void OnDayBegan()
    {
        if (IsWanted && !_anywhere.Object.IsActive)
            ShowOpenTab();
    }

    void Explain()
    {
        _pages.Object.IsActive = _tabs.Object.IsActive = _back.Object.IsActive = false;
        _explanation.Show(SeasonViewConfig.ViewConfigForSeason(_pass.Get().Season));
    }

    void CollectSeason()
    {
        _claimAll.Object.IsActive = false;
        _anywhere.Object.IsActive = true;
        _show.Play(async () =>
        {
            await _road.ClaimAll(_show);
            LeaveSeason();
        });
    }

    /// <summary>The road of the new season is a blank one. What was not seen to be taken is taken now.</summary>
    void LeaveSeason()
    {
        _pass.Get().ClaimRest(_back);
        _pass.Get().MarkSeasonEnded();
        base.GoBack();
    }
}
