using Tolva2.Journey;
using Tolva2.World;

namespace Tolva2.JourneyUi;

/// <summary>What the map plays after a conquest. All of it is stored before.</summary>
public sealed record JourneyCompletionSequenceModel
{
    /// <summary>The reward of the goal is handed out; nobody needs to keep it any longer.</summary>
    public Action? ChestRewarded { get; init; }

    public Action? WorldLeagueIntroCompleted { get; init; }

    /// <summary>The journey goes on there.</summary>
    public required WorldV3CountryModel NextCountry { get; init; }

    /// <summary>What the player owned before the conquest.</summary>
    public int InitialCountryCount { get; init; }

    public int UpdatedCountryCount { get; init; }

    /// <summary>What the player owns now; enemies may have taken some since.</summary>
    public int CurrentCountryCount { get; init; }

    /// <summary>The goal towards which the conquest counted.</summary>
    public required JourneyCountryTargetModel LastCountryTarget { get; init; }

    public required JourneyCountryTargetModel NewCountryTarget { get; init; }

    /// <summary>The player has every country for the first time: the league begins.</summary>
    public bool IsWorldCompletion { get; init; }

    /// <summary>The conquest was one of the league.</summary>
    public bool IsWorldLeague { get; init; }

    /// <summary>What was conquered on the way to the goal, the newest last; the whole world at its completion.</summary>
    public IReadOnlyList<WorldV3CountryModel> DeltaCountries { get; init; } = [];

    public IReadOnlyList<JourneyProfileModel> EnemyProfiles { get; init; } = [];

    /// <summary>The next match begins at once, rather than from the home screen.</summary>
    public bool TransitionToGame { get; init; }

    public bool IsGoalReached => UpdatedCountryCount == LastCountryTarget.Goal;
}
