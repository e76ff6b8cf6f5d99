using Tolva2.Screens;

namespace Tolva2.BattleRoyale;

/// <summary>Popup that celebrates the player's victory in a battle royale.</summary>
public sealed class BattleRoyaleWinPopupView : CelebrationView;
