using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.SeasonPass;

/// <summary>Popup that invites the player to their first season. It cannot be declined: Escape opens the season too.</summary>
public sealed class SeasonPassFtueView : UIPopupView
{
    const float SceneWidth = 820;

    /// <summary>Height of the scene before it is scaled to its width.</summary>
    const float SceneHeight = 760;

    readonly Image _scene;
    readonly Label _name;
    readonly RaisedButton _joinButton;

    public SeasonPassFtueView()
    {
        var kit = new UiKit { PopupColour = PopupColours.Gift };
        _scene = new Image("Scene");
        _scene.SetSize(new(SceneWidth, SceneHeight * SceneWidth / SeasonViewConfig.SceneSize.X));
        SetContent(
            kit.Popup(
                kit.PopupTitle("SeasonPass/season"),
                close: null,
                new PopupPicture(_scene, ground: null, widthBesideText: SceneWidth),
                _name = kit.Headline("", PopupCard.ContentWidth),
                kit.Paragraph("SeasonPass/season_join"),
                _joinButton = kit.Button("LetsGo", Palette.Amber, JoinSeason, 480, 170)
            )
        );
    }

    protected override Element DefaultFocus => _joinButton;

    public override void PreOpen()
    {
        var season = ServiceController.Get<SeasonPassManager>().Season;
        _scene.Picture = SeasonViewConfig
            .ViewConfigForSeason(season)
            .GetHighBackground(SceneHeight);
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
