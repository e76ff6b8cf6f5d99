using System.Globalization;

namespace Tolva2.Powers;

/// <summary>The numbers of a power on one of its levels.</summary>
public abstract class PowerSettingsBase
{
    /// <summary>The number that grows with the level, for the pages of the characters; a share of 1 where that is a percentage.</summary>
    public abstract string UpgradableParameterValue { get; }

    protected static string Format(float value) =>
        value.ToString("0.##", CultureInfo.InvariantCulture);

    /// <summary>What lies in the middle goes to the even neighbour.</summary>
    protected static string Format(float value, int decimals) =>
        Format(MathF.Round(value, decimals));
}
