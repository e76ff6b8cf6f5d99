using Tolva2.Profiles;

namespace Tolva2.World;

/// <summary>
/// Adds opponents to the world map: in a new world, in place of opponents who have lost all their countries, and when an opponent
/// with too many countries is split up.
/// </summary>
sealed class OpponentSpawner(WorldSimulationController world)
{
    /// <summary>How many tries there are per opponent to find a start country. Each try looks at one continent.</summary>
    const int ContinentTriesPerOpponent = 4;

    /// <summary>A player who owns fewer countries than this never loses one to a new opponent.</summary>
    const int MinCountriesToLoseOne = 3;

    readonly CachedService<WorldCountryController> _countries = new();
    readonly CachedService<WorldQuestController> _quests = new();
    readonly CachedService<ProfileController> _profiles = new();

    static WorldV3Config Config => FeatureManager.Configuration.WorldV3.Config;

    List<WorldV3AttackPoolModel> Pools => world.StateModel.AttackPools;

    /// <summary>Adds the opponents of a new world, each with one country on another continent than the player's.</summary>
    public void SpawnOpponentsFarFrom(WorldV3CountryModel playerStart, int count)
    {
        var pictures = new Queue<Picture>(_profiles.Get().GetRandomOpponentProfilePictures());
        foreach (var country in FindOpponentStartCountries(playerStart, count))
        {
            var pool = new WorldV3AttackPoolModel();
            Pools.Add(pool);
            pool.Players.Add(
                MakeOpponent(pictures.TryDequeue(out var face) ? face : PickProfilePicture())
            );
            pool.Players[0].Countries.Add(country);
        }
    }

    /// <summary>
    /// Removes opponents who have lost all their countries, and adds new ones to pools (groups of opponents) that are empty.
    /// Returns how many empty pools it tried to fill.
    /// </summary>
    public int Respawn(out int countriesTakenFromPlayer)
    {
        countriesTakenFromPlayer = 0;
        foreach (var pool in Pools)
            pool.Players.RemoveAll(player => player.Countries.Count == 0);
        var empty = Pools.FindAll(pool => pool.Players.Count == 0);
        if (empty.Count < (Config.IsRespawnOpponentsEnabled ? 1 : Config.OpponentStartCount))
            return 0;
        var maxFilledPools =
            Config.OpponentStartCount - WorldDataModel.Instance.CurrentMaxOpponentCountDeduction;
        var refills = 0;
        foreach (var pool in empty)
        {
            if (
                Config.OpponentStartCount - Pools.Count(p => p.Players.Count == 0)
                >= maxFilledPools
            )
                break;
            // This pool may have got its opponent already: each change of a country's owner calls Respawn again.
            if (pool.Players.Count > 0)
                continue;
            countriesTakenFromPlayer += SpawnOpponentInAttackPool(pool);
            refills++;
        }
        return refills;
    }

    /// <summary>Takes some countries from every opponent who has too many. A new opponent gets one of them.</summary>
    public void SplitLargeOpponents()
    {
        foreach (var pool in Pools.ToArray())
        foreach (var opponent in pool.Players.ToArray())
            if (opponent.Countries.Count >= Math.Max(2, Config.OpponentCountriesToBreakOff))
                SplitOffNewOpponent(pool, opponent);
    }

    /// <summary>Returns the countries that nobody owns, except the player's current one and that of an active quest.</summary>
    public List<WorldV3CountryModel> FindUnoccupiedCountries()
    {
        HashSet<WorldV3CountryModel?> taken =
        [
            .. world.AllPlayers.SelectMany(player => player.Countries),
            _countries.Get().GetPlayerFillingCountry(),
            _quests.Get().LatestQuest is { IsOver: false } quest ? quest.Country : null,
        ];
        return [.. _countries.Get().AllActiveCountries.Where(country => !taken.Contains(country))];
    }

    void SplitOffNewOpponent(WorldV3AttackPoolModel pool, WorldV3PlayerModel opponent)
    {
        var centre =
            opponent.Countries.Aggregate(Vector2.Zero, (sum, country) => sum + country.Position)
            / opponent.Countries.Count;
        var corner = opponent.Countries.MaxBy(country =>
            Vector2.DistanceSquared(centre, country.Position)
        )!;
        WorldV3CountryModel[] lost =
        [
            .. opponent
                .Countries.OrderBy(country =>
                    Vector2.DistanceSquared(corner.Position, country.Position)
                )
                .Take(Config.LoseCountriesWhenBreakingOff),
        ];
        foreach (var country in lost)
            world.SetCountryOwner(country, null);
        if (lost.Length > 0)
            PlaceOpponent(pool, MakeOpponent(PickProfilePicture()), lost[0]);
    }

    /// <summary>Adds an opponent to an empty pool. Returns how many countries the player has lost by that.</summary>
    int SpawnOpponentInAttackPool(WorldV3AttackPoolModel pool)
    {
        if (PickOpponentStartCountry(pool) is not { } home)
            return 0;
        var newcomer = MakeOpponent(PickProfilePicture());
        if (world.GetCountryOwner(home) == world.LocalPlayer)
            BreakAllPlayerShields(home, newcomer);
        return PlaceOpponent(pool, newcomer, home);
    }

    void BreakAllPlayerShields(WorldV3CountryModel country, WorldV3PlayerModel attacker)
    {
        for (var shield = world.LocalPlayer.Shields; shield > 0; shield--)
            world.AddAttackLogEntry(WorldAttackLogEntryTypes.Attack, country, attacker);
        world.AddUserShields(-world.LocalPlayer.Shields);
    }

    int PlaceOpponent(
        WorldV3AttackPoolModel pool,
        WorldV3PlayerModel newOpponent,
        WorldV3CountryModel startCountry
    )
    {
        pool.Players.Add(newOpponent);
        world.SetCountryOwner(startCountry, newOpponent, out var takenFromPlayer);
        return takenFromPlayer;
    }

    /// <summary>
    /// Returns the country in which a new opponent starts, or null if there is none. It is taken from another opponent if every
    /// other pool owns several countries. Otherwise it is a free one or, as a last resort, one of the player's.
    /// </summary>
    WorldV3CountryModel? PickOpponentStartCountry(WorldV3AttackPoolModel pool)
    {
        var others = Pools.FindAll(other => other != pool);
        if (others.Count > 0 && others.TrueForAll(other => other.TotalCountryCount > 1))
            return Dice.Game.Pick(Dice.Game.Pick(Dice.Game.Pick(others).Players).Countries);

        if (FindUnoccupiedCountries() is { Count: > 0 } free)
            return Dice.Game.Pick(free);

        var playerCountries = world.LocalPlayer.Countries;
        if (playerCountries.Count < MinCountriesToLoseOne || world.IsGoldenShieldActive)
            return null;
        var filling = _countries.Get().GetPlayerFillingCountry();
        List<WorldV3CountryModel> takeable =
        [
            .. playerCountries.SkipLast(1).Where(c => c != filling),
        ];
        return takeable.Count > 0 ? Dice.Game.Pick(takeable) : null;
    }

    WorldV3PlayerModel MakeOpponent(Picture profilePicture) =>
        new()
        {
            Id = ++world.StateModel.PlayerIdCounter,
            PlayerName = _profiles.Get().GetRandomName(),
            ProfilePicture = profilePicture,
        };

    Picture PickProfilePicture() =>
        _profiles
            .Get()
            .GetRandomOpponentProfilePicture(
                includeChanceForPlaceholderProfile: false,
                world.AllOpponents.Select(opponent => opponent.ProfilePicture).OfType<Picture>()
            );

    /// <summary>
    /// Returns up to count countries on other continents than the player's: first the farthest country of the nearest continent,
    /// then the farthest one of the next continent, and so on.
    /// </summary>
    List<WorldV3CountryModel> FindOpponentStartCountries(WorldV3CountryModel playerStart, int count)
    {
        var active = _countries.Get().AllActiveCountries.ToHashSet();
        var overseas = world
            .OpponentStartContinents.Where(continent => !continent.Countries.Contains(playerStart))
            .OrderBy(continent => continent.Bounds.DistanceSquaredTo(playerStart.Position))
            .Select(continent => new Queue<WorldV3CountryModel>(
                continent
                    .Countries.Where(active.Contains)
                    .OrderByDescending(country =>
                        Vector2.DistanceSquared(playerStart.Position, country.Position)
                    )
            ))
            .Where(countries => countries.Count > 0)
            .ToList();
        var found = new List<WorldV3CountryModel>();
        for (var i = 0; i < ContinentTriesPerOpponent * count && found.Count < count; i++)
            if (overseas.Count > 0 && overseas[i % overseas.Count].TryDequeue(out var country))
                found.Add(country);
        return found;
    }
}
