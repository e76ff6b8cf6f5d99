using Tolva2.Debugging;

namespace Tolva2.World;

/// <summary>
/// Offers quests on the world map, one after the other. By completing the task of a quest, the player conquers the country of the
/// quest in a single match.
/// </summary>
public sealed class WorldQuestController : IService, IDebuggable, IDisposable
{
    readonly CachedService<WorldSimulationController> _simulation = new();
    readonly CachedService<WorldCountryController> _countries = new();
    readonly CachedService<WorldContinentController> _continents = new();
    readonly CachedService<WorldFixedOrderController> _fixedOrder = new();
    readonly CachedService<WorldMapQuestTaskManager> _tasks = new();

    WorldQuestStateModel? _state;

    /// <summary>Whether the current match, or the one that is about to start, belongs to the quest.</summary>
    public bool IsQuestBeingPlayedNow { get; private set; }

    /// <summary>
    /// The quest that was created last, or null. It may be over. Unlike <see cref="GetCurrentQuest"/>, this property never
    /// creates a quest, because it is also read while countries change their owners.
    /// </summary>
    public WorldV3ActiveQuestModel? LatestQuest => State.ActiveQuest;

    /// <summary>Whether the player has conquered their newest country by completing the latest quest.</summary>
    public bool IsNewestCountryFromQuest =>
        LatestQuest is { IsCompleted: true, Country: var won }
        && _simulation.Get().LocalPlayer.Countries.LastOrDefault() == won;

    static WorldV3Config Config => FeatureManager.Configuration.WorldV3.Config;

    static WorldDataModel DataModel => WorldDataModel.Instance;

    /// <summary>Whether all quests ask for a whole country. Other tasks would be too similar to weekly missions.</summary>
    static bool UsesInstantWinQuests =>
        FeatureManager.Configuration.AreWeeklyMissionsEnabled
        || FeatureManager.Configuration.InstantWinQuests.IsEnabled;

    WorldQuestStateModel State => _state ??= WorldQuestStateModel.Load();

    public void OnServiceInitialize() => ServiceController.Get<TolvaDebugger>().Add(this, "Quests");

    public void Dispose() => ServiceController.TryGet<TolvaDebugger>()?.Remove(this);

    public void DrawDebuggerMenu(FieldGroup group)
    {
        group.ButtonField("Complete Quest", () => _tasks.Get().Complete());
        group.ButtonField("Clear Quest Interval", () => LatestQuest?.ClearInterval());
        group.ButtonField("Try Set Quest Available", () => TrySetQuestAvailable(force: true));
    }

    /// <summary>Returns the latest quest, or null if there is none. Before that, creates a new quest if one is due.</summary>
    public WorldV3ActiveQuestModel? GetCurrentQuest()
    {
        if (LatestQuest is { } quest && WorldClock.IsInFuture(quest.QuestStartDate))
        {
            quest.QuestStartDate = WorldClock.UtcNow;
            Save();
        }
        TrySetQuestAvailable(
            force: LatestQuest is { IsOver: false, IsInstantWin: var isWonAtOnce }
                && isWonAtOnce != UsesInstantWinQuests
        );
        return LatestQuest;
    }

    /// <summary>Creates a new quest if there is none, or if the last one has been over for some hours.</summary>
    /// <param name="force">True to replace the last quest immediately.</param>
    public void TrySetQuestAvailable(bool force)
    {
        var owned = _simulation.Get().LocalPlayer.Countries;
        if (IsQuestBeingPlayedNow || owned.Count == 0 || (!force && !IsNewQuestDue(owned.Count)))
            return;
        if (LatestQuest is { } last)
            State.AddToHistory(last.Country);
        if (FindQuestCountry(owned) is not { } country)
            return;
        State.ActiveQuest = MakeQuest(country);
        Save();
    }

    /// <summary>Decides whether the next match belongs to the quest. Resets the progress in the task of the quest.</summary>
    public void SetQuestBeingPlayedNow(bool isEnabled)
    {
        IsQuestBeingPlayedNow = isEnabled && LatestQuest is not null;
        LatestQuest?.TaskInstance.Reset();
        _tasks.Get().ActiveTask = IsQuestBeingPlayedNow ? LatestQuest!.TaskInstance : null;
    }

    /// <summary>Deletes the quest. Called before the world is replaced, because the quest would not fit the new one.</summary>
    public void DiscardQuest()
    {
        State.ActiveQuest = null;
        Save();
    }

    public void Save() => State.Save();

    bool IsNewQuestDue(int ownedCountryCount) =>
        ownedCountryCount >= Config.MinimumUserCountriesBeforeQuestsEnabled
        && (
            LatestQuest is not { } last
            || (last.IsOver && last.HoursSinceExpired >= Config.QuestIntervalHours)
        );

    WorldV3ActiveQuestModel MakeQuest(WorldV3CountryModel country)
    {
        var (table, now) = (QuestTable.Instance, WorldClock.UtcNow);
        var task = UsesInstantWinQuests
            ? table.InstantWinQuest
            : table.Quests[DataModel.QuestIndex % table.Quests.Count];
        DataModel.QuestIndex++;
        return new()
        {
            Country = country,
            TaskModel = task,
            TaskInstance = new()
            {
                Task = task.Task,
                RequiredCount = Dice.Game.Next(task.Min, task.Max),
                QuestOfferDate = now.ToFileTimeUtc(),
                QuestOfferEndDate = (now + WorldV3ActiveQuestModel.Duration).ToFileTimeUtc(),
            },
            IsGeneratedWhileFixedOrderEnabled = _fixedOrder.Get().IsEnabledAndApplied,
            QuestStartDate = now,
        };
    }

    /// <summary>
    /// Returns a country for a new quest, or null if there is none. While a fixed order of countries is in use, this can only be
    /// a country that comes before the current one.
    /// </summary>
    WorldV3CountryModel? FindQuestCountry(IReadOnlyList<WorldV3CountryModel> ownedCountries)
    {
        var order = _fixedOrder.Get() is { IsEnabledAndAppliedAndNotExhausted: true } applied
            ? applied.GetPassedCountries()
            : null;
        HashSet<WorldV3CountryModel?> excluded =
        [
            .. ownedCountries,
            .. order is null ? _simulation.Get().AllOpponents.SelectMany(o => o.Countries) : [],
            .. QuestTable.Instance.ExcludeCountries.Select(_countries.Get().GetCountryByCode),
            _countries.Get().GetPlayerFillingCountry(),
        ];
        // If no other country is left, one that had a quest recently is better than no quest at all.
        return FindCountryExcept([.. excluded, .. State.QuestCountryHistory, LatestQuest?.Country])
            ?? FindCountryExcept(excluded);

        WorldV3CountryModel? FindCountryExcept(HashSet<WorldV3CountryModel?> excludedCountries) =>
            new QuestCountrySearch(country =>
                !excludedCountries.Contains(country)
                && order?.Contains(country) != false
                && _continents.Get().IsCountryUnlocked(country)
            ).Find(ownedCountries, QuestTable.Instance.MinDistanceFromPlayerCountry);
    }
}
