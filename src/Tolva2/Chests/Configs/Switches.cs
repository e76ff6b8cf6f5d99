using Tolva2.Boot;

namespace Tolva2.Chests;

/// <summary>The newer look of the ladder of rewards.</summary>
public sealed class EndlessRewardsReskinConfig : SwitchConfig;
