using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>The power-ups and their levels.</summary>
[StandIn("the power-ups screen")]
public sealed class PowerupsScreenView : UIScreenView;
