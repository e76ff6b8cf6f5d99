using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.WeeklyMissions;

/// <summary>Row of tiles for the days of the week. If the player scrolls the row, it returns to the current day.</summary>
public sealed class MissionsDaysListView : ScrollView
{
    const float Spacing = 16;
    const float SecondsToDay = 0.3f;
    const float SecondsToReturn = 0.2f;

    readonly MissionsDayView[] _days;
    Tween? _scrollTween;
    bool _isMovedByHand;

    public MissionsDaysListView(UiKit kit, float width, Action<MissionDayModel> onClick)
        : base("Days")
    {
        (ScrollsHorizontally, ScrollsVertically) = (true, false);
        _days = new MissionsDayView[MissionsHelper.DaysOfWeek];
        for (var i = 0; i < _days.Length; i++)
            _days[i] = new MissionsDayView(kit, onClick);
        var row = kit.Row([.. _days]).FollowTextDirection();
        (row.Spacing, row.Padding) = (Spacing, Spacing);
        SetContent(row);
        SetSize(new(width, MissionsDayView.ViewHeight + 2 * Spacing));
    }

    /// <summary>The tile of the current day. If there is none, the tile of the last day that the player has completed.</summary>
    public MissionsDayView? CurrentDayView =>
        Array.Find(_days, static view => view.Day is { State: DayStates.Current })
        ?? Array.FindLast(_days, static view => view.Day is { IsClaimed: true });

    public void SetData(MissionsStateModel state)
    {
        for (var i = 0; i < _days.Length; i++)
        {
            _days[i].Object.IsActive = i < state.Days.Count;
            if (i < state.Days.Count)
                _days[i].SetData(state.Days[i]);
        }
        DelayedCall.NextFrame(() => ScrollToCurrentDay(seconds: 0), owner: this);
    }

    /// <summary>Animates all tiles whose day has changed its state, and scrolls to the current day.</summary>
    public void AnimateStateChanges()
    {
        foreach (var day in _days)
            day.AnimateStateChange();
        ScrollToCurrentDay(SecondsToDay);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        var wasMoved = _isMovedByHand;
        _isMovedByHand = IsScrolling && _scrollTween is null or { IsOver: true };
        if (wasMoved && !_isMovedByHand)
            ScrollToCurrentDay(SecondsToReturn);
    }

    void ScrollToCurrentDay(float seconds)
    {
        if (CurrentDayView is { } day)
            _scrollTween = CentreOn(day, seconds);
    }
}
