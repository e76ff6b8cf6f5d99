using Newtonsoft.Json;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>A prize that the player wins in a match for owning a certain share of the arena.</summary>
public sealed class GameplayMilestonesPrize
{
    /// <summary>What the player receives after the match. Its currency is None for power-ups and bonus games.</summary>
    public CurrencyAmount CurrencyAmount { get; set; }

    /// <summary>Name of a <see cref="PowerUpType"/> if the prize is a power-up, or null.</summary>
    public string? PowerupName { get; init; }

    /// <summary>ID of the entry in data/economy.json that defines the currency and the amount of the prize.</summary>
    public string? Tap { get; init; }

    /// <summary>Whether the prize was drawn at random and stays secret until the end of the match.</summary>
    public bool IsRoulette { get; init; }

    public bool IsBonusGame { get; init; }

    /// <summary>Share of the arena that the player must own to win the prize, from 0 to 1. Always 1 for a bonus game.</summary>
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
        IsRoulette ? Icons.QuestionMark
        : IsBonusGame ? Icons.Gift
        : IsPowerup ? PowerUps.Find(PowerupName!)?.Icon ?? Icons.QuestionMark
        : UiKit.GetCurrencyIcon(CurrencyAmount);
}

public sealed class GameplayMilestonesPrizeList
{
    public List<GameplayMilestonesPrize> Prizes { get; init; } = [];
}
