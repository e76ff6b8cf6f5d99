using Tolva2.Sdk;

namespace Tolva2.World;

/// <summary>What testers can do to the world, and what crash notes say of it.</summary>
[StandIn("the testers' page of the world")]
public sealed class WorldDebuggingController : IService
{
    readonly CachedService<WorldSimulationController> _simulation = new();

    public void UpdateCrashReportingKeys()
    {
        var data = WorldDataModel.Instance;
        Set("CurrentCountryCode", data.CurrentCountryCode);
        Set("IsInWorldCompletionMode", $"{data.IsInWorldCompletedMode}");
        Set("TotalCountriesOwned", $"{_simulation.TryGet()?.LocalPlayer.Countries.Count}");
    }

    static void Set(string key, string? value) =>
        ZandorHalvex.SetCrashReportingCustomData(key, value);
}
