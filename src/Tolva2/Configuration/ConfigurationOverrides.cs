using System.Collections;
using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Tolva2.Configuration;

/// <summary>
/// Values from configuration files that override the defaults in the configuration classes. A file contains an object for each
/// class, under the name of the class. If several files set the same field, the last file wins.
/// </summary>
public sealed class ConfigurationOverrides
{
    const string ShippedFile = "remote-config.json";

    readonly JObject _values = [];

    /// <summary>The overrides that the game uses.</summary>
    public static ConfigurationOverrides Current { get; set; } = MakeWithShippedFile();

    public ConfigurationOverrides(params IEnumerable<string> files)
    {
        foreach (var file in files)
            MergeOverrideFile(file);
    }

    /// <summary>Reads data/remote-config.json, and then the additional files, which can override its values.</summary>
    public static ConfigurationOverrides MakeWithShippedFile(
        params IEnumerable<string> additionalFiles
    ) => new(additionalFiles.Prepend(DataFiles.GetPath(ShippedFile)));

    /// <summary>Returns a config with its overrides. Invalid values are logged, and their fields keep the defaults.</summary>
    public T Create<T>()
        where T : new()
    {
        var config = new T();
        if (!_values.TryGetValue(typeof(T).Name, out var values))
            return config;
        if (values is not JObject fields)
        {
            Log.Error(
                $"The configured value of {typeof(T).Name} is not a JSON object, so its defaults are used"
            );
            return config;
        }
        foreach (var (name, value) in fields)
            Set(config, name, value!);
        foreach (var rule in typeof(T).GetCustomAttributes<SameLengthAttribute>())
            ResetFieldsIfLengthsDiffer(config, rule.Fields);
        return config;
    }

    /// <summary>Logs an error for each class name in the files that does not exist, to reveal typing mistakes.</summary>
    internal void LogUnknownConfigurations(IEnumerable<Type> configurations)
    {
        var known = configurations.Select(type => type.Name).ToHashSet();
        foreach (var (name, _) in _values)
            if (!known.Contains(name))
                Log.Error(
                    $"The configuration files set {name}, which does not exist, so it is ignored"
                );
    }

    static void Set<T>(T config, string name, JToken value)
    {
        if (ConfigValueReader.FindField(typeof(T), name) is not { } field)
            Log.Error(
                $"The configuration files set {typeof(T).Name}.{name}, which does not exist, so it is ignored"
            );
        else if (
            !ConfigValueReader.TryReadFieldValue(
                value,
                field,
                field.ValueProvider!.GetValue(config!),
                out var read
            )
        )
            Log.Error(
                $"The configured value of {typeof(T).Name}.{name} is invalid, so the default is used: {value.ToString(Formatting.None)}"
            );
        else
            field.ValueProvider.SetValue(config!, read);
    }

    static void ResetFieldsIfLengthsDiffer<T>(T config, string[] fieldNames)
        where T : new()
    {
        var fields = fieldNames.Select(name => typeof(T).GetField(name)!).ToArray();
        if (
            fields.Select(field => ((ICollection)field.GetValue(config)!).Count).Distinct().Count()
            == 1
        )
            return;
        Log.Error(
            $"These lists in {typeof(T).Name} must have the same length, so their defaults are used: {string.Join(", ", fieldNames)}"
        );
        var defaults = new T();
        foreach (var field in fields)
            field.SetValue(config, field.GetValue(defaults));
    }

    void MergeOverrideFile(string file)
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
            Log.Error($"The configuration file {file} could not be read, so it is ignored", e);
        }
    }
}
