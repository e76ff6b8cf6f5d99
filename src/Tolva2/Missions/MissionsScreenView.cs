using Tolva2.Ui;

namespace Tolva2.Missions;

/// <summary>The missions of the week.</summary>
[StandIn("the missions")]
public sealed class MissionsScreenView : UIScreenView;
