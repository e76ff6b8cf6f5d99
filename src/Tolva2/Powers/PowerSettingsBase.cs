using System.Globalization;

namespace Tolva2.Powers;

/// <summary>Base class for the settings of a power at one of its levels.</summary>
public abstract class PowerSettingsBase
{
    /// <summary>Value that grows with the level, for the screens about heroes. Percentages are fractions: 1.35 is 135%.</summary>
    public abstract string UpgradableParameterValue { get; }

    protected static string Format(float value) =>
        value.ToString("0.##", CultureInfo.InvariantCulture);

    /// <summary>Rounds and formats a value. Halves go to the even neighbour: with 1 decimal, 0.25 becomes 0.2.</summary>
    protected static string Format(float value, int decimals) =>
        Format(MathF.Round(value, decimals));
}
