using Tolva2.Debugging;

namespace Tolva2.World;

/// <summary>Offers the player one quest after the other: a free country that is won in a single match.</summary>
public sealed class WorldQuestController : IService, IDebuggable, IDisposable
{
    readonly CachedService<WorldSimulationController> _simulation = new();
    readonly CachedService<WorldCountryController> _countries = new();
    readonly CachedService<WorldContinentController> _continents = new();
    readonly CachedService<WorldFixedOrderController> _fixedOrder = new();
    readonly CachedService<WorldMapQuestTaskManager> _tasks = new();

    WorldQuestStateModel? _state;

    /// <summary>The match that runs is that of the quest.</summary>
    public bool IsQuestBeingPlayedNow { get; private set; }

    /// <summary>The last one that was made. Only looks, since it is asked while countries change hands.</summary>
    public WorldV3ActiveQuestModel? LatestQuest => State.ActiveQuest;

    /// <summary>The newest country of the player is the one that the last quest brought.</summary>
    public bool IsNewestCountryFromQuest =>
        LatestQuest is { IsCompleted: true, Country: var won }
        && _simulation.Get().LocalPlayer.Countries.LastOrDefault() == won;

    static WorldV3Config Config => FeatureManager.Configuration.WorldV3.Config;

    static WorldDataModel DataModel => WorldDataModel.Instance;

    /// <summary>Beside the missions of the week, quests do not ask for the same deeds.</summary>
    static bool UsesInstantWinQuests =>
        FeatureManager.Configuration.AreWeeklyMissionsEnabled
        || FeatureManager.Configuration.InstantWinQuests.IsEnabled;

    WorldQuestStateModel State => _state ??= WorldQuestStateModel.Load();

    public void OnServiceInitialize() =>
        ServiceController.TryGet<TolvaDebugger>()?.Add(this, "Quests");

    public void Dispose() => ServiceController.TryGet<TolvaDebugger>()?.Remove(this);

    public void DrawDebuggerMenu(FieldGroup group)
    {
        group.ButtonField("Complete Quest", () => _tasks.Get().Complete());
        group.ButtonField("Clear Quest Interval", () => LatestQuest?.ClearInterval());
        group.ButtonField("Try Set Quest Available", () => TrySetQuestAvailable(force: true));
    }

    /// <summary>The quest, or a new one where that is due.</summary>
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

    /// <summary>Makes a new quest when the last one is long over.</summary>
    /// <param name="force">At once, in place of the last one.</param>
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

    /// <summary>The next match is that of the quest, or no longer.</summary>
    public void SetQuestBeingPlayedNow(bool isEnabled)
    {
        IsQuestBeingPlayedNow = isEnabled && LatestQuest is not null;
        LatestQuest?.TaskInstance.Reset();
        _tasks.Get().ActiveTask = IsQuestBeingPlayedNow ? LatestQuest!.TaskInstance : null;
    }

    /// <summary>The world is another one, where the quest makes no sense.</summary>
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
            IsGeneratedWhileFixedOrderEnabled =
                _fixedOrder.TryGet() is { IsEnabledAndApplied: true },
            QuestStartDate = now,
        };
    }

    /// <summary>Where the order of countries is given, quests lead back to those that the player has passed.</summary>
    WorldV3CountryModel? FindQuestCountry(IReadOnlyList<WorldV3CountryModel> ownedCountries)
    {
        var order = _fixedOrder.TryGet() is { IsEnabledAndAppliedAndNotExhausted: true } applied
            ? applied.GetPassedCountries()
            : null;
        HashSet<WorldV3CountryModel?> excluded =
        [
            .. ownedCountries,
            .. order is null ? _simulation.Get().AllOpponents.SelectMany(o => o.Countries) : [],
            .. QuestTable.Instance.ExcludeCountries.Select(_countries.Get().GetCountryByCode),
            _countries.Get().GetPlayerFillingCountry(),
        ];
        // Better the same one again than none for weeks.
        return FindCountryExcept([.. excluded, .. State.QuestCountryHistory, LatestQuest?.Country])
            ?? FindCountryExcept(excluded);

        WorldV3CountryModel? FindCountryExcept(HashSet<WorldV3CountryModel?> excludedCountries) =>
            new QuestCountrySearch(country =>
                !excludedCountries.Contains(country)
                && order?.Contains(country) != false
                && _continents.TryGet()?.IsCountryUnlocked(country) != false
            ).Find(ownedCountries, QuestTable.Instance.MinDistanceFromPlayerCountry);
    }
}
