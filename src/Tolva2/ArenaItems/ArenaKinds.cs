using Tolva2.Match;
using Tolva2.Ui;

namespace Tolva2.ArenaItems;

/// <summary>What lies in the arena of a classic match.</summary>
static class ArenaKinds
{
    public static IEnumerable<Spawnee> All => [Pumps, PowerUps, Keys];

    static FeatureConfiguration Features => FeatureManager.Configuration;

    static SpawnBalanceConfig Balance => Features.SpawnBalance.Config;

    static Spawnee Pumps =>
        new("pumptower", GameplayColorPumpItem.Template)
        {
            CountPerLevel = Features.ColorPumpBuilding.Config.IsEnabled
                ? Balance.PumpTowerPerGame
                : 0,
            FirstTimeAppearance = Features.ColorPumpBuilding.Config.FirstTimeAppearance,
            RepositionIfInZone = true,
        };

    /// <summary>Where prizes stand on the way of a match, power-ups are among them.</summary>
    static Spawnee PowerUps =>
        new("powerup", VisualBonusItem.Templates)
        {
            CountPerLevel =
                Features.Pickups.Config.IsEnabled && !Features.GameplayMilestones.Config.IsEnabled
                    ? Balance.PowerUpsPerGame
                    : 0,
            FirstTimeAppearance = Features.Pickups.Config.FirstTimeAppearance,
            Respawnable = true,
        };

    /// <summary>Of no use without the room of chests.</summary>
    static Spawnee Keys =>
        Features.KeySpawnLogic.Config.IsEnabled
            ? new("key", KeyCollectable.Template)
            {
                CountPerLevel = HasChestroom
                    ? 1 / (Features.KeySpawnLogic.Config.GameIntervalNextKey + 1)
                    : 0,
                FirstTimeAppearance = Features.KeySpawnLogic.Config.FirstTimeAppearance,
                KeepLastGameSpawnPosition = true,
                MapSign = Icons.Key,
            }
            : new("key", KeyCollectable.Template)
            {
                CountPerLevel = HasChestroom ? Balance.KeysPerGame : 0,
                FirstTimeAppearance = Features.ChestroomV2.Config.FirstTimeAppearance,
                MapSign = Icons.Key,
            };

    static bool HasChestroom => Features.ChestroomV2.Config.IsEnabled;
}
