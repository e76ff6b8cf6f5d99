using System.Globalization;
using Tolva2.Characters;

namespace Tolva2.Powers;

/// <summary>What players see of a power on the pages of the characters.</summary>
public static class PowerDisplayExtensions
{
    static PowersConfiguration? Configuration => ServiceController.TryGet<PowersConfiguration>();

    extension(CharacterPowerModel power)
    {
        public Picture? Icon => Configuration?.GetIcon(power.Type);

        /// <summary>The number that grows, as it is on a level, with its unit.</summary>
        /// <param name="parameterUiSize">Of the letters of the unit; as large as the number where there is none.</param>
        public string GetUpgradeStatValueFormatted(int level, int parameterUiSize = 0)
        {
            // Nothing to say of a power that the configuration leaves out.
            if (power.Icon is null || Configuration!.GetSettings(power.Type, level) is not { } now)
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
