using Tolva2.LevelEnd;
using Tolva2.Presentation;
using Tolva2.Screens;

namespace Tolva2.BattleRoyale;

/// <summary>Popup that celebrates the player's victory in a battle royale.</summary>
public sealed class BattleRoyaleWinPopupView() : CelebrationView(FeastColours.Lava)
{
    protected override Island FestiveIsland => Island.LavaPodium;
}
