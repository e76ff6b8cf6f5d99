using Tolva2.Profiles;

namespace Tolva2.World;

/// <summary>
/// Converts countries, continents, pictures and quest tasks to the ids by which saved worlds refer to them, and back.
/// </summary>
public sealed class WorldAssetReferenceController : IService
{
    readonly Dictionary<string, object> _assets = [];
    readonly Dictionary<object, string> _ids = new(ReferenceEqualityComparer.Instance);
    bool _isInitialized;

    public IReadOnlyList<AbstractAssetReferenceModel> AssetReferenceModels { get; init; } =
        CreateReferenceModels();

    public void OnServiceInitialize() => Initialize();

    /// <summary>Returns the object with this id, or null if the id is empty, unknown or belongs to another type.</summary>
    public T? GetAssetFromId<T>(string? id)
        where T : class
    {
        Initialize();
        return string.IsNullOrEmpty(id) ? null : _assets.GetValueOrDefault(id) as T;
    }

    /// <summary>Returns the id of an object, or an empty string if the object is null or has no id.</summary>
    public string GetIdFromAsset(object? asset)
    {
        Initialize();
        return asset is null ? "" : _ids.GetValueOrDefault(asset, "");
    }

    void Initialize()
    {
        if (_isInitialized)
            return;
        _isInitialized = true;
        foreach (var group in AssetReferenceModels)
        foreach (var reference in group.AssetReferences)
            Add($"{group.GroupId}_{reference.Id}", reference.Object);
    }

    /// <summary>Adds an object. Logs an error and ignores it if the id or the object has been added before.</summary>
    void Add(string id, object asset)
    {
        if (_assets.ContainsKey(id) || _ids.ContainsKey(asset))
        {
            Log.Error(
                $"{asset} or its id {id} is listed twice; saved worlds can only refer to the first"
            );
            return;
        }
        _assets.Add(id, asset);
        _ids.Add(asset, id);
    }

    static AbstractAssetReferenceModel[] CreateReferenceModels()
    {
        var countries = new CountryAssetReferenceModel("country");
        countries.AddRange(WorldAssets.Countries);
        var continents = new ContinentAssetReferenceModel("continent");
        continents.AddRange(WorldAssets.Continents);
        var pictures = new IdAssetReferenceModel("picture");
        pictures.AddRange(ProfilePictures.All);
        var quests = new QuestTaskAssetReferenceModel("quest");
        quests.AddRange(QuestTable.Instance.AllQuests);
        return [countries, continents, pictures, quests];
    }
}
