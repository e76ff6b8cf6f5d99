using Tolva2.Journey;
using Tolva2.World;

namespace Tolva2.JourneyUi;

/// <summary>Data for the animations that the map plays after a conquest. The conquest is already saved when they start.</summary>
public sealed record JourneyCompletionSequenceModel
{
    /// <summary>Called when the player has received the reward, so that the game does not grant it again later.</summary>
    public Action? ChestRewarded { get; init; }

    public Action? WorldLeagueIntroCompleted { get; init; }

    /// <summary>The country that the player conquers next.</summary>
    public required WorldV3CountryModel NextCountry { get; init; }

    /// <summary>How many countries the player owned before the conquest.</summary>
    public int InitialCountryCount { get; init; }

    public int UpdatedCountryCount { get; init; }

    /// <summary>How many countries the player owns now. Opponents may have taken some since the conquest.</summary>
    public int CurrentCountryCount { get; init; }

    /// <summary>The goal that the player was working towards when they conquered the country.</summary>
    public required JourneyCountryTargetModel LastCountryTarget { get; init; }

    public required JourneyCountryTargetModel NewCountryTarget { get; init; }

    /// <summary>Whether the player owns every country for the first time, so that the world league begins.</summary>
    public bool IsWorldCompletion { get; init; }

    /// <summary>Whether the world league had already begun when the player conquered the country.</summary>
    public bool IsWorldLeague { get; init; }

    /// <summary>
    /// The countries that the player conquered since the previous goal, the newest last. If the player has conquered the whole
    /// world, it contains all countries.
    /// </summary>
    public IReadOnlyList<WorldV3CountryModel> DeltaCountries { get; init; } = [];

    public IReadOnlyList<JourneyProfileModel> EnemyProfiles { get; init; } = [];

    /// <summary>Whether the next match starts right after the animations, without the home screen in between.</summary>
    public bool TransitionToGame { get; init; }

    public bool IsGoalReached => UpdatedCountryCount == LastCountryTarget.Goal;
}
