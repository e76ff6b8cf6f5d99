using Tolva2.Journey;
using Tolva2.World;

namespace Tolva2.JourneyUi;

/// <summary>Everything that the journey's map shows: the countries, their owners and the player's progress.</summary>
public sealed record JourneyMapUpdateModel
{
    /// <summary>The country that the player is conquering, or has just conquered.</summary>
    public required WorldV3CountryModel CurrentCountry { get; init; }

    /// <summary>How much of the current country is filled, from 0 to 1.</summary>
    public float CurrentProgress { get; init; }

    /// <summary>The owner of each country, by country code. Countries that nobody owns are missing.</summary>
    public IReadOnlyDictionary<string, JourneyOwnerModel> CountryOwners { get; init; } =
        new Dictionary<string, JourneyOwnerModel>();

    public int PlayerCountryCount { get; init; }

    public JourneyCountryTargetModel CountryTarget { get; init; } = JourneyCountryTargetModel.None;

    public bool IsWorldLeague { get; init; }

    /// <summary>
    /// Whether the map regularly raises <see cref="JourneyMapView.UpdateTicked"/> to be refreshed. False while it shows an
    /// earlier state, for example to celebrate a conquest.
    /// </summary>
    public bool AllowUpdateTicks { get; init; }
}
