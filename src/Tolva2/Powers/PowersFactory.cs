using Tolva2.Characters;

namespace Tolva2.Powers;

/// <summary>
/// Creates powers by their type. A new power needs an entry here and one in data/powers.json. Its constructor takes the character
/// and the settings.
/// </summary>
public static class PowersFactory
{
    static readonly Dictionary<PowerType, Factory> Factories = new()
    {
        // Speed
        [PowerType.Sprinter] = MakeFactory<SprinterPower, SprinterPowerSettings>(),
        [PowerType.FasterInPaintedTerritory] = MakeFactory<
            FasterInPaintedTerritoryPower,
            TerritorySpeedPowerSettings
        >(),
        [PowerType.FasterInNeutralTerritory] = MakeFactory<
            FasterInNeutralTerritoryPower,
            TerritorySpeedPowerSettings
        >(),
        [PowerType.InstantDash] = MakeFactory<InstantDashPower, InstantDashPowerSettings>(),

        // Sight
        [PowerType.BetterVision] = MakeFactory<BetterVisionPower, BetterVisionPowerSettings>(),

        // Prizes and pickups
        [PowerType.CoinDrop] = MakeFactory<CoinDropPower, CoinDropPowerSettings>(),
        [PowerType.HiddenTreasure] = MakeFactory<
            HiddenTreasurePower,
            HiddenTreasurePowerSettings
        >(),
        [PowerType.ObjectMagnet] = MakeFactory<ObjectMagnetPower, ObjectMagnetPowerSettings>(),
        [PowerType.Explorer] = MakeFactory<ExplorerPower, ExplorerPowerSettings>(),
        [PowerType.TowerRadar] = MakeFactory<TowerRadarPower, TowerRadarPowerSettings>(),
        [PowerType.MiniMapRadar] = MakeFactory<MiniMapRadarPower, MiniMapRadarPowerSettings>(),

        // Paint
        [PowerType.PaintCircle] = MakeFactory<PaintCirclePower, PaintCirclePowerSettings>(),
        [PowerType.ExpandingPaint] = MakeFactory<ExpandingPaintPower, PaintPowerSettings>(),
        [PowerType.PaintCone] = MakeFactory<PaintConePower, PaintConePowerSettings>(),
        [PowerType.PaintHose] = MakeFactory<PaintHosePower, PaintHosePowerSettings>(),
        [PowerType.TrailPulse] = MakeFactory<TrailPulsePower, TrailPulsePowerSettings>(),
        [PowerType.PaintMines] = MakeFactory<PaintMinesPower, PaintPowerSettings>(),
        [PowerType.PaintBowling] = MakeFactory<PaintBowlingPower, PaintPowerSettings>(),
        [PowerType.PaintThrow] = MakeFactory<PaintThrowPower, PaintThrowPowerSettings>(),
        [PowerType.RockTail] = MakeFactory<RockTailPower, RockTailPowerSettings>(),
        [PowerType.FireTail] = MakeFactory<FireTailPower, FireTailPowerSettings>(),
        [PowerType.FlameThrower] = MakeFactory<FlameThrowerPower, FlameThrowerPowerSettings>(),

        // Danger and protection
        [PowerType.ShieldedArea] = MakeFactory<ShieldedAreaPower, ShieldedAreaPowerSettings>(),
        [PowerType.ShockField] = MakeFactory<ShockFieldPower, ShockFieldPowerSettings>(),
        [PowerType.ShockWave] = MakeFactory<ShockWavePower, ShockWavePowerSettings>(),
        [PowerType.ElectricTerrain] = MakeFactory<ElectricTerrainPower, DamageZonePowerSettings>(),
        [PowerType.MuddyTerrain] = MakeFactory<MuddyTerrainPower, DamageZonePowerSettings>(),
        [PowerType.TerritoryViscosity] = MakeFactory<
            TerritoryViscosityPower,
            TerritoryViscosityPowerSettings
        >(),
        [PowerType.ElectricField] = MakeFactory<ElectricFieldPower, ElectricFieldPowerSettings>(),
        [PowerType.StaticElectricField] = MakeFactory<
            StaticElectricFieldPower,
            ElectricFieldPowerSettings
        >(),
    };

    public static IReadOnlyCollection<PowerType> Types => Factories.Keys;

    /// <summary>Returns null if the power or its settings are unknown, and logs an error.</summary>
    public static PowerBase? CreatePower(CharacterController character, PowerType type, int level)
    {
        if (Factories.TryGetValue(type, out var factory))
            return
                ServiceController.Get<PowersConfiguration>().GetSettings(type, level)
                    is { } settings
                ? factory.Create(character, settings)
                : null;
        Log.Error($"PowersFactory: No factory found for power type {type}");
        return null;
    }

    internal static Type? GetSettingsType(PowerType type) =>
        Factories.GetValueOrDefault(type)?.Settings;

    static Factory MakeFactory<TPower, TSettings>()
        where TPower : PowerBase<TSettings>
        where TSettings : PowerSettingsBase =>
        new(typeof(TSettings), (character, settings) =>
            (PowerBase)Activator.CreateInstance(typeof(TPower), character, settings)!
        );

    sealed record Factory(
        Type Settings,
        Func<CharacterController, PowerSettingsBase, PowerBase> Create
    );
}
