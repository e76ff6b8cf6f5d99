using Tolva2.Economy;
using Tolva2.Match;
using Tolva2.Missions;
using Tolva2.Sdk;
using Tolva2.World;

namespace Tolva2.ArenaItems;

/// <summary>What a power-up gains at one upgrade level (tier), compared with no upgrades.</summary>
/// <param name="DurationExtension">Extra seconds that the power-up lasts.</param>
/// <param name="BonusTerritory">Extra land at the start of a match, as a fraction of the usual area.</param>
public readonly record struct TierSO(float DurationExtension = 0, float BonusTerritory = 0);

/// <summary>How long a power-up lasts, in seconds.</summary>
/// <param name="Seconds">Duration without upgrades.</param>
/// <param name="SecondsPerUpgrade">Seconds that each upgrade adds, if UseIncreaseByUpgrades is on.</param>
/// <param name="MaxSeconds">Longest possible duration, if UseIncreaseByUpgrades is on.</param>
public readonly record struct PowerUpDuration(int Seconds, int SecondsPerUpgrade, int MaxSeconds);

/// <summary>Identifies a power-up in analytics, missions and quests.</summary>
/// <param name="Mission">Mission counter for uses of this power-up, in addition to the counter for all power-ups.</param>
/// <param name="Quest">The quest that asks the player to use this power-up.</param>
public sealed record PowerUpTrackingIds(
    Placement Upgrade = Placement.upgrade,
    Placement Start = Placement.start_with_,
    Placement Pickup = Placement.in_game_pickup,
    MissionMetrics? Mission = null,
    WorldMapQuestTasks Quest = WorldMapQuestTasks.Undefined
);

/// <summary>Base class of a power-up (a timed advantage in a match): name, look, duration, upgrades and effect.</summary>
public abstract class BonusBase
{
    static readonly TierSO[] SecondByUpgrade =
    [
        .. Enumerable.Range(0, 9).Select(tier => new TierSO(DurationExtension: tier)),
    ];

    public abstract PowerUpType PowerUpType { get; }

    /// <summary>Key under which upgrades are saved. It must never change, or players lose their upgrades.</summary>
    public abstract string Name { get; }

    /// <summary>English name of the power-up, which analytics use as its ID.</summary>
    public abstract string TitleName { get; }

    /// <summary>Key of the power-up's translated name in data/texts.</summary>
    public string TitleTranslationKey => TitleName.Replace(" ", "");

    public string LocalizedTitleName =>
        LocalizationManager.GetTranslation(TitleTranslationKey) is { Length: > 0 } words
            ? words
            : TitleName;

    /// <summary>Key of a short text that tells the player what the power-up does.</summary>
    public abstract string TipTranslationKey { get; }

    public abstract Colour Color { get; }

    public abstract Picture Icon { get; }

    /// <summary>Template of the particles that follow the player while the power-up is active, or null for none.</summary>
    public virtual Template? ParticleTemplate => null;

    public virtual PowerUpTrackingIds TrackingIds { get; } = new();

    /// <summary>Whether the quest still asks for this power-up. The player then gets it without paying or waiting.</summary>
    public bool IsRequiredByQuest =>
        TrackingIds.Quest != WorldMapQuestTasks.Undefined
        && ServiceController.Get<WorldMapQuestTaskManager>().ActiveTask
            is { IsCompleted: false } task
        && task.Task == TrackingIds.Quest;

    /// <summary>Whether the power-up can be active during a match. If not, it is a permanent advantage.</summary>
    public virtual bool IsUsableInMatch => true;

    /// <summary>What the power-up gains at each upgrade level. The first entry stands for no upgrades.</summary>
    public virtual IReadOnlyList<TierSO> Upgrades => SecondByUpgrade;

    /// <summary>How long the power-up lasts, in seconds, including the player's upgrades.</summary>
    public float TotalDuration => GetDurationAfterUpgrades(furtherUpgrades: 0);

    public int CurrentUpgradeTier
    {
        get => Math.Clamp(TolvaStorage.GetInt(Key), 0, Upgrades.Count - 1);
        set => TolvaStorage.SetInt(Key, Math.Clamp(value, 0, Upgrades.Count - 1));
    }

    public TierSO CurrentUpgrade => GetTierAfterUpgrades(furtherUpgrades: 0);

    public bool IsMaxedOut => CurrentUpgradeTier == Upgrades.Count - 1;

    /// <summary>Price of the next upgrade, or null if no price is configured and the upgrade cannot be bought.</summary>
    public CurrencyAmount? NextUpgradePrice =>
        UpgradePriceIds is { Length: > 0 } sinks
            ? ServiceController
                .Get<EconomyController>()
                .GetSink(sinks[Math.Min(CurrentUpgradeTier, sinks.Length - 1)])
            : null;

    protected static PowerUpsConfig Config => FeatureManager.Configuration.PowerUps.Config;

    protected virtual PowerUpDuration Time => default;

    /// <summary>IDs of the upgrade prices in data/economy.json, in the order of the upgrades.</summary>
    protected abstract string[] UpgradePriceIds { get; }

    string Key => "ug_" + Name;

    /// <summary>Returns what the power-up gains after the given number of further upgrades.</summary>
    public TierSO GetTierAfterUpgrades(int furtherUpgrades) =>
        Upgrades[Math.Clamp(CurrentUpgradeTier + furtherUpgrades, 0, Upgrades.Count - 1)];

    /// <summary>Returns a short text for the effect after the given number of further upgrades, such as "12s".</summary>
    public virtual string DescribeEffectAfterUpgrades(int furtherUpgrades) =>
        string.Create(Localization.NumberFormat, $"{GetDurationAfterUpgrades(furtherUpgrades):0}")
        + LocalizationManager.GetTranslation("Abbreviation_seconds");

    public virtual void OnStartEffect(Player player) { }

    /// <summary>Called when the power-up ends, also if the character dies or another power-up replaces this one.</summary>
    public virtual void OnEndEffect(Player player) { }

    float GetDurationAfterUpgrades(int furtherUpgrades) =>
        Config.UseIncreaseByUpgrades
            ? Math.Min(
                Time.Seconds + (CurrentUpgradeTier + furtherUpgrades) * Time.SecondsPerUpgrade,
                Time.MaxSeconds
            )
            : Time.Seconds + GetTierAfterUpgrades(furtherUpgrades).DurationExtension;
}
