namespace Tolva2.Configuration;

/// <summary>Settings that contain IDs from data/economy.json. Tests and tools use them to find missing amounts.</summary>
public interface IEconomyFeature
{
    /// <summary>IDs of taps, which are amounts that the player can get.</summary>
    IEnumerable<string> DebugTapIds => [];

    /// <summary>IDs of sinks, which are prices that the player can pay.</summary>
    IEnumerable<string> DebugSinkIds => [];
}
