namespace Tolva2.Configuration;

/// <summary>A configuration that names amounts of the economy, so that missing ones are found.</summary>
public interface IEconomyFeature
{
    /// <summary>What it gives.</summary>
    IEnumerable<string> DebugTapIds => [];

    /// <summary>What it takes.</summary>
    IEnumerable<string> DebugSinkIds => [];
}
