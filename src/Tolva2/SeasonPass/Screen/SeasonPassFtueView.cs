using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.SeasonPass;

/// <summary>Popup that invites the player to their first season. It cannot be declined: Escape opens the season too.</summary>
public sealed class SeasonPassFtueView : UIPopupView
{
    const float SceneWidth = 820;

    readonly Image _scene;
    readonly Label _name;
    readonly RaisedButton _joinButton;

    public SeasonPassFtueView()
    {
        var kit = new UiKit();
        _scene = new Image("Scene");
        _scene.SetSize(SeasonViewConfig.SceneSize * (SceneWidth / SeasonViewConfig.SceneSize.X));
        var title = kit.Column(
            kit.Text("SeasonPass/season", TextStyles.Headline with { Size = 52 }, SceneWidth, 60),
            _name = kit.Headline("", SceneWidth)
        );
        title.Spacing = 0;
        SetContent(
            kit.Card(
                new PopupPicture(_scene, ground: null, widthBesideText: SceneWidth),
                title,
                kit.Paragraph("SeasonPass/season_join"),
                _joinButton = kit.Button("LetsGo", Palette.Amber, JoinSeason, 480, 170)
            )
        );
    }

    protected override Element DefaultFocus => _joinButton;

    public override void PreOpen()
    {
        var season = ServiceController.Get<SeasonPassManager>().Season;
        _scene.Picture = SeasonViewConfig.ViewConfigForSeason(season).Background;
        _name.Text = SeasonPassScreenHeader.GetSeasonName(season);
        TrackingHelper.TrackShow("season_join_button");
    }

    public override void GoBack() => JoinSeason();

    void JoinSeason()
    {
        TrackingHelper.TrackClick("season_join_button");
        Close();
        UIController.OpenScreenSync<SeasonPassScreenView>();
    }
}
