using Tolva2.EconomyUi;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.WeeklyMissions;

/// <summary>Tile for a day of the week, with the prize of the day. The tile of the current day is larger.</summary>
public sealed class MissionsDayView : Element
{
    public const float ViewHeight = CurrentTileSize + NameHeight;

    public const float TileSize = 190;
    public const float CurrentTileSize = 240;
    const float NameHeight = 54;
    const float Seconds = 0.5f;

    static readonly TextStyle NameStyle = TextStyles.Caption with { Size = 36, Wraps = false };

    readonly RewardView _prize;
    readonly Image _lock;
    readonly Label _name;

    public MissionsDayView(UiKit kit, Action<MissionDayModel> onClick)
        : base("Day")
    {
        SetSize(new(TileSize, ViewHeight));
        Add(
            _prize = new RewardView(kit, TileSize, () => onClick(Day)).On(
                Bottom,
                y: CurrentTileSize / 2
            )
        );
        _prize.Add(_lock = kit.Icon(Icons.Lock, 84).On(TopRight, -34, -34));
        Add(_name = kit.Text("", NameStyle, TileSize, NameHeight));
    }

    public MissionDayModel Day { get; private set; } = null!;

    public void SetData(MissionDayModel day)
    {
        Day = day;
        _prize.SetReward(day.Reward);
        _name.Text = day.DayShortString;
        ShowState(seconds: 0);
    }

    /// <summary>Animates the tile when the state of its day has changed.</summary>
    public void AnimateStateChange() => ShowState(Seconds);

    void ShowState(float seconds)
    {
        _prize.SetState(
            Day.IsClaimed ? RewardState.Claimed
                : Day is { State: DayStates.Current, IsClaimable: true } ? RewardState.Claimable
                : RewardState.Closed,
            animate: seconds > 0,
            closedColour: Day.State == DayStates.Current ? Palette.Gold : default(Colour?)
        );
        _lock.Object.IsActive = Day.State == DayStates.Locked;
        var size = Day.State == DayStates.Current ? CurrentTileSize : TileSize;
        Tweens.Kill(this);
        Tweens.To(() => Width, Resize, size, seconds).WithTarget(this).On(TimeSource.Unscaled);
    }

    void Resize(float size)
    {
        SetSize(new(size, Height));
        _prize.Object.LocalScale = new(size / TileSize);
        _name.At(Bottom, y: CurrentTileSize / 2 + size / 2);
    }
}
