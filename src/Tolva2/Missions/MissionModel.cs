namespace Tolva2.Missions;

/// <summary>A kind of mission: a row of its table.</summary>
public sealed class MissionModel
{
    static readonly MissionModel[] All = Array.FindAll(
        DataFiles.Load<MissionModel[]>("mission-models.json"),
        IsMetricReported
    );

    /// <summary>Saved with each mission of its kind.</summary>
    public required string Id { get; init; }

    public required MissionMetrics Metric { get; init; }

    public MissionScopes Scope { get; init; }

    /// <summary>Without these, nobody could do it.</summary>
    public IReadOnlyList<MissionRequirement> Requirements { get; init; } = [];

    /// <summary>The words for it, below "WeeklyMissions/".</summary>
    public string DescriptionKey => Id;

    /// <summary>Stands for the target in these words.</summary>
    public string DescriptionParameterKey => $"{DescriptionKey.ToUpperInvariant()}_PARAMETER";

    /// <summary>Reported in fractions, of a second or of a percent.</summary>
    public bool RepresentsFloat =>
        Metric
            is MissionMetrics.PaintCollect
                or MissionMetrics.PaintSteal
                or MissionMetrics.OutsidePlayerZone
                or MissionMetrics.InsideOpponentZone;

    public static MissionModel? Find(string id) => Array.Find(All, model => model.Id == id);

    /// <summary>For tables that name missions: tells of one that there is not.</summary>
    public static bool Exists(string id)
    {
        if (Find(id) is not null)
            return true;
        Log.Error($"There is no mission {id} in mission-models.json");
        return false;
    }

    static bool IsMetricReported(MissionModel model)
    {
        if (model.Metric != MissionMetrics.BecomeKing)
            return true;
        Log.Error($"Nobody could do the mission {model.Id}: nothing reports {model.Metric}");
        return false;
    }
}

/// <summary>What must be so before a mission is drawn.</summary>
public enum MissionRequirement
{
    /// <summary>There are as many countries left to conquer.</summary>
    Countries,

    /// <summary>The best score can still be raised.</summary>
    Highscore,
    Powerups,

    /// <summary>The player can begin a match with one of his choice.</summary>
    PowerupsAtStart,
    Chestroom,
    SkinShop,
    CharacterPowers,

    /// <summary>There are as many skins left to get.</summary>
    Skins,
    CommonSkins,
    RareSkins,
    EpicSkins,
}
