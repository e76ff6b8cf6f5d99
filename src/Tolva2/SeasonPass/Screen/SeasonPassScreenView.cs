using Tolva2.Audio;
using Tolva2.Characters;
using Tolva2.EconomyUi;
using Tolva2.Scenery;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.SeasonPass;

/// <summary>The season: its missions and its road. One that has ended is collected here before the next one begins.</summary>
public sealed class SeasonPassScreenView : UIScreenView
{
    const int MissionsTab = 0;
    const int RewardsTab = 1;

    const float PagesHeight = 196;

    /// <summary>Of the tabs and the gap below them.</summary>
    const float TabsRoom = 126;

    /// <summary>From the middle of a tall window to the upper edge of the header.</summary>
    const float HeaderTop = 790;

    const float FoldSeconds = 0.25f;

    static readonly Vector2 PageSize = new(984, 900);

    /// <summary>Header and presents, where they stand beside the pages.</summary>
    static readonly Vector2 SideSize = new(984, 860);

    readonly CachedService<SeasonPassManager> _pass = new();
    readonly CachedService<SeasonMissionsController> _missions = new();
    readonly CachedService<DailyBonusManager> _daily = new();
    readonly CachedService<SeasonClock> _clock = new();
    readonly CachedService<CharactersManager> _characters = new();
    readonly Show _show;

    SplitView _sides = null!;
    SeasonPassScreenHeader _header = null!;

    /// <summary>The header, and in a wide window the presents below it.</summary>
    StackPanel _side = null!;
    DailyBonusSection _presents = null!;

    /// <summary>The tabs, and the pages below them.</summary>
    Element _list = null!;
    TabBar _tabs = null!;
    Pager _pages = null!;
    SeasonTabMissionsView _missionsPage = null!;
    SeasonTabRewardsView _road = null!;
    SeasonPassTutorialView _explanation = null!;
    BackButton _back = null!;
    RaisedButton _claimAll = null!;

    /// <summary>How far the header is folded, from 0 to 1.</summary>
    float _folded;

    /// <summary>Lies over everything while all is collected; a tap hurries that.</summary>
    Button _anywhere = null!;

    public SeasonPassScreenView() => _show = new(this, onFailure: LeaveSeason);

    protected override bool BlocksInputDuringTransition => false;

    protected internal override Element Build(Kit kit)
    {
        _header = SeasonPassScreenHeader.Make(kit, Explain);
        _presents = DailyBonusSection.Make(kit, PageSize.X);
        _side = kit.Column(_header);
        _side.ResizesToChildren = (false, false);
        _side.SetSize(SideSize);
        _pages = kit.Pager(
            PageSize.X,
            PageSize.Y,
            _missionsPage = SeasonTabMissionsView.Make(kit, _header, PageSize).At(Bottom),
            _road = SeasonTabRewardsView.Make(kit, _header, PageSize, CollectSeason).At(Bottom)
        );
        _tabs = kit.Tabs(["Missions", "Rewards"]);
        _list = kit.Layers(_tabs.At(Top), _pages.At(Bottom));
        _list.SetSize(PageSize + new Vector2(0, TabsRoom));
        _tabs.SetPages(_pages);
        _tabs.TabActivated += _ => FoldHeader(FoldSeconds);
        _anywhere = Element.New<Button>("Anywhere");
        _anywhere.Click += () => _show.TrySkip();
        _anywhere.FillParent();
        _sides = kit.SplitView(
            ScaleToFitElement.Make(_side),
            pictureY: HeaderTop - SideSize.Y / 2,
            _list.At(Bottom, y: PagesHeight),
            _explanation = SeasonPassTutorialView
                .Make(kit, new(PageSize.X, PageSize.Y + 100), ShowOpenTab)
                .At(Bottom, y: PagesHeight),
            _claimAll = kit.Button("CollectAll", Palette.Amber, CollectSeason, 560, 130)
                .At(Bottom, y: 50)
        );
        _sides.List = _list;
        _sides.LayoutChanged += ArrangeForWindow;
        _back = kit.BackButton(GoBack, bottomOffset: new(0, 56));
        return kit.Layers(SeaBackground.Make(), _sides, _back, _anywhere);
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
        _characters.Get().OnCardsGained += ShowCards;
    }

    protected override void OnDisabled()
    {
        _pass.TryGet()?.ClaimableRewardsCountUpdated -= ShowBadges;
        _missions.TryGet()?.ClaimableMissionCountChanged -= ShowBadges;
        _daily.TryGet()?.OnDailyClaimed -= ShowBadges;
        _clock.TryGet()?.DayBegan -= OnDayBegan;
        _characters.TryGet()?.OnCardsGained -= ShowCards;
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
        _presents.Object.IsActive = !hasEnded;
        if (!hasEnded)
            _missionsPage.Setup();
        _road.OpenPage();
        _tabs.Show(hasEnded ? RewardsTab : tab);
        ArrangeForWindow();
        ShowBadges();
    }

    void ShowBadges()
    {
        if (_tabs is null || !IsOpeningOrOpen)
            return;
        var presents = _daily.Get().DailyClaimed ? 0 : 1;
        _tabs.SetBadge(MissionsTab, _missions.Get().ClaimableMissionsCount + presents);
        _tabs.SetBadge(RewardsTab, _pass.Get().ClaimableRewardsCount);
    }

    /// <summary>Their characters are not here, so they go where the player will go.</summary>
    void ShowCards(CardGain gain)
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

    /// <summary>The presents stand below the header where that has a side of its own, and else above the missions.</summary>
    void ArrangeForWindow()
    {
        _side.ChildAlignment = new(0.5f, _sides.IsSideBySide ? 0.5f : 1);
        if (_sides.IsSideBySide)
            _side.Add(_presents);
        else
            _missionsPage.AddOnTop(_presents);
        _presents.CanFold = !_sides.IsSideBySide;
        _presents.Setup();
        FoldHeader(seconds: 0);
    }

    /// <summary>In a tall window the missions need its room.</summary>
    void FoldHeader(float seconds)
    {
        var isFolded =
            !_sides.IsSideBySide
            && _tabs.GetActiveTabIndex() == MissionsTab
            && !_explanation.Object.IsActive;
        var goal = isFolded ? 1 : 0;
        Tweens.Kill(_side);
        if (seconds == 0)
            Fold(goal);
        else
            Tweens
                .To(() => _folded, Fold, goal, seconds)
                .Ease(Ease.OutCubic)
                .WithTarget(_side)
                .On(TimeSource.Unscaled);
    }

    void Fold(float share)
    {
        _folded = share;
        _header.Fold(share);
        if (!_sides.IsSideBySide)
            _list.Height = PageSize.Y + TabsRoom + SeasonViewConfig.SceneSize.Y - _header.Height;
        // What collects the season stands below its road.
        var foot = _sides.IsSideBySide && _claimAll.Object.IsActive ? PagesHeight : 0;
        _pages.AnchoredPosition = new(0, foot);
        _pages.Height = _missionsPage.Height = _list.Height - TabsRoom - foot;
        _road.Height = _sides.IsSideBySide ? _pages.Height : PageSize.Y;
    }

    void OnDayBegan()
    {
        if (IsOpeningOrOpen && !_anywhere.Object.IsActive)
            ShowOpenTab();
    }

    void Explain()
    {
        _pages.Object.IsActive = _tabs.Object.IsActive = _back.Object.IsActive = false;
        _presents.Object.IsActive = false;
        _header.HideQuestion();
        _explanation.Show(SeasonViewConfig.ViewConfigForSeason(_pass.Get().Season));
        FoldHeader(FoldSeconds);
    }

    void CollectSeason()
    {
        if (!_claimAll.Object.IsActive)
            return;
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
        _pass.Get().ClaimRest(_back.Button);
        _pass.Get().MarkSeasonEnded();
        base.GoBack();
    }
}
