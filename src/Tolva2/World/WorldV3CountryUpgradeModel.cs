namespace Tolva2.World;

/// <summary>How far a country was built up.</summary>
[StandIn("upgrades of countries")]
public sealed class WorldV3CountryUpgradeModel;
