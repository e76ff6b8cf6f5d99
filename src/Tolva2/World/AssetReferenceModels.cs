namespace Tolva2.World;

/// <summary>Something that saved worlds refer to, with its id inside a group.</summary>
public sealed record AssetReference(string Id, object Object);

/// <summary>A group of things that saved worlds refer to. An id never changes its meaning.</summary>
public abstract class AbstractAssetReferenceModel(string groupId)
{
    readonly List<AssetReference> _assetReferences = [];

    public string GroupId => groupId;

    public IReadOnlyList<AssetReference> AssetReferences => _assetReferences;

    public void Add(object asset) => _assetReferences.Add(CreateReference(asset));

    public void AddRange(IEnumerable<object> assets)
    {
        foreach (var asset in assets)
            Add(asset);
    }

    public T? GetAssetFromId<T>(string id)
        where T : class => _assetReferences.Find(reference => reference.Id == id)?.Object as T;

    protected abstract AssetReference CreateReference(object asset);
}

/// <summary>Countries, by their codes.</summary>
public sealed class CountryAssetReferenceModel(string groupId)
    : AbstractAssetReferenceModel(groupId)
{
    protected override AssetReference CreateReference(object asset) =>
        asset is WorldV3CountryModel country
            ? new(country.Code, country)
            : throw new ArgumentException("Select only country models to add", nameof(asset));
}

/// <summary>Continents, by their ids.</summary>
public sealed class ContinentAssetReferenceModel(string groupId)
    : AbstractAssetReferenceModel(groupId)
{
    protected override AssetReference CreateReference(object asset) =>
        asset is WorldV3ContinentModel continent
            ? new(continent.Id, continent)
            : throw new ArgumentException("Select only continent models to add", nameof(asset));
}

/// <summary>What quests ask for, by the names of it.</summary>
public sealed class QuestTaskAssetReferenceModel(string groupId)
    : AbstractAssetReferenceModel(groupId)
{
    protected override AssetReference CreateReference(object asset) =>
        asset is WorldMapQuestTaskData data
            ? new($"{data.Task}", data)
            : throw new ArgumentException("Select only tasks of quests to add", nameof(asset));
}

/// <summary>Anything, by a number that counts up.</summary>
public sealed class IdAssetReferenceModel(string groupId) : AbstractAssetReferenceModel(groupId)
{
    int _lastAssetId;

    protected override AssetReference CreateReference(object asset) =>
        new($"{++_lastAssetId}", asset);
}
