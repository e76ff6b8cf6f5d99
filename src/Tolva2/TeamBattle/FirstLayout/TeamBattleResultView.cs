using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.TeamBattle;

/// <summary>Announces by a line of text which team has won.</summary>
public class TeamBattleResultView : FullWidthElement
{
    readonly Label _message;

    public TeamBattleResultView(UiKit kit, float messageY = 420)
        : base("Result")
    {
        IgnoresPointer = true;
        Add(_message = kit.Headline("", 1000).On(Middle, y: messageY));
        Object.IsActive = false;
    }

    public virtual void Show(TeamColor winner, bool isOurs)
    {
        Object.IsActive = true;
        _message.Text = TeamNames.GetWinnerText(winner);
        _ = _message.PopIn();
        if (isOurs)
            ServiceController.Get<PersistentConfettiView>().Play();
    }
}
