namespace Tolva2.World;

/// <summary>An order of countries that was set from outside.</summary>
[StandIn("a fixed order of countries")]
public sealed class WorldFixedOrderController : IService
{
    public bool IsEnabledAndApplied => false;

    public bool IsEnabledAndAppliedAndNotExhausted => false;

    public WorldV3CountryModel[] GetPassedCountries() => [];

    public bool TryGetNextContinent(out WorldV3ContinentModel? continent)
    {
        continent = null;
        return false;
    }

    public bool TryGetNextContinentTargetCountryCount(out int count)
    {
        count = 0;
        return false;
    }
}
