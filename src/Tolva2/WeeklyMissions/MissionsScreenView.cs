using Tolva2.EconomyUi;
using Tolva2.Presentation;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.WeeklyMissions;

/// <summary>Screen with the days of the week and their prizes, and with the missions of the current day.</summary>
public sealed class MissionsScreenView : UIScreenView
{
    const float PartsWidth = 984;
    const float StripHeight = 316;

    /// <summary>How far the row of days reaches above its section, so that its texts begin at the upper edge.</summary>
    const float StripTop = 20;

    /// <summary>Height of the list in a wide window, where the cards are higher so that they fill the screen.</summary>
    const float ListHeightInWideWindow = 940;

    /// <summary>Distance of the title from the upper edge. In a wide window, the title is beside the header.</summary>
    const float TitleY = 196;
    const float TitleYInWideWindow = 120;
    const float TitleScale = 0.85f;
    const float TitleScaleInWideWindow = 1.4f;

    const int MissionsPerDay = 4;

    readonly CachedService<WeeklyMissionsController> _missions = new();

    readonly SplitView _splitView;
    readonly Element _week;
    readonly MissionsDaysListView _days;
    readonly MissionsPrizePanelView _prize;
    readonly MissionsListView _list;

    /// <summary>Area for the list, as high as the missions of a day.</summary>
    readonly Element _room;

    readonly Label _title;
    readonly Element _back;

    /// <summary>Number of claimed missions that are still being animated.</summary>
    int _runningClaimAnimations;

    /// <summary>The day of the week when the screen was last refreshed, where 0 is Monday.</summary>
    int _today;

    public MissionsScreenView()
    {
        var kit = new UiKit();
        _week = kit.Layers();
        _week.SetSize(new(PartsWidth, 590));
        _week.Add(
            _days = new MissionsDaysListView(kit, new(PartsWidth, StripHeight), ShowDayStatusToast)
        );
        _days.Anchors = (new(0, 1), new(1, 1));
        _days.AnchoredPosition = new(0, StripTop - StripHeight / 2);
        _week.Add(_prize = new MissionsPrizePanelView(kit, PartsWidth, ClaimDayPrize).On(Top));
        _room = kit.Layers(_list = new MissionsListView(kit, this, PartsWidth).At(Top));
        _room.SetSize(new(PartsWidth, MissionsListView.GetHeightFor(MissionsPerDay)));
        _splitView = kit.SplitView(_week, pictureY: 414, _room.At(Bottom, y: 325));
        (_splitView.List, _splitView.AlignsTops) = (_room, true);
        _title = kit.Headline("Missions");
        _splitView.LayoutChanged += ArrangeTitleAndCards;
        _splitView.LimitDetailsHeight(ListHeightInWideWindow);
        SetContent(
            kit.Layers(
                new ThemedBackground(ScreenTheme.Missions) { LightSource = _week },
                _splitView,
                _title,
                _back = kit.BackButton(GoBack, bottomOffset: new(0, 110))
            )
        );
    }

    /// <summary>The day whose missions are visible.</summary>
    public MissionDayModel CurrentDay { get; private set; } = null!;

    public override Colour NavBarGlowColour => "#80CCFF";

    protected override bool BlocksInputDuringTransition => false;

    public override void Open(bool useTransition, UITransitionParams? transitionParams = null)
    {
        base.Open(useTransition, transitionParams);
        var bar = ServiceController.Get<NavBarController>();
        _splitView.IsAboveNavBar = bar.IsNavBarScreen<MissionsScreenView>();
        _back.Object.IsActive = !_splitView.IsAboveNavBar;
        ShowWeek(isAnimated: false);
    }

    public override void GainFocus()
    {
        base.GainFocus();
        ServiceController.Get<HeaderView>().Show();
    }

    /// <summary>Gives the player the prize of a completed mission, then animates the card.</summary>
    internal void Claim(MissionsListItemView card)
    {
        if (!_missions.Get().Claim(card.Mission, CurrentDay, card.Prize.Object))
            return;
        if (card.Mission.PrizeCurrency is { Currency: Currency.XP } experience)
            FlyingTextController.ShowExperienceGain(experience.Quantity, card.Prize);
        AnimateClaim(card).Forget("The animation of a claimed mission");
    }

    internal void Replace(MissionsListItemView card, Action<MissionInstanceModel?> onComplete) =>
        _missions.Get().Replace(card.Mission, CurrentDay, card, onComplete);

    /// <summary>Keeps the panel with the prize below its day. Refreshes the screen if it is still open at midnight.</summary>
    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (_days.CurrentDayView is { } day)
        {
            // In a wide window, the panel is as wide as the tiles of all days, so it cannot move. It ends where the list ends.
            var isWide = _splitView.IsSideBySide;
            var scale = isWide
                ? Math.Min(MissionsDaysListView.WidthOfWeek, _week.Width) / PartsWidth
                : 1;
            _prize.Object.LocalScale = new(scale);
            _prize.UprightHeight = isWide
                ? (_room.CanvasArea.Height - StripHeight + StripTop) / scale
                : null;
            _prize.AlignBelowDay(
                _week.CanvasToLocal(day.CanvasCentre).X,
                StripTop - StripHeight - _prize.Height * scale / 2,
                availableWidth: isWide ? 0 : _week.Width
            );
        }
        if (
            IsOpen
            && _runningClaimAnimations == 0
            && _today != MissionsStateModel.GetAvailableDayIndex()
        )
            ShowWeek(isAnimated: true);
    }

    void ArrangeTitleAndCards()
    {
        _list.FillHeight(_room.Height, MissionsPerDay);
        var isWide = _splitView.IsSideBySide;
        _title.On(Top, y: isWide ? -TitleYInWideWindow : -TitleY);
        _title.Object.LocalScale = new(isWide ? TitleScaleInWideWindow : TitleScale);
    }

    async Task AnimateClaim(MissionsListItemView card)
    {
        _runningClaimAnimations++;
        await card.FlyCheckmarkTo(_prize.Prize);
        if (!this.IsAlive() || !IsOpen)
            return;
        _runningClaimAnimations--;
        _prize.Show(isAnimated: true);
        if (_runningClaimAnimations > 0)
            return;
        _list.RemoveClaimedCards();
        _splitView.IsPictureAlone = _list.IsEmpty;
        if (!CurrentDay.IsClaimable)
            return;
        _days.AnimateStateChanges();
        ServiceController.Get<PersistentConfettiView>().Play();
    }

    void ShowWeek(bool isAnimated)
    {
        _today = MissionsStateModel.GetAvailableDayIndex();
        _missions.Get().RefreshWeek();
        ShowDay(isAnimated);
        _days.SetData(_missions.Get().StateModel);
    }

    void ShowDay(bool isAnimated)
    {
        CurrentDay = _missions.Get().StateModel.GetCurrentDay();
        _prize.SetData(CurrentDay);
        _list.SetData(CurrentDay, isAnimated);
        _splitView.IsPictureAlone = _list.IsEmpty;
    }

    void ClaimDayPrize()
    {
        if (_runningClaimAnimations > 0)
            return;
        if (!_missions.Get().Claim(CurrentDay, _prize.Prize.Object, ShowNextDay))
            ShowDayStatusToast(CurrentDay);
    }

    /// <summary>Shows the next day. If that is tomorrow, asks the player to come back then.</summary>
    void ShowNextDay()
    {
        if (!this.IsAlive() || !IsOpen)
            return;
        ShowDay(isAnimated: true);
        _days.AnimateStateChanges();
    }

    /// <summary>Tells the player why they cannot claim the prize of this day.</summary>
    void ShowDayStatusToast(MissionDayModel day)
    {
        var (term, named) = day.State switch
        {
            DayStates.Claimed => ("toast_missions_already_completed", day),
            DayStates.Current => ("toast_complete_missions_first", day),
            DayStates.Available => ("toast_complete_day_first", CurrentDay),
            _ => ("toast_missions_not_available", day),
        };
        ServiceController
            .Get<ToastController>()
            .Show(MissionsPrizePanelView.GetDayText(term, named));
    }
}
