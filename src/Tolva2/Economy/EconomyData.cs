using Newtonsoft.Json;

namespace Tolva2.Economy;

/// <summary>How a quantity comes about.</summary>
public enum CurrencyType
{
    Static = 0,
    Range = 1,
    Formula = 2,
}

public enum EconomyTransactionType
{
    /// <summary>A gain.</summary>
    Tap = 0,

    /// <summary>A price.</summary>
    Sink = 1,
}

/// <summary>What identifiers are worth, and by how much all gains or prices of a currency are scaled.</summary>
sealed record EconomyData(
    Dictionary<string, CurrencyAmountConfig> Amounts,
    EconomyMultiplier[] Multipliers
);

/// <summary>What one identifier is worth.</summary>
public sealed class CurrencyAmountConfig
{
    [JsonProperty("T")]
    public CurrencyType Type;

    [JsonProperty("C")]
    public Currency Currency;

    [JsonProperty("Q")]
    public int Quantity;

    [JsonProperty("Mi")]
    public int MinValue;

    /// <summary>Never reached by a range, but by a formula.</summary>
    [JsonProperty("Ma")]
    public int MaxValue;

    /// <summary>The quantity is a multiple of this.</summary>
    [JsonProperty("R")]
    public int Rounding = 1;

    [JsonProperty("F")]
    public string Formula = "";

    /// <summary>Why this cannot be used, or nothing.</summary>
    public string GetValidationError() =>
        this switch
        {
            { Type: CurrencyType.Formula, Formula: null or "" } => "Formula is null or empty",
            _ when MaxValue < MinValue => "Min value is greater than max value",
            { Rounding: < 1 } => "Rounding is less than or equal to 0",
            { Type: CurrencyType.Static, Quantity: <= 0 } when Currency != Currency.CHEST =>
                "Quantity is less than or equal to 0",
            _ when !Enum.IsDefined(Type) || !Enum.IsDefined(Currency) => "Unknown type or currency",
            _ => "",
        };
}

public sealed class EconomyMultiplier
{
    public float Multiplier = 1;
    public Currency Currency;
    public EconomyTransactionType TransactionType;

    /// <inheritdoc cref="CurrencyAmountConfig.GetValidationError"/>
    public string GetValidationError() =>
        Currency == Currency.None ? "Currency is None"
        : Multiplier is not (> 0 and < float.PositiveInfinity)
            ? "Multiplier is less than or equal to 0"
        : "";
}
