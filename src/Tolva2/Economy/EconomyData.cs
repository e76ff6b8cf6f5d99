using Newtonsoft.Json;

namespace Tolva2.Economy;

/// <summary>How a quantity is determined: always the same, random within a range, or by a formula.</summary>
public enum CurrencyType
{
    Static = 0,
    Range = 1,
    Formula = 2,
}

public enum EconomyTransactionType
{
    /// <summary>The player gains the amount.</summary>
    Tap = 0,

    /// <summary>The player pays the amount.</summary>
    Sink = 1,
}

/// <summary>Content of economy.json: amounts by their ids, and multipliers for what is gained or paid in a currency.</summary>
sealed record EconomyData(
    Dictionary<string, CurrencyAmountConfig> Amounts,
    EconomyMultiplier[] Multipliers
);

/// <summary>Definition of an amount that the player gains or pays.</summary>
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

    /// <summary>Largest result of a formula. Random quantities are below this value before they are rounded.</summary>
    [JsonProperty("Ma")]
    public int MaxValue;

    /// <summary>The quantity is rounded to a multiple of this number.</summary>
    [JsonProperty("R")]
    public int Rounding = 1;

    [JsonProperty("F")]
    public string Formula = "";

    /// <summary>Returns why the definition is invalid, or an empty string if it is valid.</summary>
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
