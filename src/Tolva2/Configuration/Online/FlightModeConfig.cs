namespace Tolva2.Configuration;

/// <summary>Requires an internet connection for playing, except for the first few matches.</summary>
public sealed class FlightModeConfig : FeatureConfig
{
    public bool FlightModeEnabled = true;

    /// <summary>How many matches the player can play before the game requires a connection.</summary>
    public int AllowedGames = 1;
    public bool InGamePopupEnabled = true;

    public override bool GetIsEnabledValue() => FlightModeEnabled;
}
