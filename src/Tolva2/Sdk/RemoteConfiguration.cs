using System.ComponentModel.DataAnnotations;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;

namespace Tolva2.Sdk;

/// <summary>
/// Values from files, laid over the defaults that a configuration class sets itself. A file holds an object for each
/// class, under the name of the class; the last file that names a field wins. A field says with attributes such as
/// <see cref="RangeAttribute"/> what else it cannot be.
/// </summary>
public sealed class RemoteConfiguration
{
    const string ShippedFile = "remote-config.json";

    static readonly DefaultContractResolver Contracts = new();

    readonly JObject _values = [];

    public RemoteConfiguration(params IEnumerable<string> files)
    {
        foreach (var file in files)
            LayOver(file);
    }

    /// <summary>What the game is delivered with, and over it the given files.</summary>
    public static RemoteConfiguration Shipped(params IEnumerable<string> files) =>
        new(files.Prepend(DataFiles.PathOf(ShippedFile)));

    /// <summary>A value that does not suit its field is logged, and the field keeps its default.</summary>
    public T Create<T>()
        where T : new()
    {
        var config = new T();
        if (!_values.TryGetValue(typeof(T).Name, out var values))
            return config;
        if (values is not JObject fields)
        {
            Log.Error($"The configuration of {typeof(T).Name} is no object");
            return config;
        }
        var record = (JsonObjectContract)Contracts.ResolveContract(typeof(T));
        foreach (var (name, value) in fields)
            if (FieldOf(record, name) is not { } field)
                Log.Error($"{typeof(T).Name} has no field {name}");
            else if (!TryRead(value!, field, out var read))
                Log.Error(
                    $"{typeof(T).Name}.{name} cannot be {value!.ToString(Formatting.None)}; it keeps its default"
                );
            else
                field.ValueProvider!.SetValue(config, read);
        return config;
    }

    void LayOver(string file)
    {
        try
        {
            _values.Merge(
                JObject.Parse(File.ReadAllText(file)),
                new() { MergeArrayHandling = MergeArrayHandling.Replace }
            );
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or JsonException)
        {
            Log.Error($"The configuration {file} could not be read", e);
        }
    }

    static bool TryRead(JToken value, JsonProperty field, out object? read)
    {
        read = null;
        try
        {
            if (!Suits(value, field.PropertyType!))
                return false;
            read = value.ToObject(field.PropertyType!);
            return IsWithinLimits(read, field);
        }
        catch (Exception e)
            when (e is JsonException or OverflowException or FormatException or ArgumentException)
        {
            return false;
        }
    }

    static bool IsWithinLimits(object? value, JsonProperty field) =>
        field
            .AttributeProvider!.GetAttributes(typeof(ValidationAttribute), inherit: true)
            .All(limit => ((ValidationAttribute)limit).IsValid(value));

    /// <summary>Whether the value is of the field's kind, for the reader would bend nearly anything into it.</summary>
    static bool Suits(JToken value, Type type)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(bool))
            return value.Type == JTokenType.Boolean;
        if (type == typeof(string))
            return value.Type == JTokenType.String;
        if (type.IsEnum)
            return Enum.TryParse(type, value.ToString(), out var member)
                && Enum.IsDefined(type, member!);
        if (type == typeof(float) || type == typeof(double))
            return value.Type is JTokenType.Integer or JTokenType.Float
                && float.IsFinite((float)value);
        if (type.IsPrimitive)
            return value.Type == JTokenType.Integer;
        return Contracts.ResolveContract(type) switch
        {
            JsonArrayContract list => value is JArray items
                && items.All(item => Suits(item, list.CollectionItemType!)),
            JsonDictionaryContract map => value is JObject entries
                && entries.PropertyValues().All(entry => Suits(entry, map.DictionaryValueType!)),
            JsonObjectContract record => value is JObject fields
                && fields
                    .Properties()
                    .All(field =>
                        FieldOf(record, field.Name) is { } known
                        && Suits(field.Value, known.PropertyType!)
                    ),
            _ => value.Type != JTokenType.Null,
        };
    }

    static JsonProperty? FieldOf(JsonObjectContract record, string name) =>
        record.Properties.GetProperty(name, StringComparison.Ordinal);
}
