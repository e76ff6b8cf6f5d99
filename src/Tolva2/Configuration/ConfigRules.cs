using System.Collections;
using System.ComponentModel.DataAnnotations;

namespace Tolva2.Configuration;

/// <summary>What the number, or each number of a list, can be. Without this rule it can be anything from 0 on.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class LimitsAttribute(double least, double most = double.MaxValue)
    : ValidationAttribute
{
    public override bool IsValid(object? value) =>
        value switch
        {
            int number => number >= least && number <= most,
            float number => number >= least && number <= most,
            string => true,
            IEnumerable items => items.Cast<object?>().All(IsValid),
            _ => true,
        };
}

/// <summary>The text is a JSON document of this type. A file may also write the document itself in its place.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class DocumentAttribute(Type type) : ValidationAttribute
{
    public override bool IsValid(object? value) =>
        value is string text && ConfigValue.Suits(text, type);
}

/// <summary>Nothing, or the address of a page.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class WebAddressAttribute : ValidationAttribute
{
    public override bool IsValid(object? value) =>
        value is "" || Links.TryParse(value as string, out _);
}

/// <summary>These lists belong together, item by item.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class SameLengthAttribute(params string[] fields) : Attribute
{
    public string[] Fields => fields;
}
