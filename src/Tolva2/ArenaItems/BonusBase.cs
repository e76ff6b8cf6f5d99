using Tolva2.Economy;
using Tolva2.Match;
using Tolva2.Sdk;

namespace Tolva2.ArenaItems;

public enum PowerUpType
{
    None = 0,
    Bigger = 1,
    Fever = 2,
    Defend = 3,
    EagleEye = 4,
    BonusTerritory = 5,
}

/// <summary>What a power-up is like after so many upgrades.</summary>
/// <param name="DurationExtension">Seconds.</param>
/// <param name="BonusTerritory">Added to the radius of the land to begin with.</param>
public readonly record struct TierSO(float DurationExtension = 0, float BonusTerritory = 0);

/// <summary>A power-up: how long it lasts, what its upgrades cost, and what it does to a character.</summary>
public abstract class BonusBase
{
    public required PowerUpType PowerUpType { get; init; }

    /// <summary>Under this name its upgrades are stored, so it never changes.</summary>
    public required string Name { get; init; }

    /// <summary>As notes and configurations know it.</summary>
    public required string TitleName { get; init; }

    /// <summary>The term of its name.</summary>
    public string TitleTerm => TitleName.Replace(" ", "");

    /// <summary>The term of what it does.</summary>
    public string Description { get; init; } = "";

    public required Colour Color { get; init; }

    public required Func<Picture> Draw { private get; init; }

    /// <summary>The first is the power-up without any upgrade.</summary>
    public required TierSO[] Upgrades { get; init; }

    public Picture Icon => Draw();

    public string LocalizedTitleName =>
        LocalizationManager.GetTranslation(TitleTerm) is { Length: > 0 } words ? words : TitleName;

    /// <summary>In seconds, with what the upgrades add.</summary>
    public float TotalDuration => GetDuration(more: 0);

    public int CurrentUpgradeTier
    {
        get => Math.Clamp(TolvaStorage.GetInt(Key), 0, Upgrades.Length - 1);
        set => TolvaStorage.SetInt(Key, Math.Clamp(value, 0, Upgrades.Length - 1));
    }

    public TierSO CurrentUpgrade => GetUpgrade(more: 0);

    public bool IsMaxedOut => CurrentUpgradeTier == Upgrades.Length - 1;

    /// <summary>Nothing where no price is known; such an upgrade cannot be had.</summary>
    public CurrencyAmount? NextUpgradePrice
    {
        get
        {
            var sinks = FeatureManager.Configuration.PowerUps.Config.GetUpgradeSinks(PowerUpType);
            return sinks.Length == 0
                ? null
                : ServiceController
                    .Get<EconomyController>()
                    ?.GetSink(sinks[Math.Min(CurrentUpgradeTier, sinks.Length - 1)]);
        }
    }

    string Key => "ug_" + Name;

    /// <summary>What it is like with so many upgrades more, as far as there are any.</summary>
    public TierSO GetUpgrade(int more) => Upgrades.GetClamped(CurrentUpgradeTier + more);

    /// <inheritdoc cref="GetUpgrade"/>
    public float GetDuration(int more)
    {
        var config = FeatureManager.Configuration.PowerUps.Config;
        var (seconds, increase, longest) = config.GetTimes(PowerUpType);
        return config.UseIncreaseByUpgrades
            ? Math.Min(seconds + (CurrentUpgradeTier + more) * increase, longest)
            : seconds + GetUpgrade(more).DurationExtension;
    }

    public virtual void OnStartEffect(Player player) { }

    /// <summary>The time is over, or something else takes its place.</summary>
    public virtual void OnEndEffect(Player player) { }
}
