namespace Tolva2.World;

/// <summary>One turn of the opponents: each pool may take a country, from whomever it borders on.</summary>
sealed class OpponentTurn(
    WorldSimulationController world,
    bool canInteractWithPlayer,
    int countriesTakenFromPlayer
)
{
    /// <summary>The nearest countries are chosen from by chance, those behind them in order.</summary>
    const int ShuffledTargetCount = 3;

    int _attacksLeft;

    static WorldV3Config Config => FeatureManager.Configuration.WorldV3.Config;

    /// <summary>The last one is safe.</summary>
    bool CanLoseCountry =>
        canInteractWithPlayer
        && countriesTakenFromPlayer < Config.UserMaxLoseCountriesCountPerStep
        && world.LocalPlayer.Countries.Count > 1;

    public void RunAttacks()
    {
        List<WorldV3AttackPoolModel> pools = [.. world.StateModel.AttackPools];
        Dice.Game.Shuffle(pools);
        foreach (var pool in pools)
            Attack(pool);
        if (!world.StateModel.WasPlayerAttacked && CanLoseCountry)
            LaunchTutorialAttack();
    }

    /// <summary>
    /// Opponents begin overseas and take long to come near. The nearest one lets the player know early what shields are for.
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

    /// <summary>An attack that a shield has stopped may still end in another country.</summary>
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
        // The turn of another may have cost the attacker his base.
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

    /// <summary>Whether the player loses the country; shields stop attacks as long as there are any.</summary>
    bool TryBreakThroughShields(WorldV3CountryModel country, WorldV3PlayerModel attacker)
    {
        if (!CanLoseCountry)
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

    /// <param name="BaseCountry">The country that he attacks from.</param>
    readonly record struct Attacker(WorldV3PlayerModel Player, WorldV3CountryModel BaseCountry);
}
