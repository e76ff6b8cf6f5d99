using Tolva2.Screens;

namespace Tolva2.BattleRoyale;

/// <summary>The last of fifty.</summary>
public sealed class BattleRoyaleWinPopupView : CelebrationView;
