using Tolva2.Characters;
using Tolva2.Match;
using Tolva2.Ui;
using Tolva2.World;

namespace Tolva2.ArenaItems;

/// <summary>The kinds of objects that spawn in the arena during a match: colour pumps, power-ups and keys.</summary>
static class ArenaSpawnees
{
    const string ColorPumpId = "pumptower";

    public static IEnumerable<Spawnee> All => [ColorPumps, PowerUps, Keys];

    static FeatureConfiguration Features => FeatureManager.Configuration;

    static SpawnBalanceConfig SpawnBalance => Features.SpawnBalance.Config;

    static DynamicDifficultyController Difficulty =>
        ServiceController.Get<DynamicDifficultyController>();

    static Spawnee ColorPumps =>
        new(ColorPumpId, GameplayColorPumpItem.Template)
        {
            CountPerLevel = Features.ColorPumpBuilding.Config.IsEnabled
                ? SpawnBalance.PumpTowerPerGame
                : 0,
            FirstTimeAppearance = GetMatchCountBeforeSpawn(Features.ColorPumpBuilding.Config),
            IsUnlocked = () => Difficulty.IsColorpumpUnlocked,
            RepositionIfInZone = true,
            IsWanted = static () =>
                IsColorPumpMissingForRadar
                || ServiceController.Get<WorldMapQuestTaskManager>().ActiveTask
                    is { IsCompleted: false, Task: WorldMapQuestTasks.UseXTimesColorPump },
        };

    /// <summary>
    /// Whether the player's hero has a radar for colour pumps, but none is left. Bots use up all pumps within about a minute. If
    /// the quest asks for a power-up, that comes first, because a small country may have room for only one object.
    /// </summary>
    static bool IsColorPumpMissingForRadar =>
        VisualBonusItem.QuestPowerUpTemplate is null
        && CharactersManager.SelectedHero?.Config.PowerTypes is { } powers
        && (powers.Contains(PowerType.TowerRadar) || powers.Contains(PowerType.MiniMapRadar))
        && !ServiceController.Get<SpawnManager>().HasSpawned(ColorPumpId);

    /// <summary>Power-ups in the arena. None spawn if the match has prizes for owning land: some prizes are power-ups.</summary>
    static Spawnee PowerUps =>
        new("powerup", VisualBonusItem.Templates)
        {
            CountPerLevel =
                Features.Pickups.Config.IsEnabled && Features.PowerUps.Config.PowerUpsActive
                    ? SpawnBalance.PowerUpsPerGame
                    : 0,
            FirstTimeAppearance = GetMatchCountBeforeSpawn(Features.Pickups.Config),
            IsUnlocked = () =>
                !GameplayMilestonesController.MatchHasPrizes && Difficulty.IsPowerupsUnlocked,
            GetTemplateOverride = () => VisualBonusItem.QuestPowerUpTemplate,
            Respawnable = true,
            IsWanted = static () => VisualBonusItem.QuestPowerUpTemplate is not null,
        };

    /// <summary>Keys for the chest room (a screen with prizes). None spawn in the arena if that room is disabled.</summary>
    static Spawnee Keys =>
        Features.KeySpawnLogic.Config.IsEnabled
            ? new("key", KeyCollectable.Template)
            {
                CountPerLevel = IsChestroomEnabled
                    ? 1 / (Features.KeySpawnLogic.Config.GameIntervalNextKey + 1)
                    : 0,
                FirstTimeAppearance = Features.KeySpawnLogic.Config.FirstTimeAppearance,
                KeepLastGameSpawnPosition = true,
                MinimapIcon = Icons.Key,
            }
            : new("key", KeyCollectable.Template)
            {
                CountPerLevel = IsChestroomEnabled ? SpawnBalance.KeysPerGame : 0,
                FirstTimeAppearance = Features.ChestroomV2.Config.FirstTimeAppearance,
                MinimapIcon = Icons.Key,
            };

    /// <summary>Returns how many matches the player must have started before objects with this config can spawn.</summary>
    static int GetMatchCountBeforeSpawn(OptionalFeatureConfig config) =>
        Features.DynamicLevels.Config.IsEnabled ? 0 : config.FirstTimeAppearance;

    static bool IsChestroomEnabled => Features.ChestroomV2.Config.IsEnabled;
}
