using Tolva2.Sdk;

namespace Tolva2.World;

/// <summary>
/// The state of the world map: who owns which country, and how many shields the player has. Every few matches, the opponents take
/// a turn here.
/// </summary>
public sealed class WorldSimulationController : IService
{
    const int MaxLogEntries = 20;

    readonly CachedService<WorldCountryController> _countries = new();
    readonly OpponentSpawner _spawner;

    WorldV3StateModel? _state;

    public WorldSimulationController() => _spawner = new(this);

    /// <summary>Raised when many things in the world have changed at once, for example when testers replace the world.</summary>
    public event Action? Change;

    /// <summary>Raised when the player has got shields back.</summary>
    public event Action? ShieldReplenish;

    /// <summary>Raised when the player has gained or lost a country.</summary>
    public event Action? PlayerCountriesChange;

    /// <summary>The saved world, or a new one if none was saved. Do not keep it in a field, because it can be replaced.</summary>
    public WorldV3StateModel StateModel => _state ?? Load();

    public WorldV3PlayerModel LocalPlayer => StateModel.LocalPlayer;

    public IEnumerable<WorldV3PlayerModel> AllOpponents =>
        StateModel.AttackPools.SelectMany(pool => pool.Players);

    public IEnumerable<WorldV3PlayerModel> AllPlayers => AllOpponents.Append(LocalPlayer);

    /// <summary>Whether the golden shield protects the player from all attacks.</summary>
    public bool IsGoldenShieldActive { get; private set; }

    public TimeSpan RemainingShieldReplenishTime
    {
        get
        {
            var left =
                ShieldReplenishDuration
                - (WorldClock.UtcNow - StateModel.LastShieldReplenishedDate);
            return left > TimeSpan.Zero ? left : TimeSpan.Zero;
        }
    }

    /// <summary>The continents on which the opponents of a new world can start.</summary>
    public IReadOnlyList<WorldV3ContinentModel> OpponentStartContinents { get; } =
        WorldAssets.Continents;

    static WorldV3Config Config => FeatureManager.Configuration.WorldV3.Config;

    static TimeSpan ShieldReplenishDuration =>
        TimeSpan.FromHours(Config.UserShieldReplenishDurationHours);

    public void OnServiceInitialize() => _ = StateModel;

    public void Save() => StateModel.Save();

    /// <summary>Replaces the world by a new one in which the player starts in the given country.</summary>
    public void ResetToCountry(WorldV3CountryModel country)
    {
        Create(country);
        FireWorldChangeEvent();
    }

    public void FireWorldChangeEvent() => Safely.Raise(Change);

    /// <summary>Adds the player's place in the world to crash reports.</summary>
    public void UpdateCrashReportingKeys()
    {
        var model = WorldDataModel.Instance;
        Set("CurrentCountryCode", model.CurrentCountryCode);
        Set("IsInWorldCompletionMode", $"{model.IsInWorldCompletedMode}");
        Set("TotalCountriesOwned", $"{LocalPlayer.Countries.Count}");

        static void Set(string key, string? value) =>
            ZandorHalvex.SetCrashReportingCustomData(key, value);
    }

    /// <summary>Loads the world again. Called after other code has replaced the saved one.</summary>
    public void Reload()
    {
        _state = null;
        _ = StateModel;
    }

    public WorldV3PlayerModel? GetCountryOwner(WorldV3CountryModel country) =>
        AllPlayers.FirstOrDefault(player => player.Countries.Contains(country));

    /// <summary>Gives the country to the player or an opponent, or to nobody if player is null.</summary>
    public void SetCountryOwner(WorldV3CountryModel country, WorldV3PlayerModel? player) =>
        SetCountryOwner(country, player, out _);

    /// <summary>Gives the country to the player or an opponent, or to nobody if player is null.</summary>
    /// <param name="countriesTakenFromPlayer">
    /// Number of countries that the local player lost: this one, and those where new opponents started.
    /// </param>
    public void SetCountryOwner(
        WorldV3CountryModel country,
        WorldV3PlayerModel? player,
        out int countriesTakenFromPlayer
    )
    {
        var wasOwnedByPlayer = LocalPlayer.Countries.Contains(country);
        foreach (var owner in AllPlayers)
            owner.Countries.Remove(country);
        player?.Countries.Add(country);

        var isTakeover = wasOwnedByPlayer && player is { IsLocalPlayer: false };
        if (isTakeover)
            RecordTakeover(country, player!);
        if (player is { IsLocalPlayer: true })
            GetOrAddUpgradeState(country);
        TryRespawnKilledPlayers(out countriesTakenFromPlayer);
        if (isTakeover)
            countriesTakenFromPlayer++;
        UpdatePlayerInLead();
        if (isTakeover || player is { IsLocalPlayer: true })
            Safely.Raise(PlayerCountriesChange);
    }

    /// <summary>
    /// Gives the player the countries that they have conquered in the journey (a campaign that can replace the map). Takes
    /// nextCountry from its owner, because the player conquers it next. Opponents without countries are replaced later.
    /// </summary>
    public void GiveCountriesToPlayer(
        IReadOnlyList<WorldV3CountryModel> wonCountries,
        WorldV3CountryModel? nextCountry
    )
    {
        foreach (var opponent in AllOpponents)
            opponent.Countries.RemoveAll(country =>
                country == nextCountry || wonCountries.Contains(country)
            );
        foreach (var country in wonCountries.Except(LocalPlayer.Countries).ToArray())
        {
            LocalPlayer.Countries.Add(country);
            GetOrAddUpgradeState(country);
        }
        if (
            nextCountry is not null
            && !wonCountries.Contains(nextCountry)
            && !WorldController.IsInWorldCompletedMode
        )
            LocalPlayer.Countries.Remove(nextCountry);
        UpdatePlayerInLead();
        Safely.Raise(PlayerCountriesChange);
    }

    /// <summary>Lets the opponents take a turn.</summary>
    /// <param name="canInteractWithPlayer">Whether the opponents may also attack the player.</param>
    public void Step(bool canInteractWithPlayer)
    {
        StateModel.OpponentTurnCount++;
        TryReplenishShields();
        TryRespawnKilledPlayers(out var losses);
        new OpponentTurn(this, canInteractWithPlayer, losses).RunAttacks();
        _spawner.SplitLargeOpponents();
        foreach (var opponent in AllOpponents)
            opponent.Shields = Math.Min(opponent.Shields + 1, WorldV3PlayerModel.MaxShields);
        Save();
    }

    /// <summary>For testers: lets the opponents take a turn, and updates the map immediately.</summary>
    public void StepAndFireChangeEvent()
    {
        Step(canInteractWithPlayer: true);
        FireWorldChangeEvent();
    }

    /// <summary>
    /// Removes opponents without countries, and adds new ones to pools (groups of opponents) that are empty. Returns how many
    /// empty pools it tried to fill.
    /// </summary>
    public int TryRespawnKilledPlayers(out int countriesTakenFromLocalPlayer) =>
        _spawner.Respawn(out countriesTakenFromLocalPlayer);

    /// <summary>Gives the player one shield for every few hours that have passed since the last one, up to the maximum.</summary>
    public void TryReplenishShields()
    {
        if (WorldClock.IsInFuture(StateModel.LastShieldReplenishedDate))
            AddUserShields(0, forceResetLastReplenishedDate: true);
        var count = 0;
        while (
            LocalPlayer.Shields < WorldV3PlayerModel.MaxShields
            && WorldClock.UtcNow - StateModel.LastShieldReplenishedDate >= ShieldReplenishDuration
        )
        {
            count++;
            LocalPlayer.Shields++;
            StateModel.LastShieldReplenishedDate += ShieldReplenishDuration;
        }
        if (count == 0)
            return;
        Save();
        Safely.Raise(ShieldReplenish);
    }

    /// <summary>Gives the player shields or, if addShields is negative, takes some away.</summary>
    /// <param name="forceResetLastReplenishedDate">Whether to restart the countdown to the next free shield.</param>
    public void AddUserShields(int addShields, bool forceResetLastReplenishedDate = false)
    {
        var before = LocalPlayer.Shields;
        LocalPlayer.Shields = Math.Clamp(before + addShields, 0, WorldV3PlayerModel.MaxShields);
        var brokeFirst = addShields < 0 && before >= WorldV3PlayerModel.MaxShields;
        if (brokeFirst || forceResetLastReplenishedDate)
            StateModel.LastShieldReplenishedDate = WorldClock.UtcNow;
        Save();
    }

    public void SetGoldenShieldActive(bool isActive)
    {
        IsGoldenShieldActive = isActive;
        var missing = WorldV3PlayerModel.MaxShields - LocalPlayer.Shields;
        if (!isActive || missing <= 0)
            return;
        AddUserShields(missing);
        Safely.Raise(ShieldReplenish);
    }

    /// <summary>Returns the entry with the upgrade level of a country. Creates the entry if it is missing.</summary>
    public WorldV3CountryUpgradeModel GetCountryUpgradeState(WorldV3CountryModel country) =>
        StateModel.CountryUpgradeStates.Find(state => state.Country == country)
        ?? GetOrAddUpgradeState(country);

    /// <summary>Marks all attacks on the player as seen.</summary>
    public void MovePendingAttacksToHistory()
    {
        var (pending, history) = (
            StateModel.AttackLogPendingEntries,
            StateModel.AttackLogHistoryEntries
        );
        history.AddRange(pending);
        pending.Clear();
        TrimAttackLog(history);
        Save();
    }

    internal void AddAttackLogEntry(
        WorldAttackLogEntryTypes type,
        WorldV3CountryModel country,
        WorldV3PlayerModel attacker
    )
    {
        var pending = StateModel.AttackLogPendingEntries;
        pending.Add(
            new()
            {
                Type = type,
                Country = country,
                Player = attacker,
            }
        );
        TrimAttackLog(pending);
    }

    static void TrimAttackLog(List<WorldV3AttackLogEntryModel> log)
    {
        if (log.Count > MaxLogEntries)
            log.RemoveRange(0, log.Count - MaxLogEntries);
    }

    WorldV3StateModel Load()
    {
        if (WorldV3StateModel.Load() is { } saved)
        {
            _state = saved;
            EnsureCurrentCountry();
            return saved;
        }
        EnsureCurrentCountry();
        return Create(_countries.Get().GetPlayerFillingCountry()!);
    }

    /// <summary>Makes sure that there is a current country. It may be missing in a new world, or no longer exist.</summary>
    void EnsureCurrentCountry()
    {
        var countries = _countries.Get();
        if (countries.GetPlayerFillingCountry() is not null)
            return;
        var data = WorldDataModel.Instance;
        if (!string.IsNullOrEmpty(data.CurrentCountryCode))
            Log.Warning(
                $"The player's country '{data.CurrentCountryCode}' does not exist; they get another"
            );
        data.CurrentCountryCode = PickCurrentCountry(countries).Code;
        data.Save();
    }

    WorldV3CountryModel PickCurrentCountry(WorldCountryController countries)
    {
        if (_state is null || _state.LocalPlayer.Countries.Count == 0)
            return countries.GetPlayerStartCountry();
        var pickable = _state.LocalPlayer.GetPickableCountries(false, false);
        return pickable.Count > 0
            ? Dice.Game.Pick(pickable)
            : countries.GetCountryByCode(WorldCountryController.UnitedStates)!;
    }

    WorldV3StateModel Create(WorldV3CountryModel start)
    {
        _state = new();
        // The new world may replace a damaged one that the player had conquered completely.
        WorldDataModel.Instance.IsInWorldCompletedMode = false;
        _spawner.SpawnOpponentsFarFrom(start, Config.OpponentStartCount);
        Save();
        return _state;
    }

    void RecordTakeover(WorldV3CountryModel country, WorldV3PlayerModel attacker)
    {
        if (!IsGoldenShieldActive)
            AddAttackLogEntry(WorldAttackLogEntryTypes.Takeover, country, attacker);
        TrackingHelper.OnCountryLost(country.Code, LocalPlayer.Countries.Count);
    }

    WorldV3CountryUpgradeModel GetOrAddUpgradeState(WorldV3CountryModel country)
    {
        if (StateModel.CountryUpgradeStates.Find(known => known.Country == country) is { } state)
            return state;
        state = new()
        {
            Country = country,
            CapturedCountryCount = Math.Max(0, LocalPlayer.Countries.Count - 1),
        };
        StateModel.CountryUpgradeStates.Add(state);
        return state;
    }

    /// <summary>Marks the leader: the player, unless an opponent owns more countries.</summary>
    void UpdatePlayerInLead()
    {
        var leader = LocalPlayer;
        foreach (var opponent in AllOpponents)
            if (opponent.Countries.Count > leader.Countries.Count)
                leader = opponent;
        foreach (var player in AllPlayers)
            player.IsInLead = player == leader;
    }
}
