using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json.Linq;

namespace Tolva2.World;

/// <summary>Reads the order in which countries are conquered if <see cref="WorldFixedOrderController"/> is enabled.</summary>
public static class CountryOrderParser
{
    /// <summary>Returns the countries in their order. Logs and skips codes that are invalid or occur twice.</summary>
    /// <param name="json">
    /// JSON array of country codes. If it is empty or invalid, the order in country-order.json is used.
    /// </param>
    public static WorldV3CountryModel[] ParseOrLoadDefault(
        string json,
        Func<string, WorldV3CountryModel?> getCountry
    )
    {
        var order = new List<WorldV3CountryModel>();
        foreach (var entry in ReadCountryCodes(json))
        {
            var country = entry.Type == JTokenType.String ? getCountry((string)entry!) : null;
            if (country is null)
                LogCountryCodeError("Invalid", entry);
            else if (order.Contains(country))
                LogCountryCodeError("Duplicate", entry);
            else
                order.Add(country);
        }
        return [.. order];
    }

    /// <summary>Returns a hash of the order, by which the game notices a new order.</summary>
    public static string GetHash(IEnumerable<WorldV3CountryModel> order)
    {
        var codes = Json.Serialize(order.Select(country => country.Code.ToLowerInvariant()));
        return Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(codes)));
    }

    static JArray ReadCountryCodes(string json)
    {
        if (Json.TryParse<JArray>(json, out var codes))
            return codes;
        if (json != "")
            Log.Error(
                "The configured order of countries cannot be read; country-order.json is used"
            );
        return DataFiles.Load<JArray>("country-order.json");
    }

    static void LogCountryCodeError(string fault, JToken code) =>
        Log.Error(
            $"[{nameof(WorldFixedOrderController)}] {fault} country code in fixed order: {code}"
        );
}
