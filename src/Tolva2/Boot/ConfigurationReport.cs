using Newtonsoft.Json.Linq;
using Tolva2.Economy;
using Tolva2.Sdk;

namespace Tolva2.Boot;

/// <summary>Prints all configuration values, one per line, in the format of a configuration file.</summary>
[UnusedInGame(Reason = "only Stage uses it")]
public static class ConfigurationReport
{
    /// <summary>
    /// Loads and prints the configuration. Returns false if it contains errors. If overridesFilePath is not null, the values in
    /// that file replace those of the game.
    /// </summary>
    public static bool WriteAndValidate(TextWriter output, string? overridesFilePath = null)
    {
        var isValid = true;
        Log.Written += OnLogWritten;
        ZandorHalvex.Configuration = ConfigurationOverrides.MakeWithShippedFile(
            overridesFilePath is null ? [] : [overridesFilePath]
        );
        FeatureManager.Configuration.InitializeAllFeatures();
        foreach (var feature in FeatureManager.Configuration.All)
            WriteFields(output, feature.Settings);
        WriteCurrencyAmounts(output);
        Log.Written -= OnLogWritten;
        return isValid;

        void OnLogWritten(LogEntry entry)
        {
            output.WriteLine($"{entry.Level}: {entry.Message}");
            isValid &= entry.Level != LogLevel.Error;
        }
    }

    static void WriteFields(TextWriter output, FeatureConfig config)
    {
        var type = config.GetType();
        var defaults = Activator.CreateInstance(type)!;
        foreach (var field in ConfigValueReader.GetFields(type))
        {
            var (value, defaultValue) = (Text(config), Text(defaults));
            output.WriteLine(
                $"{type.Name}.{field.UnderlyingName} = {value}"
                    + (value == defaultValue ? "" : $"   instead of {defaultValue}")
            );

            string Text(object owner) => ToSingleLineJson(field.ValueProvider!.GetValue(owner));
        }
    }

    static void WriteCurrencyAmounts(TextWriter output)
    {
        var economy = new EconomyController();
        economy.ApplyConfiguredOverrides();
        var users = EconomyController.GetAllEconomyTapsIds();
        foreach (var (id, amount) in economy.AmountsById.OrderBy(entry => entry.Key))
            output.WriteLine(
                $"{id} = {Text(economy.GetTap(id))}{Origin(amount)}   {string.Join(", ", users[id])}".TrimEnd()
            );
        foreach (var id in economy.UndefinedAmountIds)
            Log.Error($"'{id}' has no amount, but is named by {string.Join(", ", users[id])}");
    }

    static string Text(CurrencyAmount amount) =>
        amount.IsChest()
            ? $"{amount.Currency} {amount.ChestType}"
            : $"{amount.Quantity} {amount.Currency}";

    static string Origin(CurrencyAmountConfig amount) =>
        amount.Type switch
        {
            CurrencyType.Range => $", by chance from {amount.MinValue} to below {amount.MaxValue}",
            CurrencyType.Formula =>
                $", by {amount.Formula} from {amount.MinValue} to {amount.MaxValue}",
            _ => "",
        };

    /// <summary>Returns a value as JSON on one line. A text that is itself JSON is not put in quotes.</summary>
    static string ToSingleLineJson(object? value) =>
        value is string text && text.TrimStart() is ['{' or '[', ..]
            ? JToken.Parse(text).ToString(Newtonsoft.Json.Formatting.None)
            : Json.Serialize(value);
}
