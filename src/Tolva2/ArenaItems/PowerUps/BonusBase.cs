using Tolva2.Economy;
using Tolva2.Match;
using Tolva2.Missions;
using Tolva2.Presentation;
using Tolva2.Sdk;
using Tolva2.World;

namespace Tolva2.ArenaItems;

/// <summary>What a power-up is like after so many upgrades.</summary>
/// <param name="DurationExtension">Seconds.</param>
/// <param name="BonusTerritory">So much more land to begin with, as a share of the usual.</param>
public readonly record struct TierSO(float DurationExtension = 0, float BonusTerritory = 0);

/// <summary>How long a power-up works.</summary>
/// <param name="Seconds">Without any upgrade.</param>
/// <param name="IncreaseBy">Seconds for each upgrade, where the configuration says that it counts so.</param>
/// <param name="Cap">No longer than that, then.</param>
public readonly record struct PowerUpTime(int Seconds, int IncreaseBy, int Cap);

/// <summary>The names under which the notes tell how the player came by a power-up.</summary>
/// <param name="Mission">Counts its uses, besides those of all power-ups.</param>
/// <param name="Quest">Asks for its use.</param>
public sealed record PowerUpNotes(
    Placement Upgrade = Placement.upgrade,
    Placement Start = Placement.start_with_,
    Placement Pickup = Placement.in_game_pickup,
    MissionMetrics? Mission = null,
    WorldMapQuestTasks Quest = WorldMapQuestTasks.Undefined
);

/// <summary>
/// A power-up: its names, its look, how long it works, what its upgrades cost and bring, and what it does to a character.
/// </summary>
public abstract class BonusBase
{
    static readonly TierSO[] SecondByUpgrade =
    [
        .. Enumerable.Range(0, 9).Select(tier => new TierSO(DurationExtension: tier)),
    ];

    public abstract PowerUpType PowerUpType { get; }

    /// <summary>The name under which its upgrades are stored, so it never changes.</summary>
    public abstract string Name { get; }

    /// <summary>As notes and configurations know it.</summary>
    public abstract string TitleName { get; }

    /// <summary>The term of its name.</summary>
    public string TitleTerm => TitleName.Replace(" ", "");

    public string LocalizedTitleName =>
        LocalizationManager.GetTranslation(TitleTerm) is { Length: > 0 } words ? words : TitleName;

    /// <summary>Says what it does.</summary>
    public abstract Tip Tip { get; }

    public abstract Colour Color { get; }

    public abstract Picture Icon { get; }

    /// <summary>Flies up behind the player while it works.</summary>
    public virtual Template? Wake => null;

    public virtual PowerUpNotes Notes { get; } = new();

    /// <summary>The match is won by using it, so that costs nothing there.</summary>
    public bool IsWantedByQuest =>
        Notes.Quest != WorldMapQuestTasks.Undefined
        && ServiceController.TryGet<WorldMapQuestTaskManager>()?.ActiveTask?.Task == Notes.Quest;

    /// <summary>It can lie in the arena, or be there from the start; others only have upgrades.</summary>
    public virtual bool IsPickuppable => true;

    /// <summary>The first is the power-up without any upgrade.</summary>
    public virtual IReadOnlyList<TierSO> Upgrades => SecondByUpgrade;

    /// <summary>In seconds, with what the upgrades add.</summary>
    public float TotalDuration => GetDuration(more: 0);

    public int CurrentUpgradeTier
    {
        get => Math.Clamp(TolvaStorage.GetInt(Key), 0, Upgrades.Count - 1);
        set => TolvaStorage.SetInt(Key, Math.Clamp(value, 0, Upgrades.Count - 1));
    }

    public TierSO CurrentUpgrade => GetUpgrade(more: 0);

    public bool IsMaxedOut => CurrentUpgradeTier == Upgrades.Count - 1;

    /// <summary>Nothing where no price is known; such an upgrade cannot be had.</summary>
    public CurrencyAmount? NextUpgradePrice =>
        UpgradeSinks is { Length: > 0 } sinks
            ? ServiceController
                .TryGet<EconomyController>()
                ?.GetSink(sinks[Math.Min(CurrentUpgradeTier, sinks.Length - 1)])
            : null;

    protected static PowerUpsConfig Config => FeatureManager.Configuration.PowerUps.Config;

    protected virtual PowerUpTime Time => default;

    /// <summary>The price of each upgrade in turn.</summary>
    protected abstract string[] UpgradeSinks { get; }

    string Key => "ug_" + Name;

    /// <summary>What it is like with so many upgrades more, as far as there are any.</summary>
    public TierSO GetUpgrade(int more) =>
        Upgrades[Math.Clamp(CurrentUpgradeTier + more, 0, Upgrades.Count - 1)];

    /// <summary>In a few signs, what so many upgrades more make of it.</summary>
    public virtual string Describe(int more) =>
        string.Create(Texts.Numbers, $"{GetDuration(more):0}")
        + LocalizationManager.GetTranslation("Abbreviation_seconds");

    public virtual void OnStartEffect(Player player) { }

    /// <summary>The time is over, or something else takes its place.</summary>
    public virtual void OnEndEffect(Player player) { }

    float GetDuration(int more) =>
        Config.UseIncreaseByUpgrades
            ? Math.Min(Time.Seconds + (CurrentUpgradeTier + more) * Time.IncreaseBy, Time.Cap)
            : Time.Seconds + GetUpgrade(more).DurationExtension;
}
