using Tolva2.Boot;
using Tolva2.World;

namespace Tolva2.Core;

/// <summary>The services that need no place in a scene, in the order in which they start.</summary>
static class AdditionalServiceRegistryModel
{
    static readonly Dictionary<ServiceControllerIds, Type[]> Table = new()
    {
        [ServiceControllerIds.ProjectPreloader] = [typeof(StatisticsController)],
        [ServiceControllerIds.ProjectMain] =
        [
            typeof(SettingsController),
            typeof(StatisticsController),
            typeof(WorldEventBus),
        ],
        [ServiceControllerIds.SceneMain] = [],
        [ServiceControllerIds.SceneUI] = [],
        [ServiceControllerIds.SceneGameplay] = [],
        [ServiceControllerIds.Bootstrap] = [],
    };

    public static Type[] TypesOf(ServiceControllerIds id) => Table.GetValueOrDefault(id, []);
}
