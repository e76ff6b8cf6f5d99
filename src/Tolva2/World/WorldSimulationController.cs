using Tolva2.Sdk;

namespace Tolva2.World;

/// <summary>
/// The world around the matches: who owns which country, the player's shields, and the opponents, who take their turn every
/// few matches.
/// </summary>
public sealed class WorldSimulationController : IService
{
    const int MaxLogEntries = 20;

    readonly CachedService<WorldCountryController> _countries = new();
    readonly OpponentSpawner _spawner;

    WorldV3StateModel? _state;

    public WorldSimulationController() => _spawner = new(this);

    /// <summary>The whole world changed at once.</summary>
    public event Action? Change;

    /// <summary>The player has a shield back.</summary>
    public event Action? ShieldReplenish;

    /// <summary>The player has another country, or one less.</summary>
    public event Action? PlayerCountriesChange;

    /// <summary>The world; a new one where none was saved. Ask each time, since another may take its place.</summary>
    public WorldV3StateModel StateModel => _state ?? Load();

    public WorldV3PlayerModel LocalPlayer => StateModel.LocalPlayer;

    public IEnumerable<WorldV3PlayerModel> AllOpponents =>
        StateModel.AttackPools.SelectMany(pool => pool.Players);

    public IEnumerable<WorldV3PlayerModel> AllPlayers => AllOpponents.Append(LocalPlayer);

    /// <summary>Otherwise opponents who have lost all come back to a country of the player's.</summary>
    public bool IsAnyCountryUnoccupied => _spawner.FindUnoccupiedCountries().Count > 0;

    /// <summary>No attack reaches the player.</summary>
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

    /// <summary>Where opponents begin.</summary>
    public IReadOnlyList<WorldV3ContinentModel> SpawnContinents { get; init; } =
        WorldAssets.Continents;

    static WorldV3Config Config => FeatureManager.Configuration.WorldV3.Config;

    static TimeSpan ShieldReplenishDuration =>
        TimeSpan.FromHours(Config.UserShieldReplenishDurationHours);

    public void OnServiceInitialize() => _ = StateModel;

    public void Save() => StateModel.Save();

    /// <summary>Begins a new world around a country.</summary>
    public void ResetToCountry(WorldV3CountryModel country)
    {
        Create(country);
        FireChangeEvent();
    }

    public void FireChangeEvent() => Safely.Raise(Change);

    /// <summary>Reads the saved world again, after somebody has put another in its place.</summary>
    public void Reload()
    {
        _state = null;
        _ = StateModel;
    }

    public WorldV3PlayerModel? GetCountryOwner(WorldV3CountryModel country) =>
        AllPlayers.FirstOrDefault(player => player.Countries.Contains(country));

    /// <summary>Gives the country to a player, or frees it.</summary>
    public void SetCountryOwner(WorldV3CountryModel country, WorldV3PlayerModel? player) =>
        SetCountryOwner(country, player, out _);

    /// <param name="countriesTakenFromPlayer">This one, and those that opponents who came back began with.</param>
    public void SetCountryOwner(
        WorldV3CountryModel country,
        WorldV3PlayerModel? player,
        out int countriesTakenFromPlayer
    )
    {
        var wasPlayers = LocalPlayer.Countries.Contains(country);
        foreach (var owner in AllPlayers)
            owner.Countries.Remove(country);
        player?.Countries.Add(country);

        var isTakeover = wasPlayers && player is { IsLocalPlayer: false };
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
    /// Gives the player what he won elsewhere, and frees the country that he fills next. Opponents who lose all by it come back
    /// later, not in the middle.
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

    /// <summary>The opponents' turn.</summary>
    /// <param name="canInteractWithPlayer">Whether they may attack the player too.</param>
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

    /// <summary>The same for testers, who see it at once.</summary>
    public void StepAndFireChangeEvent()
    {
        Step(canInteractWithPlayer: true);
        FireChangeEvent();
    }

    /// <summary>Opponents without a country go, and new ones come where nobody is left. Answers how many came.</summary>
    public int TryRespawnKilledPlayers(out int countriesTakenFromLocalPlayer) =>
        _spawner.Respawn(out countriesTakenFromLocalPlayer);

    /// <summary>Gives the player back the shields for which the time has passed.</summary>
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

    /// <param name="forceResetLastReplenishedDate">The time until the next shield begins anew.</param>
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

    /// <summary>The upgrades of a country; made where they are missing.</summary>
    public WorldV3CountryUpgradeModel GetCountryUpgradeState(WorldV3CountryModel country) =>
        StateModel.CountryUpgradeStates.Find(state => state.Country == country)
        ?? GetOrAddUpgradeState(country);

    /// <summary>The player sees the attacks that he did not know of.</summary>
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

    /// <summary>A new world begins with a country to fill. So does one whose country is no longer on the map.</summary>
    void EnsureCurrentCountry()
    {
        var countries = _countries.Get();
        if (countries.GetPlayerFillingCountry() is not null)
            return;
        var data = WorldDataModel.Instance;
        if (!string.IsNullOrEmpty(data.CurrentCountryCode))
            Log.Warning(
                $"There is no country '{data.CurrentCountryCode}'; the player gets another"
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
        // Where a damaged world is replaced, the player may have owned all of it.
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

    /// <summary>Whoever owns the most leads; the player, when nobody owns more.</summary>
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
