using Tolva2.Characters;

namespace Tolva2.Powers;

/// <summary>Knows the class of every power. A new one needs a row here and one in data/powers.json.</summary>
public static class PowersFactory
{
    static readonly Dictionary<PowerType, Kind> Kinds = new()
    {
        // Speed
        [PowerType.Sprinter] = Of<SprinterPower, SprinterPowerSettings>(),
        [PowerType.FasterInPaintedTerritory] = Of<
            FasterInPaintedTerritoryPower,
            TerritorySpeedPowerSettings
        >(),
        [PowerType.FasterInNeutralTerritory] = Of<
            FasterInNeutralTerritoryPower,
            TerritorySpeedPowerSettings
        >(),
        [PowerType.InstantDash] = Of<InstantDashPower, InstantDashPowerSettings>(),

        // Sight
        [PowerType.BetterVision] = Of<BetterVisionPower, BetterVisionPowerSettings>(),

        // Prizes and things that lie around
        [PowerType.CoinDrop] = Of<CoinDropPower, CoinDropPowerSettings>(),
        [PowerType.HiddenTreasure] = Of<HiddenTreasurePower, HiddenTreasurePowerSettings>(),
        [PowerType.ObjectMagnet] = Of<ObjectMagnetPower, ObjectMagnetPowerSettings>(),
        [PowerType.Explorer] = Of<ExplorerPower, ExplorerPowerSettings>(),
        [PowerType.TowerRadar] = Of<TowerRadarPower, TowerRadarPowerSettings>(),
        [PowerType.MiniMapRadar] = Of<MiniMapRadarPower, MiniMapRadarPowerSettings>(),

        // Paint
        [PowerType.PaintCircle] = Of<PaintCirclePower, PaintCirclePowerSettings>(),
        [PowerType.ExpandingPaint] = Of<ExpandingPaintPower, PaintPowerSettings>(),
        [PowerType.PaintCone] = Of<PaintConePower, PaintConePowerSettings>(),
        [PowerType.PaintHose] = Of<PaintHosePower, PaintHosePowerSettings>(),
        [PowerType.TrailPulse] = Of<TrailPulsePower, TrailPulsePowerSettings>(),
        [PowerType.PaintMines] = Of<PaintMinesPower, PaintPowerSettings>(),
        [PowerType.PaintBowling] = Of<PaintBowlingPower, PaintPowerSettings>(),
        [PowerType.PaintThrow] = Of<PaintThrowPower, PaintThrowPowerSettings>(),
        [PowerType.RockTail] = Of<RockTailPower, RockTailPowerSettings>(),
        [PowerType.FireTail] = Of<FireTailPower, FireTailPowerSettings>(),
        [PowerType.FlameThrower] = Of<FlameThrowerPower, FlameThrowerPowerSettings>(),

        // Danger and protection
        [PowerType.ShieldedArea] = Of<ShieldedAreaPower, ShieldedAreaPowerSettings>(),
        [PowerType.ShockField] = Of<ShockFieldPower, ShockFieldPowerSettings>(),
        [PowerType.ShockWave] = Of<ShockWavePower, ShockWavePowerSettings>(),
        [PowerType.ElectricTerrain] = Of<ElectricTerrainPower, DamageZonePowerSettings>(),
        [PowerType.MuddyTerrain] = Of<MuddyTerrainPower, DamageZonePowerSettings>(),
        [PowerType.TerritoryViscosity] = Of<
            TerritoryViscosityPower,
            TerritoryViscosityPowerSettings
        >(),
        [PowerType.ElectricField] = Of<ElectricFieldPower, ElectricFieldPowerSettings>(),
        [PowerType.StaticElectricField] = Of<
            StaticElectricFieldPower,
            ElectricFieldPowerSettings
        >(),
    };

    public static IReadOnlyCollection<PowerType> Types => Kinds.Keys;

    /// <summary>Nothing where the power or its numbers are not known; that is logged.</summary>
    public static PowerBase? CreatePower(PowerType type, int level)
    {
        if (Kinds.TryGetValue(type, out var kind))
            return
                ServiceController.TryGet<PowersConfiguration>()?.GetSettings(type, level)
                    is { } settings
                ? kind.Create(settings)
                : null;
        Log.Error($"PowersFactory: No factory found for power type {type}");
        return null;
    }

    internal static Type? SettingsOf(PowerType type) => Kinds.GetValueOrDefault(type)?.Settings;

    static Kind Of<TPower, TSettings>()
        where TPower : PowerBase<TSettings>, new()
        where TSettings : PowerSettingsBase =>
        new(typeof(TSettings), settings => new TPower { Settings = (TSettings)settings });

    sealed record Kind(Type Settings, Func<PowerSettingsBase, PowerBase> Create);
}
