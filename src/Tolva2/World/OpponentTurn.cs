namespace Tolva2.World;

/// <summary>One turn of the opponents on the world map. Each pool (group of opponents) can take countries nearby.</summary>
/// <param name="countriesTakenFromPlayer">How many countries the player has lost in this turn already.</param>
sealed class OpponentTurn(
    WorldSimulationController world,
    bool canInteractWithPlayer,
    int countriesTakenFromPlayer
)
{
    /// <summary>How many of the nearest countries are attacked in random order. The others follow, nearest first.</summary>
    const int ShuffledTargetCount = 3;

    int _attacksLeft;

    static WorldV3Config Config => FeatureManager.Configuration.WorldV3.Config;

    /// <summary>Whether opponents can take another country from the player in this turn. They never take the last one.</summary>
    bool CanPlayerLoseCountry =>
        canInteractWithPlayer
        && countriesTakenFromPlayer < Config.UserMaxLoseCountriesCountPerStep
        && world.LocalPlayer.Countries.Count > 1;

    public void RunAttacks()
    {
        List<WorldV3AttackPoolModel> pools = [.. world.StateModel.AttackPools];
        Dice.Game.Shuffle(pools);
        foreach (var pool in pools)
            Attack(pool);
        if (!world.StateModel.WasPlayerAttacked && CanPlayerLoseCountry)
            LaunchTutorialAttack();
    }

    /// <summary>
    /// Lets the nearest opponent break a shield of a player who has never been attacked. Most opponents are far away at first,
    /// and the player should learn early what shields are for.
    /// </summary>
    void LaunchTutorialAttack()
    {
        var country = world.LocalPlayer.Countries[^1];
        var scout = world
            .AllOpponents.Where(opponent => opponent.Countries.Count > 0)
            .MinBy(opponent =>
                opponent.Countries.Min(own =>
                    Vector2.DistanceSquared(own.Position, country.Position)
                )
            );
        if (scout is not null && !world.IsGoldenShieldActive)
            BreakPlayerShields(country, scout);
    }

    void Attack(WorldV3AttackPoolModel pool)
    {
        _attacksLeft = Config.OpponentAttackCountPerPool;
        List<Attacker> attackers =
        [
            .. pool
                .Players.Where(player => player.Countries.Count > 0)
                .Select(player => new Attacker(player, player.Countries[^1])),
        ];
        while (_attacksLeft > 0 && attackers.Count > 0)
        {
            Dice.Game.Shuffle(attackers);
            for (var i = attackers.Count - 1; i >= 0 && _attacksLeft > 0; i--)
                if (!TryCaptureCountry(attackers[i]))
                    attackers.RemoveAt(i);
        }
    }

    /// <summary>Takes the first target that the player's shields do not protect. Returns false if there is none.</summary>
    bool TryCaptureCountry(Attacker attacker)
    {
        foreach (var country in FindTargets(attacker))
        {
            if (
                world.GetCountryOwner(country) == world.LocalPlayer
                && !TryBreakThroughShields(country, attacker.Player)
            )
                continue;
            world.SetCountryOwner(country, attacker.Player);
            _attacksLeft--;
            return true;
        }
        return false;
    }

    List<WorldV3CountryModel> FindTargets(Attacker attacker)
    {
        // Another opponent may have taken this country earlier in the turn.
        if (!attacker.Player.Countries.Contains(attacker.BaseCountry))
            return [];
        var targets = attacker.Player.GetPickableCountries(
            [attacker.BaseCountry],
            excludePlayerCurrentFillingCountry: true,
            excludeLockedContinents: false
        );
        var near = targets.Take(ShuffledTargetCount).ToList();
        Dice.Game.Shuffle(near);
        return [.. near, .. targets.Skip(ShuffledTargetCount)];
    }

    /// <summary>
    /// Returns whether the attacker may take the player's country. The player's shields are broken first, which uses up attacks
    /// of this turn. The golden shield stops all attacks.
    /// </summary>
    bool TryBreakThroughShields(WorldV3CountryModel country, WorldV3PlayerModel attacker)
    {
        if (!CanPlayerLoseCountry)
            return false;
        if (world.IsGoldenShieldActive)
        {
            for (; _attacksLeft > 0; _attacksLeft--)
                world.AddAttackLogEntry(
                    WorldAttackLogEntryTypes.AttackGoldenShield,
                    country,
                    attacker
                );
            return false;
        }
        for (; _attacksLeft > 0 && world.LocalPlayer.Shields > 0; _attacksLeft--)
            BreakPlayerShields(country, attacker);
        if (_attacksLeft < 1)
            return false;
        countriesTakenFromPlayer++;
        return true;
    }

    void BreakPlayerShields(WorldV3CountryModel country, WorldV3PlayerModel attacker)
    {
        var broken = Math.Min(world.LocalPlayer.Shields, Config.UserShieldsLostPerAttackAttempt);
        world.AddUserShields(-broken);
        for (; broken > 0; broken--)
            world.AddAttackLogEntry(WorldAttackLogEntryTypes.Attack, country, attacker);
    }

    /// <summary>An opponent who can attack in this turn.</summary>
    /// <param name="BaseCountry">The country from which the opponent attacks its neighbours.</param>
    readonly record struct Attacker(WorldV3PlayerModel Player, WorldV3CountryModel BaseCountry);
}
