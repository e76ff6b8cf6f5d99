using System.Globalization;
using Tolva2.EconomyUi;
using Tolva2.Sdk;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.WeeklyMissions;

/// <summary>Panel with the prize for claiming all missions of a day, and with the number of missions that are claimed.</summary>
public sealed class MissionsPrizePanelView : StackPanel
{
    const float TextWidth = 660;
    const float FillSeconds = 0.3f;

    static readonly Vector2 ArrowSize = new(76, 34);

    readonly Label _title;
    readonly ProgressBar _progress;
    readonly RaisedButton _claim;
    readonly Image _arrow;

    /// <summary>Creates a panel, which <see cref="SetData"/> fills.</summary>
    /// <param name="onClick">Callback that claims the prize, or tells the player why they cannot claim it yet.</param>
    public MissionsPrizePanelView(UiKit kit, float width, Action onClick)
        : base("Prize of the Day")
    {
        _title = kit.Text("", TextStyles.Strong with { Size = 42 }, TextWidth, 110);
        _progress = kit.ProgressBar("Progress", Palette.Green, TextWidth, 62).FollowTextDirection();
        _claim = kit.Button("Collect", Palette.Green, onClick, 420, 104);
        Prize = new RewardView(kit, 190, onClick);
        Add(kit.HorizontalPanel(width, kit.Column(_title, _progress, _claim), Prize));
        _arrow = kit.Icon(Arrow, ArrowSize.X);
        _arrow.SetSize(ArrowSize);
        _arrow.IgnoresLayout = true;
        Add(_arrow);
    }

    public MissionDayModel Day { get; private set; } = null!;

    /// <summary>Icon of the prize. When the player claims a mission, a check mark flies to it.</summary>
    public RewardView Prize { get; }

    public void SetData(MissionDayModel day)
    {
        Day = day;
        Prize.SetReward(day.Reward);
        Show(isAnimated: false);
    }

    /// <summary>Moves the arrow on the upper edge below the tile of the panel's day.</summary>
    /// <param name="dayX">Horizontal position of the tile, relative to the middle of the panel.</param>
    public void PointArrowAt(float dayX) => _arrow.On(Top, dayX, ArrowSize.Y / 2 - 2);

    /// <summary>Shows how many missions of the day are claimed, or that the player can claim the prize.</summary>
    public void Show(bool isAnimated)
    {
        var (done, all) = (Day.ClaimedMissionsCount, Day.Missions.Count);
        _title.Text = GetDayText(
            Day.IsClaimed || Day.IsClaimable
                ? "completed_all_missions_title"
                : "complete_all_missions_desc",
            Day
        );
        if (Day is { IsClaimed: true, Index: MissionsHelper.Sunday })
            _title.Text = GetDayText("completed_week", Day);
        _progress.Label.Text = string.Create(CultureInfo.InvariantCulture, $"{done}/{all}");
        _progress.FillTo(all == 0 ? 0 : (float)done / all, isAnimated ? FillSeconds : 0);
        _progress.Object.IsActive = !Day.IsClaimable && !Day.IsClaimed;
        _claim.Object.IsActive = Day.IsClaimable;
        Prize.SetState(
            Day.IsClaimed ? RewardState.Claimed
                : Day.IsClaimable ? RewardState.Claimable
                : RewardState.Closed,
            isAnimated && Day.IsClaimed,
            Palette.Gold
        );
        if (isAnimated && Day.IsClaimable)
            _claim.PopIn();
    }

    /// <summary>Returns a translated text that can contain the name of the day.</summary>
    internal static string GetDayText(string keySuffix, MissionDayModel day)
    {
        LocalizationParametersController.SetParameter("DAY_OF_WEEK_PARAMETER", day.DayFullString);
        return LocalizationManager.GetTranslation($"WeeklyMissions/{keySuffix}");
    }

    static Picture Arrow =>
        Picture.GetOrMake("Arrow to Day", ArrowSize.X, ArrowSize.Y, drawing =>
            drawing.Fill(Shape.Parse("M 0 34 L 32 4 Q 38 -1 44 4 L 76 34 Z"), Colour.White)
        );
}
