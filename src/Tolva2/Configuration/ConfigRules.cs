using System.Collections;
using System.ComponentModel.DataAnnotations;
using System.Globalization;

namespace Tolva2.Configuration;

/// <summary>
/// What the number, or each number of a list, can be. Whatever is not said here holds for every number: from 0 on, and as
/// far beyond its default as anybody could want it.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class LimitsAttribute(double min = 0, double max = double.NaN) : Attribute
{
    const double MaxMultipleOfDefault = 100;
    const double MinUpperLimit = 1000;
    const double UpperLimitWithoutDefault = 1e6;

    /// <param name="defaultValue">The default; nothing for a number within a document.</param>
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

/// <summary>The text is a JSON document of this type. A file may also write the document itself in its place.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class JsonTextAttribute(Type type) : ValidationAttribute
{
    /// <summary>An empty one switches off what the usual one brings.</summary>
    public bool CanBeEmpty { get; set; }

    public override bool IsValid(object? value) =>
        value is string text && ConfigValueReader.MatchesType(text, type);
}

/// <summary>Nothing, or the address of a page.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class WebAddressAttribute : ValidationAttribute
{
    public override bool IsValid(object? value) =>
        value is "" || ExternalLinks.TryParse(value as string, out _);
}

/// <summary>Each number is above the one before.</summary>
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

/// <summary>These lists belong together, item by item.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class SameLengthAttribute(params string[] fields) : Attribute
{
    public string[] Fields => fields;
}
