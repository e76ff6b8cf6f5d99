using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Tolva2.Cloud;

/// <summary>
/// A part of the player's progress that an account keeps as one object. The store of this machine holds the values, and beside
/// them, so that one write saves both, what is known of the account's copy.
/// </summary>
sealed class SyncedValueGroup(string name, IReadOnlyList<SyncedValue> values)
{
    const string Prefix = "Tolva2_BaseServerData_";

    /// <summary>Stands before a time that no server has confirmed yet. It is put right as soon as one does.</summary>
    const char DeviceTimePrefix = '~';

    readonly string _versionKey = $"{Prefix}{Home(name)}.{name}";

    /// <summary>The server is asked for these alone, and nothing else from it is ever stored.</summary>
    public static IReadOnlyList<SyncedValueGroup> All { get; } =
    [
        .. DataFiles
            .Load<Dictionary<string, SyncedValue[]>>("cloud-save.json")
            .Select(row => new SyncedValueGroup(row.Key, row.Value)),
    ];

    /// <summary>Its key on the server, and the name of its file.</summary>
    public string Name => name;

    /// <summary>Grows with every change, for those who want to know whether there was one in the meantime.</summary>
    public int ChangeCount { get; private set; }

    public bool IsEmpty => !values.Any(value => value.StoredKeys.Any());

    /// <summary>The account's copy that was seen last; none where it has none.</summary>
    public string? Version
    {
        get => Preferences.GetString(_versionKey) is { Length: > 0 } version ? version : null;
        set => Preferences.Set(_versionKey, value ?? "");
    }

    /// <summary>Something of it did not reach the account yet.</summary>
    public bool NeedsServerSave
    {
        get => Preferences.GetInt(NeedsServerSaveKey) == 1;
        set => Preferences.Set(NeedsServerSaveKey, value ? 1 : 0);
    }

    /// <summary>When the player changed it last, in trusted seconds; never later than now.</summary>
    public long LastUpdateTime
    {
        get
        {
            var text = Preferences.GetString(LastUpdateTimeKey);
            var byDevice = text.StartsWith(DeviceTimePrefix);
            long.TryParse(byDevice ? text[1..] : text, out var seconds);
            return Math.Min(
                byDevice ? seconds + TrustedTime.SecondsAheadOfDevice : seconds,
                TrustedTime.Timestamp
            );
        }
        private set => Preferences.Set(LastUpdateTimeKey, $"{value}");
    }

    string NeedsServerSaveKey => _versionKey + ".NeedsServerSave";

    string LastUpdateTimeKey => _versionKey + ".LastUpdateTime";

    public bool IncludesKey(string storageKey) =>
        values.Any(value => value.IncludesKey(storageKey));

    /// <summary>It is another one now than the account's copy.</summary>
    /// <param name="isChangedByPlayer">It counts as newer. A game that was only opened changes some things too, and nobody would miss them.</param>
    public void MarkChanged(bool isChangedByPlayer = true)
    {
        ChangeCount++;
        if (isChangedByPlayer)
            Preferences.Set(
                LastUpdateTimeKey,
                $"{(TrustedTime.IsReady ? "" : DeviceTimePrefix)}{TrustedTime.Timestamp}"
            );
        NeedsServerSave = true;
        PreferencesSaver.Save();
    }

    /// <summary>As if no account had ever been there.</summary>
    public void Forget()
    {
        foreach (var key in (string[])[_versionKey, NeedsServerSaveKey, LastUpdateTimeKey])
            Preferences.Delete(key);
    }

    /// <summary>The stored values as one line of text.</summary>
    public string Serialize()
    {
        var document = new JObject();
        foreach (var value in values)
            if (value.ToJson() is { } member)
                document.Add(value.Name, member);
        document.Add(nameof(Version), Version);
        document.Add(nameof(LastUpdateTime), LastUpdateTime);
        return document.ToString(Formatting.None);
    }

    /// <summary>Null where this is no document of this part; that is told.</summary>
    public ServerCopy? ParseServerCopy(string text)
    {
        try
        {
            var document = Json.Parse<JObject>(text)
                ?? throw new JsonException("There is nothing in it");
            var read = new Dictionary<string, object?>();
            foreach (var value in values)
                if (document[value.Name] is { } member)
                    foreach (var (key, one) in value.ParseJson(member))
                        read[key] = one;
            if (read.ContainsValue(null))
                Log.Error(
                    $"The saved {name} holds what cannot be: {string.Join(", ", read.Keys.Where(key => read[key] is null))}"
                );
            return new(
                read,
                document.Value<string?>(nameof(Version)),
                document.Value<long?>(nameof(LastUpdateTime)) ?? 0
            );
        }
        catch (Exception e)
            when (e is JsonException or FormatException or OverflowException or InvalidCastException
            )
        {
            Log.Error($"The saved {name} cannot be read", e);
            return null;
        }
    }

    /// <summary>What is to be stored here so that it holds whatever counts of both; null for what goes.</summary>
    public Dictionary<string, object?> FindChangesFromServerCopy(
        ServerCopy serverCopy,
        ServerCopyPrecedence precedence
    )
    {
        var changes = new Dictionary<string, object?>();
        foreach (var (key, own, theirs, value) in PairValuesWithServerCopy(serverCopy))
            if (
                !serverCopy.HasInvalidValue(key)
                && value.Merge(own, theirs, precedence) is var merged
                && !Equals(merged, own)
            )
                changes[key] = merged;
        return changes;
    }

    /// <summary>Stores whatever counts of both. What the other one lacks is still to be uploaded.</summary>
    public void MergeServerCopy(
        ServerCopy serverCopy,
        string? version,
        long updateTime,
        ServerCopyPrecedence precedence
    )
    {
        var newest =
            precedence == ServerCopyPrecedence.Older ? LastUpdateTime
            // What stays in the place of refused values is as new as before.
            : serverCopy.Values.Values.Contains(null) ? Math.Max(updateTime, LastUpdateTime)
            : updateTime;
        foreach (var (key, value) in FindChangesFromServerCopy(serverCopy, precedence))
            SyncedValue.Save(key, value);
        (Version, LastUpdateTime) = (version, newest);
        NeedsServerSave = PairValuesWithServerCopy(serverCopy)
            .Any(pair => !Equals(pair.Own, pair.Theirs));
    }

    IEnumerable<(
        string Key,
        object? Own,
        object? Theirs,
        SyncedValue Value
    )> PairValuesWithServerCopy(ServerCopy serverCopy) =>
        from value in values
        let stored = value.StoredKeys.ToHashSet()
        from key in stored.Union(serverCopy.Values.Keys.Where(value.IncludesKey)).ToList()
        select (
            key,
            stored.Contains(key) ? value.Load(key) : null,
            serverCopy.Values.GetValueOrDefault(key),
            value
        );

    /// <summary>Versions have always been stored under these.</summary>
    static string Home(string name) =>
        name == "CharacterOutfitsServerData" ? "Tolva2.CharacterOutfits" : "Tolva2.DataSaving.Data";
}

/// <summary>What a part of the progress was when it was written.</summary>
/// <param name="Values">By the keys of the store; null for what cannot be, in whose place stays what is here.</param>
sealed record ServerCopy(
    IReadOnlyDictionary<string, object?> Values,
    string? Version,
    long LastUpdateTime
)
{
    public static readonly ServerCopy Empty = new(
        new Dictionary<string, object?>(),
        Version: null,
        LastUpdateTime: 0
    );

    public bool HasInvalidValue(string key) =>
        Values.TryGetValue(key, out var value) && value is null;
}
