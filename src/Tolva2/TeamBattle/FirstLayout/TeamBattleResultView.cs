using Tolva2.EconomyUi;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.TeamBattle;

/// <summary>Announces by a line of text which team has won.</summary>
public class TeamBattleResultView : FullWidthElement
{
    readonly Label _message;
    readonly float _messageDelay;

    public TeamBattleResultView(
        UiKit kit,
        float messageY = 420,
        float messageWidth = 1000,
        float messageDelay = 0
    )
        : base("Result")
    {
        IgnoresPointer = true;
        Add(_message = kit.Headline("", messageWidth).On(Middle, y: messageY));
        _messageDelay = messageDelay;
        Object.IsActive = false;
    }

    public virtual void Show(TeamColor winner, bool isOurs)
    {
        Object.IsActive = true;
        _message.Text = TeamNames.GetWinnerText(winner);
        _ = _message.PopIn().Delay(_messageDelay);
        if (isOurs)
            ServiceController.Get<PersistentConfettiView>().Play();
    }
}
