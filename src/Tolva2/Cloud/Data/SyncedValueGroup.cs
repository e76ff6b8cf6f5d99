using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Tolva2.Cloud;

/// <summary>
/// A group of saved values that the account stores as one object. The version of the account's copy is saved in the same file as
/// the values, so that they always match.
/// </summary>
sealed class SyncedValueGroup(string name, IReadOnlyList<SyncedValue> values)
{
    const string Prefix = "Tolva2_BaseServerData_";

    /// <summary>Marks a saved time that comes from the device's clock. It is corrected once a server has told the time.</summary>
    const char DeviceTimePrefix = '~';

    readonly string _versionKey = $"{Prefix}{GetVersionKeyPrefix(name)}.{name}";

    /// <summary>All groups, from data/cloud-save.json. Nothing else is exchanged with the account.</summary>
    public static IReadOnlyList<SyncedValueGroup> All { get; } =
    [
        .. DataFiles
            .Load<Dictionary<string, SyncedValue[]>>("cloud-save.json")
            .Select(row => new SyncedValueGroup(row.Key, row.Value)),
    ];

    /// <summary>Key of the group's object in the account.</summary>
    public string Name => name;

    /// <summary>Increases with every change. This reveals whether a value has changed during an upload.</summary>
    public int ChangeCount { get; private set; }

    public bool IsEmpty => !values.Any(value => value.StoredKeys.Any());

    /// <summary>Version of the account's copy that was last downloaded or uploaded, or null if there is no copy.</summary>
    public string? Version
    {
        get => Preferences.GetString(_versionKey) is { Length: > 0 } version ? version : null;
        set => Preferences.Set(_versionKey, value ?? "");
    }

    public bool NeedsServerSave
    {
        get => Preferences.GetInt(NeedsServerSaveKey) == 1;
        set => Preferences.Set(NeedsServerSaveKey, value ? 1 : 0);
    }

    /// <summary>When the player last changed one of the values, in seconds since 1970. Never in the future.</summary>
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

    /// <summary>Marks the group for upload after one of its values has changed.</summary>
    /// <param name="isChangedByPlayer">
    /// False if the game has changed the value by itself, for example while it started. The group then does not count as newer
    /// than before.
    /// </param>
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

    /// <summary>Deletes everything that is known about the account's copy. The values remain.</summary>
    public void ForgetServerCopy()
    {
        foreach (var key in (string[])[_versionKey, NeedsServerSaveKey, LastUpdateTimeKey])
            Preferences.Delete(key);
    }

    /// <summary>Converts the saved values to JSON for the account.</summary>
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

    /// <summary>Reads the account's JSON. If it is damaged, logs an error and returns null.</summary>
    public ServerCopy? ParseServerCopy(string text)
    {
        try
        {
            var document = Json.Parse<JObject>(text)
                ?? throw new JsonException("There is nothing in it");
            var read = new Dictionary<string, object?>();
            foreach (var value in values)
                if (document[value.Name] is { } member)
                    foreach (var (key, one) in value.ParseServerJson(member))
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

    /// <summary>
    /// Returns the values that must change on this computer to merge the account's copy into the progress here. Null means that a
    /// value must be deleted.
    /// </summary>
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

    /// <summary>
    /// Merges the account's copy into the progress on this computer. If the result differs from the copy, the group is marked for
    /// upload.
    /// </summary>
    public void MergeServerCopy(
        ServerCopy serverCopy,
        string? version,
        long updateTime,
        ServerCopyPrecedence precedence
    )
    {
        var newest =
            precedence == ServerCopyPrecedence.Older ? LastUpdateTime
            // Invalid values in the copy are replaced by those of this computer, so the group is at least as new as them.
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

    /// <summary>
    /// Returns the beginning of the storage key for the version. It must not change, because existing saves contain it.
    /// </summary>
    static string GetVersionKeyPrefix(string name) =>
        name == "CharacterOutfitsServerData" ? "Tolva2.CharacterOutfits" : "Tolva2.DataSaving.Data";
}

/// <summary>The values of a group that an account has stored.</summary>
/// <param name="Values">The values by their storage keys. Null marks an invalid value, which is not applied.</param>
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
