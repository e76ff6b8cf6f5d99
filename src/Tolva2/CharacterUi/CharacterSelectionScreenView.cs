using Tolva2.Ui;

namespace Tolva2.CharacterUi;

/// <summary>All characters, to choose one.</summary>
[StandIn("the characters")]
public sealed class CharacterSelectionScreenView : UIScreenView;
