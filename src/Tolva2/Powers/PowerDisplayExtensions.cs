using System.Globalization;
using Tolva2.Characters;
using Tolva2.Sdk;

namespace Tolva2.Powers;

/// <summary>Icon and values of a power, as players see them on the screens about heroes.</summary>
public static class PowerDisplayExtensions
{
    static PowersConfiguration Configuration => ServiceController.Get<PowersConfiguration>();

    extension(CharacterPowerModel power)
    {
        public Picture? Icon => Configuration.GetIcon(power.Type);

        /// <summary>What the value that grows with the power's level measures: "Range", for example.</summary>
        public string UpgradeStatName =>
            LocalizationManager.GetTranslation(
                (power.Type, Configuration.GetUpgradeUnit(power.Type)) switch
                {
                    (PowerType.BetterVision, _) => "CharacterPowers/cp_ui_class_vision",
                    (PowerType.TerritoryViscosity, _) => "CharacterPowers/cp_ui_stat_strength",
                    (_, PowerUpgradeUnits.Percentage) => "CharacterPowers/cp_ui_class_speed",
                    (_, PowerUpgradeUnits.Range) => "CharacterPowers/cp_ui_stat_range",
                    (_, PowerUpgradeUnits.None) => "CharacterPowers/cp_ui_stat_amount",
                    _ => "CharacterPowers/cp_ui_stat_strength",
                }
            );

        /// <summary>
        /// Returns the value that grows with the power's level, and its unit: "135%", for example. Returns an empty text if the
        /// configuration leaves the power out.
        /// </summary>
        /// <param name="parameterUiSize">Font size of the unit, or 0 for the same size as the value.</param>
        public string GetUpgradeStatValueFormatted(int level, int parameterUiSize = 0)
        {
            if (power.Icon is null || Configuration.GetSettings(power.Type, level) is not { } now)
                return "";
            var unit = Configuration.GetUpgradeUnit(power.Type);
            var value = now.UpgradableParameterValue;
            if (
                float.TryParse(
                    value,
                    NumberStyles.Float,
                    CultureInfo.InvariantCulture,
                    out var number
                )
            )
                value = (unit == PowerUpgradeUnits.Percentage ? number * 100 : number).ToString(
                    "0.##",
                    Localization.NumberFormat
                );
            var symbol = GetPowerUpgradeUnitSymbol(unit);
            return parameterUiSize < 1 || symbol == ""
                ? value + symbol
                : $"{value} <size={parameterUiSize}>{symbol}</size>";
        }
    }

    public static string GetPowerUpgradeUnitSymbol(PowerUpgradeUnits unit) =>
        unit switch
        {
            PowerUpgradeUnits.Percentage => "%",
            PowerUpgradeUnits.Seconds => "s",
            PowerUpgradeUnits.Damage => "dmg",
            PowerUpgradeUnits.Range => ShowsDistancesInFeet ? "ft" : "m",
            _ => "",
        };

    static bool ShowsDistancesInFeet =>
        SystemLocale.Country.Equals("us", StringComparison.OrdinalIgnoreCase);
}
