using Tolva2.LevelEnd;
using Tolva2.Ui;
using static Tolva2.Ui.ElementLayout;

namespace Tolva2.TeamBattle;

/// <summary>Announces which team has won, with the badge of that team and a splat of its paint.</summary>
public sealed class TeamBattleResultPanel : TeamBattleResultView
{
    const float BadgeSize = 420;

    /// <summary>Height of the text. Between text and badge, the player's character in the centre stays visible.</summary>
    const float MessageY = -238;

    /// <summary>Width of the widest text that fits onto the splat.</summary>
    const float MessageWidth = 740;
    const float MessageDelay = 0.3f;
    const float SplatY = -292;
    const float SplatScale = 0.95f;

    readonly TeamBadgeView _badge;
    readonly Image _crown;
    readonly PaintSplatView _splat = new();

    public TeamBattleResultPanel(UiKit kit)
        : base(kit, MessageY, MessageWidth, MessageDelay)
    {
        Add(_splat.On(Middle, y: SplatY));
        _splat.Object.LocalScale = new(SplatScale);
        // The text is already there, and the splat belongs behind it.
        _splat.Object.SiblingIndex = 0;
        Add(_badge = new TeamBadgeView(kit, BadgeSize).On(Middle, y: 240));
        Add(_crown = kit.Icon(Icons.Crown, 240).On(Middle, y: 470));
    }

    public override void Show(TeamColor winner, bool isOurs)
    {
        base.Show(winner, isOurs);
        _badge.Initialize(winner);
        _splat.SetColour(winner.GetColour());
        _splat.Splash();
        _crown.Object.IsActive = isOurs;
        _ = _badge.PopIn();
        _badge.Spin(turns: 2, seconds: 1);
        if (isOurs)
            _ = _crown.PopIn().Delay(0.8f);
    }
}
