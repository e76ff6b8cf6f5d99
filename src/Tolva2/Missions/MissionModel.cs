namespace Tolva2.Missions;

/// <summary>A kind of mission, read from mission-models.json: what is counted, and within which period.</summary>
public sealed class MissionModel
{
    static readonly MissionModel[] All = Array.FindAll(
        DataFiles.Load<MissionModel[]>("mission-models.json"),
        IsMetricSupported
    );

    /// <summary>Id of this kind of mission. Missions are saved with it, so it must not change.</summary>
    public required string Id { get; init; }

    public required MissionMetrics Metric { get; init; }

    public MissionScopes Scope { get; init; }

    /// <summary>Conditions without which the player could not complete the mission. The game checks them first.</summary>
    public IReadOnlyList<MissionRequirement> Requirements { get; init; } = [];

    /// <summary>Translation key of the description, without the prefix "WeeklyMissions/".</summary>
    public string DescriptionKey => Id;

    /// <summary>Name of the placeholder in the description that stands for the target number.</summary>
    public string DescriptionParameterKey => $"{DescriptionKey.ToUpperInvariant()}_PARAMETER";

    /// <summary>Whether progress is counted in fractions of a second or percent, instead of whole numbers.</summary>
    public bool RepresentsFloat =>
        Metric
            is MissionMetrics.PaintCollect
                or MissionMetrics.PaintSteal
                or MissionMetrics.OutsidePlayerZone
                or MissionMetrics.InsideOpponentZone;

    public static MissionModel? Find(string id) => Array.Find(All, model => model.Id == id);

    /// <summary>Returns whether there is a mission with this id. If not, logs an error.</summary>
    public static bool Exists(string id)
    {
        if (Find(id) is not null)
            return true;
        Log.Error($"There is no mission {id} in mission-models.json");
        return false;
    }

    static bool IsMetricSupported(MissionModel model)
    {
        if (model.Metric != MissionMetrics.BecomeKing)
            return true;
        Log.Error(
            $"The mission {model.Id} is left out, because the game never counts {model.Metric}"
        );
        return false;
    }
}

/// <summary>Conditions that must be met before the game gives the player a mission.</summary>
public enum MissionRequirement
{
    /// <summary>There are at least as many countries left to conquer as the mission asks for.</summary>
    Countries,

    /// <summary>The player has a best score that can still be beaten.</summary>
    Highscore,
    Powerups,

    /// <summary>The player can start a match with a power-up of their choice.</summary>
    PowerupsAtStart,
    Chestroom,
    SkinShop,
    CharacterPowers,

    /// <summary>There are at least as many locked skins left as the mission asks for.</summary>
    Skins,
    CommonSkins,
    RareSkins,
    EpicSkins,
}
