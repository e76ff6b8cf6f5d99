using System.Globalization;
using Tolva2.Economy;
using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.WeeklyMissions;

/// <summary>What is won when all missions of a day are done, and how many of them are.</summary>
public sealed class MissionsPrizePanelView : Element
{
    const float TextWidth = 660;
    const float PrizeSize = 190;
    const float FillSeconds = 0.3f;

    Stack _panel = null!;
    Label _title = null!;
    Bar _progress = null!;
    PressButton _claim = null!;

    public MissionDayModel Day { get; private set; } = null!;

    /// <summary>Where the missions fly that are done, and where the prize comes from.</summary>
    public RewardView Prize { get; private set; } = null!;

    /// <param name="click">Takes the prize, or says what is left to do.</param>
    public static MissionsPrizePanelView Make(Kit kit, float width, Action click)
    {
        var view = New<MissionsPrizePanelView>("Prize of the Day");
        view._title = kit.Text("", Lettering.Strong with { Size = 42 }, TextWidth, 110);
        view._progress = kit.Bar("Progress", Palette.Gain, TextWidth, 62).InReadingOrder();
        view._claim = kit.Button("Collect", Palette.Gain, click, 420, 104);
        view.Prize = RewardView.Make(kit, PrizeSize, click);
        view._panel = kit.Panel(
            width,
            kit.Column(view._title, view._progress, view._claim),
            view.Prize
        );
        view.Add(view._panel);
        view.SetSize(new(width, PrizeSize + 70));
        return view;
    }

    public void SetData(MissionDayModel day)
    {
        Day = day;
        Prize.SetReward(day.Reward);
        Show(isAnimated: false);
    }

    /// <summary>Another mission was claimed, or the prize.</summary>
    public void Show(bool isAnimated)
    {
        var (done, all) = (Day.ClaimedMissionsCount, Day.Missions.Count);
        _title.Text = TextOf(
            Day.IsClaimed || Day.IsClaimable
                ? "completed_all_missions_title"
                : "complete_all_missions_desc",
            Day
        );
        if (Day is { IsClaimed: true, Index: MissionsHelper.Sunday })
            _title.Text = TextOf("completed_week", Day);
        _progress.Label.Text = string.Create(CultureInfo.InvariantCulture, $"{done}/{all}");
        _progress.FillTo(all == 0 ? 0 : (float)done / all, isAnimated ? FillSeconds : 0);
        _progress.Object.IsActive = !Day.IsClaimable && !Day.IsClaimed;
        _claim.Object.IsActive = Day.IsClaimable;
        Prize.SetState(
            Day.IsClaimed ? RewardState.Taken
                : Day.IsClaimable ? RewardState.Ready
                : RewardState.Closed,
            isAnimated && Day.IsClaimed,
            Palette.Gold
        );
        if (isAnimated && Day.IsClaimable)
            _claim.PopIn();
    }

    /// <summary>A text about a day.</summary>
    internal static string TextOf(string term, MissionDayModel day)
    {
        LocalizationParametersController.SetParameter("DAY_OF_WEEK_PARAMETER", day.DayFullString);
        return LocalizationManager.GetTranslation($"WeeklyMissions/{term}");
    }
}
