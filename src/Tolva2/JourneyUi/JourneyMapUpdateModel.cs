using Tolva2.Journey;
using Tolva2.World;

namespace Tolva2.JourneyUi;

/// <summary>What the map of the journey shows: a moment of the campaign.</summary>
public sealed record JourneyMapUpdateModel
{
    /// <summary>The one that is being filled, or was just conquered.</summary>
    public required WorldV3CountryModel CurrentCountry { get; init; }

    /// <summary>How far it is filled, from 0 to 1.</summary>
    public float CurrentProgress { get; init; }

    /// <summary>By the country's code. What is missing belongs to nobody.</summary>
    public IReadOnlyDictionary<string, JourneyOwnerModel> CountryOwners { get; init; } =
        new Dictionary<string, JourneyOwnerModel>();

    public int PlayerCountryCount { get; init; }

    public JourneyCountryTargetModel CountryTarget { get; init; } = JourneyCountryTargetModel.None;

    public bool IsWorldLeague { get; init; }

    /// <summary>The map shows what is true now, so it may ask from time to time for what is new.</summary>
    public bool AllowUpdateTicks { get; init; }
}
