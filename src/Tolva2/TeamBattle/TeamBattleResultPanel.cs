using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.TeamBattle;

/// <summary>Announces which team has won, with the badge of that team.</summary>
public sealed class TeamBattleResultPanel : TeamBattleResultView
{
    const float BadgeSize = 420;

    /// <summary>Height of the text. Between text and badge, the player's character in the centre stays visible.</summary>
    const float MessageY = -238;

    readonly TeamBadgeView _badge;
    readonly Image _crown;

    public TeamBattleResultPanel(UiKit kit)
        : base(kit, MessageY)
    {
        Add(_badge = new TeamBadgeView(kit, BadgeSize).On(Middle, y: 240));
        Add(_crown = kit.Icon(Icons.Crown, 240).On(Middle, y: 470));
    }

    public override void Show(TeamColor winner, bool isOurs)
    {
        base.Show(winner, isOurs);
        _badge.Initialize(winner);
        _crown.Object.IsActive = isOurs;
        _ = _badge.PopIn();
        _badge.Spin(turns: 2, seconds: 1);
        if (isOurs)
            _ = _crown.PopIn().Delay(0.8f);
    }
}
