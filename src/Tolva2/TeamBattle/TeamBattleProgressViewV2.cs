using Tolva2.Ui;

namespace Tolva2.TeamBattle;

/// <summary>Shows the land of both teams, with a crown in the middle.</summary>
public sealed class TeamBattleProgressViewV2 : TeamBattleProgressView
{
    const float CrownSize = 130;

    public TeamBattleProgressViewV2(UiKit kit)
        : base(kit) => Add(kit.Icon(Icons.Crown, CrownSize).At(ElementLayout.Middle));
}
