using Tolva2.EconomyUi;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.TeamBattle;

/// <summary>Panel with the scores of both teams, the prize, and a button to play or to collect the prize.</summary>
public sealed class TeamBattleMainPanel : Element
{
    const float BarWidth = 960;

    /// <summary>Height of the scores and the prize above the middle of a tall window. A wide one has them at the left.</summary>
    const float PictureY = 280;
    const float ButtonY = 560;
    const float CloseDelay = 1;

    static readonly Vector2 PictureSize = new(1000, 860);

    readonly CachedService<TeamBattleController> _battle = new();

    readonly Action _onClose;
    readonly Label _title;
    readonly Label _scores;
    readonly Label _time;
    readonly ProgressBar _bar;
    readonly RewardView _reward;
    readonly RaisedButton _play;
    readonly RaisedButton _redeem;

    public TeamBattleMainPanel(UiKit kit, Action onClose)
        : base("Scores")
    {
        _onClose = onClose;
        FillParent();
        var picture = kit.Layers(
            _title = kit.Headline("", BarWidth).On(Middle, y: 360),
            _time = kit.PlainText("", TextStyles.Numbers, 500).On(Middle, y: 250),
            _scores = kit.PlainText("", TextStyles.Numbers, BarWidth).On(Middle, y: 80),
            _bar = kit.ProgressBar("Score", Palette.PlayerBlue, BarWidth, 110).On(Middle, y: -30),
            _reward = new RewardView(kit, 260).On(Middle, y: -290)
        );
        picture.SetSize(PictureSize);
        _time.Object.Add(new TimerView());
        kit.AddTopEdgeLabel(_bar, "You", Palette.Ink).On(TopLeft, 110, -4);
        _play = kit.Button("Play", Palette.Amber, TeamBattleController.Play, 560, 180);
        _redeem = kit.Button("Collect", Palette.Green, Redeem, 560, 180);
        Add(
            kit.SplitView(
                    new ScaleToFitElement(picture),
                    PictureY,
                    _play.On(Bottom, y: ButtonY),
                    _redeem.On(Bottom, y: ButtonY)
                )
                .LimitDetailsHeight(2 * ButtonY)
        );
    }

    public void Show()
    {
        Object.IsActive = _redeem.IsInteractive = true;
        var (battle, ours) = (_battle.Get(), _battle.Get().OurTeamColor);
        var isDue = TeamBattleController.IsPrizeDue;
        (_play.Object.IsActive, _redeem.Object.IsActive) = (!isDue, isDue);
        _title.Text = isDue ? TeamNames.GetWinnerText(ours) : Localization.Get("TeamBattle");
        var data = battle.GenerateTeamBattleData();
        _scores.Text =
            $"{TeamNames.GetTeamName(ours)} {data.OurScore} : {data.TheirScore} {TeamNames.GetTeamName(ours.Opposite())}";
        _time
            .Object.Get<TimerView>()!
            .Initialize(battle.EndDate, pulse: false, setTextOnExpiration: true);
        _bar.SetColours(ours.GetColour(), ours.Opposite().GetColour());
        _bar.SetFillFraction(data.OurScoreFraction);
        if (TeamBattlePrizes.Get() is [var prize, ..])
            _reward.Show(prize);
    }

    /// <summary>Collects the prize, and then closes the screen.</summary>
    void Redeem()
    {
        if (TeamBattleController.Redeem() is not { } prizes)
            return;
        _redeem.IsInteractive = false;
        _reward.EnableCheckMark(animate: true);
        DelayedCall.After(
            CloseDelay,
            () => prizes.OpenChests(_onClose),
            TimeSource.Unscaled,
            owner: this
        );
    }
}
