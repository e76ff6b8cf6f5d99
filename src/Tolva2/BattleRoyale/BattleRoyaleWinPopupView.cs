using Tolva2.Presentation;
using Tolva2.Screens;
using Tolva2.Ui;

namespace Tolva2.BattleRoyale;

/// <summary>Popup that celebrates the player's victory in a battle royale.</summary>
public sealed class BattleRoyaleWinPopupView : CelebrationView
{
    protected override Island FestiveIsland => Island.LavaPodium;

    protected override SkyColours GetSkyColours(Colour playerColour) => SkyColours.Ember;
}
