namespace Tolva2.World;

/// <summary>The world around the matches: who owns which country.</summary>
[StandIn("opponents who conquer countries")]
public sealed class WorldSimulationController : IService
{
    readonly CachedService<WorldCountryController> _countries = new();

    public WorldV3StateModel StateModel { get; } = new();

    public WorldV3PlayerModel LocalPlayer => StateModel.LocalPlayer;

    /// <summary>A new world begins with a country to fill. So does one whose country is no longer on the map.</summary>
    public void OnServiceInitialize()
    {
        var countries = _countries.Get();
        var data = WorldDataModel.Instance;
        if (countries.GetCountryByCode(data.CurrentCountryCode) is not null)
            return;
        data.CurrentCountryCode = countries.GetPlayerStartCountry().Code;
        data.Save();
    }

    public void Save() { }

    public WorldV3PlayerModel? GetCountryOwner(WorldV3CountryModel country) => null;

    public void SetCountryOwner(WorldV3CountryModel country, WorldV3PlayerModel? player) { }
}

/// <summary>The world as it is saved.</summary>
[StandIn("opponents who conquer countries")]
public sealed class WorldV3StateModel
{
    public WorldV3PlayerModel LocalPlayer { get; } = new() { IsLocalPlayer = true };

    /// <summary>In the order in which they were unlocked.</summary>
    public List<WorldV3ContinentModel> UnlockedContinents { get; } = [];
}
