using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Tolva2.Cloud;

enum SyncedValueKind
{
    Int,
    Float,
    Bool,

    /// <summary>A moment in seconds since 1970, stored as text.</summary>
    Seconds,
    Text,

    /// <summary>A whole number that is text in the account too.</summary>
    Amount,

    /// <summary>A bit for each of up to 64 things, as one whole number in text. With the last of them it is below 0.</summary>
    Marks,

    /// <summary>A moment, stored as <see cref="TolvaStorage.SetDate"/> does.</summary>
    Date,

    /// <summary>A document in the document.</summary>
    Json,
}

/// <summary>How the account's copy counts beside what is here.</summary>
enum ServerCopyPrecedence
{
    Older,
    Newer,

    /// <summary>The player wants it in place of what is here.</summary>
    Chosen,
}

/// <summary>A stored value that the account keeps too, or a map of several: a row of the table.</summary>
sealed class SyncedValue
{
    static readonly (long First, long Last) ValidUnixSeconds = (
        DateTimeOffset.MinValue.ToUnixTimeSeconds(),
        DateTimeOffset.MaxValue.ToUnixTimeSeconds()
    );

    /// <summary>In the documents that the account keeps.</summary>
    public required string Name { get; init; }

    public required SyncedValueKind Kind { get; init; }

    /// <summary>Under which it is stored here; none for a map.</summary>
    public string? Key { get; init; }

    /// <summary>A map of all whose keys begin so.</summary>
    public string? Prefix { get; init; }

    /// <summary>A map of these.</summary>
    public IReadOnlyList<string> Keys { get; init; } = [];

    /// <summary>The higher of two values counts, however old it is.</summary>
    public bool OnlyGrows { get; init; }

    /// <summary>No number can be higher.</summary>
    public long Most { get; init; } = long.MaxValue;

    public bool IsDictionary => Key is null;

    /// <summary>The keys under which something of it is stored.</summary>
    public IEnumerable<string> StoredKeys =>
        Prefix is null
            ? (Key is null ? Keys : [Key]).Where(TolvaStorage.HasKey)
            : TolvaStorage.SavedKeys.Where(IncludesKey);

    public bool IncludesKey(string storageKey) =>
        storageKey == Key
        || Prefix is not null && storageKey.StartsWith(Prefix, StringComparison.Ordinal)
        || Keys.Contains(storageKey);

    public object Load(string key) =>
        Kind switch
        {
            SyncedValueKind.Int => TolvaStorage.GetInt(key),
            SyncedValueKind.Float => TolvaStorage.GetFloat(key),
            SyncedValueKind.Bool => TolvaStorage.GetInt(key) == 1,
            SyncedValueKind.Seconds => TolvaStorage.GetLong(key),
            _ => TolvaStorage.GetString(key),
        };

    /// <summary>Nothing deletes what is stored.</summary>
    public static void Save(string key, object? value)
    {
        switch (value)
        {
            case null:
                TolvaStorage.DeleteKey(key);
                break;
            case int number:
                TolvaStorage.SetInt(key, number);
                break;
            case float number:
                TolvaStorage.SetFloat(key, number);
                break;
            case bool isOn:
                TolvaStorage.SetInt(key, isOn ? 1 : 0);
                break;
            default:
                TolvaStorage.SetString(key, $"{value}");
                break;
        }
    }

    /// <summary>What is stored, as a member of a document; null where nothing is.</summary>
    public JToken? ToJson() =>
        IsDictionary ? new JObject(StoredKeys.Select(key => new JProperty(key, Load(key))))
        : TolvaStorage.HasKey(Key!) ? new JValue(Load(Key!))
        : null;

    /// <summary>What such a member says, by the keys of the store; null for what cannot be.</summary>
    /// <exception cref="JsonException">It is no map where one is wanted.</exception>
    public IEnumerable<(string Key, object? Value)> ParseJson(JToken member) =>
        !IsDictionary ? [(Key!, ParseValue(member))]
        : member is JObject map
            ? map.Properties()
                .Where(one => IncludesKey(one.Name) && !one.Name.Contains(','))
                .Select(one => (one.Name, ParseValue(one.Value)))
        : throw new JsonSerializationException($"Unexpected TokenType: {member.Type} for {Name}");

    object? ParseValue(JToken token)
    {
        if (token is not JValue { Value: not null })
            return null;
        try
        {
            object value = Kind switch
            {
                SyncedValueKind.Int => token.Value<int>(),
                SyncedValueKind.Float => token.Value<float>(),
                SyncedValueKind.Bool => token.Value<bool>(),
                SyncedValueKind.Seconds => token.Value<long>(),
                _ => token.Value<string>()!,
            };
            return IsValid(value) ? value : null;
        }
        catch (Exception e) when (e is FormatException or OverflowException or InvalidCastException)
        {
            return null;
        }
    }

    /// <summary>Whether the game could have stored it.</summary>
    bool IsValid(object value) =>
        (Kind, value) switch
        {
            (SyncedValueKind.Seconds, long seconds) => seconds >= ValidUnixSeconds.First
                && seconds <= ValidUnixSeconds.Last,
            (SyncedValueKind.Amount, string text) => long.TryParse(text, out var amount)
                && amount >= 0
                && amount <= Most,
            (SyncedValueKind.Marks, string text) => long.TryParse(text, out _),
            (SyncedValueKind.Date, string text) => long.TryParse(text, out var stored)
                && TolvaStorage.DateFromBinaryOrNull(stored) is not null,
            (SyncedValueKind.Json, string text) => Json.TryParse<JToken>(text, out _),
            _ => true,
        };

    /// <summary>Which of two values counts; either may be missing.</summary>
    public object? Merge(object? own, object? other, ServerCopyPrecedence precedence)
    {
        if (precedence == ServerCopyPrecedence.Chosen)
            return other;
        if (OnlyGrows)
            return ToNumber(other) is { } theirs && !(ToNumber(own) >= theirs) ? other : own;
        if (precedence == ServerCopyPrecedence.Older)
            return own;
        // Who has never had a character does not take it away from others.
        return IsDictionary ? other ?? own : other;
    }

    static decimal? ToNumber(object? value) =>
        value switch
        {
            int number => number,
            bool isOn => isOn ? 1 : 0,
            string text when long.TryParse(text, out var number) => number,
            _ => null,
        };
}
