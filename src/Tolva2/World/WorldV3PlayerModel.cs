namespace Tolva2.World;

/// <summary>Somebody with a name and a face, who may own countries.</summary>
[StandIn("opponents who conquer countries")]
public sealed class WorldV3PlayerModel
{
    /// <summary>0 for the player of this machine.</summary>
    public int Id { get; set; }

    public string? PlayerName { get; set; }

    public Picture? ProfilePicture { get; set; }

    public bool IsLocalPlayer { get; set; }

    /// <summary>The newest is the last.</summary>
    public List<WorldV3CountryModel> Countries { get; } = [];

    public List<WorldV3CountryModel> GetPickableCountries(
        bool excludePlayerCurrentFillingCountry,
        bool excludeLockedContinents
    ) => [];
}
