using Tolva2.EconomyUi;
using Tolva2.Presentation;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.WeeklyMissions;

/// <summary>Screen with the days of the week and their prizes, and with the missions of the current day.</summary>
public sealed class MissionsScreenView : UIScreenView
{
    const float PartsWidth = 984;

    readonly CachedService<WeeklyMissionsController> _missions = new();

    readonly SplitView _splitView;
    readonly MissionsDaysListView _days;
    readonly MissionsPrizePanelView _prize;
    readonly MissionsListView _list;
    readonly Element _back;

    /// <summary>Number of claimed missions that are still being animated.</summary>
    int _runningClaimAnimations;

    /// <summary>The day of the week when the screen was last refreshed, where 0 is Monday.</summary>
    int _today;

    public MissionsScreenView()
    {
        var kit = new UiKit();
        _days = new MissionsDaysListView(kit, ShowDayStatusToast);
        var days = new ScaleToFitElement(_days);
        days.SetSize(new(PartsWidth, 196));
        var week = kit.Column(
            kit.Headline("Missions"),
            days,
            _prize = new MissionsPrizePanelView(kit, PartsWidth, ClaimDayPrize)
        );
        week.ResizesToChildren = (false, false);
        week.Spacing = 16;
        week.SetSize(new(PartsWidth, 610));
        var list = kit.ScrollView(
            PartsWidth,
            800,
            _list = new MissionsListView(kit, this, PartsWidth)
        );
        _splitView = kit.SplitView(
            new ScaleToFitElement(week),
            pictureY: 475,
            list.At(Bottom, y: 325)
        );
        _splitView.List = list;
        SetContent(
            kit.Layers(
                new ThemedBackground(),
                _splitView,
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

    /// <summary>Refreshes the screen if it is still open at midnight.</summary>
    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (_days.CurrentDayView is { } day)
            _prize.PointArrowAt(_prize.CanvasToLocal(day.CanvasCentre).X);
        if (
            IsOpen
            && _runningClaimAnimations == 0
            && _today != MissionsStateModel.GetAvailableDayIndex()
        )
            ShowWeek(isAnimated: true);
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
