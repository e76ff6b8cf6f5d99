using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.TeamBattle;

/// <summary>Announces which team has won, with the badge of that team.</summary>
public sealed class TeamBattleResultPanel : FullWidthElement
{
    const float BadgeSize = 420;

    /// <summary>Height of the text. Between text and badge, the player's character in the centre stays visible.</summary>
    const float MessageY = -125;

    readonly TeamBadgeView _badge;
    readonly Image _crown;
    readonly Label _message;

    public TeamBattleResultPanel(UiKit kit)
        : base("Result")
    {
        IgnoresPointer = true;
        Add(_badge = new TeamBadgeView(kit, BadgeSize).On(Middle, y: 240));
        Add(_crown = kit.Icon(Icons.Crown, 240).On(Middle, y: 470));
        Add(_message = kit.Headline("", 1000).On(Middle, y: MessageY));
        Object.IsActive = false;
    }

    public void Show(TeamColor winner, bool isOurs)
    {
        Object.IsActive = true;
        _badge.Initialize(winner);
        _message.Text = TeamNames.GetWinnerText(winner);
        _crown.Object.IsActive = isOurs;
        _ = _badge.PopIn();
        _badge.Spin(turns: 2, seconds: 1);
        _ = _message.PopIn().Delay(0.3f);
        if (!isOurs)
            return;
        _ = _crown.PopIn().Delay(0.8f);
        ServiceController.TryGet<PersistentConfettiView>()?.Play();
    }
}
