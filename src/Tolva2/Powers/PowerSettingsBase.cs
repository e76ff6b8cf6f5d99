using System.Globalization;

namespace Tolva2.Powers;

/// <summary>The numbers of a power on one of its levels.</summary>
public abstract class PowerSettingsBase
{
    /// <summary>The number that grows with the level, for the pages of the characters; a share of 1 where that is a percentage.</summary>
    public abstract string UpgradableParameterValue { get; }

    protected static string Format(float value, string format = "0.##") =>
        value.ToString(format, CultureInfo.InvariantCulture);
}
