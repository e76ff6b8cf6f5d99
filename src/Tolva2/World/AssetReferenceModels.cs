namespace Tolva2.World;

/// <summary>An object that saved worlds refer to, such as a country, with its id. Ids are unique within a group.</summary>
public sealed record AssetReference(string Id, object Object);

/// <summary>Base class for a group of objects to which saved worlds refer by id. An id must never change.</summary>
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

/// <summary>The countries to which saved worlds can refer. Their ids are the country codes.</summary>
public sealed class CountryAssetReferenceModel(string groupId)
    : AbstractAssetReferenceModel(groupId)
{
    protected override AssetReference CreateReference(object asset) =>
        asset is WorldV3CountryModel country
            ? new(country.Code, country)
            : throw new ArgumentException("Select only country models to add", nameof(asset));
}

/// <summary>The continents to which saved worlds can refer, with the ids from continents.json.</summary>
public sealed class ContinentAssetReferenceModel(string groupId)
    : AbstractAssetReferenceModel(groupId)
{
    protected override AssetReference CreateReference(object asset) =>
        asset is WorldV3ContinentModel continent
            ? new(continent.Id, continent)
            : throw new ArgumentException("Select only continent models to add", nameof(asset));
}

/// <summary>The quest tasks to which saved worlds can refer, with the names in <see cref="WorldMapQuestTasks"/> as ids.</summary>
public sealed class QuestTaskAssetReferenceModel(string groupId)
    : AbstractAssetReferenceModel(groupId)
{
    protected override AssetReference CreateReference(object asset) =>
        asset is WorldMapQuestTaskData data
            ? new($"{data.Task}", data)
            : throw new ArgumentException("Select only tasks of quests to add", nameof(asset));
}

/// <summary>Objects of any type to which saved worlds can refer, such as pictures. Their ids count up from 1.</summary>
public sealed class IdAssetReferenceModel(string groupId) : AbstractAssetReferenceModel(groupId)
{
    int _lastAssetId;

    protected override AssetReference CreateReference(object asset) =>
        new($"{++_lastAssetId}", asset);
}
