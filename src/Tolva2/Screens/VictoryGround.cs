using Tolva2.Presentation;

namespace Tolva2.Screens;

/// <summary>An island on which the player's character lands, and the places of everything that is not part of it.</summary>
/// <param name="Y">Height of the island's middle above the middle of the stage.</param>
/// <param name="PedestalPlace">Middle of the character's pedestal, relative to the middle of the stage.</param>
sealed record VictoryGround(Island Island, float Y, Vector2 PedestalPlace, float PedestalSize)
{
    /// <summary>Codes of countries whose flags are planted on the island, with the feet relative to its middle.</summary>
    public IReadOnlyList<(string CountryCode, Vector2 Foot)> PlantedFlags { get; init; } = [];

    /// <summary>Makes a round stage with a large character in its middle.</summary>
    public static VictoryGround MakeFestive(Island island) => new(island, -214, new(0, -70), 440);
}
