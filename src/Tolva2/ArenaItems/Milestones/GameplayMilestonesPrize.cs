using Newtonsoft.Json;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>A prize on the way to the full arena.</summary>
public sealed class GameplayMilestonesPrize
{
    /// <summary>What the player gets; nothing for a power-up or a bonus round, which come at once.</summary>
    public CurrencyAmount CurrencyAmount { get; set; }

    /// <summary>A <see cref="PowerUpType"/>.</summary>
    public string? PowerupName { get; init; }

    /// <summary>The economy's name of the amount.</summary>
    public string? Tap { get; init; }

    /// <summary>The amount was drawn, and is kept secret until the end of the match.</summary>
    public bool IsRoulette { get; init; }

    public bool IsBonusGame { get; init; }

    /// <summary>The share of the arena that earns it, from 0 to 1. Only a victory leads into a bonus round.</summary>
    public float Position
    {
        get => IsBonusGame ? 1 : field;
        set;
    }

    public bool Reached { get; set; }

    [JsonIgnore]
    public bool IsPowerup => !string.IsNullOrEmpty(PowerupName);

    [JsonIgnore]
    public string PrizeType =>
        IsRoulette ? "Roulette"
        : IsBonusGame ? "BonusGame"
        : IsPowerup ? PowerupName!
        : $"{CurrencyAmount.Currency}";

    [JsonIgnore]
    public bool IsCurrency =>
        IsRoulette || (!IsBonusGame && !IsPowerup && CurrencyAmount.Currency != Currency.CHEST);

    [JsonIgnore]
    public Picture Icon =>
        IsRoulette ? Icons.Riddle
        : IsBonusGame ? Icons.Gift
        : IsPowerup ? PowerUps.Find(PowerupName!)?.Icon ?? Icons.Riddle
        : Kit.IconOf(CurrencyAmount);
}

public sealed class GameplayMilestonesPrizeList
{
    public List<GameplayMilestonesPrize> Prizes { get; init; } = [];
}
