using System.Collections;
using System.ComponentModel.DataAnnotations;
using System.Globalization;

namespace Tolva2.Configuration;

/// <summary>
/// Smallest and largest valid value of a number, or of each number in a list. Without this attribute, a number cannot be
/// negative. Without a maximum, it can be up to 100 times its default, and always up to 1000.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class LimitsAttribute(double min = 0, double max = double.NaN) : Attribute
{
    const double MaxMultipleOfDefault = 100;
    const double MinUpperLimit = 1000;
    const double UpperLimitWithoutDefault = 1e6;

    /// <summary>Returns whether a number, or each number in a list, is within the limits.</summary>
    /// <param name="defaultValue">Default of the field, or null for a value inside JSON.</param>
    public bool Allows(object? value, object? defaultValue) =>
        value switch
        {
            int or long or float or double => IsWithinLimits(AsNumber(value), defaultValue),
            string => true,
            IEnumerable items => items.Cast<object?>().All(item => Allows(item, defaultValue)),
            _ => true,
        };

    bool IsWithinLimits(double number, object? defaultValue) =>
        number >= min && number <= (double.IsNaN(max) ? GetUpperLimit(defaultValue) : max);

    static double AsNumber(object value) => Convert.ToDouble(value, CultureInfo.InvariantCulture);

    static double GetUpperLimit(object? defaultValue) =>
        defaultValue switch
        {
            null => UpperLimitWithoutDefault,
            int or long or float or double => Math.Max(
                AsNumber(defaultValue) * MaxMultipleOfDefault,
                MinUpperLimit
            ),
            IEnumerable items => items
                .Cast<object?>()
                .Select(GetUpperLimit)
                .Append(MinUpperLimit)
                .Max(),
            _ => UpperLimitWithoutDefault,
        };
}

/// <summary>
/// Requires a string with JSON of this type. A configuration file can also contain the JSON itself, without quotes.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class JsonTextAttribute(Type type) : ValidationAttribute
{
    /// <summary>Whether an empty list or object is valid, although the default is not empty.</summary>
    public bool CanBeEmpty { get; set; }

    public override bool IsValid(object? value) =>
        value is string text && ConfigValueReader.MatchesType(text, type);
}

/// <summary>Requires a web address or an empty string.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class WebAddressAttribute : ValidationAttribute
{
    public override bool IsValid(object? value) =>
        value is "" || ExternalLinks.TryParse(value as string, out _);
}

/// <summary>Requires each number in a list to be greater than the one before it.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class AscendingAttribute : ValidationAttribute
{
    public override bool IsValid(object? value)
    {
        var numbers = ((IEnumerable)value!)
            .Cast<object>()
            .Select(number => Convert.ToDouble(number, CultureInfo.InvariantCulture))
            .ToArray();
        return numbers.Zip(numbers.Skip(1)).All(pair => pair.First < pair.Second);
    }
}

/// <summary>Requires lists to have the same length, because their entries belong together.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class SameLengthAttribute(params string[] fields) : Attribute
{
    public string[] Fields => fields;
}
