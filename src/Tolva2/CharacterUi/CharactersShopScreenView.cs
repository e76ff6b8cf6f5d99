using Tolva2.Ui;

namespace Tolva2.CharacterUi;

/// <summary>Cards for the characters.</summary>
[StandIn("the characters")]
public sealed class CharactersShopScreenView : UIScreenView;
