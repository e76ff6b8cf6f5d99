using Newtonsoft.Json;

namespace Tolva2.World;

/// <summary>The player or an opponent on the world map, with the countries that they own.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class WorldV3PlayerModel
{
    public const int MaxShields = 3;

    /// <summary>Raised when the local player has broken a shield of this opponent, with the country that was attacked.</summary>
    public event Action<WorldV3CountryModel>? ShieldsChange;

    /// <summary>0 for the local player, and a positive number for each opponent.</summary>
    [JsonProperty("i")]
    public int Id { get; set; }

    [JsonProperty("pN")]
    public string? PlayerName { get; set; }

    [JsonProperty("iLP")]
    public bool IsLocalPlayer { get; set; }

    [JsonProperty("s")]
    public int Shields { get; set; } = MaxShields;

    /// <summary>Whether this player or opponent is the leader, who owns the most countries and wears a crown.</summary>
    [JsonProperty("iIL")]
    public bool IsInLead { get; set; }

    public Picture? ProfilePicture { get; set; }

    [JsonProperty("_pPI")]
    internal string ProfilePictureId
    {
        get => ProfilePicture is { } picture ? References.GetIdFromAsset(picture) : "";
        set => ProfilePicture = References.GetAssetFromId<Picture>(value);
    }

    /// <summary>The owned countries, in the order in which they were conquered.</summary>
    [JsonProperty("_cI", ItemConverterType = typeof(WorldAssetConverter))]
    public List<WorldV3CountryModel> Countries { get; } = [];

    static WorldAssetReferenceController References =>
        ServiceController.Get<WorldAssetReferenceController>();

    public void FireShieldsChangedByCountry(WorldV3CountryModel country) =>
        Safely.Raise(ShieldsChange, country);

    /// <summary>
    /// Returns the countries that can be conquered next: those near the newest owned country or, if there are none, near the one
    /// before it, and so on.
    /// </summary>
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

    /// <summary>Returns the countries near the given ones that can be conquered next, nearest first.</summary>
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
