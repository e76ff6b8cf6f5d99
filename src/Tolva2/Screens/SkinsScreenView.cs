using Tolva2.Ui;

namespace Tolva2.Screens;

/// <summary>All skins, to wear and to get.</summary>
[StandIn("the skins screen")]
public sealed class SkinsScreenView : UIScreenView;
