using Tolva2.Sdk;
using Tolva2.Ui;

namespace Tolva2.SeasonPass;

/// <summary>Popup that invites the player to their first season. It cannot be declined: Escape opens the season too.</summary>
public sealed class SeasonPassFtueView : UIPopupView
{
    readonly Image _shell;
    readonly Label _name;
    readonly RaisedButton _joinButton;

    public SeasonPassFtueView()
    {
        var kit = new UiKit { PopupColour = PopupColours.Gift };
        SetContent(
            kit.Popup(
                kit.PopupTitle("SeasonPass/season"),
                close: null,
                kit.PopupPicture(_shell = kit.Icon(Icons.Star, 400)),
                _name = kit.Headline("", UiKit.PopupContentWidth),
                kit.Paragraph("SeasonPass/season_join"),
                _joinButton = kit.MainButton("LetsGo", JoinSeason)
            )
        );
    }

    protected override Element DefaultFocus => _joinButton;

    public override void PreOpen()
    {
        var season = ServiceController.Get<SeasonPassManager>().Season;
        _shell.Picture = SeasonViewConfig.ViewConfigForSeason(season).CurrencyIcon;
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
