using Newtonsoft.Json;

namespace Tolva2.World;

/// <summary>Somebody with a name and a face, who may own countries.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class WorldV3PlayerModel
{
    public const int MaxShields = 3;

    /// <summary>An attack on this country cost its owner a shield.</summary>
    public event Action<WorldV3CountryModel>? ShieldsChange;

    /// <summary>0 for the player of this machine.</summary>
    [JsonProperty("i")]
    public int Id { get; set; }

    [JsonProperty("pN")]
    public string? PlayerName { get; set; }

    [JsonProperty("iLP")]
    public bool IsLocalPlayer { get; set; }

    [JsonProperty("s")]
    public int Shields { get; set; } = MaxShields;

    /// <summary>Nobody owns more countries.</summary>
    [JsonProperty("iIL")]
    public bool IsInLead { get; set; }

    public Picture? ProfilePicture { get; set; }

    [JsonProperty("_pPI")]
    internal string ProfilePictureId
    {
        get => ProfilePicture is { } picture ? References.GetIdFromAsset(picture) : "";
        set => ProfilePicture = References.GetAssetFromId<Picture>(value);
    }

    /// <summary>The newest is the last.</summary>
    [JsonProperty("_cI", ItemConverterType = typeof(WorldAssetConverter))]
    public List<WorldV3CountryModel> Countries { get; } = [];

    static WorldAssetReferenceController References =>
        ServiceController.Get<WorldAssetReferenceController>();

    public void FireShieldsChangedByCountry(WorldV3CountryModel country) =>
        Safely.Raise(ShieldsChange, country);

    /// <summary>What the player may take next: around his newest country, or around the newest one that has anything.</summary>
    public List<WorldV3CountryModel> GetPickableCountries(
        bool excludePlayerCurrentFillingCountry,
        bool excludeLockedContinents
    )
    {
        for (var i = Countries.Count - 1; i >= 0; i--)
        {
            var found = GetPickableCountries(
                [Countries[i]],
                excludePlayerCurrentFillingCountry,
                excludeLockedContinents
            );
            if (found.Count > 0)
                return found;
        }
        return [];
    }

    /// <summary>What the player may take next around these countries, nearest first.</summary>
    public List<WorldV3CountryModel> GetPickableCountries(
        WorldV3CountryModel[] fromCountries,
        bool excludePlayerCurrentFillingCountry,
        bool excludeLockedContinents
    ) =>
        new QueryCountriesModel(
            this,
            excludePlayerCurrentFillingCountry,
            excludeLockedContinents
        ).FindPickableCountries(fromCountries);
}
