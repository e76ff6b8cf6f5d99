using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Tolva2.Cloud;

enum SyncedValueKind
{
    Int,
    Float,
    Bool,

    /// <summary>Time in seconds since 1970. It is stored as text on this computer, and as a number in the account.</summary>
    Seconds,
    Text,

    /// <summary>Whole number of at least 0, stored as text on this computer and in the account.</summary>
    Amount,

    /// <summary>Up to 64 flags, stored as the text of a whole number. The number is negative if the last flag is set.</summary>
    Marks,

    /// <summary>Date and time in the format of <see cref="TolvaStorage.SetDate"/>.</summary>
    Date,

    /// <summary>JSON as text. In the account, it is a text inside the JSON of the whole group.</summary>
    Json,
}

/// <summary>How the account's copy of the progress ranks against the progress on this computer.</summary>
enum ServerCopyPrecedence
{
    Older,
    Newer,

    /// <summary>The player has chosen the account's copy. It replaces the progress on this computer completely.</summary>
    Chosen,
}

/// <summary>
/// Describes a saved value, or a dictionary of several values, that is also stored in the account. All of them are listed in
/// data/cloud-save.json.
/// </summary>
sealed class SyncedValue
{
    static readonly (long First, long Last) ValidUnixSeconds = (
        DateTimeOffset.MinValue.ToUnixTimeSeconds(),
        DateTimeOffset.MaxValue.ToUnixTimeSeconds()
    );

    /// <summary>Name of the value in the JSON that the account stores.</summary>
    public required string Name { get; init; }

    public required SyncedValueKind Kind { get; init; }

    /// <summary>Key of the value in <see cref="TolvaStorage"/>, or null for a dictionary.</summary>
    public string? Key { get; init; }

    /// <summary>If this is set, the dictionary contains all values whose storage keys begin with it.</summary>
    public string? Prefix { get; init; }

    /// <summary>Storage keys of the values in the dictionary, if there is no <see cref="Prefix"/>.</summary>
    public IReadOnlyList<string> Keys { get; init; } = [];

    /// <summary>Whether the higher number is kept when progress is merged, even if it is the older one.</summary>
    public bool OnlyGrows { get; init; }

    /// <summary>Highest valid <see cref="SyncedValueKind.Amount"/>. A higher one from the account is ignored.</summary>
    public long Most { get; init; } = long.MaxValue;

    public bool IsDictionary => Key is null;

    /// <summary>Storage keys of this value, or of this dictionary, under which something is saved now.</summary>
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

    /// <summary>Saves a value on this computer. Null deletes it.</summary>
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

    /// <summary>Converts the saved value to JSON for the account. Returns null if there is none.</summary>
    public JToken? ToJson() =>
        IsDictionary ? new JObject(StoredKeys.Select(key => new JProperty(key, Load(key))))
        : TolvaStorage.HasKey(Key!) ? new JValue(Load(Key!))
        : null;

    /// <summary>
    /// Reads the value from the account's JSON. Returns its storage key and the value, or null if the value is invalid. A
    /// dictionary has one such pair for each entry.
    /// </summary>
    /// <exception cref="JsonException">The JSON contains no dictionary, although this value is one.</exception>
    public IEnumerable<(string Key, object? Value)> ParseServerJson(JToken member) =>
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

    /// <summary>Whether the game itself could have saved this value. If not, it is damaged.</summary>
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

    /// <summary>
    /// Returns the value to keep: <paramref name="own"/> from this computer, or <paramref name="other"/> from the account. Null
    /// means that there is none.
    /// </summary>
    public object? Merge(object? own, object? other, ServerCopyPrecedence precedence)
    {
        if (precedence == ServerCopyPrecedence.Chosen)
            return other;
        if (OnlyGrows)
            return ToNumber(other) is { } theirs && !(ToNumber(own) >= theirs) ? other : own;
        if (precedence == ServerCopyPrecedence.Older)
            return own;
        // If only this computer has an entry of a dictionary, such as the level of a new hero, the entry is kept.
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
