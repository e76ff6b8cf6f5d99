using Tolva2.Ui;

namespace Tolva2.Screens;

/// <summary>The map of the world.</summary>
[StandIn("the map")]
public sealed class WorldScreenView : UIScreenView;
