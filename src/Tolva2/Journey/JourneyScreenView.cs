using Tolva2.Ui;

namespace Tolva2.Journey;

/// <summary>The map of the campaign.</summary>
[StandIn("the journey")]
public sealed class JourneyScreenView : UIScreenView;
