using Tolva2.Ui;

namespace Tolva2.WeeklyMissions;

/// <summary>Row of tiles for the days of the week.</summary>
public sealed class MissionsDaysListView : StackPanel
{
    readonly MissionsDayView[] _days = new MissionsDayView[MissionsHelper.DaysOfWeek];

    public MissionsDaysListView(UiKit kit, Action<MissionDayModel> onClick)
        : base("Days")
    {
        (IsHorizontal, FollowsTextDirection, Spacing) = (true, true, 16);
        for (var i = 0; i < _days.Length; i++)
            Add(_days[i] = new MissionsDayView(kit, onClick));
        ResizesToChildren = (false, false);
        var smallTilesWidth = (_days.Length - 1) * (MissionsDayView.TileSize + Spacing);
        SetSize(new(smallTilesWidth + MissionsDayView.CurrentTileSize, MissionsDayView.ViewHeight));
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
    }

    /// <summary>Animates all tiles whose day has changed its state.</summary>
    public void AnimateStateChanges()
    {
        foreach (var day in _days)
            day.AnimateStateChange();
    }
}
