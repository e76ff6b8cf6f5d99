using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Tolva2.Cloud;

enum SyncedKind
{
    Int,
    Float,
    Bool,

    /// <summary>A whole number that is stored as text.</summary>
    Long,
    Text,
}

/// <summary>A stored value that the account keeps too, or a map of several: a row of the table.</summary>
sealed class SyncedValue
{
    /// <summary>In the documents that the account keeps.</summary>
    public required string Name { get; init; }

    public required SyncedKind Kind { get; init; }

    /// <summary>Under which it is stored here; none for a map.</summary>
    public string? Key { get; init; }

    /// <summary>A map of all whose keys begin so.</summary>
    public string? Prefix { get; init; }

    /// <summary>A map of these.</summary>
    public IReadOnlyList<string> Keys { get; init; } = [];

    /// <summary>The higher of two values counts, however old it is.</summary>
    public bool OnlyGrows { get; init; }

    public bool IsMap => Key is null;

    /// <summary>The keys under which something of it is stored.</summary>
    public IEnumerable<string> StoredKeys =>
        Prefix is null
            ? (Key is null ? Keys : [Key]).Where(TolvaStorage.HasKey)
            : TolvaStorage.SavedKeys.Where(Covers);

    public bool Covers(string key) =>
        key == Key
        || Prefix is not null && key.StartsWith(Prefix, StringComparison.Ordinal)
        || Keys.Contains(key);

    public object Load(string key) =>
        Kind switch
        {
            SyncedKind.Int => TolvaStorage.GetInt(key),
            SyncedKind.Float => TolvaStorage.GetFloat(key),
            SyncedKind.Bool => TolvaStorage.GetInt(key) == 1,
            SyncedKind.Long => TolvaStorage.GetLong(key),
            _ => TolvaStorage.GetString(key),
        };

    /// <summary>Nothing deletes what is stored.</summary>
    public static void Store(string key, object? value)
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
    public JToken? Write() =>
        IsMap ? new JObject(StoredKeys.Select(key => new JProperty(key, Load(key))))
        : TolvaStorage.HasKey(Key!) ? new JValue(Load(Key!))
        : null;

    /// <summary>What such a member says, by the keys of the store.</summary>
    /// <exception cref="JsonException">It says nothing of this kind.</exception>
    public IEnumerable<(string Key, object Value)> Read(JToken member) =>
        !IsMap ? [(Key!, ReadOne(member))]
        : member is JObject map
            ? map.Properties()
                .Where(one => Covers(one.Name) && !one.Name.Contains(','))
                .Select(one => (one.Name, ReadOne(one.Value)))
        : throw new JsonSerializationException($"Unexpected TokenType: {member.Type} for {Name}");

    object ReadOne(JToken token) =>
        token.Type
            is JTokenType.Integer
                or JTokenType.Float
                or JTokenType.String
                or JTokenType.Boolean
            ? Kind switch
            {
                SyncedKind.Int => token.Value<int>(),
                SyncedKind.Float => token.Value<float>(),
                SyncedKind.Bool => token.Value<bool>(),
                SyncedKind.Long => token.Value<long>(),
                _ => token.Value<string>()!,
            }
            : throw new JsonSerializationException(
                $"Unexpected TokenType: {token.Type} for {Name}"
            );

    /// <summary>Which of two values counts; either may be missing.</summary>
    public object? Merge(object? own, object? other, bool isOtherNewer)
    {
        if (OnlyGrows)
            return Number(other) is { } theirs && !(Number(own) >= theirs) ? other : own;
        if (!isOtherNewer)
            return own;
        // Who has never had a character does not take it away from others.
        return IsMap ? other ?? own : other;
    }

    static decimal? Number(object? value) =>
        value switch
        {
            int number => number,
            bool isOn => isOn ? 1 : 0,
            string text when long.TryParse(text, out var number) => number,
            _ => null,
        };
}
