namespace Tolva2.Configuration;

/// <summary>Without a connection, only so many matches can be played.</summary>
public sealed class FlightModeConfig : FeatureConfig
{
    public bool FlightModeEnabled = true;
    public int AllowedGames = 1;
    public bool InGamePopupEnabled = true;

    public override bool GetIsEnabledValue() => FlightModeEnabled;
}
